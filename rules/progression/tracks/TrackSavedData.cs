namespace Plovent.Implementation;

/// <summary>Where a track stands.</summary>
[Record]
public class TrackSavedData : BaseSavedData, ITrackSavedData
{
    [Stored] private bool _isActive;
    [Stored] private int _currentActivatableIndex;

    public TrackSavedData() { }

    public TrackSavedData(string savedId) : base(savedId) { }

    public bool isActive => _isActive;
    public int currentActivatableIndex => _currentActivatableIndex;

    public void Activate()
    {
        _isActive = true;
        Save();
    }

    public virtual void Deactivate()
    {
        _isActive = false;
        Save();
    }

    public void CompleteCurrentActivatable()
    {
        _currentActivatableIndex++;
        Save();
    }

    public override void Reset()
    {
        _isActive = false;
        _currentActivatableIndex = 0;
        base.Reset();
    }
}

[Record]
public class MilestoneTrackSavedData : TrackSavedData, IMilestoneTrackSavedData
{
    [Stored] private bool _areRewardsClaimed;
    [Stored] private bool _isComplete;

    public MilestoneTrackSavedData() { }

    public MilestoneTrackSavedData(string savedId) : base(savedId) { }

    public bool areRewardsClaimed => _areRewardsClaimed;
    public bool isComplete => _isComplete;

    /// <summary>A track that is switched off is over, and pays what it has passed.</summary>
    public override void Deactivate()
    {
        _isComplete = true;
        base.Deactivate();
    }

    public void SetTrackComplete()
    {
        _isComplete = true;
        Save();
    }

    public void SetRewardsClaimed()
    {
        _areRewardsClaimed = true;
        Save();
    }

    public override void Reset()
    {
        _areRewardsClaimed = _isComplete = false;
        base.Reset();
    }
}

[Record]
public class TimedTrackSavedData : TimedActivatableSavedData, ITimedTrackSavedData
{
    [Stored] private bool _areRewardsClaimed;

    public TimedTrackSavedData() { }

    public TimedTrackSavedData(string savedId) : base(savedId) { }

    public bool areRewardsClaimed => _areRewardsClaimed;

    public void SetRewardsClaimed()
    {
        _areRewardsClaimed = true;
        Save();
    }

    public override void Reset()
    {
        _areRewardsClaimed = false;
        base.Reset();
    }
}
