/*
 * Runs one room: buying it, adding units, automating it and collecting from it. Each of these
 * tests its conditions, then dispatches a state action that makes the change; buying, automating
 * and collecting also switch the state. Added units come back through a subscription to
 * IncrementGeneratorUnitStateAction, and GeneratorUnitChanged then handles targets passed and
 * renews the payout. The room is itself a modifier, whose strength follows the saved count of
 * targets reached. Inject must precede Initialize, and Cleanup undoes the subscription and the
 * loading done by the two.
 */
namespace Plovent.Implementation;

/// <summary>A room: pays more with every unit, modifies itself and others with every unit target, and can collect by itself.</summary>
public partial class GeneratorEntity(string instanceId, string staticDataId) : BaseCollectorEntity(instanceId, staticDataId), IGeneratorEntity
{
    private IGeneratorUnitTargetSequence _generatorUnitTargetSequence = null!;
    private IGeneratorEntityData _generatorEntityData = null!;
    private IGeneratorEntitySavedData _generatorEntitySavedData = null!;
    private IGeneratorBalanceData _generatorBalanceData = null!;
    private IGeneratorData _generatorData = null!;

    public IGeneratorUnitTargetSequence generatorUnitTargetSequence => _generatorUnitTargetSequence;
    public IGeneratorEntityData generatorEntityData => _generatorEntityData;
    public IGeneratorData generatorData => _generatorData;
    public IGeneratorBalanceData generatorBalanceData => _generatorBalanceData;
    public IGeneratorEntitySavedData generatorEntitySavedData => _generatorEntitySavedData;
    /// <summary>
    /// Uses the payout and cycle length of the entity, not the raw numbers of the balance.
    /// </summary>
    public double payoutAmountPerMillisecond => payoutAmount / duration;
    public double costToAutomate => _generatorBalanceData.costToAutomate;

