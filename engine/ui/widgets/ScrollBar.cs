using System.Numerics;

namespace Engine;

/// <summary>Shows which part of something longer is seen, and moves it.</summary>
public class ScrollBar : Control, IPotentialDragHandler, IDragHandler
{
    private const float SmallestHandle = 0.08f;

    [Stored] private float _value;
    [Stored] private float _handleShare = 1;

    /// <summary>Its anchors are set. Without anything to scroll it is not there.</summary>
    [Stored] public Box? Handle;

    [Stored] public bool IsVertical = true;
    private float _grip;

    /// <summary>0 to 1, from the left or from the bottom.</summary>
    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_value == value)
                return;
            _value = value;
            Show();
            ValueChanged.Each(value);
        }
    }

    /// <summary>The share that is seen, and so the length of the handle.</summary>
    public float HandleShare
    {
        get => _handleShare;
        set
        {
            value = Math.Clamp(value, SmallestHandle, 1);
            if (_handleShare == value)
                return;
            _handleShare = value;
            Show();
        }
    }

    public Action<float>? ValueChanged { get; set; }

    public void SetQuietly(float value)
    {
        value = Math.Clamp(value, 0, 1);
        if (_value == value)
            return;
        _value = value;
        Show();
    }

    /// <summary>Takes the handle where it is touched; a touch beside it brings its middle there.</summary>
    public virtual void OnPotentialDrag(PointerEvent pointer)
    {
        var start = _value * (1 - _handleShare);
        _grip = ShareAt(pointer) - start;
        if (_grip < 0 || _grip > _handleShare)
            _grip = _handleShare / 2;
        OnDrag(pointer);
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (CanInteract && _handleShare < 1)
            Value = (ShareAt(pointer) - _grip) / (1 - _handleShare);
    }

    protected internal override void Enabled()
    {
        base.Enabled();
        Show();
    }

    private float ShareAt(PointerEvent pointer)
    {
        var way = Handle?.Object.Parent?.Get<Box>() ?? Object.GetOrAdd<Box>();
        var rect = way.LocalRect;
        var at = pointer.PositionIn(way.Object);
        return IsVertical ? (at.Y - rect.Y) / MathF.Max(1, rect.Height) : (at.X - rect.X) / MathF.Max(1, rect.Width);
    }

    private void Show()
    {
        if (Handle is null)
            return;
        Handle.Object.Active = _handleShare < 1;
        var start = _value * (1 - _handleShare);
        var end = start + _handleShare;
        Handle.AnchorMin = IsVertical ? new Vector2(Handle.AnchorMin.X, start) : new Vector2(start, Handle.AnchorMin.Y);
        Handle.AnchorMax = IsVertical ? new Vector2(Handle.AnchorMax.X, end) : new Vector2(end, Handle.AnchorMax.Y);
    }
}
