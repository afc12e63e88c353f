/*
 * Runs milestones one after another and grants their rewards together at the end. When the right
 * content is initialized, the base class activates the track, which subscribes to the current
 * milestone's progress and starts it. OnProgressMilestone passes a reached milestone, carries its
 * surplus to the next and, when none is left, announces completion. After that the track refuses
 * to start, and ClaimRewards can pay once.
 */
namespace Plovent.Implementation;

/// <summary>A chain of milestones that counts in one content and, once it is over, pays for all that it has passed.</summary>
public class MilestoneTrack(string instanceId, string staticDataId) : Track<IMilestone>(instanceId, staticDataId), IMilestoneTrack
{
    public IMilestone[] milestones => _activatables;
    public IMilestone? currentMilestone => currentActivatable;
    public IMilestoneTrackData milestoneTrackData => (IMilestoneTrackData)trackData;
    public IMilestoneTrackSavedData milestoneTrackSavedData => (IMilestoneTrackSavedData)trackSavedData;

    public override void Activate()
    {
        if (milestoneTrackSavedData.isComplete)
            PloventLog.LogError("Attempted to activate MilestoneTrack that has been deactivated and complete.");
        else
            base.Activate();
    }

    public override bool CanClaimRewards(string contentId) =>
        base.CanClaimRewards(contentId) && milestoneTrackSavedData is { isComplete: true, areRewardsClaimed: false } && GetRewardIds().Length > 0;

    public void ClaimRewards(string contentId)
    {
        if (!CanClaimRewards(contentId))
        {
            PloventLog.LogError($"Could not claim MilestoneTrack with id {instanceId} while in Content {contentId}");
            return;
        }
        var claim = _actionService.Get<ClaimMilestoneTrackRewardsStateAction>();
        claim.Initialize(this);
        _actionService.Dispatch(claim, this);
    }

    /// <summary>
    /// The index equals the number of milestones passed: at index 2 the first two rewards are
    /// given, at index 0 none.
    /// </summary>
    public string[] GetRewardIds() => [.. milestoneTrackData.rewardIds.Take(trackSavedData.currentActivatableIndex)];

    protected override void OnContentInitialized(ContentInitializedAction action)
    {
        if (!milestoneTrackSavedData.isComplete && action.content.staticDataId == milestoneTrackData.trackContentId)
            base.OnContentInitialized(action);
    }

    protected override void ActivateCurrentActivatable() => ActivateActiveMilestone(0);

    protected override void CleanupCurrentActivatable()
    {
        // Needs the index still on the old milestone, so it has to run before the track moves on.
        if (currentMilestone is { } milestone)
            _actionService.Unsubscribe<ProgressMilestoneStateAction>(OnProgressMilestone, milestone);
        base.CleanupCurrentActivatable();
    }

    private void ActivateActiveMilestone(double initialProgress)
    {
        var milestone = currentMilestone!;
        // Unsubscribing first keeps a repeated activation from leaving two handlers. Subscribing
        // comes before Activate, because Activate dispatches the starting amount and may reach the
        // target with it.
        _actionService.Unsubscribe<ProgressMilestoneStateAction>(OnProgressMilestone, milestone);
        _actionService.Subscribe<ProgressMilestoneStateAction>(OnProgressMilestone, milestone);
        milestone.Activate(initialProgress);
    }

    private void OnProgressMilestone(ProgressMilestoneStateAction action)
    {
        if (currentMilestone is not { canClaim: true } reached)
            return;
        // One large gain can pass several milestones. With targets 100 and 20 in one currency and
        // 130 counted, the next starts at 30, is reached at once through this same handler, and
        // hands on 10.
        if (MoveOn() is { } next)
            ActivateActiveMilestone(reached.SurplusFor(next));
        else
            Announce<CompleteMilestoneTrackStateAction>();
    }
}
