namespace Plovent.Implementation;

/// <summary>The data of a condition that is about one kind of room.</summary>
public abstract class GeneratorActivationConditionData : BasePlotPointActivationConditionData
{
    [Stored, GuidReference(typeof(IGeneratorData))] private string _generatorId = "";

    public string generatorId => _generatorId;
}

/// <summary>The data of a condition that is about one currency.</summary>
public abstract class CurrencyActivationConditionData : BasePlotPointActivationConditionData
{
    [Stored, GuidReference(typeof(ICurrencyData))] private string _currencyId = "";

    public string currencyId => _currencyId;
}

/// <summary>The data of a condition that is about one goal.</summary>
public abstract class GoalActivationConditionData : BasePlotPointActivationConditionData
{
    [Stored, GuidReference(typeof(IGoalData))] private string _goalId = "";

    public string goalId => _goalId;
}

/// <summary>The data of a condition that is about one milestone.</summary>
public abstract class MilestoneActivationConditionData : BasePlotPointActivationConditionData
{
    [Stored, GuidReference(typeof(IMilestoneData))] private string _milestoneId = "";

    public string milestoneId => _milestoneId;
}
