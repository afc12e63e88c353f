namespace Vessick.Presentation;

/// <summary>What a blocker covers.</summary>
public enum CanvasCamera
{
    None = 0,

    /// <summary>The bars around the tower and the screens between them.</summary>
    Standard = 1,

    /// <summary>Everything, dialogs too.</summary>
    Fullscreen = 2,

    /// <summary>Everything; the tower grows dark.</summary>
    WorldSpace = 3,
}

/// <summary>Takes the touches that a blocker keeps from others.</summary>
public class BlockedTouches : TouchArea, IPointerClickHandler
{
    public void OnPointerClick(PointerEvent pointer) => BlockerCanvasGroup.Instance?.TellMissed();
}

/// <summary>Takes every touch that was not meant for what lies above it, and may darken what lies below.</summary>
public class BlockerCanvas : Component
{
    [Stored] public Canvas blockerCanvas = null!;
    [Stored] public Image blockerTint = null!;

    public Canvas BlockeCanvas => blockerCanvas;

    public void Show(bool show) => BlockeCanvas.Object.Active = show;

    public void UpdateTint(bool show) => blockerTint.Object.Active = show;

    public void SetCanvasCamera(Camera camera) => BlockeCanvas.Camera = camera;
}

/// <summary>
/// Keeps the player from touching anything but what a <see cref="BlockerExcluder"/> lifts. One blocker lies over the UI; the other is drawn
/// with the tower, because a button of the tower has to stand above it, and takes the UI down there with it.
/// </summary>
public class BlockerCanvasGroup : Singleton<BlockerCanvasGroup>
{
    [Stored] public Camera mainUICamera = null!;
    [Stored] public Camera standardUICamera = null!;
    [Stored] public Camera fullscreenUICamera = null!;
    [Stored] public Canvas standardUISpaceCanvas = null!;
    [Stored] public Canvas fullscreenSpaceCanvas = null!;
    [Stored] public BlockerCanvas screenSpaceBlocker = null!;
    [Stored] public BlockerCanvas worldSpaceBlocker = null!;

    /// <summary>What the player can spend stays bright over the dark tower.</summary>
    [Stored] public SceneObject? staysLit;

    private BlockerExcluder? _lit;

    /// <summary>The player pressed something that is covered.</summary>
    public event Action? Missed;

    /// <summary>Covers the UI, undarkened; any other value uncovers everything.</summary>
    public void SetScreenSpaceCanvasCamera(CanvasCamera covered)
    {
        HideAllBlockerCanvases();
        if (covered is not (CanvasCamera.Standard or CanvasCamera.Fullscreen))
            return;
        SetUIBlockerCanvasCamera(covered == CanvasCamera.Standard ? standardUICamera : fullscreenUICamera);
        UpdateScreenSpaceBlockerTint(false);
        ShowScreenSpaceBlocker(true);
    }

    /// <summary>Covers and darkens the tower with all the UI before it; any other value uncovers everything and gives the UI its cameras back.</summary>
    public void SetWorldSpaceCanvasCamera(CanvasCamera covered)
    {
        var show = covered == CanvasCamera.WorldSpace;
        ShowScreenSpaceBlocker(false);
        SetStandardUICanvasCamera(show ? mainUICamera : standardUICamera);
        SetFullscreenCanvasCamera(show ? mainUICamera : fullscreenUICamera);
        UpdateWorldSpaceBlockerTint(true);
        ShowWorldSpaceBlocker(show);
    }

    /// <summary>Shows or hides whichever blocker covers that much.</summary>
    public void Cover(CanvasCamera covered, bool show)
    {
        if (covered == CanvasCamera.WorldSpace)
            SetWorldSpaceCanvasCamera(show ? covered : CanvasCamera.None);
        else if (covered != CanvasCamera.None)
            SetScreenSpaceCanvasCamera(show ? covered : CanvasCamera.None);
    }

    /// <summary>Darkens what a blocker covers, or no longer; the blocker itself stays as it is.</summary>
    public void Tint(CanvasCamera covered, bool show)
    {
        if (covered == CanvasCamera.WorldSpace)
            UpdateWorldSpaceBlockerTint(show);
        else if (covered != CanvasCamera.None)
            UpdateScreenSpaceBlockerTint(show);
    }

    /// <summary>Covers and tints: what cannot be pressed does not look as if it could.</summary>
    public void Darken(CanvasCamera covered)
    {
        Cover(covered, true);
        Tint(covered, true);
    }

    public void HideAllBlockerCanvases()
    {
        ShowWorldSpaceBlocker(false);
        ShowScreenSpaceBlocker(false);
    }

    public void ShowWorldSpaceBlocker(bool show)
    {
        worldSpaceBlocker.Show(show);
        KeepLit(show);
    }

    public void ShowScreenSpaceBlocker(bool show) => screenSpaceBlocker.Show(show);

    public void UpdateWorldSpaceBlockerTint(bool show) => worldSpaceBlocker.UpdateTint(show);

    public void UpdateScreenSpaceBlockerTint(bool show) => screenSpaceBlocker.UpdateTint(show);

    public void SetUIBlockerCanvasCamera(Camera camera) => screenSpaceBlocker.SetCanvasCamera(camera);

    public void SetStandardUICanvasCamera(Camera camera) => standardUISpaceCanvas.Camera = camera;

    public void SetFullscreenCanvasCamera(Camera camera) => fullscreenSpaceCanvas.Camera = camera;

    internal void TellMissed() => Missed.Each();

    private void KeepLit(bool lit)
    {
        if (lit && staysLit is not null)
            _lit ??= BlockerExcluder.Lift(staysLit, BlockerExcludeObject.MinOffset);
        if (lit)
            return;
        _lit?.DestroyNow();
        _lit = null;
    }
}

/// <summary>Lifts its object above the blockers for as long as it stands on it.</summary>
public class BlockerExcluder : Component
{
    public const int BlockerExclusionOrderInLayer = 500;
    public const string BlockerSortingLayerName = SortingLayers.Blocker;

    private int layeringOrderWithOffset = BlockerExclusionOrderInLayer;
    private Canvas? _canvas;
    private bool _isOwnCanvas;
    private (bool Override, string Layer, int Order) _before;

    /// <summary>Things with a higher offset lie above others that are lifted.</summary>
    public static BlockerExcluder Lift(SceneObject lifted, int offset = 0)
    {
        var excluder = lifted.Add<BlockerExcluder>();
        excluder.SetOffsetToBlockerExclusionOrder(offset);
        return excluder;
    }

    public void SetOffsetToBlockerExclusionOrder(int offset)
    {
        layeringOrderWithOffset = BlockerExclusionOrderInLayer + BlockerExcludeObject.Clamp(offset, "layeringOrderOffset");
        if (_canvas is not null)
            _canvas.SortingOrder = layeringOrderWithOffset;
    }

    protected override void Created()
    {
        _canvas = Get<Canvas>();
        _isOwnCanvas = _canvas is null;
        _canvas ??= Object.Add<Canvas>();
        _before = (_canvas.OverrideSorting, _canvas.SortingLayer, _canvas.SortingOrder);
        (_canvas.OverrideSorting, _canvas.SortingLayer, _canvas.SortingOrder) = (true, BlockerSortingLayerName, layeringOrderWithOffset);
    }

    protected override void Destroyed()
    {
        if (!_canvas.IsAlive())
            return;
        if (_isOwnCanvas)
            _canvas.DestroyNow();
        else
            (_canvas.OverrideSorting, _canvas.SortingLayer, _canvas.SortingOrder) = _before;
    }
}
