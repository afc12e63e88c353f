/*
 * Owns the notifications and their scheduler and ties them to the life of the content. When
 * content is initialized, the notifications of its kind, main game or event, start to listen; when
 * it is cleared, they stop, while what they scheduled stays. Inject has to come before Initialize
 * and before any notification is created, since both use what it resolves.
 */
namespace Vessick.Presentation;

/// <summary>Reminds the player of what has become ready while they were elsewhere.</summary>
public interface ILocalNotificationService : IService
{
    void CreateLocalNotification<TKind>(LocalNotificationItem item) where TKind : ILocalNotification, new();

    /// <summary>Those of the main game first.</summary>
    List<ILocalNotification> GetLocalNotifications();
}

/// <summary>Keeps the notifications, and lets those of the loaded kind of content listen to it.</summary>
public class LocalNotificationService : ILocalNotificationService
{
    private readonly LocalNotificationContainer _localNotificationContainer = new();
    private readonly ILocalNotificationScheduler _scheduler = LocalNotificationSchedulerFactory.ProduceScheduler();
    private IResolver _resolver = null!;
    private IActionService _actionService = null!;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
    }

    public void Initialize(Action<IService>? callback = null)
    {
        // Done before subscribing, so the channel is set up before content can lead to a
        // scheduling.
        _scheduler.Initialize();
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _actionService.Subscribe<ClearContentAction>(OnContentCleared, 500);
    }

    public void Cleanup()
    {
        // The content actions are let go first, so none can enter a notification whose services
        // have been dropped.
        _actionService.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService.Unsubscribe<ClearContentAction>(OnContentCleared);
        _localNotificationContainer.CleanUp();
    }

    public void CreateLocalNotification<TKind>(LocalNotificationItem item) where TKind : ILocalNotification, new()
    {
        var notification = new TKind();
        // The container sorts by the main game flag, so this has to happen before the notification
        // is added. The texts are translated here and stay as they are.
        notification.SetNotificationCharacteristics(item.NotificationId, item.IsMainGameNotification, item.GetLocalizedTitle(), item.GetLocalizedDescription());
        // Also before adding, because entering content uses the resolver and actions set here.
        notification.ConfigureDependencies(_scheduler, _resolver);
        _localNotificationContainer.AddLocalNotification(notification);
    }

    /// <summary>
    /// Builds a new list at each call, so changing it leaves the container alone; the notifications
    /// in it are the shared ones.
    /// </summary>
    public List<ILocalNotification> GetLocalNotifications() =>
        [.. _localNotificationContainer.MainGameLocalNotifications, .. _localNotificationContainer.EventLocalNotifications];

    /// <summary>
    /// Reaches the notifications that exist at this moment; one created afterwards first listens at
    /// the next initialization of its kind of content.
    /// </summary>
    private void OnContentInitialized(ContentInitializedAction action) =>
        _localNotificationContainer.GetLocalNotificationsForContent(action.content).ForEach(static notification => notification.HandleEnteringValidContent());

    private void OnContentCleared(ClearContentAction action) =>
        _localNotificationContainer.GetLocalNotificationsForContent(action.content).ForEach(static notification => notification.HandleExitingValidContent());
}
