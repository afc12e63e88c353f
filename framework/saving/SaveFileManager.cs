using System.Globalization;
using System.Text;

namespace Vessick.DataManagement;

/// <summary>The save files on this device.</summary>
public class SaveFileManager : ISaveFileManager, IService
{
    public const string OLD_POSTFIX = ".old";
    public const string NEW_POSTFIX = AtomicFile.NewPostfix;
    public const string LastSavedTimeFileName = "_last_saved";
    public const string LastSavedTimeFilePostFix = ".txt";

    private static readonly Lock fileLock = new();

    private readonly string path;
    private readonly char[] invalidFileNameChars = Path.GetInvalidFileNameChars();
    private readonly SaveQueue _queue;

    /// <summary>Creates the folder when it is missing, and clears up after a kill. A disk that refuses both can still be read.</summary>
    public SaveFileManager(string path)
    {
        this.path = path;
        _queue = SaveQueue.Of(path);
        Attempt(() =>
        {
            Directory.CreateDirectory(path);
            _queue.Recover();
        });
    }

    /// <summary>The postfix last set or used. It decides nothing: every operation names its own.</summary>
    public string saveFilePostFix { get; private set; } = "";

    public virtual void UpdateLastSavedDateTime() => SaveToFile(LastSavedTimeFileName, LastSavedTimeFilePostFix, TextOfNow());

    public virtual DateTime? GetLastSavedDateTime()
    {
        try
        {
            var bytes = ReadFromFile(LastSavedTimeFileName, LastSavedTimeFilePostFix) ?? throw new FileNotFoundException();
            if (bytes.Length == 0)
                Log.Info("SaveFileManager:: Unable to read LastSaved DateTime from disk.");
            else if (DateTime.TryParse(Encoding.UTF8.GetString(bytes), CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var date))
                return date;
            else
                Log.Info("SaveFileManager:: Unable to parse DateTime value read from disk.");
        }
        catch (Exception exception) when (FileTroubles.IsRefusal(exception))
        {
            Log.Info("SaveFileManager:: Encountered an error while trying to read LastSaved DateTime from disk.");
        }
        return null;
    }

    public virtual bool FileExists(string fileName, string postFix) => File.Exists(_queue.PlaceOf(PreviewFilePath(fileName, postFix)));

    public virtual void SaveToFile(string fileName, string postFix, ReadOnlySpan<byte> data)
    {
        lock (fileLock)
        {
            try
            {
                _queue.Recover();
                if (!Directory.Exists(path))
                    Log.Info("Directory not found, creating: " + path);
                AtomicFile.Write(PreviewFilePath(fileName, postFix), data);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
                throw;
            }
        }
    }

    public virtual Task SaveInBackground(IReadOnlyList<SaveFile> files) =>
        _queue.Write([.. files, new SaveFile(PreviewFilePath(LastSavedTimeFileName, LastSavedTimeFilePostFix), TextOfNow())]);

    public virtual string PreviewFilePath(string fileName, string postFix)
    {
        saveFilePostFix = postFix;
        var joined = fileName + postFix;
        var index = joined.IndexOfAny(invalidFileNameChars);
        if (index < 0)
            return Path.Combine(path, joined);
        Log.Error($"{joined} contains an invalid file name character at index {index}, being: {joined[index]}");
        return "";
    }

    public virtual byte[]? ReadFromFile(string fileName, string postFix)
    {
        var file = PreviewFilePath(fileName, postFix);
        return file.Length == 0 ? null : Guarded(() =>
        {
            var place = _queue.PlaceOf(file);
            if (!File.Exists(place))
            {
                var copy = File.Exists(file + NEW_POSTFIX) ? file + NEW_POSTFIX : file + OLD_POSTFIX;
                if (!File.Exists(copy))
                    return null;
                File.Move(copy, file);
            }
            return File.ReadAllBytes(place);
        });
    }

    public virtual void SetSaveFilePostFix(string postFix) => saveFilePostFix = postFix;

    public virtual void Delete(string fileName, string postFix)
    {
        var file = PreviewFilePath(fileName, postFix);
        if (file.Length == 0 || !Attempt(_queue.Recover))
            return;
        Attempt(() => File.Delete(file));
        Attempt(() => File.Delete(file + OLD_POSTFIX));
        Attempt(() => File.Delete(file + NEW_POSTFIX));
    }

    public virtual void DeleteAll() => Attempt(() =>
    {
        _queue.GiveUp();
        if (Directory.Exists(path))
            Directory.Delete(path, recursive: true);
    });

    public virtual void CopyFileValue(string sourcePath, string targetPath) => Guarded(() =>
    {
        _queue.Recover();
        AtomicFile.Write(targetPath, File.ReadAllBytes(sourcePath));
        return true;
    });

    public virtual bool DeleteFilesByPaths(IEnumerable<string> paths) => Attempt(() =>
    {
        _queue.Recover();
        foreach (var file in paths)
            File.Delete(file);
    });

    public virtual List<string> GetFilePathsWithPostFix(string postFix)
    {
        var beside = _queue.Unfinished().Keys.Select(file => Path.GetRelativePath(path, file))
            .Where(name => name == Path.GetFileName(name) && name.EndsWith(postFix, StringComparison.Ordinal));
        return Directory.Exists(path) ? [.. Directory.EnumerateFiles(path, "*" + postFix).Union(beside.Select(name => Path.Combine(path, name)))] : [];
    }

    public virtual void ReplaceWithBackupThenDelete(string sourcePath, string targetPath, string backupPath) => Guarded(() =>
    {
        _queue.Recover();
        File.Replace(sourcePath, targetPath, backupPath);
        File.Delete(backupPath);
        return true;
    });

    public virtual void Initialize(Action<IService>? callback = null) => callback?.Invoke(this);

    public virtual void Cleanup() { }

    public virtual void Inject(IResolver resolver) { }

    private static byte[] TextOfNow() => Encoding.UTF8.GetBytes(GameTime.UtcNow.ToString("yyyy-MM-ddTHH:mm:ssZ", CultureInfo.InvariantCulture));

    /// <summary>Does file work under the lock; an error is logged and passed on.</summary>
    private T Guarded<T>(Func<T> work)
    {
        _queue.Finish();
        lock (fileLock)
        {
            try
            {
                return work();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
                throw;
            }
        }
    }

    /// <summary>Does file work under the lock whose failure is logged and answered with false.</summary>
    private bool Attempt(Action work)
    {
        _queue.Finish();
        lock (fileLock)
        {
            try
            {
                work();
                return true;
            }
            catch (Exception exception) when (FileTroubles.IsRefusal(exception))
            {
                Log.Exception(exception);
                return false;
            }
        }
    }
}
