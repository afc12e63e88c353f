/*
 * Holds the colours, text styles and sprites that the builders of both scenes draw on, so that a
 * change here reaches all of them. The static fields are set once, from top to bottom, and some
 * are made from earlier ones: the styles need the colours, Note needs Plain, and Problem needs
 * Body. Moving a field above one it reads would give it an unset value without any compile error.
 */
namespace Plovent.Tools;

/// <summary>The colours and letters of the workbench and the editor: night, flat boxes, and the lamp's yellow for all that can be pressed.</summary>
internal static class Look
{
    public const string Font = "Nunito-Bold";
    public const string MetText = "#7BE0A0";
    public const string UnmetText = "#FF8A96";

    public static readonly Color Night = Color.Parse("#100C30");
    public static readonly Color Panel = Color.Parse("#1C1650");
    public static readonly Color Row = Color.Parse("#2A226C");
    public static readonly Color Inner = Color.Parse("#382E86");
    public static readonly Color Well = Color.Parse("#140F3C");
    public static readonly Color Filled = Color.Parse("#6A58CC");
    public static readonly Color Lamp = Color.Parse("#FFBE2E");
    public static readonly Color Ink = Color.Parse("#17112E");
    public static readonly Color Bright = Color.Parse("#F4F1FF");
    public static readonly Color Dim = Color.Parse("#B9ADF2");
    public static readonly Color Met = Color.Parse("#23734A");
    public static readonly Color Unmet = Color.Parse("#9C2F48");

    public static readonly TextStyle Title = new() { Font = "Nunito-Black", Size = 22, Color = Bright };
    public static readonly TextStyle Heading = new() { Font = "Nunito-Black", Size = 18, Color = Bright };
    public static readonly TextStyle Name = new() { Font = "Nunito-Black", Size = 15, Color = Bright };
    public static readonly TextStyle Body = new() { Font = Font, Size = 17, Color = Bright };
    public static readonly TextStyle Plain = new() { Font = Font, Size = 14, Color = Bright };
    public static readonly TextStyle Note = Plain with { Color = Dim };
    public static readonly TextStyle Problem = Body with { Color = Color.Parse(UnmetText) };

    /// <summary>A disc that is stretched to a box with slightly round corners.</summary>
    public static readonly Sprite Rounded = new("box", new Vector2(10)) { Page = Shapes.Disc.Page, Source = Shapes.Disc.Source, Slices = new(5, 5, 5, 5) };

    /// <summary>Slanted stripes that can be tiled.</summary>
    public static readonly Sprite Stripes = DrawStripes();

    /// <summary>
    /// Derives the states from one face colour: a quarter of the way to white when highlighted, a
    /// quarter towards Ink when pressed. Disabled is the same for every face.
    /// </summary>
    public static ControlColors Pressable(Color face) =>
        new() { Normal = face, Highlighted = Color.Lerp(face, Color.White, 0.25f), Pressed = Color.Lerp(face, Ink, 0.25f), Disabled = Color.Parse("#8C84B833") };

    private static Sprite DrawStripes()
    {
        const int size = 64;
        using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(size, size));
        using var paint = new SkiaSharp.SKPaint { Color = SkiaSharp.SKColors.White, IsAntialias = true, StrokeWidth = 10 };
        // The lines rise at 45 degrees, 32 apart. As 32 divides the tile's 64, the stripes meet
        // across its edges: the line at x = 0 runs from corner to corner, and those at -64 and 64
        // cut the two other corners. The 8 added at either end keeps the blunt line ends outside
        // the tile.
        for (var x = -2 * size; x <= size; x += size / 2)
            surface.Canvas.DrawLine(x - 8, size + 8, x + size + 8, -8, paint);
        // The snapshot stays valid after the surface is disposed on return.
        return new Sprite("stripes", surface.Snapshot());
    }
}
