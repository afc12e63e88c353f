/*
 * Signs the player in anonymously, by password or by an outside identity, and links or unlinks
 * such identities. The session lives in the backend's accounts; the properties read it afresh, and
 * only the fatal-error flag and HasLinkedProviders are kept here. Logging in as somebody else goes
 * through ChangePlayer, which signs the present player out first, so a failed log-in falls back to
 * AuthenticateAnonymously. Only that method raises onAuthChange; callers of the log-in methods
 * learn of the change from the answer. Linking leaves the session as it is.
 */
using Harrowdell.Networking.Interfaces;
using Services;

namespace Harrowdell.Networking.AmbrelGameServices;

/// <summary>
/// Signs the player in with the backend and connects outside identities. It answers how that went instead of throwing; only what
/// is no refusal of the backend escapes.
/// </summary>
public class NexoAuthenticationClient : NetworkingSingleton<NexoAuthenticationClient>, IAuthenticationClient, INetworkingErrorHandler
{
    /// <summary>
    /// Set by each AuthenticateAnonymously and kept afterwards, so it also decides whether a
    /// failure reported during a later sign-in is fatal.
    /// </summary>
    private bool _fatalErrorOnSignInFailed;

    public event IAuthenticationClient.OnAuthChange? onAuthChange;
    public event Action<string>? OnFatalNetworkingError;

    public bool IsAuthenticated => Accounts.Session is not null;

    /// <summary>
    /// As of the last UpdateHasLinkedWithIdentityProviders; linking and unlinking don't change it,
    /// so call that afterwards.
    /// </summary>
    public bool HasLinkedProviders { get; private set; }

    public string? UserId => Accounts.Session?.PlayerId;

    public string? UserName => Accounts.Session?.PlayerName;

    /// <summary>May be read by any thread.</summary>
    public string? AccessToken => Accounts.Session?.AccessToken;

    private static IAccounts Accounts => Backend.Current.Accounts;

    public async Task<bool> AuthenticateAnonymously(bool fatalErrorOnFailure)
    {
        // Set before the sign-in starts, because HandleSignInFailed reads it if the backend
        // reports a failure meanwhile.
        _fatalErrorOnSignInFailed = fatalErrorOnFailure;
        try
        {
            await Accounts.SignIn();
            // The name is part of the sign-in here: if it can't be had, the answer is false and
            // onAuthChange isn't raised. ChangePlayer forgives the same failure.
            await Accounts.GetPlayerName();
            Log.Info($"Ambrel auth player ID {UserId}");
            onAuthChange?.Invoke(UserId!);
            return true;
        }
        catch (Exception failure)
        {
            Log.Warning($"{nameof(NexoAuthenticationClient)} :: Encountered exception during {nameof(AuthenticateAnonymously)}. Exception: {failure}");
            if (_fatalErrorOnSignInFailed)
                OnFatalNetworkingError?.Invoke("An error occurred while signing in.");
            return false;
        }
    }

    public async Task<bool> RegisterUsernamePassword(string username, string password)
    {
        try
        {
            // Adds the login to the account that is signed in; the player stays the same, so no
            // ChangePlayer is needed.
            await Accounts.AddLogin(username, password);
            Log.Info($"{nameof(RegisterUsernamePassword)} :: Added username {username} to current account");
            return true;
        }
        catch (BackendException refusal)
        {
            Log.Warning(refusal.Message);
            return false;
        }
    }

    public async Task<bool> LogInUsernamePassword(string username, string password)
    {
        try
        {
            await ChangePlayer(() => Accounts.SignIn(username, password));
            Log.Info($"{nameof(LogInUsernamePassword)} :: Signed in successfully with username {username}");
            return true;
        }
        catch (BackendException refusal)
        {
            Log.Warning(refusal.Message);
            Log.Warning($"{nameof(LogInUsernamePassword)} :: Unable to log in with username {username}");
            // ChangePlayer has already signed the old player out, so without this nobody would be
            // signed in. The answer stays false even if it succeeds, as the wanted player wasn't
            // reached; if it fails too, that is fatal.
            await AuthenticateAnonymously(true);
            return false;
        }
    }

    public async Task<bool> DeleteUserAccount()
    {
        if (!IsAuthenticated)
        {
            Log.Warning("NexoAuthenticationClient :: DeleteUserAccount was called when the player isn't authenticated.");
            return false;
        }
        try
        {
            await Accounts.Delete();
            return true;
        }
        catch (Exception failure)
        {
            Log.Error($"NexoAuthenticationClient :: DeleteUserAccount failed to delete account. Exception: {failure.Message}");
            return false;
        }
    }

    /// <summary>
    /// Link answers refusals of the backend itself; ButFailed turns whatever else is thrown into
    /// Failed.
    /// </summary>
    public Task<ExternalAuthConnectionResponse> LinkGooglePlay(string authCode) => ButFailed(Link(ExternalIdentity.GameAccount, authCode));

