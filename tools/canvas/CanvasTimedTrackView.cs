/*
 * Draws one timed track and hosts, in one of two panels, the goal or milestone track it runs.
 * InitializeEntities registers for toggle and claim actions; InitializeView then fills in the
 * texts and lets PopulateTrackView pick the panel by the type of entity.activatable. Later toggles
 * repeat that choice through OnToggleActivatable, while Update moves only the slider and the
 * clock. The claim button just calls the entity, and the reward area is redrawn when the claim
 * action arrives.
 */
namespace Plovent.Tools;

/// <summary>The block of a timed track: a countdown around the block of the track that it runs, and a claim when the time is up.</summary>
public class CanvasTimedTrackView : CanvasActivatableView<ITimedTrack>
{
    [Stored] public CanvasGoalTrackPanel goalTrackPanel = null!;
    [Stored] public CanvasMilestoneTrackPanel milestoneTrackPanel = null!;
    [Stored] public Label _timedTrackId = null!;
    [Stored] public Slider _timerProgressSlider = null!;
    [Stored] public Label _timeRemainingText = null!;
    [Stored] public SceneObject _rewardContainer = null!;
    [Stored] public Button _claimRewardButton = null!;
    [Stored] public Label _rewardClaimingText = null!;

    /// <summary>
    /// Show and Say change this struct in place, so the field must not become readonly: calls would
    /// then work on a copy and forget what was last shown.
    /// </summary>
    private ClockText _clock;

    /// <summary>
    /// Feeds UpdateButtonStates in the base class, which keeps the activate button disabled once
    /// this is true.
    /// </summary>
    protected override bool isComplete => entity.timedTrackSavedData.isComplete;

    public override void ResetScrollRect()
    {
        goalTrackPanel.entityViews.FirstOrDefault()?.ResetScrollRect();
        milestoneTrackPanel.entityViews.FirstOrDefault()?.ResetScrollRect();
    }

    protected override void Created()
    {
        // The base wires the activate, deactivate and reset buttons; without this call they would
        // do nothing.
        base.Created();
        _claimRewardButton.Clicked += HandleClaimRewardsButtonClick;
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        ListenTo<ToggleActivatableStateAction>(entity, OnToggleActivatable);
        ListenTo<ClaimTimedTrackRewardsStateAction>(entity, OnClaimTimedTrackRewards);
        return Done(onProgress);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        _timedTrackId.Text = entity.instanceId;
        HideTrackPanels();
        UpdateStates();
        return PopulateTrackView(onProgress);
    }

    protected override void CleanupView()
    {
        goalTrackPanel.CleanupEntityViews();
        milestoneTrackPanel.CleanupEntityViews();
        _timedTrackId.Text = _rewardClaimingText.Text = "";
        // Say also forgets the last time shown, so the next entity's clock is written even if it
        // starts on the same second.
        _clock.Say(_timeRemainingText, "");
        _timerProgressSlider.Value = 0;
    }

    protected override void Update()
    {
        if (_entity is not null)
            UpdateTimerProgress();
    }

    protected virtual void HandleClaimRewardsButtonClick() => entity.ClaimRewards(contentDataId);

    protected virtual void OnToggleActivatable(ToggleActivatableStateAction action)
    {
        // Both panels are hidden first, so after a deactivation none is left showing; after an
        // activation Populate shows the matching one again.
        UpdateStates();
        HideTrackPanels();
        if (action.activate)
            Refill(PopulateTrackView(null));
    }

    protected virtual void OnClaimTimedTrackRewards(ClaimTimedTrackRewardsStateAction action) => UpdateRewardClaimingState();

    protected virtual IEnumerator PopulateTrackView(Action<float>? onProgress) => entity.activatable switch
    {
        IGoalTrack goals => Populate(goalTrackPanel, goals, onProgress),
        IMilestoneTrack milestones => Populate(milestoneTrackPanel, milestones, onProgress),
        _ => Done(onProgress),
    };

    protected virtual void UpdateTimerProgress()
    {
        // The cast forces a fractional division: 30000 left of 60000 gives 0.5, so the slider
        // falls from 1 towards 0.
        _timerProgressSlider.Value = (float)entity.timeRemaining / entity.timedActivatableData.duration;
        _clock.Show(_timeRemainingText, entity.timeRemaining);
    }

    protected override void UpdateStates()
    {
        UpdateButtonStates();
        UpdateRewardClaimingState();
    }

    protected virtual void UpdateRewardClaimingState()
    {
        _rewardContainer.Active = isComplete;
        if (!isComplete)
            return;
        _claimRewardButton.Object.Active = entity.CanClaimRewards(contentDataId);
        // The label takes the button's place, so exactly one of the two is switched on for a
        // completed track.
        _rewardClaimingText.Object.Active = !_claimRewardButton.Object.Active;
        _rewardClaimingText.Text = entity.timedTrackSavedData.areRewardsClaimed ? "Rewards have been claimed!" : "No additional rewards to claim!";
    }

    private IEnumerator Populate<TTrack, TView>(CanvasEntityPanel<TTrack, TView> panel, TTrack track, Action<float>? onProgress)
        where TTrack : class, ITrack where TView : CanvasTrackView<TTrack>
    {
        yield return panel.CreateEntityViews([track], onProgress);
        panel.Object.Active = entity.isActive;
        // Has to follow the creation of the view, because CanvasTrackView.InitializeView switches
        // the button container on.
        panel.entityViews.FirstOrDefault()?.HideActivationButtons();
    }

    private void HideTrackPanels() => goalTrackPanel.Object.Active = milestoneTrackPanel.Object.Active = false;
}
