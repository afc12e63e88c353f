namespace Plovent.Implementation;

/// <summary>A timer's start, length and priority.</summary>
public class TimerSubscription : ITimerSubscription
{
    public const int INVALID_TIME_STAMP = -1;

    private readonly bool _loop;
    private readonly int _priority;
    private long _startTimestamp;
    private long _durationMilliseconds;

    /// <summary>A timer that starts when it is subscribed.</summary>
    public TimerSubscription(long durationMilliseconds, bool loop = false, int priority = 500)
        : this(durationMilliseconds, INVALID_TIME_STAMP, loop, priority) { }

    public TimerSubscription(long durationMilliseconds, long startTimestamp, bool loop = false, int priority = 500)
    {
        if (durationMilliseconds < 0)
            PloventLog.LogException(new ArgumentException($"Invalid {nameof(durationMilliseconds)} of <b>{durationMilliseconds}</b> passed to {GetType().Name}."));
        _durationMilliseconds = durationMilliseconds;
        _startTimestamp = startTimestamp;
        _loop = loop;
        _priority = priority;
    }

    public TimerSubscription(long durationMilliseconds, DateTime startTime, bool loop = false, int priority = 500)
        : this(durationMilliseconds, TimerUtil.ToTimestamp(startTime), loop, priority) { }

    public TimerSubscription(DateTime endTime, long startTimestamp, bool loop = false, int priority = 500)
        : this(TimerUtil.ToTimestamp(endTime) - startTimestamp, startTimestamp, loop, priority) { }

    public TimerSubscription(DateTime endTime, DateTime startTime, bool loop = false, int priority = 500)
        : this(endTime, TimerUtil.ToTimestamp(startTime), loop, priority) { }

    public virtual bool hasStartTime => startTimestamp >= 0;

    public virtual DateTime startTime => TimerUtil.ToDateTime(startTimestamp);

    public virtual long startTimestamp
    {
        get => _startTimestamp;
        set => _startTimestamp = value;
    }

    public virtual long duration
    {
        get => _durationMilliseconds;
        set
        {
            if (value > 0)
                _durationMilliseconds = value;
            else if (value == 0)
                PloventLog.Log($"Creating a {GetType().Name} with 0 duration.");
            else
                PloventLog.LogException(new ArgumentException($"Invalid duration of <b>{value}</b> set on {GetType().Name}."));
        }
    }

    public virtual DateTime endTime => TimerUtil.ToDateTime(endTimestamp);

    public virtual long endTimestamp => startTimestamp + duration;

    public virtual bool loop => _loop;

    public virtual int priority => _priority;
}
