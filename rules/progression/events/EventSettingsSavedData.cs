/*
 * Keeps the player's progress in one event run: milestone results, start and end times, currency
 * and what has been claimed. The changes made during play go through methods that write a field
 * and then call Save, mostly by way of the private Set helper. The milestone list is seeded from
 * the event's data in the constructor, and Deserialize fits stored results to that list, so the
 * constructor has to run with the current ids first.
 */
namespace Plovent.Implementation;

/// <summary>How one run of a live event went for the player. It outlives the records of the event's tower.</summary>
[Record]
public class EventSettingsSavedData : BaseSavedData, IEventSettingsSavedData
{
    [Stored] private MilestoneCompletionInfo[] _milestoneCompletionInfo = [];
    [Stored] private bool _areRewardsClaimed;
    [Stored] private bool _areLeaderboardRewardsClaimed;
    [Stored] private string[] _leaderboardRewardEarnedIds = [];
    [Stored] private bool _areSoftCurrencyClaimed;
    [Stored] private long _timeStartedTimestamp;
    [Stored] private long _timeCompletedTimestamp;
    [Stored] private long _timeLastPlayed;
    [Stored] private double _softCurrencyOwned;
    [Stored] private double _gameCurrencyEarned;
    [Stored] private bool _isComplete;

    public EventSettingsSavedData() { }

    /// <summary>
    /// Makes one entry for each id, in the order given; Deserialize later treats this list as the
    /// one to keep.
    /// </summary>
    public EventSettingsSavedData(string savedId, string[] milestoneIds) : base(savedId) =>
        _milestoneCompletionInfo = Array.ConvertAll(milestoneIds, id => new MilestoneCompletionInfo(id));

    public MilestoneCompletionInfo[] milestoneCompletionInfo => _milestoneCompletionInfo;

    /// <summary>0 for an event that was never entered.</summary>
    public long timeStartedTimestamp => _timeStartedTimestamp;

    /// <summary>The planned end while the event runs, then the moment at which it was ended.</summary>
    public long timeCompletedTimestamp => _timeCompletedTimestamp;

    public long timeLastPlayed => _timeLastPlayed;
    public bool areRewardsClaimed => _areRewardsClaimed;
    public bool areLeaderboardRewardsClaimed => _areLeaderboardRewardsClaimed;
    public string[] leaderboardRewardEarnedIds => _leaderboardRewardEarnedIds;
    public bool areSoftCurrencyClaimed => _areSoftCurrencyClaimed;
    public double softCurrencyOwned => _softCurrencyOwned;
    public double gameCurrencyEarned => _gameCurrencyEarned;
    public bool isComplete => _isComplete;

    /// <summary>
    /// With completed false this only moves the projected time, and it may be called again. Once an
    /// entry is completed it is frozen: after (m1, 500, false) and (m1, 450, true), a call with
    /// (m1, 600, false) changes nothing and 450 stays.
    /// </summary>
    public void SetMilestoneCompletionTime(string milestoneId, long timestamp, bool completed)
    {
        if (Array.Find(_milestoneCompletionInfo, info => info.milestoneId == milestoneId) is not { } found)
        {
            PloventLog.LogError($"Attempted to complete an IMilestone <b>{milestoneId}</b> not found in IEventSettings");
            return;
        }
        if (found.completed)
            return;
        found.projectedCompletionTime = timestamp;
        found.completed = completed;
        Save();
    }

    public void StartEvent(long startTimestamp) => Set(out _timeStartedTimestamp, startTimestamp);
    /// <summary>
    /// Only raises the flag. The moment of the end is written separately through SetEventEndTime.
    /// </summary>
    public void EndEvent() => Set(out _isComplete, true);
    public void SetEventEndTime(long timestamp) => Set(out _timeCompletedTimestamp, timestamp);
    public void SetRewardsClaimed() => Set(out _areRewardsClaimed, true);
    /// <summary>
    /// This overload marks the rewards as claimed; the one that takes ids leaves the flag alone.
    /// </summary>
    public void SetLeaderboardRewardsClaimed() => Set(out _areLeaderboardRewardsClaimed, true);

    /// <summary>Notes what the player's place has earned; it is not claimed by that.</summary>
    public void SetLeaderboardRewardsClaimed(string[] rewardIds) => Set(out _leaderboardRewardEarnedIds, rewardIds);

    public void SetSoftCurrencyClaimed() => Set(out _areSoftCurrencyClaimed, true);
    public void SetSoftCurrencyOwned(double value) => Set(out _softCurrencyOwned, value);
    /// <summary>
    /// Adds to the total, where SetSoftCurrencyOwned replaces its value. The sum is worked out
    /// before Set writes to the field, so passing the same field as the out argument is sound.
    /// </summary>
    public void AddGameCurrencyEarned(double value) => Set(out _gameCurrencyEarned, _gameCurrencyEarned + value);
    public void SetLastPlayedTime(long timestamp) => Set(out _timeLastPlayed, timestamp);

    /// <summary>The milestones are the data's, whatever they were when the record was stored.</summary>
    public override bool Deserialize(out ISavedData savedData)
    {
        // Must be taken before the base call, because that call puts the stored milestones into
        // the same field.
        var wanted = _milestoneCompletionInfo;
        if (!base.Deserialize(out savedData))
            return false;
        var stored = _milestoneCompletionInfo;
        foreach (var gone in stored.ExceptBy(wanted.Select(info => info.milestoneId), info => info.milestoneId))
            PloventLog.LogWarning($"{savedId} no longer has the milestone {gone.milestoneId}.");
        // Keeps the order and ids of the current data. With wanted a, b and stored b, c, the
        // result is a new a and the stored b, while c is dropped after the warning above. The
        // merged list is not saved here.
        _milestoneCompletionInfo = Array.ConvertAll(wanted, info => Array.Find(stored, known => known.milestoneId == info.milestoneId) ?? info);
        return true;
    }

    public override void Reset()
    {
        // Builds new entries with the same ids, so the milestones stay known while their results
        // are lost. An array fetched earlier keeps the old entries.
        _milestoneCompletionInfo = Array.ConvertAll(_milestoneCompletionInfo, info => new MilestoneCompletionInfo(info.milestoneId));
        _areRewardsClaimed = _areLeaderboardRewardsClaimed = _areSoftCurrencyClaimed = _isComplete = false;
        _leaderboardRewardEarnedIds = [];
        _timeStartedTimestamp = _timeCompletedTimestamp = 0;
        _softCurrencyOwned = _gameCurrencyEarned = 0;
        base.Reset();
    }

    /// <summary>
    /// Saves even if the value is unchanged, so a run of setter calls means as many saves.
    /// </summary>
    private void Set<T>(out T field, T value)
    {
        field = value;
        Save();
    }
}
