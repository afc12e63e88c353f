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

/// <summary>Takes every touch that was not meant for what lies above it, and may darken what lies below.</summary>
public class BlockerCanvas : Component
{
    [Stored] public Canvas blockerCanvas = null!;
    [Stored] public Image blockerTint = null!;

    public void Show(bool show) => blockerCanvas.Object.Active = show;

    public void UpdateTint(bool show) => blockerTint.Object.Active = show;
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

    /// <summary>Shows the one blocker that is needed now, or none.</summary>
    public void Cover(CanvasCamera covered)
    {
        var isInWorld = covered == CanvasCamera.WorldSpace;
        standardUISpaceCanvas.Camera = isInWorld ? mainUICamera : standardUICamera;
        fullscreenSpaceCanvas.Camera = isInWorld ? mainUICamera : fullscreenUICamera;
        worldSpaceBlocker.UpdateTint(true);
        worldSpaceBlocker.Show(isInWorld);
        KeepLit(isInWorld);

        screenSpaceBlocker.blockerCanvas.Camera = covered == CanvasCamera.Standard ? standardUICamera : fullscreenUICamera;
        screenSpaceBlocker.UpdateTint(false);
        screenSpaceBlocker.Show(covered is CanvasCamera.Standard or CanvasCamera.Fullscreen);
    }

    /// <summary>Darkens what a blocker covers, or no longer; the blocker itself stays as it is.</summary>
    public void Tint(CanvasCamera covered, bool show)
    {
        if (covered == CanvasCamera.WorldSpace)
            worldSpaceBlocker.UpdateTint(show);
        else if (covered != CanvasCamera.None)
            screenSpaceBlocker.UpdateTint(show);
    }

    private void KeepLit(bool lit)
    {
        if (lit && staysLit is not null)
            _lit ??= BlockerExcluder.Lift(staysLit, BlockerExcluder.MinOffset);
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
    public const int MinOffset = -499;
    public const int MaxOffset = 500;

    private int _order = BlockerExclusionOrderInLayer;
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
        var allowed = Math.Clamp(offset, MinOffset, MaxOffset);
        if (allowed != offset)
            Log.Warning($"Clamp between BlockerExcludeObject MinOffset {MinOffset} and MaxOffset {MaxOffset} was applied to offset parameter value of {offset} which is now equal to {allowed}.");
        _order = BlockerExclusionOrderInLayer + allowed;
        if (_canvas is not null)
            _canvas.SortingOrder = _order;
    }

    protected override void Created()
    {
        _canvas = Get<Canvas>();
        _isOwnCanvas = _canvas is null;
        _canvas ??= Object.Add<Canvas>();
        _before = (_canvas.OverrideSorting, _canvas.SortingLayer, _canvas.SortingOrder);
        (_canvas.OverrideSorting, _canvas.SortingLayer, _canvas.SortingOrder) = (true, SortingLayers.Blocker, _order);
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
