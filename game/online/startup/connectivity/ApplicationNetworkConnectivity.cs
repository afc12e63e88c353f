using Harrowdell.Networking.Connectivity;
using Harrowdell.Networking.Interfaces;
using Harrowdell.Threading.Tasks;

namespace Vessick.Networking;

/// <summary>
/// Checks whether the game's server answers. Other threads ask it; they leave their result in flags that the main thread reads
/// once a frame: first the result, then that the check is over, then that a result waits.
/// </summary>
public class ApplicationNetworkConnectivity(float isAliveInterval = ApplicationNetworkConnectivity.DefaultIsAliveInterval) : NetworkConnectivity
{
    /// <summary>Seconds after a failure until the server is asked again.</summary>
    public const float DefaultIsAliveInterval = 120;

    private volatile bool _hasConnectionAsync;
    private volatile bool _checkInProgress;
    private volatile bool _checkWasInProgress;
    private volatile bool _checkAgain;
    private volatile bool _isAliveInProgress;
    private volatile float _isAliveInterval = isAliveInterval;
    private CancellationTokenSource? _activeCheckCancellation;
    private CancellationTokenSource? _isAliveCancellation;
    private IncrementingRetryIntervalDelay? _incrementingRetryIntervalDelay;
    private float[]? _retryIntervalDelays;

    public override bool IsRemoteService => true;

    public override bool IsInitialised { get; protected set; }

    public override bool CheckConnection() => BeginActiveCheckConnection();

    public override void ConfigureConnectionEnpoint()
    {
        _incrementingRetryIntervalDelay = new IncrementingRetryIntervalDelay(IncrementingRetryIntervalDelay.MakeAbsolute(_retryIntervalDelays));
        IsInitialised = true;
    }

    public override void DeconfigureConnectionEnpoint()
    {
        StopChecks();
        _incrementingRetryIntervalDelay?.ResetRetryCount();
        _incrementingRetryIntervalDelay = null;
        _retryIntervalDelays = null;
        IsInitialised = false;
    }

    /// <summary>Holds from the next time the end point is configured.</summary>
    public override void SetRetryIntervalDelays(float[] retryIntervalDelays) => _retryIntervalDelays = retryIntervalDelays;

    public override void ResetRetryIntervalDelays() => _retryIntervalDelays = null;

    public override void SetIsAliveDelay(float delay) => _isAliveInterval = delay;

    public override void ResetIsAliveDelay() => _isAliveInterval = DefaultIsAliveInterval;

    protected override void UpdateMainThreadConnectionStatus()
    {
        if (_checkInProgress || !_checkWasInProgress)
            return;
        // A check that was called off with the network may still have been answered.
        var isConnected = _hasConnectionAsync && HasReachableNetwork;
        _checkWasInProgress = false;
        ProcessCheck(isConnected);
        if (_checkAgain)
        {
            _checkAgain = false;
            CheckConnection(this);
        }
    }

    protected override void OnNetworkReachable() { }

    /// <summary>Counts as a failed check in the same frame, unless one is running: that one ends first.</summary>
    protected override void OnNetworkUnreachable()
    {
        StopChecks();
        _hasConnectionAsync = false;
        _checkWasInProgress = true;
    }

    protected override bool IsEndpointReady(IConnectionStatus connectionStatus) => NetworkInitializer.IsInitialized;

    protected override void ConnectionAttemptSucceeded(IConnectionStatus connectionStatus)
    {
        if (_isAliveInProgress)
            _isAliveCancellation?.Cancel();
        base.ConnectionAttemptSucceeded(connectionStatus);
    }

    protected override void ConnectionAttemptFailed(IConnectionStatus connectionStatus, int errorCode, string message)
    {
        base.ConnectionAttemptFailed(connectionStatus, errorCode, message);
        if (HasReachableNetwork && !_isAliveInProgress)
            BeginIsAliveCheck();
    }

    private void StopChecks()
    {
        if (_checkInProgress)
            _activeCheckCancellation?.Cancel();
        if (_isAliveInProgress)
            _isAliveCancellation?.Cancel();
    }

    private bool BeginActiveCheckConnection()
    {
        // A check that was called off with the network says nothing about the network that is back.
        if (_checkInProgress && _activeCheckCancellation is { IsCancellationRequested: true })
            _checkAgain = true;
        if (_checkInProgress || _incrementingRetryIntervalDelay is not { } delay)
            return false;
        _checkInProgress = true;
        _hasConnectionAsync = HasConnection;
        _activeCheckCancellation = new CancellationTokenSource();
        var cancel = _activeCheckCancellation.Token;
        var check = new TaskCompletionSource<bool>();
        GameHost.Current.InBackground(() =>
        {
            ReattemptTask.RetryTask(CloudCodeService.PingServerWebRequest, delay, cancel, End, End);
            return check.Task;
        });
        return true;

        void End(bool isConnected)
        {
            EndActiveCheck(isConnected);
            check.SetResult(isConnected);
        }
    }

    private void EndActiveCheck(bool isConnected)
    {
        _hasConnectionAsync = isConnected;
        _checkInProgress = false;
        _checkWasInProgress = true;
    }

    private void BeginIsAliveCheck()
    {
        _isAliveInProgress = true;
        _isAliveCancellation = new CancellationTokenSource();
        var cancel = _isAliveCancellation.Token;
        GameHost.Current.InBackground(async () =>
        {
            await GameTime.Delay(_isAliveInterval, cancel).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            // Before the check: it may have failed by the time this thread goes on, and the next wait must be able to begin.
            _isAliveInProgress = false;
            return !cancel.IsCancellationRequested && IsEndpointReady(this) && CheckConnection(this);
        });
    }
}

/// <summary>Owns the one watcher of the connection and lets it look once a frame, from before the first scene to the end.</summary>
public class ApplicationNetworkConnectivityManager : AutoPersistentSingleton<ApplicationNetworkConnectivityManager>
{
    public ApplicationNetworkConnectivity? NetworkConnectivity { get; private set; }

    public static void Init() => AutoInstantiateOnBeforeSceneLoad();

    protected override void Initialise()
    {
        base.Initialise();
        NetworkConnectivity = new ApplicationNetworkConnectivity();
        NetworkConnectivity.ConfigureConnectionEnpoint();
    }

    protected override void Update() => NetworkConnectivity?.UpdateMainThread();

    protected override void Deinitialise()
    {
        NetworkConnectivity?.DeconfigureConnectionEnpoint();
        NetworkConnectivity = null;
        base.Deinitialise();
    }
}
