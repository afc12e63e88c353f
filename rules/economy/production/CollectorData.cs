/*
 * Describes collectors and rooms as stored data, split into records that refer to each other by
 * id. Entity data stands for one collector or room in one place and points to its kind and to its
 * numbers. The entity is created with the id of its entity data and, while it is injected,
 * resolves the other two records through dataId and balanceDataId. Values enter through a
 * constructor or the fields marked Stored, and the properties only read them. The asset classes
 * tie a record type to RecordAsset and add no members.
 */
namespace Plovent.Implementation;

/// <summary>Names the data that make up a collector or room in one place of the game.</summary>
public abstract class BaseCollectorEntityData : IBaseCollectorEntityData
{
    [Stored] private string _id = "";
    [Stored] private bool _isContentSpecific;

    protected BaseCollectorEntityData()
    {
    }

    protected BaseCollectorEntityData(string id, bool isContentSpecific)
    {
        _id = id;
        _isContentSpecific = isContentSpecific;
    }

    public string id => _id;
    public bool isContentSpecific => _isContentSpecific;
    /// <summary>
    /// Left to the subclasses so that each can keep the id in its own field, with a GuidReference
    /// limited to its own type of data.
    /// </summary>
    public abstract string dataId { get; }
    public abstract string balanceDataId { get; }

    /// <summary>
    /// The caller chooses the id of the instance or save, while the subclass chooses the classes.
    /// The two methods have to agree, because the entity works on the saved data made here.
    /// </summary>
    public abstract IEntity CreateEntity(string instanceId);
    public abstract ISavedData CreateSavedData(string savedId);
}

/// <summary>A kind of collector or room, whatever the stage: modifiers, cards and goals name it.</summary>
public abstract class BaseCollectorData : IBaseCollectorData
{
    [Stored] private string _id = "";
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string[] _associatedCurrencyIds = [];

    protected BaseCollectorData()
    {
    }

    protected BaseCollectorData(string id, string[] associatedCurrencyIds)
    {
        _id = id;
        _associatedCurrencyIds = associatedCurrencyIds;
    }

    public string id => _id;
    /// <summary>
    /// The same value as id, so changing the id of a kind also changes the name under which
    /// modifiers find it.
    /// </summary>
    public string modifiableId => _id;
    public string[] associatedUpgradeableCurrencyIds => _associatedCurrencyIds;
}

/// <summary>The numbers of a collector or room in one place of the game.</summary>
public abstract class BaseCollectorBalanceData : IBaseCollectorBalanceData
{
    /// <summary>The shortest production cycle, in milliseconds.</summary>
    public const long MIN_DURATION = 1;

    [Stored] private string _id = "";
    [Stored] private double _costToBuy;
    [Stored, GuidReference(typeof(ICurrencyData))] private string _buyCurrencyId = "";
    [Stored] private UpgradeableCurrencyRequirement[] _upgradeableCurrencyBuyRequirements = [];
    [Stored] private double _basePayoutAmount;
    /// <summary>
    /// Written in seconds, while the code counts in milliseconds. The default is the shortest cycle
    /// and not 0, which keeps an unset length usable as a divisor and lets
    /// GeneratorBalanceData.FindFaults recognise it as left out.
    /// </summary>
    [Stored] private float _baseDurationInSeconds = TimerUtil.MillisecondsToSeconds(MIN_DURATION);
    [Stored, GuidReference(typeof(IPayoutEntityData))] private string _payoutEntityId = "";

    protected BaseCollectorBalanceData()
    {
    }

    protected BaseCollectorBalanceData(string id, double costToBuy, string buyCurrencyId, UpgradeableCurrencyRequirement[] upgradeableCurrencyBuyRequirements,
        double basePayoutAmount, float baseDurationInSeconds, string payoutEntityId)
    {
        _id = id;
        _costToBuy = costToBuy;
        _buyCurrencyId = buyCurrencyId;
        _upgradeableCurrencyBuyRequirements = upgradeableCurrencyBuyRequirements;
        _basePayoutAmount = basePayoutAmount;
        _baseDurationInSeconds = baseDurationInSeconds;
        _payoutEntityId = payoutEntityId;
    }

