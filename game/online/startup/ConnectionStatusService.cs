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
        HasConnection = connected;
        Dispatch<NetworkConnectionStatusChangedAction>(connected);
    }

    public virtual void OnNoInternetExceptionThrown(string message) { }

    private void Dispatch<TAction>(bool connected) where TAction : NetworkConnectionStatusChangedAction
    {
        if (_actionService is null)
            return;
        var action = _actionService.Get<TAction>();
        action.Initialize(connected);
        _actionService.Dispatch(action);
    }
}

/// <summary>Takes what it knows from the watcher of the game's server, once the game is signed in there.</summary>
public class RemoteServiceNetworkConnectionStatusService : NetworkConnectionStatusService
{
    private ApplicationNetworkConnectivity? networkConnectivity;

    public override void Initialize(Action<IService>? callback = null)
    {
        networkConnectivity = ApplicationNetworkConnectivityManager.ForcedInstance.NetworkConnectivity;
        _actionService!.Subscribe<ReportNetworkConnectionResultAction>(OnReportNetworkConnectionResult);
    }

    public override void OnNetworkServicesInitialized()
    {
        if (!HasSubscribedToNetwork)
        {
            HasSubscribedToNetwork = true;
            Subscribe();
            // After a reset of the game the connection is known already and does not change: nobody would ever hear of it.
            if (HasConnection = networkConnectivity!.HasConnection)
                OnConnectionStatusInitialised(true);
        }
        PerformNetworkConnectivityCheck();
    }

    public override void Cleanup()
    {
        _actionService?.Unsubscribe<ReportNetworkConnectionResultAction>(OnReportNetworkConnectionResult);
        _actionService = null;
        HasConnection = false;
        if (networkConnectivity is null)
            return;
        networkConnectivity.ReachableNetworkStatusChanged -= OnReachableNetworkStatusChanged;
        networkConnectivity.ConnectionStatusInitialised -= OnConnectionStatusInitialised;
        networkConnectivity.ConnectionStatusChanged -= OnConnectionStatusChanged;
        networkConnectivity = null;
    }

    private void Subscribe()
    {
        networkConnectivity!.ReachableNetworkStatusChanged += OnReachableNetworkStatusChanged;
        networkConnectivity.ConnectionStatusInitialised += OnConnectionStatusInitialised;
        networkConnectivity.ConnectionStatusChanged += OnConnectionStatusChanged;
    }

    private void PerformNetworkConnectivityCheck() => networkConnectivity?.CheckConnection(networkConnectivity);

    private void OnReachableNetworkStatusChanged(bool isReachable)
    {
        if (isReachable)
            PerformNetworkConnectivityCheck();
    }

    private void OnReportNetworkConnectionResult(ReportNetworkConnectionResultAction action)
    {
        if (action.ConnectionStatus is { } source)
            networkConnectivity?.ReportNetworkConnectionResult(source);
        else if (action is { UseDefaultConnectionStatus: true, ConnectionResult: false })
            PerformNetworkConnectivityCheck();
    }
}
