/*
 * Carries two arena messages through the action service: the request to fight a found opponent and
 * the payout of a leaderboard place. Both name their own type and their base type as the types to
 * dispatch as. Initialize fills an instance before its dispatch, and ResetAction empties the match
 * or the reward ids.
 */
using System.Globalization;

namespace Vessick.BattleSystem.Pvp;

public class PvpBattleRequestedAction : BattleRequestedAction
{
    public PvpBattleRequestedAction() => _typesToDispatchAs = [typeof(PvpBattleRequestedAction), typeof(BattleRequestedAction)];
    public PvpMatchData MatchData { get; private set; }

    public void Initialize(BattleType battleType, PvpMatchData matchData)
    {
        Initialize(battleType, matchData.BattleData);
        MatchData = matchData;
    }

    public override void ResetAction()
    {
        base.ResetAction();
        MatchData = default;
    }
}

public class ClaimPvpLeaderboardRewardsStateAction : GrantRewardStateAction
{
    private string[] _leaderboardRewardIds = [];

    public ClaimPvpLeaderboardRewardsStateAction() =>
        _typesToDispatchAs = [typeof(ClaimPvpLeaderboardRewardsStateAction), typeof(GrantRewardStateAction)];

    public int leaderboardTier { get; private set; }
    public int leaderboardRank { get; private set; }

    public void Initialize(int leaderboardTier, int leaderboardRank, IReadOnlyList<string> leaderboardRewardIds)
    {
        this.leaderboardTier = leaderboardTier;
        this.leaderboardRank = leaderboardRank;
        // A copy, so a later change to the caller's list cannot alter the payout.
        _leaderboardRewardIds = [.. leaderboardRewardIds];
    }

    /// <summary>
    /// The rank is written in the invariant culture, so its text does not vary with the device's
    /// language.
    /// </summary>
    public override void Apply() => GrantRewards(_leaderboardRewardIds, _randomService.GetRandomSeed(), "mainGame",
        "pvpLeaderboardReward", leaderboardRank.ToString(CultureInfo.InvariantCulture), "");

    public override void ResetAction()
    {
        base.ResetAction();
        _leaderboardRewardIds = [];
    }
}
