namespace Plovent.Implementation;

/// <summary>A modifier with a switch.</summary>
public class Boost(string instanceId, string staticDataId) : IBoost
{
    protected IActionService _actionService = null!;

    private readonly string _instanceId = instanceId;
    private readonly string _staticDataId = staticDataId;
    private IBoostData _boostData = null!;
    private IBoostSavedData _boostSavedData = null!;

    public virtual string instanceId => _instanceId;
    public virtual string staticDataId => _staticDataId;
    public virtual string modifierId => _staticDataId;
    public virtual bool isActive => boostSavedData.isActive;
    public virtual bool canBeApplied => isActive;
    public virtual IModifierDataCollection modifierDataCollection => boostData;
    public virtual int modifierDataIndex => 0;
    public virtual IBoostData boostData => _boostData;
    public virtual IBoostSavedData boostSavedData => _boostSavedData;

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _boostData = resolver.Resolve<IBoostData>(staticDataId);
        _boostSavedData = resolver.Resolve<IBoostSavedData>(instanceId);
    }

    public virtual void Initialize()
    {
    }

    public virtual void Activate() => Toggle(true);

    public virtual void Deactivate() => Toggle(false);

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _actionService = null!;
        _boostData = null!;
        _boostSavedData = null!;
    }

    private void Toggle(bool activate)
    {
        var action = _actionService.Get<ToggleBoostStateAction>();
        action.Initialize(this, activate);
        _actionService.Dispatch(action, this);
    }
}

/// <summary>Switches itself off when its time is over, also while the game is closed.</summary>
public class TimedBoost(string instanceId, string staticDataId) : Boost(instanceId, staticDataId), ITimedBoost
{
    private ITimedBoostData _timedBoostData = null!;
    private ITimedBoostSavedData _timedBoostSavedData = null!;
    private ITimerService _timerService = null!;
    private ITimerSubscription? _subscription;

    public override IModifierDataCollection modifierDataCollection => _timedBoostData;
    public override IBoostData boostData => _timedBoostData;
    public override IBoostSavedData boostSavedData => _timedBoostSavedData;
    public virtual ITimerSubscription? timerSubscription => _subscription;
    public virtual ITimedBoostData timedBoostData => _timedBoostData;
    public virtual ITimedBoostSavedData timedBoostSavedData => _timedBoostSavedData;
    public virtual long timeRemaining => Math.Max(0, _timedBoostSavedData.timeCompleted - _timerService.gameTimestamp);

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _timerService = resolver.Resolve<ITimerService>();
        _timedBoostData = resolver.Resolve<ITimedBoostData>(staticDataId);
        _timedBoostSavedData = resolver.Resolve<ITimedBoostSavedData>(instanceId);
    }

    public override void Initialize()
    {
        if (isActive)
            Subscribe(500);
    }

    public override void Activate()
    {
        Toggle(true);
        _timerService.Unsubscribe(this);
        Subscribe(250);
    }

    public override void Deactivate()
    {
        Toggle(false);
        PloventLog.Log("TimedBoost Deactivate Unsubscribe");
        _timerService.Unsubscribe(this);
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        PloventLog.Log("TimedBoost Cleanup Unsubscribe");
        _timerService.Unsubscribe(this);
        _subscription = null;
        _timedBoostData = null!;
        _timedBoostSavedData = null!;
        _timerService = null!;
        base.Cleanup(entityLoaderService);
    }

    public virtual void UpdateProgression(float progression)
    {
    }

    public virtual void OnTimerEnded(long count)
    {
        PloventLog.Log($"TimedBoost OnTimerEnded count {count}");
        Deactivate();
    }

    private void Toggle(bool activate)
    {
        var action = _actionService.Get<ToggleTimedBoostStateAction>();
        action.Initialize(this, activate);
        _actionService.Dispatch(action, this);
    }

    private void Subscribe(int priority)
    {
        _subscription = new TimerSubscription(timeRemaining, priority: priority);
        _timerService.Subscribe(this);
    }
}
