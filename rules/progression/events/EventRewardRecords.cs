namespace Plovent.Framework;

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
