using System.Collections.Concurrent;

namespace Vessick.DataManagement;

/// <summary>A file as it is to be saved.</summary>
public readonly record struct SaveFile(string Path, byte[] Content, bool ThroughToDisk = false);

/// <summary>
/// Writes the files of one folder while the game goes on, in the order in which they were given: a disk may take longer for
/// one of them than a frame lasts.
/// </summary>
internal sealed class SaveQueue
{
    private static readonly ConcurrentDictionary<string, SaveQueue> Queues = new(StringComparer.Ordinal);

    private readonly Lock _lock = new();
    private Task _last = Task.CompletedTask;

    private SaveQueue() { }

    /// <summary>The folder's one queue, whoever asks for it.</summary>
    public static SaveQueue Of(string folder) => Queues.GetOrAdd(Path.GetFullPath(folder), _ => new SaveQueue());

    /// <summary>One that cannot be written keeps no other from being written, except for the last: it tells that all went well.</summary>
    public Task Write(IReadOnlyList<SaveFile> files, SaveFile last)
    {
        lock (_lock)
            return _last = _last.ContinueWith(_ => WriteNow(files, last), TaskScheduler.Default);
    }

    /// <summary>Waits until everything is written that was given so far.</summary>
    public void Finish()
    {
        lock (_lock)
            Task.WaitAny(_last);
    }

    private static void WriteNow(IReadOnlyList<SaveFile> files, SaveFile last)
    {
        var failures = new List<Exception>();
        foreach (var file in files)
        {
            try
            {
                Write(file);
            }
            catch (Exception exception)
            {
                failures.Add(exception);
            }
        }
        if (failures.Count > 0)
            throw new AggregateException(failures);
        Write(last);
    }

    private static void Write(SaveFile file) => AtomicFile.Write(file.Path, file.Content, file.ThroughToDisk);
}
