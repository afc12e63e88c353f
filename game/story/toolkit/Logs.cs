namespace StorySequence;

public enum LogSeverity { Log, Warning, Error, Exception }

public interface ILogCategory;

/// <summary>Says what a line of the log is about. The engine's console has no colours or filters to show that with.</summary>
public record LogCategory(string Id, string Tag, string DarkThemeColour, string LightThemeColour) : ILogCategory;

public static class StorySequenceLogging
{
    public static readonly ILogCategory Default = new LogCategory("StorySequences", "STORY", "#00AECC", "#00AECC");
    public static readonly ILogCategory CSV = new LogCategory("StorySequenceCSV", "STORY-CSV", "#00AECC", "#00AECC");
}

/// <summary>The toolkit's way to the engine's console.</summary>
public static class Logs
{
    public static void Log(LogSeverity severity, string message, ILogCategory? category = null)
    {
        if (severity == LogSeverity.Warning)
            Engine.Log.Warning(message);
        else if (severity == LogSeverity.Error)
            Engine.Log.Error(message);
        else if (severity == LogSeverity.Exception)
            Engine.Log.Exception(new InvalidOperationException(message));
        else
            Engine.Log.Info(message);
    }
}
