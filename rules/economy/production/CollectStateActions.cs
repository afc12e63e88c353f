namespace Plovent.Implementation;

/// <summary>Hands over what finished cycles have earned and starts the next one.</summary>
public class CollectFromBaseCollectorStateAction : GrantPayoutsStateAction
{
    protected IBaseCollectorEntity _baseCollectorEntity = null!;
    protected long _count;
    protected ITimerService _timerService = null!;

    public IBaseCollectorEntity baseCollectorEntity => _baseCollectorEntity;

    /// <summary>How many cycles are paid at once.</summary>
    public long count => _count;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _timerService = resolver.Resolve<ITimerService>();
    }

    public virtual void Initialize(IBaseCollectorEntity baseCollectorEntity, long count)
    {
        if (count == 0)
            PloventLog.LogError($"Attempted to collect from IBaseCollectorEntity <b>{baseCollectorEntity.baseCollectorEntityData.id}</b> zero times");
        // Only a prize draws anything, and rooms collect too often to start a series each time.
        if (baseCollectorEntity.payoutEntity is IReward)
            _randomService.InitializeRandom(_randomService.currentSeed);
        _baseCollectorEntity = baseCollectorEntity;
        _count = count;
    }

    /// <summary>The next cycle starts before anything is paid: whatever the payment sets off finds these cycles settled.</summary>
    public override void Apply()
    {
        _payoutResults = CalculatePayout();
        SetProductionTime();
        GrantPayouts(_payoutResults, "", "collector", _baseCollectorEntity.instanceId, "");
    }

    protected virtual CurrencyAmount[] CalculatePayout()
    {
        var payouts = _baseCollectorEntity.payoutEntity.CalculatePayouts();
        for (var i = 0; i < payouts.Length; i++)
            payouts[i].currencyAmount = _baseCollectorEntity.payoutAmount * _count * payouts[i].currencyAmount;
        return payouts;
    }

    protected virtual void SetProductionTime() =>
        _baseCollectorEntity.baseCollectorEntitySavedData.BeginProduction(CalculateGeneratorProductionTimestamp());

    protected virtual long CalculateGeneratorProductionTimestamp() => _timerService.gameTimestamp;

    public override void ResetAction()
    {
        base.ResetAction();
        _baseCollectorEntity = null!;
        _count = 0;
    }
}

public class CollectFromCollectorStateAction : CollectFromBaseCollectorStateAction
{
    public CollectFromCollectorStateAction() =>
        _typesToDispatchAs = [typeof(CollectFromCollectorStateAction), typeof(CollectFromBaseCollectorStateAction)];
}

/// <summary>Pays out what a room has made and starts its next cycle.</summary>
public class CollectFromGeneratorStateAction : CollectFromBaseCollectorStateAction
{
    public CollectFromGeneratorStateAction() =>
        _typesToDispatchAs = [typeof(CollectFromGeneratorStateAction), typeof(CollectFromBaseCollectorStateAction)];

    public IGeneratorEntity generatorEntity => (IGeneratorEntity)_baseCollectorEntity;

    /// <summary>A room that collects by itself keeps the rhythm of its timer: the part of the next cycle that has passed stays.</summary>
    protected override long CalculateGeneratorProductionTimestamp()
    {
        var now = base.CalculateGeneratorProductionTimestamp();
        return generatorEntity.IsAutomated() && generatorEntity.generatorState is AutoCollectState autoCollect
            ? now - (now - generatorEntity.baseCollectorEntitySavedData.timeStarted) % autoCollect.collectDuration
            : now;
    }
}
