namespace Vessick.DependencyInjection;

/// <summary>Binds what knows the picture of every id.</summary>
public static class AssetBindings
{
    public static void BindServices(IBinder binder)
    {
        var provider = new ContentAssetDatabaseProvider();
        binder.BindInstance<IAssetDatabaseProvider>(provider);
        binder.BindInstance<IContentAssetDatabaseProvider>(provider);
    }
}
