using System.Numerics;

namespace Engine;

/// <summary>Shows a part of the world, or the canvases that name it. Cameras of a higher depth draw over those below.</summary>
public class Camera : Component
{
    /// <summary>Half the height of what the camera shows, in world units.</summary>
    [Stored] public float OrthographicSize = 5;

    [Stored] private int _cameraDepth;
    [Stored] private DrawLayers _shows = DrawLayers.All;

    /// <summary>Later cameras draw over earlier ones; not to be confused with an object's own depth.</summary>
    public int CameraDepth { get => _cameraDepth; set => SortingLayers.Set(ref _cameraDepth, value); }

    /// <summary>The drawing layers that this camera shows.</summary>
    public DrawLayers Shows { get => _shows; set => SortingLayers.Set(ref _shows, value); }

    /// <summary>Drawn over the camera's whole picture, one after the other: grading, a border, a blur.</summary>
    [Stored] public List<Material> Passes = [];

    /// <summary>What the camera paints behind everything it shows; none leaves what other cameras drew.</summary>
    [Stored] public Color? Background;

    /// <summary>Width divided by height of a picture that is always seen whole, in the middle of the screen; none fills the screen.</summary>
    [Stored] public float? PictureAspect;

    /// <summary>The part of the screen in which the camera shows its world, and over which its passes are drawn.</summary>
    public Rect Picture
    {
        get
        {
            var screen = Screen.Size;
            var size = PictureAspect is { } aspect ? new Vector2(aspect, 1) * MathF.Min(screen.Y, screen.X / aspect) : screen;
            return new Rect((screen.X - size.X) / 2, (screen.Y - size.Y) / 2, size.X, size.Y);
        }
    }

    /// <summary>Width divided by height of the screen.</summary>
    public float Aspect => Screen.Size.Y == 0 ? 1 : Screen.Size.X / Screen.Size.Y;

    /// <summary>Takes the world to the screen's pixels.</summary>
    public Matrix3x2 WorldToScreenMatrix
    {
        get
        {
            var screen = Screen.Size;
            var scale = PixelsPerUnit(OrthographicSize);
            return (Matrix3x2.Invert(Object.WorldMatrix, out var toCamera) ? toCamera : Matrix3x2.Identity)
                * Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(screen / 2);
        }
    }

    public Vector2 WorldToViewport(Vector2 world)
    {
        var local = Object.WorldToLocal(world);
        return new Vector2(local.X / (ScreenHeight * Aspect) + 0.5f, local.Y / ScreenHeight + 0.5f);
    }

    public Vector2 ViewportToWorld(Vector2 viewport) =>
        Object.LocalToWorld(new Vector2((viewport.X - 0.5f) * ScreenHeight * Aspect, (viewport.Y - 0.5f) * ScreenHeight));

    public Vector2 WorldToScreen(Vector2 world) => WorldToViewport(world) * Screen.Size;

    public Vector2 ScreenToWorld(Vector2 screen) => ViewportToWorld(screen / Screen.Size);

    /// <summary>The height of the whole screen, in world units.</summary>
    private float ScreenHeight => HeightAt(OrthographicSize);

    /// <summary>How large a unit of the world would be seen at some <see cref="OrthographicSize"/>.</summary>
    public float PixelsPerUnit(float size) => Screen.Size.Y / HeightAt(size);

    private float HeightAt(float size) => 2 * size * (PictureAspect is { } aspect ? MathF.Max(1, aspect / Aspect) : 1);
}

/// <summary>The window's drawing surface in its own pixels, from the lower left corner.</summary>
public sealed class ScreenInfo
{
    public static readonly Vector2 Upright = new(1080, 1920);

    private readonly GameHost _host = GameHost.Current;

    public Vector2 Size { get; private set; } = Upright;

    /// <summary>What canvases are laid out for and scaled from. A program chooses it before its first scene.</summary>
    public Vector2 DesignSize { get; set; } = Upright;

    /// <summary>The part that no notch or rounded corner covers.</summary>
    public Rect SafeArea { get; private set; } = new(0, 0, 1080, 1920);

    /// <summary>The screen does not go to sleep while the game is in front.</summary>
    public bool StaysAwake { get; set; }

    public event Action? Resized;

    public void Resize(Vector2 size, Rect? safeArea = null)
    {
        var area = safeArea ?? new Rect(0, 0, size.X, size.Y);
        if (size == Size && area == SafeArea)
            return;
        Size = size;
        SafeArea = area;
        _host.Run(() => Resized.Each());
    }
}

public static class Screen
{
    public static ScreenInfo Info => GameHost.Current.Part<ScreenInfo>();

    public static Vector2 Size => Info.Size;

    public static Rect SafeArea => Info.SafeArea;
}
