/*
 * Stores byte arrays as files in one folder, under names that PreviewFilePath joins from a file
 * name and a postfix. Writing goes through AtomicFile, and ReadFromFile puts a leftover copy back
 * when the proper file is missing. Reads, writes and deletions take one shared lock. Failed reads
 * and writes are logged and thrown on, while failed deletions are logged and, for I/O and
 * permission errors, not thrown.
 */
using System.Globalization;
using System.Text;
using Plovent.Framework;
using Plovent.IoC;

namespace Vessick.DataManagement;

/// <summary>The save files on this device.</summary>
public class SaveFileManager : ISaveFileManager, IService
{
    public const string OLD_POSTFIX = ".old";
    public const string NEW_POSTFIX = AtomicFile.NewPostfix;
    public const string LastSavedTimeFileName = "_last_saved";
    public const string LastSavedTimeFilePostFix = ".txt";

    /// <summary>
    /// Static, so that several managers working on the same folder also wait for one another.
    /// </summary>
    private static readonly Lock fileLock = new();

    private readonly string path;
    private readonly char[] invalidFileNameChars = Path.GetInvalidFileNameChars();

    /// <summary>Creates the folder when it is missing.</summary>
    public SaveFileManager(string path)
    {
        this.path = path;
        Directory.CreateDirectory(path);
    }

    public virtual void UpdateLastSavedDateTime()
    {
        Span<byte> text = stackalloc byte[32];
        // The format fills 20 of the 32 bytes, so the result of TryFormat needs no check.
        GameTime.UtcNow.TryFormat(text, out var length, "yyyy-MM-ddTHH:mm:ssZ", CultureInfo.InvariantCulture);
        SaveToFile(LastSavedTimeFileName, LastSavedTimeFilePostFix, text[..length]);
    }

    /// <summary>
    /// Gives null when the time is missing, empty, unreadable or malformed, so callers need to
    /// handle only that one case.
    /// </summary>
    public virtual DateTime? GetLastSavedDateTime()
    {
        try
        {
            // FileNotFoundException is an IOException, so a missing file ends in the catch below
            // like a failed read.
            var bytes = ReadFromFile(LastSavedTimeFileName, LastSavedTimeFilePostFix) ?? throw new FileNotFoundException();
            if (bytes.Length == 0)
            {
                Log.Info("SaveFileManager:: Unable to read LastSaved DateTime from disk.");
                return null;
            }
            // Both styles together keep the value in UTC; without AdjustToUniversal the parsed
            // time would be converted to local time.
            if (DateTime.TryParse(Encoding.UTF8.GetString(bytes), CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var date))
                return date;
            Log.Info("SaveFileManager:: Unable to parse DateTime value read from disk.");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Info("SaveFileManager:: Encountered an error while trying to read LastSaved DateTime from disk.");
        }
        return null;
    }

    /// <summary>
    /// Looks only at the proper file. ReadFromFile can still succeed after a false here, by
    /// restoring a leftover copy.
    /// </summary>
    public virtual bool FileExists(string fileName, string postFix) => File.Exists(PreviewFilePath(fileName, postFix));

    /// <summary>
    /// Repeats the pattern of Guarded because a lambda cannot capture a span. The error must pass
    /// on: GroupedSerializer relies on it to keep a group marked for another attempt.
    /// </summary>
    public virtual void SaveToFile(string fileName, string postFix, ReadOnlySpan<byte> data)
    {
        lock (fileLock)
        {
            try
            {
                if (!Directory.Exists(path)) Log.Info("Directory not found, creating: " + path);
                AtomicFile.Write(PreviewFilePath(fileName, postFix), data);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
                throw;
            }
        }
    }

    public virtual string PreviewFilePath(string fileName, string postFix)
    {
        var joined = fileName + postFix;
        // A path separator counts as invalid too, so a name such as a/b is refused at index 1 and
        // cannot point into another folder. Callers must check for the empty result.
        var index = joined.IndexOfAny(invalidFileNameChars);
        if (index < 0) return Path.Combine(path, joined);
        Log.Error($"{joined} contains an invalid file name character at index {index}, being: {joined[index]}");
        return "";
    }

