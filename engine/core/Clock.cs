namespace Engine;

/// <summary>Where a host reads real time from.</summary>
public interface IClockSource
{
    /// <summary>Seconds since the program started; goes on counting while the machine sleeps.</summary>
    double RealSeconds { get; }

    DateTime UtcNow { get; }
}

/// <summary>The machine's own clock.</summary>
public sealed class SystemClock(TimeProvider machine) : IClockSource
{
    /// <summary>Smaller leaps of the calendar are corrections, not sleep.</summary>
    private const double ShortestSleep = 5;

    private readonly Lock _reading = new();
    private readonly DateTimeOffset _started = machine.GetUtcNow();
    private readonly long _ticks = machine.GetTimestamp();

    /// <summary>How far the calendar was ahead of the real seconds each time it was set back, as long as it has not come right again.</summary>
    private readonly List<double> _leftLeads = [];
    private double _lead;
    private double _slept;

    public double RealSeconds
    {
        get
        {
            lock (_reading)
            {
                var monotonic = machine.GetElapsedTime(_ticks).TotalSeconds;
                var lead = (machine.GetUtcNow() - _started).TotalSeconds - monotonic - _slept;
                // The monotonic clock stands still while a machine sleeps, the calendar does not: a leap ahead of it is sleep.
                if (lead - _lead > ShortestSleep && !HasComeRight(lead))
                    _slept += lead - _lead;
                else
                    Follow(lead);
                return monotonic + _slept;
            }
        }
    }

    public DateTime UtcNow => machine.GetUtcNow().UtcDateTime;

    /// <summary>Whether a leap only undoes others: the calendar is where it was before it was set back.</summary>
    private bool HasComeRight(double lead)
    {
        var left = _leftLeads.FindIndex(earlier => Math.Abs(earlier - lead) <= ShortestSleep);
        if (left >= 0)
            _leftLeads.RemoveRange(left, _leftLeads.Count - left);
        return left >= 0;
    }

    private void Follow(double lead)
    {
        if (_lead - lead > ShortestSleep)
            _leftLeads.Add(_lead);
        _lead = lead;
    }
}

/// <summary>A clock that only moves by hand: tests and the headless player skip hours with it.</summary>
public sealed class ManualClock : IClockSource
{
    public double RealSeconds { get; set; }

    public DateTime UtcNow { get; set; } = new(2026, 1, 5, 12, 0, 0, DateTimeKind.Utc);

    public void Advance(double seconds)
    {
        RealSeconds += seconds;
        UtcNow = UtcNow.AddSeconds(seconds);
    }
}

/// <summary>The times of the frame under way.</summary>
public static class GameTime
{
    /// <summary>Seconds since the last frame, 0 while the game is paused.</summary>
    public static float Delta => GameHost.Current.Delta;

    /// <summary>Seconds since the last frame, paused or not.</summary>
    public static float UnscaledDelta => GameHost.Current.UnscaledDelta;

    /// <summary>Length of one fixed step.</summary>
    public static float FixedDelta => GameHost.FixedStep;

    /// <summary>Seconds since launch, whatever the time scale, sleep included.</summary>
    public static double RealSeconds => GameHost.Current.Clock.RealSeconds;

    public static DateTime UtcNow => GameHost.Current.Clock.UtcNow;

    /// <summary>All scaled seconds that passed since launch.</summary>
    public static double ScaledSeconds => GameHost.Current.ScaledSeconds;

    /// <summary>All seconds that passed since launch in frames, paused or not: what the player has had time to see.</summary>
    public static double UnscaledSeconds => GameHost.Current.UnscaledSeconds;

    public static long Frame => GameHost.Current.FrameCount;

    /// <summary>For awaiting: ends in the first frame after some seconds of the real clock.</summary>
    public static Task Delay(double seconds, CancellationToken cancel = default) => GameHost.Current.Delay(seconds, cancel);

    /// <summary>For awaiting: ends in the next frame.</summary>
    public static Task NextFrame() => GameHost.Current.NextFrame();
}

/// <summary>Stops scaled time while anyone asks for it; each asker releases only its own pause.</summary>
public static class TimeScale
{
    private static readonly HostLocal<HashSet<object>> Owners = new(() => new HashSet<object>(ReferenceEqualityComparer.Instance));

    public static bool IsPaused => Owners.Value.Count > 0;

    /// <summary>0 while anyone holds a pause, else 1.</summary>
    public static float Current => IsPaused ? 0f : 1f;

    public static void Pause(object owner) => Owners.Value.Add(owner);

    public static void Release(object owner) => Owners.Value.Remove(owner);
}
