namespace Plovent.Logging;

/// <summary>Where the framework's reports end up.</summary>
public interface IPriorityLogger
{
    void Log(object? message);
    void LogWarning(object? message);
    void LogError(object? message);
    void LogException(Exception exception);
}

/// <summary>The door through which the framework reports its own faults instead of throwing them.</summary>
public static class PloventLog
{
    private static IPriorityLogger? _logger;

    public static IPriorityLogger logger => _logger ??= new NullLogger();

    public static void RegisterLogger(IPriorityLogger? logger) => _logger = logger;

    public static void Cleanup() => _logger = null;

    public static void Log(object? message) => logger.Log(message);

    public static void LogWarning(object? message) => logger.LogWarning(message);

    public static void LogError(object? message) => logger.LogError(message);

    public static void LogException(Exception exception) => logger.LogException(exception);
}

/// <summary>Discards everything.</summary>
public class NullLogger : IPriorityLogger
{
    public virtual void Log(object? message) { }
    public virtual void LogWarning(object? message) { }
    public virtual void LogError(object? message) { }
    public virtual void LogException(Exception exception) { }
}

/// <summary>The game's logger: only exceptions reach the engine's log.</summary>
public class ExceptionLogger : NullLogger
{
    public override void LogException(Exception exception) => Console.Error.WriteLine(exception);
}
