namespace Plovent.Implementation;

/// <summary>What every goal's data holds; the class of a record decides what its goal counts.</summary>
public abstract class GoalData : IGoalData, ICheckedData
{
    [Stored] private string _id = "";
    [Stored] private double _amount;
    [Stored, GuidReference(typeof(IRewardData))] private string _rewardId = "";

    protected GoalData() { }

    protected GoalData(string id, string rewardId, double targetAmount)
    {
        _id = id;
        _rewardId = rewardId;
        _amount = targetAmount;
        foreach (var fault in FindFaults())
            PloventLog.LogException(new InvalidGoalDataException(this, fault));
    }

    public string id => _id;

    /// <summary>A count, an amount of currency, a number of units or seconds of production: each kind says which.</summary>
    public double amount => _amount;

    public string rewardId => _rewardId;
    public bool isContentSpecific => true;

    public abstract IEntity CreateEntity(string instanceId);
    public ISavedData CreateSavedData(string savedId) => new GoalSavedData(savedId);

    public IEnumerable<string> FindFaults() => _amount > 0 ? [] : ["Invalid amount for " + GetType().Name];
}

/// <summary>A goal about one type of room.</summary>
public abstract class GeneratorTypeGoalData : GoalData
{
    [Stored, GuidReference(typeof(IGeneratorData))] private string _generatorId = "";

    protected GeneratorTypeGoalData() { }

    protected GeneratorTypeGoalData(string id, string rewardId, double targetAmount, string generatorId)
        : base(id, rewardId, targetAmount) => _generatorId = generatorId;

    public string generatorId => _generatorId;
}

/// <summary>A goal about one currency.</summary>
public abstract class CurrencyTypeGoalData : GoalData
{
    [Stored, GuidReference(typeof(ICurrencyData))] private string _currencyId = "";

    protected CurrencyTypeGoalData() { }

    protected CurrencyTypeGoalData(string id, string rewardId, double targetAmount, string currencyId)
        : base(id, rewardId, targetAmount) => _currencyId = currencyId;

    public virtual string currencyId => _currencyId;
}

/// <summary>A goal about all currencies that carry some tags.</summary>
public abstract class TaggedCurrenciesGoalData : GoalData
{
    [Stored] private TagConsumerData _tagConsumerData = new();

    protected TaggedCurrenciesGoalData() { }

    protected TaggedCurrenciesGoalData(string id, string rewardId, double targetAmount, TagConsumerData tagConsumerData)
        : base(id, rewardId, targetAmount) => _tagConsumerData = tagConsumerData;

    public TagConsumerData tagConsumerData => _tagConsumerData;
}
