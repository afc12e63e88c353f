/*
 * Holds the id, texts and services of a reminder and turns a wait in seconds into an entry with
 * the scheduler, while subclasses decide when to estimate and how long the wait is.
 * SetNotificationCharacteristics and ConfigureDependencies have to run before content is entered,
 * and CleanUp ends the listening before it drops the services. The crate reminder estimates again
 * after each completed load and each claimed timed reward.
 */
namespace Vessick.Presentation;

/// <summary>One thing to remind the player of. It is in the device's schedule at most once: a new estimate replaces the old one.</summary>
public interface ILocalNotification
{
    string NotificationID { get; }
    bool IsMainGameLocalNotification { get; }
    /// <summary>
    /// Keeps its last value when the entry is cancelled, as the seconds below do, so IsScheduled is
    /// the one to ask whether a reminder is pending.
    /// </summary>
    DateTime TimeLastScheduled { get; }
    /// <summary>
    /// Counted from TimeLastScheduled, not from the moment of reading.
    /// </summary>
    double TimeSecondsNotificationTriggers { get; }

    void SetNotificationCharacteristics(string id, bool isMainGame, string title, string description);
    void ConfigureDependencies(ILocalNotificationScheduler scheduler, IResolver resolver);
    void CleanUp();
    void HandleEnteringValidContent();

    /// <summary>Stops listening; what is scheduled stays.</summary>
    void HandleExitingValidContent();

    /// <summary>False when there is nothing to wait for.</summary>
    bool TryScheduleNotification();

    bool IsScheduled();
}

public abstract class LocalNotification : ILocalNotification
{
    /// <summary>For less than this the player has not even left.</summary>
    private const double minTimeSecondsLocalNotificationCanBeScheduled = 180;

    private ILocalNotificationScheduler _scheduler = null!;
    /// <summary>
    /// The scheduler's key for this reminder, folded from the id: "ab" gives 17 * 31 + 97 = 624,
    /// then 624 * 31 + 98 = 19442. Reminders with equal ids share a key and replace each other.
    /// </summary>
    private int _notificationIDHash;
    private string _title = "";
    private string _description = "";

    public string NotificationID { get; private set; } = "";
    public bool IsMainGameLocalNotification { get; private set; }
    public DateTime TimeLastScheduled { get; private set; }
    public double TimeSecondsNotificationTriggers { get; private set; }

    protected IResolver Resolver { get; private set; } = null!;
    protected IActionService Actions { get; private set; } = null!;
    protected IStartup Startup { get; private set; } = null!;

    public void SetNotificationCharacteristics(string id, bool isMainGame, string title, string description)
    {
        (NotificationID, IsMainGameLocalNotification, _title, _description) = (id, isMainGame, title, description);
        // The same number in every run, which the runtime's own hash is not.
        _notificationIDHash = id.Aggregate(17, static (hash, letter) => unchecked(hash * 31 + letter));
    }

    public void ConfigureDependencies(ILocalNotificationScheduler scheduler, IResolver resolver) =>
        (_scheduler, Resolver, Actions, Startup) = (scheduler, resolver, resolver.Resolve<IActionService>(), resolver.Resolve<IStartup>());

    public void CleanUp()
    {
        // Comes first because unsubscribing still needs Actions and Startup.
        HandleExitingValidContent();
        (_scheduler, Resolver, Actions, Startup) = (null!, null!, null!, null!);
    }

    public bool IsScheduled() => _scheduler.IsNotificationScheduled(_notificationIDHash);

    public abstract void HandleEnteringValidContent();

    public abstract void HandleExitingValidContent();

    public abstract bool TryScheduleNotification();

    protected void RemoveScheduledNotification() => _scheduler.CancelLocalNotification(_notificationIDHash);

    protected void ScheduleNotification(double triggerSeconds)
    {
        // Cancels even if the new wait is turned down below, so an old time never outlives a newer
        // estimate.
        RemoveScheduledNotification();
        // A wait of 179 seconds is turned down, one of 180 is taken.
        if (triggerSeconds < minTimeSecondsLocalNotificationCanBeScheduled || IsEventOverIn(triggerSeconds))
            return;
        _scheduler.ScheduleLocalNotification(_notificationIDHash, triggerSeconds, _title, _description, repeats: false);
        (TimeLastScheduled, TimeSecondsNotificationTriggers) = (GameTime.UtcNow, triggerSeconds);
    }

    /// <summary>
    /// The time remaining is in milliseconds: with 3,600,000 left, a wait of 3600 seconds already
    /// counts as too late. Content that is not an event, or has no event settings, never rules a
    /// wait out.
    /// </summary>
    private bool IsEventOverIn(double seconds) => Resolver.CurrentContent() is IEventContent { eventSettings: { } run } && run.timeRemaining <= seconds * 1000;
}

/// <summary>The free crate is ready.</summary>
public class TimedCrateLocalNotification : LocalNotification
{
    /// <summary>
    /// Looked for anywhere within the crate's id, in exact case.
    /// </summary>
    private const string standardTimedCrateIdentifier = "showcase";

    private bool _isListening;

    public override void HandleEnteringValidContent()
    {
        // Drops the subscriptions of an earlier entry, so each action is heard once.
        HandleExitingValidContent();
        _isListening = true;
        Actions.Subscribe<AsyncLoadCompleteAction>(OnNews, Startup, 500);
        Actions.Subscribe<ClaimTimedRewardStateAction>(OnNews, 500);
    }

    public override void HandleExitingValidContent()
    {
        if (!_isListening)
            return;
        _isListening = false;
        Actions.Unsubscribe<AsyncLoadCompleteAction>(OnNews, Startup);
        Actions.Unsubscribe<ClaimTimedRewardStateAction>(OnNews);
    }

    public override bool TryScheduleNotification()
    {
        // Takes the first match, or null if there is none, which the pattern below turns into
        // false.
        var crate = Array.Find(Resolver.Resolve<IEntityResolver>().ResolveAll<ITimerTrunk>(),
            static trunk => trunk.timerTrunkData.id.Contains(standardTimedCrateIdentifier, StringComparison.Ordinal));
        // A locked crate has no countdown worth a reminder, and one with less than a millisecond
        // left is ready already.
        if (crate is not { isUnlocked: true, durationRemaining: >= 1 })
            return false;
        // From milliseconds to seconds: 600,000 becomes 600.
        ScheduleNotification(crate.durationRemaining / 1000);
        return true;
    }

    private void OnNews(IAction action) => TryScheduleNotification();
}
