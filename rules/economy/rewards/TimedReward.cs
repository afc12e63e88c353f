/*
 * Runs crates that pay a reward after a wait and then wait again. Initialize sets the first end
 * time if none is saved and calls Start, which subscribes to the timer service; OnTimerEnded
 * announces that the wait is over, and Claim dispatches the paying action and calls Start again.
 * Whether a crate is ready is worked out from the saved end time and the game clock, not from the
 * timer event. TimerTrunk puts a lock in front of this cycle. Inject must come before Initialize.
 */
namespace Plovent.Implementation;

/// <summary>A crate that can be opened whenever its wait is over. The wait goes on while the game is closed.</summary>
public class TimedReward(string instanceId, string staticDataId) : ITimedReward
{
    protected IActionService _actionService = null!;

    private readonly string _instanceId = instanceId;
    private readonly string _staticDataId = staticDataId;
    private ITimerSubscription? _timerSubscription;
    private ITimedRewardData _timedRewardData = null!;
    private ITimedRewardSavedData _timedRewardSavedData = null!;
    private ITimerService _timerService = null!;
    private IRewardService _rewardService = null!;

    public virtual string instanceId => _instanceId;
    public virtual string staticDataId => _staticDataId;
    public virtual ITimerSubscription? timerSubscription => _timerSubscription;
    public virtual ITimedRewardData timedRewardData => _timedRewardData;
    public virtual IRewardData? rewardData => _timedRewardData;
    public virtual IPayoutEntityData? payoutEntityData => _timedRewardData;
    public virtual ITimedRewardSavedData timedRewardSavedData => _timedRewardSavedData;

    /// <summary>
    /// Share of the wait that has passed. With a start at 1000, an end at 5000 and the clock at
    /// 2000, 3000 remain and the result is 1 - 3000 / 4000 = 0.25. The early 1 also keeps a
    /// finished wait of length 0 from dividing by zero.
    /// </summary>
    public virtual float progress
    {
        get
        {
            var remaining = durationRemaining;
            return remaining < 1 ? 1 : 1 - (float)remaining / (_timedRewardSavedData.timeCompleted - _timedRewardSavedData.timeStarted);
        }
    }

    public virtual long durationRemaining => Math.Max(0, _timedRewardSavedData.timeCompleted - _timerService.gameTimestamp);

    public virtual void Inject(IResolver resolver)
    {
        // Settings are found by the data id, the wait by the instance id, so two crates made from
        // the same data keep separate waits.
        _timedRewardData = resolver.Resolve<ITimedRewardData>(staticDataId);
        _timedRewardSavedData = resolver.Resolve<ITimedRewardSavedData>(instanceId);
        _actionService = resolver.Resolve<IActionService>();
        _timerService = resolver.Resolve<ITimerService>();
        _rewardService = resolver.Resolve<IRewardService>();
    }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        // Needs the timer service, so it goes before the fields are cleared.
        UnsubscribeTimer();
        _timerSubscription = null;
        _timedRewardData = null!;
        _timedRewardSavedData = null!;
        _actionService = null!;
        _timerService = null!;
        _rewardService = null!;
    }

    public virtual void Initialize()
    {
        // After a reload hasStarted is true and the saved end time stands; setting a new one here
        // would restart the wait.
        if (!_timedRewardSavedData.hasStarted)
        {
            var action = _actionService.Get<TimedRewardInitializeStateAction>();
            action.Initialize(this);
            _actionService.Dispatch(action, this);
        }
        Start();
    }

    public virtual void UpdateProgression(float progression)
    {
    }

    public virtual void OnTimerEnded(long count)
    {
        var action = _actionService.Get<TimedRewardAvailableAction>();
        action.timedReward = this;
        _actionService.Dispatch(action, this);
    }

    public virtual bool CanClaim(bool ignoreFallback) =>
        durationRemaining == 0 && _rewardService.GetReward<IReward>(_timedRewardData.rewardId)?.CanClaim(ignoreFallback) == true;

    public virtual void Claim()
    {
        if (!CanClaim(false))
            return;
        // The action moves the end time and Start builds the new subscription from what then
        // remains, so the dispatch goes first.
        var action = _actionService.Get<ClaimTimedRewardStateAction>();
        action.Initialize(this);
        _actionService.Dispatch(action, this);
        Start();
    }

    /// <summary>
    /// CanClaim has already found the reward, so the second lookup is not tested for null. Calling
    /// this does not restart the wait; Claim does.
    /// </summary>
    public virtual CurrencyAmount[] CalculatePayouts() => CanClaim(false)
        ? _rewardService.GetReward<IReward>(_timedRewardData.rewardId)!.CalculatePayouts()
        : this.ReportNothingToClaim();

    protected virtual void SubscribeTimer()
    {
        // Subscribe is given only the crate, so the subscription is put in its property first.
        _timerSubscription = new TimerSubscription(durationRemaining);
        _timerService.Subscribe(this);
    }

    protected virtual void UnsubscribeTimer() => _timerService.Unsubscribe(this);

    /// <summary>A crate whose wait is over already is announced before its start is.</summary>
    protected virtual void Start()
    {
        UnsubscribeTimer();
        SubscribeTimer();
        var action = _actionService.Get<TimedRewardStartAction>();
        action.timedReward = this;
        _actionService.Dispatch(action, this);
    }
}

/// <summary>A timed crate that is locked, and does not wait yet, until the player reaches its stage.</summary>
public class TimerTrunk(string instanceId, string staticDataId) : TimedReward(instanceId, staticDataId), ITimerTrunk
{
    private ITimerTrunkSavedData _timerTrunkSavedData = null!;
    private ITimerTrunkData _timerTrunkData = null!;

    public ITimerTrunkSavedData timerTrunkSavedData => _timerTrunkSavedData;
    public ITimerTrunkData timerTrunkData => _timerTrunkData;
    public bool isUnlocked => _timerTrunkSavedData.unlocked;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _timerTrunkData = resolver.Resolve<ITimerTrunkData>(staticDataId);
        _timerTrunkSavedData = resolver.Resolve<ITimerTrunkSavedData>(instanceId);
    }

    public override void Initialize()
    {
        if (isUnlocked)
            base.Initialize();
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _timerTrunkSavedData = null!;
        _timerTrunkData = null!;
        base.Cleanup(entityLoaderService);
    }

    /// <summary>
    /// A locked trunk that has never waited has no end time, so durationRemaining is 0 and the base
    /// test alone could take it for ready.
    /// </summary>
    public override bool CanClaim(bool ignoreFallback) => isUnlocked && base.CanClaim(ignoreFallback);

    /// <summary>False when it was unlocked before.</summary>
    public bool Unlock()
    {
        if (isUnlocked)
            return false;
        var action = _actionService.Get<TimerTrunkUnlockedStateAction>();
        action.Initialize(this);
        _actionService.Dispatch(action, this);
        // Has to follow the dispatch, because Initialize does nothing while isUnlocked is false.
        // The first wait thus begins at the unlock.
        Initialize();
        return true;
    }
}
