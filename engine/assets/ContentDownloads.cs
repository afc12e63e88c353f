using System.Security.Cryptography;

namespace Engine;

/// <summary>Where content comes from that is not part of the program. Throws when it cannot be reached.</summary>
public interface IContentSource
{
    Task<Stream> Open(string file, CancellationToken cancel);
}

/// <summary>A folder that stands for the server.</summary>
public sealed class FolderSource(string folder) : IContentSource
{
    public Task<Stream> Open(string file, CancellationToken cancel) =>
        Task.FromResult<Stream>(new FileStream(Path.Combine(folder, file), FileMode.Open, FileAccess.Read, FileShare.Read, 1 << 16, FileOptions.Asynchronous));
}

/// <summary>What was downloaded cannot be kept: the disk is full, or it refuses for another reason.</summary>
public sealed class DownloadNotKeptException(Exception refusal) : IOException(refusal.Message, refusal);

/// <summary>
/// Content that does not come with the program: a catalogue says what there is, and the bundles that are missing are fetched,
/// verified and kept in the player's folder.
/// </summary>
public sealed class ContentDownloads
{
    /// <summary>The name of the folder, in the content that was built and at the player's.</summary>
    public const string FolderName = "downloads";

    /// <summary>Waits end with a frame: shorter ones would only slow the download down.</summary>
    private const double ShortestPause = 0.02;

    private readonly GameHost _host;
    private byte[]? _update;

    internal ContentDownloads(GameHost host, IContentSource source)
    {
        _host = host;
        Source = source;
        if (host.HasDataFolder)
            OpenStore();
    }

    public IContentSource Source { get; set; }

    /// <summary>How fast content may come at most: a folder that stands for a server is faster than any line. 0 sets no limit.</summary>
    public double BytesPerSecond { get; set; }

    /// <summary>Bytes of the known catalogue's bundles that are not there yet.</summary>
    public long MissingBytes => Missing.Sum(bundle => bundle.Size);

    internal ContentStore? Store { get; private set; }

    /// <summary>Told on the main thread when there is other content than before.</summary>
    internal event Action? Changed;

    private string Folder => Path.Combine(_host.DataFolder, FolderName);

    private string CataloguePath => Path.Combine(Folder, Catalogue.FileName);

    private IEnumerable<BundleEntry> Missing => Store?.Catalogue.Bundles.Where(bundle => !Store.IsComplete(bundle)) ?? [];

    /// <summary>Asks the source whether its catalogue is another than the known one. What was damaged here since it came counts as missing again.</summary>
    public Task<bool> FindUpdate(CancellationToken cancel = default) => _host.InBackground(() => CompareCatalogues(cancel));

    /// <summary>Takes over the catalogue that <see cref="FindUpdate"/> found. The bundles that it no longer lists go when all others are there.</summary>
    public void Update()
    {
        if (_update is null)
            return;
        Keep(() => AtomicFile.Write(CataloguePath, _update));
        _update = null;
        TakeIn();
    }

    /// <summary>Fetches what is missing. What arrived whole is kept, whatever happens to the rest.</summary>
    public ContentDownload Start(CancellationToken cancel = default)
    {
        var download = new ContentDownload(MissingBytes);
        Run(download, cancel).Forget();
        return download;
    }

    /// <summary>All three steps, for a tool that has nobody to ask.</summary>
    public async Task FetchAll()
    {
        if (await FindUpdate())
            Update();
        await Start().Ended;
    }

    /// <summary>What another program holds may be whole, and its pictures can wait: it is checked at the next start.</summary>
    private static void RemoveDamaged(ContentStore store)
    {
        foreach (var bundle in store.Catalogue.Bundles.Where(store.IsComplete))
        {
            try
            {
                if (!store.IsWhole(bundle))
                    File.Delete(store.PathOf(bundle));
            }
            catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
            {
                Log.Warning($"{bundle.File} cannot be checked: {refusal.Message}");
            }
        }
    }

