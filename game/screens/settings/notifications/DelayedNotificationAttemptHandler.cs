/*
 * Turns a burst of change reports into one TryScheduleNotification call. The subscription doubles
 * as the pending mark: creating an attempt sets it, and firing or clearing puts it back to null.
 * Configure has to come before the first attempt, since CleanUp drops both references.
 */
namespace Vessick.Presentation;

/// <summary>Makes one estimate of a burst of changes, some seconds after the first.</summary>
public interface IDelayedNotificationAttemptHandler
{
    void Configure(ILocalNotification localNotification, ITimerService timerService);
    void CleanUp();
    void CreateDelayedNotificationAttempt();
    bool HasDelayedNotificationAttempt();
    void ClearDelayedNotificationAttempt();
}

public class DelayedNotificationAttemptHandler : IDelayedNotificationAttemptHandler, ITimerListener
{
    private const long DelayMilliseconds = 5000;

    private ILocalNotification _localNotification = null!;
    private ITimerService _timerService = null!;

    public ITimerSubscription? timerSubscription { get; private set; }

    public void Configure(ILocalNotification localNotification, ITimerService timerService) => (_localNotification, _timerService) = (localNotification, timerService);

    public void CleanUp()
    {
        ClearDelayedNotificationAttempt();
        (_localNotification, _timerService) = (null!, null!);
    }

    public bool HasDelayedNotificationAttempt() => timerSubscription is not null;

    public void CreateDelayedNotificationAttempt()
    {
        // Later calls neither restart nor extend the wait: changes at 0, 2 and 4 seconds give one
        // attempt at 5.
        if (HasDelayedNotificationAttempt())
            return;
        // Set before Subscribe, which is given only the listener and no span of its own.
        timerSubscription = new TimerSubscription(DelayMilliseconds, _timerService.gameTimestamp);
        _timerService.Subscribe(this);
    }

    public void ClearDelayedNotificationAttempt()
    {
        if (HasDelayedNotificationAttempt())
            _timerService.Unsubscribe(this);
        timerSubscription = null;
    }

    public void UpdateProgression(float progression) { }

    public void OnTimerEnded(long count)
    {
        // Reads _localNotification, so it needs Configure to have run; count plays no part.
        _localNotification.TryScheduleNotification();
        ClearDelayedNotificationAttempt();
    }
}
