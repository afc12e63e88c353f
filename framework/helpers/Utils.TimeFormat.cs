using System.Globalization;

namespace Marrowby.Common;

public static partial class Utils
{
    /// <summary>Writes countdowns.</summary>
    public static class TimeFormat
    {
        public const int DAYS_IN_WEEK = 7;

        /// <summary>The short countdown text, such as 1w 2d, 3h 20m or 59s.</summary>
        public static string TimerOutput(TimeSpan timeSpan) => timeSpan switch
        {
            { Days: > DAYS_IN_WEEK and var days } => string.Create(CultureInfo.InvariantCulture, $"{days / DAYS_IN_WEEK}w {days % DAYS_IN_WEEK}d"),
            { Days: >= 1 } => string.Create(CultureInfo.InvariantCulture, $"{timeSpan.Days}d {timeSpan.Hours}h"),
            { Hours: >= 1 } => string.Create(CultureInfo.InvariantCulture, $"{timeSpan.Hours}h {timeSpan.Minutes}m"),
            { Minutes: >= 1 } => string.Create(CultureInfo.InvariantCulture, $"{timeSpan.Minutes}m {timeSpan.Seconds}s"),
            _ => string.Create(CultureInfo.InvariantCulture, $"{timeSpan.Seconds}s"),
        };

        /// <summary>Without what the text leaves out, and never below zero: the text changes only when this does.</summary>
        public static TimeSpan AsShown(TimeSpan timeSpan)
        {
            var ticks = Math.Max(0, timeSpan.Ticks);
            var unit = ticks >= TimeSpan.TicksPerDay ? TimeSpan.TicksPerHour : ticks >= TimeSpan.TicksPerHour ? TimeSpan.TicksPerMinute : TimeSpan.TicksPerSecond;
            return TimeSpan.FromTicks(ticks - ticks % unit);
        }

        /// <summary>How long a room's round takes: a decimal where it matters, and never nothing.</summary>
        public static string Round(long milliseconds)
        {
            var seconds = milliseconds / 1000.0;
            return seconds < 10 ? $"{Math.Max(0.1, seconds):0.#}s" : $"{Math.Floor(seconds)}s";
        }

        public static TimeSpan GetShorterTimespan(TimeSpan a, TimeSpan b) => b < a ? b : a;
    }
}
