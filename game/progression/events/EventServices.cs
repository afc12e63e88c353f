/*
 * Answers the event, track and schedule interfaces with nothing: queries give empty arrays, null,
 * false or default values, and commands have empty bodies. Code that depends on these interfaces
 * can therefore run without any live event. The schedule part has two layers, a service that owns
 * one EmptyActivityScheduler and the scheduler itself, and neither ever changes state.
 */
namespace Plovent.Implementation;

/// <summary>Knows the live events; there are none yet.</summary>
public class EventService : PassiveService, IEventService
{
    /// <summary>
    /// An empty array, not null, so callers can loop over it without a check.
    /// </summary>
    public IEventSettings[] GetAllEventSettings() => [];

    /// <summary>
    /// Ignores the id and gives null for each one, so callers must be ready for a missing event.
    /// </summary>
    public IEventSettings? GetEventSettings(string uniqueEventContentId) => null;

    public string? GetEventContentId(string uniqueEventContentId) => null;

    public string[] GetUniqueEventContentIds(string contentId) => [];
}

/// <summary>Runs the reward tracks; there are none yet.</summary>
public class TrackService : PassiveService, ITrackService;

/// <summary>Takes the player into a live event and back; nothing leads into one yet.</summary>
public class EventConductorService : PassiveService, IEventConductorService
{
    public IEventTimerListener? EndEventTimerListener => null;

    /// <summary>
    /// Returns nothing, so a caller gets no sign that the player stayed where they were.
    /// </summary>
    public void EnterEvent(string eventSettingsId, DateTime? startDate = null, DateTime? endDate = null) { }

    public void ExitEvent() { }

    public void EndEvent(IEventSettings eventSettings) { }

    public void EndEvent() { }
}

/// <summary>Keeps the event that the server scheduled last; it schedules none yet.</summary>
public class RemoteEventSerializerService : PassiveService, IRemoteEventSerializerService
{
    public string SerializedEventSettingsId => "";
    public string SerializedEventLeaderboardId => "";

    public void LoadCustomSavedData(IResolver resolver) { }

    public void SerializeRemoteEvent() { }

    /// <summary>
    /// Must agree with the lookup below, which gives null: true here would promise settings that
    /// are not there.
    /// </summary>
    public bool HasSerializedRemoteEvent() => false;

    public IEventSettings? GetEventSettingsFromSerializedEventId() => null;
}

/// <summary>A schedule on which nothing ever stands.</summary>
public class EmptyActivityScheduler : ILimitedTimeActivityScheduler
{
    public bool ReadyToScheduleActivity => false;
    public bool ActivityPendingScheduling => false;
    public LimitedTimeActivitySchedule PendingSchedule => default;
    public bool HasActivityScheduled => false;
    public LimitedTimeActivityScheduledState CurrentActivityScheduledState => LimitedTimeActivityScheduledState.NoActivity;
    public string ScheduledActivityId => "";
    public string LeaderboardId => "";
    /// <summary>
    /// The default DateTime is midnight on 1 January of year 1, so check HasActivityScheduled
    /// before reading either date as real.
    /// </summary>
    public DateTime StartDate => default;
    public DateTime EndDate => default;
    /// <summary>
    /// Zero stands for no schedule here, not for a start that has just been reached.
    /// </summary>
    public long TicksUntilStartDate => 0;
    public long TicksUntilEndDate => 0;
    public ITimerListener? ActivityScheduledStateChangeTimerSubscription => null;

    public void Inject(IResolver resolver) { }

    public void Initialize() { }

    public void Cleanup() { }

    /// <summary>
    /// The value is dropped: ReadyToScheduleActivity stays false even after a call with true.
    /// </summary>
    public void SetReadyToScheduleActivity(bool value) { }

    public bool TryScheduleActivity(LimitedTimeActivitySchedule schedule) => false;

    public void SetNoScheduledActivity() { }

    public void SetSchedulingError(string errorMessage) { }
}

/// <summary>The base of the services that keep a schedule.</summary>
public abstract class EmptyActivitySchedulerService : PassiveService, ILimitedTimeActivitySchedulerService
{
    /// <summary>
    /// Created once with the service, so each read gives the same scheduler.
    /// </summary>
    public ILimitedTimeActivityScheduler LimitedTimeActivityScheduler { get; } = new EmptyActivityScheduler();

    public void CreateLimitedTimeActivityScheduler() { }

    /// <summary>
    /// Does not forward to the scheduler, and being void it cannot report the refusal as the
    /// scheduler's own method does.
    /// </summary>
    public void TryScheduleActivity(LimitedTimeActivitySchedule schedule) { }

    public void SetNoScheduledActivity() { }

    public void SetSchedulingError(string errorMessage) { }
}

/// <summary>
/// Adds no members; it only puts the empty base behind the game event interface.
/// </summary>
public class EventSchedulerService : EmptyActivitySchedulerService, IGameEventSchedulerService;
