using System.Numerics;

namespace Engine;

public enum CanvasSpace { Screen, World }

/// <summary>
/// A surface of UI: over the screen (scaled to the design size) or standing in the world, where buttons move with it.
/// A nested canvas may set its own layer and order.
/// </summary>
[CreateOrder(int.MinValue)]
public class Canvas : Component
{
    [Stored] private CanvasSpace _space = CanvasSpace.Screen;
    [Stored] private Camera? _camera;
    [Stored] private string _sortingLayer = SortingLayers.Default;
    [Stored] private int _sortingOrder;
    [Stored] private bool _overrideSorting;
    [Stored] private bool _isScaled;

    // Where the object stood before it was laid over the screen: every canvas does that until it is told to stand in the world.
    private (Vector2 Position, Vector2 Scale)? _placeBefore;

    /// <summary>The size that the program's screens are designed for.</summary>
    public static Vector2 DesignSize => GameHost.HasCurrent ? Screen.Info.DesignSize : ScreenInfo.Upright;

    public CanvasSpace Space
    {
        get => _space;
        set
        {
            if (_space == value)
                return;
            SortingLayers.Set(ref _space, value);
            if (_placeBefore is var (position, scale))
                (Object.LocalPosition, Object.LocalScale) = (position, scale);
            _placeBefore = null;
            Fit();
        }
    }

    /// <summary>The camera that draws the canvas; it may change at run time. A screen canvas without one lies over all cameras.</summary>
    public Camera? Camera { get => _camera; set => SortingLayers.Set(ref _camera, value); }

    public string SortingLayer { get => _sortingLayer; set => SortingLayers.Set(ref _sortingLayer, value); }

    public int SortingOrder { get => _sortingOrder; set => SortingLayers.Set(ref _sortingOrder, value); }

    /// <summary>Whether a nested canvas uses its own layer and order in place of its parent's.</summary>
    public bool OverrideSorting { get => _overrideSorting; set => SortingLayers.Set(ref _overrideSorting, value); }

    public Box Box => Object.GetOrAdd<Box>();

    /// <summary>The canvas that this one lies in; none for a root canvas.</summary>
    public Canvas? Outer => Object?.Parent?.FindAbove<Canvas>();

    /// <summary>The outermost canvas around an object; it lies on the screen or stands in the world.</summary>
    public static Canvas? RootOf(SceneObject? thing)
    {
        Canvas? root = null;
        for (; thing is not null; thing = thing.Parent)
            root = thing.Get<Canvas>() ?? root;
        return root;
    }

    /// <summary>Screen pixels per design pixel.</summary>
    public static float ScreenScale(Vector2 screen) => MathF.Min(screen.X / DesignSize.X, screen.Y / DesignSize.Y);

    internal override void ParentChanged(bool keptPlace) => Fit();

    // Before all others wake: they may read sizes and corners at once. Things that come and go bring their canvas along, and each
    // new listener of an event makes a new list of all.
    protected internal override void Created()
    {
        Screen.Info.Resized += Fit;
        Fit();
    }

    protected internal override void Enabled() => Fit();

    protected internal override void Destroyed() => Screen.Info.Resized -= Fit;

    /// <summary>
    /// Lays a root canvas over the whole screen: its world is screen pixels, and the design always fits, with room to spare on a screen
    /// that is taller or wider. A canvas in the world is scaled once, so that its pixels are those of the world's pictures.
    /// </summary>
    private void Fit()
    {
        if (Object is null || Outer is not null)
            return;
        if (_space == CanvasSpace.World)
        {
            if (!_isScaled)
                Object.LocalScale /= WorldSprite.PixelsPerUnit;
            _isScaled = true;
            return;
        }
        if (Object.Scene is null)
            return;
        var screen = GameHost.HasCurrent ? Screen.Size : DesignSize;
        var scale = ScreenScale(screen);
        if (scale <= 0)
            return;
        _placeBefore ??= (Object.LocalPosition, Object.LocalScale);
        Box.Resize(screen / scale);
        Object.LocalScale = new Vector2(scale);
        Object.LocalPosition = screen * Box.Pivot;
    }
}

/// <summary>Something drawn on a canvas, in its object's box.</summary>
public abstract class Graphic : Visual
{
    private Box? _box;

    protected Graphic() => TakesTouches = true;

    public Box Box => _box.IsAlive() ? _box : _box = Object.GetOrAdd<Box>();

    public override Rect LocalBounds => Box.LocalRect;

    /// <summary>The size that the content would like, when it may be at most so wide.</summary>
    public virtual Vector2 PreferredSize(float maxWidth = float.PositiveInfinity) => Box.Size;
}

/// <summary>Takes touches without being seen: it covers what lies behind it.</summary>
public class TouchArea : Graphic
{
}

/// <summary>Keeps its box within the part of the screen that no notch or rounded corner covers.</summary>
public sealed class SafeAreaBox : Component
{
    protected internal override void Enabled()
    {
        Screen.Info.Resized += Fit;
        Fit();
    }

    protected internal override void Disabled() => Screen.Info.Resized -= Fit;

    private void Fit()
    {
        var (screen, area) = (Screen.Size, Screen.SafeArea);
        var box = Object.GetOrAdd<Box>();
        box.AnchorMin = new Vector2(area.Left, area.Bottom) / screen;
        box.AnchorMax = new Vector2(area.Right, area.Top) / screen;
        box.SizeDelta = box.AnchoredPosition = Vector2.Zero;
    }
}
