/*
 * Registers the tutorial services under their interfaces and lists the action types of flows and
 * tutorial with the binder. InitializeFTUELoadPhase resolves both services in its constructor, so
 * BindServices has to run before that phase is made.
 */
namespace Vessick.DependencyInjection;

/// <summary>Binds what flows and the tutorial bring into the game.</summary>
public static class FlowBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IFTUEProgressService, FTUEProgressService>();
        binder.BindService<IExplainerDataService, ExplainerDataService>();
    }

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(UIFlowCutsceneItemBeginAction),
            typeof(PersistentButtonClickedAction),
            typeof(UpgradePersistentButtonClickedAction),
            typeof(LeaderboardPersistentButtonClickedAction),
            typeof(FTUEMomentUpdate),
            typeof(FTUEProgressSavedAction),
            typeof(QueueRuntimeCutsceneAction));
}
