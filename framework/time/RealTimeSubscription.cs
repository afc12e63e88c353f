namespace Plovent.Implementation;

/// <summary>A looping timer that counts real time from now on, wherever the game's time is set meanwhile.</summary>
public class RealTimeSubscription(ITimerService timers, long duration, int priority) : TimerSubscription(duration, loop: true, priority)
{
    private long _realStart = RealNow;

    public override bool hasStartTime => true;

    public override long startTimestamp
    {
        get => timers.gameTimestamp - (RealNow - _realStart);
        set => _realStart = RealNow - (timers.gameTimestamp - value);
    }

    private static long RealNow => (long)Math.Round(GameTime.RealSeconds * TimerUtil.MILLISECONDS_IN_SECOND);
}
