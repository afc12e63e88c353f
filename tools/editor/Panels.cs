/*
 * Shows the state of the loaded sequence around the stage: its frames, its name, the playback
 * buttons and the actions of the current frame. The panels listen to the controller's
 * onSequenceLoaded and onFrameSet and redraw from its arrays. Presses go the other way: changes to
 * the frames go to PlotPointEditor, paging and playing to the controller. FramePanel and
 * ActionPanel fill FrameView and ActionView through PopulateViewList, and are hidden while they
 * have no views.
 */
namespace Plovent.Tools;

/// <summary>Lists the frames; copies, deletes and moves the one on show.</summary>
public class FramePanel : CanvasGroupContextReceiver
{
    [Stored] public PlotPointEditor _editor = null!;
    [Stored] public EditorPlotPointController _controller = null!;
    [Stored] public Button _deleteButton = null!;
    [Stored] public Button _copyButton = null!;
    [Stored] public Button _shiftLeftButton = null!;
    [Stored] public Button _shiftRightButton = null!;

    /// <summary>
    /// Empty until a sequence is loaded, which also keeps the panel hidden.
    /// </summary>
    private FrameView[] _views = [];

    private int current => _controller.currentFrameIndex;

    private int last => _controller.frames.Length - 1;

    protected override void Created()
    {
        _controller.onSequenceLoaded += HandleSequenceSet;
        _controller.onFrameSet += HandleFrameSet;
        _deleteButton.Clicked += HandleDeleteClick;
        _copyButton.Clicked += HandleNewClick;
        _shiftLeftButton.Clicked += HandleShiftLeftClick;
        _shiftRightButton.Clicked += HandleShiftRightClick;
    }

    protected override void Toggle(bool active)
    {
        base.Toggle(active);
        // The context only dims the panel, through the base call; whether it is there at all
        // depends on its having frames.
        Object.Active = _views.Length > 0;
    }

    protected virtual void HandleSequenceSet(IPlotPointSequenceData sequence)
    {
        _views = this.PopulateViewList<FrameView, IPlotPointFrameData>(_controller.frames);
        // Assigned and not added, so a view that is used again still calls the panel once for each
        // press. The highlights are left to HandleFrameSet.
        foreach (var view in _views)
            view.onFrameSelected = HandleFrameSelected;
        Object.Active = _views.Length > 0;
        UpdateButtonStates();
    }

    protected virtual void HandleFrameSet(int frameIndex)
    {
        // A cleared view has index -1 and so matches no frame.
        foreach (var view in _views)
            view.SetSelected(view.index == frameIndex);
        UpdateButtonStates();
    }

    protected virtual void HandleFrameSelected(FrameView view) => _controller.SetFrameIndex(view.index);

    protected virtual void HandleDeleteClick()
    {
        // Keeps at least one frame: with a single one, last is 0 and the press does nothing.
        if (last > 0)
            _editor.DeleteFrame(current);
    }

    protected virtual void HandleNewClick() => _editor.CopyFrame(current);

    protected virtual void HandleShiftLeftClick()
    {
        _editor.ShiftFrameLeft(current);
        // Follows the moved frame: when frame 3 goes to place 2, index 2 is shown. The current
        // index is read again after the shift, so this counts on the shift leaving it as it was.
        // Math.Max keeps the first frame at 0.
        _controller.SetFrameIndex(Math.Max(current - 1, 0));
    }

    protected virtual void HandleShiftRightClick()
    {
        _editor.ShiftFrameRight(current);
        // The mirror of the left shift: of four frames, last is 3, so a shift at index 3 stays at
        // 3.
        _controller.SetFrameIndex(Math.Min(current + 1, last));
    }

    /// <summary>
    /// With three frames, index 0 allows only the right shift, 1 allows both and 2 only the left. A
    /// single frame allows neither.
    /// </summary>
    protected virtual void UpdateButtonStates() => (_shiftLeftButton.ControlInteractable, _shiftRightButton.ControlInteractable) = (current > 0, current < last);
}

/// <summary>One frame in the list, by its number from 1.</summary>
public class FrameView : Component, IDataView<IPlotPointFrameData>
{
    [Stored] public PlotPointEditor _editor = null!;
    [Stored] public Image _highlight = null!;
    [Stored] public Label _frameNumber = null!;

    public Action<FrameView>? onFrameSelected { get; set; }

    /// <summary>-1 while it shows none.</summary>
    public int index { get; private set; } = -1;

