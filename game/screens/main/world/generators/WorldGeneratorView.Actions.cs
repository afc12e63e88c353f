namespace Vessick.Presentation;

/// <summary>What a room hears of the game, and how its picture answers.</summary>
public partial class WorldGeneratorView
{
    /// <summary>0 while the room is not bought.</summary>
    private int ShownLevel => _entity?.IsBought() == true ? GetSimulatorLevel() : 0;

    protected override void OnCurrencyAction(CurrencyAction action) => UpdateCurrencyChanged(action.currency.currencyData.id);

    protected override void OnUpgradeCurrency(UpgradeCurrencyStateAction action)
    {
        if (_entity is not null)
            UpdateCurrencyChanged(action.upgradeableCurrency.currencyData.id);
    }

    protected override void OnStateChanged(BaseCollectorStateChangedAction action)
    {
        base.OnStateChanged(action);
        if (_entity is null)
        {
            Log.Error($"Entity null on {Object.Name}");
            return;
        }
        if (_entity.generatorStateType != "WaitToCollect")
            return;
        generatorSimulator?.OnWaitToCollect();
        DispatchCollectFromGeneratorAction(SecondsUntilReminder);
    }

    protected virtual void OnContentInitializedAction(ContentInitializedAction action) => _content = action.content;

    protected virtual void OnModifierToggled(ModifierToggledAction action) => UpdateButtons();

    protected virtual void OnIncrementGeneratorUnit(IncrementGeneratorUnitStateAction action) => UpdateView();

    private void Listen(IActionService actions)
    {
        if (_entity is not null)
        {
            actions.Subscribe<IncrementGeneratorUnitStateAction>(OnIncrementGeneratorUnit, _entity, 500);
            actions.Subscribe<GeneratorUnitTargetHitStateAction>(OnGeneratorUnitTargetHit, _entity, 500);
            if (_startup is not null)
                actions.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
            actions.Subscribe<CollectFromGeneratorStateAction>(OnCollectFromGenerator, _entity, 500);
            actions.Subscribe<BuyGeneratorStateAction>(OnBuyGenerator, _entity, 500);
            actions.Subscribe<CurrencyObtainedAction>(OnCurrencyObtained, 500);
            actions.Subscribe<UpgradeableCurrencyUpgradeEffectStartAction>(OnUpgradeableCurrencyUpgradeEffectStart, 500);
            actions.Subscribe<GeneratorStateChangedAction>(OnGeneratorStateChanged, 500);
            actions.Subscribe<CurrencyChangedAction>(OnCurrencyChanged, 500);
            if (!_entity.generatorEntitySavedData.isAutomated)
                actions.Subscribe<AutomateGeneratorStateAction>(OnAutomateGenerator, _entity, 500);
        }
        else
        {
            Log.Error("_entity is null on WorldGeneratorView");
        }
        actions.Subscribe<ModifierToggledAction>(OnModifierToggled, 500);
        actions.Subscribe<ContentInitializedAction>(OnContentInitializedAction, 500);
    }

