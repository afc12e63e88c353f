namespace Marrowby.Framework.Experimental;

/// <summary>How the reward flies that drifts through the tower now and then, when it comes, and what it is worth. Times are seconds.</summary>
[Record]
public class FloatingAdSettings : RemoteConfigItem
{
    [Stored] public bool enabled = true;
    [Stored] public float moveSpeed;
    [Stored] public int maxPathLength;
    [Stored] public float minWaitAtWaypointTime;
    [Stored] public float maxWaitAtWaypointTime;
    [Stored] public string movementProfileKey = "";
    [Stored] public float minDelayOnSceneLoad;
    [Stored] public float maxDelayOnSceneLoad;
    [Stored] public float minResetTimeOnHit;
    [Stored] public float maxResetTimeOnHit;
    [Stored] public float minResetTimeOnMiss;
    [Stored] public float maxResetTimeOnMiss;
    [Stored] public List<FloatingAdReward> rewards = [];
}

/// <summary>How the flying ad moves, how often it comes and what it pays.</summary>
[Record]
public class FloatingAdData : DataAsset
{
    [Stored] private FloatingAdSettings _data = new();

    public bool Enabled => _data.enabled;
    public float MoveSpeed => _data.moveSpeed;
    public int MaxPathLength => _data.maxPathLength;
    public float MinWaitAtWaypointTime => _data.minWaitAtWaypointTime;
    public float MaxWaitAtWaypointTime => _data.maxWaitAtWaypointTime;
    public string MovementProfileKey => _data.movementProfileKey;
    public float MinDelayOnSceneLoad => _data.minDelayOnSceneLoad;
    public float MaxDelayOnSceneLoad => _data.maxDelayOnSceneLoad;
    public float MinResetTimeOnHit => _data.minResetTimeOnHit;
    public float MaxResetTimeOnHit => _data.maxResetTimeOnHit;
    public float MinResetTimeOnMiss => _data.minResetTimeOnMiss;
    public float MaxResetTimeOnMiss => _data.maxResetTimeOnMiss;
    public IReadOnlyList<FloatingAdReward> Rewards => _data.rewards;

    public static FloatingAdData CreateInstance(FloatingAdSettings settings) => new() { _data = settings };
}

/// <summary>One of the rewards that may fly, by chance.</summary>
public struct FloatingAdReward
{
    [Stored] public int chanceWeight;
    [Stored] public string currencyType;

    /// <summary>Seconds of income for the content's game currency, else the amount itself.</summary>
    [Stored] public int rewardAmount;

    /// <summary>How much of the game currency there is while no room earns.</summary>
    [Stored] public int rewardFallbackAmount;

    /// <summary>How often, from 0 to 1, an ad is offered that multiplies the reward.</summary>
    [Stored] public float adChance;

    [Stored] public int adMultiplier;
}
