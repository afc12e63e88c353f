using Harrowdell.Networking.Interfaces;

namespace Vessick.BattleSystem.Pvp;

/// <summary>Battles against other players' teams, their rewards and their rewarded ad.</summary>
public interface IPvpService : ICustomSaveDataService
{
    bool HasPendingRewards { get; }
    int NumBattlesPlayed { get; }
    Task ClaimRewardsAsync();

    /// <summary>Whether a search has been paid for whose opponent was never fought: the next one finds the same, and costs nothing.</summary>
    bool HasPaidOpponent { get; }

    Task<PvpMatchData> QueueAsync();

    /// <summary>From now on the Match counts as paid, also across a restart, until the battle's first blow.</summary>
    void KeepOpponent(PvpMatchData match);

    /// <summary>The player leaves the opponent standing, and the Match is gone.</summary>
    void LeaveOpponent();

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
    /// <summary>The opponent's place on the leaderboard; none for a bot.</summary>
    public ILeaderboardEntry? Rival { get; init; }

    /// <summary>A bot has no rank, and its name in the player's language.</summary>
    public string ShownName => OpponentRank < 0 ? QvTranslation.Get("UIStatic/DailyBattlePanel/Bot") : OpponentName;
}

/// <summary>Finds a team for the player to fight against.</summary>
public interface IPvpMatchmaker : IInjectable
{
    Task<MatchmakingResult> GetOpponentsAsync(string leaderboardId, IBattleData templateBattleData, int numberOfWins);

    /// <summary>The same opponent as before; without a rival, or with one whose team can no longer fight, a bot.</summary>
    MatchmakingResult Meet(ILeaderboardEntry? rival, IBattleData templateBattleData);
}

/// <summary>The team by lane; a bot has the rank -1.</summary>
public readonly record struct MatchmakingResult(
    string OpponentName, int OpponentRank, IReadOnlyList<IFighterData?> OpponentFighters, Sprite? Avatar, int MainOpponentIndex)
{
    /// <summary>None for a bot.</summary>
    public ILeaderboardEntry? Rival { get; init; }
}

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
