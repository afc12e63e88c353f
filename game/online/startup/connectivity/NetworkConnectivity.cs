/*
 * Keeps two states, whether a network is reachable and whether the far end answers, and raises
 * events when either becomes known or changes. UpdateMainThread drives both: it reads the
 * reachability, then lets the subclass collect a finished check and pass it to ProcessCheck.
 * CheckConnection asks CanCheckConnection first and then starts the source's own check, whose
 * result comes later through events and not as the return value. Foreign sources can be checked
 * the same way, and what they report may lead this object to check itself.
 */
using Harrowdell.Networking.Interfaces;

namespace Harrowdell.Networking.Connectivity;

public static class NetworkConnectivityErrorCodes
{
    public const int NotFound = 404;
    public const int NoNetworkConnection = 2604;
    public const int EndPointNotReady = 8000;
    /// <summary>
    /// ProcessCheck gives this code for every failed check. In ApplicationNetworkConnectivity a
    /// network that drops out ends there as well and is reported as 9000; 2604 comes only when a
    /// check is asked for while there is no network.
    /// </summary>
    public const int ExceededCheckConnectionRetryThreshold = 9000;
}

/// <summary>
/// Watches whether the device has a network, once a frame, and whether something at the other end answers, when asked. How that is
/// checked is for its subclasses to say.
/// </summary>
public abstract class NetworkConnectivity : IConnectionStatus, INetworkConnectionStatus, INetworkConnectivity
{
    /// <summary>
    /// Lets the first reading through even when it is false, the value HasReachableNetwork has from
    /// the start.
    /// </summary>
    private bool _reachableNetworkStatusInitialised;
    private bool _connectionStatusInitialised;

    public event Action<bool>? ReachableNetworkStatusInitialised;
    public event Action<bool>? ReachableNetworkStatusChanged;
    public event Action<bool>? ConnectionStatusInitialised;
    public event Action<bool>? ConnectionStatusChanged;
    public event Action<IConnectionStatus>? ConnectionStatusCheckComplete;
    public event Action<IConnectionStatus>? OnConnectionSuccess;

    /// <summary>Takes one of the <see cref="NetworkConnectivityErrorCodes"/> and why; may come on any thread.</summary>
    public event Action<IConnectionStatus, int, string>? OnConnectionFailed;

    public virtual bool HasConnection { get; protected set; }

    public virtual bool HasReachableNetwork { get; protected set; }

    public abstract bool IsRemoteService { get; }

    public abstract bool IsInitialised { get; protected set; }

    /// <summary>Has a source checked; a foreign one reports here when it is done.</summary>
    public virtual bool CheckConnection(IConnectionStatus connectionStatus)
    {
        // False from this method means that no check was started; it says nothing about whether
        // the service answers.
        if (!CanCheckConnection(connectionStatus))
            return false;
        if (connectionStatus != this)
        {
            // Removing the handler first leaves just one when the same source is checked again
            // before it has reported.
            connectionStatus.ConnectionStatusCheckComplete -= UpdateDefaultNetworkConnectivity;
            connectionStatus.ConnectionStatusCheckComplete += UpdateDefaultNetworkConnectivity;
        }
        return connectionStatus.CheckConnection();
    }

    /// <summary>Starts the check; false when one is running.</summary>
    public abstract bool CheckConnection();

    public abstract void ConfigureConnectionEnpoint();

    public abstract void DeconfigureConnectionEnpoint();

    public virtual void UpdateMainThread()
    {
        // Goes first because a lost network may produce a result at once:
        // ApplicationNetworkConnectivity flags it in OnNetworkUnreachable, and the next call picks
        // it up in the same frame.
        UpdateNetworkReachabilityStatusChanged(Services.Backend.Current.HasNetwork);
        UpdateMainThreadConnectionStatus();
    }

    /// <summary>Another source has seen the connection fail, or work where this one thinks there is none.</summary>
    public virtual void ReportNetworkConnectionResult(IConnectionStatus connectionStatus)
    {
        // A foreign failure starts a check here in any case. A foreign success does so only if it
        // comes from a remote service while HasConnection is false here. Leaving out this object
        // keeps its own results from starting further checks.
        if (connectionStatus != this && (!connectionStatus.HasConnection || (connectionStatus.IsRemoteService && !HasConnection)))
            CheckConnection(this);
    }

