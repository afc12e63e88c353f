namespace Vessick.Presentation;

/// <summary>Knows what in the world wants attention, and which of it is nearest beyond the screen.</summary>
public interface IDoinkerService : IService
{
    /// <summary>The list itself: read it, do not change it.</summary>
    List<SceneObject> GetNotificationTransforms();
    void SetCurrentlyMoving(bool currentlyMoving);

    /// <summary>How much of the screen's height, at its upper and lower edge, counts as outside.</summary>
    void ConfigureDoinkerOffsets(float upDoinkerOffset, float downDoinkerOffset);
    SceneObject? GetClosestNotificationTransformUpward();
    SceneObject? GetClosestNotificationTransformDownward();
    void AddNotification(SceneObject transform);
    void RemoveNotification(SceneObject transform);
}

/// <summary>Keeps the markers of things to do, and finds the nearest one above or below the screen.</summary>
public class DoinkerService : IDoinkerService
{
    private readonly List<SceneObject> notifications = [];
    private IActionService? _actionService;
    private Camera? mainCamera;
    private float upDoinkerOffset;
    private float downDoinkerOffset;

    /// <summary>Whether the camera is on its way to one of them.</summary>
    public bool CurrentlyMoving { get; private set; }

    private Camera? MainCamera => mainCamera.IsAlive() ? mainCamera : mainCamera = CameraManager.Instance?.MainCamera;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<AdvanceStageStateAction>(OnAdvanceStage, 500);
        _actionService.Subscribe<PreClearContentAction>(OnPreClearContent, 500);
    }

    public void Initialize(Action<IService>? callback = null)
    {
        notifications.Clear();
        CurrentlyMoving = false;
        if (MainCamera is null)
            Log.Error("Camera not found");
    }

    public void Cleanup()
    {
        _actionService?.Unsubscribe<AdvanceStageStateAction>(OnAdvanceStage);
        _actionService?.Unsubscribe<PreClearContentAction>(OnPreClearContent);
        _actionService = null;
        notifications.Clear();
        mainCamera = null;
    }

    public List<SceneObject> GetNotificationTransforms() => notifications;

    public void SetCurrentlyMoving(bool currentlyMoving) => CurrentlyMoving = currentlyMoving;

    public void ConfigureDoinkerOffsets(float upDoinkerOffset, float downDoinkerOffset) =>
        (this.upDoinkerOffset, this.downDoinkerOffset) = (upDoinkerOffset, downDoinkerOffset);

    public SceneObject? GetClosestNotificationTransformUpward()
    {
        SceneObject? closest = null;
        var height = float.PositiveInfinity;
        foreach (var notification in notifications)
        {
            var candidate = HeightOf(notification);
            if (candidate > 1 - upDoinkerOffset && candidate < height)
                (closest, height) = (notification, candidate);
        }
        return closest;
    }

    public SceneObject? GetClosestNotificationTransformDownward()
    {
        SceneObject? closest = null;
        var height = float.NegativeInfinity;
        foreach (var notification in notifications)
        {
            var candidate = HeightOf(notification);
            if (candidate < downDoinkerOffset && candidate > height)
                (closest, height) = (notification, candidate);
        }
        return closest;
    }

    public void AddNotification(SceneObject transform)
    {
        if (!notifications.Contains(transform))
            notifications.Add(transform);
    }

    public void RemoveNotification(SceneObject transform) => notifications.Remove(transform);

    /// <summary>0 at the lower edge of the screen, 1 at the upper one. What cannot be seen lies nowhere.</summary>
    private float HeightOf(SceneObject notification) =>
        notification.IsAlive() && MainCamera is { } camera ? camera.WorldToViewport(notification.Position).Y : float.NaN;

    private void ClearNotifications() => notifications.Clear();

    private void OnAdvanceStage(AdvanceStageStateAction action) => ClearNotifications();

    private void OnPreClearContent(PreClearContentAction action) => ClearNotifications();
}
