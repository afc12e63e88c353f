namespace Plovent.Implementation;

/// <summary>
/// Pays the player for time away without any formula of its own: it sets the clock back to the last activity while a
/// content loads, and then lets every timer catch up to the present.
/// </summary>
public class ActivityTrackingService : IService
{
    private IUserSavedData _userSavedData = null!;
    private IActionService _actionService = null!;
    private ITimerService _timerService = null!;

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _timerService = resolver.Resolve<ITimerService>();
        // The first look at the save, which another program may hold: then the start ends here, and all is cleaned up.
        _userSavedData = resolver.Resolve<IUserSavedData>();
    }

    public virtual void Initialize(Action<IService>? callback = null)
    {
        _actionService.Subscribe<SetContentStateAction>(OnSetContent);
        _actionService.Subscribe<PloventInitializedAction>(OnPloventInitialized);
    }

    public virtual void Cleanup()
    {
        _actionService.Unsubscribe<PloventInitializedAction>(OnPloventInitialized);
        _actionService.Unsubscribe<SetContentStateAction>(OnSetContent);
        _userSavedData = null!;
        _actionService = null!;
        _timerService = null!;
    }

    /// <summary>What loads from now on starts its timers at the moment the player left.</summary>
    protected virtual void OnSetContent(SetContentStateAction action)
    {
        var left = _timerService.NoLaterThanNow(_userSavedData.GetLastActivityTime());
        if (left < _userSavedData.GetLastActivityTime())
            _userSavedData.SetLastActivityTime(left);
        _timerService.SetGameTimestamp(HasActivityTimestamp() ? left : _timerService.gameTimestamp);
        _timerService.Pause();
    }

    protected virtual void OnPloventInitialized(PloventInitializedAction action)
    {
        SkipWhatWasPlayed();
        _timerService.Resume();
        _actionService.Subscribe<AmbrelPausedAction>(OnAmbrelPaused);
        _actionService.Subscribe<EntityRemovedAction>(OnEntityRemoved, action.content);
        EvaluateOfflineActivity();
    }

    /// <summary>A clock that went back and is right again leads over a time that was played and paid before.</summary>
    protected virtual void SkipWhatWasPlayed()
    {
        var (last, latest) = (_userSavedData.GetLastActivityTime(), _userSavedData.GetLatestActivityTime());
        if (latest <= last || _timerService.NoLaterThanNow(latest) < latest)
            return;
        foreach (var listener in _timerService.timerListeners)
            (listener.timerSubscription as ProductionTimer)?.Skip(latest - last);
        _userSavedData.SetLastActivityTime(latest);
    }

    protected virtual void OnEntityRemoved(EntityRemovedAction action)
    {
        _actionService.Unsubscribe<EntityRemovedAction>(OnEntityRemoved, action.entity);
        _actionService.Unsubscribe<AmbrelPausedAction>(OnAmbrelPaused);
    }

    protected virtual void OnAmbrelPaused(AmbrelPausedAction action)
    {
        if (!action.pauseStatus)
            EvaluateOfflineActivity();
    }

    protected virtual bool HasActivityTimestamp() => _userSavedData.GetLastActivityTime() != 0;

    protected virtual void EvaluateOfflineActivity()
    {
        if (!HasActivityTimestamp())
            return;
        _timerService.ForceUpdateServerTime();
        var now = _timerService.gameTimestamp;
        var timeOffline = now - _userSavedData.GetLastActivityTime();
        var expired = GetExpiredListeners(now);

        Announce<OfflineProgressStartAction>(expired, timeOffline);
        EvaluateOfflineItems(expired);
        // At the present, not where the last boost ended: what is earned since then belongs to the time away, too.
        _timerService.SetGameTimestamp(now);
        Announce<OfflineProgressEndAction>(expired, timeOffline);
    }

    protected virtual ITimerListener[] GetExpiredListeners(long endTimestamp) =>
        Array.FindAll(_timerService.timerListeners, listener => listener.timerSubscription?.endTimestamp <= endTimestamp);

    /// <summary>Ends each boost that ran out at its own moment, so that what it boosted is counted at the right rate before and after.</summary>
    protected virtual void EvaluateOfflineItems(ITimerListener[] expiredListeners)
    {
        foreach (var boost in expiredListeners.OfType<ITimedBoost>().OrderBy(boost => boost.timedBoostSavedData.timeCompleted).ToArray())
        {
            _timerService.SetGameTimestamp(boost.timedBoostSavedData.timeCompleted - 1);
            boost.Deactivate();
        }
    }

    private void Announce<TAction>(ITimerListener[] expired, long timeOffline) where TAction : OfflineAction
    {
        var action = _actionService.Get<TAction>();
        action.timerListeners = expired;
        action.timeOffline = timeOffline;
        _actionService.Dispatch(action);
    }
}
