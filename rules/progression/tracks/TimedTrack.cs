/*
 * Wraps a goal or milestone track in a time limit and offers its rewards when the time is over.
 * Initialize waits for the content, whose event then starts the timed activation in the base
 * class. Claiming goes through CanClaimRewards and a dispatched action, which asks GetRewardIds of
 * the subclass what to grant and then marks the rewards as claimed.
 */
namespace Plovent.Implementation;

/// <summary>Runs a track for a fixed time; afterwards what was earned in it can be claimed once.</summary>
public abstract class TimedTrack<TTrack>(string instanceId, string staticDataId) : TimedActivatable<TTrack>(instanceId, staticDataId), ITimedTrack
    where TTrack : ITrack
{
    public ITimedTrackSavedData timedTrackSavedData => (ITimedTrackSavedData)timedActivatableSavedData;
    public ITimedTrackData timedTrackData => (ITimedTrackData)timedActivatableData;

    /// <summary>Waits for the content: goals and milestones count what is in it.</summary>
    public override void Initialize() => _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized);

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        // Comes before base.Cleanup, while _actionService can still be relied on.
        _actionService.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        base.Cleanup(entityLoaderService);
    }

    /// <summary>
    /// The timed track must be complete and unclaimed, and the inner track must agree too, which
    /// brings in its own check of the content.
    /// </summary>
    public virtual bool CanClaimRewards(string contentId) =>
        timedTrackSavedData is { isComplete: true, areRewardsClaimed: false } && _activatable.CanClaimRewards(contentId);

    public void ClaimRewards(string contentId)
    {
        // Checked again here because the claim action itself grants without asking.
        if (!CanClaimRewards(contentId))
        {
            PloventLog.LogError($"Could not claim rewards for TimedTrack with id {instanceId} while in Content {contentId}");
            return;
        }
        var claim = _actionService.Get<ClaimTimedTrackRewardsStateAction>();
        claim.Initialize(this);
        _actionService.Dispatch(claim, this);
    }

    public abstract string[] GetRewardIds();

    private void OnContentInitialized(ContentInitializedAction action) => ActivateOnInitialize();
}

public class TimedGoalTrack(string instanceId, string staticDataId) : TimedTrack<IGoalTrack>(instanceId, staticDataId)
{
    /// <summary>
    /// Without a met goal there is nothing to grant, so the claim is refused instead of being spent
    /// on an empty list.
    /// </summary>
    public override bool CanClaimRewards(string contentId) => base.CanClaimRewards(contentId) && GetRewardIds().Length > 0;

    /// <summary>Of the goals that were met and not claimed in time.</summary>
    public override string[] GetRewardIds() =>
        [.. _activatable.goals.Take(_activatable.trackSavedData.currentActivatableIndex + 1).Where(goal => goal.canClaim).Select(goal => goal.goalData.rewardId)];
}

/// <summary>
/// Needs no check for an empty list of its own, since MilestoneTrack.CanClaimRewards already makes
/// one.
/// </summary>
public class TimedMilestoneTrack(string instanceId, string staticDataId) : TimedTrack<IMilestoneTrack>(instanceId, staticDataId)
{
    public override string[] GetRewardIds() => _activatable.GetRewardIds();
}
