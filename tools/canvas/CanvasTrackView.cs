/*
 * Provides two base layers for blocks that show something activatable. CanvasActivatableView
 * passes button clicks to the entity and leaves drawing to UpdateStates, which subclasses supply.
 * CanvasTrackView adds the progress display and a scrolling row of steps, and listens for toggle,
 * progress and completion actions of its entity. Each of these ends in Refresh, which updates the
 * states at once and hands Refill a new run of PopulateRows.
 */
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

    /// <summary>
    /// Called after a reset, so an implementation has to cope with having nothing to scroll.
    /// </summary>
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
        // The entity is reset before UpdateStates, which reads its values back into the controls.
        entity.Reset();
        ResetScrollRect();
        UpdateStates();
    }

    protected virtual void UpdateButtonStates()
    {
        // An active entity offers only deactivation, an inactive and incomplete one only
        // activation, and an inactive complete one neither.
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

    /// <summary>
    /// The index of the current step doubles as the number of steps behind it: index 2 means that
    /// steps 0 and 1 are done.
    /// </summary>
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
        // Undoes an earlier HideActivationButtons, so a view used again outside a timed track has
        // its buttons back.
        _buttonContainer.Active = true;
        // Max is set before UpdateStates writes the value, which is then measured against this
        // track's own number of steps.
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

    /// <summary>
    /// Refresh passes null for onProgress, so implementations must accept a missing callback.
    /// </summary>
    protected abstract IEnumerator PopulateRows(Action<float>? onProgress);

    protected override void UpdateStates()
    {
        UpdatePanelStates();
        UpdateButtonStates();
        UpdateTrackProgress();
    }

    /// <summary>
    /// An inactive track shows neither its rows nor its progress.
    /// </summary>
    protected virtual void UpdatePanelStates() => _scrollRect.Object.Active = _progressContainer.Active = entity.isActive;

    protected virtual void UpdateTrackProgress()
    {
        // With two of five steps done, the slider stands at 2 of a maximum of 5 and the text reads
        // "2/5".
        _progressSlider.Value = stepsDone;
        _progressText.Text = $"{stepsDone}/{entity.activatables.Length}";
    }

    protected void Refresh()
    {
        UpdateStates();
        Refill(PopulateRows(null));
    }
}
