/*
 * Ties the buttons of the editor's menus, and the undo button, to calls on PlotPointEditor. The
 * menus get their place and visibility from MenuContextReceiver and only subscribe in Created,
 * while the controller's events tell when the save and undo buttons may be pressed.
 */
namespace Plovent.Tools;

/// <summary>Begins a sequence; its other buttons open dialogs by their contexts.</summary>
public class SequenceMenu : MenuContextReceiver
{
    [Stored] public PlotPointEditor _editor = null!;
    [Stored] public EditorPlotPointController _controller = null!;
    [Stored] public Button _newSequenceButton = null!;
    [Stored] public Button _saveSequenceButton = null!;

    protected override void Created()
    {
        _controller.onSequenceLoaded += HandleSequenceSet;
        _newSequenceButton.Clicked += HandleNewSequence;
        // A sequence may have been loaded before this menu subscribed, so the button's state is
        // also set once by hand.
        HandleSequenceSet(_controller.activeSequence);
    }

    protected virtual void HandleSequenceSet(IPlotPointSequenceData? sequence) => _saveSequenceButton.ControlInteractable = sequence is not null;

    /// <summary>
    /// NewSequence is passed on and not called here, so the prompt decides whether it runs.
    /// </summary>
    protected virtual void HandleNewSequence() => _editor.PromptToDropWork(_editor.NewSequence);
}

/// <summary>Adds actors to the frame, or takes all away. It stays open.</summary>
public class ActorMenu : MenuContextReceiver
{
    [Stored] public PlotPointEditor _editor = null!;
    [Stored] public Button _addImageActorButton = null!;
    [Stored] public Button _addTextActorButton = null!;
    [Stored] public Button _addSpeechBubbleActorButton = null!;
    [Stored] public Button _clearActorsButton = null!;

    protected override void Created()
    {
        _addImageActorButton.Clicked += _editor.AddActor<PlotPointImageActorData>;
        _addTextActorButton.Clicked += _editor.AddActor<PlotPointTextActorData>;
        _addSpeechBubbleActorButton.Clicked += _editor.AddActor<PlotPointSpeechBubbleActorData>;
        _clearActorsButton.Clicked += _editor.ClearActors;
    }
}

public class ActionMenu : MenuContextReceiver
{
    [Stored] public PlotPointEditor _editor = null!;
    [Stored] public Button _clearActionsButton = null!;

    protected override void Created() => _clearActionsButton.Clicked += _editor.ClearActions;
}

/// <summary>Takes back what was changed, one step with each press.</summary>
public class UndoButton : CanvasGroupContextReceiver
{
    [Stored] public PlotPointEditor _editor = null!;
    [Stored] public EditorPlotPointController _controller = null!;

    protected override void Created()
    {
        var button = Get<Button>()!;
        // Stays off until a frame is set, whatever the context; the context acts on the canvas
        // group and leaves this flag alone.
        button.ControlInteractable = false;
        button.Clicked += _editor.Undo;
        // canUndo is read only when a frame is set, so a change has to call Remember first and set
        // the frame after it, as CameraControl does.
        _controller.onFrameSet += _ => button.ControlInteractable = _editor.canUndo;
    }
}
