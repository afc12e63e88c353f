/*
 * Runs one collector from purchase through repeated cycles of producing and being collected. The
 * base class drives the states and the cached numbers, while this class supplies what is
 * particular to collectors: their data, modifier formulas and action types. Buy and Collect take
 * the same path: test whether the step is allowed, dispatch a state action that carries it out,
 * then change state. Inject has to run before Initialize, and after Cleanup the data references
 * are null.
 */
namespace Plovent.Implementation;

/// <summary>A collector that is emptied by hand.</summary>
public class CollectorEntity(string instanceId, string staticDataId) : BaseCollectorEntity(instanceId, staticDataId), ICollectorEntity
{
    private ICollectorEntityData _collectorEntityData = null!;
    private ICollectorBalanceData _collectorBalanceData = null!;
    private ICollectorData _collectorData = null!;

    public ICollectorEntityData collectorEntityData => _collectorEntityData;
    public ICollectorBalanceData collectorBalanceData => _collectorBalanceData;
    public ICollectorData collectorData => _collectorData;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        // The entity data has to come first, because it holds the ids by which the other two are
        // resolved.
        _collectorEntityData = resolver.Resolve<ICollectorEntityData>(staticDataId);
        _collectorBalanceData = resolver.Resolve<ICollectorBalanceData>(_collectorEntityData.balanceDataId);
        _collectorData = resolver.Resolve<ICollectorData>(_collectorEntityData.dataId);
    }

    public override void Initialize()
    {
        base.Initialize();
        // Sent after the base has initialised, so listeners don't meet a half-prepared collector.
        var action = _actionService.Get<CollectorInitializedAction>();
        action.baseCollectorEntity = this;
        _actionService.Dispatch(action, this);
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _collectorEntityData = null!;
        _collectorBalanceData = null!;
        _collectorData = null!;
        base.Cleanup(entityLoaderService);
    }

    public override void Buy()
    {
        if (!CanBuy())
            return;
        var action = _actionService.Get<BuyCollectorStateAction>();
        action.Initialize(this);
        _actionService.Dispatch(action, this);
        // The cached numbers are renewed after the purchase and before the next state is entered,
        // so that state starts from current values.
        RefreshCache();
        if (_collectorBalanceData.canCollectOnBuy)
            ChangeState<IWaitToCollectState>();
        else
            ChangeState<IProduceState>();
    }

    public override void Collect(long count)
    {
        // A call at the wrong time does nothing. Otherwise the action pays count cycles and
        // records the new start time, and only then does the collector go back to producing.
        if (!CanCollect())
            return;
        var action = _actionService.Get<CollectFromCollectorStateAction>();
        action.Initialize(this, count);
        _actionService.Dispatch(action, this);
        ChangeState<IProduceState>();
    }

    protected override double GetUnmodifiedPayout() => _baseCollectorBalanceData.basePayoutAmount;

    protected override void GetModifiedPayout(ref double payout, IModifier[]? excludedModifiers) =>
        _modifierService.ApplyModifiers<CollectorPayoutModifierFormula>(this, ref payout, excludedModifiers);

    /// <summary>
    /// The value passed by ref is a cycle length, so a modifier that makes the collector faster has
    /// to lower it.
    /// </summary>
    protected override void GetModifiedSpeed(ref double duration, IModifier[]? excludedModifiers) =>
        _modifierService.ApplyModifiers<CollectorSpeedModifierFormula>(this, ref duration, excludedModifiers);

    protected override bool ModifierAffectsPay(IModifier modifier) => ModifierAffectsCategoryType<CollectorPayoutModifierFormula>(modifier);

    protected override bool ModifierAffectsSpeed(IModifier modifier) => ModifierAffectsCategoryType<CollectorSpeedModifierFormula>(modifier);

    protected override void SendStateChangedAction(IGeneratorState? previousState) => SendStateChanged<CollectorStateChangedAction>(previousState);

    protected override void SendPayoutChangedAction(double previousPayout) => SendPayoutChanged<CollectorPayoutChangedAction>(previousPayout);

    protected override void SendSpeedChangedAction(double previousDuration) => SendSpeedChanged<CollectorSpeedChangedAction>(previousDuration);
}
