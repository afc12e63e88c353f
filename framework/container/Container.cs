/*
 * Maps a contract type and optional id to a binding, and turns a request into an injected
 * instance. Bind hands out a loose binding; concluding it leads to BindResolver, which settles
 * conflicts and enters it in the table. A request finds its binding there, asks the provider for
 * an instance and passes that to the injector, with the container itself as resolver. Injection
 * can therefore come back into Resolve, or change the table, before the outer request has
 * returned.
 */
namespace Plovent.IoC;

/// <summary>
/// The game's one table of services, entities, data, records and actions. Faults are reported, never thrown: the game
/// goes on with what it has. Main thread only.
/// </summary>
public class Container : IContainer
{
    private readonly IInjector _injector = new Injector();
    private readonly BindingTable _bindings = new();

    public Container()
    {
        // Objects under injection can now ask for IResolver or IBinder and get this container. The
        // table is ready here because field initializers run before the constructor body.
        Bind<IResolver>().ToInstance(this).AsSingleton().Conclude();
        Bind<IBinder>().ToInstance(this).AsSingleton().Conclude();
    }

    public virtual IBinding Bind(Type type) => new Binding(type, BindResolver);

    public virtual IBinding Bind<TContract>() => Bind(typeof(TContract));

    public virtual bool Unbind(Type type) => _bindings.Remove(type, null);

    public virtual bool Unbind(Type type, string? id) => _bindings.Remove(type, id);

    public virtual bool Unbind<TContract>() => _bindings.Remove(typeof(TContract), null);

    public virtual bool Unbind<TContract>(string? id) => _bindings.Remove(typeof(TContract), id);

    public virtual bool CanResolve(Type type) => CanResolve(type, null);

    /// <summary>
    /// Looks in the table without making anything, so a binding whose provider yields null still
    /// counts.
    /// </summary>
    public virtual bool CanResolve(Type type, string? id) => _bindings.Find(type, id) != null;

    public virtual bool CanResolve<TContract>() => CanResolve(typeof(TContract), null);

    public virtual bool CanResolve<TContract>(string? id) => CanResolve(typeof(TContract), id);

    public virtual object Resolve(Type type) => Resolve(type, null);

    public virtual object Resolve(Type type, string? id)
    {
        var binding = _bindings.Find(type, id);
        if (binding != null)
            return Resolve(binding)!;
        PloventLog.LogException(new BindingException(type, id, $"Binding of type <b>{type.Name}</b> with id <b>{id}</b> does not exist in the Container. Default value is returned."));
        return null!;
    }

    public virtual TContract Resolve<TContract>() => As<TContract>(Resolve(typeof(TContract), null));

    public virtual TContract Resolve<TContract>(string? id) => As<TContract>(Resolve(typeof(TContract), id));

    public virtual TContract[] ResolveAll<TContract>() => ResolveAll<TContract>((BindIndex _) => true);

    public virtual TContract[] ResolveAll<TContract>(string[] ids) => Array.ConvertAll(ids, Resolve<TContract>);

    /// <summary>
    /// Resolves by id to have something to test; the overload below then resolves again what
    /// passed.
    /// </summary>
    public virtual TContract[] ResolveAll<TContract>(Func<TContract, bool> predicate) =>
        ResolveAll<TContract>((BindIndex index) => predicate(Resolve<TContract>(index.id)));

    protected virtual TContract[] ResolveAll<TContract>(Func<BindIndex, bool> predicate)
    {
        var instances = new List<TContract>();
        // Runs over a copy, because resolving may inject objects that bind or unbind. A null or
        // unfit instance stays in the result as a default value.
        foreach (var binding in _bindings.FindAll(typeof(TContract)))
            if (predicate(new BindIndex(binding)))
                instances.Add(As<TContract>(Resolve(binding)));
        return [.. instances];
    }

    /// <summary>Takes a concluded binding in. A singleton replaces whatever its contract had; any other second binding is refused.</summary>
    protected virtual void BindResolver(IBinding binding)
    {
        var type = binding.contractType;
        if (binding.provider == null)
            PloventLog.LogException(new BindingException(type, $"Attempt to bind {binding} without a <b>{nameof(IProvider)}</b>. Bind the <b>{nameof(IBinding)}</b> to a concrete class first."));

        // If the contract holds an unnamed binding and the ids "a" and "b", a new singleton
        // removes all three before it is added.
        if (binding.lifestyle == Lifestyle.Singleton)
            foreach (var replaced in _bindings.FindAll(type))
            {
                // This is a report and no refusal: the newcomer still takes the old singleton's
                // place.
                if (replaced.lifestyle == Lifestyle.Singleton)
                    ReportSecondSingleton(binding);
                PloventLog.Log($"{binding} is <b>{binding.lifestyle}</b> - the <b>{nameof(IBinding)}s</b> of type <b>{replaced.contractType.FullName}</b> with id <b>{replaced.id}</b> will be removed.");
                _bindings.Remove(type, replaced.id);
            }

        // A new singleton has just emptied its contract, so this can speak up for transient and
        // cached newcomers only.
        if (_bindings.Find(type, null)?.lifestyle == Lifestyle.Singleton)
            ReportSecondSingleton(binding);

        if (!_bindings.TryAdd(binding))
            PloventLog.LogException(new BindingException(type, binding.id,
                $"<b>{nameof(IBinding)}</b> of type <b>{type.FullName}</b> with id <b>{binding.id}</b> already exists in the <b>{nameof(Container)}</b>. Please call Unbind with the <b>{type.FullName}</b> and <b>{binding.id}</b> if you wish to replace the binding."));
    }

    private object? Resolve(IBinding binding)
    {
        // GetInstance must come first, since it sets the wasCached that the injector reads. If
        // cached A and B need each other, A is kept, its injection makes B, and B's injection gets
        // the kept A without injecting it again.
        var instance = binding.provider?.GetInstance();
        if (instance != null)
            _injector.TryInject(instance, binding, this);
        return instance;
    }

    /// <summary>
    /// Null or an instance of another type becomes the default: null for a class, 0 for int.
    /// </summary>
    private static TContract As<TContract>(object? instance) => instance is TContract found ? found : default!;

    private static void ReportSecondSingleton(IBinding binding) =>
        PloventLog.LogException(new BindingException(binding.contractType, binding.id,
            $"A singleton <b>{nameof(IBinding)} of type <b>{binding.contractType.FullName}</b> already exists in the <b>{nameof(Container)}</b>"));
}
