/*
 * Registers the battle, energy and PvP services and their action types with a binder. BindServices
 * ties each interface to an implementation, mostly by type, and BindActions passes all its action
 * types in a single call. Neither method keeps state or uses a result of the other.
 */
namespace Vessick.DependencyInjection;

/// <summary>Binds what the battles bring into the game.</summary>
public static class BattleBindings
{
    public static void BindServices(IBinder binder)
    {
        // One object serves both interfaces, so battles and fighters come from the same database;
        // binding the type once per interface could give two objects with separate state.
        var database = new BattleSystemDatabase();
        binder.BindInstance<IBattleSystemDatabase>(database);
        binder.BindInstance<IFighterResolver>(database);
        binder.BindService<IBattleSystem, LocalBattleSystem>();
        binder.BindService<IBattleProgressService, BattleProgressService>();
        binder.BindService<IBattleContextDatabase, BattleContextDatabase>();
        binder.BindService<IFighterService, FighterService>();
        binder.BindService<IBattleTriggerService, BattleTriggerService>();
        binder.BindService<ITagDatabase, TagDatabase>();
        binder.BindService<IDailyBattleSchedulerService, DailyBattleSchedulerService>();
        binder.BindService<IEnergyService, EnergyService>();
        binder.BindService<IPvpMatchmaker, LeaderboardMetadataMatchmaker>();
        binder.BindService<IPvpService, PvpService>();
    }

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(BattleContextLoadedAction),
            typeof(BattleContextUnloadedAction),
            typeof(BattleFlowCompletedAction),
            typeof(GrantBattleRewardStateAction),
            typeof(BattleRequestedAction),
            typeof(BattleCompletedAction),
            typeof(DailyBattleScheduledAction),
            typeof(DailyBattleScheduleStateChangeAction),
            typeof(DailyBattleOpponentFoundAction),
            typeof(EnergyChangedAction),
            typeof(PvpBattleRequestedAction),
            typeof(ClaimPvpLeaderboardRewardsStateAction));
}
