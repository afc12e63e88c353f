/*
 * Holds the stored settings of the rewards: ids, amount ranges, tag data and ascension groups.
 * CreateEntity turns a setting into its runtime reward, handing over a new instance id and the
 * setting's own id, so the reward is tied to its data by id. The two kinds with a fixed currencyId
 * also check their ranges in FindFaults, which yields texts and changes nothing. The asset records
 * at the end each bind the generic RewardDataAsset to one of these data types.
 */
namespace Plovent.Implementation;

/// <summary>A prize of one currency, its amount drawn from a range.</summary>
[Record]
public class CurrencyRewardData : ICurrencyRewardData, ICheckedData
{
    [Stored] private string _id = "";
    [Stored, GuidReference(typeof(ICurrencyData))] private string _currencyId = "";
    [Stored] private double _min;
    [Stored] private double _max;

    /// <summary>
    /// Leaves an empty id and the range 0 to 0, which FindFaults of this class accepts.
    /// </summary>
    public CurrencyRewardData()
    {
    }

    public CurrencyRewardData(string id, string currencyId, double min, double max)
    {
        _id = id;
        _currencyId = currencyId;
        _min = min;
        _max = max;
    }

    public string id => _id;
    public string currencyId => _currencyId;
    public double min => _min;
    public double max => _max;

    /// <summary>
    /// Virtual, since a derived setting has to build its own kind of reward, as
    /// CurrencyUnlockRewardData does.
    /// </summary>
    public virtual IEntity CreateEntity(string instanceId) => new CurrencyReward(instanceId, _id);

    /// <summary>
    /// Runs lazily: nothing is checked until a caller enumerates the result. Both ends may be equal
    /// and may be 0, so 5 to 5 passes, while -1 to 5 and 6 to 5 each give one fault. The currency
    /// id is not looked at.
    /// </summary>
    public virtual IEnumerable<string> FindFaults()
    {
        if (_min < 0 || _min > _max)
            yield return $"Invalid amount in {nameof(CurrencyRewardData)} min: {_min}, max: {_max}";
    }
}

/// <summary>A prize that brings a currency into play; its fallback range counts once the player has it.</summary>
[Record]
public class CurrencyUnlockRewardData : CurrencyRewardData, ICurrencyUnlockRewardData
{
    [Stored] private double _fallbackMin;
    [Stored] private double _fallbackMax;

    /// <summary>
    /// The default fallback range of 0 to 0 counts as a fault here, unlike the default main range.
    /// </summary>
    public CurrencyUnlockRewardData()
    {
    }

    public CurrencyUnlockRewardData(string id, string currencyId, double min, double max, double fallbackMin, double fallbackMax)
        : base(id, currencyId, min, max)
    {
        _fallbackMin = fallbackMin;
        _fallbackMax = fallbackMax;
    }

    public double fallbackMin => _fallbackMin;
    public double fallbackMax => _fallbackMax;

    /// <summary>
    /// Without this override the inherited method would build a plain CurrencyReward from unlock
    /// data.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new CurrencyUnlockReward(instanceId, id);

    /// <summary>
    /// Passes on the faults of the main range first and then adds its own, so one setting can yield
    /// two. The fallback minimum must be above 0: a main range of 0 to 10 with a fallback of 0 to 3
    /// gives just the fallback fault.
    /// </summary>
    public override IEnumerable<string> FindFaults()
    {
        foreach (var fault in base.FindFaults())
            yield return fault;
        if (_fallbackMin <= 0 || _fallbackMin > _fallbackMax)
            yield return $"Invalid amount in {nameof(CurrencyUnlockRewardData)} min: {_fallbackMin}, max: {_fallbackMax}";
    }
}

/// <summary>A prize of a currency drawn by tags, with a substitute for when none fits.</summary>
public abstract class BaseRandomCurrencyRewardData : IBaseRandomCurrencyRewardData
{
    [Stored] private string _id = "";
    [Stored] private double _min;
    [Stored] private double _max;
    [Stored] private TagConsumerData _tagConsumerData = new();
    [Stored, GuidReference(typeof(IRewardData))] private string? _fallbackRewardId = "";

    protected BaseRandomCurrencyRewardData()
    {
    }

    protected BaseRandomCurrencyRewardData(string id, double min, double max, TagConsumerData tagConsumerData, string? fallbackRewardId)
    {
        _id = id;
        _min = min;
        _max = max;
        _tagConsumerData = tagConsumerData;
        _fallbackRewardId = fallbackRewardId;
    }

    public string id => _id;
    public double min => _min;
    public double max => _max;
    public ITagConsumerData tagConsumerData => _tagConsumerData;
    /// <summary>
    /// Turns a null id into an empty one, so readers have a single case to test for no substitute.
    /// </summary>
    public string fallbackRewardId => _fallbackRewardId ?? "";

    public abstract IEntity CreateEntity(string instanceId);
}

/// <summary>More of something that the player owns already.</summary>
[Record]
public class RandomObtainedCurrencyRewardData : BaseRandomCurrencyRewardData, IRandomObtainedCurrencyRewardData
{
    public RandomObtainedCurrencyRewardData()
    {
    }

    public RandomObtainedCurrencyRewardData(string id, double min, double max, TagConsumerData tagConsumerData, string? fallbackRewardId = null)
        : base(id, min, max, tagConsumerData, fallbackRewardId)
    {
    }

    public override IEntity CreateEntity(string instanceId) => new RandomObtainedCurrencyReward(instanceId, id);
}

/// <summary>Something that the player does not own yet.</summary>
[Record]
public class RandomUnobtainedCurrencyRewardData : BaseRandomCurrencyRewardData, IRandomUnobtainedCurrencyRewardData
{
    public RandomUnobtainedCurrencyRewardData()
    {
    }

    public RandomUnobtainedCurrencyRewardData(string id, double min, double max, TagConsumerData tagConsumerData, string? fallbackRewardId = null)
        : base(id, min, max, tagConsumerData, fallbackRewardId)
    {
    }

    public override IEntity CreateEntity(string instanceId) => new RandomUnobtainedCurrencyReward(instanceId, id);
}

/// <summary>The prizes for leaving a stage, grouped by the score they ask for.</summary>
[Record]
public class AscensionRewardData : IAscensionRewardData
{
    [Stored] private string _id = "";
    [Stored] private AscensionRewardGroup[] _ascensionRewardGroups = [];

    public AscensionRewardData()
    {
    }

    /// <summary>
    /// Keeps the array it is given without copying it, and the getter hands out that same array, so
    /// a change made to it elsewhere shows up here.
    /// </summary>
    public AscensionRewardData(string id, params AscensionRewardGroup[] ascensionRewardGroups)
    {
        _id = id;
        _ascensionRewardGroups = ascensionRewardGroups;
    }

    public string id => _id;
    public AscensionRewardGroup[] ascensionRewardGroups => _ascensionRewardGroups;

    public IEntity CreateEntity(string instanceId) => new AscensionReward(instanceId, _id);
}

[Record]
public class CurrencyRewardDataAsset : RewardDataAsset<CurrencyRewardData>;

[Record]
public class CurrencyUnlockRewardDataAsset : RewardDataAsset<CurrencyUnlockRewardData>;

[Record]
public class RandomObtainedCurrencyRewardDataAsset : RewardDataAsset<RandomObtainedCurrencyRewardData>;

[Record]
public class RandomUnobtainedCurrencyRewardDataAsset : RewardDataAsset<RandomUnobtainedCurrencyRewardData>;

[Record]
public class AscensionRewardDataAsset : RewardDataAsset<AscensionRewardData>;
