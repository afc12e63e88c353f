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

        public static TimeSpan GetShorterTimespan(TimeSpan a, TimeSpan b) => b < a ? b : a;
    }
}
