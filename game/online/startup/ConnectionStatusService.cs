/*
 * Turns the reports of a network watcher into HasConnection and into actions for the game. The
 * base class does the dispatching; the derived class feeds it from ApplicationNetworkConnectivity.
 * It needs Inject, then Initialize, which fetches the watcher, then OnNetworkServicesInitialized,
 * which subscribes to it; Cleanup unsubscribes. Sign-in and checks drive each other: the first
 * sign-in attempt is followed by a check, and a check that fails on a reachable network leads to a
 * sign-in and, if that succeeds, to another check.
 */
using Harrowdell.Networking.Interfaces;

namespace Vessick.Networking;

/// <summary>Tells the game about its connection, by actions and when asked.</summary>
public abstract class NetworkConnectionStatusService : INetworkConnectionStatusService
{
    protected IActionService? _actionService;

    public virtual bool HasConnection { get; protected set; }

    protected bool HasSubscribedToNetwork { get; set; }

    public virtual void Inject(IResolver resolver) => _actionService = resolver.Resolve<IActionService>();

    public abstract void Initialize(Action<IService>? callback = null);

    public abstract void Cleanup();

    public abstract void OnNetworkServicesInitialized();

    public virtual void OnConnectionStatusInitialised(bool connected) => Dispatch<NetworkConnectionStatusInitialisedAction>(connected);

    public virtual void OnConnectionStatusChanged(bool connected)
    {
        // Set before the dispatch, so a listener that asks HasConnection while handling the action
        // gets the new value.
        HasConnection = connected;
        Dispatch<NetworkConnectionStatusChangedAction>(connected);
    }

    public virtual void OnNoInternetExceptionThrown(string message) { }

    private void Dispatch<TAction>(bool connected) where TAction : NetworkConnectionStatusChangedAction
    {
        // Before Inject and after the derived Cleanup there is no action service, and the news is
        // dropped.
        if (_actionService is null)
            return;
        var action = _actionService.Get<TAction>();
        action.Initialize(connected);
        _actionService.Dispatch(action);
    }
}

/// <summary>
/// Takes what it knows from the watcher of the game's server. That answers only a player who is signed in: nobody stays signed out for
/// longer than the server is away.
/// </summary>
public class RemoteServiceNetworkConnectionStatusService : NetworkConnectionStatusService
{
    private ApplicationNetworkConnectivity? networkConnectivity;
    private IUserAuthenticationService _accounts = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _accounts = resolver.Resolve<IUserAuthenticationService>();
    }

    public override void Initialize(Action<IService>? callback = null)
    {
        networkConnectivity = ApplicationNetworkConnectivityManager.ForcedInstance.NetworkConnectivity;
        _actionService!.Subscribe<ReportNetworkConnectionResultAction>(OnReportNetworkConnectionResult);
    }

    public override void OnNetworkServicesInitialized()
    {
        // A repeated call must not add the handlers twice, or each event would be handled twice;
        // it still signs in and checks.
        if (!HasSubscribedToNetwork)
        {
            HasSubscribedToNetwork = true;
            Subscribe();
            // After a reset of the game the connection is known already and does not change: nobody would ever hear of it.
            if (HasConnection = networkConnectivity!.HasConnection)
                OnConnectionStatusInitialised(true);
        }
        SignInAndCheck().Forget();
    }

    public override void Cleanup()
    {
        _actionService?.Unsubscribe<ReportNetworkConnectionResultAction>(OnReportNetworkConnectionResult);
        _actionService = null;
        HasConnection = false;
        if (networkConnectivity is null)
            return;
        // Taking off a handler that was never added does nothing, so this also works when
        // OnNetworkServicesInitialized was never called.
        networkConnectivity.ReachableNetworkStatusChanged -= OnReachableNetworkStatusChanged;
        networkConnectivity.ConnectionStatusInitialised -= OnConnectionStatusInitialised;
        networkConnectivity.ConnectionStatusChanged -= OnConnectionStatusChanged;
        networkConnectivity.ConnectionStatusCheckComplete -= OnCheckComplete;
        networkConnectivity = null;
    }

    private void Subscribe()
    {
        networkConnectivity!.ReachableNetworkStatusChanged += OnReachableNetworkStatusChanged;
        networkConnectivity.ConnectionStatusInitialised += OnConnectionStatusInitialised;
        networkConnectivity.ConnectionStatusChanged += OnConnectionStatusChanged;
        networkConnectivity.ConnectionStatusCheckComplete += OnCheckComplete;
    }

    /// <summary>
    /// Does nothing after Cleanup, when a sign-in begun earlier may still come back here.
    /// </summary>
    private void PerformNetworkConnectivityCheck() => networkConnectivity?.CheckConnection(networkConnectivity);

    /// <summary>Whoever is just connecting an account is signed in by that.</summary>
    private async Task<bool> SignIn()
    {
        // False tells that this call signed nobody in, which OnCheckComplete relies on to stop
        // checking again.
        if (_accounts.IsUserAuthenticated() || _accounts.IsLinkingIdentityProvider)
            return false;
        await _accounts.PerformInitialAuthentication();
        return _accounts.IsUserAuthenticated();
    }

    private async Task SignInAndCheck()
    {
        await SignIn();
        // Runs whatever SignIn answered, since a player who was signed in already needs the check,
        // too.
        PerformNetworkConnectivityCheck();
    }

    private async void OnCheckComplete(IConnectionStatus status)
    {
        // The order matters: no sign-in is tried without a reachable network. For a signed-out
        // player a failed check leads to SignIn, and if that gives true, the check runs again.
        // Should it fail once more, SignIn finds the player signed in, gives false, and the round
        // ends.
        if (!status.HasConnection && networkConnectivity!.HasReachableNetwork && await SignIn())
            PerformNetworkConnectivityCheck();
    }

    private void OnReachableNetworkStatusChanged(bool isReachable)
    {
        if (isReachable)
            SignInAndCheck().Forget();
    }

    private void OnReportNetworkConnectionResult(ReportNetworkConnectionResultAction action)
    {
        // A report that brings its own status goes to the watcher, whatever its result. Without
        // one only a failure counts: Initalise(false, true) starts a check, Initalise(true, true)
        // does nothing.
        if (action.ConnectionStatus is { } source)
            networkConnectivity?.ReportNetworkConnectionResult(source);
        else if (action is { UseDefaultConnectionStatus: true, ConnectionResult: false })
            PerformNetworkConnectivityCheck();
    }
}
