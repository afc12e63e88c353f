using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A picture that can be drawn: a part of an atlas page, with its size in design pixels, pivot and slice margins.</summary>
public sealed class Sprite : IShared
{
    public Sprite(string name, Vector2 size)
    {
        Name = name;
        Size = size;
    }

    /// <summary>A picture made at run time, on a page of its own.</summary>
    public Sprite(string name, SKImage picture) : this(name, new Vector2(picture.Width, picture.Height))
    {
        Page = new AtlasPage(name, picture);
        Source = new SKRectI(0, 0, picture.Width, picture.Height);
    }

    public string Name { get; }

    /// <summary>Width and height in design pixels.</summary>
    public Vector2 Size { get; }

    /// <summary>The point that lies at the object's position, 0 to 1 from the lower left corner.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f, 0.5f);

    /// <summary>Margins that keep their size when the picture is stretched.</summary>
    public SliceMargins Slices { get; init; }

    /// <summary>Whether nothing can be seen through any part of it: what such a picture covers need not be drawn.</summary>
    public bool IsSolid { get; init; }

    /// <summary>The same for what lies within its slice margins, as in a panel with round corners.</summary>
    public bool HasSolidMiddle { get; init; }

    /// <summary>Whether it has no edges within, like a glow or a plain colour: however large it is drawn, half its pixels do.</summary>
    public bool IsSoft { get; init; }

    /// <summary>The page that holds the pixels; a sprite without one is drawn as the placeholder of a missing picture.</summary>
    public AtlasPage? Page { get; init; }

    /// <summary>Where the pixels lie on the page, from its upper left corner; they may be more or fewer than the design's.</summary>
    public SKRectI Source { get; init; }

    /// <summary>The same with more pixels, on a page of its own: it is drawn, and read, only where this one would be blown up.</summary>
    public Sprite? LargeCopy { get; init; }

    /// <summary>The whole picture around its pivot, in design pixels.</summary>
    public Rect Bounds => new(-Pivot.X * Size.X, -Pivot.Y * Size.Y, Size.X, Size.Y);

    /// <summary>The picture that a catalogue lists, on its page.</summary>
    public static Sprite Listed(PictureEntry entry, AtlasPage? page, Sprite? largeCopy = null) => new(entry.Name, new Vector2(entry.DesignWidth, entry.DesignHeight))
    {
        Pivot = new Vector2(entry.PivotX, entry.PivotY),
        Slices = entry.Slices is [var left, var bottom, var right, var top] ? new SliceMargins(left, bottom, right, top) : default,
        IsSolid = entry.IsSolid,
        HasSolidMiddle = entry.HasSolidMiddle,
        IsSoft = entry.IsSoft,
        Page = page,
        Source = SKRectI.Create(entry.X, entry.Y, entry.Width, entry.Height),
        LargeCopy = largeCopy,
    };

    /// <summary>
    /// Draws pictures over each other, all about the middle and at one scale, to be drawn as one picture from then on. What lies beyond
    /// its size is cut off.
    /// </summary>
    public static Sprite Merge(string name, Vector2 size, float scale, params ReadOnlySpan<Sprite> layers)
    {
        var kept = layers.ToArray();
        var (width, height) = ((int)size.X, (int)size.Y);
        return new Sprite(name, new Vector2(width, height)) { Page = new AtlasPage(name, Paint), Source = new SKRectI(0, 0, width, height) };

        SKImage Paint(int halvings)
        {
            var times = 1 << halvings;
            using var surface = SKSurface.Create(new SKImageInfo((width + times - 1) / times, (height + times - 1) / times, SKColorType.Rgba8888, SKAlphaType.Premul));
            var middle = size / 2 / times;
            foreach (var layer in kept)
            {
                var half = layer.Size * scale / 2 / times;
                var place = new SKRect(middle.X - half.X, middle.Y - half.Y, middle.X + half.X, middle.Y + half.Y);
                (layer.Page ?? Placeholder.Page).DrawOn(surface.Canvas, layer.Page is null ? Placeholder.Source : layer.Source, place);
            }
            return surface.Snapshot();
        }
    }

    public override string ToString() => Name;
}

public readonly record struct SliceMargins(float Left, float Bottom, float Right, float Top)
{
    public bool IsEmpty => Left == 0 && Bottom == 0 && Right == 0 && Top == 0;
}
