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
    [Stored] public Sprite usual = null!;

    /// <summary>Until another sky is shown; without a picture the usual one.</summary>
    public void Show(Sprite? picture)
    {
        foreach (var part in pictures)
            part.Sprite = picture ?? usual;
    }

    protected override void LateUpdate()
    {
        if (CameraManager.Instance?.MainCamera is not { } camera)
            return;
        var followed = (camera.Object.Position.Y - Object.Position.Y) * WorldSprite.PixelsPerUnit * FarAway.Follows;
        foreach (var part in pictures)
            part.TileOffset = new Vector2(0, MathF.Round(followed));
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
