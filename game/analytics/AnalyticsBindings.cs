/*
 * Binds each analytics contract to the class that serves it, and registers AnalyticsAppendAction,
 * which AnalyticsService dispatches so that listeners can add to an event's common data.
 */
namespace Vessick.DependencyInjection;

/// <summary>Binds what analytics brings into the game.</summary>
public static class AnalyticsBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IAnalyticsService, AnalyticsService>();
        binder.BindService<ICustomAttributeService, CustomAttributeService>();
        binder.BindService<IMemoryWatcherService, AndroidMemoryWatcherService>();
    }

    public static void BindActions(IBinder binder) => binder.BindActions(typeof(AnalyticsAppendAction));
}
