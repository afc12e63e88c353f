using System.Numerics;

namespace Engine;

public enum CanvasSpace { Screen, World }

/// <summary>
/// A surface of UI: over the screen (scaled to a design of 1080 x 1920) or standing in the world, where buttons move with it.
/// A nested canvas may set its own layer and order.
/// </summary>
public class Canvas : Component
{
    public static readonly Vector2 DesignSize = new(1080, 1920);

    [Stored] public CanvasSpace Space = CanvasSpace.Screen;

    /// <summary>The camera that draws the canvas; it may change at run time.</summary>
    [Stored] public Camera? Camera;

    [Stored] public string SortingLayer = SortingLayers.Default;
    [Stored] public int SortingOrder;

    /// <summary>Whether a nested canvas uses its own layer and order in place of its parent's.</summary>
    [Stored] public bool OverrideSorting;
}

/// <summary>Fades, disables or lets touches through for everything below it.</summary>
public class CanvasGroup : Component
{
    [Stored] private float _alpha = 1;
    [Stored] private bool _interactable = true;

    public float Alpha
    {
        get => _alpha;
        set
        {
            if (_alpha == value)
                return;
            _alpha = value;
            Changed?.Invoke();
        }
    }

    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable == value)
                return;
            _interactable = value;
            Changed?.Invoke();
        }
    }

    [Stored] public bool BlocksTouches = true;

    [Stored] public bool IgnoresParents;

    public event Action? Changed;
}

/// <summary>Something drawn on a canvas, in its object's box.</summary>
public abstract class Graphic : Visual
{
    /// <summary>Whether touches meet it; what lies behind then gets none.</summary>
    [Stored] public bool TakesTouches = true;

    public Box Box => Object.GetOrAdd<Box>();

    public override Rect LocalBounds => Box.LocalRect;

    /// <summary>Whether a point, in the object's own coordinates, touches the graphic.</summary>
    public virtual bool Hits(Vector2 local) => TakesTouches && LocalBounds.Contains(local);
}
