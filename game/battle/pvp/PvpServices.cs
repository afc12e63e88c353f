namespace Vessick.BattleSystem.Pvp;

/// <summary>Schedules the day's battle; there is none yet.</summary>
public class DailyBattleScheduler : LimitedTimeActivityScheduler
{
    protected override bool ValidateActivityExists(string activityId) => false;

    protected override void SendActivityScheduledAction() { }

    protected override void SendScheduledActivityStateChangeAction() { }
}

public class DailyBattleSchedulerService : LimitedTimeActivitySchedulerService<DailyBattleScheduler>, IDailyBattleSchedulerService
{
    public void TrySetLeaderboardRewardId(string? leaderboardRewardId) { }

    public string GetLeaderboardRewardId() => "";
}

/// <summary>Battles against other players' teams; nobody can be met yet.</summary>
public class PvpService : PassiveService, IPvpService
{
    public bool HasPendingRewards => false;
    public int NumBattlesPlayed => 0;

    public void LoadCustomSavedData(IResolver resolver) { }

    public Task ClaimRewardsAsync() => Task.CompletedTask;

    public Task<PvpMatchData> QueueAsync() => Task.FromException<PvpMatchData>(new InvalidOperationException("There are no daily battles."));

    public Task<IReadOnlyList<string>> GetLeaderboardRewardIdsForRankAsync() => Task.FromResult<IReadOnlyList<string>>([]);

    public Task<int> GetLeaderboardRankAsync() => Task.FromResult(-1);

    public LeaderboardReward[] GetDailyBattleRewards() => [];

    public bool IsPvpAdReady() => false;

    public TimeSpan GetAdCooldownTimeRemaining() => TimeSpan.Zero;
}

/// <summary>Chooses an opponent from the day's leaderboard; nobody can be met yet.</summary>
public class LeaderboardMetadataMatchmaker : IPvpMatchmaker
{
    public void Inject(IResolver resolver) { }

    public Task<MatchmakingResult> GetOpponentsAsync(string leaderboardId, IBattleData templateBattleData, int numberOfWins) =>
        Task.FromException<MatchmakingResult>(new InvalidOperationException("There are no daily battles."));
}

/// <summary>Lets the daily battle be scheduled once its content is there.</summary>
public class SetDailyBattleReadyToScheduleLoadPhase : PassiveLoadPhase
{
    public SetDailyBattleReadyToScheduleLoadPhase(IResolver resolver)
    {
    }
}
