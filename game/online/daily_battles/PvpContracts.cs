namespace Vessick.BattleSystem.Pvp;

/// <summary>Battles against other players' teams, their rewards and their rewarded ad.</summary>
public interface IPvpService : ICustomSaveDataService
{
    bool HasPendingRewards { get; }
    int NumBattlesPlayed { get; }
    Task ClaimRewardsAsync();
    Task<PvpMatchData> QueueAsync();
    Task<IReadOnlyList<string>> GetLeaderboardRewardIdsForRankAsync();
    Task<int> GetLeaderboardRankAsync();

    /// <summary>What a rank pays; one beyond all tiers gets the lowest.</summary>
    IReadOnlyList<string> GetLeaderboardRewardIds(int rank);

    LeaderboardReward[] GetDailyBattleRewards();
    bool IsPvpAdReady();
    TimeSpan GetAdCooldownTimeRemaining();
}

/// <summary>An opponent found for the player.</summary>
public readonly record struct PvpMatchData(string OpponentName, int OpponentRank, Sprite? OpponentAvatar, IBattleData BattleData)
{
    /// <summary>A bot has no rank, and its name in the player's language.</summary>
    public string ShownName => OpponentRank < 0 ? QvTranslation.Get("UIStatic/DailyBattlePanel/Bot") : OpponentName;
}

/// <summary>Finds a team for the player to fight against.</summary>
public interface IPvpMatchmaker : IInjectable
{
    Task<MatchmakingResult> GetOpponentsAsync(string leaderboardId, IBattleData templateBattleData, int numberOfWins);
}

/// <summary>The team by lane; a bot has the rank -1.</summary>
public readonly record struct MatchmakingResult(
    string OpponentName, int OpponentRank, IReadOnlyList<IFighterData?> OpponentFighters, Sprite? Avatar, int MainOpponentIndex);

/// <summary>Schedules the day's battle.</summary>
public interface IDailyBattleSchedulerService : ILimitedTimeActivitySchedulerService
{
    event Action? LeaderboardRewardIdSet;

    void TrySetLeaderboardRewardId(string? leaderboardRewardId);
    string GetLeaderboardRewardId();
}

/// <summary>Corrects a result when the battle's occasion has passed meanwhile.</summary>
public interface IBattleResultValidator
{
    bool Validate(ref BattleResult? battleResult);
}
