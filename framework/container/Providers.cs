/*
 * Supplies the instances behind bindings: made anew, given ready, fetched from a factory, or kept
 * from another provider. The container calls GetInstance and then the injector reads wasCached;
 * false means that the instance is to be injected. CachedProvider alone changes that answer, so
 * wrapping another provider in it both keeps the instance and stops repeated injection.
 */
namespace Plovent.IoC;

/// <summary>Makes a new instance of a class on every request.</summary>
public class TransientProvider(Type contractType, Type concreteType) : IProvider
{
    private readonly Type _concreteType = concreteType;
    private readonly Type _contractType = contractType;

    public Type? contractType => _contractType;
    public Type? instanceType => _concreteType;
    public bool wasCached => false;

    /// <summary>
    /// The class needs a constructor without parameters, which may be private; without one
    /// CreateInstance throws, and nothing here catches it.
    /// </summary>
    public object? GetInstance() => Activator.CreateInstance(_concreteType, nonPublic: true);

    public override string ToString() => ProviderText.Of(this, "_concreteType", _concreteType.FullName);
}

/// <summary>Hands out an object that somebody else made.</summary>
public class InstanceProvider(Type contractType, object instance) : IProvider
{
    private readonly Type _contractType = contractType;
    private readonly object _object = instance;

    public Type? contractType => _contractType;
    public Type? instanceType => _object.GetType();
    /// <summary>
    /// Stays false however often the object is handed out, so an injectable is injected on every
    /// request unless a CachedProvider stands in front.
    /// </summary>
    public bool wasCached => false;

    public object? GetInstance() => _object;

    public override string ToString() => ProviderText.Of(this, "_object", _object);
}

/// <summary>Asks a factory on every request.</summary>
public class MethodProvider(Type contractType, Func<object?> factory) : IProvider
{
    private readonly Type _contractType = contractType;
    private readonly Func<object?> _funcProvider = factory;

    public Type? contractType => _contractType;
    /// <summary>
    /// The contract stands in for the class here, because the real one is unknown until the factory
    /// has run.
    /// </summary>
    public Type? instanceType => _contractType;
    public bool wasCached => false;

    public object? GetInstance() => _funcProvider();

    public override string ToString() => ProviderText.Of(this, "_funcProvider", _funcProvider);
}

/// <summary>Keeps the first instance of another provider.</summary>
public class CachedProvider : IProvider
{
    private readonly IProvider _provider;
    private object? _object;
    private bool _wasCached;

    /// <summary>
    /// Throws at once, unlike the container, which logs its faults and goes on.
    /// </summary>
    public CachedProvider(IProvider? provider) => _provider = provider
        ?? throw new BindingException($"Attempting to create <b>{typeof(CachedProvider).FullName}</b> with a null <b>{typeof(IProvider).FullName}</b>.");

    public Type? contractType => _provider.contractType;
    public Type? instanceType => _provider.instanceType;
    public bool wasCached => _wasCached;

    /// <summary>The instance is kept before anybody injects it, so services that need one another find each other.</summary>
    public object? GetInstance()
    {
        // The flag must be set before the field is filled: the first call gives false and makes
        // the object, the second gives true. In the other order nothing would be injected. A null
        // from the inner provider is not kept, so the next call asks again.
        _wasCached = _object != null;
        return _object ??= _provider.GetInstance();
    }

    public override string ToString() =>
        $"<b>{GetType().FullName}</b> with contractType <b>{contractType?.FullName}</b>, _object <b>{_object}</b> and _provider <b>{_provider}</b>";
}

internal static class ProviderText
{
    public static string Of(IProvider provider, string fieldName, object? field) =>
        $"<b>{provider.GetType().FullName}</b> with contractType <b>{provider.contractType?.FullName}</b> and {fieldName} <b>{field}</b>";
}
