using System.Numerics;

namespace Vessick.Presentation;

/// <summary>
/// Moves the world's camera to a place, a room or a character, wherever that one stands. While all rooms fit between the bars, the camera
/// leaves its home only for what cannot be seen from there, and comes back by itself.
/// </summary>
public class CameraPanTo : Component
{
    /// <summary>How long the camera may rest where it hides a room's buttons.</summary>
    private const float SecondsAway = 3;
    private const float SecondsHome = 0.6f;

    [Stored] public WorldGeneratorGroup? worldGeneratorGroup;
    [Stored] public GlobalAreaGroup? globalAreaGroup;
    [Stored] public PrizeAreaGroup? prizeAreaGroup;
    [Stored] public InactiveWorkerAreaGroup? inactiveWorkerAreaGroup;

    /// <summary>What the bar at the top covers, in pixels.</summary>
    [Stored] public float headerHeight;

    private Vector2 _restingPoint;
    private float _restedSeconds;

    public void PanToPoint(Vector2 point, float duration, Action? onComplete) =>
        CameraManager.Instance?.Panner?.MoveTo(HomeThatShows(point.Y) ?? point, duration, onComplete);

    public void PanToTransform(SceneObject transform, float duration, Action? onComplete) => PanToPoint(transform.Position, duration, onComplete);

    public void PanToPosition(Vector2 position, float duration, Action? onComplete) => PanToPoint(position, duration, onComplete);

    /// <summary>False, and nothing moves, when the room is not in this world.</summary>
    public bool PanToGenerator(string upgradeableCurrencyId, float duration, Action? onComplete)
    {
        var position = Vector2.Zero;
        return worldGeneratorGroup?.TryGetGeneratorPosition(upgradeableCurrencyId, out position) == true && Pan(position, duration, onComplete);
    }

    public bool PanToGeneratorCharacter(string upgradeableCurrencyId, float duration, Action? onComplete)
    {
        var position = Vector2.Zero;
        return worldGeneratorGroup?.TryGetWorkerPosition(upgradeableCurrencyId, out position) == true && Pan(position, duration, onComplete);
    }

    public bool PanToWorldAreaCharacter(IWorldAreaGroup? area, string upgradeableCurrencyId, float duration, Action? onComplete)
    {
        var position = Vector2.Zero;
        return area?.TryGetCharacterPosition(upgradeableCurrencyId, out position) == true && Pan(position, duration, onComplete);
    }

    /// <summary>A hand whose room is not bought beams in when the camera comes.</summary>
    public bool PanToCharacter(string upgradeableCurrencyId, float duration, Action? onComplete)
    {
        if (PanToGeneratorCharacter(upgradeableCurrencyId, duration, onComplete)
            || PanToWorldAreaCharacter(globalAreaGroup, upgradeableCurrencyId, duration, onComplete)
            || PanToWorldAreaCharacter(prizeAreaGroup, upgradeableCurrencyId, duration, onComplete))
            return true;
        if (!PanToWorldAreaCharacter(inactiveWorkerAreaGroup, upgradeableCurrencyId, duration, onComplete))
            return false;
        inactiveWorkerAreaGroup!.PrepareCharacterForVisualEffects(upgradeableCurrencyId);
        return true;
    }

    protected override void Update()
    {
        if (CameraManager.Instance?.Panner is not { } pan || HomeThatShows(0) is not { } home)
            return;
        var isLeftAway = pan.Point == _restingPoint && pan.Point.Y > home.Y + 0.05f && !pan.IsTweening && InputHandler.Instance is { TouchCount: 0 };
        (_restingPoint, _restedSeconds) = (pan.Point, isLeftAway ? _restedSeconds + GameTime.Delta : 0);
        if (_restedSeconds >= SecondsAway)
            pan.MoveTo(home, SecondsHome, null);
    }

    /// <summary>The camera's home, if all rooms and this height of the world can be seen from there.</summary>
    private Vector2? HomeThatShows(float height)
    {
        if (CameraManager.Instance is not { MainCamera: { } camera, Panner.defaultCameraPosition: { } home } || worldGeneratorGroup?.frame is not { } tower)
            return null;
        var top = home.Position.Y + camera.OrthographicSize - headerHeight / WorldSprite.PixelsPerUnit;
        return MathF.Max(height, tower.Height / WorldSprite.PixelsPerUnit) <= top ? home.Position : null;
    }

    private bool Pan(Vector2 position, float duration, Action? onComplete)
    {
        PanToPoint(position, duration, onComplete);
        return true;
    }
}

/// <summary>Pans somewhere as soon as it is created: to try it out in a scene.</summary>
public abstract class TestCameraPanTo : Component
{
    protected CameraPanTo? cameraPanTo;

    protected abstract void PanToTarget();

    protected override void Created()
    {
        cameraPanTo = CameraManager.Instance?.Panner?.Get<CameraPanTo>();
        if (cameraPanTo is null)
            Log.Error("Unable to locate reference to CameraPanTo class");
        else
            PanToTarget();
    }
}

public class TestCameraPanToCharacter : TestCameraPanTo
{
    protected override void PanToTarget() => cameraPanTo!.PanToCharacter("mg_upgradeable_gen01_worker01", 1, null);
}

public class TestCameraPanToGenerator : TestCameraPanTo
{
    protected override void PanToTarget() => cameraPanTo!.PanToGenerator("mg_upgradeable_gen01", 1, null);
}
