using System.Numerics;

namespace Engine;

/// <summary>Everything that is drawn, in the world or on a canvas.</summary>
public abstract class Visual : Component
{
    [field: Stored] public Color Color { get; set; } = Color.White;

    public float Alpha { get => Color.A; set => Color = Color.WithAlpha(value); }

    /// <summary>How the picture is drawn when plain drawing does not do; shared by all who hold the same one.</summary>
    [field: Stored] public Material? Material { get; set; }

    /// <summary>Adds its light to what lies behind instead of covering it: a lamp's glow, a spark, a beam.</summary>
    [Stored] public bool IsLight;

    /// <summary>Whether touches meet the thing; what lies behind then gets none.</summary>
    [Stored] public bool TakesTouches;

    /// <summary>The rectangle that the thing covers in its object's own coordinates.</summary>
    public abstract Rect LocalBounds { get; }

    /// <summary>Whether it hides all that lies behind its bounds.</summary>
    internal virtual bool IsSolid => false;

    /// <summary>The axis-parallel rectangle around the thing in the world.</summary>
    public Rect Bounds => LocalBounds.Transformed(Object.WorldMatrix);

    /// <summary>The length of a design pixel in the object's own coordinates: 1 on a canvas, 1/192 in the world.</summary>
    public float PixelSize => Object.FindAbove<Canvas>() is null ? 1 / WorldSprite.PixelsPerUnit : 1;

    /// <summary>Whether touches meet the thing also where a mask cuts it off.</summary>
    public virtual bool IsHitBeyondMasks => false;

    /// <summary>Whether a point, in the object's own coordinates, touches the thing.</summary>
    public virtual bool Hits(Vector2 local) => TakesTouches && LocalBounds.Contains(local);

    /// <summary>Draws the thing in its object's own coordinates; called for every picture, so nothing may be made anew here.</summary>
    protected internal virtual void Draw(Brush brush) { }
}

/// <summary>What stands in the world: sorted by layer, then order, then depth. Below a canvas it follows the canvas's tree order instead.</summary>
public abstract class WorldVisual : Visual
{
    [Stored] private string _sortingLayer = SortingLayers.Default;
    [Stored] private int _sortingOrder;

    public string SortingLayer { get => _sortingLayer; set => SortingLayers.Set(ref _sortingLayer, value); }

    public int SortingOrder { get => _sortingOrder; set => SortingLayers.Set(ref _sortingOrder, value); }
}

/// <summary>A picture in the world: 192 of its pixels are one unit.</summary>
public class WorldSprite : WorldVisual
{
    public const float PixelsPerUnit = 192;

    [field: Stored] public Sprite? Sprite { get; set; }

    [Stored] public bool FlipX;
    [Stored] public bool FlipY;

    public override Rect LocalBounds => Sprite?.Bounds.Transformed(Scale(PixelSize)) ?? default;

    protected internal override void Draw(Brush brush)
    {
        if (Sprite is not null)
            brush.Picture(Sprite, Scale(brush.PixelSize), Color);
    }

    private Matrix3x2 Scale(float pixel) => Matrix3x2.CreateScale(FlipX ? -pixel : pixel, FlipY ? -pixel : pixel);
}
