using Vessick.Balancing;

namespace Vessick.DependencyInjection;

/// <summary>Binds what the economy brings into the game.</summary>
public static class EconomyBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IModifierCache, ModifierCache>();
        binder.BindService<IProjectionCalculator, ProjectionCalculator>();
        binder.BindEach<IModifierFormulaParser, ModifierFormulaParser>();
        binder.BindEach<IAutoCollectState, AutoCollectState>();
        binder.BindEach<IProduceState, ProduceState>();
        binder.BindEach<IWaitToBuyState, WaitToBuyState>();
        binder.BindEach<IWaitToCollectState, WaitToCollectState>();
        binder.BindService<ICurrencyService, CurrencyService>();
        binder.BindService<IEconomyService, EconomyService>();
        binder.BindService<IModifierService, ModifierService>();
        binder.BindService<IProjectionService, ProjectionService>();
        binder.BindService<IRewardService, RewardService>();
        binder.BindService<ITradeService, TradeService>();
        binder.BindService<IEntityLoaderService, GameEntityLoaderService>();
        binder.BindService<IGeneratorService, GeneratorService>();
        binder.Bind<IReward>().To<BattleAscensionReward>().ToId(BattleAscensionReward.ID).AsTransient().Conclude();
    }

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(AutomateGeneratorStateAction),
            typeof(BuyCollectorStateAction),
            typeof(BuyGeneratorStateAction),
            typeof(ClaimTimedRewardStateAction),
            typeof(CollectFromCollectorStateAction),
            typeof(CollectFromGeneratorStateAction),
            typeof(GeneratorUnitTargetHitStateAction),
            typeof(IncrementGeneratorUnitStateAction),
            typeof(MakeExchangeStateAction),
            typeof(SetAvailableCurrenciesStateAction),
            typeof(TimedRewardInitializeStateAction),
            typeof(ToggleBoostStateAction),
            typeof(ToggleTimedActivatableStateAction),
            typeof(ToggleTimedBoostStateAction),
            typeof(ToggleAvailableStateAction),
            typeof(UpgradeCurrencyStateAction),
            typeof(CollectorInitializedAction),
            typeof(CollectorPayoutChangedAction),
            typeof(CollectorSpeedChangedAction),
            typeof(CollectorStateChangedAction),
            typeof(CurrencyAvailableAction),
            typeof(CurrencyChangedAction),
            typeof(CurrencyObtainedAction),
            typeof(GeneratorInitializedAction),
            typeof(GeneratorPayoutChangedAction),
            typeof(GeneratorSpeedChangedAction),
            typeof(GeneratorStateChangedAction),
            typeof(GeneratorModifierIndexChangedAction),
            typeof(RewardGrantedAction),
            typeof(TimedActivatableEndedAction),
            typeof(TimedRewardAvailableAction),
            typeof(TimedRewardStartAction),
            typeof(TradeAcceptedAction),
            typeof(TradeDeclinedAction),
            typeof(TimerTrunkUnlockedStateAction),
            typeof(ToggleActiveTradeStateAction),
            typeof(ModifierRegisteredAction),
            typeof(ModifierUnregisteredAction),
            typeof(ModifierIndexChangedAction),
            typeof(ModifierToggledAction));
}
