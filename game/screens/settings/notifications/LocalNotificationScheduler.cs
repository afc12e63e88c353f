/*
 * Passes notifications to the platform's notification service, keyed by a number, and turns a wait
 * in seconds into a moment in UTC. Initialize registers the channel that each notice names, so it
 * belongs before the first scheduling. The factory is where the implementation is chosen.
 */
using Services;

namespace Vessick.Presentation;

/// <summary>Holds at most one notification for each id.</summary>
public interface ILocalNotificationScheduler
{
    bool Initialize();

    void ScheduleLocalNotification(int id, double triggerSeconds, string title, string description, bool repeats);
    void CancelLocalNotification(int id);
    bool IsNotificationScheduled(int id);
}

/// <summary>Hands notifications to the device.</summary>
public class AndroidLocalNotificationScheduler : ILocalNotificationScheduler
{
    /// <summary>A tower that earns next to nothing needs longer than any calendar has days.</summary>
    private const double FarthestSeconds = 365 * 24 * 3600;

    private static readonly NoticeChannel Channel = new("default", "default channel", "Game Notifications", Importance: 3);

    public bool Initialize()
    {
        // If the platform does not start, no channel is registered and the caller is told by
        // false.
        if (!Notifications.Current.Initialize())
            return false;
        Notifications.Current.RegisterChannel(Channel);
        return true;
    }

    public void ScheduleLocalNotification(int id, double triggerSeconds, string title, string description, bool repeats)
    {
        if (triggerSeconds < 1)
            Log.Error($"[AndroidNotificationScheduler] Error: Unable to schedule notification for {id}, time to trigger must be greater than 0.");
        // Written as a negated range so that NaN, which fails every comparison, is dropped too.
        // Waits over 31,536,000 seconds are dropped without a log entry, and this must precede
        // AddSeconds, which throws when the date leaves the calendar.
        if (triggerSeconds is not (>= 1 and <= FarthestSeconds))
            return;
        // A repeating notice uses its first wait as its period: 3600 seconds means in an hour and
        // hourly from then on.
        Notifications.Current.Schedule(new Notice(id, title, description, GameTime.UtcNow.AddSeconds(triggerSeconds))
        {
            ChannelId = Channel.Id,
            SmallIcon = "icon_small",
            ShowsTimestamp = true,
            RepeatsEvery = repeats ? TimeSpan.FromSeconds(triggerSeconds) : null,
        });
    }

    public void CancelLocalNotification(int id) => Notifications.Current.Cancel(id);

    public bool IsNotificationScheduled(int id) => Notifications.Current.IsScheduled(id);
}

public static class LocalNotificationSchedulerFactory
{
    public static ILocalNotificationScheduler ProduceScheduler() => new AndroidLocalNotificationScheduler();
}
