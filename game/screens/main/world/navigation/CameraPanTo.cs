using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Moves the world's camera to a place, a room or a character, wherever that one stands.</summary>
public class CameraPanTo : Component
{
    [Stored] public WorldGeneratorGroup? worldGeneratorGroup;
    [Stored] public GlobalAreaGroup? globalAreaGroup;
    [Stored] public PrizeAreaGroup? prizeAreaGroup;
    [Stored] public InactiveWorkerAreaGroup? inactiveWorkerAreaGroup;

    public void PanToPoint(Vector2 point, float duration, Action? onComplete) => CameraManager.Instance?.Panner?.MoveTo(point, duration, onComplete);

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
