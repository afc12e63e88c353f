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

/// <summary>Lets the same width of the world fill every screen; higher screens show more of it above and below.</summary>
public class CameraScaler : Component
{
    /// <summary>In world units.</summary>
    public const float backgroundSize = 5.6265f;

    [Stored] public Camera? camera;

    protected override void Enabled()
    {
        Screen.Info.Resized += Scale;
        Scale();
    }

    protected override void Disabled() => Screen.Info.Resized -= Scale;

    private void Scale()
    {
        var screen = Screen.Size;
        if (camera is not null && screen.X > 0)
            camera.OrthographicSize = backgroundSize * screen.Y / screen.X * 0.5f;
    }
}
