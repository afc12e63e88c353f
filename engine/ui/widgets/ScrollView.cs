using System.Numerics;

namespace Engine;

/// <summary>Shows a part of a larger content, which is dragged, thrown, turned by the wheel or moved by bars.</summary>
public class ScrollView : Component, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    private const float SlowDown = 2;
    private const float SpringBack = 12;
    private const float WheelGlide = 18;
    private const float WheelStep = 160;
    private const float SlowestSpeed = 4;

    /// <summary>A direct child of the viewport's object.</summary>
    [Stored] public Box? Content;

    [Stored] private Box? _viewport;

    [Stored] public bool IsHorizontal;
    [Stored] public bool IsVertical = true;

    /// <summary>Whether it goes on moving when it is let go.</summary>
    [Stored] public bool Inertia = true;

    [Stored] private ScrollBar? _horizontalBar;
    [Stored] private ScrollBar? _verticalBar;

    private Vector2 _dragStart;
    private Vector2 _contentStart;
    private Vector2 _glide;
    private (Rect View, Rect Content)? _shown;
    private bool _isDragging;
    private bool _isPassedUp;

    /// <summary>What the content is seen through; the view's own box unless set.</summary>
    public Box Viewport { get => _viewport ?? Object.GetOrAdd<Box>(); set => _viewport = value; }

    /// <summary>Shows and moves the horizontal position.</summary>
    public ScrollBar? HorizontalBar
    {
        get => _horizontalBar;
        set => Connect(ref _horizontalBar, value, TakeHorizontal);
    }

    public ScrollBar? VerticalBar
    {
        get => _verticalBar;
        set => Connect(ref _verticalBar, value, TakeVertical);
    }

    /// <summary>0 to 1, from the left and from the bottom: y = 1 shows the top.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalPosition, VerticalPosition);
        set
        {
            HorizontalPosition = value.X;
            VerticalPosition = value.Y;
        }
    }

    /// <summary>0 while the content is no wider than the view.</summary>
    public float HorizontalPosition
    {
        get => Hidden.X > 0 ? Math.Clamp((ViewRect.X - ContentRect.X) / Hidden.X, 0, 1) : 0;
        set => MoveTo(new Vector2(ViewRect.X - Math.Clamp(value, 0, 1) * MathF.Max(0, Hidden.X), ContentRect.Y));
    }

    /// <summary>1 while the content is no higher than the view.</summary>
    public float VerticalPosition
    {
        get => Hidden.Y > 0 ? Math.Clamp((ViewRect.Y - ContentRect.Y) / Hidden.Y, 0, 1) : 1;
        set => MoveTo(new Vector2(ContentRect.X, Hidden.Y > 0 ? ViewRect.Y - Math.Clamp(value, 0, 1) * Hidden.Y : ViewRect.Top - ContentRect.Height));
    }

    /// <summary>Pixels a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Told with the normalized position.</summary>
    public Action<Vector2>? Scrolled { get; set; }

    private Rect ViewRect => Viewport.LocalRect;

    /// <summary>The content in the viewport's coordinates.</summary>
    private Rect ContentRect => Content?.LocalRect.Transformed(Content.Object.LocalMatrix) ?? ViewRect;

    /// <summary>How much of the content does not fit the view.</summary>
    private Vector2 Hidden => ContentRect.Size - ViewRect.Size;

    /// <summary>Lays the content out now, so that positions are right on the next line.</summary>
    public void Rebuild() => Content?.Object.Get<LayoutGroup>()?.RebuildNow();

    /// <summary>
    /// The normalized position that shows a child; 0 aligns the lower or left edges, 0.5 the middles. None when the content fits the view.
    /// </summary>
    public Vector2? PositionOf(Box child, Vector2 alignment)
    {
        if (Content is not { } content || (Hidden.X <= 0 && Hidden.Y <= 0))
            return null;
        var place = child.LocalRect.Transformed(child.Object.WorldMatrix * Inverse(content.Object.WorldMatrix));
        var rect = content.LocalRect;
        var from = new Vector2(place.X - rect.X, place.Y - rect.Y) + (place.Size - ViewRect.Size) * alignment;
        return new Vector2(Share(from.X, Hidden.X, 0), Share(from.Y, Hidden.Y, 1));

        static float Share(float from, float hidden, float otherwise) => hidden > 0 ? Math.Clamp(from / hidden, 0, 1) : otherwise;
    }

    /// <summary>Lays out and moves so that a child is seen, its middle in the view's.</summary>
    public void SnapTo(Box child, float alignment = 0.5f)
    {
        Rebuild();
        if (PositionOf(child, new Vector2(alignment)) is { } position)
            NormalizedPosition = position;
    }

    public void StopMoving()
    {
        Velocity = Vector2.Zero;
        _glide = Vector2.Zero;
    }

    /// <summary>A touch holds a view that is still moving.</summary>
    public virtual void OnPotentialDrag(PointerEvent pointer) => StopMoving();

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        // A list of rows in a column, or the other way round: each takes the drags along its own way.
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        _isPassedUp = (way.X > way.Y ? !IsHorizontal : !IsVertical)
            && Input.Send<IBeginDragHandler>(Object.Parent, pointer, static (h, e) => h.OnBeginDrag(e)) is not null;
        if (_isPassedUp || Content is null)
            return;
        _isDragging = true;
        // What was touched stays under the finger, though the drag was noticed a little later.
        _dragStart = pointer.PressPositionIn(Viewport.Object);
        _contentStart = ContentCorner;
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (_isPassedUp)
            Input.Send<IDragHandler>(Object.Parent, pointer, static (h, e) => h.OnDrag(e));
        if (!_isDragging)
            return;
        var wanted = _contentStart + pointer.PositionIn(Viewport.Object) - _dragStart;
        var allowed = Allowed(wanted);
        MoveTo(allowed + Stretch(wanted - allowed));
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        if (_isPassedUp)
            Input.Send<IEndDragHandler>(Object.Parent, pointer, static (h, e) => h.OnEndDrag(e));
        _isPassedUp = false;
        _isDragging = false;
        if (!Inertia)
            Velocity = Vector2.Zero;
    }

    public virtual void OnScroll(PointerEvent pointer)
    {
        var notches = pointer.Scroll;
        if (!IsVertical && notches.X == 0)
            notches = new Vector2(-notches.Y, 0);
        if (Allowed(ContentCorner + _glide - notches) == Allowed(ContentCorner + _glide))
        {
            // At its end the view lets the one around it move on.
            Input.Send<IScrollHandler>(Object.Parent, pointer, static (h, e) => h.OnScroll(e));
            return;
        }
        Velocity = Vector2.Zero;
        _glide = Allowed(ContentCorner + _glide - notches * WheelStep) - ContentCorner;
    }

    protected internal override void Enabled()
    {
        Connect(ref _horizontalBar, _horizontalBar, TakeHorizontal);
        Connect(ref _verticalBar, _verticalBar, TakeVertical);
    }

    protected internal override void Disabled()
    {
        _isDragging = false;
        StopMoving();
    }

    protected internal override void LateUpdate()
    {
        if (Content is null)
            return;
        var seconds = GameTime.UnscaledDelta;
        if (seconds > 0)
            Go(seconds);
        var (view, content) = (ViewRect, ContentRect);
        if (_shown == (view, content))
            return;
        ShowBars();
        var hasMoved = _shown is { } before && (before.Content.X != content.X || before.Content.Y != content.Y);
        _shown = (view, content);
        if (hasMoved)
            Scrolled.Each(NormalizedPosition);
    }

    private Vector2 ContentCorner
    {
        get
        {
            var rect = ContentRect;
            return new Vector2(rect.X, rect.Y);
        }
    }

    private void Go(float seconds)
    {
        var corner = ContentCorner;
        if (_isDragging)
        {
            if (_shown is { } before)
                Velocity = Vector2.Lerp(Velocity, (corner - new Vector2(before.Content.X, before.Content.Y)) / seconds, MathF.Min(1, 10 * seconds));
            return;
        }
        if (_glide != Vector2.Zero)
        {
            var step = _glide.LengthSquared() < 1 ? _glide : _glide * (1 - MathF.Exp(-WheelGlide * seconds));
            _glide -= step;
            MoveTo(corner + step);
            return;
        }
        var allowed = Allowed(corner);
        if (corner != allowed)
        {
            Velocity = Vector2.Zero;
            var rest = (corner - allowed) * MathF.Exp(-SpringBack * seconds);
            MoveTo(rest.LengthSquared() < 0.25f ? allowed : allowed + rest);
        }
        else if (Velocity != Vector2.Zero)
        {
            MoveTo(corner + Velocity * seconds);
            Velocity = Velocity.Length() < SlowestSpeed ? Vector2.Zero : Velocity * MathF.Exp(-SlowDown * seconds);
        }
    }

    /// <summary>The nearest place at which the view is filled; a smaller content lies at the upper left.</summary>
    private Vector2 Allowed(Vector2 corner)
    {
        var (view, content) = (ViewRect, ContentRect);
        var hidden = Vector2.Max(Vector2.Zero, Hidden);
        var bottom = hidden.Y > 0 ? Math.Clamp(corner.Y, view.Y - hidden.Y, view.Y) : view.Top - content.Height;
        return new Vector2(
            IsHorizontal ? Math.Clamp(corner.X, view.X - hidden.X, view.X) : content.X,
            IsVertical ? bottom : content.Y);
    }

    /// <summary>Beyond its ends the content follows less and less.</summary>
    private Vector2 Stretch(Vector2 beyond)
    {
        var view = ViewRect.Size;
        return new Vector2(IsHorizontal ? Less(beyond.X, view.X) : 0, IsVertical ? Less(beyond.Y, view.Y) : 0);

        static float Less(float way, float size) =>
            size <= 0 ? 0 : (1 - 1 / (MathF.Abs(way) * 0.55f / size + 1)) * size * MathF.Sign(way);
    }

    private void MoveTo(Vector2 corner)
    {
        if (Content is not null && corner != ContentCorner)
            Content.AnchoredPosition += corner - ContentCorner;
    }

    private void TakeVertical(float value) => VerticalPosition = value;

    private void TakeHorizontal(float value) => HorizontalPosition = value;

    /// <summary>Listens to a bar, once; copies of the view have yet to begin.</summary>
    private void Connect(ref ScrollBar? field, ScrollBar? bar, Action<float> take)
    {
        if (field is not null)
            field.ValueChanged -= take;
        field = bar;
        if (bar is not null)
            bar.ValueChanged += take;
        _shown = null;
    }

    private void ShowBars()
    {
        Show(_verticalBar, VerticalPosition, ViewRect.Height, ContentRect.Height);
        Show(_horizontalBar, HorizontalPosition, ViewRect.Width, ContentRect.Width);

        static void Show(ScrollBar? bar, float position, float view, float content)
        {
            if (bar is null)
                return;
            bar.Object.Active = content > view;
            bar.HandleShare = content > 0 ? view / content : 1;
            bar.SetQuietly(position);
        }
    }

    private static Matrix3x2 Inverse(Matrix3x2 matrix) => Matrix3x2.Invert(matrix, out var inverse) ? inverse : Matrix3x2.Identity;
}