    public string modifierId => _generatorEntityData.id;
    /// <summary>
    /// A room that has reached no target modifies nothing. From the first target on, the same saved
    /// count serves as the index of its modifier data.
    /// </summary>
    public bool canBeApplied => _generatorEntitySavedData.generatorUnitTargetHit > 0;
    public int modifierDataIndex => _generatorEntitySavedData.generatorUnitTargetHit;
    public IModifierDataCollection modifierDataCollection => _generatorBalanceData;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _generatorEntityData = resolver.Resolve<IGeneratorEntityData>(staticDataId);
        // Resolved by instanceId, because progress belongs to this one room, while the static data
        // is found by staticDataId.
        _generatorEntitySavedData = resolver.Resolve<IGeneratorEntitySavedData>(instanceId);
        _generatorBalanceData = resolver.Resolve<IGeneratorBalanceData>(_generatorEntityData.balanceDataId);
        _generatorData = resolver.Resolve<IGeneratorData>(_generatorEntityData.dataId);
        // Loaded here and so owned by this room, which has to unload it in Cleanup.
        _generatorUnitTargetSequence = resolver.Resolve<IEntityLoaderService>()
            .LoadEntity<IGeneratorUnitTargetSequence, IGeneratorUnitTargetSequenceData>(_generatorEntityData.unitTargetSequenceId);
        // Adds the state that only rooms use; Collect, Automate and InitGeneratorState switch to
        // it.
        AddState(resolver.Resolve<IAutoCollectState>());
    }

    public override void Initialize()
    {
        // Comes first so that the base initialises with a target count that fits the units owned.
        // If targets were missed, their actions are dispatched and the payout is refreshed before
        // the base has initialised and before the subscription below exists.
        MatchUnitTargets();
        base.Initialize();
        // The handler doesn't check which room an action concerns. It relies on this room being
        // named both here and in the dispatch of IncrementGeneratorUnit; Cleanup has to
        // unsubscribe with the same pair.
        _actionService.Subscribe<IncrementGeneratorUnitStateAction>(HandleGeneratorUnitIncremented, this);
        var action = _actionService.Get<GeneratorInitializedAction>();
        action.baseCollectorEntity = this;
        _actionService.Dispatch(action, this);
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        // Unsubscribing and unloading come first, while the references are still set. The fields
        // are cleared only after the base has cleaned up, so overrides that read them still work
        // until then.
        _actionService.Unsubscribe<IncrementGeneratorUnitStateAction>(HandleGeneratorUnitIncremented, this);
        entityLoaderService.UnloadEntity(_generatorUnitTargetSequence);
        base.Cleanup(entityLoaderService);
        _generatorUnitTargetSequence = null!;
        _generatorEntityData = null!;
        _generatorEntitySavedData = null!;
        _generatorBalanceData = null!;
        _generatorData = null!;
    }

    public override void Buy()
    {
        if (!CanBuy())
            return;
        // Remembered before the purchase, because the action may move the saved target count and
        // the comparison below needs the old value.
        var startingUnitTargetIndex = _generatorEntitySavedData.generatorUnitTargetHit;
        var action = _actionService.Get<BuyGeneratorStateAction>();
        action.Initialize(this);
        _actionService.Dispatch(action, this);
        // Called directly, since the subscription listens only for unit increments. The cache is
        // refreshed afterwards, before production starts.
        GeneratorUnitChanged(_generatorEntitySavedData.generatorUnitTargetHit, startingUnitTargetIndex);
        RefreshCache();
        ChangeState<IProduceState>();
    }

    public override void Collect(long count)
    {
        if (!CanCollect())
            return;
        var action = _actionService.Get<CollectFromGeneratorStateAction>();
        action.Initialize(this, count);
        _actionService.Dispatch(action, this);
        // The saved flag decides, not the current state: an automated room goes on collecting by
        // itself, any other waits for the next call after its cycle.
        if (IsAutomated())
            ChangeState<IAutoCollectState>();
        else
            ChangeState<IProduceState>();
    }

    /// <summary>
    /// Without a current state the pattern fails and the answer is false. The state is tested
    /// first, so requirements and costs are looked at only when it allows automation.
    /// </summary>
    public bool CanAutomate() => _generatorState is { canAutomate: true } && MeetsAutomationUnlockRequirements() && MeetsAutomationCosts();

    public bool IsAutomated() => _generatorEntitySavedData.isAutomated;

    public bool MeetsAutomationUnlockRequirements() =>
        !IsAutomated() && MeetsRequirements(_generatorBalanceData.upgradeableCurrencyAutomationRequirements);

    public void Automate()
    {
        if (!CanAutomate())
            return;
        var action = _actionService.Get<AutomateGeneratorStateAction>();
        action.Initialize(this);
        _actionService.Dispatch(action, this);
        // Pays a cycle that is ready at the moment of automation; if none can be collected, the
        // call does nothing.
        Collect(1);
        // Needed even so, because Collect returns early for a room in the middle of a cycle and
        // would leave it in its old state.
        ChangeState<IAutoCollectState>();
    }

    public bool CanIncrementGeneratorUnit(int value)
    {
        // Tested here as well, because the price calculation would otherwise log an exception for
        // such a value.
        if (value < 1)
        {
            PloventLog.LogWarning(new InvalidGeneratorUnitException("Cannot increment generatorUnit by invalid value."));
            return false;
        }
        // Only a state that forbids units blocks the step; having no state yet doesn't, unlike in
        // CanAutomate. The state comes first, which saves pricing the units one by one when the
        // answer is already no.
        return _generatorState is not { canIncrementGeneratorUnit: false }
            && _currencyService.CanPay(_generatorBalanceData.generatorUnitCurrencyId, GetIncrementGeneratorUnitCost(value, true));
    }

    public void IncrementGeneratorUnit(int value)
    {
        // Asking with a bad value only earns a warning, but acting on one is logged as an
        // exception. Returning here keeps the same mistake from being logged twice.
        if (value < 1)
        {
            PloventLog.LogException(new InvalidGeneratorUnitException("Attempting to increment generatorUnit by invalid value."));
            return;
        }
        if (!CanIncrementGeneratorUnit(value))
            return;
        var action = _actionService.Get<IncrementGeneratorUnitStateAction>();
        action.Initialize(this, value);
        // Nothing is refreshed here: HandleGeneratorUnitIncremented does that when it receives the
        // action.
        _actionService.Dispatch(action, this);
    }

    protected virtual bool MeetsAutomationCosts() =>
        !IsAutomated() && _currencyService.CanPay(_generatorBalanceData.automateCurrencyId, costToAutomate);

    protected virtual void HandleGeneratorUnitIncremented(IncrementGeneratorUnitStateAction action) =>
        GeneratorUnitChanged(action.finalUnitTargetIndex, action.startingUnitTargetIndex);

    /// <summary>Unit targets that were passed pay their rewards and make the room a stronger modifier; the payout grows either way.</summary>
    protected virtual void GeneratorUnitChanged(int finalUnitTargetIndex, int startingUnitTargetIndex)
    {
        // The range starts at the first target not yet reached: from 1 to 3, targets 1 and 2 were
        // passed in one step. Equal indices skip to the payout.
        if (finalUnitTargetIndex > startingUnitTargetIndex)
        {
            var targetHit = _actionService.Get<GeneratorUnitTargetHitStateAction>();
            targetHit.Initialize(this, startingUnitTargetIndex, finalUnitTargetIndex);
            _actionService.Dispatch(targetHit, this);

            // Dispatched after the target action, and it names the room both as the modifier and
            // as its source.
            var indexChanged = _actionService.Get<GeneratorModifierIndexChangedAction>();
            indexChanged.modifier = this;
            indexChanged.generatorEntity = this;
            indexChanged.previousIndex = startingUnitTargetIndex;
            indexChanged.newIndex = finalUnitTargetIndex;
            _actionService.Dispatch(indexChanged, this);
        }
        // Comes last, so that the new payout takes in the added units and whatever the actions
        // above have changed.
        RefreshPayout();
    }

    /// <summary>An update may have moved the unit targets: those missed are paid, and one that is out of reach again counts no longer.</summary>
    private void MatchUnitTargets()
    {
        // A count that is too high is only lowered, with no action sent and no reward taken back:
        // stored 3 and reached 2 saves 2. A count that is too low takes the same path as bought
        // units and so pays what was missed. Equal counts change nothing.
        var (stored, reached) = (_generatorEntitySavedData.generatorUnitTargetHit, _generatorUnitTargetSequence.GetGeneratorUnitTargetIndex(_generatorEntitySavedData.generatorUnit));
        if (reached < stored)
            _generatorEntitySavedData.SetGeneratorUnitTargetHit(reached);
        else if (reached > stored)
            GeneratorUnitChanged(reached, stored);
    }

    protected override void InitGeneratorState()
    {
        // An automated room resumes collecting by itself when loaded. One that isn't bought or
        // isn't automated gets its first state from the base.
        if (IsBought() && IsAutomated())
            EnterFirstState<IAutoCollectState>();
        else
            base.InitGeneratorState();
    }

    /// <summary>
    /// Grows in a straight line with the units: a base payout of 4 with 25 units gives 100 before
    /// modifiers, and a room with no units pays 0.
    /// </summary>
    protected override double GetUnmodifiedPayout() => _baseCollectorBalanceData.basePayoutAmount * _generatorEntitySavedData.generatorUnit;

    /// <summary>
    /// The formula type decides which modifiers count. Rooms have their own formula types for
    /// payout and speed, separate from those of collectors, and ModifierAffectsPay and
    /// ModifierAffectsSpeed have to name the same types as the methods that apply them.
    /// </summary>
    protected override void GetModifiedPayout(ref double payout, IModifier[]? excludedModifiers) =>
        _modifierService.ApplyModifiers<GeneratorPayoutModifierFormula>(this, ref payout, excludedModifiers);

    protected override void GetModifiedSpeed(ref double duration, IModifier[]? excludedModifiers) =>
        _modifierService.ApplyModifiers<GeneratorSpeedModifierFormula>(this, ref duration, excludedModifiers);

    protected override bool ModifierAffectsPay(IModifier modifier) => ModifierAffectsCategoryType<GeneratorPayoutModifierFormula>(modifier);

    protected override bool ModifierAffectsSpeed(IModifier modifier) => ModifierAffectsCategoryType<GeneratorSpeedModifierFormula>(modifier);

    protected override void SendStateChangedAction(IGeneratorState? previousState) => SendStateChanged<GeneratorStateChangedAction>(previousState);

    protected override void SendPayoutChangedAction(double previousPayout) => SendPayoutChanged<GeneratorPayoutChangedAction>(previousPayout);

    /// <summary>
    /// What is passed is the previous cycle length, although the action calls it a speed.
    /// </summary>
    protected override void SendSpeedChangedAction(double previousDuration) => SendSpeedChanged<GeneratorSpeedChangedAction>(previousDuration);
}
