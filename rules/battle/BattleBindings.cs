namespace Vessick.DependencyInjection;

/// <summary>Binds what the battles bring into the game: the simulation, and the energy of the daily battles.</summary>
public static class BattleBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindBattleSimulationServices();
        binder.BindService<IEnergyService, EnergyService>();
    }

    public static void BindActions(IBinder binder)
    {
        binder.BindBattleSimulationActions();
        binder.BindActions(typeof(EnergyChangedAction));
    }
}

/// <summary>Binds what it takes to decide a battle and to know when one is due.</summary>
public static class BattleSystemBindingSimulationExtensions
{
    public static void BindBattleSimulationServices(this IBinder binder)
    {
        var database = new BattleSystemDatabase();
        binder.BindInstance<IBattleSystemDatabase>(database);
        binder.BindInstance<IFighterResolver>(database);
        binder.BindService<IBattleSystem, LocalBattleSystem>();
        binder.BindService<IBattleProgressService, BattleProgressService>();
        binder.BindService<IFighterService, FighterService>();
        binder.BindService<IBattleTriggerService, BattleTriggerService>();
    }

    public static void BindBattleSimulationActions(this IBinder binder) =>
        binder.BindActions(
            typeof(BattleContextLoadedAction),
            typeof(BattleContextUnloadedAction),
            typeof(BattleFlowCompletedAction),
            typeof(GrantBattleRewardStateAction),
            typeof(BattleRequestedAction),
            typeof(BattleDecidedAction),
            typeof(BattleCompletedAction));
}
