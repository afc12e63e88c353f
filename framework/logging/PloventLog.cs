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
    private static readonly HostLocal<IPriorityLogger?> _logger = new();
    private static readonly IPriorityLogger Nobody = new NullLogger();

    /// <summary>Silent until someone registers a logger, and wherever no host runs.</summary>
    public static IPriorityLogger logger => GameHost.HasCurrent ? _logger.Value ??= new NullLogger() : Nobody;

    public static void RegisterLogger(IPriorityLogger? logger) => _logger.Value = logger;

    public static void Cleanup() => _logger.Value = null;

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
    public override void LogException(Exception exception) => Engine.Log.Exception(exception);
}
