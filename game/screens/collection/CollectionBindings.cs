namespace Vessick.DependencyInjection;

/// <summary>Binds what the collections bring into the game.</summary>
public static class CollectionBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<ICurrencyProgressService, CurrencyProgressService>();
    }
}
