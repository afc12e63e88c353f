using System.Globalization;

namespace Marrowby.Common;

public static partial class Utils
{
    /// <summary>Reads dates, and tells how far a span of time has run.</summary>
    public static class DateTimeHelpers
    {
        private const string DateForm = "yyyy/MM/dd HH:mm";

        /// <summary>How much of the way from start to end is behind, 0 to 1.</summary>
        public static double GetNormalizedProgress(DateTime currentTime, DateTime startTime, DateTime endTime)
        {
            if (startTime > endTime)
                throw new ArgumentException($"startTime: ({startTime}) cannot be greater than endTime: {endTime}");
            if (currentTime >= endTime)
                return 1;
            return currentTime <= startTime ? 0 : (currentTime - startTime).TotalSeconds / (endTime - startTime).TotalSeconds;
        }

        /// <summary>The date written as yyyy/MM/dd HH:mm, or none.</summary>
        public static DateTime? GetParsedDateTime(string? dateTimeString)
        {
            if (string.IsNullOrWhiteSpace(dateTimeString))
                return null;
            if (DateTime.TryParseExact(dateTimeString, DateForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date))
                return date;
            Log.Error($"Error parsing dateTime string {dateTimeString}. Check formatting matches: {DateForm}");
            return null;
        }
    }
}
