/*
 * Works out from the clock whether an activity is ahead, open or over, and sets a timer for the
 * next change. A schedule enters through TryScheduleActivity, waits if the scheduler is not ready,
 * and is then judged, stored and announced. When the timer ends, the state is worked out again,
 * the next timer is set and the change is sent out. Loads cancel the timer, and their completion
 * sets it again or catches up. Inject must come before Initialize, and again after Eject, which
 * drops the services. The generic service below creates a scheduler and passes calls on to it.
 */
using static Plovent.Framework.LimitedTimeActivityScheduledState;

namespace Plovent.Implementation;

/// <summary>
/// Holds the window of one activity and announces when it opens and closes. A subclass says which activities there are and
/// which actions tell of them.
/// </summary>
public abstract class LimitedTimeActivityScheduler : ILimitedTimeActivityScheduler
{
    protected IActionService _actionService = null!;
    protected ITimerService _timerService = null!;
    private IStartup _startup = null!;
    private TimerListener? _scheduledActivityStateChangeSubscription;
    private LimitedTimeActivitySchedule? _pendingSchedule;
    private string? _leaderboardId;
    private bool _currentlyScheduling;

    /// <summary>
    /// Raised when a window runs out, and also when a schedule arrives whose window is already
    /// over. Errors and SetNoScheduledActivity do not raise it.
    /// </summary>
    public event Action? WindowClosed;

    public bool ReadyToScheduleActivity { get; private set; }
    public bool ActivityPendingScheduling => _pendingSchedule.HasValue;
    public LimitedTimeActivitySchedule PendingSchedule => _pendingSchedule.GetValueOrDefault();
    public bool HasActivityScheduled => LimitedTimeActivityUtils.IsActivityScheduled(CurrentActivityScheduledState);
    public LimitedTimeActivityScheduledState CurrentActivityScheduledState { get; private set; }

    /// <summary>Still names an activity whose window has closed, until the next schedule arrives.</summary>
    public string ScheduledActivityId { get; private set; } = "";

    public string LeaderboardId => string.IsNullOrEmpty(_leaderboardId) ? ScheduledActivityId : _leaderboardId;
    public DateTime StartDate { get; private set; }
    public DateTime EndDate { get; private set; }

    /// <summary>
    /// Negative once the start has passed; TicksUntilEndDate behaves the same way for the end.
    /// </summary>
    public long TicksUntilStartDate => (StartDate - Now).Ticks;

    public long TicksUntilEndDate => (EndDate - Now).Ticks;

    /// <summary>
    /// Can be a listener that was already cleaned up, since the field is not emptied then; its
    /// timerSubscription is null in that case.
    /// </summary>
    public ITimerListener? ActivityScheduledStateChangeTimerSubscription => _scheduledActivityStateChangeSubscription;

    public virtual void Inject(IResolver resolver)
    {
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _timerService = resolver.Resolve<ITimerService>();
    }

