namespace Vessick.DependencyInjection;

/// <summary>Binds what the battles bring into the game.</summary>
public static class BattleBindings
{
    public static void BindServices(IBinder binder)
    {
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
