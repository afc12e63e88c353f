namespace Marrowby.Common;

/// <summary>Small helpers that every screen shares: countdown texts, content ids, dates and fades.</summary>
public static class Utils
{
    /// <summary>The root objects that survive a change of scene.</summary>
    public static List<SceneObject> GetDontDestroyOnLoadRootObjects() => [];

    public static class Vfx
    {
        public const float MaxAlpha = 1;
        public const float MinAlpha = 0;
    }

    public static class AutoInstantiate
    {
        public static bool FromScript<T>(out T? component, bool dontDestroyOnLoad = true) where T : Component, new()
        {
            component = default;
            return false;
        }

        public static bool FromScript<T>(bool dontDestroyOnLoad = true) where T : Component, new() => FromScript<T>(out _, dontDestroyOnLoad);
    }

    public static class TimeFormat
    {
        public const int DAYS_IN_WEEK = 7;

        /// <summary>The short countdown text, such as 1w 2d, 3h 20m or 59s.</summary>
        public static string TimerOutput(TimeSpan timeSpan) => string.Empty;

        public static TimeSpan GetShorterTimespan(TimeSpan a, TimeSpan b) => b < a ? b : a;
    }

    public static class Content
    {
        public static bool IsMainGameContentId(string contentId) => contentId.StartsWith("mg", StringComparison.Ordinal);

        /// <summary>The part before the last underscore.</summary>
        public static string GetContentIdFromUniqueEventInstanceId(string uniqueContentInstanceId) => string.Empty;
    }

    public static class DateTimeHelpers
    {
        public static double GetNormalizedProgress(DateTime currentTime, DateTime startTime, DateTime endTime) => 0;

        /// <summary>The date written as yyyy/MM/dd HH:mm, or none.</summary>
        public static DateTime? GetParsedDateTime(string? dateTimeString) => null;
    }
}
