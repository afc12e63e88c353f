using System.Globalization;

namespace Engine;

/// <summary>Writes the console of a host to a file, so that a player can send it along. The last session's log stays beside it.</summary>
public sealed class LogFile : IDisposable
{
    private const long MaxLength = 5_000_000;

    private readonly StreamWriter _writer;
    private IClockSource? _clock;

    public LogFile(string path)
    {
        if (File.Exists(path))
            File.Move(path, Path.ChangeExtension(path, ".old.txt"), overwrite: true);
        _writer = new StreamWriter(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read)) { AutoFlush = true };
    }

    /// <summary>Writes what this host logs from now on, to the end of its disposal.</summary>
    public void Attach(GameHost host)
    {
        _clock = host.Clock;
        host.Logged += Write;
    }

    public void Dispose()
    {
        lock (_writer)
            _writer.Dispose();
    }

    private void Write(LogEntry entry)
    {
        lock (_writer)
        {
            // A fault that repeats all night must not fill the disk.
            if (_writer.BaseStream.Length > MaxLength)
                return;
            var time = _clock!.UtcNow.ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture);
            _writer.WriteLine($"{time} {entry.Level}: {entry.Exception?.ToString() ?? entry.Message}");
        }
    }
}
