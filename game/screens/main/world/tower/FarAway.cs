using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Lies far behind the tower: it follows the camera, only not quite.</summary>
public class FarAway : Component
{
    /// <summary>The share of the camera's way that it follows.</summary>
    public const float Follows = 0.8f;

    private Vector2 _start;
    private Vector2? _cameraStart;

    protected override void LateUpdate()
    {
        if (CameraManager.Instance?.MainCamera is not { } camera)
            return;
        var at = camera.Object.Position;
        if (_cameraStart is null)
            (_start, _cameraStart) = (Object.Position, at);
        Object.Position = _start + (at - _cameraStart.Value) * Follows;
    }
}

/// <summary>The sky behind the tower, only where the tower leaves it in sight. It stays where it is; its stars follow the camera.</summary>
public class TowerSky : Component
{
    [Stored] public Image[] pictures = [];

    protected override void LateUpdate()
    {
        if (CameraManager.Instance?.MainCamera is not { } camera)
            return;
        var followed = (camera.Object.Position.Y - Object.Position.Y) * WorldSprite.PixelsPerUnit * FarAway.Follows;
        foreach (var part in pictures)
            part.TileOffset = new Vector2(0, MathF.Round(followed));
    }
}

/// <summary>The town beside the tower: nearer than the sky, so it sinks sooner when the camera climbs, and never looks over a terrace.</summary>
public class Town : Component
{
    private const float Follows = 0.7f;

    /// <summary>The camera's height at which its houses stand on the street.</summary>
    [Stored] public float seenFrom;

    protected override void LateUpdate()
    {
        if (CameraManager.Instance?.MainCamera is { } camera)
            Object.LocalPosition = new Vector2(0, (camera.Object.Position.Y - seenFrom) * Follows);
    }
}
