using System.Globalization;

namespace Marrowby.Common;

/// <summary>Small helpers that every screen shares: countdown texts, content ids, dates and fades.</summary>
public static class Utils
{
    /// <summary>The root objects that survive a change of scene.</summary>
    public static List<SceneObject> GetDontDestroyOnLoadRootObjects() => [.. GameHost.Current.Scenes.Kept.Roots];

    public static class Vfx
    {
        public const float MaxAlpha = 1;
        public const float MinAlpha = 0;
    }

    public static class AutoInstantiate
    {
        /// <summary>Makes an object from a template and gives it the template's name.</summary>
        public static bool FromPrefab(string? name, out SceneObject? made)
        {
            made = null;
            if (string.IsNullOrEmpty(name))
                return false;
            if (Template.Named(name) is not { } template)
            {
                Log.Error($"AutoInstantiate Failed. Unable to Load Prefab with name: {name}");
                return false;
            }
            made = template.Instantiate();
            made.Name = name;
            GameHost.Current.Scenes.Active.Add(made);
            return true;
        }

        public static bool FromPrefab(string? name) => FromPrefab(name, out _);

        /// <summary>Makes an object that is named after the component it carries.</summary>
        public static bool FromScript<T>(out T? component, bool dontDestroyOnLoad = true) where T : Component, new()
        {
            var scenes = GameHost.Current.Scenes;
            component = (dontDestroyOnLoad ? scenes.Kept : scenes.Active).Add(typeof(T).FullName!).Add<T>();
            // A second singleton, for one, does not survive its own creation.
            if (component.IsAlive())
                return true;
            Log.Error($"AutoInstantiate Script: {typeof(T).FullName} failed");
            component = null;
            return false;
        }

        public static bool FromScript<T>(bool dontDestroyOnLoad = true) where T : Component, new() => FromScript<T>(out _, dontDestroyOnLoad);
    }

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

    public static class Content
    {
        /// <summary>The other contents are live events.</summary>
        public static bool IsMainGameContentId(string contentId) => contentId.StartsWith("mg", StringComparison.Ordinal);

        /// <summary>The part before the last underscore; the whole id when it has none.</summary>
        public static string GetContentIdFromUniqueEventInstanceId(string uniqueContentInstanceId) =>
            uniqueContentInstanceId.LastIndexOf('_') is >= 0 and var end ? uniqueContentInstanceId[..end] : uniqueContentInstanceId;
    }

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
