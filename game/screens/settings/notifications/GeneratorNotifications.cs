/*
 * Works out when income will cover an amount the player lacks, and schedules a notification for
 * that time. Entering content subscribes to loading and stage changes; a completed load makes the
 * first estimate and starts listening to the rooms, whose changes reach the next estimate through
 * the delayed handler. Subclasses supply just the missing amount. A non-null handler marks the
 * content as entered and _hearsRooms marks the room subscriptions, so neither set is added or
 * removed twice.
 */
namespace Vessick.Presentation;

/// <summary>A notification for the time when the tower will have earned enough for something; it is estimated anew when the rooms change.</summary>
public abstract class GeneratorStateDependantLocalNotification : LocalNotification
{
    private DelayedNotificationAttemptHandler? _delayedNotificationAttemptHandler;
    private bool _hearsRooms;

    public override void HandleEnteringValidContent()
    {
        // Ends an earlier entry first, so entering twice in a row does not double the
        // subscriptions.
        HandleExitingValidContent();
        _delayedNotificationAttemptHandler = new DelayedNotificationAttemptHandler();
        _delayedNotificationAttemptHandler.Configure(this, Resolver.Resolve<ITimerService>());
        Actions.Subscribe<AsyncLoadCompleteAction>(OnLoadComplete, Startup, 500);
        Actions.Subscribe<AdvanceStageStateAction>(OnAdvanceStage, 500);
    }

    public override void HandleExitingValidContent()
    {
        if (_delayedNotificationAttemptHandler is null)
            return;
        // Has to run while the handler still exists, because it clears the pending attempt through
        // it.
        StopHearingRooms();
        Actions.Unsubscribe<AsyncLoadCompleteAction>(OnLoadComplete, Startup);
        Actions.Unsubscribe<AdvanceStageStateAction>(OnAdvanceStage);
        _delayedNotificationAttemptHandler.CleanUp();
        _delayedNotificationAttemptHandler = null;
    }

    public sealed override bool TryScheduleNotification()
    {
        // The old entry goes before the estimate, so when nothing is missing or no time can be
        // found, no outdated reminder stays behind.
        RemoveScheduledNotification();
        if (FindMissing(Resolver.Resolve<IEntityResolver>().ResolveAll<IGeneratorEntity>(), Resolver.Resolve<ICurrencyService>()) is not { } missing
            || !missing.TryGetSecondsReachAmount(Resolver.Resolve<IProjectionService>(), Resolver.Resolve<ITimerService>(), out var seconds))
            return false;
        ScheduleNotification(seconds);
        // True means that a time was found. ScheduleNotification may still have turned it down as
        // too near or as later than the end of the event.
        return true;
    }

    /// <summary>What the player still lacks; none when there is nothing to save for.</summary>
    protected abstract CurrencyAmount? FindMissing(IGeneratorEntity[] rooms, ICurrencyService currencies);

    private void OnLoadComplete(AsyncLoadCompleteAction action)
    {
        // A second load with no stage change in between would otherwise subscribe to the rooms
        // again.
        StopHearingRooms();
        TryScheduleNotification();
        _hearsRooms = true;
        Actions.Subscribe<GeneratorStateChangedAction>(OnRoomChanged, 500);
        Actions.Subscribe<GeneratorSpeedChangedAction>(OnRoomChanged, 500);
        Actions.Subscribe<GeneratorPayoutChangedAction>(OnRoomChanged, 500);
        Actions.Subscribe<AmbrelPausedAction>(OnPaused, 500);
    }

    private void OnAdvanceStage(AdvanceStageStateAction action)
    {
        // Room changes are ignored from here until the next completed load, which makes a fresh
        // estimate.
        StopHearingRooms();
        RemoveScheduledNotification();
    }

    private void OnRoomChanged(IAction action) => _delayedNotificationAttemptHandler!.CreateDelayedNotificationAttempt();

    /// <summary>No timer runs in a minimized window, and what was bought last must count.</summary>
    private void OnPaused(AmbrelPausedAction action)
    {
        if (action.pauseStatus && _delayedNotificationAttemptHandler!.HasDelayedNotificationAttempt())
            _delayedNotificationAttemptHandler.OnTimerEnded(1);
    }

    private void StopHearingRooms()
    {
        _delayedNotificationAttemptHandler!.ClearDelayedNotificationAttempt();
        if (!_hearsRooms)
            return;
        _hearsRooms = false;
        Actions.Unsubscribe<GeneratorStateChangedAction>(OnRoomChanged);
        Actions.Unsubscribe<GeneratorSpeedChangedAction>(OnRoomChanged);
        Actions.Unsubscribe<GeneratorPayoutChangedAction>(OnRoomChanged);
        Actions.Unsubscribe<AmbrelPausedAction>(OnPaused);
    }
}

/// <summary>The next room can be bought.</summary>
public class CanPurchaseGeneratorLocalNotification : GeneratorStateDependantLocalNotification
{
    /// <summary>
    /// Null both when no unpurchased room is found and when the cheapest can already be bought,
    /// since neither leaves anything to wait for.
    /// </summary>
    protected override CurrencyAmount? FindMissing(IGeneratorEntity[] rooms, ICurrencyService currencies) =>
        rooms.TryGetCheapestUnpurchasedGenerator(out var room) && !room!.CanBuy() ? room.GetCurrencyAmountToUnlock(currencies) : null;
}

/// <summary>A room can be made to collect by itself.</summary>
public class CanAutomateGeneratorLocalNotification : GeneratorStateDependantLocalNotification
{
    /// <summary>
    /// Null when no room is found that currency could automate.
    /// </summary>
    protected override CurrencyAmount? FindMissing(IGeneratorEntity[] rooms, ICurrencyService currencies) =>
        rooms.TryGetCheapestGenToAutomateWithCurrency(out var room) ? room!.GetCurrencyAmountToAutomate(currencies) : null;
}
