namespace Plovent.Framework;

/// <summary>A live event as the game knows it whichever content is loaded: its rewards and how far the player got.</summary>
public interface IEventSettings : IEntity
{
    IEventSettingsData eventSettingsData { get; }
    IEventSettingsSavedData eventSettingsSavedData { get; }
    bool isActive { get; }

    /// <summary>Milliseconds until the planned end, 0 unless active.</summary>
    long timeRemaining { get; }

    bool CanCompleteMilestone(IMilestone? milestone);
    void SetMilestoneCompletionTime(IMilestone? milestone, long timestamp);
    MilestoneCompletionInfo? GetMilestoneCompletionInfo(string milestoneId);
    void StartEvent(long startTimestamp, long endTimestamp);
    void EndEvent(long timestamp);
    void SetEventEndTime(long timestamp);

    /// <summary>Whether its milestones or the player's place still pay something.</summary>
    bool CanClaimRewards(string claimInContentId);

    /// <summary>It is over and no milestone pays; the server has yet to say whether the place does.</summary>
    bool IsPlaceOpen { get; }

    void ClaimRewards(string claimInContentId);
    bool CanClaimLeaderboardRewards(string claimInContentId);
    void ClaimLeaderboardRewards(string claimInContentId);
    string[] GetMilestoneRewardIds(bool includeProjectedTime);
    string[] GetLeaderboardRewardIds(int playerRewardRank);
    LeaderboardReward[] GetLeaderboardRewards();
    string[] LeaderboardRewardIds { get; }
}

public interface IEventSettingsData : IEntityData, ISavedDataProvider
{
    string eventContentId { get; }
    string uniqueEventContentId { get; }
    string claimInContentId { get; }
    MilestoneRewardPair[] milestoneRewards { get; }
    LeaderboardReward[] leaderboardRewards { get; }
    string GetMappedRewardId(string milestoneId);
}

public interface IEventSettingsSavedData : ISavedData, IInjectable
{
    MilestoneCompletionInfo[] milestoneCompletionInfo { get; }
    long timeStartedTimestamp { get; }
    long timeCompletedTimestamp { get; }
    bool areRewardsClaimed { get; }
    bool areLeaderboardRewardsClaimed { get; }
    string[] leaderboardRewardEarnedIds { get; }
    bool areSoftCurrencyClaimed { get; }
    double softCurrencyOwned { get; }
    double gameCurrencyEarned { get; }
    void SetMilestoneCompletionTime(string milestoneId, long timestamp, bool completed);
    void StartEvent(long startTimestamp);
    void EndEvent();
    void SetEventEndTime(long timestamp);
    void SetRewardsClaimed();
    void SetLeaderboardRewardsClaimed();
    void SetLeaderboardRewardsClaimed(string[] rewardIds);
    void SetSoftCurrencyOwned(double value);
    void AddGameCurrencyEarned(double value);
    bool isComplete { get; }
}

/// <summary>The content that is played inside a live event, with one of its milestones active at a time.</summary>
public interface IEventContent : IContent
{
    IEventSettings? eventSettings { get; }
    IMilestone[] milestones { get; }
    IMilestone? GetCurrentMilestone();
    int GetMilestoneIndex(IMilestone milestone);

    /// <summary>The first milestone that cannot be claimed yet; -1 when there is none.</summary>
    int GetCurrentMilestoneIndex();
}

public interface IEventContentData : IContentData
{
    string[] milestoneDataIds { get; }
}

public interface IStandardEventContent : IEventContent, IStandardContent;

public interface IStandardEventContentData : IEventContentData, IStandardContentData;

/// <summary>Knows which settings belong to which event content.</summary>
public interface IEventService : IService
{
    IEventSettings[] GetAllEventSettings();
    IEventSettings? GetEventSettings(string uniqueEventContentId);
    string? GetEventContentId(string uniqueEventContentId);
    string[] GetUniqueEventContentIds(string contentId);
}

/// <summary>Takes the player into a live event and back, and ends the event when its time is up.</summary>
public interface IEventConductorService : IService
{
    IEventTimerListener? EndEventTimerListener { get; }
    void EnterEvent(string eventSettingsId, DateTime? startDate = null, DateTime? endDate = null);
    void ExitEvent();
    void EndEvent(IEventSettings eventSettings);
    void EndEvent();
}

public interface IEventTimerListener : ITimerListener
{
    void Cleanup();
}

/// <summary>Remembers the live event that the player took part in after its window has closed.</summary>
public interface IRemoteEventSerializerService : ICustomSaveDataService
{
    string SerializedEventSettingsId { get; }
    string SerializedEventLeaderboardId { get; }
    void SerializeRemoteEvent();
    bool HasSerializedRemoteEvent();
    IEventSettings? GetEventSettingsFromSerializedEventId();

    /// <summary>Events whose place the server could not tell in time, the oldest first: they wait here and no longer bar the way into the next event.</summary>
    IReadOnlyList<PostponedEvent> PostponedEvents { get; }

    /// <summary>Lets the remembered event wait for its place elsewhere.</summary>
    void Postpone();

    /// <summary>The place is known. An event that it pays for is remembered again, so that it can be claimed.</summary>
    void EndWait(PostponedEvent postponed, bool pays);
}
