namespace Plovent.Tools;

/// <summary>Gives every actor on show a handle.</summary>
public class ActorHandleManager : Component
{
    [Stored] public EditorPlotPointController _controller = null!;

    protected override void Created() => _controller.onFrameSet += HandleFrameSet;

    protected virtual void HandleFrameSet(int frameIndex) => RefreshHandles();

    protected virtual void RefreshHandles() => this.PopulateViewList<ActorHandle, PlotPointBaseActor>([.. _controller.Object.FindAllBelow<PlotPointBaseActor>()]);
}

/// <summary>An outline over an actor, with buttons that delete it, open its form and change its layer. It names the layer under the pointer.</summary>
public class ActorHandle : Component, IDataView<PlotPointBaseActor>, IPointerEnterHandler, IPointerExitHandler
{
    [Stored] public PlotPointEditor _editor = null!;
    [Stored] public Button _deleteButton = null!;
    [Stored] public Button _editButton = null!;
    [Stored] public Button _layerButton = null!;
    [Stored] public SceneObject _layerTextContainer = null!;
    [Stored] public Label _layerText = null!;

    /// <summary>Holds the buttons; its pivot is its lower left corner.</summary>
    [Stored] public Box _toolbar = null!;

    private PlotPointBaseActor? _actor;

    public virtual void Set(PlotPointBaseActor data, int index)
    {
        Object.Active = true;
        _actor?.onBaseActorDataSet -= HandleActorDataSet;
        _actor = data;
        _actor.onBaseActorDataSet += HandleActorDataSet;
        UpdateHandle();
    }

    public virtual void Clear() => Object.Active = false;

    public void OnPointerEnter(PointerEvent pointer) => _layerTextContainer.Active = true;

    public void OnPointerExit(PointerEvent pointer) => _layerTextContainer.Active = false;

    protected override void Created()
    {
        _deleteButton.Clicked += HandleDeleteClick;
        _editButton.Clicked += HandleEditClick;
        _layerButton.Clicked += HandleLayerClick;
    }

    protected virtual void UpdateHandle()
    {
        var actor = _actor!;

        // Only a picture counts its scale into its size.
        Get<Box>()!.Size = actor.GetDimensions() * (actor is PlotPointImageActor ? Vector2.One : Vector2.Abs(actor.Object.LocalScale));
        Object.Position = actor.GetPosition();
        Object.Rotation = actor.Object.Rotation;
        _layerTextContainer.Active = false;
        _layerText.Text = actor.GetLayerText();
        PlaceToolbar();
    }

    protected virtual void HandleDeleteClick() => _editor.DeleteActor(_actor!);

    protected virtual void HandleEditClick() => _editor.SelectActor(_actor);

    protected virtual void HandleLayerClick()
    {
        _editor.SelectActor(_actor);
        _layerTextContainer.Active = false;
    }

    protected virtual void HandleActorDataSet(PlotPointBaseActorData data) => UpdateHandle();

    /// <summary>Level, on the outline's upper left corner; but on the stage, for the view cannot be moved up to a tall actor's head.</summary>
    private void PlaceToolbar()
    {
        var stage = Object.FindAbove<RectMask>()!.Get<Box>()!;
        Matrix3x2.Invert(stage.Object.WorldMatrix, out var toStage);
        var (outline, view) = (Get<Box>()!.LocalRect.Transformed(Object.WorldMatrix * toStage), stage.LocalRect);
        var isInView = outline.Right > view.Left && outline.Left < view.Right;
        _toolbar.Object.Rotation = 0;
        _toolbar.Object.Position = stage.Object.LocalToWorld(new Vector2(
            isInView ? Math.Clamp(outline.Left, view.Left, view.Right - _toolbar.Width) : outline.Left,
            Math.Clamp(outline.Top, view.Bottom, view.Top - _toolbar.Height)));
    }
}

/// <summary>Steps the view of the frame on show to the left or the right.</summary>
public class CameraControl : Component
{
    [Stored] public Vector2 _delta = new(800, 0);
    [Stored] public PlotPointEditor _editor = null!;
    [Stored] public EditorPlotPointController _controller = null!;
    [Stored] public ActorHandleManager _actorHandleManager = null!;
    [Stored] public Button _leftButton = null!;
    [Stored] public Button _rightButton = null!;

    protected override void Created()
    {
        _leftButton.Clicked += HandleLeftClick;
        _rightButton.Clicked += HandleRightClick;
    }

    protected virtual void HandleLeftClick() => UpdatePosition(_controller.panContainer.Object.LocalPosition + _delta);

    protected virtual void HandleRightClick() => UpdatePosition(_controller.panContainer.Object.LocalPosition - _delta);

    protected virtual void UpdatePosition(Vector2 position)
    {
        _editor.Remember();
        ((PlotPointFrameData)_controller.frames[_controller.currentFrameIndex]).SetPanPosition(position);
        _controller.SetFrameIndex(_controller.currentFrameIndex);
    }
}
