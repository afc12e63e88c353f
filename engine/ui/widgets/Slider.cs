namespace Engine;

/// <summary>A number between two ends, shown as a filled bar and moved by a handle.</summary>
public class Slider : Control, IPotentialDragHandler, IDragHandler
{
    [Stored] private float _min;
    [Stored] private float _max = 1;
    [Stored] private float _value;

    /// <summary>Ends where the value stands; its anchors are set.</summary>
    [Stored] public Box? Fill;

    /// <summary>Stands where the value stands; its anchors are set.</summary>
    [Stored] public Box? Handle;

    [Stored] public bool WholeNumbers;
    [Stored] public bool IsVertical;

    public float Min { get => _min; set => _min = value; }

    public float Max { get => _max; set => _max = value; }

    /// <summary>Kept between the ends; what is not a number becomes the lower one.</summary>
    public float Value { get => _value; set => _value = value; }

    /// <summary>The value as a share of the way from one end to the other; 0 when both are the same.</summary>
    public float Share { get; set; }

    public Action<float>? ValueChanged { get; set; }

    public void SetQuietly(float value) => _value = value;

    public virtual void OnPotentialDrag(PointerEvent pointer) { }

    public virtual void OnDrag(PointerEvent pointer) { }
}
