using System.Text;

namespace Vessick.DataManagement;

/// <summary>A file as it is to be saved.</summary>
public readonly record struct SaveFile(string Path, byte[] Content, bool ThroughToDisk = false);

/// <summary>
/// Replaces several files as one. A purchase takes from one file and adds to another: a kill or a full disk between the two
/// would keep the price and lose the unit. So a list names the files, all are prepared beside the old ones, and the moment
/// the list gets its own name decides whether they count.
/// </summary>
internal sealed class SaveBatch(string folder)
{
    /// <summary>A link may lead anywhere, and round in circles.</summary>
    private static readonly EnumerationOptions InsideOnly = new() { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };

    private readonly string _list = Path.Combine(folder, "_saving.txt");

    public void Write(IReadOnlyList<SaveFile> files)
    {
        Recover();
        var paths = files.Select(static file => file.Path).ToList();
        try
        {
            AtomicFile.Prepare(_list, Encoding.UTF8.GetBytes(string.Join('\n', paths.Select(path => Path.GetRelativePath(folder, path)))));
            foreach (var file in files)
                AtomicFile.Prepare(file.Path, file.Content, file.ThroughToDisk);
            AtomicFile.Commit(_list);
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            TakeBack(paths);
            throw;
        }
        Complete(paths);
    }

    /// <summary>Deals with the write that was cut short, if there is one.</summary>
    public void Recover()
    {
        if (File.Exists(_list))
            Complete(PathsIn(_list));
        else if (File.Exists(_list + AtomicFile.NewPostfix))
            TakeBack(PathsIn(_list + AtomicFile.NewPostfix));
    }

    /// <summary>The files of a write that counts and cannot be completed yet: another program holds one. Their content stands beside them.</summary>
    public List<string> Unfinished() => File.Exists(_list) ? PathsIn(_list) : [];

    /// <summary>For whoever replaces everything: what cannot be completed must not stand in the way for good.</summary>
    public void GiveUp()
    {
        try
        {
            Recover();
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            File.Delete(_list);
        }
    }

    private void Complete(IEnumerable<string> paths)
    {
        foreach (var path in paths)
            if (File.Exists(path + AtomicFile.NewPostfix))
                AtomicFile.Commit(path);
        File.Delete(_list);
    }

    private void TakeBack(IEnumerable<string> paths)
    {
        foreach (var path in paths.Append(_list))
            if (File.Exists(path + AtomicFile.NewPostfix))
                File.Delete(path + AtomicFile.NewPostfix);
    }

    /// <summary>Without the list nobody knows which files belong together.</summary>
    private static string[] ReadList(string list)
    {
        try
        {
            return FileTroubles.Patiently(() => File.ReadAllLines(list));
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            throw new LockedSaveException(refusal);
        }
    }

    /// <summary>Only what lies prepared in the folder can be meant, whatever else a list may say.</summary>
    private List<string> PathsIn(string list)
    {
        var prepared = Directory.EnumerateFiles(folder, "*" + AtomicFile.NewPostfix, InsideOnly).ToHashSet(StringComparer.Ordinal);
        return [.. ReadList(list).Select(name => Path.Combine(folder, name)).Where(path => prepared.Contains(path + AtomicFile.NewPostfix))];
    }
}
