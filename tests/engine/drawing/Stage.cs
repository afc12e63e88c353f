using System.Numerics;
using SkiaSharp;

namespace Tests.EngineLayer;

/// <summary>A host of its own with a screen as large as the design, on which things are put and looked at.</summary>
internal sealed class Stage : IDisposable
{
    public static readonly Color Red = new(1, 0, 0);
    public static readonly Color Green = new(0, 1, 0);
    public static readonly Color Blue = new(0, 0, 1);
    public static readonly Vector2 Middle = new(0.5f, 0.5f);

    public readonly GameHost Host = new();

    private readonly List<Exception> _failures = [];

    public Stage() => Host.Logged += entry =>
    {
        if (entry.Exception is { } failure)
            _failures.Add(failure);
    };

    public SceneObject Root(string name = "root") => Host.Run(() => Host.Scenes.Active.Add(name));

    /// <summary>A canvas over the whole screen.</summary>
    public Canvas Canvas() => Host.Run(() => Root("canvas").Add<Canvas>());

    /// <summary>A camera that shows 5.625 x 10 units around the world's middle.</summary>
    public Camera Camera() => Host.Run(() => Root("camera").Add<Camera>());

    /// <summary>A square of one colour in the middle of its parent.</summary>
    public Image Square(SceneObject parent, Color color, float size = 200) => Host.Run(() =>
    {
        var image = new SceneObject("square", parent).Add<Image>();
        (image.Sprite, image.Color) = (Shapes.Solid, color);
        image.Box.At(Middle, Vector2.Zero, new Vector2(size));
        return image;
    });

    /// <summary>A square of one colour, one unit wide, at the world's middle.</summary>
    public WorldSprite Block(Color color, SceneObject? parent = null) => Host.Run(() =>
    {
        var sprite = (parent is null ? Host.Scenes.Active.Add("block") : new SceneObject("block", parent)).Add<WorldSprite>();
        (sprite.Sprite, sprite.Color) = (Shapes.Solid, color);
        sprite.Object.LocalScale = new Vector2(WorldSprite.PixelsPerUnit / Shapes.Solid.Size.X);
        return sprite;
    });

    /// <summary>The colours at some points of the screen, from its lower left corner.</summary>
    public Color[] Look(params ReadOnlySpan<Vector2> points)
    {
        using var picture = Host.TakeBitmap();
        var colors = new Color[points.Length];
        for (var i = 0; i < points.Length; i++)
        {
            var pixel = picture.GetPixel((int)points[i].X, picture.Height - 1 - (int)points[i].Y);
            colors[i] = new Color(pixel.Red / 255f, pixel.Green / 255f, pixel.Blue / 255f);
        }
        return colors;
    }

    public Color LookAtMiddle() => Look(Screen() / 2)[0];

    public Vector2 Screen() => Host.Run(() => Engine.Screen.Size);

    /// <summary>Fails when two colours differ by more than rounding.</summary>
    public static void AssertLike(Color expected, Color seen, float tolerance = 0.02f) =>
        Assert.True(
            MathF.Abs(expected.R - seen.R) <= tolerance && MathF.Abs(expected.G - seen.G) <= tolerance && MathF.Abs(expected.B - seen.B) <= tolerance,
            $"Expected {expected}, saw {seen}.");

    /// <summary>A picture whose left half is of one colour and whose right half of another.</summary>
    public static Sprite TwoHalves(Color left, Color right, int size = 64)
    {
        using var bitmap = new SKBitmap(size, size);
        for (var x = 0; x < size; x++)
            for (var y = 0; y < size; y++)
                bitmap.SetPixel(x, y, SKColor.Parse((x < size / 2 ? left : right).ToString()[..7]));
        return new Sprite("halves", SKImage.FromBitmap(bitmap));
    }

    public void Dispose()
    {
        Host.Dispose();
        Assert.Empty(_failures);
    }
}

/// <summary>Stands for a window: counts the pictures that it is shown.</summary>
internal sealed class MemoryTarget(int width, int height) : IDrawTarget
{
    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(width, height));

    public int Presented { get; private set; }

    public SKSurface Begin() => _surface;

    public void Present() => Presented++;
}
