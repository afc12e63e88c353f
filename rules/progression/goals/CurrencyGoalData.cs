/*
 * Describes goals about currencies, upgrades, trades and rewards as stored data, and turns each
 * description into the goal that plays it. A record keeps the amount and, where needed, the ids or
 * tags that say what counts. CreateEntity then builds the matching goal and hands it the record's
 * own id as the static data id, so that the goal can be tied back to its data. Records whose
 * amount is seconds of production use DynamicGoals, which checks the amount given to the
 * constructor and converts it to milliseconds whenever duration is read.
 */
namespace Plovent.Implementation;

/// <summary>
/// The amount is how much of the currency must be gained while the goal listens. Spending in
/// between does not lower the progress, so this is not a balance to be held.
/// </summary>
[Record]
public class CollectCurrencyTypeGoalData : CurrencyTypeGoalData
{
    public CollectCurrencyTypeGoalData() { }

    public CollectCurrencyTypeGoalData(string id, string rewardId, double targetAmount, string currencyId)
        : base(id, rewardId, targetAmount, currencyId) { }

    public override IEntity CreateEntity(string instanceId) => new CollectCurrencyTypeGoal(instanceId, id);
}

/// <summary>
/// The amount is a positive number, although spending arrives as a negative difference: SpendGoal
/// turns the sign round before it counts.
/// </summary>
[Record]
public class SpendCurrencyTypeGoalData : CurrencyTypeGoalData
{
    public SpendCurrencyTypeGoalData() { }

    public SpendCurrencyTypeGoalData(string id, string rewardId, double targetAmount, string currencyId)
        : base(id, rewardId, targetAmount, currencyId) { }

    public override IEntity CreateEntity(string instanceId) => new SpendCurrencyTypeGoal(instanceId, id);
}

/// <summary>The amount is seconds of production.</summary>
[Record]
public class DynamicCollectCurrencyTypeGoalData : CollectCurrencyTypeGoalData, IDynamicGoalData
{
    public DynamicCollectCurrencyTypeGoalData() { }

    public DynamicCollectCurrencyTypeGoalData(string id, string rewardId, double targetAmount, string currencyId)
        : base(id, rewardId, targetAmount, currencyId)
    {
        // Comes after the base constructor because the check reads the amount back from the
        // record, not from the parameter.
        DynamicGoals.CheckAmount(this);
    }

    /// <summary>
    /// Worked out on each read and not stored, so it follows the amount: 90 seconds give 90,000
    /// milliseconds.
    /// </summary>
    public long duration => DynamicGoals.GetDuration(this);

    /// <summary>
    /// Has to be overridden again: the inherited method would build a CollectCurrencyTypeGoal,
    /// which takes the amount as a plain sum of currency and not as seconds.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new DynamicCollectCurrencyTypeGoal(instanceId, id);
}

/// <summary>A goal about one card, or any.</summary>
[Record]
public class CollectUpgradeableCurrencyTypeGoalData : CollectCurrencyTypeGoalData
{
    /// <summary>
    /// Keeps the id in a field of its own, whose reference is limited to upgradeable currency data;
    /// currencyId answers from here and not from the base.
    /// </summary>
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string _upgradeableCurrencyId = "";
    /// <summary>
    /// When set, the goal takes any upgradeable currency and the id plays no part in the choice.
    /// </summary>
    [Stored] private bool _any;

    public CollectUpgradeableCurrencyTypeGoalData() { }

    public CollectUpgradeableCurrencyTypeGoalData(string id, string rewardId, double targetAmount, string upgradeableCurrencyId, bool any)
        : base(id, rewardId, targetAmount, upgradeableCurrencyId)
    {
        // The same id also went to the base constructor, so both places agree for a record built
        // this way. Whoever changes one must change the other.
        _upgradeableCurrencyId = upgradeableCurrencyId;
        _any = any;
    }

    public bool any => _any;
    /// <summary>
    /// Redirects readers of the general property to the narrower field, so the goal can compare ids
    /// just as the plain currency goals do.
    /// </summary>
    public override string currencyId => _upgradeableCurrencyId;

    public override IEntity CreateEntity(string instanceId) => new CollectUpgradeableCurrencyTypeGoal(instanceId, id);
}

/// <summary>The amount is the level that the card must reach.</summary>
[Record]
public class GetUpgradesForCurrencyTypeGoalData : CurrencyTypeGoalData
{
    public GetUpgradesForCurrencyTypeGoalData() { }

    public GetUpgradesForCurrencyTypeGoalData(string id, string rewardId, double targetAmount, string currencyId)
        : base(id, rewardId, targetAmount, currencyId) { }

    public override IEntity CreateEntity(string instanceId) => new GetUpgradesForCurrencyTypeGoal(instanceId, id);
}

/// <summary>
/// Currencies are chosen by tags and not by id, and the gains of those that match go into one sum:
/// 30 of one and 20 of another make 50.
/// </summary>
[Record]
public class CollectCurrenciesWithTagsGoalData : TaggedCurrenciesGoalData
{
    public CollectCurrenciesWithTagsGoalData() { }

    public CollectCurrenciesWithTagsGoalData(string id, string rewardId, double targetAmount, TagConsumerData tagConsumerData)
        : base(id, rewardId, targetAmount, tagConsumerData) { }

