/*
 * Describes rooms as stored data: which records make up a room, what it costs and pays, and at
 * which unit counts it earns rewards. GeneratorEntityData ties a kind, a balance and a sequence of
 * unit targets together by id, and GeneratorEntity resolves them when it is injected. The balance
 * also serves as the collection of modifiers that the room applies once it has reached a target.
 * FindFaults checks the numbers and ids of a balance and reports in words what is missing or below
 * its limit.
 */
namespace Plovent.Implementation;

/// <summary>Names the data that make up a room in one stage.</summary>
[Record]
public class GeneratorEntityData : BaseCollectorEntityData, IGeneratorEntityData
{
    [Stored, GuidReference(typeof(IGeneratorData))] private string _generatorDataId = "";
    [Stored, GuidReference(typeof(IGeneratorBalanceData))] private string _generatorBalanceId = "";
    [Stored, GuidReference(typeof(IGeneratorUnitTargetSequenceData))] private string _generatorUnitTargetSequenceId = "";

    public GeneratorEntityData()
    {
    }

    public GeneratorEntityData(string id, string generatorDataId, string generatorBalanceId, string generatorUnitTargetSequenceId, bool isContentSpecific = false)
        : base(id, isContentSpecific)
    {
        _generatorDataId = generatorDataId;
        _generatorBalanceId = generatorBalanceId;
        _generatorUnitTargetSequenceId = generatorUnitTargetSequenceId;
    }

    public override string dataId => _generatorDataId;
    public override string balanceDataId => _generatorBalanceId;
    /// <summary>
    /// Unlike the other ids, this one leads to data that GeneratorEntity loads as an entity of its
    /// own, which it must also unload.
    /// </summary>
    public string unitTargetSequenceId => _generatorUnitTargetSequenceId;

    public override IEntity CreateEntity(string instanceId) => new GeneratorEntity(instanceId, id);

    /// <summary>
    /// Has to be the class for rooms: GeneratorEntity resolves its saved data as
    /// IGeneratorEntitySavedData.
    /// </summary>
    public override ISavedData CreateSavedData(string savedId) => new GeneratorEntitySavedData(savedId);
}

/// <summary>A kind of room, the same in every stage in which it returns.</summary>
[Record]
public class GeneratorData : BaseCollectorData, IGeneratorData
{
    public GeneratorData()
    {
    }

    public GeneratorData(string id, params string[] associatedCurrencyIds) : base(id, associatedCurrencyIds)
    {
    }
}

/// <summary>The numbers of a room in one stage.</summary>
[Record]
public class GeneratorBalanceData : BaseCollectorBalanceData, IGeneratorBalanceData, ICheckedData
{
    /// <summary>An automated room collects at most this often, in milliseconds.</summary>
    public const long MIN_UPDATE_INTERVAL = 500;

    [Stored] private double _costToAutomate;
    [Stored, GuidReference(typeof(ICurrencyData))] private string _automateCurrencyId = "";
    [Stored] private UpgradeableCurrencyRequirement[] _upgradeableCurrencyAutomationRequirements = [];
    [Stored] private double _baseGeneratorUnitCost;
    [Stored, GuidReference(typeof(ICurrencyData))] private string _generatorUnitCurrencyId = "";
    /// <summary>
    /// Sets how fast units get dearer. The price is the base cost plus a surcharge that is
    /// multiplied by this with each unit; at exactly 1 the surcharge is 0 and the price stays at
    /// the base cost, rounded up.
    /// </summary>
    [Stored] private double _rampingCoefficient;
    /// <summary>
    /// Used when the room acts as a modifier: GeneratorEntity hands out this balance as its
    /// modifierDataCollection and the number of targets reached as the index.
    /// </summary>
    [Stored] private ModifierData[] _modifierDatas = [];

    public GeneratorBalanceData()
    {
    }

    /// <summary>
    /// The order differs from that of the base constructor: ids come first here, then the numbers.
    /// Neighbouring parameters often share a type, so two swapped arguments would still compile;
    /// named arguments help.
    /// </summary>
    public GeneratorBalanceData(string id, string buyCurrencyId, UpgradeableCurrencyRequirement[] upgradeableCurrencyBuyRequirements,
        string automateCurrencyId, UpgradeableCurrencyRequirement[] upgradeableCurrencyAutomationRequirements, string payoutEntityId,
        string generatorUnitCurrencyId, double costToBuy, double costToAutomate, double basePayoutAmount, double baseGeneratorUnitCost,
        double rampingCoefficient, float baseDurationInSeconds, ModifierData[] modifierData)
        : base(id, costToBuy, buyCurrencyId, upgradeableCurrencyBuyRequirements, basePayoutAmount, baseDurationInSeconds, payoutEntityId)
    {
        _costToAutomate = costToAutomate;
        _automateCurrencyId = automateCurrencyId;
        _upgradeableCurrencyAutomationRequirements = upgradeableCurrencyAutomationRequirements;
        _baseGeneratorUnitCost = baseGeneratorUnitCost;
        _generatorUnitCurrencyId = generatorUnitCurrencyId;
        _rampingCoefficient = rampingCoefficient;
        _modifierDatas = modifierData;
    }

