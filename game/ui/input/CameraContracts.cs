using System.Numerics;

namespace Marrowby.UI;

/// <summary>Where everyone finds the world's camera.</summary>
public class CameraManager : Singleton<CameraManager>
{
    [Stored] public CameraPan? cameraPan;

    public Camera? MainCamera { get; private set; }
    public CameraPan? Panner => cameraPan;
}

/// <summary>Moves the world's camera with the finger, within bounds made from what stands in the world.</summary>
public class CameraPan : RegisteredHolmBehaviour, IInjectable
{
    [Stored] public SceneObject[] boundsIncludedObjects = [];
    [Stored] public Vector3 boundsPadding;
    [Stored] public Vector3 maxBoundsExtents;
    [Stored] public SceneObject? defaultCameraPosition;
    [Stored] public Vector2 elasticSize;
    [Stored] public float elasticity = 0.1f;
    [Stored] public float decelerationRate = 0.135f;
    [Stored] public bool lockHorizontal = true;
    [Stored] public bool lockVertical;

    /// <summary>A click on the world itself, in world coordinates.</summary>
    public event Action<Vector2>? OnTouch { add { } remove { } }

    public bool IsTweening => false;
    public Vector2 Point { get; set; }

    public void Setup(Camera mainCamera) { }

    public virtual void Inject(IResolver resolver) { }

    public void CancelAllMovement() { }

    public void KillMove() { }

    public void MoveTo(Vector2 point, float duration) { }

    /// <summary>Moves up or down only, and reports its arrival; a later move cancels it silently.</summary>
    public void MoveTo(Vector2 point, float duration, Action? onComplete) { }

    public void MoveCameraToDefaultPosition() { }

    public void ResetVelocity() { }

    public void UpdateCameraBounds() { }
}
