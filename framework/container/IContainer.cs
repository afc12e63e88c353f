namespace Plovent.IoC;

/// <summary>How long the instances of a binding live.</summary>
public enum Lifestyle
{
    /// <summary>The provider is asked on every request.</summary>
    Transient = 0,

    /// <summary>The first instance is kept and reused.</summary>
    Cached = 1,

    /// <summary>The first instance is kept and reused, and no other binding of the contract exists.</summary>
    Singleton = 2,
}

/// <summary>Fetches its dependencies when the container first hands it out. Must bear being called again.</summary>
public interface IInjectable
{
    void Inject(IResolver resolver);
}

/// <summary>
/// Finds bound instances by contract type and optional id. A missing binding is reported and gives null;
/// ask <c>CanResolve</c> first where that may happen.
/// </summary>
public interface IResolver
{
    bool CanResolve(Type type);
    bool CanResolve(Type type, string? id);
    bool CanResolve<TContract>();
    bool CanResolve<TContract>(string? id);
    object Resolve(Type type);
    TContract Resolve<TContract>();
    TContract Resolve<TContract>(string? id);

    /// <summary>Every instance bound under exactly this contract, in binding order.</summary>
    TContract[] ResolveAll<TContract>();

    /// <summary>One element per id, in the order given; null where nothing is bound.</summary>
    TContract[] ResolveAll<TContract>(string[] ids);

    TContract[] ResolveAll<TContract>(Func<TContract, bool> predicate);
}

/// <summary>Makes and removes bindings. The forms without an id mean the unnamed binding.</summary>
public interface IBinder
{
    IBinding Bind(Type type);
    IBinding Bind<TContract>();
    bool Unbind(Type type);
    bool Unbind<TContract>();
    bool Unbind(Type type, string? id);
    bool Unbind<TContract>(string? id);
}

/// <summary>The game's one table of services, entities, data, records and actions.</summary>
public interface IContainer : IBinder, IResolver;

/// <summary>A binding in the making: choose a provider, then an id, then a lifestyle, then <see cref="Conclude"/>.</summary>
public interface IBinding
{
    Type contractType { get; }
    string? id { get; }
    Lifestyle lifestyle { get; }
    IProvider? provider { get; }

    IBinding To<TConcrete>();
    IBinding FromMethod<TConcrete>(Func<TConcrete> factory);
    IBinding ToInstance(object instance);
    IBinding FromProvider(IProvider provider);
    IBinding ToId(string? id);
    IBinding AsTransient();
    IBinding AsCached();

    /// <summary>Clears the id: a singleton is the only binding of its contract.</summary>
    IBinding AsSingleton();

    /// <summary>Puts the binding into its container. Without this call it does not exist there.</summary>
    IBinding Conclude();
}

/// <summary>Hands out the instances behind a binding.</summary>
public interface IProvider
{
    Type? contractType { get; }

    /// <summary>Whether the instance last handed out had been handed out before, and so is injected already.</summary>
    bool wasCached { get; }

    object? GetInstance();

    /// <summary>The class of what it hands out, as far as that is known before anything is made.</summary>
    Type? instanceType { get; }
}

public interface IInjector
{
    bool TryInject(object? instance, IBinding binding, IResolver resolver);
}

/// <summary>Binds a group of things into a container, and takes them out again.</summary>
public interface IInstaller
{
    void Install(IContainer container);
    void Uninstall(IContainer container);
}
