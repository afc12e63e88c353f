/*
 * Registers the rating and notification services with the binder, so that a class resolving
 * IRateGameService, such as RateGamePanel, is given the Android version.
 */
namespace Vessick.DependencyInjection;

/// <summary>Binds what ratings and notifications bring into the game.</summary>
public static class SettingsBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IRateGameService, AndroidRateGameService>();
        binder.BindService<IRateGameSettingsService, RateGameSettingsService>();
        binder.BindService<ILocalNotificationService, LocalNotificationService>();
        binder.BindEach<INotificationsRequester, AndroidNotificationsRequester>();
    }
}
