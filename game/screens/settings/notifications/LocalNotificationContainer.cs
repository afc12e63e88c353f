/*
 * Sorts notifications into two lists by their main game flag and picks one of the lists by the
 * kind of content. Callers receive the lists themselves, not copies, so what they add or remove
 * changes the container.
 */
namespace Vessick.Presentation;

/// <summary>Keeps the notifications of the main game apart from those of live events.</summary>
public interface ILocalNotificationContainer
{
    List<ILocalNotification> MainGameLocalNotifications { get; }
    List<ILocalNotification> EventLocalNotifications { get; }

    void CleanUp();
    void AddLocalNotification(ILocalNotification notification);
    List<ILocalNotification> GetLocalNotificationsForContent(IContent content);
}

public class LocalNotificationContainer : ILocalNotificationContainer
{
    public List<ILocalNotification> MainGameLocalNotifications { get; } = [];
    public List<ILocalNotification> EventLocalNotifications { get; } = [];

    public void CleanUp()
    {
        // Each notification stops listening before the lists let go of it; afterwards nothing here
        // could reach it to unsubscribe.
        foreach (var notification in MainGameLocalNotifications.Concat(EventLocalNotifications))
            notification.CleanUp();
        MainGameLocalNotifications.Clear();
        EventLocalNotifications.Clear();
    }

    /// <summary>
    /// The flag is read just this once, so it has to be set before the notification is added.
    /// </summary>
    public void AddLocalNotification(ILocalNotification notification) =>
        (notification.IsMainGameLocalNotification ? MainGameLocalNotifications : EventLocalNotifications).Add(notification);

    public List<ILocalNotification> GetLocalNotificationsForContent(IContent content) => content.IsEvent() ? EventLocalNotifications : MainGameLocalNotifications;
}
