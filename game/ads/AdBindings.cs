namespace Vessick.DependencyInjection;

/// <summary>Binds what ads bring into the game.</summary>
public static class AdBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IFloatingAdService, FloatingAdService>();
    }

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(AdWatchRewardedAction),
            typeof(AdWatchFailedAction),
            typeof(AdWatchSuccessfulAction),
            typeof(AdWatchFailedAdUnavailableAction),
            typeof(AdWatchStartedAction));
}
