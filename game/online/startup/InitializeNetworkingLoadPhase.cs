/*
 * Runs the online start-up as one load step: clients, sign-in, messaging, server modules, content
 * release, server time and remote config, in that order. Load keeps the caller's two callbacks and
 * awaits BringUp, which either completes the step or returns false, whereupon RequestConnection
 * dispatches an action that asks for a connection. The retry action, subscribed to in the
 * constructor, calls Load again with the kept callbacks. So the step can run several times, until
 * Cleanup unsubscribes it and drops the callbacks.
 */
namespace Vessick.Networking;

/// <summary>
/// Brings the online side up and sets the game's clock by the server's. Without the server's time there is no game: then the player
/// is told, and all begins again when they have read it.
/// </summary>
public class InitializeNetworkingLoadPhase : ConstructedLoadPhase
{
    public const string ReleaseNumberKey = "AddressablesReleaseNumber";

    /// <summary>
    /// Stands for no answer. It cannot be mistaken for a real time, as DateTime takes no negative
    /// ticks.
    /// </summary>
    private const long NoTime = -1;

    private readonly IUserAuthenticationService _authenticationService;
    private readonly ITimerService _timerService;
    private readonly IRemoteConfigService _remoteConfigService;
    private readonly INetworkConnectionStatusService _networkConnectionStatusService;
    private readonly bool _useServerTime = true;
    /// <summary>
    /// Null after Cleanup, so an attempt still under way at that moment can fail without
    /// dispatching anything.
    /// </summary>
    private IActionService? _actionService;
    private Action<IAsyncLoadable, float>? _onProgress;
    private Action<IAsyncLoadable>? _onComplete;

    public InitializeNetworkingLoadPhase(IResolver resolver)
    {
        _authenticationService = resolver.Resolve<IUserAuthenticationService>();
        _timerService = resolver.Resolve<ITimerService>();
        _remoteConfigService = resolver.Resolve<IRemoteConfigService>();
        _networkConnectionStatusService = resolver.Resolve<INetworkConnectionStatusService>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<NetworkConnectivityRetryAction>(RetryNetworkInitialization);
    }

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        _onProgress = onProgress;
        _onComplete = onComplete;
        onProgress?.Invoke(this, 0);
        LoadAsync(async () =>
        {
            if (!await BringUp())
                RequestConnection();
        });
    }

    public override void Cleanup()
    {
        _actionService?.Unsubscribe<NetworkConnectivityRetryAction>(RetryNetworkInitialization);
        _actionService = null;
        _onProgress = null;
        _onComplete = null;
    }

    private void RetryNetworkInitialization(NetworkConnectivityRetryAction action) => Load(_onProgress, _onComplete);

    /// <summary>False when the server could not be reached, or when something broke on the way, which may be for the same reason.</summary>
    private async Task<bool> BringUp()
    {
        try
        {
            // Already true on a retry after a failure further down, so the clients are not built
            // twice. The steps below all run again.
            if (!NetworkInitializer.IsInitialized)
                await NetworkInitializer.Initialize();
            // Has to precede InitializeCloudCodeModules, whose clients need a signed-in player.
            await _authenticationService.PerformInitialAuthentication();
            await NetworkInitializer.InitializeMessaging();
            NetworkInitializer.InitializeCloudCodeModules();
            await SetAddressableReleaseNumber();
            var ticks = await CloudCodeService.GetServerTimeInTicks(NoTime);
            if (ticks == NoTime)
                return false;
            var time = new DateTime(ticks, DateTimeKind.Utc);
            _timerService.InitializeServerTime(time, (float)GameTime.RealSeconds, _useServerTime);
            Log.Info($"{nameof(InitializeNetworkingLoadPhase)} :: Loaded server time {time:O} and initialized in timer service.");
            // A failure here returns false too, although the clock is already set; the retry then
            // sets it anew.
            await _remoteConfigService.RefreshAllConfig();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return false;
        }
        // Outside the try, so an exception from a listener is not taken for a lost connection and
        // asks for no retry.
        _networkConnectionStatusService.OnNetworkServicesInitialized();
        NetworkInitializer.OnNetworkInitialized();
        Complete(_onProgress, _onComplete);
        return true;
    }

    private void RequestConnection()
    {
        _actionService?.Dispatch<NetworkConnectivityRequestAction>();
        Log.Warning($"{nameof(InitializeNetworkingLoadPhase)} :: Couldn't load server time. Retrying network connection.");
    }

    /// <summary>Version 1.4.2 takes the release of the downloadable content with the badge 1_4_2.</summary>
    private static async Task SetAddressableReleaseNumber()
    {
        var badge = Services.Platform.Current.Version.Replace('.', '_');
        // Without a release for this badge the key is deleted, so that a number stored by an
        // earlier run does not linger.
        if (await NetworkInitializer.ServerUtilityClient!.GetReleaseByBadge(CcdConfigManager.BucketId, badge) is { } release)
            QvPlayerPrefs.SetInt(ReleaseNumberKey, release.ReleaseNum);
        else
            QvPlayerPrefs.DeleteKey(ReleaseNumberKey);
    }
}
