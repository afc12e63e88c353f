/*
 * Runs the production life of one purchasable earner as a state machine with cached figures.
 * Inject resolves data and states, Initialize fills the caches and enters the first state, and
 * ChangeState moves on from there. Modifier actions lead to RefreshPayout and RefreshSpeed, which
 * recompute, compare with the cached figure and announce a difference. Payout and speed are tied
 * together: a duration below the minimum is held at the minimum, and the lost cycles are paid
 * through a multiplier inside the payout. Subclasses supply the formulas, the purchase, the
 * collecting and the concrete actions.
 */
namespace Plovent.Implementation;

/// <summary>
/// What collectors and rooms share: the production states, and payout and cycle length with their modifiers, kept until
/// something changes them. It never changes the state of the game itself; state actions do.
/// </summary>
public abstract class BaseCollectorEntity(string instanceId, string staticDataId) : IBaseCollectorEntity
{
    protected IBaseCollectorEntityData _baseCollectorEntityData = null!;
    protected IBaseCollectorEntitySavedData _baseCollectorEntitySavedData = null!;
    protected IBaseCollectorData _baseCollectorData = null!;
    protected IBaseCollectorBalanceData _baseCollectorBalanceData = null!;
    protected IGeneratorState? _generatorState;
    protected IPayoutEntity _payoutEntity = null!;
    protected IActionService _actionService = null!;
    protected ICurrencyService _currencyService = null!;
    protected IModifierService _modifierService = null!;

    private readonly string _instanceId = instanceId;
    private readonly string _staticDataId = staticDataId;
    private readonly Dictionary<Type, IGeneratorState> _generatorStates = [];
    /// <summary>
    /// Whole milliseconds, never below MinimumDuration once RefreshSpeed has run; 0 before that.
    /// </summary>
    private long _durationCache;
    /// <summary>
    /// Includes both the modifiers and the collect multiplier, so nobody may multiply by
    /// CollectMultiplier again.
    /// </summary>
    private double _payoutAmountCache;
    private long _collectMultiplier = 1;

    public string instanceId => _instanceId;
    public string staticDataId => _staticDataId;
    public IBaseCollectorEntityData baseCollectorEntityData => _baseCollectorEntityData;
    public IBaseCollectorData baseCollectorData => _baseCollectorData;
    public IBaseCollectorBalanceData baseCollectorBalanceData => _baseCollectorBalanceData;
    public IBaseCollectorEntitySavedData baseCollectorEntitySavedData => _baseCollectorEntitySavedData;
    public IModifiableData modifiableData => _baseCollectorData;
    public IGeneratorState? generatorState => _generatorState;
    public string generatorStateType => _generatorState?.generatorStateType ?? "Null";
    public long duration => _durationCache;
    public double payoutAmount => _payoutAmountCache;
    public IPayoutEntity payoutEntity => _payoutEntity;
    public double costToBuy => _baseCollectorBalanceData.costToBuy;

    /// <summary>How many cycles a cycle of the shortest length stands for, when modifiers ask for an even shorter one.</summary>
    public long CollectMultiplier => _collectMultiplier;

