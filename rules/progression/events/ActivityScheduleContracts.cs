namespace Plovent.Framework;

public enum LimitedTimeActivityScheduledState
{
    NoActivity = 0,
    Error = 1,
    Active = 2,
    Future = 3,
}

/// <summary>A time window in which the game offers one activity, as it arrives from remote configuration.</summary>
public readonly record struct LimitedTimeActivitySchedule(
    string ActivityId, string? LeaderboardId, DateTime StartDate, long DurationInMinutes);

/// <summary>Holds at most one limited-time activity and announces when it starts and ends.</summary>
public interface ILimitedTimeActivityScheduler : IInjectable
{
    /// <summary>The schedule that was given last lies in the past: it is time to ask for the next one.</summary>
    event Action? WindowClosed;

    bool ReadyToScheduleActivity { get; }
    bool ActivityPendingScheduling { get; }
    LimitedTimeActivitySchedule PendingSchedule { get; }
    bool HasActivityScheduled { get; }
    LimitedTimeActivityScheduledState CurrentActivityScheduledState { get; }
    string ScheduledActivityId { get; }
    string LeaderboardId { get; }
    DateTime StartDate { get; }
    DateTime EndDate { get; }
    long TicksUntilStartDate { get; }
    long TicksUntilEndDate { get; }
    ITimerListener? ActivityScheduledStateChangeTimerSubscription { get; }

    void Initialize();
    void Cleanup();
    void SetReadyToScheduleActivity(bool value);
    bool TryScheduleActivity(LimitedTimeActivitySchedule schedule);
    void SetNoScheduledActivity();
    void SetSchedulingError(string errorMessage);
}

public interface ILimitedTimeActivitySchedulerService : IService
{
    ILimitedTimeActivityScheduler LimitedTimeActivityScheduler { get; }
    void CreateLimitedTimeActivityScheduler();
    void TryScheduleActivity(LimitedTimeActivitySchedule schedule);
    void SetNoScheduledActivity();
    void SetSchedulingError(string errorMessage);
}

public interface IEventScheduler;

public interface IGameEventSchedulerService : ILimitedTimeActivitySchedulerService;
