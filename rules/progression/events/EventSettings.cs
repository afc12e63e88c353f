/*
 * Tells where one run of an event stands and what it pays, and turns every change into a
 * dispatched action instead of writing the saved data itself. The state follows from that data:
 * not started while the start timestamp is below 1, active until isComplete, then over. StartEvent
 * sets the end and the start, milestones receive their times during the run, and EndEvent closes
 * it. After that the claim methods check place and flags, and log a refusal instead of
 * dispatching.
 */
namespace Plovent.Implementation;

/// <summary>One run of a live event, from its start to the claim of its rewards. It is loaded whichever tower the player is in.</summary>
public class EventSettings(string instance, string staticData) : IEventSettings
{
    private IActionService _actionService = null!;
    private ITimerService _timerService = null!;
    private IEntityResolver _entityResolver = null!;
    /// <summary>
    /// Built on the first read of LeaderboardRewardIds; later reads hand out the same array, so
    /// callers must not change it.
    /// </summary>
    private string[]? _leaderboardRewardIds;

    public string instanceId => instance;
    public string staticDataId => staticData;
    public IEventSettingsData eventSettingsData { get; private set; } = null!;
    public IEventSettingsSavedData eventSettingsSavedData { get; private set; } = null!;
    /// <summary>
    /// The pattern also fails on null, so after Cleanup the event counts as inactive and
    /// timeRemaining is 0 instead of an exception.
    /// </summary>
    public bool isActive => eventSettingsSavedData is { timeStartedTimestamp: >= 1, isComplete: false };
    /// <summary>
    /// With the end at 5000 and the clock at 4200 this gives 800; at 5300 it gives 0, not -300.
    /// Reaching 0 does not end the run: it stays active until EndEvent is dispatched.
    /// </summary>
    public long timeRemaining => isActive ? Math.Max(0, eventSettingsSavedData.timeCompletedTimestamp - _timerService.gameTimestamp) : 0;
    public string[] LeaderboardRewardIds => _leaderboardRewardIds ??= GetAllLeaderboardRewardIds();

    public void Inject(IResolver resolver)
    {
        eventSettingsData = resolver.Resolve<IEventSettingsData>(staticDataId);
        eventSettingsSavedData = resolver.Resolve<IEventSettingsSavedData>(instanceId);
        _actionService = resolver.Resolve<IActionService>();
        _timerService = resolver.Resolve<ITimerService>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
    }

    public void Initialize()
    {
        if (string.IsNullOrEmpty(eventSettingsData.eventContentId))
            PloventLog.LogError("Missing required field eventContentId in EventSettingsData " + eventSettingsData.id);
    }

    public void Cleanup(IEntityLoaderService entityLoaderService)
    {
        eventSettingsData = null!;
        eventSettingsSavedData = null!;
        _actionService = null!;
        _timerService = null!;
        _entityResolver = null!;
    }

    public void StartEvent(long startTimestamp, long endTimestamp)
    {
        // Equal timestamps are refused too, so a run has a length of at least 1.
        if (endTimestamp <= startTimestamp)
        {
            PloventLog.LogError($"Did not start event {Run} since endTimestamp is smaller or equal to startTimestamp.");
            return;
        }
        // The end goes first, while the run is not active: afterwards an end that has already
        // passed would be refused, and a player who enters late could not get it set. A completed
        // run has to be reset beforehand, as EventConductorService does.
        SetEventEndTime(endTimestamp);
        Dispatch<EventStartedStateAction>(startTimestamp);
    }

    /// <summary>
    /// Sent with these settings as the target, which is how EventContent hears of it and stops its
    /// milestone.
    /// </summary>
    public void EndEvent(long timestamp) => Dispatch<EventEndedStateAction>(timestamp);

    public void SetEventEndTime(long timestamp)
    {
        // Only an active run is held to this, and an end equal to the present time already counts
        // as past.
        if (isActive && _timerService.gameTimestamp >= timestamp)
            PloventLog.LogError($"Attempted to set {Run} timeCompletedTimestamp to time in the past. timeCompletedTimestamp is not changed.");
        else if (eventSettingsSavedData.isComplete)
            PloventLog.LogError($"Attempted to set {Run} timeCompletedTimestamp for a completed event. timeCompletedTimestamp is not changed.");
        else
            Dispatch<SetEventEndTimeStateAction>(timestamp);
    }

    public bool CanCompleteMilestone(IMilestone? milestone) => milestone is not null && CanCompleteMilestone(milestone.staticDataId);

    /// <summary>
    /// Asks only whether a reward pair names the milestone, not whether it was completed before.
    /// </summary>
    public bool CanCompleteMilestone(string milestoneId) => Array.Exists(eventSettingsData.milestoneRewards, pair => pair.milestoneId == milestoneId);

    public MilestoneCompletionInfo? GetMilestoneCompletionInfo(string milestoneId) =>
        Array.Find(eventSettingsSavedData.milestoneCompletionInfo, info => info.milestoneId == milestoneId);

    public void SetMilestoneCompletionTime(IMilestone? milestone, long timestamp)
    {
        if (milestone is null)
        {
            PloventLog.LogWarning("Cannot SetMilestoneCompletionTime on a null IMilestone.");
            return;
        }
        // An entry must already exist in the saved data; none is added here.
        if (GetMilestoneCompletionInfo(milestone.staticDataId) is null)
        {
            PloventLog.LogError($"MilestoneCompletionInfo associated with IMilestone : {milestone.staticDataId} cannot be found.");
            return;
        }
        var action = _actionService.Get<SetMilestoneCompletionInfoStateAction>();
        action.Initialize(this, milestone, timestamp);
        // The target is the milestone, not these settings, so those who listen to this one
        // milestone are told.
        _actionService.Dispatch(action, milestone);
    }

