using Vessick.Balancing;

namespace Vessick.Simulation;

/// <summary>Binds everything that the economy adds to the container.</summary>
public static class EconomyBindings
{
    private static readonly Type[] Actions =
    [
        typeof(CurrencyChangedAction), typeof(CurrencyObtainedAction), typeof(CurrencyAvailableAction),
        typeof(SetAvailableCurrenciesStateAction), typeof(ToggleAvailableStateAction), typeof(UpgradeCurrencyStateAction),
        typeof(BuyCollectorStateAction), typeof(BuyGeneratorStateAction), typeof(IncrementGeneratorUnitStateAction),
        typeof(GeneratorUnitTargetHitStateAction), typeof(AutomateGeneratorStateAction),
        typeof(CollectFromCollectorStateAction), typeof(CollectFromGeneratorStateAction),
        typeof(CollectorInitializedAction), typeof(CollectorStateChangedAction), typeof(CollectorPayoutChangedAction), typeof(CollectorSpeedChangedAction),
        typeof(GeneratorInitializedAction), typeof(GeneratorStateChangedAction), typeof(GeneratorPayoutChangedAction), typeof(GeneratorSpeedChangedAction),
        typeof(GeneratorModifierIndexChangedAction), typeof(MakeExchangeStateAction),
        typeof(RewardGrantedAction), typeof(TimedRewardInitializeStateAction), typeof(TimedRewardStartAction), typeof(TimedRewardAvailableAction),
        typeof(ClaimTimedRewardStateAction), typeof(TimerTrunkUnlockedStateAction),
        typeof(ToggleBoostStateAction), typeof(ToggleTimedBoostStateAction), typeof(ToggleTimedActivatableStateAction), typeof(TimedActivatableEndedAction),
        typeof(OfflineProgressStartAction), typeof(OfflineProgressEndAction), typeof(ReturnToGameAction), typeof(WelcomeBackDisplayAction),
        typeof(TradeAcceptedAction), typeof(TradeDeclinedAction), typeof(ToggleActiveTradeStateAction),
    ];

    public static void BindServices(IContainer container)
    {
        container.Bind<IModifierCache>().To<ModifierCache>().AsSingleton().Conclude();
        container.Bind<IProjectionCalculator>().To<ProjectionCalculator>().AsSingleton().Conclude();
        container.Bind<IModifierFormulaParser>().To<ModifierFormulaParser>().AsTransient().Conclude();
        container.Bind<IAutoCollectState>().To<AutoCollectState>().AsTransient().Conclude();
        container.Bind<IProduceState>().To<ProduceState>().AsTransient().Conclude();
        container.Bind<IWaitToBuyState>().To<WaitToBuyState>().AsTransient().Conclude();
        container.Bind<IWaitToCollectState>().To<WaitToCollectState>().AsTransient().Conclude();
        container.Bind<ICurrencyService>().To<CurrencyService>().AsSingleton().Conclude();
        container.Bind<IEconomyService>().To<EconomyService>().AsSingleton().Conclude();
        container.Bind<IModifierService>().To<ModifierService>().AsSingleton().Conclude();
        container.Bind<IProjectionService>().To<ProjectionService>().AsSingleton().Conclude();
        container.Bind<IRewardService>().To<RewardService>().AsSingleton().Conclude();
        container.Bind<ITradeService>().To<TradeService>().AsSingleton().Conclude();
        container.Bind<IEntityLoaderService>().To<GameEntityLoaderService>().AsSingleton().Conclude();
        container.Bind<IGeneratorService>().To<GeneratorService>().AsSingleton().Conclude();
        container.Bind<IReward>().To<BattleAscensionReward>().ToId(BattleAscensionReward.ID).AsTransient().Conclude();
    }

    public static void UnbindServices(IContainer container)
    {
        container.Unbind<IModifierCache>();
        container.Unbind<IProjectionCalculator>();
        container.Unbind<IModifierFormulaParser>();
        container.Unbind<IAutoCollectState>();
        container.Unbind<IProduceState>();
        container.Unbind<IWaitToBuyState>();
        container.Unbind<IWaitToCollectState>();
        container.Unbind<ICurrencyService>();
        container.Unbind<IEconomyService>();
        container.Unbind<IModifierService>();
        container.Unbind<IProjectionService>();
        container.Unbind<IRewardService>();
        container.Unbind<ITradeService>();
        container.Unbind<IEntityLoaderService>();
        container.Unbind<IGeneratorService>();
        container.Unbind<IReward>(BattleAscensionReward.ID);
    }

    public static void BindActions(IContainer container)
    {
        foreach (var action in Actions)
            container.Bind(action).AsSingleton().Conclude();
    }

    public static void UnbindActions(IContainer container)
    {
        foreach (var action in Actions)
            container.Unbind(action);
    }
}
