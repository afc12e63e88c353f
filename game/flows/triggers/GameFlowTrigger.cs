namespace Marrowby.UIFlow;

/// <summary>
/// What the triggers of the game share: they listen until their content goes, and no flow that fails reaches whoever made them fire.
/// Most of them watch one action and derive from <see cref="GameFlowTrigger{TAction}"/>. Their settings are stored fields.
/// </summary>
public abstract class GameFlowTrigger : IIdleGameFlowTrigger
{
    private Action<IFlowTrigger>? _triggered;
    private Action? _stopListening;
    private IActionService? _actionService;

    public IFlowTriggerData? Data { get; private set; }

    /// <summary>What the flow's items can read.</summary>
    public IItemTriggerData[]? ItemTriggerData { get; protected set; }

    /// <summary>Whether the conditions beside the trigger are asked before it fires. Most triggers decide alone.</summary>
    public virtual bool AsksConditions => false;

    public void Initialize(Action<IFlowTrigger> triggered, IFlowTriggerData data)
    {
        _triggered = triggered;
        Data = data;
    }

    public void Inject(IResolver resolver)
    {
        Resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        Content = resolver.CurrentContent();
        Listen();
    }

    /// <summary>The trigger is used again by the next content.</summary>
    public virtual void Cleanup()
    {
        _stopListening?.Invoke();
        _stopListening = null;
        _triggered = null;
        _actionService = null;
        Content = null;
        ItemTriggerData = null;
        Resolver = null!;
    }

    protected IResolver Resolver { get; private set; } = null!;

    /// <summary>What is played while the trigger listens.</summary>
    protected IContent? Content { get; private set; }

    /// <summary>Subscribes to all that the trigger watches, and fetches the services that it asks.</summary>
    protected abstract void Listen();

    protected void ListenTo<TAction>(Action<TAction> listener) where TAction : IAction
    {
        var (bus, guarded) = (_actionService!, Guarded(listener));
        bus.Subscribe(guarded);
        _stopListening += () => bus.Unsubscribe(guarded);
    }

    /// <summary>Hears only what is dispatched to one object.</summary>
    protected void ListenTo<TAction>(Action<TAction> listener, object instance) where TAction : IAction
    {
        var (bus, guarded) = (_actionService!, Guarded(listener));
        bus.Subscribe(guarded, instance);
        _stopListening += () => bus.Unsubscribe(guarded, instance);
    }

    /// <summary>For what is not on the action bus: how to stop listening to it.</summary>
    protected void OnCleanup(Action stopListening) => _stopListening += stopListening;

    /// <summary>Starts the trigger's flow, or lets it wait for its turn.</summary>
    protected void Fire(params IItemTriggerData[]? itemTriggerData)
    {
        ItemTriggerData = itemTriggerData is { Length: > 0 } ? itemTriggerData : null;
        try
        {
            if (AsksConditions)
                this.AttemptTrigger(_triggered);
            else
                _triggered?.Invoke(this);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
    }

    private static Action<TAction> Guarded<TAction>(Action<TAction> listener) => action =>
    {
        try
        {
            listener(action);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
    };
}

/// <summary>A trigger that fires when one kind of action comes and its own settings agree.</summary>
public abstract class GameFlowTrigger<TAction> : GameFlowTrigger where TAction : IAction
{
    /// <summary>Asked after the change that the action tells of.</summary>
    public virtual bool ShouldTrigger(TAction action) => true;

    protected override void Listen() => ListenTo<TAction>(OnAction);

    /// <summary>What the flow needs to know; copy it, the action is used again.</summary>
    protected virtual IItemTriggerData[]? DataFor(TAction action) => null;

    protected virtual void OnAction(TAction action)
    {
        if (ShouldTrigger(action))
            Fire(DataFor(action));
    }
}
