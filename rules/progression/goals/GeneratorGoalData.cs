/*
 * Describes goals about rooms and collectors as stored data: automating or buying them, collecting
 * from them, and raising their units. What the amount counts differs from record to record: rooms,
 * collections, units or unit targets. CreateEntity builds the goal that reads it that way and
 * passes on the record's id, through which goal and data belong together. Records for one type
 * carry an id, and those for collecting can set a flag that makes the goal ignore it.
 */
namespace Plovent.Implementation;

/// <summary>
/// The amount is a number of automated rooms, whichever they are. Rooms that are automated before
/// the goal starts count too.
/// </summary>
[Record]
public class AutomateGeneratorsGoalData : GoalData
{
    public AutomateGeneratorsGoalData() { }

    public AutomateGeneratorsGoalData(string id, string rewardId, double targetAmount) : base(id, rewardId, targetAmount) { }

    public override IEntity CreateEntity(string instanceId) => new AutomateGeneratorsGoal(instanceId, id);
}

/// <summary>
/// The amount is a number of automated rooms that share the data record named by generatorId. It
/// can be above 1 because several rooms may use one record.
/// </summary>
[Record]
public class AutomateGeneratorTypeGoalData : GeneratorTypeGoalData
{
    public AutomateGeneratorTypeGoalData() { }

    public AutomateGeneratorTypeGoalData(string id, string rewardId, double targetAmount, string generatorId)
        : base(id, rewardId, targetAmount, generatorId) { }

    public override IEntity CreateEntity(string instanceId) => new AutomateGeneratorTypeGoal(instanceId, id);
}

/// <summary>
/// The amount is a number of bought rooms with this generatorId, those bought before the goal
/// started included.
/// </summary>
[Record]
public class BuyGeneratorTypeGoalData : GeneratorTypeGoalData
{
    public BuyGeneratorTypeGoalData() { }

    public BuyGeneratorTypeGoalData(string id, string rewardId, double targetAmount, string generatorId)
        : base(id, rewardId, targetAmount, generatorId) { }

    public override IEntity CreateEntity(string instanceId) => new BuyGeneratorTypeGoal(instanceId, id);
}

/// <summary>The amount is a number of collections, a room's own included.</summary>
[Record]
public class CollectFromGeneratorTypeGoalData : GeneratorTypeGoalData
{
    /// <summary>
    /// When set, rooms of all types count and generatorId is not looked at.
    /// </summary>
    [Stored] private bool _any;

    public CollectFromGeneratorTypeGoalData() { }

    /// <summary>
    /// The id is handed to the base even when any is set; the flag alone decides whether it
    /// matters.
    /// </summary>
    public CollectFromGeneratorTypeGoalData(string id, string rewardId, double targetAmount, string generatorId, bool any)
        : base(id, rewardId, targetAmount, generatorId) => _any = any;

    public bool any => _any;

    public override IEntity CreateEntity(string instanceId) => new CollectFromGeneratorTypeGoal(instanceId, id);
}

/// <summary>The amount is a number of collections.</summary>
[Record]
public class CollectFromCollectorTypeGoalData : GoalData
{
    /// <summary>
    /// Compared with the id of the collector's data and not with a single collector, so collectors
    /// that share a record count together.
    /// </summary>
    [Stored, GuidReference(typeof(ICollectorData))] private string _collectorId = "";
    /// <summary>
    /// When set, the id above is skipped and collections from any collector count.
    /// </summary>
    [Stored] private bool _any;

    public CollectFromCollectorTypeGoalData() { }

    public CollectFromCollectorTypeGoalData(string id, string rewardId, double targetAmount, string collectorId, bool any)
        : base(id, rewardId, targetAmount)
    {
        _collectorId = collectorId;
        _any = any;
    }

    public string collectorId => _collectorId;
    public bool any => _any;

    public override IEntity CreateEntity(string instanceId) => new CollectFromCollectorTypeGoal(instanceId, id);
}

/// <summary>
/// The amount is a sum of units over all rooms: 10, 15 and 25 units meet an amount of 50, however
/// they are spread.
/// </summary>
[Record]
public class GetTotalGeneratorUnitsGoalData : GoalData
{
    public GetTotalGeneratorUnitsGoalData() { }

    public GetTotalGeneratorUnitsGoalData(string id, string rewardId, double targetAmount) : base(id, rewardId, targetAmount) { }

    public override IEntity CreateEntity(string instanceId) => new GetTotalGeneratorUnitsGoal(instanceId, id);
}

/// <summary>The amount is the number of units that every room must reach.</summary>
[Record]
public class GetGeneratorUnitsForAllGeneratorsGoalData : GoalData
{
    /// <summary>
    /// No number of rooms is stored: the goal takes it from the stage when it is activated.
    /// </summary>
    public GetGeneratorUnitsForAllGeneratorsGoalData() { }

    public GetGeneratorUnitsForAllGeneratorsGoalData(string id, string rewardId, double targetAmount)
        : base(id, rewardId, targetAmount) { }

    public override IEntity CreateEntity(string instanceId) => new GetGeneratorUnitsForAllGeneratorsGoal(instanceId, id);
}

/// <summary>The amount is the number of units that one room of the type must reach.</summary>
[Record]
public class GetGeneratorUnitsForGeneratorTypeGoalData : GeneratorTypeGoalData
{
    public GetGeneratorUnitsForGeneratorTypeGoalData() { }

    /// <summary>
    /// Units of different rooms are not added up. Two rooms with 20 units each do not meet an
    /// amount of 40.
    /// </summary>
    public GetGeneratorUnitsForGeneratorTypeGoalData(string id, string rewardId, double targetAmount, string generatorId)
        : base(id, rewardId, targetAmount, generatorId) { }

    public override IEntity CreateEntity(string instanceId) => new GetGeneratorUnitsForGeneratorTypeGoal(instanceId, id);
}

/// <summary>The amount is the number of units that each of <see cref="generatorAmount"/> rooms must reach.</summary>
[Record]
public class GetGeneratorUnitsForGeneratorsGoalData : GoalData
{
    /// <summary>
    /// How many rooms have to get there. The goal shows its progress against this number, while the
    /// amount is the bar for each room.
    /// </summary>
    [Stored] private int _generatorAmount;

    public GetGeneratorUnitsForGeneratorsGoalData() { }

    public GetGeneratorUnitsForGeneratorsGoalData(string id, string rewardId, double targetAmount, int generatorAmount)
        : base(id, rewardId, targetAmount)
    {
        _generatorAmount = generatorAmount;
        // Both numbers have to be at least 1. A breach is logged and not thrown, so the record
        // exists with the given values. With an amount of 25 and 3 rooms, the goal is met by three
        // rooms of 25 units each.
        if (targetAmount < 1 || generatorAmount < 1)
            PloventLog.LogException(new InvalidGoalDataException(this, "Invalid target amount for GetGeneratorUnitsForGeneratorsGoal"));
    }

    public int generatorAmount => _generatorAmount;

    public override IEntity CreateEntity(string instanceId) => new GetGeneratorUnitsForGeneratorsGoal(instanceId, id);
}

/// <summary>
/// The amount is a number of unit targets hit, over all rooms. The goal may ask for fewer when not
/// so many are left.
/// </summary>
[Record]
public class HitGeneratorUnitTargetsGoalData : GoalData
{
    public HitGeneratorUnitTargetsGoalData() { }

    public HitGeneratorUnitTargetsGoalData(string id, string rewardId, double targetAmount) : base(id, rewardId, targetAmount) { }

    public override IEntity CreateEntity(string instanceId) => new HitGeneratorUnitTargetsGoal(instanceId, id);
}
