/*
 * Decides from the positions of waiting objects whether the up or the down arrow is shown, and
 * turns a press into an action. On each AmbrelUpdatedAction, OnUpdate reads the objects registered
 * with IDoinkerService, such as rooms added by WorldGeneratorView, and compares their height on
 * the screen with the two offsets. A press dispatches a PersistentButtonClickedAction carrying the
 * id of the arrow's button. Updates are ignored until Initialise has run and the service has been
 * injected.
 */
namespace Vessick.Presentation;

public enum Direction
{
    /// <summary>
    /// The default value, which FireButtonAction refuses with a warning.
    /// </summary>
    None = 0,
    Up = 1,
    Down = 2,
}

/// <summary>Shows an arrow at the upper or lower edge while something outside the view waits for the player. A flow answers the press.</summary>
public class DoinkerManager : RegisteredHolmBehaviour, IInjectable
{
    [Stored] public BaseButton doinkerUp = null!;
    [Stored] public BaseButton doinkerDown = null!;
    [Stored] public ButtonIdentifier doinkerUpButtonIdentifier = null!;
    [Stored] public ButtonIdentifier doinkerDownButtonIdentifier = null!;
    [Stored] public CanvasGroup doinkerUpCanvasGroup = null!;
    [Stored] public CanvasGroup doinkerDownCanvasGroup = null!;

    /// <summary>The share of the screen at its edge in which something counts as out of sight.</summary>
    [Stored] public float upDoinkerOffset = 0.15f;
    /// <summary>
    /// Measured against the design height; DownOffset converts it to a share of the real screen.
    /// For example, with a design height of 2000, a scale of 1 and a screen 2500 high, 0.15 becomes
    /// 0.12.
    /// </summary>
    [Stored] public float downDoinkerOffset = 0.15f;

    private IActionService? _actionService;
    private IDoinkerService? _doinkerService;
    private Camera? _mainCamera;
    private bool initialised;

    /// <summary>
    /// Keeps the camera it found and looks it up again once that one is no longer alive. It can
    /// return null, and logs an error each time it does.
    /// </summary>
    private Camera? mainCamera
    {
        get
        {
            if (!_mainCamera.IsAlive())
                _mainCamera = CameraManager.Instance?.MainCamera;
            if (_mainCamera is null)
                Log.Error("Camera not found");
            return _mainCamera;
        }
    }

    /// <summary>The bars at the bottom are no higher on a higher screen.</summary>
    private float DownOffset => downDoinkerOffset * Canvas.DesignSize.Y * Canvas.ScreenScale(Screen.Size) / Screen.Size.Y;

    public virtual void Inject(IResolver resolver)
    {
        _doinkerService = resolver.Resolve<IDoinkerService>();
        _actionService = resolver.Resolve<IActionService>();
        // Updates may arrive from here on, even before Initialise, which is why OnUpdate checks
        // initialised.
        _actionService.Subscribe<AmbrelUpdatedAction>(OnUpdate, 500);
        ConfigureOffsets();
    }

    protected override void Initialise()
    {
        base.Initialise();
        doinkerUpButtonIdentifier.Configure();
        doinkerDownButtonIdentifier.Configure();
        doinkerUp.onClickActions += FireUpButtonAction;
        doinkerDown.onClickActions += FireDownButtonAction;
        ConfigureOffsets();
        initialised = true;
    }

    protected override void Deinitialise()
    {
        doinkerDown.onClickActions -= FireDownButtonAction;
        doinkerUp.onClickActions -= FireUpButtonAction;
        doinkerDownButtonIdentifier.Cleanup();
        doinkerUpButtonIdentifier.Cleanup();
        // Has to come before the fields are cleared: with _actionService already null, the call
        // would be skipped silently and the subscription would remain.
        _actionService?.Unsubscribe<AmbrelUpdatedAction>(OnUpdate);
        (_actionService, _doinkerService, _mainCamera) = (null, null, null);
        base.Deinitialise();
    }

    protected virtual void OnUpdate(AmbrelUpdatedAction action)
    {
        if (!initialised || _doinkerService is null)
            return;
        ConfigureOffsets();
        var (up, down) = (false, false);
        var waiting = _doinkerService.GetNotificationTransforms();
        // The count is tested first, so the camera is not looked up, and no error is logged, when
        // nothing waits. Without a camera the loop ends and both arrows are hidden.
        for (var i = 0; i < waiting.Count && mainCamera is { } camera; i++)
        {
            // Viewport height runs from 0 at the bottom of the view to 1 at the top. Only height
            // counts, so an object that is out of view sideways raises no arrow.
            var height = camera.WorldToViewport(waiting[i].Position).Y;
            // With a DownOffset of 0.12 and an upper offset of 0.15, heights from 0.12 to 0.85
            // count as seen. An object at 0.9 raises the up arrow, one at 0.05 the down arrow, and
            // both can show together.
            if (height >= DownOffset && height <= 1 - upDoinkerOffset)
                continue;
            if (height > 0.5f)
                up = true;
            else
                down = true;
        }
        Show(doinkerUpCanvasGroup, up);
        Show(doinkerDownCanvasGroup, down);
    }

    /// <summary>The scene may be injected before or after it wakes, and the window may change.</summary>
    private void ConfigureOffsets() => _doinkerService?.ConfigureDoinkerOffsets(upDoinkerOffset, DownOffset);

    private void FireUpButtonAction() => FireButtonAction(Direction.Up);

    private void FireDownButtonAction() => FireButtonAction(Direction.Down);

    private void FireButtonAction(Direction direction)
    {
        if (direction == Direction.None)
        {
            Log.Warning("Could not identify up or down direction for doinker button action.");
            return;
        }
        if (_actionService is null)
            return;
        var action = _actionService.Get<PersistentButtonClickedAction>();
        // The button's id is what tells the receiver which arrow was pressed; the direction itself
        // is not sent.
        action.Initialize((direction == Direction.Down ? doinkerDownButtonIdentifier : doinkerUpButtonIdentifier).Id, "");
        _actionService.Dispatch(action);
    }

    /// <summary>An arrow that is not seen lets touches through.</summary>
    private static void Show(CanvasGroup arrow, bool isShown)
    {
        arrow.Interactable = isShown;
        arrow.BlocksTouches = isShown;
        // The arrow is hidden by transparency alone; its object stays active.
        arrow.Alpha = isShown ? 1 : 0;
    }
}
