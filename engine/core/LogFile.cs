using System.Globalization;

namespace Engine;

/// <summary>Writes the console of a host to a file, so that a player can send it along. What was written before stays beside it.</summary>
public sealed class LogFile : IDisposable
{
    private const long MaxLength = 5_000_000;

    private readonly Lock _writing = new();
    private readonly string _path;
    private StreamWriter _writer;
    private IClockSource? _clock;

    public LogFile(string path)
    {
        _path = path;
        _writer = Begin();
    }

    /// <summary>Writes what this host logs from now on, to the end of its disposal.</summary>
    public void Attach(GameHost host)
    {
        _clock = host.Clock;
        host.Logged += Write;
    }

    public void Dispose()
    {
        lock (_writing)
            _writer.Dispose();
    }

    private StreamWriter Begin()
    {
        if (File.Exists(_path))
            File.Move(_path, Path.ChangeExtension(_path, ".old.txt"), overwrite: true);
        return new StreamWriter(new FileStream(_path, FileMode.Create, FileAccess.Write, FileShare.Read)) { AutoFlush = true };
    }

    private void Write(LogEntry entry)
    {
        lock (_writing)
        {
            // A game that runs for weeks must not fill the disk, and its last lines matter most.
            if (_writer.BaseStream.Length > MaxLength)
            {
                _writer.Dispose();
                _writer = Begin();
            }
            var time = _clock!.UtcNow.ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture);
            _writer.WriteLine($"{time} {entry.Level}: {entry.Exception?.ToString() ?? entry.Message}");
        }
    }
}
