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

    public static FloatingAdData CreateInstance(FloatingAdSettings settings)
    {
        var data = new FloatingAdData();
        data.Init(settings);
        return data;
    }

    public void Init(FloatingAdSettings settings)
    {
        _data = settings;
        _data.rewards ??= [];
    }

    public FloatingAdReward GetRandomReward()
    {
        var draw = EngineRandom.Range(0f, Rewards.Sum(static reward => reward.chanceWeight));
        var sum = 0;
        return Rewards.FirstOrDefault(reward => (sum += reward.chanceWeight) >= draw, Rewards[0]);
    }

    public override string ToString() => FormattableString.Invariant($"""
        Enabled: {Enabled}
        Move speed: {MoveSpeed}
        Max path length: {MaxPathLength}
        Min/Max wait at waypoint time: {MinWaitAtWaypointTime}/{MaxWaitAtWaypointTime}
        Movement profile key: {MovementProfileKey}
        Min/Max delay on scene load: {MinDelayOnSceneLoad}/{MaxDelayOnSceneLoad}
        Min/Max reset time on hit : {MinResetTimeOnHit}/{MaxResetTimeOnHit}
        Min/Max reset time on miss: {MinResetTimeOnMiss}/{MaxResetTimeOnMiss}

        Rewards
        -----
        {string.Join('\n', Rewards)}
        """);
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

    public override readonly string ToString() => FormattableString.Invariant($"""
        Chance weight: {chanceWeight}
        Currency type: {currencyType}
        Reward amount: {rewardAmount}
        Reward fallback amount: {rewardFallbackAmount}
        Ad chance: {adChance}
        Ad multiplier: {adMultiplier}
        """);
}
