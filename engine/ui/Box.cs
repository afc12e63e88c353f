using System.Numerics;

namespace Engine;

/// <summary>
/// Where a UI object lies in its parent: anchors (shares of the parent), a pivot, the pivot's distance from the anchors and a size beyond them.
/// </summary>
public class Box : Component
{
    [Stored] private Vector2 _anchorMin = new(0.5f, 0.5f);
    [Stored] private Vector2 _anchorMax = new(0.5f, 0.5f);
    [Stored] private Vector2 _pivot = new(0.5f, 0.5f);
    [Stored] private Vector2 _anchoredPosition;
    [Stored] private Vector2 _sizeDelta = new(100, 100);
    [Stored] private Vector2 _size = new(100, 100);

    // Where the box put its object last. Whoever moves the object directly moves the box with it.
    [Stored] private Vector2 _placedAt;
    [Stored] private bool _isPlaced;

    /// <summary>The box got another size: layouts and what is drawn in it follow.</summary>
    public event Action? Resized;

    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }

    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    /// <summary>The point of the rectangle, 0 to 1 from its lower left corner, about which it is placed, turned and scaled.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            if (_pivot == value)
                return;
            Set(ref _pivot, value);
            PlaceChildren();
            Resized?.Invoke();
        }
    }

    public Vector2 AnchoredPosition
    {
        get
        {
            FollowObject();
            return _anchoredPosition;
        }
        set => Set(ref _anchoredPosition, value);
    }

    /// <summary>The size, less the distance of the anchors: with both anchors in one point simply the size.</summary>
    public Vector2 SizeDelta { get => _sizeDelta; set => Set(ref _sizeDelta, value); }

    /// <summary>The size that the rectangle really has now.</summary>
    public Vector2 Size
    {
        get => _size;
        set => SizeDelta = value - ParentSize * (_anchorMax - _anchorMin);
    }

    public float Width { get => _size.X; set => Size = _size with { X = value }; }

    public float Height { get => _size.Y; set => Size = _size with { Y = value }; }

    /// <summary>The lower left corner's distance from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - _sizeDelta * _pivot;
        set
        {
            var grown = OffsetMin - value;
            SizeDelta += grown;
            AnchoredPosition -= grown * (Vector2.One - _pivot);
        }
    }

    /// <summary>The upper right corner's distance from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            var grown = value - OffsetMax;
            SizeDelta += grown;
            AnchoredPosition += grown * _pivot;
        }
    }

    /// <summary>The rectangle in the object's own coordinates; its pivot lies at 0, 0.</summary>
    public Rect LocalRect => new(-_pivot.X * _size.X, -_pivot.Y * _size.Y, _size.X, _size.Y);

    /// <summary>Fills the parent, less a margin on each side.</summary>
    public Box Fill(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeDelta = new Vector2(-left - right, -bottom - top);
        AnchoredPosition = new Vector2(left * (1 - _pivot.X) - right * _pivot.X, bottom * (1 - _pivot.Y) - top * _pivot.Y);
        return this;
    }

    /// <summary>Puts the rectangle at one point of the parent (0 to 1), its own pivot there too unless given.</summary>
    public Box At(Vector2 anchor, Vector2 position, Vector2 size, Vector2? pivot = null)
    {
        AnchorMin = AnchorMax = anchor;
        Pivot = pivot ?? anchor;
        SizeDelta = size;
        AnchoredPosition = position;
        return this;
    }

    /// <summary>The box of an object; whatever is drawn on a canvas has one, even if nobody asked for it yet.</summary>
    internal static Box? Of(SceneObject? owner) => owner?.Get<Box>() ?? owner?.Get<Graphic>()?.Box;

    internal override void ParentChanged(bool keptPlace)
    {
        if (keptPlace)
            _sizeDelta = _size - ParentSize * (_anchorMax - _anchorMin);
        if (keptPlace || !_isPlaced)
        {
            // A box never moves an object that nobody placed through it.
            _placedAt = Object.LocalPosition;
            _anchoredPosition = _placedAt - AnchorPoint;
        }
        _isPlaced = true;
        Place();
        PlaceChildren();
    }

    /// <summary>Puts the rectangle at a place in the parent's coordinates, as layouts do.</summary>
    internal void Put(in Rect place)
    {
        Size = place.Size;
        AnchoredPosition = new Vector2(place.X, place.Y) + place.Size * _pivot - AnchorPoint;
    }

    /// <summary>A root canvas has no parent to lie in: the screen gives it its size.</summary>
    internal void Resize(Vector2 size)
    {
        if (_size == size)
            return;
        _sizeDelta = size;
        Place();
    }

    private Box? Parent => Of(Object?.Parent);

    private Vector2 ParentSize => Parent?._size ?? Vector2.Zero;

    /// <summary>The point between the anchors that the pivot is measured from, in the parent's coordinates.</summary>
    private Vector2 AnchorPoint
    {
        get
        {
            if (Parent is not { } parent)
                return Vector2.Zero;
            return parent._size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent._pivot);
        }
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        FollowObject();
        if (field == value)
            return;
        field = value;
        _isPlaced = true;
        Place();
    }

    private void FollowObject()
    {
        if (Object is null || Object.LocalPosition == _placedAt)
            return;
        _anchoredPosition += Object.LocalPosition - _placedAt;
        _placedAt = Object.LocalPosition;
    }

    private void Place()
    {
        if (Object is null)
            return;
        var size = ParentSize * (_anchorMax - _anchorMin) + _sizeDelta;
        var resized = size != _size;
        _size = size;
        Object.LocalPosition = _placedAt = AnchorPoint + _anchoredPosition;
        if (!resized)
            return;
        PlaceChildren();
        Resized?.Invoke();
        Layouts.BoxResized(Object);
    }

    private void PlaceChildren()
    {
        if (Object is null)
            return;
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Get<Box>() is not { } box)
                continue;
            box.FollowObject();
            box.Place();
        }
    }
}
