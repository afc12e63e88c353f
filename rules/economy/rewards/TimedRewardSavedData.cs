/*
 * Stores when a crate's wait began and when it ends, and for trunks whether the lock is open.
 * SetEndTime and SetUnlocked change the fields first and then call Save. Reset clears them before
 * handing on to the base class.
 */
namespace Plovent.Implementation;

/// <summary>The running wait for a timed crate.</summary>
[Record]
public class TimedRewardSavedData : BaseSavedData, ITimedRewardSavedData
{
    [Stored, WaitEnd] private long _timeCompleted;
    [Stored, WaitStart] private long _timeStarted;

    public TimedRewardSavedData()
    {
    }

    public TimedRewardSavedData(string savedId) : base(savedId)
    {
    }

    /// <summary>
    /// A start time of 0 stands for a crate that has not waited yet, the state that Reset restores.
    /// </summary>
    public bool hasStarted => _timeStarted > 0;
    public long timeStarted => _timeStarted;
    public long timeCompleted => _timeCompleted;

    public virtual void SetEndTime(long startTime, long duration)
    {
        _timeCompleted = startTime + duration;
        _timeStarted = startTime;
        Save();
    }

    public override void Reset()
    {
        _timeCompleted = 0;
        _timeStarted = 0;
        base.Reset();
    }
}

/// <summary>Also knows whether the crate has been unlocked.</summary>
[Record]
public class TimerTrunkSavedData : TimedRewardSavedData, ITimerTrunkSavedData
{
    [Stored] private bool _unlocked;

    public TimerTrunkSavedData()
    {
    }

    public TimerTrunkSavedData(string savedId) : base(savedId)
    {
    }

    public bool unlocked => _unlocked;

    public virtual void SetUnlocked(bool isUnlocked)
    {
        _unlocked = isUnlocked;
        Save();
    }

    /// <summary>
    /// Locks the trunk again and, through the base, clears its wait, so the next unlock starts with
    /// initialDuration.
    /// </summary>
    public override void Reset()
    {
        _unlocked = false;
        base.Reset();
    }
}
