namespace Vessick.DependencyInjection;

/// <summary>The few ways in which the game binds things, each in one line.</summary>
public static class BindingExtensions
{
    /// <summary>One object for the whole game, made and injected when first asked for.</summary>
    public static void BindService<TContract, TConcrete>(this IBinder binder) where TConcrete : TContract =>
        binder.Bind<TContract>().To<TConcrete>().AsSingleton().Conclude();

    /// <summary>The same, known by its own class.</summary>
    public static void BindService<TConcrete>(this IBinder binder) where TConcrete : class, new() =>
        binder.Bind<TConcrete>().AsSingleton().Conclude();

    /// <summary>A new object for everyone who asks.</summary>
    public static void BindEach<TContract, TConcrete>(this IBinder binder) where TConcrete : TContract =>
        binder.Bind<TContract>().To<TConcrete>().AsTransient().Conclude();

    /// <summary>An object that is there already.</summary>
    public static void BindInstance<TContract>(this IBinder binder, TContract instance) where TContract : class =>
        binder.Bind<TContract>().ToInstance(instance).AsSingleton().Conclude();

    /// <summary>Action classes, each with its one shared instance: the bus hands out no others.</summary>
    public static void BindActions(this IBinder binder, params ReadOnlySpan<Type> actions)
    {
        foreach (var action in actions)
            binder.Bind(action).AsSingleton().Conclude();
    }
}
