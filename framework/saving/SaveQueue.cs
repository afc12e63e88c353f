using System.Collections.Concurrent;

namespace Vessick.DataManagement;

/// <summary>
/// Writes the files of one folder while the game goes on, in the order in which they were given: a disk may take longer for
/// one of them than a frame lasts.
/// </summary>
internal sealed class SaveQueue
{
    private static readonly ConcurrentDictionary<string, SaveQueue> Queues = new(StringComparer.Ordinal);

    private readonly Lock _lock = new();
    private readonly SaveBatch _batch;
    private Task _last = Task.CompletedTask;

    private SaveQueue(string folder) => _batch = new SaveBatch(folder);

    /// <summary>The folder's one queue, whoever asks for it.</summary>
    public static SaveQueue Of(string folder) => Queues.GetOrAdd(Path.GetFullPath(folder), static path => new SaveQueue(path));

    /// <summary>Writes all of the files or none.</summary>
    public Task Write(IReadOnlyList<SaveFile> files)
    {
        lock (_lock)
            return _last = _last.ContinueWith(_ => _batch.Write(files), TaskScheduler.Default);
    }

    /// <summary>Waits until everything is written that was given so far.</summary>
    public void Finish()
    {
        lock (_lock)
            Task.WaitAny(_last);
    }

    /// <summary>Completes or takes back the write in the middle of which the game was killed. Fails while another program holds one of its files.</summary>
    public void Recover() => AfterWriting(static batch => batch.Recover());

    /// <summary>The same, but for what cannot be completed: that is forgotten.</summary>
    public void GiveUp() => AfterWriting(static batch => batch.GiveUp());

    /// <summary>The files whose saved content still stands beside them, and where.</summary>
    public Dictionary<string, string> Unfinished()
    {
        Dictionary<string, string> files = [];
        AfterWriting(batch => files = batch.Unfinished());
        return files;
    }

    /// <summary>Where a file's saved content stands.</summary>
    public string PlaceOf(string path) => Unfinished().GetValueOrDefault(Path.GetFullPath(path), path);

    private void AfterWriting(Action<SaveBatch> work)
    {
        lock (_lock)
        {
            Task.WaitAny(_last);
            work(_batch);
        }
    }
}
