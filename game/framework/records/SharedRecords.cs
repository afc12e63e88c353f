namespace Plovent.Framework;

/// <summary>How much of which currency: what every grant, cost, payout and reward is made of.</summary>
[Record]
public struct CurrencyAmount
{
    [Stored, GuidReference(typeof(ICurrencyData))] public string currencyId;

    /// <summary>Below 0 where it is a shortfall.</summary>
    [Stored] public double currencyAmount;

    /// <summary>Whether a grant also brings the currency into play.</summary>
    [Stored] public bool setAvailable;

    public CurrencyAmount(string currencyId, double currencyAmount, bool setAvailable = false, IPayoutAnalyticsContext? payoutAnalyticsContext = null)
    {
        this.currencyId = currencyId;
        this.currencyAmount = currencyAmount;
        this.setAvailable = setAvailable;
    }

    public void Cleanup() => this = default;
}

/// <summary>When a milestone of a live event is expected to be reached.</summary>
[Record]
public class MilestoneCompletionInfo
{
    [Stored] private string _milestoneId;
    [Stored] private long _projectedCompletionTime = long.MaxValue;
    [Stored] private bool _completed;

    public MilestoneCompletionInfo(string milestoneId) => _milestoneId = milestoneId;

    private MilestoneCompletionInfo() : this("") { }

    public string milestoneId => _milestoneId;

    /// <summary>Milliseconds since 1970; the largest value while not projected, or never.</summary>
    public long projectedCompletionTime
    {
        get => _projectedCompletionTime;
        set => _projectedCompletionTime = value;
    }

    public bool completed
    {
        get => _completed;
        set => _completed = value;
    }
}

/// <summary>The rewards of one tier of a leaderboard.</summary>
[Record]
public class LeaderboardReward
{
    [Stored, GuidReference(typeof(IRewardData))] private List<string> _rewardIds;

    public LeaderboardReward(List<string> rewardIds) => _rewardIds = rewardIds;

    private LeaderboardReward() : this([]) { }

    public IReadOnlyList<string> rewardIds => _rewardIds;
}

/// <summary>A milestone of a live event and the reward it grants.</summary>
[Record]
public class MilestoneRewardPair
{
    [Stored, GuidReference(typeof(IMilestoneData))] private string _milestoneId = "";
    [Stored, GuidReference(typeof(IRewardData))] private string _rewardId = "";

    public MilestoneRewardPair() { }

    public MilestoneRewardPair(string milestoneId, string rewardId)
    {
        _milestoneId = milestoneId;
        _rewardId = rewardId;
    }

    public string milestoneId => _milestoneId;
    public string rewardId => _rewardId;
}

/// <summary>Asks for a card of at least a certain level.</summary>
[Record]
public class UpgradeableCurrencyRequirement
{
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string _upgradeableCurrencyId = "";
    [Stored] private int _upgradeableCurrencyLevel;

    public UpgradeableCurrencyRequirement() { }

    public UpgradeableCurrencyRequirement(string upgradeableCurrencyId, int upgradeableCurrencyLevel)
    {
        _upgradeableCurrencyId = upgradeableCurrencyId;
        _upgradeableCurrencyLevel = upgradeableCurrencyLevel;
    }

    public string upgradeableCurrencyId => _upgradeableCurrencyId;
    public int upgradeableCurrencyLevel => _upgradeableCurrencyLevel;
}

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

/// <summary>Goals that follow one another in a stage.</summary>
[Record]
public class GoalDataSequence
{
    [Stored, GuidReference(typeof(IGoalData))] private string[] _goalIds = [];

    public string[] goalIds => _goalIds;
}