    /// <summary>What another program holds stays until the next start.</summary>
    private static void Remove(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            Log.Warning($"{Path.GetFileName(path)} cannot be deleted: {refusal.Message}");
        }
    }

    private static void Keep(Action write)
    {
        try
        {
            write();
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            throw new DownloadNotKeptException(refusal);
        }
    }

    private async Task<bool> CompareCatalogues(CancellationToken cancel)
    {
        if (Store is { } store)
        {
            RemoveDamaged(store);
            RemoveUnlisted(store);
        }
        using var remote = new MemoryStream();
        await using (var stream = await Source.Open(Catalogue.FileName, cancel))
            await stream.CopyToAsync(remote, cancel);
        var known = Store is null ? null : await File.ReadAllBytesAsync(CataloguePath, cancel);
        _update = null;
        if (known is not null && known.AsSpan().SequenceEqual(remote.ToArray()))
            return false;
        Try(remote.ToArray());
        _update = remote.ToArray();
        return true;
    }

    /// <summary>A server in trouble may answer anything; what is kept must open at every later start.</summary>
    private void Try(byte[] catalogue)
    {
        try
        {
            if (new ContentStore(Folder, Catalogue.Parse(catalogue)).Catalogue.Bundles.Count > 0)
                return;
        }
        catch (Exception damage) when (damage is not InvalidDataException)
        {
            throw new InvalidDataException("The catalogue is damaged.", damage);
        }
        throw new InvalidDataException("The catalogue lists nothing.");
    }

    private async Task Run(ContentDownload download, CancellationToken cancel)
    {
        try
        {
            try
            {
                foreach (var bundle in Missing.ToList())
                    await _host.InBackground(() => Fetch(bundle, download, cancel));
            }
            finally
            {
                TakeIn();
            }
        }
        catch (Exception failure)
        {
            download.Failure = failure;
        }
        finally
        {
            download.End();
        }
    }

    private async Task<string> Fetch(BundleEntry bundle, ContentDownload download, CancellationToken cancel)
    {
        var path = Store!.PathOf(bundle);
        var start = _host.Clock.RealSeconds - (BytesPerSecond > 0 ? download.DownloadedBytes / BytesPerSecond : 0);
        var part = path + AtomicFile.NewPostfix;
        try
        {
            using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
            await using (var from = await Source.Open(bundle.File, cancel))
            {
                FileStream to = null!;
                AtomicFile.RemoveLink(part);
                // A disk without enough room says so now.
                Keep(() => to = new FileStream(part, new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, PreallocationSize = bundle.Size, BufferSize = 0 }));
                using (to)
                {
                    var buffer = new byte[1 << 16];
                    for (int read; (read = await from.ReadAsync(buffer, cancel)) > 0;)
                    {
                        hash.AppendData(buffer, 0, read);
                        Keep(() => to.Write(buffer, 0, read));
                        download.Add(read);
                        var ahead = BytesPerSecond > 0 ? start + download.DownloadedBytes / BytesPerSecond - _host.Clock.RealSeconds : 0;
                        if (ahead > ShortestPause)
                            await _host.Delay(ahead, cancel);
                    }
                }
            }
            if (Convert.ToHexStringLower(hash.GetHashAndReset()) != bundle.Hash)
                throw new InvalidDataException($"The download {bundle.File} arrived damaged.");
            // A virus scanner looks at what has just been written.
            Keep(() => FileTroubles.Patiently(() =>
            {
                File.Move(part, path, overwrite: true);
                return path;
            }));
            return path;
        }
        finally
        {
            // Half a download would only keep a full disk full.
            Remove(part);
        }
    }

    /// <summary>Opens what there is now, and lets go of what is no longer needed.</summary>
    private void TakeIn()
    {
        OpenStore();
        if (Store is { } store)
            RemoveUnlisted(store);
        Changed?.Invoke();
    }

    /// <summary>The former bundles stay until all that take their place are there.</summary>
    private void RemoveUnlisted(ContentStore store)
    {
        if (!store.Catalogue.Bundles.TrueForAll(store.IsComplete))
            return;
        var listed = store.Catalogue.Bundles.Select(bundle => bundle.File).ToHashSet();
        foreach (var path in Directory.EnumerateFiles(Folder, "*.bundle*").Where(path => !listed.Contains(Path.GetFileName(path))))
            Remove(path);
    }

    /// <summary>A catalogue that does not open, for whatever reason, is as good as none: the next one takes its place.</summary>
    private void OpenStore()
    {
        Store = null;
        try
        {
            if (File.Exists(CataloguePath))
                Store = new ContentStore(Folder);
        }
        catch (Exception damage)
        {
            Log.Exception(damage);
        }
    }
}

/// <summary>A download under way.</summary>
public sealed class ContentDownload
{
    private readonly TaskCompletionSource _ended = new();
    private long _downloaded;

    internal ContentDownload(long total) => TotalBytes = total;

    public long TotalBytes { get; }

    public long DownloadedBytes => Volatile.Read(ref _downloaded);

    /// <summary>Ends with the download, whether it failed or not.</summary>
    public Task Ended => _ended.Task;

    public bool IsDone => _ended.Task.IsCompleted;

    /// <summary>Why it ended before everything was there.</summary>
    public Exception? Failure { get; internal set; }

    internal void Add(int bytes) => Interlocked.Add(ref _downloaded, bytes);

    internal void End() => _ended.SetResult();
}
