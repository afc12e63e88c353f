namespace Plovent.Implementation;

/// <summary>
/// Keeps who listens to what and calls them. It has no queue, copies nothing for a dispatch and catches nothing: an
/// exception in a listener ends the dispatch and reaches whoever dispatched.
/// </summary>
public class ActionService : IActionService
{
    private static readonly object GLOBAL_OBJECT = new NullObject();

    private readonly Dictionary<Type, Dictionary<object, ListenerLevels>> _delegates = [];
    private readonly List<IAction> _beingDelivered = [];
    private readonly Dictionary<Type, List<IAction>> _spares = [];
    private IActionResolver? _resolver;
    private IResolver? _container;

    public virtual void Inject(IResolver resolver)
    {
        _container = resolver;
        _resolver = resolver.Resolve<IActionResolver>();
    }

    public virtual void Initialize(Action<IService>? callback = null) => callback?.Invoke(this);

    public virtual void Cleanup()
    {
        // A dispatch that is under way ends here, too.
        foreach (var targets in _delegates.Values)
            foreach (var listeners in targets.Values)
                listeners.Clear();
        _delegates.Clear();
        _spares.Clear();
        _resolver = null;
        _container = null;
    }

    public virtual T Get<T>() where T : IAction
    {
        if (_resolver == null)
            throw new InvalidOperationException($"{typeof(T).Name} was asked for before the action bus was injected or after it was cleaned up.");
        var action = _resolver.Resolve<T>();
        if (action == null || IsBeingDelivered(action))
            action = GetSpare<T>(action?.GetType() ?? typeof(T));
        action.ResetAction();
        return action;
    }

    public virtual void Subscribe<T>(Action<T> listener, int priority = 500) where T : IAction =>
        RegisterHandler(typeof(T), AsItsType(listener), GLOBAL_OBJECT, priority);

    public virtual void Subscribe<T>(Action<T> listener, object instance, int priority = 500) where T : IAction =>
        RegisterHandler(typeof(T), AsItsType(listener), instance, priority);

    public virtual void Unsubscribe<T>(Action<T> listener) where T : IAction => UnregisterHandler(typeof(T), AsItsType(listener), GLOBAL_OBJECT);

    public virtual void Unsubscribe<T>(Action<T> listener, object instance) where T : IAction => UnregisterHandler(typeof(T), AsItsType(listener), instance);

    public virtual void Dispatch<T>() where T : IAction => DispatchAction(Get<T>(), GLOBAL_OBJECT);

    /// <summary>Dispatches the type's shared instance, with empty fields, to an object.</summary>
    public virtual void Dispatch<T>(object target) where T : IAction => DispatchAction(Get<T>(), target);

    public virtual void Dispatch<T>(T actionTrigger) where T : IAction => DispatchAction(actionTrigger, GLOBAL_OBJECT);

    public virtual void Dispatch<T>(T actionTrigger, object instance) where T : IAction => DispatchAction(actionTrigger, instance);

    protected virtual void RegisterHandler(Type actionType, Delegate listener, object target, int priority)
    {
        if (target == null)
        {
            PloventLog.LogError("Tried to Subscribe to a null instance. No subscription was registered. Either pass a non null instance or globally Subscribe.");
            return;
        }
        if (!_delegates.TryGetValue(actionType, out var targets))
            _delegates[actionType] = targets = new Dictionary<object, ListenerLevels>(ReferenceEqualityComparer.Instance);
        if (!targets.TryGetValue(target, out var listeners))
            targets[target] = listeners = new ListenerLevels();
        listeners.Add(listener, priority);
    }

    protected virtual void UnregisterHandler(Type actionType, Delegate listener, object target)
    {
        if (target == null)
        {
            PloventLog.LogWarning("Tried to Unsubscribe to a null instance. Either pass a non null instance or Unsubscribe globally.");
            return;
        }
        if (!_delegates.TryGetValue(actionType, out var targets) || !targets.TryGetValue(target, out var listeners))
            return;
        listeners.Remove(listener);
        if (!listeners.IsEmpty)
            return;
        targets.Remove(target);
        if (targets.Count == 0)
            _delegates.Remove(actionType);
    }

    protected virtual void DispatchAction<T>(T action, object target) where T : IAction
    {
        if (target == null)
        {
            PloventLog.LogError("Tried to Dispatch to a null instance. Either pass a non null instance or Dispatch globally.");
            return;
        }
        _beingDelivered.Add(action);
        try
        {
            if (action is IStateAction stateAction)
                stateAction.Apply();
            DispatchListener(action, GLOBAL_OBJECT);
            if (target != GLOBAL_OBJECT)
                DispatchListener(action, target);
        }
        finally
        {
            _beingDelivered.RemoveAt(_beingDelivered.Count - 1);
        }
    }

    protected virtual void DispatchListener<T>(T action, object target) where T : IAction
    {
        foreach (var type in action.typesToDispatchAs)
        {
            if (!_delegates.TryGetValue(type, out var targets) || !targets.TryGetValue(target, out var listeners))
                continue;
            foreach (var level in listeners.HighestFirst)
                if (listeners.Current(level) is { } current)
                    InvokeListener(action, current.Listener as Action<T>);
        }
    }

    protected virtual void InvokeListener<T>(T action, Action<T>? listener) where T : IAction
    {
        if (listener == null)
            PloventLog.LogError("Null listener cannot be notified.");
        else
            listener(action);
    }

    /// <summary>Who listens with a method for any action may bring a delegate of that type, which cannot be combined with others. Its object and method stay.</summary>
    private static Delegate AsItsType<T>(Action<T> listener) => listener == null || listener.GetType() == typeof(Action<T>)
        ? listener!
        : Delegate.Combine(Array.ConvertAll(listener.GetInvocationList(), static one => Delegate.CreateDelegate(typeof(Action<T>), one.Target, one.Method)))!;

    private bool IsBeingDelivered(IAction action)
    {
        foreach (var delivered in _beingDelivered)
            if (ReferenceEquals(delivered, action))
                return true;
        return false;
    }

    /// <summary>Later listeners of a running dispatch must not read the fields of the next action of that type.</summary>
    private T GetSpare<T>(Type type) where T : IAction
    {
        if (!_spares.TryGetValue(type, out var spares))
            _spares[type] = spares = [];
        foreach (var spare in spares)
            if (!IsBeingDelivered(spare))
                return (T)spare;

        var made = (T)Activator.CreateInstance(type, nonPublic: true)!;
        (made as IInjectable)?.Inject(_container!);
        spares.Add(made);
        return made;
    }

    /// <summary>Stands for "everybody" where a target is asked for.</summary>
    private sealed class NullObject;
}
