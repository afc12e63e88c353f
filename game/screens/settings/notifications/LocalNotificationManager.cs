/*
 * Turns the notification records of the content into live notifications. When injected, the
 * manager walks its list and asks the service for one notification per item, with the class chosen
 * by the item's type. The list must therefore be filled before Inject runs; items added later are
 * not built.
 */
namespace Vessick.Presentation;

/// <summary>
/// The main game and event variants of a kind lead to the same class. Which content a notification
/// belongs to is decided by the item's isMainGameNotification flag, not by this type.
/// </summary>
public enum LocalNotificationType
{
    None = 0,
    MainGameTimedCrateAvailable = 1,
    MainGameCanPurchaseGenerator = 2,
    MainGameCanAutomateGenerator = 3,
    EventTimedCrateAvailable = 4,
    EventCanPurchaseGenerator = 5,
    EventCanAutomateGenerator = 6,
}

/// <summary>One notification as the content describes it.</summary>
[Record]
public class LocalNotificationItem : DataAsset
{
    [Stored] private LocalNotificationType notificationType;
    [Stored] private string notificationId = "";
    [Stored] private bool isMainGameNotification;
    [Stored, Term] private string notificationTitle = "";
    [Stored, Term] private string notificationDescription = "";

    public LocalNotificationType NotificationType => notificationType;
    public string NotificationId => notificationId;
    public bool IsMainGameNotification => isMainGameNotification;

    /// <summary>
    /// Translated anew at each call, whereas a notification keeps the text it was given when it was
    /// built.
    /// </summary>
    public string GetLocalizedTitle() => QvTranslation.Get(notificationTitle);

    public string GetLocalizedDescription() => QvTranslation.Get(notificationDescription);
}

/// <summary>Has the notifications of the content built, in the language that is chosen by then.</summary>
public class LocalNotificationManager : Singleton<LocalNotificationManager>, IInjectable
{
    [Stored] public List<LocalNotificationItem> localNotifications = [];

    public void Inject(IResolver resolver)
    {
        var service = resolver.Resolve<ILocalNotificationService>();
        foreach (var item in localNotifications)
        {
            // None, or a value outside the enum, matches no case, so such an item is passed over
            // without a notification.
            switch (item.NotificationType)
            {
                case LocalNotificationType.MainGameTimedCrateAvailable or LocalNotificationType.EventTimedCrateAvailable:
                    service.CreateLocalNotification<TimedCrateLocalNotification>(item);
                    break;
                case LocalNotificationType.MainGameCanPurchaseGenerator or LocalNotificationType.EventCanPurchaseGenerator:
                    service.CreateLocalNotification<CanPurchaseGeneratorLocalNotification>(item);
                    break;
                case LocalNotificationType.MainGameCanAutomateGenerator or LocalNotificationType.EventCanAutomateGenerator:
                    service.CreateLocalNotification<CanAutomateGeneratorLocalNotification>(item);
                    break;
            }
        }
    }
}
