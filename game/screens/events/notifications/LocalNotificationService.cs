/*
 * Holds the notifications and tells each one when content of its kind, main game or event, is
 * initialised or cleared. CreateLocalNotification builds and stores them; the two content actions
 * then reach them through Of. Inject must run before Initialize and CreateLocalNotification, which
 * use what it stores.
 */
namespace Vessick.Presentation;

/// <summary>Reminds the player of what has become ready while they were elsewhere.</summary>
public interface ILocalNotificationService : IService
{
    void CreateLocalNotification<TKind>(LocalNotificationItem item) where TKind : LocalNotification, new();

    /// <summary>Those of the main game first.</summary>
    List<LocalNotification> GetLocalNotifications();
}

/// <summary>Keeps the notifications, and lets those of the loaded kind of content listen to it.</summary>
public class LocalNotificationService : ILocalNotificationService
{
    private readonly List<LocalNotification> _notifications = [];
    /// <summary>
    /// All notifications share this one scheduler.
    /// </summary>
    private readonly AndroidLocalNotificationScheduler _scheduler = new();
    private IResolver _resolver = null!;
    private IActionService _actionService = null!;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
    }

    public void Initialize(Action<IService>? callback = null)
    {
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _actionService.Subscribe<ClearContentAction>(OnContentCleared, 500);
    }

    public void Cleanup()
    {
        _actionService.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService.Unsubscribe<ClearContentAction>(OnContentCleared);
        // Every notification is told to leave, whichever content is loaded, before the list is
        // emptied.
        _notifications.ForEach(static notification => notification.HandleExitingValidContent());
        _notifications.Clear();
    }

    public void CreateLocalNotification<TKind>(LocalNotificationItem item) where TKind : LocalNotification, new()
    {
        var notification = new TKind();
        // Title and description are fetched once, here. A notification joins the list only when
        // fully set up, and hears of content from the next ContentInitializedAction on.
        notification.SetNotificationCharacteristics(item.NotificationId, item.IsMainGameNotification, item.GetLocalizedTitle(), item.GetLocalizedDescription());
        notification.ConfigureDependencies(_scheduler, _resolver);
        _notifications.Add(notification);
    }

    /// <summary>
    /// False sorts before true, hence the negation. The sort is stable, so order of creation holds
    /// within each group, and the caller gets a new list.
    /// </summary>
    public List<LocalNotification> GetLocalNotifications() => [.. _notifications.OrderBy(static notification => !notification.IsMainGameLocalNotification)];

    /// <summary>
    /// Unequal flags mean a match: a main game notification (true) fits content that is no event
    /// (false), and an event notification (false) fits an event (true).
    /// </summary>
    private List<LocalNotification> Of(IContent content) => _notifications.FindAll(notification => notification.IsMainGameLocalNotification != content.IsEvent());

    private void OnContentInitialized(ContentInitializedAction action) => Of(action.content).ForEach(static notification => notification.HandleEnteringValidContent());

    private void OnContentCleared(ClearContentAction action) => Of(action.content).ForEach(static notification => notification.HandleExitingValidContent());
}
