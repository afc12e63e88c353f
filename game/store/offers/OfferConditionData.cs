/*
 * Holds the designer-set values of the conditions that trigger offers, one record class for each
 * kind of condition. A class stores its values in [Stored] fields and exposes them read-only.
 * CreateEntity then builds the matching runtime condition from an instance id and the record's own
 * id, and that condition reads the values back through its _data. Conditions tied to a stage
 * derive from StageSpecificOfferConditionData, which adds the target stage; the others derive
 * straight from OfferConditionData. Each kind also has an asset class that closes
 * OfferConditionDataAsset over it.
 */
namespace Vessick.Offers;

public abstract class OfferConditionData : IOfferConditionData
{
    /// <summary>
    /// Passed by the CreateEntity overrides as staticDataId, so it is the link from a running
    /// condition back to this record.
    /// </summary>
    [Stored] private string _id = "";

    public string id => _id;

    /// <summary>
    /// The new condition gets two ids and not this object: instanceId names the running condition,
    /// while the record's id names the values it works with.
    /// </summary>
    public abstract IEntity CreateEntity(string instanceId);
}

/// <summary>Counts only while one stage is played.</summary>
public abstract class StageSpecificOfferConditionData : OfferConditionData, IStageSpecificOfferConditionData
{
    /// <summary>
    /// Reference to an IStageData by GUID. The stage-specific conditions test IsCorrectStage before
    /// they count as met.
    /// </summary>
    [Stored, GuidReference(typeof(IStageData))] private string _targetStage = "";

    public string TargetStage => _targetStage;
}

/// <summary>
/// The new() constraint means that a condition record must keep a public parameterless constructor.
/// The classes that close this one add nothing but the type T.
/// </summary>
public abstract class OfferConditionDataAsset<T> : RecordAsset<T> where T : OfferConditionData, new();

/// <summary>A room is bought; it is named by its card.</summary>
[Record]
public class GeneratorPurchaseOfferConditionData : StageSpecificOfferConditionData, IGeneratorPurchaseOfferConditionData
{
    /// <summary>
    /// Refers to the card, not to the room: the condition compares it with the first card id
    /// associated with the bought room.
    /// </summary>
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string _generatorId = "";

    /// <summary>
    /// The condition reads this through IGeneratorPurchaseOfferConditionData, so a value added to
    /// this class must be on that interface too before the condition can use it.
    /// </summary>
    public string GeneratorId => _generatorId;

    public override IEntity CreateEntity(string instanceId) => new GeneratorPurchaseOfferCondition(instanceId, id);
}

[Record]
public class GeneratorPurchaseOfferConditionDataAsset : OfferConditionDataAsset<GeneratorPurchaseOfferConditionData>;

/// <summary>A goal is claimed.</summary>
[Record]
public class GoalCompleteOfferConditionData : StageSpecificOfferConditionData, IGoalCompleteOfferConditionData
{
    /// <summary>
    /// Compared with the staticDataId of the claimed goal, so it must name the goal's data and not
    /// one running instance.
    /// </summary>
    [Stored, GuidReference(typeof(IGoalData))] private string _goalId = "";

    public string GoalId => _goalId;

    public override IEntity CreateEntity(string instanceId) => new GoalCompleteOfferCondition(instanceId, id);
}

[Record]
public class GoalCompleteOfferConditionDataAsset : OfferConditionDataAsset<GoalCompleteOfferConditionData>;

/// <summary>A milestone of an event, counted from 1, or a later one is reached.</summary>
[Record]
public class MilestoneStartOfferConditionData : StageSpecificOfferConditionData, IMilestoneStartOfferConditionData
{
    /// <summary>
    /// The condition adds 1 to the zero-based milestone index before comparing. With 3 here, index
    /// 2 is the first that meets it, and later ones do too.
    /// </summary>
    [Stored] private int _milestoneNumber;

    public int MilestoneNumber => _milestoneNumber;

    public override IEntity CreateEntity(string instanceId) => new MilestoneStartOfferCondition(instanceId, id);
}

[Record]
public class MilestoneStartOfferConditionDataAsset : OfferConditionDataAsset<MilestoneStartOfferConditionData>;

