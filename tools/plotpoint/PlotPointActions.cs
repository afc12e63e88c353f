/*
 * Runs the single steps of a frame. An action goes from Pending to Complete, and a timed one
 * passes through Processing while the listener's OnUpdate drives it. Execute stores a callback,
 * and Complete calls it so that the player can start the next action; Skip and Reset drop it
 * without a call. Initialize must come first, since it sets the data and whichever of controller
 * and listener the action uses.
 */
namespace Plovent.Implementation;

/// <summary>The states of an action, and its share in the frames while it takes time.</summary>
public abstract class BasePlotPointAction : IPlotPointAction
{
    protected PlotPointActionState _state;
    protected float _progress;
    protected IAmbrelEventListener? _ambrelEventListener;
    protected Action<IPlotPointAction>? _onComplete;

    public virtual PlotPointActionState state => _state;

    public abstract IPlotPointActionData data { get; }

    public abstract string name { get; }

    public virtual float progress => _state switch { PlotPointActionState.Pending => 0, PlotPointActionState.Complete => 1, _ => _progress };

    public abstract void Initialize(IPlotPointController controller, IAmbrelEventListener? ambrelEventListener, IPlotPointActionData actionData);

    public abstract void Execute(Action<IPlotPointAction>? onComplete);

    public virtual void Reset()
    {
        _state = PlotPointActionState.Pending;
        RemoveFromUpdateManager();
        _onComplete = null;
    }

    public virtual void Skip() => Complete(false);

    protected virtual void DoUpdate(float deltaTime, float unscaledDeltaTime) { }

    protected virtual void Complete(bool dispatch)
    {
        _state = PlotPointActionState.Complete;
        RemoveFromUpdateManager();
        // Taken out and cleared before the call, because the callback may run further actions or
        // reset this one, and must not be called twice.
        var onComplete = _onComplete;
        _onComplete = null;
        if (dispatch)
            onComplete?.Invoke(this);
    }

    protected virtual void AddToUpdateManager()
    {
        // Removing a handler that is not there does nothing, so this ensures a single
        // subscription; with two, time would run twice as fast.
        RemoveFromUpdateManager();
        _ambrelEventListener?.OnUpdate += DoUpdate;
    }

    protected virtual void RemoveFromUpdateManager() => _ambrelEventListener?.OnUpdate -= DoUpdate;
}

public class NextFramePlotPointAction : BasePlotPointAction
{
    private NextFramePlotPointActionData _data = null!;
    private IPlotPointController _controller = null!;

    public override IPlotPointActionData data => _data;

    public override string name => "Go To Next Frame";

    public override void Initialize(IPlotPointController controller, IAmbrelEventListener? ambrelEventListener, IPlotPointActionData actionData) =>
        (_controller, _data, _state) = (controller, (actionData as NextFramePlotPointActionData)!, PlotPointActionState.Pending);

    public override void Execute(Action<IPlotPointAction>? onComplete)
    {
        _onComplete = onComplete;
        // Within this call a BasePlotPointController skips this action too, as it is still
        // unfinished in the frame being left. That drops the callback, so Complete(true) then
        // calls nothing and the old frame's list is not continued. After the last frame the index
        // is out of range and the sequence ends.
        _controller.SetFrameIndex(_controller.currentFrameIndex + 1);
        Complete(true);
    }
}

/// <summary>An action that lasts for some seconds of scaled time.</summary>
public abstract class TimedPlotPointAction<TData> : BasePlotPointAction where TData : TimedPlotPointActionData
{
    protected TData _data = null!;
    private float _secondsRemaining;

    public override IPlotPointActionData data => _data;

    public override void Initialize(IPlotPointController controller, IAmbrelEventListener? ambrelEventListener, IPlotPointActionData actionData) =>
        (_ambrelEventListener, _data, _state) = (ambrelEventListener, (actionData as TData)!, PlotPointActionState.Pending);

    public override void Execute(Action<IPlotPointAction>? onComplete)
    {
        (_onComplete, _secondsRemaining, _progress, _state) = (onComplete, _data.seconds, 0, PlotPointActionState.Processing);
        AddToUpdateManager();
    }

    protected override void DoUpdate(float deltaTime, float unscaledDeltaTime)
    {
        // An update already being delivered can still arrive after the handler was removed.
        if (_state != PlotPointActionState.Processing)
            return;
        _secondsRemaining -= deltaTime;
        // With 2 seconds and a step of 0.5, 1.5 remain and progress is 0.25. Clamping holds a late
        // last step at 1, and 0 seconds gives 1 without a division.
        _progress = _data.seconds > 0 ? Math.Clamp(1 - _secondsRemaining / _data.seconds, 0, 1) : 1;
        // Comes before Complete, so that the end is reached before the next action starts.
        OnProgress();
        if (_secondsRemaining <= 0)
            Complete(true);
    }

    protected virtual void OnProgress() { }
}

public class WaitPlotPointAction : TimedPlotPointAction<WaitPlotPointActionData>
{
    public override string name => $"Wait {_data.seconds} Seconds";
}

/// <summary>Moves the view in a straight line; without any time it is a cut.</summary>
public class PanPlotPointAction : TimedPlotPointAction<PanPlotPointActionData>
{
    private BasePlotPointController? _controller;
    private Vector2 _startPosition;

    public override string name => _data.seconds == 0
        ? $"Cut to ({_data.endPosition.X},{_data.endPosition.Y})"
        : $"Pan to ({_data.endPosition.X},{_data.endPosition.Y}) in {_data.seconds} Seconds";

    public override void Initialize(IPlotPointController controller, IAmbrelEventListener? ambrelEventListener, IPlotPointActionData actionData)
    {
        base.Initialize(controller, ambrelEventListener, actionData);
        _controller = controller as BasePlotPointController;
    }

    public override void Execute(Action<IPlotPointAction>? onComplete)
    {
        // Read before moving, so that the line starts where the view stands and Reset can lead
        // back to it.
        SetStartPosition();
        base.Execute(onComplete);
    }

    public override void Skip()
    {
        SetStartPosition();
        MoveTo(_data.endPosition);
        base.Skip();
    }

    public override void Reset()
    {
        // Needs an earlier Execute or Skip to have set the start; the player resets only actions
        // that have left Pending. Taken last first, pans from 0 to 50 and from 50 to 80 go back to
        // 50, then to 0.
        MoveTo(_startPosition);
        base.Reset();
    }

    protected override void OnProgress() => MoveTo(Vector2.Lerp(_startPosition, _data.endPosition, _progress));

    private void SetStartPosition() => _startPosition = _controller?.panContainer.Object.LocalPosition ?? default;

    private void MoveTo(Vector2 position) => _controller?.panContainer.Object.LocalPosition = position;
}