    public abstract void SetRetryIntervalDelays(float[] retryIntervalDelays);

    public abstract void ResetRetryIntervalDelays();

    public abstract void SetIsAliveDelay(float delay);

    public abstract void ResetIsAliveDelay();

    protected abstract void UpdateMainThreadConnectionStatus();

    protected abstract void OnNetworkReachable();

    protected abstract void OnNetworkUnreachable();

    protected abstract bool IsEndpointReady(IConnectionStatus connectionStatus);

    protected virtual void UpdateNetworkReachabilityStatusChanged(bool isReachable)
    {
        if (_reachableNetworkStatusInitialised && isReachable == HasReachableNetwork)
            return;
        if (!_reachableNetworkStatusInitialised)
        {
            _reachableNetworkStatusInitialised = true;
            ReachableNetworkStatusInitialised?.Invoke(isReachable);
        }
        // Set before the hook and the change event, so that a check started from either is judged
        // by the new value. Listeners of ReachableNetworkStatusInitialised have run before this
        // and must go by their argument.
        HasReachableNetwork = isReachable;
        if (isReachable)
            OnNetworkReachable();
        else
            OnNetworkUnreachable();
        ReachableNetworkStatusChanged?.Invoke(isReachable);
    }

    protected virtual void UpdateDefaultNetworkConnectivity(IConnectionStatus connectionStatus)
    {
        // The subscription serves one result; the next CheckConnection for this source makes a new
        // one.
        connectionStatus.ConnectionStatusCheckComplete -= UpdateDefaultNetworkConnectivity;
        ReportNetworkConnectionResult(connectionStatus);
    }

    /// <summary>Takes in the result of a check and tells of it.</summary>
    protected void ProcessCheck(bool isConnected)
    {
        UpdateConnectionStatusInitialised(isConnected);
        UpdateConnectionStatusChanged(isConnected);
        // The completion event carries only this object, so HasConnection must already hold the
        // new result when its listeners read it.
        UpdateConnectionStatusCheckComplete();
        if (isConnected)
            ConnectionAttemptSucceeded(this);
        else
            ConnectionAttemptFailed(this, NetworkConnectivityErrorCodes.ExceededCheckConnectionRetryThreshold, "Exceeded Check Connection Retry Threshold");
    }

    protected virtual void UpdateConnectionStatusInitialised(bool isConnected)
    {
        if (_connectionStatusInitialised)
            return;
        _connectionStatusInitialised = true;
        ConnectionStatusInitialised?.Invoke(isConnected);
    }

    protected virtual void UpdateConnectionStatusChanged(bool isConnected)
    {
        // HasConnection starts as false. A first check that fails therefore raises
        // ConnectionStatusInitialised alone, while one that succeeds raises
        // ConnectionStatusChanged as well.
        if (HasConnection == isConnected)
            return;
        HasConnection = isConnected;
        ConnectionStatusChanged?.Invoke(isConnected);
    }

    protected virtual void UpdateConnectionStatusCheckComplete() => ConnectionStatusCheckComplete?.Invoke(this);

    protected virtual bool CanCheckConnection(IConnectionStatus connectionStatus)
    {
        if (!HasReachableNetwork)
        {
            ConnectionAttemptFailed(
                connectionStatus, NetworkConnectivityErrorCodes.NoNetworkConnection, "No Network Connection. Unable to Check Connectivity");
            return false;
        }
        // Refused without an event, unlike the other two refusals, which go through
        // ConnectionAttemptFailed.
        if (!connectionStatus.IsInitialised)
            return false;
        if (IsEndpointReady(connectionStatus))
            return true;
        // The network is there in this case, so ApplicationNetworkConnectivity answers the failure
        // by waiting its interval and checking again.
        ConnectionAttemptFailed(connectionStatus, NetworkConnectivityErrorCodes.EndPointNotReady, "The endpoint is not ready. Unable to Check Connectivity");
        return false;
    }

    protected virtual void ConnectionAttemptSucceeded(IConnectionStatus connectionStatus) => OnConnectionSuccess?.Invoke(connectionStatus);

    protected virtual void ConnectionAttemptFailed(IConnectionStatus connectionStatus, int errorCode, string message) =>
        OnConnectionFailed?.Invoke(connectionStatus, errorCode, message);
}
