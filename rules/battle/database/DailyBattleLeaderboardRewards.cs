namespace Vessick.BattleSystem.Pvp;

/// <summary>What the places on the day's leaderboard pay, the best tier first.</summary>
[Record]
public class DailyBattleLeaderboardRewards : DataAsset
{
    [Stored] private LeaderboardReward[] _rewards = [];

    public string Id => Name;
    public LeaderboardReward[] Rewards => _rewards;
}
