using System.Numerics;

namespace Engine;

/// <summary>Shows a part of a larger content, which is dragged, thrown, turned by the wheel or moved by bars.</summary>
public class ScrollView : Component, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    [Stored] public Box? Content;

    /// <summary>What the content is seen through; the view's own box unless set.</summary>
    [Stored] public Box? Viewport;

    [Stored] public bool IsHorizontal;
    [Stored] public bool IsVertical = true;

    /// <summary>Whether it goes on moving when it is let go.</summary>
    [Stored] public bool Inertia = true;

    [Stored] public ScrollBar? HorizontalBar;
    [Stored] public ScrollBar? VerticalBar;

    /// <summary>0 to 1, from the left and from the bottom: y = 1 shows the top.</summary>
    public Vector2 NormalizedPosition { get; set; }

    public float HorizontalPosition { get; set; }

    public float VerticalPosition { get; set; }

    public Vector2 Velocity { get; set; }

    /// <summary>Told with the normalized position.</summary>
    public Action<Vector2>? Scrolled { get; set; }

    /// <summary>Lays the content out now, so that positions are right on the next line.</summary>
    public void Rebuild() { }

    /// <summary>
    /// The normalized position that shows a child; 0 aligns the lower or left edges, 0.5 the middles. None when the content fits the view.
    /// </summary>
    public Vector2? PositionOf(Box child, Vector2 alignment) => null;

    /// <summary>Lays out and moves so that a child is seen, its middle in the view's.</summary>
    public void SnapTo(Box child, float alignment = 0.5f) { }

    public void StopMoving() => Velocity = Vector2.Zero;

    public virtual void OnPotentialDrag(PointerEvent pointer) { }

    public virtual void OnBeginDrag(PointerEvent pointer) { }

    public virtual void OnDrag(PointerEvent pointer) { }

    public virtual void OnEndDrag(PointerEvent pointer) { }

    public virtual void OnScroll(PointerEvent pointer) { }
}

/// <summary>Shows which part of something longer is seen, and moves it.</summary>
public class ScrollBar : Control, IPotentialDragHandler, IDragHandler
{
    [Stored] public Box? Handle;
    [Stored] public bool IsVertical = true;

    /// <summary>0 to 1, from the left or from the bottom.</summary>
    public float Value { get; set; }

    /// <summary>The share that is seen, and so the length of the handle.</summary>
    public float HandleShare { get; set; } = 1;

    public Action<float>? ValueChanged { get; set; }

    public virtual void OnPotentialDrag(PointerEvent pointer) { }

    public virtual void OnDrag(PointerEvent pointer) { }
}
