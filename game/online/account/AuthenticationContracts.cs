/*
 * Sets the terms between the sign-in code and the platform account behind it. A provider first
 * authenticates, which reports through a callback, and is then linked to the game's account, which
 * reports through a task. The service wraps both steps and tells listeners when an attempt begins
 * and how it ended.
 */
namespace Vessick.Networking;

public enum ExternalAuthenticationLinkResponse
{
    Unknown = 0,
    IdentityProviderAuthenticationFailed = 1,
    FirstTimeNewUser = 2,
    SameAccountNewAuthenticationProvider = 3,
    SignedIntoExistingAccount = 4,
    Unsuccessful = 5,
}

public enum ExternalAuthenticationUnlinkResponse
{
    Unknown = 0,
    Success = 1,
    Failure = 2,
    NoAccountToUnlink = 3,
}

/// <summary>A platform's own account that the player can connect.</summary>
public interface IAuthenticationIdentityProvider
{
    /// <summary>
    /// A delegate property, not an event: callers must use += and -=, since a plain assignment
    /// would drop the other listeners.
    /// </summary>
    Action<bool>? AuthenticationResponse { get; set; }
    Action<bool>? ManualAuthenticationResponse { get; set; }
    bool IsAuthenticated();
    /// <summary>
    /// Returns nothing; the outcome arrives through AuthenticationResponse, so attach the handler
    /// before calling.
    /// </summary>
    void StartAuthentication(string? userIdentifier);
    void StartManualAuthentication(string? userIdentifier);
    /// <summary>
    /// Needs a successful authentication first: the providers throw an ArgumentException when they
    /// hold no identifier or token.
    /// </summary>
    Task<ExternalAuthenticationLinkResponse> LinkToAuthenticationClient();
    Task<ExternalAuthenticationUnlinkResponse> UnlinkFromAuthenticationClient();
}

/// <summary>The player's account: signed in quietly at the start, connected or deleted when the player asks.</summary>
public interface IUserAuthenticationService : IService
{
    event Action<string>? OnAuthenticationChange;
    IAuthenticationIdentityProvider AuthenticationIdentityProvider { get; }
    Action<ExternalAuthenticationLinkResponse>? LinkIdentityProviderResponse { get; set; }
    Action? AttemptingToLinkIdentityProvider { get; set; }
    bool IsLinkingIdentityProvider { get; }
    bool IsUserAuthenticated();
    bool IsUserAuthenticatedAndIdentityProviderLinked();
    string? GetCurrentUserId();
    string? GetCurrentUserName();
    Task PerformInitialAuthentication();
    Task LogInAnonymously();
    Task<bool> DeleteUserAccount();
    void AttemptLinkExternalIdentityProvider();
}
