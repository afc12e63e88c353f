using System.Numerics;

namespace Engine;

/// <summary>Cuts off what lies below its object and outside its box; touches outside the box do not reach it either.</summary>
public sealed class RectMask : Component
{
    /// <summary>Moves the cut inwards, in design pixels.</summary>
    [Stored] public SliceMargins Padding;

    internal Rect Area
    {
        get
        {
            var rect = Box.Of(Object)?.LocalRect ?? default;
            return new Rect(
                rect.X + Padding.Left, rect.Y + Padding.Bottom,
                rect.Width - Padding.Left - Padding.Right, rect.Height - Padding.Bottom - Padding.Top);
        }
    }
}

/// <summary>Shows what lies below its object only where a picture is solid: a beam that stays inside its building.</summary>
public sealed class SpriteMask : Component
{
    [Stored] public Sprite? Sprite;

    /// <summary>The picture fills the object's box, or stands around its object in the world.</summary>
    internal Rect Area => Box.Of(Object)?.LocalRect
        ?? Sprite?.Bounds.Transformed(Matrix3x2.CreateScale(1 / WorldSprite.PixelsPerUnit)) ?? default;
}