    public virtual byte[]? ReadFromFile(string fileName, string postFix)
    {
        var file = PreviewFilePath(fileName, postFix);
        return file.Length == 0 ? null : Guarded(() =>
        {
            if (!File.Exists(file))
            {
                // Reached only when the proper file is missing. The new copy is preferred to the
                // old one, and the move makes it the proper file, so later reads find it directly.
                // With neither copy the result is null.
                var copy = File.Exists(file + NEW_POSTFIX) ? file + NEW_POSTFIX : file + OLD_POSTFIX;
                if (!File.Exists(copy)) return null;
                File.Move(copy, file);
            }
            return File.ReadAllBytes(file);
        });
    }

    /// <summary>Does nothing: every operation names its postfix.</summary>
    public virtual void SetSaveFilePostFix(string postFix) { }

    public virtual void Delete(string fileName, string postFix)
    {
        var file = PreviewFilePath(fileName, postFix);
        if (file.Length == 0) return;
        // The leftover copies must go as well, or the next ReadFromFile would bring the deleted
        // file back. A failure on one does not keep the others from being tried.
        DeleteOne(file);
        DeleteOne(file + OLD_POSTFIX);
        DeleteOne(file + NEW_POSTFIX);
    }

    public virtual void DeleteAll()
    {
        lock (fileLock)
        {
            try
            {
                // Removes the folder itself with everything in it, subfolders included. An error
                // may leave part of it behind.
                if (Directory.Exists(path)) Directory.Delete(path, recursive: true);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.Error(exception.Message);
            }
        }
    }

    /// <summary>
    /// Takes full paths, not names within the folder, and holds the whole content in memory. The
    /// returned true only satisfies Guarded, which needs a result.
    /// </summary>
    public virtual void CopyFileValue(string sourcePath, string targetPath) => Guarded(() =>
    {
        AtomicFile.Write(targetPath, File.ReadAllBytes(sourcePath));
        return true;
    });

    public virtual bool DeleteFilesByPaths(IEnumerable<string> paths)
    {
        lock (fileLock)
        {
            try
            {
                // Stops at the first file that fails, so false can mean that some are already
                // gone. A file that does not exist is no error.
                foreach (var file in paths) File.Delete(file);
                return true;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.Exception(exception);
                return false;
            }
        }
    }

    /// <summary>
    /// Lists full paths from the top folder only, in the form DeleteFilesByPaths takes; a missing
    /// folder gives an empty list.
    /// </summary>
    public virtual List<string> GetFilePathsWithPostFix(string postFix)
        => Directory.Exists(path) ? [.. Directory.EnumerateFiles(path, "*" + postFix)] : [];

    public virtual void ReplaceWithBackupThenDelete(string sourcePath, string targetPath, string backupPath) => Guarded(() =>
    {
        // The target must exist, since File.Replace moves it to the backup path before the source
        // takes its place. The backup is deleted only after that has succeeded.
        File.Replace(sourcePath, targetPath, backupPath);
        File.Delete(backupPath);
        return true;
    });

    /// <summary>
    /// There is nothing to wait for, so the callback runs before this returns.
    /// </summary>
    public virtual void Initialize(Action<IService>? callback = null) => callback?.Invoke(this);

    public virtual void Cleanup() { }

    public virtual void Inject(IResolver resolver) { }

    private static void DeleteOne(string file)
    {
        lock (fileLock)
        {
            try
            {
                // File.Delete accepts a missing file silently, so Delete can pass leftover names
                // without checking them.
                File.Delete(file);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.Error(exception.Message);
            }
        }
    }

    /// <summary>Does file work under the lock; an error is logged and passed on.</summary>
    private static T Guarded<T>(Func<T> work)
    {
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
}
