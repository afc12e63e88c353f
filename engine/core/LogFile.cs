using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>
/// Writes the console of a host to a file, so that a player can send it along. What was written before stays beside it.
/// On a disk that takes nothing the lines go to the program's error output.
/// </summary>
public sealed class LogFile : IDisposable
{
    private const long MaxLength = 5_000_000;

    private readonly Lock _writing = new();
    private readonly string _path;
    private FileStream? _file;

    public LogFile(string path)
    {
        _path = path;
        Write("");
    }

    /// <summary>Writes what this host logs from now on, to the end of its disposal.</summary>
    public void Attach(GameHost host) => host.Logged += entry => Write(entry, host.Clock);

    public void Write(LogEntry entry, IClockSource clock)
    {
        if (entry.IsDetail)
            return;
        var time = clock.UtcNow.ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture);
        Write($"{time} {entry.Level}: {entry.Exception?.ToString() ?? entry.Message}{Environment.NewLine}");
    }

    public void Dispose()
    {
        lock (_writing)
            _file?.Dispose();
    }

    private FileStream Begin()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_path)!);
        if (File.Exists(_path))
            File.Move(_path, Path.ChangeExtension(_path, ".old.txt"), overwrite: true);
        AtomicFile.RemoveLink(_path);
        return new FileStream(_path, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0);
    }

    private void Write(string text)
    {
        lock (_writing)
        {
            try
            {
                // A game that runs for weeks must not fill the disk, and its last lines matter most.
                if (_file?.Position > MaxLength)
                {
                    _file.Dispose();
                    _file = null;
                }
                (_file ??= Begin()).Write(Encoding.UTF8.GetBytes(text));
            }
            catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
            {
                Console.Error.Write(text);
            }
        }
    }
}
