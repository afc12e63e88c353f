/*
 * Carries out the purchase of a collector or room on its saved data and currencies. Initialize
 * names the entity, Apply makes the changes, and ResetAction clears what belongs to that one
 * purchase while the injected services stay. Price and requirements are not checked here: CanBuy
 * on the entity answers that, and moving the entity to its next state is also left to others. The
 * room variant wraps the shared steps to record unit targets before and after.
 */
namespace Plovent.Implementation;

/// <summary>Pays for a collector or room, starts its first cycle and hands over its cards.</summary>
public class BuyBaseCollectorStateAction : BaseAction, IStateAction
{
    protected IBaseCollectorEntity _baseCollectorEntity = null!;
    protected ICurrencyService _currencyService = null!;
    protected ITimerService _timerService = null!;
    protected IEntityResolver _entityResolver = null!;

    public IBaseCollectorEntity baseCollectorEntity => _baseCollectorEntity;

    public virtual void Inject(IResolver resolver)
    {
        _currencyService = resolver.Resolve<ICurrencyService>();
        _timerService = resolver.Resolve<ITimerService>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
    }

    public virtual void Initialize(IBaseCollectorEntity baseCollectorEntity) => _baseCollectorEntity = baseCollectorEntity;

    public virtual void Apply()
    {
        PayForGenerator();
        _baseCollectorEntity.baseCollectorEntitySavedData.Buy();
        BeginProduction();
        SetAvailableAndObtainedAssociatedCurrencies();
    }

    protected virtual void PayForGenerator() => _currencyService.RemoveCurrencyAmount(
        _baseCollectorEntity.baseCollectorBalanceData.buyCurrencyId, _baseCollectorEntity.costToBuy, "", "openGenerator", _baseCollectorEntity.instanceId, "");

    /// <summary>
    /// Uses the same game clock with which AutoCollectState compares timeStarted, so that state can
    /// tell a cycle begun at this very timestamp and leave it alone.
    /// </summary>
    protected virtual void BeginProduction() =>
        _baseCollectorEntity.baseCollectorEntitySavedData.BeginProduction(_timerService.gameTimestamp);

    /// <summary>A card that is not loaded is reported by the resolver and left out: the payment has been made.</summary>
    protected virtual void SetAvailableAndObtainedAssociatedCurrencies()
    {
        foreach (var currency in _entityResolver.ResolveAll<ICurrency>(_baseCollectorEntity.baseCollectorData.associatedUpgradeableCurrencyIds))
        {
            currency?.SetAvailability(true);
            currency?.SetObtained(true);
        }
    }

    /// <summary>
    /// The entity is gone after this, so Initialize must be called again before the next Apply.
    /// </summary>
    public override void ResetAction() => _baseCollectorEntity = null!;
}

public class BuyCollectorStateAction : BuyBaseCollectorStateAction
{
    public BuyCollectorStateAction() => _typesToDispatchAs = [typeof(BuyCollectorStateAction), typeof(BuyBaseCollectorStateAction)];

    /// <summary>
    /// Throws when the action was initialized with an entity of another kind.
    /// </summary>
    public ICollectorEntity collectorEntity => (ICollectorEntity)_baseCollectorEntity;
}

/// <summary>Buying a room also brings its first unit, which may reach unit targets.</summary>
public class BuyGeneratorStateAction : BuyBaseCollectorStateAction
{
    private int _startingUnitTargetIndex;
    private int _finalUnitTargetIndex;

    public BuyGeneratorStateAction() => _typesToDispatchAs = [typeof(BuyGeneratorStateAction), typeof(BuyBaseCollectorStateAction)];

    public IGeneratorEntity generatorEntity => (IGeneratorEntity)_baseCollectorEntity;
    public int startingUnitTargetIndex => _startingUnitTargetIndex;
    public int finalUnitTargetIndex => _finalUnitTargetIndex;

    public override void Apply()
    {
        var savedData = generatorEntity.generatorEntitySavedData;
        // Read before anything is bought, so that the two indices show what this purchase changed.
        _startingUnitTargetIndex = savedData.generatorUnitTargetHit;
        base.Apply();
        savedData.IncrementGeneratorUnit(1);
        _finalUnitTargetIndex = generatorEntity.generatorUnitTargetSequence.GetGeneratorUnitTargetIndex(savedData.generatorUnit);
        // The saved target only rises. From 0, a first unit that gives index 1 stores 1; one that
        // gives 0 leaves the saved data as it is.
        if (_finalUnitTargetIndex > _startingUnitTargetIndex)
            savedData.SetGeneratorUnitTargetHit(_finalUnitTargetIndex);
    }

    public override void ResetAction()
    {
        base.ResetAction();
        _startingUnitTargetIndex = _finalUnitTargetIndex = 0;
    }
}
