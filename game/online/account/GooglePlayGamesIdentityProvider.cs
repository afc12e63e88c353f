/*
 * Signs in to the platform's game account and connects it to the player's account in the backend.
 * Both start methods run through Authenticate, which signs in if needed, fetches a server code
 * into a field and reports one yes or no. LinkToAuthenticationClient spends that code, so it must
 * follow a successful authentication. If the platform account already belongs to another player
 * account, it fetches a second code and logs in to that one instead.
 */
using Harrowdell.Networking.Interfaces;
using Services;

namespace Vessick.Networking;

/// <summary>Connects the account that the player has with the platform.</summary>
public class GooglePlayGamesIdentityProvider : IAuthenticationIdentityProvider
{
    /// <summary>
    /// Shared between the steps: RequestServerToken fills it, LinkToAuthenticationClient uses it.
    /// Empty until the first code has arrived.
    /// </summary>
    private string _googlePlayGamesServerToken = "";

    public Action<bool>? AuthenticationResponse { get; set; }

    public Action<bool>? ManualAuthenticationResponse { get; set; }

    public Action<ExternalAuthenticationLinkResponse>? ProviderLinkResponse { get; set; }

    public Action<ExternalAuthenticationUnlinkResponse>? ProviderUnlinkResponse { get; set; }

    /// <summary>
    /// Speaks only of the platform's sign-in. It can be true while no server code has been fetched,
    /// and linking would then still throw.
    /// </summary>
    public bool IsAuthenticated() => GameAccount.Current.IsSignedIn;

    /// <summary>Signs in without asking the player; there is one account, so that no identifier is needed.</summary>
    public void StartAuthentication(string? userIdentifier) =>
        Authenticate("Auto", GameAccount.Current.SignIn, isAuthenticated => AuthenticationResponse?.Invoke(isAuthenticated)).Forget();

    /// <summary>
    /// Differs from the automatic way in two points: it calls AskToSignIn, and it answers through
    /// ManualAuthenticationResponse. The lambda reads that property only when the answer is ready,
    /// so handlers attached or removed meanwhile are respected.
    /// </summary>
    public void StartManualAuthentication(string? userIdentifier) =>
        Authenticate("Manual", GameAccount.Current.AskToSignIn, isAuthenticated => ManualAuthenticationResponse?.Invoke(isAuthenticated)).Forget();

    public async Task<ExternalAuthenticationLinkResponse> LinkToAuthenticationClient()
    {
        // Throws instead of returning Unsuccessful, since this is a wrong order of calls and not a
        // refusal by the backend.
        if (string.IsNullOrWhiteSpace(_googlePlayGamesServerToken))
        {
            Log.Error("GooglePlayGamesIdentityProvider :: LinkToAuthenticationClient was called when the server token isn't ready.");
            throw new ArgumentException("Username cannot be null or empty string.");
        }
        var client = NetworkInitializer.AuthenticationClient!;
        var linked = await client.LinkGooglePlay(_googlePlayGamesServerToken);
        // The platform account was free, so it is added and the player keeps the account they are
        // playing with.
        if (linked == ExternalAuthConnectionResponse.AddedConnection)
            return ExternalAuthenticationLinkResponse.FirstTimeNewUser;
        // ConnectedToOtherAccount is the one refusal that goes on: the login below moves the
        // player to the account that already holds this connection. Every other result ends here
        // as Unsuccessful.
        if (linked != ExternalAuthConnectionResponse.ConnectedToOtherAccount)
            return Fail($"failed to link account with link result {linked}.");

        // A code is good for one use.
        if (!await RequestServerToken())
            return ExternalAuthenticationLinkResponse.Unsuccessful;
        // From here the current player may be a different one, which the result
        // SignedIntoExistingAccount tells the caller.
        var signedIn = await client.LogInGooglePlay(_googlePlayGamesServerToken);
        return signedIn == ExternalAuthConnectionResponse.SignedIn
            ? ExternalAuthenticationLinkResponse.SignedIntoExistingAccount
            : Fail($"failed to log in account {signedIn}.");
    }

    /// <summary>
    /// A connection that did not exist has its own answer, so that callers can tell it from a
    /// failed attempt; results not named here count as Failure.
    /// </summary>
    public async Task<ExternalAuthenticationUnlinkResponse> UnlinkFromAuthenticationClient() => await NetworkInitializer.AuthenticationClient!.UnlinkGooglePlay() switch
    {
        ExternalAuthConnectionResponse.RemovedConnection => ExternalAuthenticationUnlinkResponse.Success,
        ExternalAuthConnectionResponse.ConnectionDoesntExist => ExternalAuthenticationUnlinkResponse.NoAccountToUnlink,
        _ => ExternalAuthenticationUnlinkResponse.Failure,
    };

    /// <summary>Answers in any case: the start of the game waits for it, and so may the player.</summary>
    private async Task Authenticate(string kind, Func<Task<GameAccountAnswer>> signIn, Action<bool> answer)
    {
        // Taken before signing in, because afterwards it could no longer tell whether a call was
        // needed, which the log line reports.
        var isSignedIn = IsAuthenticated();
        var isAuthenticated = false;
        try
        {
            // The order matters: a player already signed in skips signIn, but a server code is
            // fetched either way. Signed in with no code to be had therefore gives false, and
            // after a cancelled sign-in no code is requested.
            isAuthenticated = (isSignedIn || Process(await signIn())) && await RequestServerToken();
            Log.Info($"{nameof(GooglePlayGamesIdentityProvider)} :: {kind} Authentication callback has finished "
                + $"{(isSignedIn ? "without" : "after")} an auth call. Success: {isAuthenticated}");
        }
        catch (Exception failure)
        {
            // Swallowed here because the task is forgotten by its callers; isAuthenticated stays
            // false and is still reported below.
            Log.Exception(failure);
        }
        // Stands outside the try, so a handler that throws is not mistaken for a failed sign-in
        // and the answer is given only once.
        answer(isAuthenticated);
    }

    private static bool Process(GameAccountAnswer status)
    {
        // Cancelling is the player's choice and is not logged as an error, though it returns false
        // like the failures.
        if (status is not (GameAccountAnswer.Success or GameAccountAnswer.Canceled))
            Log.Error($"[GooglePlayGamesAuthentication] Authentication was unsuccessful status = {status}.");
        return status == GameAccountAnswer.Success;
    }

    /// <summary>
    /// Go by the result and not by the field: on failure the field keeps its earlier code, which
    /// may already be spent.
    /// </summary>
    private async Task<bool> RequestServerToken()
    {
        try
        {
            _googlePlayGamesServerToken = await GameAccount.Current.GetServerCode();
            // Only the two exception types below become false. Others pass on, to the catch in
            // Authenticate or to whoever called LinkToAuthenticationClient.
            return true;
        }
        catch (Exception failure) when (failure is BackendException or InvalidOperationException)
        {
            return false;
        }
    }

    /// <summary>
    /// Logs and returns in one expression, so that a refusal cannot leave the linking without a
    /// trace in the log.
    /// </summary>
    private static ExternalAuthenticationLinkResponse Fail(string reason)
    {
        Log.Error($"{nameof(GooglePlayGamesIdentityProvider)} :: {nameof(LinkToAuthenticationClient)} {reason}");
        return ExternalAuthenticationLinkResponse.Unsuccessful;
    }
}

/// <summary>Drives the sign-in of another platform, which needs frames of its own. Here there is nothing to drive, and it goes at once.</summary>
public class AppleAuthUpdater : PersistentSingleton<AppleAuthUpdater>
{
    protected override void Initialise() => Object.Destroy();
}
