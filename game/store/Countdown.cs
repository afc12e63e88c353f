/*
 * Runs one timer towards a game timestamp, reporting the time left through ticked and the end
 * through ended. A non-null timerSubscription means that it is running, and a new RunUntil
 * replaces the run before it.
 */
namespace Vessick.Offers;

/// <summary>A timer towards one moment of the game's time. It tells what is left whenever the second changes.</summary>
public sealed class Countdown(ITimerService timerService, Action? ended, Action<TimeSpan>? ticked = null) : ITimerListener
{
    private long _toldSeconds;

    public ITimerSubscription? timerSubscription { get; private set; }

    public bool IsActive => timerSubscription is not null;

    /// <summary>A moment that has passed ends it at once.</summary>
    public void RunUntil(DateTime end) => RunUntil(TimerUtil.ToTimestamp(end));

    public void RunUntil(long endTimestamp)
    {
        Stop();
        var now = timerService.gameTimestamp;
        (timerSubscription, _toldSeconds) = (new TimerSubscription(Math.Max(0, endTimestamp - now), now), -1);
        // Tells the full time at once; the -1 above makes the first value count as new.
        UpdateProgression(0);
        timerService.Subscribe(this);
    }

    public void Stop()
    {
        // IsActive alone is not enough: during the first tick in RunUntil it is true although
        // Subscribe has not run yet.
        if (IsActive && timerService.IsSubscribed(this))
            timerService.Unsubscribe(this);
        timerSubscription = null;
    }

    public void UpdateProgression(float progression)
    {
        if (ticked is null || timerSubscription is null)
            return;
        var seconds = TimerUtil.SecondsUntil(timerSubscription.endTimestamp, timerService.gameTimestamp);
        if (seconds != _toldSeconds)
            ticked(TimeSpan.FromSeconds(_toldSeconds = seconds));
    }

    public void OnTimerEnded(long count)
    {
        // Stops before calling ended, so a new run started from that callback is not stopped
        // again.
        Stop();
        ended?.Invoke();
    }
}
