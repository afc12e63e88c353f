namespace Vessick.DependencyInjection;

/// <summary>Writes down every binding made through it, so that all of them can be taken back without a second list.</summary>
public sealed class BindingLedger(IBinder binder) : IBinder
{
    private readonly List<IBinding> _bindings = [];

    public IReadOnlyList<IBinding> Bindings => _bindings;

    public IBinding Bind(Type type)
    {
        var binding = binder.Bind(type);
        _bindings.Add(binding);
        return binding;
    }

    public IBinding Bind<TContract>() => Bind(typeof(TContract));

    public bool Unbind(Type type) => binder.Unbind(type);

    public bool Unbind<TContract>() => binder.Unbind<TContract>();

    public bool Unbind(Type type, string? id) => binder.Unbind(type, id);

    public bool Unbind<TContract>(string? id) => binder.Unbind<TContract>(id);

    public void UnbindAll()
    {
        foreach (var binding in _bindings)
            binder.Unbind(binding.contractType, binding.id);
        _bindings.Clear();
    }
}
