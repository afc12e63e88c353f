namespace Plovent.Framework;

/// <summary>Something that is bought once, works in cycles and pays when it is collected from.</summary>
public interface IBaseCollectorEntity : IEntity, IModifiable
{
    IBaseCollectorEntityData baseCollectorEntityData { get; }
    IBaseCollectorData baseCollectorData { get; }
    IBaseCollectorBalanceData baseCollectorBalanceData { get; }
    IBaseCollectorEntitySavedData baseCollectorEntitySavedData { get; }

    /// <summary>None before initialization.</summary>
    IGeneratorState? generatorState { get; }

    /// <summary>Length of one cycle in milliseconds, modifiers included.</summary>
    long duration { get; }

    /// <summary>What one cycle pays, modifiers included.</summary>
    double payoutAmount { get; }

    /// <summary>Name of the current production state; "Null" without one.</summary>
    string generatorStateType { get; }

    IPayoutEntity payoutEntity { get; }
    double costToBuy { get; }

    bool CanBuy();
    void Buy();
    bool IsBought();
    bool CanCollect();
    void Collect(long count);
    void ChangeState<TState>() where TState : class, IGeneratorState;
    double GetPayoutAmount(bool applyModifiers, IModifier[]? excludedModifiers = null);
    long GetDuration(bool applyModifiers, IModifier[]? excludedModifiers = null);
}

public interface IBaseCollectorEntityData : IEntityData, ISavedDataProvider
{
    string dataId { get; }
    string balanceDataId { get; }
}

public interface IBaseCollectorData : IStaticData, IModifiableData
{
    /// <summary>The cards tied to the collector, its own card first.</summary>
    string[] associatedUpgradeableCurrencyIds { get; }
}

public interface IBaseCollectorBalanceData : IStaticData
{
    double costToBuy { get; }
    string buyCurrencyId { get; }
    UpgradeableCurrencyRequirement[] upgradeableCurrencyBuyRequirements { get; }
    double basePayoutAmount { get; }

    /// <summary>Length of one cycle in milliseconds, before modifiers.</summary>
    long baseDuration { get; }

    string payoutEntityId { get; }
}

public interface IBaseCollectorEntitySavedData : ISavedData
{
    bool isPurchased { get; }

    /// <summary>Game time at which the running cycle started, in milliseconds.</summary>
    long timeStarted { get; }

    void Buy();
    void BeginProduction(long timestamp);
}

/// <summary>A collector that is emptied by hand.</summary>
public interface ICollectorEntity : IBaseCollectorEntity
{
    ICollectorBalanceData collectorBalanceData { get; }
    ICollectorData collectorData { get; }
}

public interface ICollectorEntityData : IBaseCollectorEntityData;

public interface ICollectorData : IBaseCollectorData;

public interface ICollectorBalanceData : IBaseCollectorBalanceData
{
    /// <summary>A newly bought collector can be emptied at once.</summary>
    bool canCollectOnBuy { get; }
}

/// <summary>A room: its payout grows with the units bought for it, unit targets make it stronger, and it can learn to collect by itself.</summary>
public interface IGeneratorEntity : IBaseCollectorEntity, IModifier
{
    IGeneratorUnitTargetSequence generatorUnitTargetSequence { get; }
    IGeneratorEntityData generatorEntityData { get; }
    IGeneratorData generatorData { get; }
    IGeneratorBalanceData generatorBalanceData { get; }
    IGeneratorEntitySavedData generatorEntitySavedData { get; }
    double payoutAmountPerMillisecond { get; }
    double costToAutomate { get; }

    bool CanAutomate();
    bool IsAutomated();
    bool MeetsAutomationUnlockRequirements();
    void Automate();
    bool CanIncrementGeneratorUnit(int value);
    void IncrementGeneratorUnit(int value);
    int GetAffordableUnitsToNextTarget(bool applyModifiers, IModifier[]? excludedModifiers = null);

    /// <summary>How many units in a row the balance covers, at most <paramref name="maxCap"/>; -1 means no cap.</summary>
    int GetMaxAffordableUnits(bool applyModifiers, int maxCap, IModifier[]? excludedModifiers = null);

    double GetIncrementGeneratorUnitCost(int unitsToIncrease, bool applyModifiers, IModifier[]? excludedModifiers = null);
}

public interface IGeneratorEntityData : IBaseCollectorEntityData
{
    string unitTargetSequenceId { get; }
}

public interface IGeneratorData : IBaseCollectorData;

public interface IGeneratorBalanceData : IBaseCollectorBalanceData, IModifierDataCollection
{
    double costToAutomate { get; }
    string automateCurrencyId { get; }
    UpgradeableCurrencyRequirement[] upgradeableCurrencyAutomationRequirements { get; }
    double baseGeneratorUnitCost { get; }
    string generatorUnitCurrencyId { get; }
    double rampingCoefficient { get; }
}

public interface IGeneratorEntitySavedData : IBaseCollectorEntitySavedData
{
    int generatorUnit { get; }
    bool isAutomated { get; }

    /// <summary>How many unit targets are reached, which is also the index of the next one.</summary>
    int generatorUnitTargetHit { get; }

    void IncrementGeneratorUnit(int value);
    void SetGeneratorUnitTargetHit(int index);
    void Automate();

    /// <summary>Forgets the room for good, when its stage is left.</summary>
    void Ascend();
}

/// <summary>Says what the player may do with a collector and how far its cycle has got.</summary>
public interface IGeneratorState
{
    string generatorStateType { get; }
    bool canBuy { get; }
    bool canIncrementGeneratorUnit { get; }
    bool canCollect { get; }
    bool canAutomate { get; }

    /// <summary>Share of the running cycle, from 0 to 1.</summary>
    float progress { get; }

    void Enter(IBaseCollectorEntity entity, IGeneratorState? previousState);
    void Exit(IGeneratorState? nextState);
    void RefreshTimer();
}

public interface IWaitToBuyState : IGeneratorState;

public interface IProduceState : IGeneratorState;

public interface IWaitToCollectState : IGeneratorState;

public interface IAutoCollectState : IGeneratorState;

/// <summary>The unit counts at which a room grants a reward and grows stronger, in order.</summary>
public interface IGeneratorUnitTargetSequence : IEntity
{
    IGeneratorUnitTargetData[] generatorUnitTargets { get; }

    IGeneratorUnitTargetData? GetGeneratorUnitTarget(int targetIndex);

    /// <summary>How many targets this many units have reached.</summary>
    int GetGeneratorUnitTargetIndex(int units);

    /// <summary>Share of the way from the last target to the next, from 0 to 1.</summary>
    float GetProgression(int units);
}

public interface IGeneratorUnitTargetSequenceData : IEntityData
{
    string[] generatorUnitTargetIds { get; }
}

public interface IGeneratorUnitTargetData : IStaticData
{
    int generatorUnitAmount { get; }
    string rewardId { get; }
}