    public virtual long MinimumDuration => BaseCollectorBalanceData.MIN_DURATION;

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _currencyService = resolver.Resolve<ICurrencyService>();
        _modifierService = resolver.Resolve<IModifierService>();
        // Static data is found by staticDataId and saved data by instanceId. The next lookups
        // depend on these: the entity data names the data and balance data, and the balance data
        // names the payout entity.
        _baseCollectorEntityData = resolver.Resolve<IBaseCollectorEntityData>(staticDataId);
        _baseCollectorEntitySavedData = resolver.Resolve<IBaseCollectorEntitySavedData>(instanceId);
        _baseCollectorData = resolver.Resolve<IBaseCollectorData>(_baseCollectorEntityData.dataId);
        _baseCollectorBalanceData = resolver.Resolve<IBaseCollectorBalanceData>(_baseCollectorEntityData.balanceDataId);
        _payoutEntity = resolver.Resolve<IPayoutEntity>(_baseCollectorBalanceData.payoutEntityId);
        AddState(resolver.Resolve<IWaitToBuyState>());
        AddState(resolver.Resolve<IProduceState>());
        AddState(resolver.Resolve<IWaitToCollectState>());
    }

    public virtual void Initialize()
    {
        _actionService.Subscribe<ModifierAction>(OnModifierAction);
        // The caches have to be filled before a state is entered, because a state may read the
        // duration in Enter, as AutoCollectState does for its timer.
        RefreshCache();
        InitGeneratorState();
    }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _actionService.Unsubscribe<ModifierAction>(OnModifierAction);
        // The state is left while data and services are still set, since its Exit may need them.
        // Null tells it that no state follows.
        _generatorState?.Exit(null);
        _generatorState = null;
        _generatorStates.Clear();
        _baseCollectorEntityData = null!;
        _baseCollectorEntitySavedData = null!;
        _baseCollectorData = null!;
        _baseCollectorBalanceData = null!;
        _collectMultiplier = 1;
        _actionService = null!;
        _currencyService = null!;
        _modifierService = null!;
    }

    /// <summary>
    /// Needs a state that allows buying, the required cards and the money. The last two also fail
    /// once the entity is bought.
    /// </summary>
    public virtual bool CanBuy() => _generatorState is { canBuy: true } && MeetsBuyUnlockRequirements() && MeetsBuyCosts();

    public virtual bool MeetsBuyCosts() =>
        !IsBought() && _currencyService.CanPay(_baseCollectorBalanceData.buyCurrencyId, costToBuy);

    public virtual bool MeetsBuyUnlockRequirements() =>
        !IsBought() && MeetsRequirements(_baseCollectorBalanceData.upgradeableCurrencyBuyRequirements);

    /// <summary>
    /// Read from the saved data, not from the state, so InitGeneratorState can use it before any
    /// state exists.
    /// </summary>
    public virtual bool IsBought() => _baseCollectorEntitySavedData.isPurchased;

    /// <summary>
    /// The state decides; AutoCollectState, for example, allows it only while its own timer is
    /// collecting.
    /// </summary>
    public virtual bool CanCollect() => _generatorState is { canCollect: true };

    public abstract void Buy();

    public abstract void Collect(long count);

    /// <summary>Entering a state may change it again: a cycle that ran out meanwhile ends at once.</summary>
    public virtual void ChangeState<TState>() where TState : class, IGeneratorState
    {
        if (!_generatorStates.TryGetValue(typeof(TState), out var nextState))
        {
            PloventLog.LogError($"The IGeneratorState with type {typeof(TState)} cannot be found in the IGeneratorEntity. ChangeState has been aborted.");
            return;
        }
        var previousState = _generatorState;
        // Asking for the current state does nothing: no Exit, no Enter and no action, so a running
        // cycle is not disturbed.
        if (nextState == previousState)
            return;
        previousState?.Exit(nextState);
        // Set before Enter, because Enter may call ChangeState again and that call must see this
        // state as the one to leave.
        _generatorState = nextState;
        nextState.Enter(this, previousState);
        // If Enter changed the state again, the inner change has already been announced, so the
        // actions arrive in reverse order. Listeners should read generatorState for the current
        // state and not infer it from the sequence.
        SendStateChangedAction(previousState);
    }

    /// <summary>
    /// Computes afresh without touching the caches, so it also serves for previews with some
    /// modifiers excluded. The multiplier comes from the duration under the same conditions. With a
    /// minimum of 100 ms, a payout of 50 and a duration of 25 ms, the result is 50 * 4 = 200.
    /// Exclusions have no effect when applyModifiers is false.
    /// </summary>
    public virtual double GetPayoutAmount(bool applyModifiers, IModifier[]? excludedModifiers = null)
    {
        var payout = GetUnmodifiedPayout();
        if (applyModifiers)
            GetModifiedPayout(ref payout, excludedModifiers);
        return payout * GetCollectMultiplier(GetExactDuration(applyModifiers, excludedModifiers));
    }

    public virtual long GetDuration(bool applyModifiers, IModifier[]? excludedModifiers = null) =>
        ToWholeMilliseconds(GetExactDuration(applyModifiers, excludedModifiers));

    /// <summary>
    /// One modifier may affect both. RefreshPayout works out the exact duration itself, so its
    /// result already holds the new multiplier even though the speed is refreshed after it.
    /// </summary>
    protected virtual void OnModifierAction(ModifierAction action)
    {
        if (ModifierAffectsPay(action.modifier))
            RefreshPayout();
        if (ModifierAffectsSpeed(action.modifier))
            RefreshSpeed();
    }

    protected virtual void RefreshCache()
    {
        RefreshPayout();
        RefreshSpeed();
    }

    /// <summary>
    /// Announces only a real difference in the cached amount. An unchanged amount above 0 is
    /// logged, an unchanged 0 passes silently.
    /// </summary>
    protected virtual void RefreshPayout()
    {
        var previousPayout = _payoutAmountCache;
        _payoutAmountCache = GetPayoutAmount(true);
        if (_payoutAmountCache != previousPayout)
            SendPayoutChangedAction(previousPayout);
        else if (_payoutAmountCache > 0)
            PloventLog.Log($"GeneratorEntity with instance id {instanceId} and staticDataId {staticDataId}'s payout is modified. However, the cached value didn't change.");
    }

    /// <summary>The payout is settled before the timer is told: a shorter cycle may be over at once.</summary>
    protected virtual void RefreshSpeed()
    {
        var previousDuration = _durationCache;
        var previousMultiplier = _collectMultiplier;
        var exactDuration = GetExactDuration(true);
        _durationCache = ToWholeMilliseconds(exactDuration);
        _collectMultiplier = GetCollectMultiplier(exactDuration);
        // The multiplier is part of the payout, so the payout may change while the duration does
        // not. With a minimum of 100 ms, going from 50 ms to 25 ms keeps the cached duration at
        // 100 but raises the multiplier from 2 to 4: the payout doubles and no speed action is
        // sent.
        if (_collectMultiplier != previousMultiplier)
            RefreshPayout();
        // No state exists yet during Initialize; the first one reads the finished cache when it is
        // entered.
        _generatorState?.RefreshTimer();
        if (_durationCache != previousDuration)
            SendSpeedChangedAction(previousDuration);
        else if (previousDuration >= 1)
            PloventLog.Log($"{GetType().Name} with instance id {instanceId} and staticDataId {staticDataId}'s speed is modified. However, the cached value didn't change.");
    }

    protected virtual void InitGeneratorState()
    {
        if (IsBought())
            EnterFirstState<IProduceState>();
        else
            EnterFirstState<IWaitToBuyState>();
    }

    /// <summary>
    /// Unlike ChangeState it sends no action and passes null as the previous state.
    /// AutoCollectState then starts no new cycle but goes on with the saved one. A state that was
    /// not added throws here instead of being logged.
    /// </summary>
    protected void EnterFirstState<TState>() where TState : class, IGeneratorState
    {
        _generatorState = _generatorStates[typeof(TState)];
        _generatorState.Enter(this, null);
    }

    /// <summary>A state is found by its kind and by its class.</summary>
    protected void AddState<TState>(TState state) where TState : class, IGeneratorState
    {
        // Two keys for one object let ChangeState accept either the interface or the class. Adding
        // another state under the same type replaces the earlier one.
        _generatorStates[typeof(TState)] = state;
        _generatorStates[state.GetType()] = state;
    }

    /// <summary>
    /// All requirements must hold, so an empty list passes. A card that is missing, not obtained or
    /// below its level fails: level 2 does not meet a requirement of 3.
    /// </summary>
    protected bool MeetsRequirements(UpgradeableCurrencyRequirement[] requirements)
    {
        foreach (var requirement in requirements)
            if (_currencyService.GetCurrency<IUpgradeableCurrency>(requirement.upgradeableCurrencyId) is not { obtained: true } card
                || card.level < requirement.upgradeableCurrencyLevel)
                return false;
        return true;
    }

    /// <summary>
    /// Matches by id among the modifiers cached for this entity under the given formula.
    /// </summary>
    protected virtual bool ModifierAffectsCategoryType<TFormula>(IModifier modifier) where TFormula : class, IModifierFormula =>
        _modifierService.IsAffectedBy<TFormula>(this, modifier.modifierId);

    protected abstract double GetUnmodifiedPayout();
    /// <summary>
    /// The modified methods change the number in place; leaving it alone means that no modifier
    /// applies.
    /// </summary>
    protected abstract void GetModifiedPayout(ref double payout, IModifier[]? excludedModifiers);
    protected abstract void GetModifiedSpeed(ref double duration, IModifier[]? excludedModifiers);
    protected abstract bool ModifierAffectsPay(IModifier modifier);
    protected abstract bool ModifierAffectsSpeed(IModifier modifier);
    protected abstract void SendStateChangedAction(IGeneratorState? previousState);
    protected abstract void SendPayoutChangedAction(double previousPayout);
    protected abstract void SendSpeedChangedAction(double previousDuration);

    protected void SendStateChanged<TAction>(IGeneratorState? previousState) where TAction : BaseCollectorStateChangedAction
    {
        var action = _actionService.Get<TAction>();
        action.baseCollectorEntity = this;
        action.previousState = previousState;
        _actionService.Dispatch(action, this);
    }

    protected void SendPayoutChanged<TAction>(double previousPayout) where TAction : BaseCollectorPayoutChangedAction
    {
        var action = _actionService.Get<TAction>();
        action.baseCollectorEntity = this;
        action.previousPayout = previousPayout;
        // Taken from the cache, so the cache has to hold the new amount before this is called.
        action.currentPayout = payoutAmount;
        _actionService.Dispatch(action, this);
    }

    protected void SendSpeedChanged<TAction>(double previousDuration) where TAction : BaseCollectorSpeedChangedAction
    {
        var action = _actionService.Get<TAction>();
        action.baseCollectorEntity = this;
        // Both speed fields carry durations in milliseconds, so a smaller number means a faster
        // cycle.
        action.previousSpeed = previousDuration;
        action.currentSpeed = duration;
        _actionService.Dispatch(action, this);
    }

    /// <summary>
    /// Neither rounded nor raised to the minimum, because the multiplier needs to know how far
    /// below the minimum the duration lies.
    /// </summary>
    private double GetExactDuration(bool applyModifiers, IModifier[]? excludedModifiers = null)
    {
        double exactDuration = _baseCollectorBalanceData.baseDuration;
        if (applyModifiers)
            GetModifiedSpeed(ref exactDuration, excludedModifiers);
        return exactDuration;
    }

    /// <summary>
    /// Counts the whole cycles that fit into the minimum and drops the rest: 100 ms over 30 ms
    /// gives 3. A duration at or above the minimum, or not a number, gives 1; zero or less gives
    /// the largest long.
    /// </summary>
    private long GetCollectMultiplier(double exactDuration) =>
        exactDuration >= MinimumDuration || double.IsNaN(exactDuration) ? 1
        : exactDuration > 0 ? Math.Max(1, (long)(MinimumDuration / exactDuration))
        : long.MaxValue;

    /// <summary>
    /// Too short a duration becomes the minimum, with an extra error for zero or less. Otherwise it
    /// is rounded, halves to the even number: 1000.5 gives 1000 and 1001.5 gives 1002.
    /// </summary>
    private long ToWholeMilliseconds(double exactDuration)
    {
        if (exactDuration < MinimumDuration)
        {
            if (exactDuration <= 0)
                PloventLog.LogError($"<b>_collectMultiplier: {_collectMultiplier}</b> is outside the range of the type <b>{nameof(Int64)}</b> for <b>{GetType().Name}: {_baseCollectorData.id}</b>. Setting value to <b>MaxValue : {long.MaxValue}</b> instead.");
            PloventLog.Log($"Generator (id: {instanceId}) has a duration <b>speed: {exactDuration}</b> less than the <b>MIN_DURATION: {MinimumDuration}</b>. Returning value of <b>MIN_DURATION: {MinimumDuration}</b>");
            return MinimumDuration;
        }
        var rounded = Math.Round(exactDuration);
        // Compared before the cast, since a double beyond the range of long cannot be converted
        // reliably. NaN fails the comparison too and ends as the largest long.
        if (rounded < long.MaxValue)
            return (long)rounded;
        PloventLog.LogError($"Returning value <b>speed: {exactDuration}</b> is outside the range of the type <b>{nameof(Int64)}</b> for <b>{GetType().Name}: {_baseCollectorBalanceData.id}</b>. Returning <b>MaxValue : {long.MaxValue}</b> instead.");
        return long.MaxValue;
    }
}
