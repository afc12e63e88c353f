namespace Vessick.DependencyInjection;

/// <summary>Binds what analytics brings into the game.</summary>
public static class AnalyticsBindings
{
    public static void BindServices(IBinder binder)
    {
    }
}
