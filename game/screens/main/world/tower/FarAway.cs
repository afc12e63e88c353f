using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Lies far behind the tower: it follows the camera, only not quite.</summary>
public class FarAway : Component
{
    /// <summary>The share of the camera's way that it stays behind.</summary>
    [Stored] public float lag = 0.2f;

    private Vector2 _start;
    private Vector2? _cameraStart;

    /// <summary>Gives it another place, as seen from where the camera stands next.</summary>
    public void Put(Vector2 position) => (Object.Position, _cameraStart) = (position, null);

    protected override void LateUpdate()
    {
        if (CameraManager.Instance?.MainCamera is not { } camera)
            return;
        var at = camera.Object.Position;
        if (_cameraStart is null)
            (_start, _cameraStart) = (Object.Position, at);
        Object.Position = _start + (at - _cameraStart.Value) * (1 - lag);
    }
}
