using Vessick.Patch;

namespace Vessick.DependencyInjection;

/// <summary>Binds what starting and loading bring into the game.</summary>
public static class BootBindings
{
    public static void BindServices(IBinder binder) => binder.BindService<IPatchResolver, PatchResolver>();

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(DownloadRequiredAction),
            typeof(DownloadAcceptedAction),
            typeof(DownloadFailedAction),
            typeof(RetryDownloadAction));
}
