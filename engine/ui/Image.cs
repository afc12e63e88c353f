using System.Numerics;

namespace Engine;

public enum FillKind { None, Horizontal, Vertical, Radial }

/// <summary>A picture on a canvas. Without a sprite it draws nothing.</summary>
public class Image : Graphic
{
    [Stored] private Sprite? _sprite;
    [Stored] private float _fillAmount = 1;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (_sprite == value)
                return;
            _sprite = value;
            Changed();
        }
    }

    [Stored] public FillKind Fill = FillKind.None;

    /// <summary>Fills from the right, from the top, or counter-clockwise.</summary>
    [Stored] public bool FillFromEnd;

    /// <summary>The share of the picture that is shown, 0 to 1, when <see cref="Fill"/> asks for it.</summary>
    public float FillAmount
    {
        get => _fillAmount;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_fillAmount == value)
                return;
            _fillAmount = value;
            Changed();
        }
    }

    [Stored] public bool KeepAspect;

    /// <summary>Repeats the picture instead of stretching it.</summary>
    [Stored] public bool Tiled;

    /// <summary>Moves a tiled picture within its box, in design pixels: for patterns that scroll.</summary>
    [Stored] public Vector2 TileOffset;

    /// <summary>Makes the box as large as the picture.</summary>
    public void SetNativeSize()
    {
        if (_sprite is not null)
            Box.Size = _sprite.Size;
    }

    /// <summary>Gives the box the picture's own pivot, so that the picture's marked point lies at the box's position.</summary>
    public void AlignToSpritePivot()
    {
        if (_sprite is not null)
            Box.Pivot = _sprite.Pivot;
    }
}
