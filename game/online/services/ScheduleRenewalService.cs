namespace Vessick.Networking;

/// <summary>
/// A game that stays open outlives its schedules: when the window of a live event or a daily battle has closed, this asks the
/// server for the next one, for as long as it is told the old one.
/// </summary>
public class ScheduleRenewalService : IService
{
    private ILimitedTimeActivityScheduler[] _schedulers = [];
    private IRemoteConfigService _remoteConfigService = null!;
    private PatientRequest _renewal = null!;

    public void Inject(IResolver resolver)
    {
        _remoteConfigService = resolver.Resolve<IRemoteConfigService>();
        _schedulers =
        [
            resolver.Resolve<IGameEventSchedulerService>().LimitedTimeActivityScheduler,
            resolver.Resolve<IDailyBattleSchedulerService>().LimitedTimeActivityScheduler,
        ];
        _renewal = new PatientRequest(resolver, Renew);
    }

    public void Initialize(Action<IService>? callback = null)
    {
        foreach (var scheduler in _schedulers)
            scheduler.WindowClosed += _renewal.Ask;
    }

    public void Cleanup()
    {
        foreach (var scheduler in _schedulers)
            scheduler.WindowClosed -= _renewal.Ask;
        _renewal.Cleanup();
    }

    private async Task<bool> Renew()
    {
        await _remoteConfigService.RefreshAllConfig();
        // A schedule that is still the old one closes its window again.
        _remoteConfigService.RefreshRemoteConfigHandlers();
        return true;
    }
}
