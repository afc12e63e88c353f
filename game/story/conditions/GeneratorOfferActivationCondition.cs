namespace Plovent.Implementation;

/// <summary>Waits until the player can pay for something of a room. What could be paid for from the start is no news, and never fires.</summary>
public abstract class GeneratorOfferActivationCondition<TData>(string conditionDataId) : BasePlotPointActivationCondition<TData>(conditionDataId)
    where TData : class, IPlotPointActivationConditionData
{
    private IEntityResolver? _entityResolver;
    private IGeneratorEntity? _generatorEntity;

    protected abstract string? GeneratorId { get; }

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _entityResolver = resolver.Resolve<IEntityResolver>();
    }

    public override void Subscribe()
    {
        _generatorEntity = _entityResolver?.ResolveAll<IGeneratorEntity>().LastOrDefault(generator => generator.generatorData.id == GeneratorId);
        if (_generatorEntity == null)
        {
            PloventLog.LogError($"No IGeneratorEntity with IGeneratorData that has id: {GeneratorId}");
        }
        else if (IsAffordable(_generatorEntity))
        {
            PloventLog.Log($"<b>[PLOT POINT]: </b> {GetType().Name} with id {staticDataId} has been satisfied before Subscribe is called.");
        }
        else
        {
            _actionService?.Subscribe<CurrencyChangedAction>(OnCurrencyChanged);
            _actionService?.Subscribe<UpgradeCurrencyStateAction>(OnUpgradeCurrency);
        }
    }

    public override void Unsubscribe()
    {
        _actionService?.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged);
        _actionService?.Unsubscribe<UpgradeCurrencyStateAction>(OnUpgradeCurrency);
    }

    public override void Cleanup()
    {
        _generatorEntity = null;
        _entityResolver = null;
        base.Cleanup();
    }

    protected abstract bool IsAffordable(IGeneratorEntity generator);

    protected abstract (string CurrencyId, UpgradeableCurrencyRequirement[] Cards) PriceOf(IGeneratorBalanceData balance);

    private void OnCurrencyChanged(CurrencyChangedAction action)
    {
        if (_generatorEntity is { } generator && action.currency.staticDataId == PriceOf(generator.generatorBalanceData).CurrencyId && IsAffordable(generator))
            FireConditionMet();
    }

    private void OnUpgradeCurrency(UpgradeCurrencyStateAction action)
    {
        var upgraded = action.upgradeableCurrency.staticDataId;
        if (_generatorEntity is { } generator && PriceOf(generator.generatorBalanceData).Cards.Any(card => card.upgradeableCurrencyId == upgraded) && IsAffordable(generator))
            FireConditionMet();
    }
}
