using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Lies far behind the tower: it follows the camera, only not quite.</summary>
public class NightSky : Component
{
    /// <summary>The share of the camera's way that the sky is left behind.</summary>
    [Stored] public float lag = 0.2f;

    private Vector2 _home;
    private bool _isAtHome;

    protected override void LateUpdate()
    {
        if (CameraManager.Instance?.MainCamera is not { } camera)
            return;
        var at = camera.Object.Position;
        if (!_isAtHome)
            (_home, _isAtHome) = (at, true);
        Object.Position = at - (at - _home) * lag;
    }
}
