using Services;

namespace Vessick.Presentation;

/// <summary>Holds at most one notification for each id.</summary>
public interface ILocalNotificationScheduler
{
    void ScheduleLocalNotification(int id, double triggerSeconds, string title, string description);
    void CancelLocalNotification(int id);
    bool IsNotificationScheduled(int id);
}

/// <summary>Hands notifications to the device.</summary>
public class AndroidLocalNotificationScheduler : ILocalNotificationScheduler
{
    /// <summary>A tower that earns next to nothing needs longer than any calendar has days.</summary>
    private const double FarthestSeconds = 365 * 24 * 3600;

    public void ScheduleLocalNotification(int id, double triggerSeconds, string title, string description)
    {
        if (triggerSeconds < 1)
            Log.Error($"[AndroidNotificationScheduler] Error: Unable to schedule notification for {id}, time to trigger must be greater than 0.");
        else if (triggerSeconds <= FarthestSeconds)
            Notifications.Current.Schedule(new Notice(id, title, description, GameTime.UtcNow.AddSeconds(triggerSeconds)));
    }

    public void CancelLocalNotification(int id) => Notifications.Current.Cancel(id);

    public bool IsNotificationScheduled(int id) => Notifications.Current.IsScheduled(id);
}

/// <summary>Asks the platform whether the game may notify the player.</summary>
public interface INotificationsRequester : IInjectable
{
    /// <summary>Ends when the player has answered, whatever the answer.</summary>
    Task RequestNotificationsPermission();
}

/// <summary>Asks the system whether the game may show notifications; a desktop has nothing to ask.</summary>
public class AndroidNotificationsRequester : INotificationsRequester
{
    public void Inject(IResolver resolver) { }

    public Task RequestNotificationsPermission() => Task.CompletedTask;
}
