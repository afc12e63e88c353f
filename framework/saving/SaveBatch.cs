using System.Runtime.ExceptionServices;
using System.Text;

namespace Vessick.DataManagement;

/// <summary>A file as it is to be saved.</summary>
public readonly record struct SaveFile(string Path, byte[] Content, bool ThroughToDisk = false);

/// <summary>
/// Replaces several files as one. A purchase takes from one file and adds to another: a kill or a full disk between the two
/// would keep the price and lose the unit. So a list names the files, all are prepared beside the old ones, and the moment
/// the list gets its own name decides whether they count. A file that another program holds is replaced once it is let go. Until
/// then the list stays, and the next write replaces it by one that also names what still waits.
/// </summary>
internal sealed class SaveBatch(string folder)
{
    /// <summary>In the list, the end of a name whose file is prepared in a second place: the list of before needed the first.</summary>
    private const string Second = ".2";

    /// <summary>A link may lead anywhere, and round in circles.</summary>
    private static readonly EnumerationOptions InsideOnly = new() { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };

    private readonly string _list = Path.Combine(folder, "_saving.txt");

    /// <summary>When this returns, the files count, also those that cannot be replaced yet.</summary>
    public void Write(IReadOnlyList<SaveFile> files)
    {
        Attempt(Recover);
        var before = NamesIn(_list);
        var targets = files.Select(static file => Path.GetFullPath(file.Path)).ToList();
        var names = targets.ConvertAll(target => before.Contains(target) ? target + Second : target);
        var all = Prepared(before).Where(name => !targets.Contains(TargetOf(name))).Concat(names).ToList();
        try
        {
            AtomicFile.Prepare(_list, Encoding.UTF8.GetBytes(string.Join('\n', all.Select(name => Path.GetRelativePath(folder, name)))));
            foreach (var (name, file) in names.Zip(files))
                AtomicFile.Prepare(name, file.Content, file.ThroughToDisk);
            AtomicFile.Commit(_list);
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            TakeBack(names);
            throw;
        }
        Attempt(() => Complete(all));
    }

    /// <summary>Deals with the write that was cut short, if there is one. Fails while another program holds one of its files.</summary>
    public void Recover()
    {
        if (File.Exists(_list + AtomicFile.NewPostfix))
            TakeBack(Prepared(NamesIn(_list + AtomicFile.NewPostfix).Except(NamesIn(_list))));
        if (File.Exists(_list))
            Complete(Prepared(NamesIn(_list)));
    }

    /// <summary>The files that count and could not be replaced yet, and where their content stands.</summary>
    public Dictionary<string, string> Unfinished() =>
        Prepared(NamesIn(_list)).ToDictionary(TargetOf, static name => name + AtomicFile.NewPostfix, StringComparer.Ordinal);

    /// <summary>For whoever replaces everything: what cannot be completed must not stand in the way for good.</summary>
    public void GiveUp()
    {
        try
        {
            Recover();
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            // A file that is deleted while somebody has it open may keep its name until they are done; a moved one does not.
            if (File.Exists(_list))
                File.Move(_list, _list + SaveFileManager.OLD_POSTFIX, overwrite: true);
            File.Delete(_list + SaveFileManager.OLD_POSTFIX);
            foreach (var place in Directory.EnumerateFiles(folder, "*" + Second + AtomicFile.NewPostfix, InsideOnly).ToList())
                File.Move(place, TargetOf(place[..^AtomicFile.NewPostfix.Length]) + AtomicFile.NewPostfix, overwrite: true);
        }
    }

    private static string TargetOf(string name) => name.EndsWith(Second, StringComparison.Ordinal) ? name[..^Second.Length] : name;

    /// <summary>What the disk refuses now is done at the next write or start.</summary>
    private static void Attempt(Action work)
    {
        try
        {
            work();
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal)) { }
    }

    /// <summary>Replaces all that can be replaced. The list goes when nothing is left.</summary>
    private void Complete(IEnumerable<string> names)
    {
        ExceptionDispatchInfo? refusal = null;
        foreach (var name in names)
        {
            try
            {
                var target = TargetOf(name);
                File.Delete((name == target ? target + Second : target) + AtomicFile.NewPostfix);
                File.Move(name + AtomicFile.NewPostfix, target, overwrite: true);
            }
            catch (Exception held) when (FileTroubles.IsRefusal(held))
            {
                refusal ??= ExceptionDispatchInfo.Capture(held);
            }
        }
        refusal?.Throw();
        File.Delete(_list);
    }

    private void TakeBack(IEnumerable<string> names)
    {
        foreach (var name in names.Append(_list))
            if (File.Exists(name + AtomicFile.NewPostfix))
                File.Delete(name + AtomicFile.NewPostfix);
    }

    /// <summary>Without the list nobody knows which files belong together.</summary>
    private HashSet<string> NamesIn(string list)
    {
        try
        {
            return File.Exists(list) ? [.. FileTroubles.Patiently(() => File.ReadAllLines(list)).Select(name => Path.Combine(folder, name))] : [];
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            throw new LockedSaveException(refusal);
        }
    }

    /// <summary>Only what lies prepared in the folder can be meant, whatever else a list may say.</summary>
    private List<string> Prepared(IEnumerable<string> names)
    {
        var wanted = names.Select(static name => name + AtomicFile.NewPostfix).ToHashSet(StringComparer.Ordinal);
        return wanted.Count == 0 ? [] :
        [
            .. Directory.EnumerateFiles(folder, "*" + AtomicFile.NewPostfix, InsideOnly).Where(wanted.Contains)
                .Select(static place => place[..^AtomicFile.NewPostfix.Length]).DistinctBy(TargetOf),
        ];
    }
}