    /// <summary>
    /// Needs no ButFailed, since LogIn catches every kind of exception from the sign-in.
    /// </summary>
    public Task<ExternalAuthConnectionResponse> LogInGooglePlay(string authCode) => LogIn(ExternalIdentity.GameAccount, authCode);

    public Task<ExternalAuthConnectionResponse> UnlinkGooglePlay() => ButFailed(Unlink(ExternalIdentity.GameAccount));

    /// <summary>
    /// Without ButFailed an exception other than a BackendException reaches the caller, who has to
    /// be ready for it.
    /// </summary>
    public Task<ExternalAuthConnectionResponse> LinkApple(string idToken) => Link(ExternalIdentity.DeviceAccount, idToken);

    public Task<ExternalAuthConnectionResponse> LogInApple(string idToken) => LogIn(ExternalIdentity.DeviceAccount, idToken);

    public Task<ExternalAuthConnectionResponse> UnlinkApple() => Unlink(ExternalIdentity.DeviceAccount);

    public async Task UpdateHasLinkedWithIdentityProviders()
    {
        // Gathered in a local so that the property keeps its old value while the call runs. A
        // refusal counts as having no links.
        var hasLinkedProviders = false;
        try
        {
            hasLinkedProviders = (await Accounts.GetLinks()).Count > 0;
        }
        catch (BackendException refusal)
        {
            Log.Error($"[NexoAuthenticationClient] Error: Unable to access player info with exception {refusal.Message}");
        }
        HasLinkedProviders = hasLinkedProviders;
    }

    /// <summary>
    /// Undoes the subscription made in Setup; until then the backend's accounts hold on to this
    /// client and go on calling it.
    /// </summary>
    public void Cleanup() => Accounts.SignInFailed -= HandleSignInFailed;

    public void HandleSignInFailed(Exception failure)
    {
        Log.Warning("NexoAuthenticationClient :: Sign in failed.");
        if (_fatalErrorOnSignInFailed)
            OnFatalNetworkingError?.Invoke("Sign in failed.");
    }

    protected override void Setup() => Accounts.SignInFailed += HandleSignInFailed;

    /// <summary>
    /// Returns normally once the new player is signed in, even without a name. If it throws, the
    /// sign-in failed and the previous session is already gone.
    /// </summary>
    private async Task ChangePlayer(Func<Task> signIn)
    {
        if (IsAuthenticated)
            Accounts.SignOut();
        await signIn();
        try
        {
            await Accounts.GetPlayerName();
        }
        catch (BackendException refusal)
        {
            // The player has changed all the same: to report a failure would have the game write the old progress over theirs.
            Log.Warning(refusal.Message);
        }
    }

    private static async Task<ExternalAuthConnectionResponse> Link(ExternalIdentity identity, string proof)
    {
        try
        {
            await Accounts.Link(identity, proof);
            Log.Info("NexoAuthenticationClient :: Link is successful.");
            return ExternalAuthConnectionResponse.AddedConnection;
        }
        catch (BackendException refusal) when (refusal.Reason == BackendReason.AccountAlreadyLinked)
        {
            Log.Info("User account already linked, attempting signin.");
            // Nothing has changed at this point: the present player stays signed in, and changing
            // to the other account takes a separate LogIn call.
            return ExternalAuthConnectionResponse.ConnectedToOtherAccount;
        }
        catch (BackendException refusal)
        {
            Log.Exception(refusal);
            return ExternalAuthConnectionResponse.Failed;
        }
    }

    private async Task<ExternalAuthConnectionResponse> LogIn(ExternalIdentity identity, string proof)
    {
        try
        {
            await ChangePlayer(() => Accounts.SignIn(identity, proof));
            Log.Info("SignIn is successful.");
            return ExternalAuthConnectionResponse.SignedIn;
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            // As with the password, the old session was given up before the attempt, so an
            // anonymous one takes its place.
            await AuthenticateAnonymously(true);
            return ExternalAuthConnectionResponse.Failed;
        }
    }

    private static async Task<ExternalAuthConnectionResponse> Unlink(ExternalIdentity identity)
    {
        try
        {
            await Accounts.Unlink(identity);
            Log.Info("Unlink is successful.");
            return ExternalAuthConnectionResponse.RemovedConnection;
        }
        catch (BackendException refusal)
        {
            Log.Exception(refusal);
            // A link that was not there gets its own answer, so that the caller can tell it from a
            // link that may still exist.
            return refusal.Reason == BackendReason.ExternalIdToUnlinkNotFound
                ? ExternalAuthConnectionResponse.ConnectionDoesntExist
                : ExternalAuthConnectionResponse.Failed;
        }
    }

    /// <summary>With this identity nothing at all escapes.</summary>
    private static async Task<ExternalAuthConnectionResponse> ButFailed(Task<ExternalAuthConnectionResponse> attempt)
    {
        try
        {
            // Awaited inside the try: handing the task back would let its exception pass the
            // catch.
            return await attempt;
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return ExternalAuthConnectionResponse.Failed;
        }
    }
}
