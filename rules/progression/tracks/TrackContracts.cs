/*
 * Describes tracks as the rest of the program sees them, split into the running entity, its fixed
 * data and its saved state. The milestone interfaces narrow the data and saved state of ITrack,
 * and ITimedTrack wraps such a track with a time limit and its own claimed flag. Claiming takes
 * the id of the content the player is in, since a track may pay in just one content.
 */
namespace Plovent.Framework;

/// <summary>An ordered chain of goals or milestones of which one at a time is in play.</summary>
public interface ITrack : IActivatable
{
    ITrackData trackData { get; }
    ITrackSavedData trackSavedData { get; }
    IActivatable[] activatables { get; }

    bool CanClaimRewards(string contentId);
}

public interface ITrackData : IActivatableData, ISavedDataProvider
{
    bool defaultActive { get; }
    /// <summary>
    /// Order is meaning here: currentActivatableIndex counts along this list.
    /// </summary>
    string[] activatableIds { get; }
    string claimInContentId { get; }
}

public interface ITrackSavedData : ISavedData, IInjectable
{
    bool isActive { get; }
    void Activate();
    void Deactivate();
    /// <summary>
    /// Zero-based, and equal to the number of links passed. Once it reaches the length of the
    /// chain, no link is current.
    /// </summary>
    int currentActivatableIndex { get; }
    void CompleteCurrentActivatable();
}

public interface IGoalTrack : ITrack
{
    IGoal[] goals { get; }
    void ClaimGoal(IGoal goal);
}

public interface IMilestoneTrack : ITrack
{
    IMilestone[] milestones { get; }
    IMilestoneTrackData milestoneTrackData { get; }
    IMilestoneTrackSavedData milestoneTrackSavedData { get; }

    void ClaimRewards(string contentId);
    string[] GetRewardIds();
}

public interface IMilestoneTrackData : ITrackData
{
    /// <summary>
    /// Where the milestones count, which may differ from claimInContentId, where they pay.
    /// </summary>
    string trackContentId { get; }
    /// <summary>
    /// Matched to activatableIds by position, so both lists need the same length and order.
    /// </summary>
    string[] rewardIds { get; }
    string GetMappedRewardId(string milestoneId);
}

public interface IMilestoneTrackSavedData : ITrackSavedData
{
    bool areRewardsClaimed { get; }
    /// <summary>
    /// Claiming requires this to be true and areRewardsClaimed to be false.
    /// </summary>
    bool isComplete { get; }
    void SetRewardsClaimed();
    void SetTrackComplete();
}

/// <summary>A goal or milestone track that runs for a fixed time and then offers what was earned.</summary>
public interface ITimedTrack : ITimedActivatable
{
    ITimedTrackSavedData timedTrackSavedData { get; }

    bool CanClaimRewards(string contentId);
    void ClaimRewards(string contentId);
    string[] GetRewardIds();
}

public interface ITimedTrackData : ITimedActivatableData;

public interface ITimedTrackSavedData : ITimedActivatableSavedData
{
    bool areRewardsClaimed { get; }
    void SetRewardsClaimed();
}

public interface ITrackService : IService;
