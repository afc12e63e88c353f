/*
 * Holds the stored settings of timed crates: the reward inside, the first wait and the later
 * waits. Waits are stored in seconds and read in milliseconds, the form in which they are added to
 * the game clock. Each class creates both a runtime crate and the saved data that goes with it.
 */
namespace Plovent.Implementation;

/// <summary>A crate that fills by time: what it pays and how long each wait is.</summary>
[Record]
public class TimedRewardData : ITimedRewardData, ICheckedData
{
    [Stored] private string _id = "";
    [Stored, GuidReference(typeof(IRewardData))] private string _rewardId = "";
    [Stored] private float _durationInSeconds;
    [Stored] private float _initialDurationInSeconds;
    [Stored] private bool _isContentSpecific;

    public TimedRewardData()
    {
    }

    public TimedRewardData(string id, string rewardId, float durationInSeconds, float initialDurationInSeconds, bool isContentSpecific)
    {
        _id = id;
        _rewardId = rewardId;
        _durationInSeconds = durationInSeconds;
        _initialDurationInSeconds = initialDurationInSeconds;
        _isContentSpecific = isContentSpecific;
    }

    /// <summary>
    /// Copies the id as well. Given a TimerTrunkData, it takes over only the fields of this class,
    /// so the stage id is left out.
    /// </summary>
    public TimedRewardData(TimedRewardData other)
        : this(other._id, other._rewardId, other._durationInSeconds, other._initialDurationInSeconds, other._isContentSpecific)
    {
    }

    public string id => _id;
    public string rewardId => _rewardId;
    public long duration => TimerUtil.SecondsToMilliseconds(_durationInSeconds);
    public long initialDuration => TimerUtil.SecondsToMilliseconds(_initialDurationInSeconds);
    public bool isContentSpecific => _isContentSpecific;

    public virtual IEntity CreateEntity(string instanceId) => new TimedReward(instanceId, _id);

    public virtual ISavedData CreateSavedData(string savedId) => new TimedRewardSavedData(savedId);

    /// <summary>
    /// Zero is allowed for both waits and means ready at once. GetType names the actual class, so
    /// faults in trunk settings are reported under TimerTrunkData.
    /// </summary>
    public IEnumerable<string> FindFaults()
    {
        if (_durationInSeconds < 0)
            yield return $"{GetType().Name} with id {id} cannot have _durationInSeconds < 0 ";
        if (_initialDurationInSeconds < 0)
            yield return $"{GetType().Name} with id {id} cannot have _initialDurationInSeconds < 0 ";
    }
}

/// <summary>A timed crate that a stage unlocks.</summary>
[Record]
public class TimerTrunkData : TimedRewardData, ITimerTrunkData
{
    [Stored, GuidReference(typeof(IStageData))] private string _unlockStageId = "";

    public TimerTrunkData()
    {
    }

    public TimerTrunkData(string id, string rewardId, float durationInSeconds, float initialDurationInSeconds, bool isContentSpecific, string unlockStageId)
        : base(id, rewardId, durationInSeconds, initialDurationInSeconds, isContentSpecific) => _unlockStageId = unlockStageId;

    /// <summary>
    /// TimerTrunk.Unlock does not compare this with the player's stage; that test is up to its
    /// caller.
    /// </summary>
    public string unlockStageId => _unlockStageId;

    public override IEntity CreateEntity(string instanceId) => new TimerTrunk(instanceId, id);

    /// <summary>
    /// Goes together with CreateEntity: a TimerTrunk needs saved data that has the unlocked flag.
    /// </summary>
    public override ISavedData CreateSavedData(string savedId) => new TimerTrunkSavedData(savedId);
}

[Record]
public class TimedRewardDataAsset : RewardDataAsset<TimedRewardData>;

[Record]
public class TimerTrunkDataAsset : RewardDataAsset<TimerTrunkData>;