    /// <summary>
    /// With a padding of 3, position 0 reads "001" and position 11 "012". A number longer than the
    /// padding is not cut.
    /// </summary>
    public virtual void Set(IPlotPointFrameData data, int position) =>
        (Object.Active, index, _frameNumber.Text) = (true, position, $"{position + 1}".PadLeft(_editor.framePadding, '0'));

    public virtual void Clear() => (Object.Active, index) = (false, -1);

    public virtual void SetSelected(bool isSelected) => _highlight.IsEnabled = isSelected;

    /// <summary>
    /// The callback is looked up at the press, so it may be set after Created; while there is none,
    /// a press does nothing.
    /// </summary>
    protected override void Created() => Get<Button>()!.Clicked += () => onFrameSelected?.Invoke(this);
}

/// <summary>Pages through the frames, plays and pauses.</summary>
public class PlaybackPanel : CanvasGroupContextReceiver
{
    [Stored] public EditorPlotPointController _controller = null!;
    [Stored] public Button _previousButton = null!;
    [Stored] public Button _nextButton = null!;
    [Stored] public Button _playButton = null!;
    [Stored] public Button _pauseButton = null!;

    protected override void Created()
    {
        _controller.onFrameSet += HandleFrameSet;
        _previousButton.Clicked += HandlePreviousButton;
        _nextButton.Clicked += HandleNextButton;
        _playButton.Clicked += HandlePlayButton;
        _pauseButton.Clicked += HandlePauseButton;
    }

    /// <summary>
    /// These flags are the bounds check for paging, as the two handlers below step by one without
    /// clamping. With three frames, index 2 gives 2 &lt; 2, and the next button is off.
    /// </summary>
    protected virtual void HandleFrameSet(int frameIndex) =>
        (_previousButton.ControlInteractable, _nextButton.ControlInteractable) = (frameIndex > 0, frameIndex < _controller.frames.Length - 1);

    protected virtual void HandlePreviousButton() => _controller.SetFrameIndex(_controller.currentFrameIndex - 1);

    protected virtual void HandleNextButton() => _controller.SetFrameIndex(_controller.currentFrameIndex + 1);

    /// <summary>
    /// Play starts the frame over and Pause resets its actions as well, so a paused frame does not
    /// carry on from where it stood.
    /// </summary>
    protected virtual void HandlePlayButton() => _controller.Play();

    protected virtual void HandlePauseButton() => _controller.Pause();
}

/// <summary>Names the sequence being edited.</summary>
public class SequencePanel : CanvasGroupContextReceiver
{
    [Stored] public EditorPlotPointController _controller = null!;
    [Stored] public Label _sequenceLabel = null!;

    protected override void Created() => _controller.onSequenceLoaded += HandleSequenceSet;

    protected virtual void HandleSequenceSet(IPlotPointSequenceData sequence) => _sequenceLabel.Text = sequence.id;
}

/// <summary>Lists the actions of the frame on show. It is there exactly when there are any, in every context.</summary>
public class ActionPanel : ContextReceiver
{
    [Stored] public EditorPlotPointController _controller = null!;

    private ActionView[] _views = [];

    protected override void Created() => _controller.onFrameSet += HandleFrameSet;

    /// <summary>
    /// Leaves out the base call on purpose of the rule above: the base would show an empty panel in
    /// its contexts and hide a filled one outside them.
    /// </summary>
    protected override void Toggle(bool active) => Object.Active = _views.Length > 0;

    protected virtual void HandleFrameSet(int frameIndex)
    {
        // The controller keeps the actions by frame, so the index of the frame picks the list to
        // show.
        _views = this.PopulateViewList<ActionView, IPlotPointAction>(_controller.actions[frameIndex]);
        Object.Active = _views.Length > 0;
    }
}

/// <summary>One action, with a bar once it has begun.</summary>
public class ActionView : Component, IDataView<IPlotPointAction>
{
    [Stored] public Label _actionName = null!;
    [Stored] public Slider _progressBar = null!;

    /// <summary>
    /// Null until the first Set. Clear leaves it in place and only hides the view.
    /// </summary>
    private IPlotPointAction? _action;

    public virtual void Set(IPlotPointAction data, int index) => (Object.Active, _action, _actionName.Text) = (true, data, data.name);

    public virtual void Clear() => Object.Active = false;

    protected override void Update()
    {
        // Progress and state are polled at each update, so the bar needs no event from the action.
        // It disappears again when the action returns to Pending, as after a reset.
        if (_action is not null)
            (_progressBar.Share, _progressBar.Object.Active) = (_action.progress, _action.state != PlotPointActionState.Pending);
    }
}