    public virtual void Initialize()
    {
        ReadyToScheduleActivity = false;
        _pendingSchedule = null;
        SetNoActivityScheduled();
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 1000);
        _actionService.Subscribe<PreClearContentAction>(OnLoadBegins);
        _actionService.Subscribe<AdvanceStageStateAction>(OnLoadBegins);
    }

    /// <summary>
    /// The timer is cancelled and the state emptied without sending an action, and only then are
    /// the services let go.
    /// </summary>
    public virtual void Cleanup()
    {
        _pendingSchedule = null;
        SetNoActivityScheduled();
        Eject();
    }

    /// <summary>
    /// The null-conditional calls let this run again after the services have been dropped.
    /// </summary>
    public virtual void Eject()
    {
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
        _actionService?.Unsubscribe<PreClearContentAction>(OnLoadBegins);
        _actionService?.Unsubscribe<AdvanceStageStateAction>(OnLoadBegins);
        _timerService = null!;
        _actionService = null!;
        _startup = null!;
    }

    /// <summary>Until then the last schedule that arrives is parked.</summary>
    public void SetReadyToScheduleActivity(bool value)
    {
        ReadyToScheduleActivity = value;
        // Turning readiness off leaves a parked schedule where it is.
        if (!value || _pendingSchedule is not { } schedule)
            return;
        // Emptied before the attempt, so that handlers called during it no longer see this
        // schedule as pending.
        _pendingSchedule = null;
        AttemptToScheduleActivity(schedule);
    }

    /// <summary>
    /// False can mean that the schedule was parked, that its window is over or that its activity
    /// does not exist. True means that an activity is now open or ahead.
    /// </summary>
    public bool TryScheduleActivity(LimitedTimeActivitySchedule schedule)
    {
        if (!ReadyToScheduleActivity)
        {
            _pendingSchedule = schedule;
            return false;
        }
        AttemptToScheduleActivity(schedule);
        return HasActivityScheduled;
    }

    public void SetNoScheduledActivity() => Clear(NoActivity);

    /// <summary>
    /// Drops whatever was scheduled as well, and sends the state change with Error as the state.
    /// </summary>
    public virtual void SetSchedulingError(string errorMessage)
    {
        Log.Error("Limited Time Activity Scheduling Error: " + errorMessage);
        Clear(Error);
    }

    protected abstract bool ValidateActivityExists(string activityId);

    protected abstract void SendActivityScheduledAction();

    protected abstract void SendScheduledActivityStateChangeAction();

    /// <summary>In whole milliseconds, as the timers count: when one of them ends, its moment has come here too.</summary>
    private DateTime Now => TimerUtil.ToDateTime(_timerService.gameTimestamp);

    private void AttemptToScheduleActivity(LimitedTimeActivitySchedule schedule)
    {
        // A schedule for the activity that is already open or ahead is ignored, even if its dates
        // or leaderboard differ. After the window has closed, the same id is accepted again.
        if (HasActivityScheduled && ScheduledActivityId == schedule.ActivityId)
            return;

        var endDate = schedule.StartDate.AddMinutes(schedule.DurationInMinutes);
        var state = CalculateScheduledActivityState(schedule.ActivityId, schedule.StartDate, endDate);
        if (LimitedTimeActivityUtils.IsActivityScheduled(state))
        {
            // State, ids and dates are all set before the first action goes out, because handlers
            // read them from this object. An earlier activity is replaced without a NoActivity
            // state in between.
            CurrentActivityScheduledState = state;
            (ScheduledActivityId, _leaderboardId, StartDate, EndDate) = (schedule.ActivityId, schedule.LeaderboardId, schedule.StartDate, endDate);
            SendActivityScheduledAction();
            RefreshScheduledActivityStateChangeTimerSubscription();
            SendScheduledActivityStateChangeAction();
            return;
        }

        // Reached with Error or NoActivity. Only the second means that time ran out, so only it
        // counts as a closed window.
        Clear(state);
        if (state == NoActivity)
            WindowClosed?.Invoke();
    }

    /// <summary>
    /// The start belongs to the window and the end does not. With a start at 10:00 and 90 minutes,
    /// 09:59 is Future, 10:00 is Active and 11:30 is NoActivity. An unknown activity is Error
    /// whatever the time.
    /// </summary>
    private LimitedTimeActivityScheduledState CalculateScheduledActivityState(string activityId, DateTime startDate, DateTime endDate)
    {
        if (!ValidateActivityExists(activityId))
            return Error;
        if (Now < startDate)
            return Future;
        return Now < endDate ? Active : NoActivity;
    }

    private void UpdateScheduledActivityState()
    {
        // The refresh below can call this method again if the next moment has already come; the
        // flag stops that nested call.
        if (_currentlyScheduling)
        {
            Log.Warning($"Tried to update the limited time activity schedule for {ScheduledActivityId}, but it is already updating!");
            return;
        }

        _currentlyScheduling = true;
        GameHost.Current.Guard(() =>
        {
            CurrentActivityScheduledState = CalculateScheduledActivityState(ScheduledActivityId, StartDate, EndDate);
            RefreshScheduledActivityStateChangeTimerSubscription();
            SendScheduledActivityStateChangeAction();
        });
        _currentlyScheduling = false;
        // Raised after the flag is lowered, so a handler that schedules the next activity is not
        // turned away as a nested update.
        if (CurrentActivityScheduledState == NoActivity)
            WindowClosed?.Invoke();
    }

    /// <summary>
    /// Cancels the old timer first, so that no two of them run for this scheduler. Then it waits
    /// for the opening if the activity is ahead, or for the end if it is open.
    /// </summary>
    private void RefreshScheduledActivityStateChangeTimerSubscription()
    {
        CleanupTimerSubscription();
        if (!HasActivityScheduled)
            return;
        var (start, end) = CurrentActivityScheduledState == Future ? (Now, StartDate) : (StartDate, EndDate);
        // The moment may have passed while a load held the timer back. If the start was 10:00 and
        // the load ends at 10:03, the update runs at once, finds Active and sets a timer for the
        // end.
        if (end > Now)
            _scheduledActivityStateChangeSubscription = new TimerListener(_timerService, start, end, UpdateScheduledActivityState);
        else
            UpdateScheduledActivityState();
    }

    private void CleanupTimerSubscription() => _scheduledActivityStateChangeSubscription?.Cleanup();

    /// <summary>
    /// Unlike SetNoActivityScheduled, this tells listeners. The state is set after the reset, which
    /// would otherwise overwrite an Error with NoActivity.
    /// </summary>
    private void Clear(LimitedTimeActivityScheduledState state)
    {
        SetNoActivityScheduled();
        CurrentActivityScheduledState = state;
        SendScheduledActivityStateChangeAction();
    }

    /// <summary>
    /// Sends nothing, which suits Initialize and Cleanup. The dates come from GameTime rather than
    /// Now, so no timer service is needed.
    /// </summary>
    private void SetNoActivityScheduled()
    {
        CleanupTimerSubscription();
        CurrentActivityScheduledState = NoActivity;
        ScheduledActivityId = "";
        StartDate = EndDate = GameTime.UtcNow;
    }

    /// <summary>Nothing opens or closes while a tower is taken down and built up; the end of the load catches up with it.</summary>
    private void OnLoadBegins(IAction action) => CleanupTimerSubscription();

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action) => RefreshScheduledActivityStateChangeTimerSubscription();
}

