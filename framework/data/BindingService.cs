namespace Plovent.Implementation;

/// <summary>Binds an object under one id and every type that it can be asked for by.</summary>
public abstract class BindingService : IService
{
    private readonly Dictionary<Type, Type[]> _typeLookup = [];
    private IBinder _binder = null!;

    public virtual void Inject(IResolver resolver) => _binder = resolver.Resolve<IBinder>();

    public abstract void Initialize(Action<IService>? callback = null);

    public virtual void Cleanup()
    {
        _typeLookup.Clear();
        _binder = null!;
    }

    /// <summary>All its contracts share one provider, so that the object is injected once, whoever asks first.</summary>
    public virtual void BindObject(object item, string id)
    {
        var provider = _binder.Bind(item.GetType()).ToInstance(item).ToId(id).AsCached().Conclude().provider!;
        foreach (var type in GetDerivedFrom(item))
            if (type != typeof(IInjectable))
                _binder.Bind(type).FromProvider(provider).ToId(id).Conclude();
    }

    public virtual void UnbindObject(object item, string id)
    {
        _binder.Unbind(item.GetType(), id);
        foreach (var type in GetDerivedFrom(item))
            _binder.Unbind(type, id);
    }

    protected virtual Type[] GetDerivedFrom(object item)
    {
        var type = item.GetType();
        if (!_typeLookup.TryGetValue(type, out var types))
            _typeLookup[type] = types = type.GetDerivedFrom();
        return types;
    }
}
