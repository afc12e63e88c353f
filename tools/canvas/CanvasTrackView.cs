namespace Plovent.Tools;

/// <summary>The block of something that is switched on and off, with buttons that do so and one that resets it.</summary>
public abstract class CanvasActivatableView<TEntity> : CanvasRowView<TEntity> where TEntity : class, IActivatable
{
    [Stored] public SceneObject _buttonContainer = null!;
    [Stored] public Button _activateButton = null!;
    [Stored] public Button _deactivateButton = null!;
    [Stored] public Button _resetButton = null!;

    /// <summary>What is complete cannot be switched on again.</summary>
    protected virtual bool isComplete => false;

    public abstract void ResetScrollRect();

    protected override void Created()
    {
        _activateButton.Clicked += HandleActivateButtonClick;
        _deactivateButton.Clicked += HandleDeactivateButtonClick;
        _resetButton.Clicked += HandleResetButtonClick;
    }

    protected virtual void HandleActivateButtonClick() => entity.Activate();

    protected virtual void HandleDeactivateButtonClick() => entity.Deactivate();

    protected virtual void HandleResetButtonClick()
    {
        entity.Reset();
        ResetScrollRect();
        UpdateStates();
    }

    protected virtual void UpdateButtonStates()
    {
        _activateButton.ControlInteractable = !entity.isActive && !isComplete;
        _deactivateButton.ControlInteractable = entity.isActive;
    }

    /// <summary>Brings all but the rows up to date.</summary>
    protected abstract void UpdateStates();
}

/// <summary>What the blocks of goal and milestone tracks share: how far the track is, and a row of its steps while it is active.</summary>
public abstract class CanvasTrackView<TTrack> : CanvasActivatableView<TTrack> where TTrack : class, ITrack
{
    [Stored] public Label _trackId = null!;
    [Stored] public SceneObject _progressContainer = null!;
    [Stored] public Slider _progressSlider = null!;
    [Stored] public Label _progressText = null!;
    [Stored] public ScrollView _scrollRect = null!;

    protected int stepsDone => entity.trackSavedData.currentActivatableIndex;

    /// <summary>Inside a timed track, that one does the switching.</summary>
    public virtual void HideActivationButtons() => _buttonContainer.Active = false;

    public override void ResetScrollRect() => _scrollRect.HorizontalPosition = 0;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        ListenTo<ToggleActivatableStateAction>(entity, OnToggleActivatable);
        ListenTo<ProgressTrackStateAction>(entity, OnProgressTrack);
        ListenTo<TrackCompletedAction>(entity, OnTrackCompleted);
        return Done(onProgress);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        _trackId.Text = entity.instanceId;
        _buttonContainer.Active = true;
        _progressSlider.Max = entity.activatables.Length;
        UpdateStates();
        return PopulateRows(onProgress);
    }

    protected override void CleanupView()
    {
        _progressSlider.Max = 0;
        _trackId.Text = _progressText.Text = "";
    }

    protected virtual void OnToggleActivatable(ToggleActivatableStateAction action) => Refresh();

    protected virtual void OnProgressTrack(ProgressTrackStateAction action) => Refresh();

    protected virtual void OnTrackCompleted(TrackCompletedAction action) => Refresh();

    protected abstract IEnumerator PopulateRows(Action<float>? onProgress);

    protected override void UpdateStates()
    {
        UpdatePanelStates();
        UpdateButtonStates();
        UpdateTrackProgress();
    }

    protected virtual void UpdatePanelStates() => _scrollRect.Object.Active = _progressContainer.Active = entity.isActive;

    protected virtual void UpdateTrackProgress()
    {
        _progressSlider.Value = stepsDone;
        _progressText.Text = $"{stepsDone}/{entity.activatables.Length}";
    }

    protected void Refresh()
    {
        UpdateStates();
        Refill(PopulateRows(null));
    }
}

/// <summary>The block of a goal track, whose goals are claimed one after another.</summary>
public class CanvasGoalTrackView : CanvasTrackView<IGoalTrack>
{
    /// <summary>Stands on the object of the scroll view.</summary>
    [Stored] public CanvasTrackGoalPanel _goalPanel = null!;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        foreach (var goal in entity.goals)
            ListenTo<ClaimTrackGoalStateAction>(goal, OnGoalClaimed);
        return base.InitializeEntities(onProgress);
    }

    protected override void CleanupView()
    {
        _goalPanel.CleanupEntityViews();
        base.CleanupView();
    }

    protected virtual void OnGoalClaimed(ClaimTrackGoalStateAction action) => Refresh();

    protected virtual void OnClaimGoal(IGoal goal) => entity.ClaimGoal(goal);

    protected override IEnumerator PopulateRows(Action<float>? onProgress)
    {
        yield return _goalPanel.CreateEntityViews(entity.goals, onProgress);
        foreach (var (index, row) in _goalPanel.entityViews.Index())
        {
            row.onGoalClaimed = OnClaimGoal;
            row.SetActiveGoalView(entity.isActive && index == stepsDone);
            row.SetGoalCanClaim(entity.CanClaimRewards(contentDataId), entity.trackData.claimInContentId);
        }

        UpdatePanelStates();
    }
}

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
        _rewardContainer.Active = entity.isActive || isComplete;
    }

    protected virtual void UpdateRewardClaimingState()
    {
        var (canClaim, claimIn) = (entity.CanClaimRewards(contentDataId), entity.trackData.claimInContentId);
        _claimRewardButton.Object.Active = canClaim;
        _rewardClaimingText.Object.Active = !canClaim;
        _rewardClaimingText.Text =
            canClaim || !isComplete ? "Complete all Milestones or deactivate Track to claim rewards."
            : entity.milestoneTrackSavedData.areRewardsClaimed ? "Rewards have been claimed!"
            : stepsDone > 0 && claimIn != contentDataId ? $"Claim rewards in {claimIn}!"
            : "Did not meet requirements for rewards!";
    }
}
