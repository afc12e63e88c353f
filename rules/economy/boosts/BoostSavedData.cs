/*
 * Keeps the lasting state of boosts and timed activatables: whether they are on and when they end.
 * Changes set the fields first and then call Save, so the new values are the ones kept. Switching
 * a boost off deletes its record, whereas ending a timed activatable saves it with isComplete set,
 * so the end is remembered.
 */
namespace Plovent.Implementation;

/// <summary>Exists only while its boost is on.</summary>
[Record]
public class BoostSavedData : BaseSavedData, IBoostSavedData
{
    [Stored] private bool _isActive;

    public BoostSavedData()
    {
    }

    public BoostSavedData(string savedId) : base(savedId)
    {
    }

    public bool isActive => _isActive;

    public virtual void Activate()
    {
        _isActive = true;
        Save();
    }

    public virtual void Deactivate()
    {
        _isActive = false;
        Delete();
    }

    public override void Reset()
    {
        _isActive = false;
        base.Reset();
    }
}

/// <summary>Also knows when the boost ends.</summary>
[Record]
public class TimedBoostSavedData : BoostSavedData, ITimedBoostSavedData
{
    [Stored, WaitEnd] private long _timeCompleted;

    public TimedBoostSavedData()
    {
    }

    public TimedBoostSavedData(string savedId) : base(savedId)
    {
    }

    public long timeCompleted => _timeCompleted;

    /// <summary>
    /// Leaves isActive alone, so a boost that starts must be activated as well, as
    /// ToggleTimedBoostStateAction does just before.
    /// </summary>
    public virtual void SetEndTime(long endTime)
    {
        _timeCompleted = endTime;
        Save();
    }

    /// <summary>
    /// Clears the end before the base method switches the flag off and deletes the record, so no
    /// old end stays in the object.
    /// </summary>
    public override void Deactivate()
    {
        _timeCompleted = 0;
        base.Deactivate();
    }

    public override void Reset()
    {
        _timeCompleted = 0;
        base.Reset();
    }
}

/// <summary>When the limited time of an activatable ends, and whether it is over for good.</summary>
[Record]
public class TimedActivatableSavedData : BaseSavedData, ITimedActivatableSavedData
{
    [Stored, WaitEnd] private long _timeCompleted;
    [Stored] private bool _isComplete;

    public TimedActivatableSavedData()
    {
    }

    public TimedActivatableSavedData(string savedId) : base(savedId)
    {
    }

    public long timeCompleted => _timeCompleted;
    public bool isComplete => _isComplete;

    public virtual void SetEndTime(long newEndTimestamp)
    {
        _timeCompleted = newEndTimestamp;
        Save();
    }

    /// <summary>
    /// Pulls the end to the present moment: stopped at 5,000 with an end at 9,000, it keeps 5,000.
    /// SetEndTime does not touch _isComplete; Reset is what clears it.
    /// </summary>
    public virtual void Deactivate()
    {
        _timeCompleted = timerService.gameTimestamp;
        _isComplete = true;
        Save();
    }

    public override void Reset()
    {
        _timeCompleted = 0;
        _isComplete = false;
        base.Reset();
    }
}