    /// <summary>The milestone must be loaded, as it is inside its event.</summary>
    public void SetMilestoneCompletionTime(string milestoneId, long timestamp) => SetMilestoneCompletionTime(_entityResolver.Resolve<IMilestone>(milestoneId), timestamp);

    /// <summary>What the milestones pay that were reached, and on request those that the rooms would have reached alone by the end.</summary>
    public string[] GetMilestoneRewardIds(bool includeProjectedTime) =>
    [
        .. eventSettingsSavedData.milestoneCompletionInfo
            .Where(info => info.milestoneId.Length > 0
                && (info.completed || (includeProjectedTime && info.projectedCompletionTime <= eventSettingsSavedData.timeCompletedTimestamp)))
            .Select(info => eventSettingsData.GetMappedRewardId(info.milestoneId)),
    ];

    /// <summary>
    /// Milestones count here if they were reached or forecast by the end: with the end at 5000, a
    /// forecast of 4800 pays and one of 5200 does not. Leaderboard rewards alone are enough as
    /// well, but once areRewardsClaimed is set neither opens this again.
    /// </summary>
    public bool CanClaimRewards(string claimInContentId) =>
        IsOverIn(claimInContentId) && !eventSettingsSavedData.areRewardsClaimed && (GetMilestoneRewardIds(true).Length > 0 || CanClaimLeaderboardRewards(claimInContentId));

    /// <summary>
    /// Cannot be true together with CanClaimRewards, because it demands that no milestone pays and
    /// that no leaderboard reward has been earned.
    /// </summary>
    public bool IsPlaceOpen => eventSettingsSavedData is { isComplete: true, areRewardsClaimed: false, areLeaderboardRewardsClaimed: false, leaderboardRewardEarnedIds: [] }
        && GetMilestoneRewardIds(true).Length == 0;

    public void ClaimRewards(string claimInContentId)
    {
        if (!CanClaimRewards(claimInContentId))
        {
            Refuse(GetMilestoneRewardIds(true).Length, claimInContentId);
            return;
        }
        var action = _actionService.Get<ClaimEventRewardsStateAction>();
        action.Initialize(this);
        _actionService.Dispatch(action, this);
    }

    /// <summary>
    /// Has a claimed flag of its own, so these rewards can be claimed apart from those of the
    /// milestones.
    /// </summary>
    public bool CanClaimLeaderboardRewards(string claimInContentId) =>
        IsOverIn(claimInContentId) && eventSettingsSavedData is { areLeaderboardRewardsClaimed: false, leaderboardRewardEarnedIds.Length: > 0 };

    public void ClaimLeaderboardRewards(string claimInContentId)
    {
        if (!CanClaimLeaderboardRewards(claimInContentId))
        {
            Refuse(GetLeaderboardRewards().Length, claimInContentId);
            return;
        }
        var action = _actionService.Get<ClaimEventLeaderboardRewardsStateAction>();
        action.Initialize(this);
        _actionService.Dispatch(action, this);
    }

    /// <summary>
    /// An amount of 0 leaves nothing to claim, and the flag is separate from both reward flags.
    /// </summary>
    public bool CanClaimSoftCurrency(string claimInContentId) =>
        IsOverIn(claimInContentId) && eventSettingsSavedData is { areSoftCurrencyClaimed: false, softCurrencyOwned: > 0 };

    public LeaderboardReward[] GetLeaderboardRewards() => eventSettingsData.leaderboardRewards;

    public string[] GetLeaderboardRewardIds(int playerRewardRank)
    {
        // The rank is an index from 0: with three tiers, 0 to 2 are valid, while -1 or 3 give
        // null, an error in the log and an empty array. The ids are copied, so a caller cannot
        // change the tier.
        if (GetLeaderboardRewards().ElementAtOrDefault(playerRewardRank) is { } tier)
            return [.. tier.rewardIds];
        PloventLog.LogError($"Event settings, GetLeaderboardRewardIds is trying to return a value where the index of {playerRewardRank} is out of range.");
        return [];
    }

    /// <summary>
    /// Joins the tiers in their order; an id that stands in two tiers appears twice.
    /// </summary>
    public string[] GetAllLeaderboardRewardIds() => [.. GetLeaderboardRewards().SelectMany(tier => tier.rewardIds)];

    private string Run => eventSettingsData.uniqueEventContentId;

    /// <summary>
    /// Both are needed for each claim: the run must be over, and the player must be in the content
    /// that the event names for claiming.
    /// </summary>
    private bool IsOverIn(string claimInContentId) => eventSettingsSavedData.isComplete && claimInContentId == eventSettingsData.claimInContentId;

    private static void Refuse(int count, string contentId) => PloventLog.LogError($"Could not claim {count} rewards while in Content {contentId}");

    /// <summary>
    /// Shared by the start, the end and the change of the end time, whose actions need only these
    /// settings and a timestamp. The action is filled before it is dispatched, and the target lets
    /// a listener follow this one event.
    /// </summary>
    private void Dispatch<TAction>(long timestamp) where TAction : EventStateAction
    {
        var action = _actionService.Get<TAction>();
        action.Initialize(this, timestamp);
        _actionService.Dispatch(action, this);
    }
}
