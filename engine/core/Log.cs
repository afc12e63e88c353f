namespace Engine;

public enum LogLevel { Info, Warning, Error, Exception }

/// <summary>One line of the engine's console.</summary>
public readonly record struct LogEntry(LogLevel Level, string Message, Exception? Exception = null, bool IsDetail = false);

/// <summary>The engine's console: kept for the developer panel and tests, written to the log file by the desktop program.</summary>
public static class Log
{
    public static void Info(string message) => GameHost.Current.Write(new LogEntry(LogLevel.Info, message));

    /// <summary>For what happens all day long: it is left out of the log file, where it would keep the disk busy and push out what matters.</summary>
    public static void Detail(string message) => GameHost.Current.Write(new LogEntry(LogLevel.Info, message, IsDetail: true));

    public static void Warning(string message) => GameHost.Current.Write(new LogEntry(LogLevel.Warning, message));

    public static void Error(string message) => GameHost.Current.Write(new LogEntry(LogLevel.Error, message));

    public static void Exception(Exception exception) => GameHost.Current.Write(new LogEntry(LogLevel.Exception, exception.Message, exception));
}
