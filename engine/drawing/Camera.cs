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

    /// <summary>Width divided by height of the screen.</summary>
    public float Aspect => Screen.Size.Y == 0 ? 1 : Screen.Size.X / Screen.Size.Y;

    /// <summary>Takes the world to the screen's pixels.</summary>
    public Matrix3x2 WorldToScreenMatrix
    {
        get
        {
            var screen = Screen.Size;
            var scale = screen.Y / (2 * OrthographicSize);
            return (Matrix3x2.Invert(Object.WorldMatrix, out var toCamera) ? toCamera : Matrix3x2.Identity)
                * Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(screen / 2);
        }
    }

    public Vector2 WorldToViewport(Vector2 world)
    {
        var local = Object.WorldToLocal(world);
        return new Vector2(local.X / (2 * OrthographicSize * Aspect) + 0.5f, local.Y / (2 * OrthographicSize) + 0.5f);
    }

    public Vector2 ViewportToWorld(Vector2 viewport) =>
        Object.LocalToWorld(new Vector2((viewport.X - 0.5f) * 2 * OrthographicSize * Aspect, (viewport.Y - 0.5f) * 2 * OrthographicSize));

    public Vector2 WorldToScreen(Vector2 world) => WorldToViewport(world) * Screen.Size;

    public Vector2 ScreenToWorld(Vector2 screen) => ViewportToWorld(screen / Screen.Size);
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
