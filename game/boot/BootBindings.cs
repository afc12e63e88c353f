using Vessick.Patch;

namespace Vessick.DependencyInjection;

/// <summary>Binds what starting and loading bring into the game.</summary>
public static class BootBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<LoadCustomSaveDataLoadPhaseHandler>();
        binder.BindService<IPatchResolver, PatchResolver>();

        var provider = new ContentAssetDatabaseProvider();
        binder.BindInstance<IAssetDatabaseProvider>(provider);
        binder.BindInstance<IContentAssetDatabaseProvider>(provider);
    }

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(AsyncLoadProgressAction),
            typeof(AsyncLoadCompleteAction),
            typeof(LoadCompleteAction),
            typeof(DownloadRequiredAction),
            typeof(DownloadAcceptedAction),
            typeof(DownloadFailedAction),
            typeof(RetryDownloadAction));
}
