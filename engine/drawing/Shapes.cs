using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Plain white pictures that need no file: their colour comes from who draws them.</summary>
public static class Shapes
{
    private static readonly AtlasPage Page = new("shapes", Draw());

    /// <summary>Covers its rectangle: backdrops, blockers, bars.</summary>
    public static readonly Sprite Solid = Cut("solid", 2, 2, 12, isSolid: true);

    /// <summary>A disc with a smooth edge: dots, and flat shadows on the ground.</summary>
    public static readonly Sprite Disc = Cut("disc", 16, 0, 128);

    /// <summary>Bright in the middle and clear at its edge: a lamp's light.</summary>
    public static readonly Sprite Glow = Cut("glow", 144, 0, 256);

    /// <summary>Solid along, with smooth edges above and below: ribbons and beams.</summary>
    public static readonly Sprite Stripe = Cut("stripe", 2, 16, 12, 64);

    private static Sprite Cut(string name, int x, int y, int width, int? height = null, bool isSolid = false) => new(name, new Vector2(width, height ?? width))
    {
        IsSolid = isSolid,
        Page = Page,
        Source = SKRectI.Create(x, y, width, height ?? width),
    };

    private static SKImage Draw()
    {
        using var surface = SKSurface.Create(new SKImageInfo(400, 256, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        surface.Canvas.DrawRect(0, 0, 16, 16, paint);
        surface.Canvas.DrawRect(0, 17.5f, 16, 61, paint);
        surface.Canvas.DrawCircle(80, 64, 62.5f, paint);

        // Light falls off quickly at first and then gently.
        var steps = Enumerable.Range(0, 17).Select(i => i / 16f).ToArray();
        paint.Shader = SKShader.CreateRadialGradient(
            new SKPoint(272, 128), 127, [.. steps.Select(r => SKColors.White.WithAlpha((byte)(255 * (1 - r) * (1 - r))))], steps, SKShaderTileMode.Clamp);
        surface.Canvas.DrawCircle(272, 128, 127, paint);
        return surface.Snapshot();
    }
}
