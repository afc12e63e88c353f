namespace Plovent.Implementation;

/// <summary>Converts between calendar times, timestamps (milliseconds since 1970) and seconds.</summary>
public static class TimerUtil
{
    public const long MILLISECONDS_IN_SECOND = 1000;
    public const float MILLISECONDS_TO_SECONDS = 0.001f;

    public static readonly DateTime EPOCH = new(1970, 1, 1);
    public static readonly long maxTimestamp = ToTimestamp(DateTime.MaxValue);

    private const long FirstTimestamp = -62135596800000;

    public static long ToTimestamp(DateTime time)
    {
        var (milliseconds, rest) = Math.DivRem(time.Ticks - EPOCH.Ticks, TimeSpan.TicksPerMillisecond);
        var halves = Math.Abs(rest) * 2;
        if (halves > TimeSpan.TicksPerMillisecond || (halves == TimeSpan.TicksPerMillisecond && milliseconds % 2 != 0))
            milliseconds += Math.Sign(rest);
        return milliseconds;
    }

    /// <summary>The latest possible time for anything that no calendar holds.</summary>
    public static DateTime ToDateTime(long timestamp) => timestamp >= FirstTimestamp && timestamp < maxTimestamp
        ? EPOCH.AddTicks(timestamp * TimeSpan.TicksPerMillisecond)
        : DateTime.MaxValue;

    /// <summary>The whole seconds left, so counted that all countdowns change together: with the clock's own second.</summary>
    public static long SecondsUntil(long end, long now) => Math.Max(0, end / MILLISECONDS_IN_SECOND - now / MILLISECONDS_IN_SECOND);

    public static float MillisecondsToSeconds(long milliseconds) => milliseconds * MILLISECONDS_TO_SECONDS;

    public static long SecondsToMilliseconds(float seconds)
    {
        var product = seconds * MILLISECONDS_IN_SECOND;
        if (product >= long.MinValue && product < long.MaxValue)
            return (long)MathF.Round(product);
        PloventLog.LogError($"Returning value <b>{product}</b> is outside the range of the type <b>{nameof(Int64)}</b>. Returning <b>MaxValue : {long.MaxValue}</b> instead.");
        return long.MaxValue;
    }
}
