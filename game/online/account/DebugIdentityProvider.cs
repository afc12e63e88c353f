/*
 * Lets an account be connected by a typed name and the password given to the constructor. One of
 * the start methods must first accept a name, which is kept in a field; LinkToAuthenticationClient
 * then registers and logs in with it. The start methods answer before they return, unlike a
 * provider that waits for a platform.
 */
namespace Vessick.Networking;

/// <summary>Connects accounts made of a name and one common password, for developers who need many players.</summary>
public class DebugIdentityProvider(string password) : IAuthenticationIdentityProvider
{
    private string _userIdentifier = "";

    public Action<bool>? AuthenticationResponse { get; set; }

    public Action<bool>? ManualAuthenticationResponse { get; set; }

    /// <summary>
    /// No platform has to be asked, so a load phase that checks this first goes on without calling
    /// StartAuthentication.
    /// </summary>
    public bool IsAuthenticated() => true;

    /// <summary>
    /// Take runs only if someone listens: with no handler, ?. skips the argument too, and the name
    /// is not stored.
    /// </summary>
    public void StartAuthentication(string? userIdentifier) => AuthenticationResponse?.Invoke(Take(userIdentifier, nameof(StartAuthentication)));

    public void StartManualAuthentication(string? userIdentifier) => ManualAuthenticationResponse?.Invoke(Take(userIdentifier, nameof(StartManualAuthentication)));

    public async Task<ExternalAuthenticationLinkResponse> LinkToAuthenticationClient()
    {
        // Reached with an empty name if no start method has accepted one yet.
        if (string.IsNullOrWhiteSpace(_userIdentifier))
            throw new ArgumentException("Username cannot be null or empty string.");
        var client = NetworkInitializer.AuthenticationClient!;
        var isNew = await client.RegisterUsernamePassword(_userIdentifier, password);
        // The login is tried whatever the registration returned, so a name that is already known
        // can still get in.
        if (await client.LogInUsernamePassword(_userIdentifier, password))
            return ExternalAuthenticationLinkResponse.SignedIntoExistingAccount;
        return isNew ? ExternalAuthenticationLinkResponse.FirstTimeNewUser : ExternalAuthenticationLinkResponse.Unsuccessful;
    }

    /// <summary>
    /// Unlinking is not supported here, and the caller is told so without asking the client.
    /// </summary>
    public Task<ExternalAuthenticationUnlinkResponse> UnlinkFromAuthenticationClient() => Task.FromResult(ExternalAuthenticationUnlinkResponse.Failure);

    /// <summary>
    /// Stores a usable name and returns true. A blank one returns false and leaves the earlier name
    /// in place.
    /// </summary>
    private bool Take(string? userIdentifier, string caller)
    {
        if (string.IsNullOrWhiteSpace(userIdentifier))
        {
            Log.Info($"{nameof(DebugIdentityProvider)} :: Invalid username provided to {caller} : {userIdentifier}");
            return false;
        }
        _userIdentifier = userIdentifier;
        return true;
    }
}
