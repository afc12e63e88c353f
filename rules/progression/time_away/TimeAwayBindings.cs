namespace Vessick.DependencyInjection;

/// <summary>Binds what pays the player for time away.</summary>
public static class TimeAwayBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<ActivityTrackingService>();
        binder.BindService<IOfflineActivityService, OfflineActivityService>();
    }

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(OfflineProgressStartAction),
            typeof(OfflineProgressEndAction),
            typeof(ReturnToGameAction),
            typeof(WelcomeBackDisplayAction));
}