/// <summary>Owns a scheduler and hands it what the remote configuration says.</summary>
public abstract class LimitedTimeActivitySchedulerService<TScheduler> : ILimitedTimeActivitySchedulerService
    where TScheduler : class, ILimitedTimeActivityScheduler, new()
{
    private TScheduler? _scheduler;

    public ILimitedTimeActivityScheduler LimitedTimeActivityScheduler => _scheduler!;

    public virtual void Inject(IResolver resolver)
    {
        // The scheduler has to exist before the property on the next line is used, as that does
        // not create it.
        CreateLimitedTimeActivityScheduler();
        LimitedTimeActivityScheduler.Inject(resolver);
    }

    public virtual void Initialize(Action<IService>? callback = null) => LimitedTimeActivityScheduler.Initialize();

    public virtual void Cleanup() => LimitedTimeActivityScheduler.Cleanup();

    /// <summary>
    /// Keeps a scheduler that already exists, so repeated calls do not lose its state or its
    /// subscribers.
    /// </summary>
    public void CreateLimitedTimeActivityScheduler() => _scheduler ??= new TScheduler();

    public void TryScheduleActivity(LimitedTimeActivitySchedule schedule) => LimitedTimeActivityScheduler.TryScheduleActivity(schedule);

    public void SetNoScheduledActivity() => LimitedTimeActivityScheduler.SetNoScheduledActivity();

    public void SetSchedulingError(string errorMessage) => LimitedTimeActivityScheduler.SetSchedulingError(errorMessage);
}
