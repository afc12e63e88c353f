namespace Vessick.DependencyInjection;

/// <summary>Binds what the main screen brings into the game.</summary>
public static class MainScreenBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IGoalTypeService, GoalTypeService>();
        binder.BindService<IDoinkerService, DoinkerService>();
    }

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(ShowCharacterIntroAction));
}
