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

/// <summary>The sky behind the tower, over as much of it as can be seen.</summary>
public class TowerSky : FarAway
{
    [Stored] public Image[] pictures = [];
    [Stored] public Sprite usual = null!;

    /// <summary>Until another sky is shown; without a picture the usual one.</summary>
    public void Show(Sprite? picture)
    {
        foreach (var part in pictures)
            part.Sprite = picture ?? usual;
    }
}

/// <summary>The tower below has another sky for as long as this stands on it.</summary>
public class OwnSky : Component
{
    [Stored] public Sprite picture = null!;

    private TowerSky? _sky;

    protected override void Created()
    {
        _sky = Object.FindAbove<TowerFrame>()?.sky;
        _sky?.Show(picture);
    }

    protected override void Destroyed()
    {
        if (_sky.IsAlive())
            _sky.Show(null);
    }
}
