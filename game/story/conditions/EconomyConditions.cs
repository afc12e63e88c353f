namespace Plovent.Implementation;

/// <summary>A room of one kind was bought.</summary>
public class BuyGeneratorActivationCondition(string conditionDataId)
    : ActionActivationCondition<BuyGeneratorActivationConditionData, BuyGeneratorStateAction>(conditionDataId)
{
    protected override bool IsMet(BuyGeneratorStateAction action, BuyGeneratorActivationConditionData data) =>
        action.generatorEntity.generatorData.id == data.generatorId;
}

[Record]
public class BuyGeneratorActivationConditionData : GeneratorActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new BuyGeneratorActivationCondition(id);
}

[Record]
public class BuyGeneratorActivationConditionDataAsset : ActivationConditionDataAsset<BuyGeneratorActivationConditionData>;

/// <summary>A room of one kind was automated.</summary>
public class AutomateGeneratorActivationCondition(string conditionDataId)
    : ActionActivationCondition<AutomateGeneratorActivationConditionData, AutomateGeneratorStateAction>(conditionDataId)
{
    protected override bool IsMet(AutomateGeneratorStateAction action, AutomateGeneratorActivationConditionData data) =>
        action.generatorEntity.generatorData.id == data.generatorId;
}

[Record]
public class AutomateGeneratorActivationConditionData : GeneratorActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new AutomateGeneratorActivationCondition(id);
}

[Record]
public class AutomateGeneratorActivationConditionDataAsset : ActivationConditionDataAsset<AutomateGeneratorActivationConditionData>;

/// <summary>A room of one kind can now be bought.</summary>
public class GeneratorAvailableActivationCondition(string conditionDataId)
    : GeneratorOfferActivationCondition<GeneratorAvailableActivationConditionData>(conditionDataId)
{
    protected override string? GeneratorId => plotPointActivationConditionData?.generatorId;

    protected override bool IsAffordable(IGeneratorEntity generator) => generator.CanBuy();

    protected override (string CurrencyId, UpgradeableCurrencyRequirement[] Cards) PriceOf(IGeneratorBalanceData balance) =>
        (balance.buyCurrencyId, balance.upgradeableCurrencyBuyRequirements);
}

[Record]
public class GeneratorAvailableActivationConditionData : GeneratorActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new GeneratorAvailableActivationCondition(id);
}

[Record]
public class GeneratorAvailableActivationConditionDataAsset : ActivationConditionDataAsset<GeneratorAvailableActivationConditionData>;

/// <summary>A room of one kind can now be automated.</summary>
public class AutomationAvailableActivationCondition(string conditionDataId)
    : GeneratorOfferActivationCondition<AutomationAvailableActivationConditionData>(conditionDataId)
{
    protected override string? GeneratorId => plotPointActivationConditionData?.generatorId;

    protected override bool IsAffordable(IGeneratorEntity generator) => generator.CanAutomate();

    protected override (string CurrencyId, UpgradeableCurrencyRequirement[] Cards) PriceOf(IGeneratorBalanceData balance) =>
        (balance.automateCurrencyId, balance.upgradeableCurrencyAutomationRequirements);
}

[Record]
public class AutomationAvailableActivationConditionData : GeneratorActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new AutomationAvailableActivationCondition(id);
}

[Record]
public class AutomationAvailableActivationConditionDataAsset : ActivationConditionDataAsset<AutomationAvailableActivationConditionData>;

/// <summary>A currency became available, or ceased to be.</summary>
public class CurrencyAvailableActivationCondition(string conditionDataId)
    : ActionActivationCondition<CurrencyAvailableActivationConditionData, CurrencyAvailableAction>(conditionDataId)
{
    protected override bool IsMet(CurrencyAvailableAction action, CurrencyAvailableActivationConditionData data) =>
        action.currency.staticDataId == data.currencyId;
}

[Record]
public class CurrencyAvailableActivationConditionData : CurrencyActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new CurrencyAvailableActivationCondition(id);
}

[Record]
public class CurrencyAvailableActivationConditionDataAsset : ActivationConditionDataAsset<CurrencyAvailableActivationConditionData>;

/// <summary>A currency was obtained for the first time, or forgotten again.</summary>
public class CurrencyObtainedActivationCondition(string conditionDataId)
    : ActionActivationCondition<CurrencyObtainedActivationConditionData, CurrencyObtainedAction>(conditionDataId)
{
    protected override bool IsMet(CurrencyObtainedAction action, CurrencyObtainedActivationConditionData data) =>
        action.currency.staticDataId == data.currencyId;
}

[Record]
public class CurrencyObtainedActivationConditionData : CurrencyActivationConditionData
{
    public override IPlotPointActivationCondition CreateCondition() => new CurrencyObtainedActivationCondition(id);
}

[Record]
public class CurrencyObtainedActivationConditionDataAsset : ActivationConditionDataAsset<CurrencyObtainedActivationConditionData>;

/// <summary>So many trades were accepted since the last load.</summary>
public class NumTradesMadeActivationCondition(string conditionDataId)
    : ActionActivationCondition<NumTradesMadeActivationConditionData, TradeAcceptedAction>(conditionDataId)
{
    private int _tradesMadeCount;

    public override void Cleanup()
    {
        _tradesMadeCount = 0;
        base.Cleanup();
    }

    protected override bool IsMet(TradeAcceptedAction action, NumTradesMadeActivationConditionData data) =>
        ++_tradesMadeCount >= data.count;
}

[Record]
public class NumTradesMadeActivationConditionData : BasePlotPointActivationConditionData
{
    [Stored] private int _count;

    public int count => _count;

    public override IPlotPointActivationCondition CreateCondition() => new NumTradesMadeActivationCondition(id);
}

[Record]
public class NumTradesMadeActivationConditionDataAsset : ActivationConditionDataAsset<NumTradesMadeActivationConditionData>;
