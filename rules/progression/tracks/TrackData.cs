/*
 * Defines the stored settings of the track kinds and builds the objects that run them. Each
 * concrete class creates its matching entity with its own id, by which the entity later resolves
 * these settings, and the saved data comes from the nearest CreateSavedData override. FindFaults
 * yields readable messages about bad settings instead of throwing. The timed classes hold the id
 * of another track rather than a chain of their own.
 */
namespace Plovent.Implementation;

/// <summary>The goals or milestones of a track in their order, and the content in which it pays.</summary>
public abstract class TrackData : ITrackData, ICheckedData
{
    [Stored] private string _id = "";
    /// <summary>
    /// The order is the order of play. Reordering it shifts which link a saved index points to.
    /// </summary>
    [Stored, GuidReference(typeof(IActivatableData))] private string[] _activatableIds = [];
    [Stored] private bool _defaultActive;
    [Stored] private bool _isContentSpecific;
    [Stored, GuidReference(typeof(IContentData))] private string _claimInContentId = "";

    protected TrackData() { }

    protected TrackData(string id, string[] activatableIds, bool defaultActive, bool isContentSpecific, string claimInContentId)
    {
        _id = id;
        _activatableIds = activatableIds;
        _defaultActive = defaultActive;
        _isContentSpecific = isContentSpecific;
        _claimInContentId = claimInContentId;
    }

    public string id => _id;
    public string[] activatableIds => _activatableIds;
    public bool defaultActive => _defaultActive;
    public bool isContentSpecific => _isContentSpecific;
    public string claimInContentId => _claimInContentId;

    public abstract IEntity CreateEntity(string instanceId);

    /// <summary>
    /// Goal tracks use this plain saved data. A track that needs more state must override it, or
    /// the cast in its entity fails.
    /// </summary>
    public virtual ISavedData CreateSavedData(string savedId) => new TrackSavedData(savedId);

    public virtual IEnumerable<string> FindFaults()
    {
        // Track.Initialize logs an error for the same case at run time.
        if (_activatableIds.Length == 0)
            yield return "No IActivatables in ITrackData with id " + id;
    }
}

[Record]
public class GoalTrackData : TrackData
{
    public GoalTrackData() { }

    public GoalTrackData(string id, string[] activatableIds, bool defaultActive, bool isContentSpecific, string claimInContentId)
        : base(id, activatableIds, defaultActive, isContentSpecific, claimInContentId) { }

    public override IEntity CreateEntity(string instanceId) => new GoalTrack(instanceId, id);
}

[Record]
public class PassiveGoalTrackData : GoalTrackData
{
    public PassiveGoalTrackData() { }

    public PassiveGoalTrackData(string id, string[] activatableIds, bool defaultActive, bool isContentSpecific, string claimInContentId)
        : base(id, activatableIds, defaultActive, isContentSpecific, claimInContentId) { }

    /// <summary>
    /// The sole difference from GoalTrackData: the same settings drive another entity.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new PassiveGoalTrack(instanceId, id);
}

/// <summary>Also names the content in which the track counts, and one reward for each milestone.</summary>
[Record]
public class MilestoneTrackData : TrackData, IMilestoneTrackData
{
    [Stored, GuidReference(typeof(IContentData))] private string _trackContentId = "";
    /// <summary>
    /// Entry 0 belongs to milestone 0, and so on; GetRewardIds pays the leading entries.
    /// </summary>
    [Stored, GuidReference(typeof(IRewardData))] private string[] _rewardIds = [];

    public MilestoneTrackData() { }

    public MilestoneTrackData(string id, string[] activatableIds, bool defaultActive, bool isContentSpecific, string claimInContentId,
        string trackContentId, string[] rewardIds) : base(id, activatableIds, defaultActive, isContentSpecific, claimInContentId)
    {
        _trackContentId = trackContentId;
        _rewardIds = rewardIds;
    }

    public string trackContentId => _trackContentId;
    public string[] rewardIds => _rewardIds;

    public override IEntity CreateEntity(string instanceId) => new MilestoneTrack(instanceId, id);

    /// <summary>
    /// Required by MilestoneTrack, which casts its saved data to IMilestoneTrackSavedData.
    /// </summary>
    public override ISavedData CreateSavedData(string savedId) => new MilestoneTrackSavedData(savedId);

    /// <summary>
    /// Looks the reward up by position. With milestones a, b, c and rewards x, y, the id b gives y.
    /// The id c has no partner and an unknown id has index -1; both yield null and so throw. An
    /// empty entry is returned as it is.
    /// </summary>
    public string GetMappedRewardId(string milestoneId) => _rewardIds.ElementAtOrDefault(Array.IndexOf(activatableIds, milestoneId))
        ?? throw new DataNotFoundException("Could not find mapped rewardId for milestone: " + milestoneId);

    public override IEnumerable<string> FindFaults()
    {
        // An overriding iterator has to pass the base messages on one by one, or the check for an
        // empty chain would be lost.
        foreach (var fault in base.FindFaults())
            yield return fault;
        if (_rewardIds.Length != activatableIds.Length)
            yield return id + " does not contain the same number of activatableIds as rewardIds";
        // Reports empty strings as well as nulls, with one message for each such entry, so two
        // gaps give two equal messages.
        foreach (var _ in _rewardIds.Where(string.IsNullOrEmpty))
            yield return id + " rewardIds contains a null entry.";
    }
}

/// <summary>Runs another track for a fixed time.</summary>
public abstract class TimedTrackData : TimedActivatableData, ITimedTrackData
{
    protected TimedTrackData() { }

    protected TimedTrackData(string id, string activatableId, float durationInSeconds, bool defaultActive, bool isContentSpecific)
        : base(id, activatableId, durationInSeconds, defaultActive, isContentSpecific) { }

    /// <summary>
    /// TimedTrack casts its saved data to ITimedTrackSavedData, which carries the claimed flag.
    /// </summary>
    public override ISavedData CreateSavedData(string savedId) => new TimedTrackSavedData(savedId);
}

[Record]
public class TimedGoalTrackData : TimedTrackData
{
    public TimedGoalTrackData() { }

    public TimedGoalTrackData(string id, string activatableId, float durationInSeconds, bool defaultActive, bool isContentSpecific)
        : base(id, activatableId, durationInSeconds, defaultActive, isContentSpecific) { }

    /// <summary>
    /// The entity works on an IGoalTrack, so activatableId has to name a goal track.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new TimedGoalTrack(instanceId, id);
}

[Record]
public class TimedMilestoneTrackData : TimedTrackData
{
    public TimedMilestoneTrackData() { }

    public TimedMilestoneTrackData(string id, string activatableId, float durationInSeconds, bool defaultActive, bool isContentSpecific)
        : base(id, activatableId, durationInSeconds, defaultActive, isContentSpecific) { }

    /// <summary>
    /// Here activatableId has to name a milestone track.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new TimedMilestoneTrack(instanceId, id);
}

/// <summary>
/// One asset type for each concrete track record above; the abstract bases have none.
/// </summary>
[Record] public class GoalTrackDataAsset : RecordAsset<GoalTrackData>;
[Record] public class PassiveGoalTrackDataAsset : RecordAsset<PassiveGoalTrackData>;
[Record] public class MilestoneTrackDataAsset : RecordAsset<MilestoneTrackData>;
[Record] public class TimedGoalTrackDataAsset : RecordAsset<TimedGoalTrackData>;
[Record] public class TimedMilestoneTrackDataAsset : RecordAsset<TimedMilestoneTrackData>;
