/*
 * Carries the events and state changes of timed crates. The start and available actions only name
 * the crate, which they keep in the entity of their base class. The three state actions change
 * saved data: each gets its crate through Initialize, does the work in Apply and lets go of the
 * crate in ResetAction. Initialize must therefore run before Apply.
 */
namespace Plovent.Implementation;

/// <summary>The wait for a timed crate has begun.</summary>
public class TimedRewardStartAction : EntityAction
{
    public ITimedReward timedReward
    {
        get => (ITimedReward)entity;
        set => entity = value;
    }
}

/// <summary>The wait for a timed crate is over.</summary>
public class TimedRewardAvailableAction : EntityAction
{
    public ITimedReward timedReward
    {
        get => (ITimedReward)entity;
        set => entity = value;
    }
}

/// <summary>Starts the first wait of a timed crate.</summary>
public class TimedRewardInitializeStateAction : BaseAction, IStateAction
{
    private ITimedReward _timedReward = null!;
    private ITimerService _timerService = null!;

    public ITimedReward timedReward => _timedReward;

    public void Inject(IResolver resolver) => _timerService = resolver.Resolve<ITimerService>();

    public void Initialize(ITimedReward timedReward) => _timedReward = timedReward;

    /// <summary>
    /// The end time is the game clock plus initialDuration. A negative duration is logged and still
    /// applied: the end then lies before the start, durationRemaining clamps to 0 and the crate
    /// counts as waited out at once.
    /// </summary>
    public void Apply()
    {
        var initialDuration = _timedReward.timedRewardData.initialDuration;
        if (initialDuration < 0)
            PloventLog.LogError($"{_timedReward.GetType().Name} with id {_timedReward.instanceId} cannot have initialDuration < 0 ");
        _timedReward.timedRewardSavedData.SetEndTime(_timerService.gameTimestamp, initialDuration);
    }

    public override void ResetAction() => _timedReward = null!;
}

/// <summary>Pays a timed crate and starts its next wait.</summary>
public class ClaimTimedRewardStateAction : GrantRewardStateAction
{
    private ITimedReward _timedReward = null!;
    private ITimerService _timerService = null!;

    /// <summary>
    /// Lists the base type too, so that the claim also goes out as a granted reward.
    /// </summary>
    public ClaimTimedRewardStateAction() => _typesToDispatchAs = [typeof(ClaimTimedRewardStateAction), typeof(GrantRewardStateAction)];

    public ITimedReward timedReward => _timedReward;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _timerService = resolver.Resolve<ITimerService>();
    }

    public void Initialize(ITimedReward timedReward) => _timedReward = timedReward;

    public override void Apply()
    {
        // Passes the crate's own id, not that of the reward inside it. The crate's
        // CalculatePayouts pays only while no wait is running, so the grant has to come before
        // SetEndTime.
        GrantRewards([_timedReward.staticDataId], _randomService.GetRandomSeed(), "", "gachaReward", "timedGacha", "");
        var duration = _timedReward.timedRewardData.duration;
        if (duration < 0)
            PloventLog.LogError($"{_timedReward.GetType().Name} with id {_timedReward.instanceId} cannot have duration < 0 ");
        _timedReward.timedRewardSavedData.SetEndTime(_timerService.gameTimestamp, duration);
    }

    public override void ResetAction()
    {
        base.ResetAction();
        _timedReward = null!;
    }
}

/// <summary>Unlocks a timed crate for good.</summary>
public class TimerTrunkUnlockedStateAction : BaseAction, IStateAction
{
    private ITimerTrunk? _trunk;

    public ITimerTrunk? trunk => _trunk;

    public void Inject(IResolver resolver)
    {
    }

    public void Initialize(ITimedReward timedReward)
    {
        _trunk = timedReward as ITimerTrunk;
        if (_trunk == null)
            PloventLog.LogException(new DataException(
                $"TimerTrunk not found while attempting to initialize {nameof(TimerTrunkUnlockedStateAction)}"));
    }

    /// <summary>
    /// Does nothing when Initialize was given a crate that is no trunk; that case has been logged
    /// there.
    /// </summary>
    public void Apply() => _trunk?.timerTrunkSavedData.SetUnlocked(true);

    public override void ResetAction() => _trunk = null;
}
