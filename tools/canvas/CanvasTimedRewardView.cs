/*
 * Shows a reward that becomes claimable after a wait. UpdateUI sets the title and buttons and
 * draws the finished state; while time remains, Update moves the bar and the clock. The buttons
 * only act on the entity, and the row follows through the available, start and claimed actions.
 * The trunk variant holds back both kinds of drawing as long as the trunk is locked.
 */
namespace Plovent.Tools;

/// <summary>The row of a reward that has to be waited for, with a button that ends the wait.</summary>
public class CanvasTimedRewardView : CanvasRowView<ITimedReward>
{
    [Stored] public Label _trunkText = null!;
    [Stored] public Button _autoCompleteButton = null!;
    [Stored] public Button _claimButton = null!;
    [Stored] public Slider _progressSlider = null!;
    [Stored] public Label _timeRemainingText = null!;

    private ITimerService _timerService = null!;
    private ClockText _clock;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _timerService = resolver.Resolve<ITimerService>();
    }

    protected override void Created()
    {
        _claimButton.Clicked += OnClaimTrunkButton;
        _autoCompleteButton.Clicked += OnAutoCompleteButton;
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        ListenTo<TimedRewardAvailableAction>(entity, OnTimedRewardAvailable);
        ListenTo<TimedRewardStartAction>(entity, OnTimedRewardStartAction);
        ListenTo<ClaimTimedRewardStateAction>(entity, OnTimedRewardClaimed);
        return Done(onProgress);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        UpdateUI();
        return Done(onProgress);
    }

    protected override void CleanupView() => DisableUI();

    protected override void Update()
    {
        // With no time left the row is not touched, so the full bar and "Ready to claim" from
        // UpdateUI stay. The pattern also covers a row without an entity.
        if (_entity is not { durationRemaining: > 0 })
            return;
        _progressSlider.Value = entity.progress;
        _clock.Show(_timeRemainingText, entity.durationRemaining, format: @"h\:mm\:ss");
    }

    protected virtual void UpdateUI()
    {
        _trunkText.Text = entity.timedRewardData.id;
        var canClaim = entity.CanClaim(false);
        (_claimButton.ControlInteractable, _autoCompleteButton.ControlInteractable) = (canClaim, !canClaim);
        // During the wait the bar and clock belong to Update, so only the title and buttons are
        // set here. Exactly one of the two buttons can be pressed.
        if (!canClaim)
            return;
        _progressSlider.Value = 1;
        _clock.Say(_timeRemainingText, "Ready to claim");
    }

    protected virtual void DisableUI()
    {
        _trunkText.Text = "";
        _clock.Say(_timeRemainingText, "");
        DisableControls();
    }

    protected virtual void OnTimedRewardAvailable(TimedRewardAvailableAction action) => UpdateUI();

    protected virtual void OnTimedRewardStartAction(TimedRewardStartAction action) => UpdateUI();

    /// <summary>
    /// Both buttons stay off until an available or start action brings the next UpdateUI. The title
    /// and clock text are kept, unlike in DisableUI.
    /// </summary>
    protected virtual void OnTimedRewardClaimed(ClaimTimedRewardStateAction action) => DisableControls();

    protected virtual void OnClaimTrunkButton() => entity.Claim();

    protected virtual void OnAutoCompleteButton()
    {
        // The end time is set from the current game time with 0 as the second value, and the
        // entity is then initialized again to take it up. Nothing is redrawn here; that is left to
        // the actions the row listens to.
        entity.timedRewardSavedData.SetEndTime(_timerService.gameTimestamp, 0);
        entity.Initialize();
    }

    private void DisableControls()
    {
        _progressSlider.Value = 0;
        _claimButton.ControlInteractable = _autoCompleteButton.ControlInteractable = false;
    }
}

/// <summary>The same for a trunk, which names its stage until that unlocks it. Any other reward is reported, and shown as it is.</summary>
public class CanvasTimerTrunkView : CanvasTimedRewardView
{
    /// <summary>
    /// Null both without an entity and for a reward of another type, so the checks below treat
    /// those two alike.
    /// </summary>
    protected TimerTrunk? timerTrunk => _entity as TimerTrunk;

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        // Logged rather than thrown, so the load goes on and the base shows the reward.
        if (timerTrunk is null)
            PloventLog.LogException(new DataException($"{nameof(TimerTrunk)} not found when attempting to initialize {GetType().Name}"));
        return base.InitializeView(onProgress);
    }

    protected override void Update()
    {
        // Only a locked trunk is held back. For another reward timerTrunk is null, the pattern
        // does not match, and the base runs as usual.
        if (timerTrunk is not { isUnlocked: false })
            base.Update();
    }

    protected override void UpdateUI()
    {
        // While locked, just the title is written; the buttons, bar and clock are not touched. The
        // next UpdateUI after the unlocking puts the id of the reward back.
        if (timerTrunk is { isUnlocked: false } locked)
            _trunkText.Text = $"Unlocks at {nameof(Stage)} {locked.timerTrunkData.unlockStageId}";
        else
            base.UpdateUI();
    }
}