    private void StopListening(IActionService actions)
    {
        if (_entity is not null)
        {
            actions.Unsubscribe<IncrementGeneratorUnitStateAction>(OnIncrementGeneratorUnit, _entity);
            actions.Unsubscribe<GeneratorUnitTargetHitStateAction>(OnGeneratorUnitTargetHit, _entity);
            actions.Unsubscribe<CollectFromGeneratorStateAction>(OnCollectFromGenerator, _entity);
            actions.Unsubscribe<BuyGeneratorStateAction>(OnBuyGenerator, _entity);
            actions.Unsubscribe<CurrencyObtainedAction>(OnCurrencyObtained);
            actions.Unsubscribe<UpgradeableCurrencyUpgradeEffectStartAction>(OnUpgradeableCurrencyUpgradeEffectStart);
            actions.Unsubscribe<GeneratorStateChangedAction>(OnGeneratorStateChanged);
            actions.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged);
            actions.Unsubscribe<AutomateGeneratorStateAction>(OnAutomateGenerator, _entity);
        }
        actions.Unsubscribe<ModifierToggledAction>(OnModifierToggled);
        actions.Unsubscribe<ContentInitializedAction>(OnContentInitializedAction);
        if (_startup is not null)
            actions.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        UpdateView();
        collectionUI.SetGeneratorSourceVisuals();
    }

    private void OnBuyGenerator(BuyGeneratorStateAction action)
    {
        generatorSimulator?.OnPurchase();
        UpgradeSimulator();
        sign?.ShowLevel(ShownLevel);
    }

    private void UpgradeSimulator() => generatorSimulator?.OnUpgradeStart(GetSimulatorLevel(), _entity!.IsAutomated(), generatorAlignment);

    private void OnCollectFromGenerator(CollectFromGeneratorStateAction action)
    {
        if (_entity is null)
            Log.Error("OnCollectFromGenerator: _entity is null");
        else if (generatorSimulator is null)
            Log.Warning($"[WorldGeneratorView:OnCollectFromGenerator]: generator: {action.generatorEntity.generatorData.id}, generatorSimulator is null");
        else if (_entity.generatorStateType == "AutoCollect")
            generatorSimulator.OnCollectAutomated();
        else
            generatorSimulator.OnCollect();
    }

    private void OnAutomateGenerator(AutomateGeneratorStateAction action)
    {
        _actionService?.Unsubscribe<AutomateGeneratorStateAction>(OnAutomateGenerator, action.generatorEntity);
        generatorSimulator?.OnAutomate();
        generatorMilestoneEffect.PlayAutomationEffect();
        LetHandsCheer();
    }

    private void OnGeneratorUnitTargetHit(GeneratorUnitTargetHitStateAction action)
    {
        var amounts = _entity!.generatorBalanceData.modifierDatas is [var first, ..] ? first.amounts : [];
        generatorMilestoneEffect.PlayMultiplierEffect(_entity.generatorEntitySavedData.generatorUnitTargetHit, amounts);
        generatorMilestoneEffect.PlayMilestoneRewardsEffect(action.payoutResults, collectionUI.Object);
        purchaseUI.UnitSliderReset();
        LetHandsCheer();
    }

    private void LetHandsCheer() => generatorSimulator?.Get<WorkerAreaGroup>()?.Cheer();

    private void OnCurrencyObtained(CurrencyObtainedAction action)
    {
        var id = action.currency.instanceId;
        foreach (var worker in GetWorkerEntities())
            if (id == worker.instanceId || id == worker.GetAssociatedWeaponCurrency(_entityResolver!)?.instanceId)
                generatorSimulator?.OnWorkerPurchased(id);
    }

    private void OnUpgradeableCurrencyUpgradeEffectStart(UpgradeableCurrencyUpgradeEffectStartAction action)
    {
        var id = action.UpgradeableCurrencyId ?? "";
        if (_entity is null)
            return;
        if (id == GeneratorCardId)
        {
            var level = GetSimulatorLevel();
            if (_modifierService?.GetModifier<IModifier>(id) is { } modifier)
                upgradeableCurrencyUpgradeEffect.PlayEffect(level, modifier, CompleteUpgradeEffects);
            generatorSimulator?.OnUpgradeStart(level, _entity.IsAutomated(), generatorAlignment);
            sign?.ShowLevel(ShownLevel);
            return;
        }
        if (_entity.IsBought() && Array.Exists(GetWorkerEntities(), worker => worker.staticDataId == id))
            generatorSimulator?.OnWorkerUpgrade(id, GetWorkerLevel(id));
    }

    private void CompleteUpgradeEffects()
    {
        if (_entity?.generatorData is null)
            Log.Warning("Upgrade effects fishing during a game load, resulting in potential null ref.");
        else
            _actionService?.TellUpgradeShown(GeneratorCardId);
    }

    private void OnGeneratorStateChanged(GeneratorStateChangedAction action)
    {
        if (action.baseCollectorEntity == _entity)
            UpdateDoinkerNotification();
    }

    private void OnCurrencyChanged(CurrencyChangedAction action)
    {
        if (action.currency.IsGameCurrency())
            UpdateDoinkerNotification();
    }

    /// <summary>Flows may remind the player after a while.</summary>
    private void DispatchCollectFromGeneratorAction(float delay)
    {
        if (_actionService is null)
            return;
        var action = _actionService.Get<CollectFromGeneratorAction>();
        action.Initialize(_entity!.instanceId, delay);
        _actionService.Dispatch(action);
    }
}
