/*
 * Shows one goal as title, reward, progress text, bar and claim button. A press goes to the
 * onGoalClaimed callback, which the owner of the row sets after the row is created; the row itself
 * claims nothing. UpdateGoalState does the redrawing: at load, after each progress action, and
 * after a press. The variant for tracks adds a second condition for the button, which its owner
 * passes in through SetGoalCanClaim.
 */
namespace Plovent.Tools;

/// <summary>The row of a goal. Whoever owns the goal says what a claim does.</summary>
public class CanvasGoalView : CanvasRowView<IGoal>
{
    [Stored] public Button _button = null!;
    [Stored] public Label _goalTitle = null!;
    [Stored] public Label _goalReward = null!;
    [Stored] public Label _goalProgress = null!;
    [Stored] public Slider _progressSlider = null!;

    public Action<IGoal>? onGoalClaimed { get; set; }

    protected override void Created() => _button.Clicked += HandleButtonClick;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        ListenTo<ProgressGoalStateAction>(entity, OnProgressGoal);
        return Done(onProgress);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        _goalTitle.Text = "Goal ID: " + entity.goalData.id;
        _goalReward.Text = "Reward ID: " + entity.goalData.rewardId;
        UpdateGoalState();
        return Done(onProgress);
    }

    protected override void CleanupView()
    {
        _goalTitle.Text = _goalReward.Text = "";
        _progressSlider.Value = 0;
        _button.ControlInteractable = false;
        // The row lets go of its owner here; whoever fills the row again must set the callback
        // again, or a press does nothing.
        onGoalClaimed = null;
    }

    protected virtual void OnProgressGoal(ProgressGoalStateAction action) => UpdateGoalState();

    protected virtual void HandleButtonClick()
    {
        onGoalClaimed?.Invoke(entity);
        // The claim may clean up this very row, as the stage view does when it hears of one. The
        // entity is then gone, and a redraw would fail on null.
        if (_entity is not null)
            UpdateGoalState();
    }

    protected virtual void UpdateGoalState()
    {
        // A goal that waits for its turn in a track has stored no target, and would call itself complete.
        _progressSlider.Value = entity.goalSavedData.targetProgression > 0 || entity.canClaim ? (float)entity.normalizedProgress : 0;
        _button.ControlInteractable = entity.canClaim;
        // Progress is capped at the target, so 12 of 10 is shown as 10 of 10.
        _goalProgress.Text = $"{Amounts.Cost(Math.Min(entity.currentProgression, entity.targetProgression))}/{Amounts.Cost(entity.targetProgression)}";
    }
}

/// <summary>A goal in a track: marks the current one, and tells where it can be claimed.</summary>
public class CanvasTrackGoalView : CanvasGoalView
{
    [Stored] public Color _activeSliderColor = Color.Black;
    [Stored] public Color _inactiveSliderColor = Color.Black;

    /// <summary>
    /// Applies until SetGoalCanClaim is called, since the first redraw, from InitializeView, comes
    /// before the track can call it.
    /// </summary>
    private bool _canClaimInContent = true;
    private string _claimInContentId = "";

    public virtual void SetActiveGoalView(bool active) => _progressSlider.Fill?.Get<Image>()?.Color = active ? _activeSliderColor : _inactiveSliderColor;

    public virtual void SetGoalCanClaim(bool canClaimInContent, string claimInContentId)
    {
        (_canClaimInContent, _claimInContentId) = (canClaimInContent, claimInContentId);
        // Redraws at once, so the row must already have its entity.
        UpdateGoalState();
    }

    protected override void UpdateGoalState()
    {
        // The base goes first: it sets the button by canClaim alone and writes the amounts, which
        // the lines below then narrow or replace.
        base.UpdateGoalState();
        _button.ControlInteractable = entity.canClaim && _canClaimInContent;
        // A claimed goal is tested first, so it never shows the hint about where to claim.
        if (entity.goalSavedData.claimed)
            _goalProgress.Text = "Goal Claimed!";
        else if (entity.canClaim && !_canClaimInContent)
            _goalProgress.Text = $"Claim in {_claimInContentId}.";
    }
}
