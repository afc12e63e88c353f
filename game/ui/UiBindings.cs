namespace Vessick.DependencyInjection;

/// <summary>Binds what the screens' framework brings into the game.</summary>
public static class UiBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IUIFlowService, UIFlowService>();
        binder.BindService<IThemeLocalizationService, ThemeLocalizationService>();
    }
}
