namespace Plovent.Implementation;

/// <summary>
/// Switches another entity on for a limited time. The moment of the end is saved and the timer made anew from it, so that
/// an activation survives closing the game.
/// </summary>
public abstract class TimedActivatable<TActivatable> : ITimedActivatable where TActivatable : IActivatable
{
    private readonly string _instanceId;
    private readonly string _staticDataId;

    protected ITimedActivatableData _timedActivatableData = null!;
    protected ITimedActivatableSavedData _timedActivatableSavedData = null!;
    protected TActivatable _activatable = default!;
    protected IActionService _actionService = null!;
    protected ITimerService _timerService = null!;
    protected ITimerSubscription? _subscription;

    protected TimedActivatable(string instanceId, string staticDataId)
    {
        _instanceId = instanceId;
        _staticDataId = staticDataId;
    }

    public virtual string instanceId => _instanceId;
    public virtual string staticDataId => _staticDataId;
    public virtual bool isActive => timedActivatableSavedData is { timeCompleted: >= 1, isComplete: false };
    public virtual ITimedActivatableData timedActivatableData => _timedActivatableData;
    public virtual ITimedActivatableSavedData timedActivatableSavedData => _timedActivatableSavedData;
    public virtual IActivatableData activatableData => _timedActivatableData;
    public virtual IActivatable activatable => _activatable;
    public virtual ITimerSubscription? timerSubscription => _subscription;
    public virtual long timeRemaining => Math.Max(0, timedActivatableSavedData.timeCompleted - _timerService.gameTimestamp);

    public virtual void Inject(IResolver resolver)
    {
        _timerService = resolver.Resolve<ITimerService>();
        _actionService = resolver.Resolve<IActionService>();
        _timedActivatableData = resolver.Resolve<ITimedActivatableData>(staticDataId);
        _timedActivatableSavedData = resolver.Resolve<ITimedActivatableSavedData>(instanceId);
        _activatable = resolver.Resolve<IEntityLoaderService>().LoadEntity<TActivatable, IActivatableData>(_timedActivatableData.activatableId);
    }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        entityLoaderService.UnloadEntity(_activatable);
        _activatable = default!;
        _timerService.Unsubscribe(this);
        _subscription = null;
        _timedActivatableData = null!;
        _timedActivatableSavedData = null!;
        _actionService = null!;
        _timerService = null!;
    }

    public virtual void Initialize() => ActivateOnInitialize();

    public virtual void Activate()
    {
        if (timedActivatableSavedData.isComplete)
        {
            PloventLog.LogWarning("Attempted to activate completed ITimedActivatable.");
            return;
        }
        Toggle(activate: true);
        _activatable.Activate();
        _subscription = new TimerSubscription(timeRemaining);
        _timerService.Subscribe(this);
    }

    public virtual void Deactivate()
    {
        _activatable.Deactivate();
        Toggle(activate: false);
        _timerService.Unsubscribe(this);
    }

    public virtual void Reset()
    {
        if (isActive)
            Deactivate();
        _activatable.Reset();
        var action = _actionService.Get<ResetEntitySavedDataStateAction>();
        action.Initialize(timedActivatableSavedData);
        _actionService.Dispatch(action, this);
    }

    public virtual void UpdateProgression(float progression) { }

    public virtual void OnTimerEnded(long count)
    {
        Deactivate();
        var action = _actionService.Get<TimedActivatableEndedAction>();
        action.timedActivatable = this;
        _actionService.Dispatch(action, this);
    }

    protected virtual void ActivateOnInitialize()
    {
        if (timedActivatableData.defaultActive || isActive)
        {
            Activate();
        }
        else if (_activatable.isActive)
        {
            PloventLog.LogWarning($"{_activatable.instanceId} should not be default active since it is controlled by {instanceId}. {_activatable.instanceId} is now deactivated.");
            _activatable.Deactivate();
        }
    }

    private void Toggle(bool activate)
    {
        var action = _actionService.Get<ToggleTimedActivatableStateAction>();
        action.Initialize(this, activate);
        _actionService.Dispatch(action, this);
    }
}