    public double costToAutomate => _costToAutomate;
    public string automateCurrencyId => _automateCurrencyId;
    public UpgradeableCurrencyRequirement[] upgradeableCurrencyAutomationRequirements => _upgradeableCurrencyAutomationRequirements;
    public double baseGeneratorUnitCost => _baseGeneratorUnitCost;
    public string generatorUnitCurrencyId => _generatorUnitCurrencyId;
    public double rampingCoefficient => _rampingCoefficient;
    /// <summary>
    /// The array is returned through array covariance, without a copy. Its elements can be read as
    /// IModifierData, but storing another implementation in it throws ArrayTypeMismatchException.
    /// </summary>
    public IModifierData[] modifierDatas => _modifierDatas;

    /// <summary>A number that was left out stands at 0, a room's cycle at its shortest.</summary>
    public IEnumerable<string> FindFaults()
    {
        // The body runs only as the caller enumerates, and it goes on after a fault, so one full
        // pass reports them all. The unit cost has one message for both 0 and negative values.
        if (_baseGeneratorUnitCost <= 0)
            yield return $"baseGeneratorUnitCost must be greater than 0 in GeneratorBalanceData with id {id}";
        // Each row holds a value, whether 0 counts as missing, and the name to report. A costToBuy
        // of 0 passes as free, -5 is reported as less than 0, and a basePayoutAmount of 0 as
        // lacking. A cycle at MIN_DURATION is turned into 0 first, because that length is what an
        // unset field yields; a room meant to run at exactly that length is therefore reported
        // too.
        foreach (var (number, isNeeded, field) in new[]
        {
            (costToBuy, false, nameof(costToBuy)),
            (costToAutomate, false, nameof(costToAutomate)),
            (rampingCoefficient, true, nameof(rampingCoefficient)),
            (basePayoutAmount, true, nameof(basePayoutAmount)),
            (baseDuration == MIN_DURATION ? 0 : baseDuration, true, "baseDurationInSeconds"),
        })
            if (number < 0 || (isNeeded && number == 0))
                yield return number < 0 ? $"its {field} is less than 0" : $"it lacks its {field}";
        // A currency is needed only where something is charged: with costToBuy at 0 an empty
        // buyCurrencyId is accepted, at 50 it is reported. Units have to cost something, so their
        // currency is needed in any case, as is the payout.
        foreach (var (currencyId, isNeeded, field) in new[]
        {
            (buyCurrencyId, costToBuy > 0, nameof(buyCurrencyId)),
            (automateCurrencyId, costToAutomate > 0, nameof(automateCurrencyId)),
            (generatorUnitCurrencyId, true, nameof(generatorUnitCurrencyId)),
            (payoutEntityId, true, nameof(payoutEntityId)),
        })
            if (isNeeded && currencyId.Length == 0)
                yield return $"it lacks its {field}";
    }
}

/// <summary>A unit count that pays a reward.</summary>
[Record]
public class GeneratorUnitTargetData : IGeneratorUnitTargetData
{
    [Stored] private string _id = "";
    /// <summary>
    /// A total and not a step: the units still to buy are this number minus the units owned.
    /// </summary>
    [Stored] private int _generatorUnitAmount;
    [Stored, GuidReference(typeof(IRewardData))] private string _rewardId = "";

    public GeneratorUnitTargetData()
    {
    }

    public GeneratorUnitTargetData(string id, int generatorUnitAmount, string rewardId)
    {
        _id = id;
        _generatorUnitAmount = generatorUnitAmount;
        _rewardId = rewardId;
    }

    public string id => _id;
    public int generatorUnitAmount => _generatorUnitAmount;
    public string rewardId => _rewardId;
}

/// <summary>The unit targets of one kind of room, in order.</summary>
[Record]
public class GeneratorUnitTargetSequenceData : IGeneratorUnitTargetSequenceData
{
    [Stored] private string _id = "";
    /// <summary>
    /// The order carries meaning, because the saved generatorUnitTargetHit is used as an index into
    /// the targets. Inserting, removing or moving an id shifts what a saved room has reached;
    /// GeneratorEntity compares the two when it initialises.
    /// </summary>
    [Stored, GuidReference(typeof(IGeneratorUnitTargetData))] private string[] _generatorUnitTargetIds = [];

    public GeneratorUnitTargetSequenceData()
    {
    }

    public GeneratorUnitTargetSequenceData(string id, params string[] generatorUnitTargetIds)
    {
        _id = id;
        _generatorUnitTargetIds = generatorUnitTargetIds;
    }

    public string id => _id;
    public string[] generatorUnitTargetIds => _generatorUnitTargetIds;

    /// <summary>
    /// GeneratorEntity.Inject loads this entity through the entity loader, and its Cleanup unloads
    /// it.
    /// </summary>
    public IEntity CreateEntity(string instanceId) => new GeneratorUnitTargetSequence(instanceId, _id);
}

[Record]
public class GeneratorEntityDataAsset : RecordAsset<GeneratorEntityData>;

[Record]
public class GeneratorDataAsset : RecordAsset<GeneratorData>;

[Record]
public class GeneratorBalanceDataAsset : BaseCollectorBalanceDataAsset<GeneratorBalanceData>;

[Record]
public class GeneratorUnitTargetDataAsset : RecordAsset<GeneratorUnitTargetData>;

[Record]
public class GeneratorUnitTargetSequenceDataAsset : RecordAsset<GeneratorUnitTargetSequenceData>;
