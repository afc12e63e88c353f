/*
 * Holds the ids and rewards of one run of a live event and builds the run's working objects from
 * them. CreateEntity makes the event itself, and CreateSavedData makes its progress record, seeded
 * with the milestone ids listed here. Those ids are what ties progress to pay: GetMappedRewardId
 * leads from a milestone back to its reward. FindFaults checks the filled-in values and yields a
 * message for a broken rule.
 */
namespace Plovent.Implementation;

/// <summary>One run of a live event: the tower it is played in, and what its milestones and its leaderboard pay.</summary>
[Record]
public class EventSettingsData : IEventSettingsData, ICheckedData
{
    [Stored] private string _id = "";
    [Stored, GuidReference(typeof(IEventContentData))] private string _eventContentId = "";
    [Stored] private string _uniqueEventContentId = "";
    [Stored, GuidReference(typeof(IContentData))] private string _claimInContentId = "";
    [Stored] private MilestoneRewardPair[] _milestoneRewards = [];
    [Stored] private LeaderboardReward[] _leaderboardRewards = [];
    [Stored] private string[] _offersAvailable = [];

    public EventSettingsData() { }

    /// <summary>
    /// The arrays are kept by reference, so a later change to an array passed in also shows through
    /// the properties.
    /// </summary>
    public EventSettingsData(string id, string eventContentId, string uniqueEventContentId, string claimInContentId,
        MilestoneRewardPair[] milestoneRewards, LeaderboardReward[] leaderboardRewards, string[]? offersAvailable = null)
    {
        _id = id;
        _eventContentId = eventContentId;
        _uniqueEventContentId = uniqueEventContentId;
        _claimInContentId = claimInContentId;
        _milestoneRewards = milestoneRewards;
        _leaderboardRewards = leaderboardRewards;
        _offersAvailable = offersAvailable ?? [];
    }

    public string id => _id;
    public string eventContentId => _eventContentId;

    /// <summary>The tower's instance id in this run, with which the ids of all its saved records begin.</summary>
    public string uniqueEventContentId => _uniqueEventContentId;

    public string claimInContentId => _claimInContentId;
    public MilestoneRewardPair[] milestoneRewards => _milestoneRewards;

    /// <summary>One for each tier, the best first.</summary>
    public LeaderboardReward[] leaderboardRewards => _leaderboardRewards;

    public string[] OffersAvailable => _offersAvailable;
    public bool isContentSpecific => false;

    public IEntity CreateEntity(string instanceId) => new EventSettings(instanceId, _id);

    public ISavedData CreateSavedData(string savedId) =>
        new EventSettingsSavedData(savedId, Array.ConvertAll(_milestoneRewards, pair => pair.milestoneId));

    /// <summary>
    /// If a milestone id is listed twice, the first pair wins. The exception covers both a
    /// milestone that is not listed and a pair whose rewardId is null, so a caller never gets null
    /// back.
    /// </summary>
    public string GetMappedRewardId(string milestoneId) => Array.Find(_milestoneRewards, pair => pair.milestoneId == milestoneId)?.rewardId
        ?? throw new DataNotFoundException("Could not find mapped rewardId for milestone: " + milestoneId);

    /// <summary>
    /// This is an iterator: the checks run only while the caller enumerates, and one object can
    /// yield several messages.
    /// </summary>
    public IEnumerable<string> FindFaults()
    {
        var message = "";
        if (!ValidationHelper.MustBeValidEventFormat(_id, ref message))
            yield return message;
        // The prefix is cut out of _id: "le-05-settings" gives "le-05", and both content ids must
        // begin with that. If _id has no prefix, this check passes and only the format fault above
        // is reported.
        if (!ValidationHelper.MustMatchEventIdPrefix(_eventContentId, _id, ref message) || !ValidationHelper.MustMatchEventIdPrefix(_uniqueEventContentId, _id, ref message))
            yield return message;
        if (_claimInContentId != StandardContent.mgContentId)
            yield return $"{_id} must be claimed in {StandardContent.mgContentId}.";
        // An empty array counts as a fault here, while the offers below may be empty.
        if (!ValidationHelper.ArrayContainsValidItems(_milestoneRewards) || !ValidationHelper.ArrayContainsValidItems(_leaderboardRewards))
            yield return $"{_id} needs rewards for its milestones and for its leaderboard.";
        if (!ValidationHelper.ArrayContainsValidItems(_offersAvailable, allowEmpty: true))
            yield return $"{_id} names an offer without an id.";

        // The three ids share a prefix but must differ as a whole. The chain reports only the
        // first clash, so three equal ids give one message.
        if (_id == _uniqueEventContentId)
            yield return "id has the same value as uniqueEventContentId. Values must be unique.";
        else if (_id == _eventContentId)
            yield return "id has the same value as eventContentId. Values must be unique.";
        else if (_uniqueEventContentId == _eventContentId)
            yield return "uniqueEventContentId has the same value as eventContentId. Values must be unique.";
    }
}

[Record]
public class EventSettingsDataAsset : RecordAsset<EventSettingsData>;
