/*
 * Draws the rows of boosts and passes their clicks on. A click calls Activate or Deactivate on the
 * entity and changes nothing in the row itself; the buttons follow once a ModifierToggledAction
 * arrives. The timed row adds a bar and a clock that Update redraws from the time left.
 */
namespace Plovent.Tools;

/// <summary>The row of a boost, which is switched on and off.</summary>
public class CanvasBoostView : CanvasModifierEntityView<IBoost>
{
    [Stored] public Label _boostText = null!;
    [Stored] public Button _activateButton = null!;
    [Stored] public Button _deactivateButton = null!;

    protected override void Created()
    {
        base.Created();
        _activateButton.Clicked += HandleActivateButtonClick;
        _deactivateButton.Clicked += HandleDeactivateButtonClick;
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        // The handler does not look at which modifier was toggled, so a toggle elsewhere also
        // makes this row read entity.isActive again.
        Listen<ModifierToggledAction>(OnModifierToggled);
        return base.InitializeEntities(onProgress);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        _boostText.Text = entity.staticDataId;
        UpdateButtonStates();
        return Done(onProgress);
    }

    protected override void CleanupView() => _boostText.Text = "";

    protected virtual void HandleActivateButtonClick() => entity.Activate();

    protected virtual void HandleDeactivateButtonClick() => entity.Deactivate();

    /// <summary>The cheats switch boosts too, and time ends some.</summary>
    protected virtual void OnModifierToggled(ModifierToggledAction action) => UpdateButtonStates();

    /// <summary>
    /// One button is usable at a time: an active boost gives (false, true), an inactive one (true,
    /// false).
    /// </summary>
    protected virtual void UpdateButtonStates() => (_activateButton.ControlInteractable, _deactivateButton.ControlInteractable) = (!entity.isActive, entity.isActive);
}

/// <summary>The row of a boost that runs out; activating it again extends it.</summary>
public class CanvasTimedBoostView : CanvasBoostView
{
    [Stored] public Slider _progressSlider = null!;
    [Stored] public Label _timeRemainingText = null!;

    private ClockText _clock;

    /// <summary>
    /// Null without an entity or with a boost that has no time limit; the slider is then hidden and
    /// Update returns early.
    /// </summary>
    protected ITimedBoost? timedBoost => _entity as ITimedBoost;

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        _progressSlider.Object.Active = timedBoost is not null;
        return base.InitializeView(onProgress);
    }

    protected override void CleanupView()
    {
        _clock.Say(_timeRemainingText, "");
        _progressSlider.Value = 0;
        base.CleanupView();
    }

    protected override void Update()
    {
        if (timedBoost is not { } boost)
            return;
        // The cast makes this a floating-point division: 30 left of 120 puts the bar at 0.25.
        _progressSlider.Value = (float)boost.timeRemaining / boost.timedBoostData.maxDuration;
        _clock.Show(_timeRemainingText, boost.timeRemaining);
    }

    /// <summary>
    /// Leaves out the base method on purpose of the extension: that one would disable the activate
    /// button while the boost runs.
    /// </summary>
    protected override void UpdateButtonStates() => _deactivateButton.ControlInteractable = entity.isActive;
}
