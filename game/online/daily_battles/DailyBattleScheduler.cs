/*
 * Schedules the daily battle, announces its changes and holds the id of the reward table for its
 * leaderboard. DailyBattleScheduler plugs into the general scheduler for limited activities: it
 * checks ids against the battle database and turns scheduling and state changes into actions. Its
 * service owns it and stores the reward id. The load phase gives the scheduler leave to schedule.
 */
namespace Vessick.BattleSystem.Pvp;

/// <summary>Opens and closes the day's battle. The next day's is fetched by the <see cref="ScheduleRenewalService"/>.</summary>
public class DailyBattleScheduler : LimitedTimeActivityScheduler
{
    private IBattleSystemDatabase _battleSystemDatabase = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _battleSystemDatabase = resolver.Resolve<IBattleSystemDatabase>();
    }

    public override void SetSchedulingError(string errorMessage) => base.SetSchedulingError("Daily Battle Scheduler: " + errorMessage);

    /// <summary>
    /// An id counts as existing if the battle database has data for it, so the database must know
    /// its battles before scheduling is allowed.
    /// </summary>
    protected override bool ValidateActivityExists(string activityId) => _battleSystemDatabase.TryGetBattleData(activityId, out _);

    protected override void SendActivityScheduledAction()
    {
        // Initialize has to come before Dispatch, as handlers would otherwise find no id in the
        // action.
        var scheduled = _actionService.Get<DailyBattleScheduledAction>();
        scheduled.Initialize(ScheduledActivityId);
        _actionService.Dispatch(scheduled);
    }

    protected override void SendScheduledActivityStateChangeAction()
    {
        var change = _actionService.Get<DailyBattleScheduleStateChangeAction>();
        change.Initialize(CurrentActivityScheduledState);
        _actionService.Dispatch(change);
    }
}

/// <summary>Owns the scheduler, and knows which table pays the day's places.</summary>
public class DailyBattleSchedulerService : LimitedTimeActivitySchedulerService<DailyBattleScheduler>, IDailyBattleSchedulerService
{
    private string _leaderboardRewardId = "";

    public event Action? LeaderboardRewardIdSet;

    /// <summary>
    /// A null or empty id is logged but still stored, as an empty string, and still announced. The
    /// field is set before the event, so listeners that call GetLeaderboardRewardId get the new
    /// value.
    /// </summary>
    public void TrySetLeaderboardRewardId(string? leaderboardRewardId)
    {
        if (string.IsNullOrEmpty(leaderboardRewardId))
            Log.Error("leaderboardRewardId parameter is null or empty! Please check your online configuration!");
        _leaderboardRewardId = leaderboardRewardId ?? "";
        LeaderboardRewardIdSet?.Invoke();
    }

    public string GetLeaderboardRewardId() => _leaderboardRewardId;
}

/// <summary>Lets the daily battle be scheduled once the battles are known.</summary>
public class SetDailyBattleReadyToScheduleLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    private readonly IDailyBattleSchedulerService _schedulerService = resolver.Resolve<IDailyBattleSchedulerService>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        // Permission is given before the phase reports itself complete, so whatever waits for this
        // phase finds the scheduler ready.
        _schedulerService.LimitedTimeActivityScheduler.SetReadyToScheduleActivity(true);
        Complete(onProgress, onComplete);
    }
}
