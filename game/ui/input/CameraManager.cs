using System.Numerics;

namespace Marrowby.UI;

/// <summary>Where everyone finds the world's camera.</summary>
public class CameraManager : Singleton<CameraManager>
{
    [Stored] public Camera? mainCamera;
    [Stored] public CameraPan? cameraPan;

    public Camera? MainCamera => mainCamera;
    public CameraPan? Panner => cameraPan;

    protected override void Initialise()
    {
        base.Initialise();
        if (mainCamera is not null)
            cameraPan?.Setup(mainCamera);
    }
}

/// <summary>
/// Lets the same width of the world fill every screen; higher screens show more of it above and below. None shows less than 9:16 does:
/// wider screens show what lies beside the tower too.
/// </summary>
public class CameraScaler : Component
{
    /// <summary>In world units.</summary>
    public const float backgroundSize = 5.6265f;

    private const float LowestScreen = 16f / 9;

    [Stored] public Camera? camera;

    /// <summary>How much of the world a screen shows above and below its middle.</summary>
    public static float HalfHeight(Vector2 screen) => backgroundSize * MathF.Max(screen.Y / screen.X, LowestScreen) * 0.5f;

    protected override void Enabled()
    {
        Screen.Info.Resized += OnResized;
        Scale();
    }

    protected override void Disabled() => Screen.Info.Resized -= OnResized;

    /// <summary>What stood just above the bars at the bottom stays there.</summary>
    private void OnResized()
    {
        if (camera is null)
            return;
        var before = camera.OrthographicSize;
        Scale();
        camera.Object.Position += new Vector2(0, camera.OrthographicSize - before);
    }

    private void Scale()
    {
        if (camera is not null && Screen.Size.X > 0)
            camera.OrthographicSize = HalfHeight(Screen.Size);
    }
}

/// <summary>
/// Stands where the camera begins on a screen of 9:16. On a higher or lower one it moves so that the lower edge of what is seen stays the same.
/// </summary>
public class CameraHome : Component
{
    private static readonly float UsualHalfHeight = CameraScaler.HalfHeight(new Vector2(9, 16));

    private Vector2 _usualPosition;

    protected override void Started()
    {
        _usualPosition = Object.Position;
        Screen.Info.Resized += Move;
        Move();
    }

    protected override void Destroyed() => Screen.Info.Resized -= Move;

    private void Move()
    {
        if (Screen.Size.X > 0)
            Object.Position = _usualPosition + new Vector2(0, CameraScaler.HalfHeight(Screen.Size) - UsualHalfHeight);
    }
}
