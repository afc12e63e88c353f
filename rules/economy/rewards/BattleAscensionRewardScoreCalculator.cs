namespace Vessick.Simulation;

/// <summary>The better the boss battle went, the more of the ascension reward's groups the player reaches.</summary>
[Record]
public class BattleAscensionRewardScoreCalculator : DataAsset, IAscensionRewardScoreCalculator
{
    [Stored] private int maxPulls;

    public BattleAscensionRewardScoreCalculator()
    {
    }

    public BattleAscensionRewardScoreCalculator(int maxPulls) => this.maxPulls = maxPulls;

    public double CalculateRewardScore(IAscensionReward ascensionReward, float ascensionMiniGameScore)
    {
        if (!(ascensionMiniGameScore is >= 0 and <= 1))
            throw new ArgumentOutOfRangeException(nameof(ascensionMiniGameScore));
        var groups = ascensionReward.ascensionRewardData.ascensionRewardGroups;
        var best = 0;
        for (var i = 0; i < groups.Length; i++)
            if (best <= groups[i].rewardIds.Length && groups[i].rewardIds.Length <= maxPulls + 1)
                best = i;
        return groups[(int)(best * ascensionMiniGameScore)].ascensionScoreRequired;
    }
}
