using SkiaSharp;

namespace Engine;

/// <summary>Makes the tables by which a camera's colours are graded: a cold night, an old photograph.</summary>
public static class ColorTable
{
    private const int Steps = 16;

    /// <summary>A table for "_ColorGradingLUT" that turns each colour into another.</summary>
    public static Sprite Make(string name, Func<Color, Color> grade)
    {
        // Squares side by side, one for each step of blue: red grows to the right, green downwards.
        using var table = new SKBitmap(new SKImageInfo(Steps * Steps, Steps, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var pixels = new SKColor[table.Width * Steps];
        for (var x = 0; x < table.Width; x++)
            for (var y = 0; y < Steps; y++)
                pixels[y * table.Width + x] = Brush.ToSkia(grade(new Color(x % Steps, y, x / Steps) * Scale));
        table.Pixels = pixels;
        return new Sprite(name, SKImage.FromBitmap(table));
    }

    private static readonly Color Scale = new(1f / (Steps - 1), 1f / (Steps - 1), 1f / (Steps - 1));
}
