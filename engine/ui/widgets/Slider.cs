using System.Numerics;

namespace Engine;

/// <summary>A number between two ends, shown as a filled bar and moved by a handle.</summary>
public class Slider : Control, IPotentialDragHandler, IDragHandler
{
    [Stored] private float _min;
    [Stored] private float _max = 1;
    [Stored] private float _value;
    [Stored] private bool _wholeNumbers;

    /// <summary>Reaches from the lower end to where the value stands; its anchors are set.</summary>
    [Stored] public Box? Fill;

    /// <summary>Stands where the value stands; its anchors are set.</summary>
    [Stored] public Box? Handle;

    [Stored] public bool IsVertical;

    public float Min
    {
        get => _min;
        set
        {
            if (_min == value)
                return;
            _min = value;
            KeepInside();
        }
    }

    public float Max
    {
        get => _max;
        set
        {
            if (_max == value)
                return;
            _max = value;
            KeepInside();
        }
    }

    public bool WholeNumbers
    {
        get => _wholeNumbers;
        set
        {
            if (_wholeNumbers == value)
                return;
            _wholeNumbers = value;
            KeepInside();
        }
    }

    /// <summary>Kept between the ends; what is not a number becomes the lower one.</summary>
    public float Value
    {
        get => _value;
        set
        {
            value = Allowed(value);
            if (_value == value)
                return;
            _value = value;
            Show();
            ValueChanged.Each(value);
        }
    }

    /// <summary>The value as a share of the way from one end to the other; 0 when both are the same.</summary>
    public float Share
    {
        get => _max > _min ? (_value - _min) / (_max - _min) : 0;
        set => Value = _min + Math.Clamp(value, 0, 1) * (_max - _min);
    }

    public Action<float>? ValueChanged { get; set; }

    public void SetQuietly(float value)
    {
        _value = Allowed(value);
        Show();
    }

    public virtual void OnPotentialDrag(PointerEvent pointer) => OnDrag(pointer);

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!CanInteract || (Handle ?? Fill)?.Object.Parent?.Get<Box>() is not { } way)
            return;
        var rect = way.LocalRect;
        var at = pointer.PositionIn(way.Object) - new Vector2(rect.X, rect.Y);
        var length = IsVertical ? rect.Height : rect.Width;
        if (length > 0)
            Share = (IsVertical ? at.Y : at.X) / length;
    }

    protected internal override void Enabled()
    {
        base.Enabled();
        Show();
    }

    private float Allowed(float value)
    {
        if (float.IsNaN(value))
            return _min;
        if (_wholeNumbers)
            value = MathF.Round(value);
        return MathF.Max(_min, MathF.Min(value, _max));
    }

    private void KeepInside()
    {
        Value = _value;
        Show();
    }

    private void Show()
    {
        var share = Share;
        if (Fill is not null)
            Fill.AnchorMax = IsVertical ? new Vector2(Fill.AnchorMax.X, share) : new Vector2(share, Fill.AnchorMax.Y);
        if (Handle is null)
            return;
        Handle.AnchorMin = IsVertical ? new Vector2(Handle.AnchorMin.X, share) : new Vector2(share, Handle.AnchorMin.Y);
        Handle.AnchorMax = IsVertical ? new Vector2(Handle.AnchorMax.X, share) : new Vector2(share, Handle.AnchorMax.Y);
    }
}
