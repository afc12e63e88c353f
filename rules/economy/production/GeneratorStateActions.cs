/*
 * Holds the actions that change a room's saved record: adding units, storing reached targets with
 * their rewards, and automating. Each one is injected, given its room by Initialize, run by Apply
 * and emptied by ResetAction. Adding units only works out the old and new target index;
 * GeneratorUnitTargetHitStateAction takes such a pair, stores the new index and grants the rewards
 * in between.
 */
namespace Plovent.Implementation;

/// <summary>Pays for units of a room and adds them.</summary>
public class IncrementGeneratorUnitStateAction : BaseAction, IStateAction
{
    private IGeneratorEntity _generatorEntity = null!;
    private int _value;
    private int _startingUnitTargetIndex;
    private int _finalUnitTargetIndex;
    private ICurrencyService _currencyService = null!;

    public IGeneratorEntity generatorEntity => _generatorEntity;

    /// <summary>How many units were added.</summary>
    public int value => _value;

    public int startingUnitTargetIndex => _startingUnitTargetIndex;
    public int finalUnitTargetIndex => _finalUnitTargetIndex;

    public virtual void Inject(IResolver resolver) => _currencyService = resolver.Resolve<ICurrencyService>();

    public virtual void Initialize(IGeneratorEntity generatorEntity, int value)
    {
        _generatorEntity = generatorEntity;
        _value = value;
    }

    /// <summary>The targets reached are stored by the room itself when it hears of this, together with their rewards.</summary>
    public virtual void Apply()
    {
        // Payment comes first, while the record still has the old unit count, so the cost is asked
        // for the units about to be added.
        PayForIncrement();
        var savedData = _generatorEntity.generatorEntitySavedData;
        // This is the stored index, not one computed from units. With targets at 10, 25 and 50, a
        // room going from 8 to 28 units gives a start of 0 and a final index of 2.
        _startingUnitTargetIndex = savedData.generatorUnitTargetHit;
        savedData.IncrementGeneratorUnit(_value);
        _finalUnitTargetIndex = _generatorEntity.generatorUnitTargetSequence.GetGeneratorUnitTargetIndex(savedData.generatorUnit);
    }

    /// <summary>
    /// Subclasses can replace the payment alone; the cost includes modifiers, as the true argument
    /// asks.
    /// </summary>
    protected virtual void PayForIncrement() => _currencyService.RemoveCurrencyAmount(
        _generatorEntity.generatorBalanceData.generatorUnitCurrencyId, _generatorEntity.GetIncrementGeneratorUnitCost(_value, true), "", "", "", "");

    /// <summary>
    /// Drops the room and the numbers but keeps the injected currency service.
    /// </summary>
    public override void ResetAction()
    {
        _generatorEntity = null!;
        _value = _startingUnitTargetIndex = _finalUnitTargetIndex = 0;
    }
}

/// <summary>Stores the unit targets a room has reached and grants their rewards.</summary>
public class GeneratorUnitTargetHitStateAction : GrantRewardStateAction
{
    private IGeneratorEntity _generatorEntity = null!;
    private int _startingUnitTargetIndex;
    private int _finalUnitTargetIndex;

    /// <summary>
    /// Names the base type too, so the action is dispatched as a reward grant as well as under its
    /// own type.
    /// </summary>
    public GeneratorUnitTargetHitStateAction() => _typesToDispatchAs = [typeof(GeneratorUnitTargetHitStateAction), typeof(GrantRewardStateAction)];

    public IGeneratorEntity generatorEntity => _generatorEntity;
    public int startingUnitTargetIndex => _startingUnitTargetIndex;
    public int finalUnitTargetIndex => _finalUnitTargetIndex;

    public virtual void Initialize(IGeneratorEntity generatorEntity, int startingUnitTargetIndex, int finalUnitTargetIndex)
    {
        // A range that is empty or runs backwards is logged, not thrown, and the values are still
        // taken over.
        if (startingUnitTargetIndex >= finalUnitTargetIndex)
            Logging.PloventLog.LogException(new ArgumentOutOfRangeException(nameof(startingUnitTargetIndex),
                "startingUnitTargetIndex cannot be equal to or greater than finalUnitTargetIndex"));
        _generatorEntity = generatorEntity;
        _startingUnitTargetIndex = startingUnitTargetIndex;
        _finalUnitTargetIndex = finalUnitTargetIndex;
    }

    public override void Apply()
    {
        // The index is stored before the rewards are granted, so whatever reacts to a reward
        // already reads the new one.
        _generatorEntity.generatorEntitySavedData.SetGeneratorUnitTargetHit(_finalUnitTargetIndex);
        // The final index is exclusive: from 0 to 2 grants the rewards of targets 0 and 1.
        // Math.Max keeps a backwards range from asking for a negative array length, which would
        // throw.
        var rewardIds = new string[Math.Max(0, _finalUnitTargetIndex - _startingUnitTargetIndex)];
        for (var i = 0; i < rewardIds.Length; i++)
            rewardIds[i] = _generatorEntity.generatorUnitTargetSequence.GetGeneratorUnitTarget(_startingUnitTargetIndex + i)?.rewardId ?? "";
        GrantRewards(rewardIds, _randomService.GetRandomSeed(), "", "generatorBreakpoint", _generatorEntity.instanceId, "");
    }

    public override void ResetAction()
    {
        base.ResetAction();
        _generatorEntity = null!;
        _startingUnitTargetIndex = _finalUnitTargetIndex = 0;
    }
}

/// <summary>Pays for a room that collects by itself from now on.</summary>
public class AutomateGeneratorStateAction : BaseAction, IStateAction
{
    private ICurrencyService _currencyService = null!;
    private IGeneratorEntity _generatorEntity = null!;

    public IGeneratorEntity generatorEntity => _generatorEntity;

    public virtual void Inject(IResolver resolver) => _currencyService = resolver.Resolve<ICurrencyService>();

    public virtual void Initialize(IGeneratorEntity generatorEntity) => _generatorEntity = generatorEntity;

    public virtual void Apply()
    {
        // The price comes from the entity but the currency from its balance data. The room is
        // marked as automated only after this call returns, so an exception here leaves it
        // unmarked.
        _currencyService.RemoveCurrencyAmount(
            _generatorEntity.generatorBalanceData.automateCurrencyId, _generatorEntity.costToAutomate, "", "automateGenerator", _generatorEntity.instanceId, "");
        _generatorEntity.generatorEntitySavedData.Automate();
    }

    public override void ResetAction() => _generatorEntity = null!;
}
