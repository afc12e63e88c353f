namespace Plovent.Framework;

/// <summary>The rewards that an ascension score unlocks.</summary>
[Record]
public struct AscensionRewardGroup
{
    [Stored] private double _ascensionScoreRequired;
    [Stored, GuidReference(typeof(IRewardData))] private string[] _rewardIds;

    public AscensionRewardGroup(double ascensionScoreRequired, params string[] rewardIds)
    {
        _ascensionScoreRequired = ascensionScoreRequired;
        _rewardIds = rewardIds;
    }

    public readonly double ascensionScoreRequired => _ascensionScoreRequired;
    public readonly string[] rewardIds => _rewardIds;
}
