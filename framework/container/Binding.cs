namespace Plovent.IoC;

/// <summary>Collects the choices of a binding and hands itself to its container when they are concluded.</summary>
public class Binding(Type contractType, Action<IBinding> bindResolver) : IBinding
{
    private readonly Action<IBinding> _bindResolver = bindResolver;
    private readonly Type _contractType = contractType;
    private string? _id;
    private IProvider? _provider = contractType.IsAbstract ? null : new TransientProvider(contractType, contractType);
    private Lifestyle _lifestyle = Lifestyle.Transient;

    public Type contractType => _contractType;
    public string? id => _id;
    public IProvider? provider => _provider;
    public Lifestyle lifestyle => _lifestyle;

    public IBinding To<TConcrete>()
    {
        var concrete = typeof(TConcrete);
        CheckAssignable(_contractType.IsAssignableFrom(concrete) && !concrete.IsAbstract, typeof(Type), concrete.Name);
        return SetProvider(new TransientProvider(_contractType, concrete));
    }

    public IBinding FromMethod<TConcrete>(Func<TConcrete> factory)
    {
        CheckAssignable(_contractType.IsAssignableFrom(typeof(TConcrete)), factory.GetType(), factory);
        return SetProvider(new MethodProvider(_contractType, factory as Func<object?> ?? (() => factory())));
    }

    public IBinding ToInstance(object instance)
    {
        CheckAssignable(_contractType.IsInstanceOfType(instance), typeof(object), instance);
        return SetProvider(new InstanceProvider(_contractType, instance));
    }

    public IBinding FromProvider(IProvider provider)
    {
        CheckAssignable(provider?.contractType != null && _contractType.IsAssignableFrom(provider.contractType), typeof(IBinding), provider);
        return SetProvider(provider);
    }

    public IBinding ToId(string? id)
    {
        if (_id != null)
            PloventLog.LogException(new BindingException($"Calling ToId to override the current non-null _id: <b>{_id}]</b> with a new id: <b>{id}</b>"));
        if (id == null)
            PloventLog.LogException(new BindingException("Calling ToId with a null id"));
        _id = id;
        return this;
    }

    public IBinding AsTransient()
    {
        _lifestyle = Lifestyle.Transient;
        return this;
    }

    public IBinding AsCached()
    {
        _lifestyle = Lifestyle.Cached;
        return SetProvider(new CachedProvider(_provider));
    }

    public IBinding AsSingleton()
    {
        if (_id != null)
            PloventLog.Log("WARNING: <b>id</b> was assigned, which is not applicable for AsSingleton binding. <b>id</b> has been set to null.");
        _id = null;
        _lifestyle = Lifestyle.Singleton;
        return SetProvider(new CachedProvider(_provider));
    }

    public IBinding Conclude()
    {
        _bindResolver(this);
        return this;
    }

    public override string ToString() =>
        $"<b>{nameof(Binding)}</b> with contract type <b>{_contractType.Name}</b>, provider {_provider}, and id <b>{_id}</b>";

    private IBinding SetProvider(IProvider? provider)
    {
        _provider = provider;
        return this;
    }

    /// <summary>An unfit offer is reported and taken all the same.</summary>
    private void CheckAssignable(bool fits, Type offeredKind, object? offer)
    {
        if (!fits)
            PloventLog.LogException(new BindingException($"Contract type <b>{_contractType.Name}</b> cannot be assigned from {offeredKind.FullName} <b>{offer}</b>"));
    }
}
