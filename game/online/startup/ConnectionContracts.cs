using Harrowdell.Networking.Interfaces;

namespace Vessick.Networking;

/// <summary>Knows whether the game is connected now.</summary>
public interface INetworkConnectionStatusService : IService
{
    bool HasConnection { get; }
    void OnNetworkServicesInitialized();
    void OnConnectionStatusInitialised(bool connected);
    void OnConnectionStatusChanged(bool connected);
    void OnNoInternetExceptionThrown(string message);
}

/// <summary>Something about the connection; listeners of this class hear all of it.</summary>
public class NetworkConnectivityAction : BaseAction
{
    public NetworkConnectivityAction() =>
        _typesToDispatchAs = GetType() == typeof(NetworkConnectivityAction) ? [GetType()] : [typeof(NetworkConnectivityAction), GetType()];

    public override void ResetAction() { }
}

public class NetworkConnectionStatusChangedAction : NetworkConnectivityAction
{
    public bool IsConnected { get; private set; }

    public void Initialize(bool isConnected) => IsConnected = isConnected;

    public override void ResetAction() => IsConnected = false;
}

/// <summary>The first answer; whoever listens for changes hears it, too.</summary>
public class NetworkConnectionStatusInitialisedAction : NetworkConnectionStatusChangedAction
{
    public NetworkConnectionStatusInitialisedAction() =>
        _typesToDispatchAs = [typeof(NetworkConnectivityAction), typeof(NetworkConnectionStatusChangedAction), GetType()];
}

/// <summary>The start needs a connection: the loading screen asks the player to try again.</summary>
public class NetworkConnectivityRequestAction : NetworkConnectivityAction;

public class NetworkConnectivityRetryAction : NetworkConnectivityAction;

/// <summary>Somebody has tried the network and tells whether it worked.</summary>
public class ReportNetworkConnectionResultAction : NetworkConnectivityAction
{
    public bool ConnectionResult { get; private set; }
    public IConnectionStatus? ConnectionStatus { get; private set; }
    public bool UseDefaultConnectionStatus { get; private set; }

    public void Initalise(bool connectionResult, IConnectionStatus? connectionStatus, bool useDefaultConnectionStatus)
    {
        ConnectionResult = connectionResult;
        ConnectionStatus = connectionStatus;
        UseDefaultConnectionStatus = useDefaultConnectionStatus;
    }

    public void Initalise(bool connectionResult, bool useDefaultConnectionStatus) => Initalise(connectionResult, null, useDefaultConnectionStatus);

    public override void ResetAction()
    {
        ConnectionStatus = null;
        ConnectionResult = false;
    }
}