    public string id => _id;
    public double costToBuy => _costToBuy;
    public string buyCurrencyId => _buyCurrencyId;
    /// <summary>
    /// Hands out the stored array itself and not a copy: writing to an element would change the
    /// data for every reader.
    /// </summary>
    public UpgradeableCurrencyRequirement[] upgradeableCurrencyBuyRequirements => _upgradeableCurrencyBuyRequirements;
    public double basePayoutAmount => _basePayoutAmount;
    /// <summary>
    /// Converted on each read. This is the length before speed modifiers, which act on the entity's
    /// duration.
    /// </summary>
    public long baseDuration => TimerUtil.SecondsToMilliseconds(_baseDurationInSeconds);
    public string payoutEntityId => _payoutEntityId;
}

/// <summary>Names the data that make up a collector.</summary>
[Record]
public class CollectorEntityData : BaseCollectorEntityData, ICollectorEntityData
{
    [Stored, GuidReference(typeof(ICollectorData))] private string _collectorDataId = "";
    [Stored, GuidReference(typeof(ICollectorBalanceData))] private string _collectorBalanceId = "";

    public CollectorEntityData()
    {
    }

    public CollectorEntityData(string id, string collectorDataId, string collectorBalanceId, bool isContentSpecific = false) : base(id, isContentSpecific)
    {
        _collectorDataId = collectorDataId;
        _collectorBalanceId = collectorBalanceId;
    }

    public override string dataId => _collectorDataId;
    public override string balanceDataId => _collectorBalanceId;

    /// <summary>
    /// The id of this record becomes the staticDataId of the entity, by which
    /// CollectorEntity.Inject finds the record again.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new CollectorEntity(instanceId, id);

    public override ISavedData CreateSavedData(string savedId) => new BaseCollectorEntitySavedData(savedId);
}

[Record]
public class CollectorData : BaseCollectorData, ICollectorData
{
    public CollectorData()
    {
    }

    /// <summary>
    /// A kind without currencies can be written with its id alone; the array is then empty, not
    /// null.
    /// </summary>
    public CollectorData(string id, params string[] associatedCurrencyIds) : base(id, associatedCurrencyIds)
    {
    }
}

/// <summary>The numbers of a collector.</summary>
[Record]
public class CollectorBalanceData : BaseCollectorBalanceData, ICollectorBalanceData
{
    /// <summary>
    /// Picks the state that follows the purchase in CollectorEntity.Buy: true goes straight to
    /// waiting for collection, false starts with a production cycle.
    /// </summary>
    [Stored] private bool _canCollectOnBuy;

    /// <summary>
    /// Has to stay public and without parameters: the new() constraint of
    /// BaseCollectorBalanceDataAsset demands it.
    /// </summary>
    public CollectorBalanceData()
    {
    }

    public CollectorBalanceData(string id, double costToBuy, string buyCurrencyId, UpgradeableCurrencyRequirement[] upgradeableCurrencyBuyRequirements,
        double basePayoutAmount, float baseDurationInSeconds, string payoutEntityId, bool canCollectOnBuy)
        : base(id, costToBuy, buyCurrencyId, upgradeableCurrencyBuyRequirements, basePayoutAmount, baseDurationInSeconds, payoutEntityId) =>
        _canCollectOnBuy = canCollectOnBuy;

    public bool canCollectOnBuy => _canCollectOnBuy;
}

[Record]
public class CollectorEntityDataAsset : RecordAsset<CollectorEntityData>;

[Record]
public class CollectorDataAsset : RecordAsset<CollectorData>;

/// <summary>What the data assets of balances share.</summary>
public abstract class BaseCollectorBalanceDataAsset<TData> : RecordAsset<TData> where TData : BaseCollectorBalanceData, new();

[Record]
public class CollectorBalanceDataAsset : BaseCollectorBalanceDataAsset<CollectorBalanceData>;
