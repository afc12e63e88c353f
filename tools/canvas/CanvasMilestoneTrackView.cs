/*
 * Shows the milestones of a track as rows, with one button that claims the rewards for the whole
 * track. A press calls ClaimRewards on the entity with the id of the current content, and the view
 * redraws the claim area when the claim is announced. That area is also redrawn with the other
 * states in UpdateStates. The button and the explaining text share the place: one is shown exactly
 * when the other is hidden.
 */
namespace Plovent.Tools;

/// <summary>The block of a milestone track, whose rewards are claimed at once when it is over.</summary>
public class CanvasMilestoneTrackView : CanvasTrackView<IMilestoneTrack>
{
    [Stored] public SceneObject _rewardContainer = null!;
    [Stored] public Button _claimRewardButton = null!;
    [Stored] public Label _rewardClaimingText = null!;

    /// <summary>Stands on the object of the scroll view.</summary>
    [Stored] public CanvasMilestonePanel _milestonePanel = null!;

    protected override bool isComplete => entity.milestoneTrackSavedData.isComplete;

    protected override void Created()
    {
        base.Created();
        _claimRewardButton.Clicked += HandleClaimRewardsButtonClick;
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        ListenTo<ClaimMilestoneTrackRewardsStateAction>(entity, OnClaimedTrackRewards);
        return base.InitializeEntities(onProgress);
    }

    protected override void CleanupView()
    {
        _milestonePanel.CleanupEntityViews();
        _rewardClaimingText.Text = "";
        base.CleanupView();
    }

    /// <summary>
    /// Changes nothing on screen itself; the redraw comes with the action that
    /// OnClaimedTrackRewards hears.
    /// </summary>
    protected virtual void HandleClaimRewardsButtonClick() => entity.ClaimRewards(contentDataId);

    protected virtual void OnClaimedTrackRewards(ClaimMilestoneTrackRewardsStateAction action) => UpdateRewardClaimingState();

    protected override IEnumerator PopulateRows(Action<float>? onProgress)
    {
        yield return _milestonePanel.CreateEntityViews(entity.milestones, onProgress);
        UpdatePanelStates();
    }

    protected override void UpdateStates()
    {
        base.UpdateStates();
        UpdateRewardClaimingState();
    }

    protected override void UpdatePanelStates()
    {
        base.UpdatePanelStates();
        // The reward area outlives the active time of the track, because the claim is made once
        // the track is complete.
        _rewardContainer.Active = entity.isActive || isComplete;
    }

    protected virtual void UpdateRewardClaimingState()
    {
        var (canClaim, claimIn) = (entity.CanClaimRewards(contentDataId), entity.trackData.claimInContentId);
        _claimRewardButton.Object.Active = canClaim;
        _rewardClaimingText.Object.Active = !canClaim;
        // The order of the cases matters: an unfinished track is told to go on before anything is
        // said of rewards. For a complete, unclaimed track with stepsDone at 3 and claimIn "main",
        // a player in "event" reads "Claim rewards in main!"; with stepsDone at 0 the last text is
        // shown instead.
        _rewardClaimingText.Text =
            canClaim || !isComplete ? "Complete all Milestones or deactivate Track to claim rewards."
            : entity.milestoneTrackSavedData.areRewardsClaimed ? "Rewards have been claimed!"
            : stepsDone > 0 && claimIn != contentDataId ? $"Claim rewards in {claimIn}!"
            : "Did not meet requirements for rewards!";
    }
}