    public override IEntity CreateEntity(string instanceId) => new CollectCurrenciesWithTagsGoal(instanceId, id);
}

/// <summary>
/// Spending on the matching currencies is added up in the same way, whichever of them is spent.
/// </summary>
[Record]
public class SpendCurrenciesWithTagsGoalData : TaggedCurrenciesGoalData
{
    public SpendCurrenciesWithTagsGoalData() { }

    public SpendCurrenciesWithTagsGoalData(string id, string rewardId, double targetAmount, TagConsumerData tagConsumerData)
        : base(id, rewardId, targetAmount, tagConsumerData) { }

    public override IEntity CreateEntity(string instanceId) => new SpendCurrenciesWithTagsGoal(instanceId, id);
}

/// <summary>The amount is seconds of production.</summary>
[Record]
public class DynamicCollectCurrenciesWithTagsGoalData : CollectCurrenciesWithTagsGoalData, IDynamicGoalData
{
    public DynamicCollectCurrenciesWithTagsGoalData() { }

    public DynamicCollectCurrenciesWithTagsGoalData(string id, string rewardId, double targetAmount, TagConsumerData tagConsumerData)
        : base(id, rewardId, targetAmount, tagConsumerData)
    {
        DynamicGoals.CheckAmount(this);
    }

    public long duration => DynamicGoals.GetDuration(this);

    /// <summary>
    /// Without this override the seconds would be read as a sum of currency, since the base record
    /// builds the plain goal.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new DynamicCollectCurrenciesWithTagsGoal(instanceId, id);
}

/// <summary>The amount is a number of upgrades.</summary>
[Record]
public class UpgradeCurrenciesWithTagsGoalData : TaggedCurrenciesGoalData
{
    public UpgradeCurrenciesWithTagsGoalData() { }

    public UpgradeCurrenciesWithTagsGoalData(string id, string rewardId, double targetAmount, TagConsumerData tagConsumerData)
        : base(id, rewardId, targetAmount, tagConsumerData) { }

    public override IEntity CreateEntity(string instanceId) => new UpgradeCurrenciesWithTagsGoal(instanceId, id);
}

/// <summary>
/// Names no currency, so the record needs nothing beyond what GoalData holds.
/// </summary>
[Record]
public class UpgradeAnyCurrencyGoalData : GoalData
{
    public UpgradeAnyCurrencyGoalData() { }

    public UpgradeAnyCurrencyGoalData(string id, string rewardId, double targetAmount) : base(id, rewardId, targetAmount) { }

    public override IEntity CreateEntity(string instanceId) => new UpgradeAnyCurrencyGoal(instanceId, id);
}

[Record]
public class MakeAnyTradeGoalData : GoalData
{
    public MakeAnyTradeGoalData() { }

    public MakeAnyTradeGoalData(string id, string rewardId, double targetAmount) : base(id, rewardId, targetAmount) { }

    public override IEntity CreateEntity(string instanceId) => new MakeAnyTradeGoal(instanceId, id);
}

/// <summary>
/// Narrows the goal to one trade by its id, where MakeAnyTradeGoalData holds no such restriction.
/// </summary>
[Record]
public class MakeTradeTypeGoalData : GoalData
{
    [Stored, GuidReference(typeof(ITradeData))] private string _tradeId = "";

    public MakeTradeTypeGoalData() { }

    public MakeTradeTypeGoalData(string id, string rewardId, double targetAmount, string tradeId)
        : base(id, rewardId, targetAmount) => _tradeId = tradeId;

    public string tradeId => _tradeId;

    public override IEntity CreateEntity(string instanceId) => new MakeTradeTypeGoal(instanceId, id);
}

/// <summary>The amount is how often the target reward must be granted, by whomever.</summary>
[Record]
public class CollectRewardTypeGoalData : GoalData
{
    /// <summary>
    /// Kept apart from rewardId, which goes to the base: CollectRewardTypeGoal looks up and watches
    /// only this one.
    /// </summary>
    [Stored, GuidReference(typeof(IRewardData))] private string _targetRewardId = "";

    public CollectRewardTypeGoalData() { }

    public CollectRewardTypeGoalData(string id, string rewardId, double targetAmount, string targetRewardId)
        : base(id, rewardId, targetAmount) => _targetRewardId = targetRewardId;

    public string targetRewardId => _targetRewardId;

    public override IEntity CreateEntity(string instanceId) => new CollectRewardTypeGoal(instanceId, id);
}

/// <summary>What the goals measured in seconds of production share.</summary>
internal static class DynamicGoals
{
    /// <summary>
    /// Callers add the result to a timestamp or multiply it by a rate per millisecond, so the unit
    /// must stay milliseconds. An amount of 1.5 gives 1,500.
    /// </summary>
    public static long GetDuration(IGoalData goalData) => TimerUtil.SecondsToMilliseconds((float)goalData.amount);

    /// <summary>
    /// Logs the exception and does not throw it, so the record is built either way and the caller
    /// gets no signal.
    /// </summary>
    public static void CheckAmount(IGoalData goalData)
    {
        if (goalData.amount > long.MaxValue)
            PloventLog.LogException(new InvalidGoalDataException(goalData,
                $"Input amount for {goalData.GetType().Name} exceeds {nameof(long.MaxValue)}. We cannot convert {goalData.amount} to duration in {nameof(Int64)}"));
    }
}