/// <summary>A stage has loaded.</summary>
[Record]
public class StageStartOfferConditionData : StageSpecificOfferConditionData
{
    /// <summary>
    /// Needs no value beyond the inherited target stage, which is why its condition is typed on
    /// this class and not on an interface of its own.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new StageStartOfferCondition(instanceId, id);
}

[Record]
public class StageStartOfferConditionDataAsset : OfferConditionDataAsset<StageStartOfferConditionData>;

/// <summary>A cutscene is over.</summary>
[Record]
public class StorySequenceCompleteOfferConditionData : OfferConditionData, IStorySequenceCompleteOfferConditionData
{
    /// <summary>
    /// Compared with the id of the script that has ended. No stage is involved, so the cutscene
    /// counts wherever it is played.
    /// </summary>
    [Stored, GuidReference(typeof(Screenplay))] private string _targetStorySequence = "";

    public string TargetStorySequence => _targetStorySequence;

    public override IEntity CreateEntity(string instanceId) => new StorySequenceCompleteOfferCondition(instanceId, id);
}

[Record]
public class StorySequenceCompleteOfferConditionDataAsset : OfferConditionDataAsset<StorySequenceCompleteOfferConditionData>;

/// <summary>A date has come.</summary>
[Record]
public class TimedOfferConditionData : OfferConditionData, ITimedOfferConditionData
{
    /// <summary>
    /// Kept as text and parsed by the condition with the invariant culture, where the month comes
    /// before the day: 03/04 is 4 March. Text that can't be parsed starts no countdown.
    /// </summary>
    [Stored] private string _activationDateTime = "";

    public string ActivationDateTime => _activationDateTime;

    public override IEntity CreateEntity(string instanceId) => new TimedOfferCondition(instanceId, id);
}

[Record]
public class TimedOfferConditionDataAsset : OfferConditionDataAsset<TimedOfferConditionData>;

/// <summary>An event has run for some hours.</summary>
[Record]
public class TimedOfferFromEventStartOfferConditionData : StageSpecificOfferConditionData, ITimedOfferFromEventStartOfferConditionData
{
    /// <summary>
    /// Added to the start date of the scheduled activity, so 48 means two days after the start and
    /// 0 the start itself.
    /// </summary>
    [Stored] private int _hoursToTrigger;

    public int HoursToTrigger => _hoursToTrigger;

    public override IEntity CreateEntity(string instanceId) => new TimedOfferFromEventStartOfferCondition(instanceId, id);
}

[Record]
public class TimedOfferFromEventStartOfferConditionDataAsset : OfferConditionDataAsset<TimedOfferFromEventStartOfferConditionData>;

/// <summary>A card is obtained.</summary>
[Record]
public class UpgradableCurrencyUnlockOfferConditionData : OfferConditionData, IUpgradableCurrencyUnlockOfferConditionData
{
    /// <summary>
    /// Compared with the staticDataId of the obtained currency.
    /// </summary>
    [Stored, GuidReference(typeof(ICurrencyData))] private string _currencyId = "";

    public string CurrencyId => _currencyId;

    public override IEntity CreateEntity(string instanceId) => new UpgradableCurrencyUnlockOfferCondition(instanceId, id);
}

[Record]
public class UpgradableCurrencyUnlockOfferConditionDataAsset : OfferConditionDataAsset<UpgradableCurrencyUnlockOfferConditionData>;

/// <summary>A card reaches a level, counted from 1.</summary>
[Record]
public class UpgradeableCurrencyUpgradeOfferConditionData : OfferConditionData, IUpgradeableCurrencyUpgradeOfferConditionData
{
    [Stored, GuidReference(typeof(ICurrencyData))] private string _currencyId = "";
    /// <summary>
    /// The upgrade action carries a zero-based index, to which the condition adds 1: a target of 5
    /// is met by index 4 and by higher ones.
    /// </summary>
    [Stored] private int _targetCurrencyLevel;

    public string CurrencyId => _currencyId;
    public int TargetCurrencyLevel => _targetCurrencyLevel;

    public override IEntity CreateEntity(string instanceId) => new UpgradeableCurrencyUpgradeOfferCondition(instanceId, id);
}

[Record]
public class UpgradeableCurrencyUpgradeOfferConditionDataAsset : OfferConditionDataAsset<UpgradeableCurrencyUpgradeOfferConditionData>;
