/*
 * Holds the start of the game until the platform has answered the quiet sign-in. Load completes at
 * once if the player is already signed in; otherwise it keeps the two callbacks, subscribes and
 * starts the provider. OnAuthenticated unsubscribes and completes the phase with those callbacks.
 * No time limit is set here, so the phase relies on the provider answering in every case.
 */
namespace Vessick.Networking;

/// <summary>Signs the player in with the platform, if they have agreed to that once; the game goes on whatever comes of it.</summary>
public class UserAuthenticationLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    private readonly IUserAuthenticationService _userAuthenticationService = resolver.Resolve<IUserAuthenticationService>();
    private Action<IAsyncLoadable, float>? _onProgress;
    private Action<IAsyncLoadable>? _onComplete;

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        var provider = _userAuthenticationService.AuthenticationIdentityProvider;
        if (provider.IsAuthenticated())
        {
            Complete(onProgress, onComplete);
            return;
        }
        // Kept before the start, since a provider may answer within the call and OnAuthenticated
        // needs them by then.
        _onProgress = onProgress;
        _onComplete = onComplete;
        // Removing first leaves one handler even if Load runs again before an answer; two would
        // complete the phase twice.
        provider.AuthenticationResponse -= OnAuthenticated;
        provider.AuthenticationResponse += OnAuthenticated;
        provider.StartAuthentication(null);
    }

    private void OnAuthenticated(bool isAuthenticated)
    {
        // The provider outlives this phase, and a later quiet sign-in must not complete it again.
        _userAuthenticationService.AuthenticationIdentityProvider.AuthenticationResponse -= OnAuthenticated;
        // The result is not passed on: a refused sign-in completes the phase just like a
        // successful one.
        Complete(_onProgress, _onComplete);
    }
}
