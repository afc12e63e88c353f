namespace Vessick.Networking;

/// <summary>
/// A game that stays open outlives its schedules: when the window of a live event or a daily battle has closed, this asks the
/// server for the next one, and again each minute and when the connection is back, for as long as it is told the old one.
/// </summary>
public class ScheduleRenewalService : IService
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    private ILimitedTimeActivityScheduler[] _schedulers = [];
    private IActionService _actionService = null!;
    private ITimerService _timerService = null!;
    private IRemoteConfigService _remoteConfigService = null!;
    private INetworkConnectionStatusService _connection = null!;
    private TimerListener? _nextTry;
    private bool _isDue;
    private bool _isAsking;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _timerService = resolver.Resolve<ITimerService>();
        _remoteConfigService = resolver.Resolve<IRemoteConfigService>();
        _connection = resolver.Resolve<INetworkConnectionStatusService>();
        _schedulers =
        [
            resolver.Resolve<IGameEventSchedulerService>().LimitedTimeActivityScheduler,
            resolver.Resolve<IDailyBattleSchedulerService>().LimitedTimeActivityScheduler,
        ];
    }

    public void Initialize(Action<IService>? callback = null)
    {
        foreach (var scheduler in _schedulers)
            scheduler.WindowClosed += OnWindowClosed;
        _actionService.Subscribe<NetworkConnectionStatusChangedAction>(OnConnectionChanged);
    }

    public void Cleanup()
    {
        foreach (var scheduler in _schedulers)
            scheduler.WindowClosed -= OnWindowClosed;
        _schedulers = [];
        _actionService.Unsubscribe<NetworkConnectionStatusChangedAction>(OnConnectionChanged);
        _nextTry?.Cleanup();
    }

    private void OnWindowClosed()
    {
        _isDue = true;
        Renew();
    }

    private void OnConnectionChanged(NetworkConnectionStatusChangedAction action) => Renew();

    private void Renew()
    {
        if (_isDue && !_isAsking && _connection.HasConnection)
            Ask().Forget();
    }

    private async Task Ask()
    {
        _nextTry?.Cleanup();
        _isAsking = true;
        try
        {
            await _remoteConfigService.RefreshAllConfig();
            // A schedule that is still the old one closes its window again.
            _isDue = false;
            _remoteConfigService.RefreshRemoteConfigHandlers();
        }
        finally
        {
            _isAsking = false;
            if (_isDue && _schedulers.Length > 0)
                _nextTry = new TimerListener(_timerService, _timerService.gameTime, _timerService.gameTime + Patience, Renew);
        }
    }
}
