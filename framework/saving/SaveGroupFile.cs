using System.Globalization;
using System.Runtime.ExceptionServices;

namespace Vessick.Serialization;

/// <summary>A save file was stored once and cannot be read in any form.</summary>
public sealed class DamagedSaveException(string groupId) : IOException("GroupedSerializer :: Unable to parse save file: " + groupId);

/// <summary>Save files cannot be read or copied now: another program holds them, or the disk refuses. They may be whole.</summary>
public sealed class LockedSaveException(Exception refusal) : IOException(refusal.Message, refusal);

/// <summary>Reads a group's save file, or what is left of it after a crash.</summary>
public static class SaveGroupFile
{
    /// <summary>The trouble of a player one of whose files was empty, with no copy left.</summary>
    public const string SaveLost = nameof(SaveLost);

    /// <summary>Where a group may stand: its file, and where else when that is damaged, the newest first.</summary>
    private static readonly (string PostFix, DataFormat Format)[] Forms =
    [
        (".bin", DataFormat.Binary),
        (".bin" + SaveFileManager.NEW_POSTFIX, DataFormat.Binary),
        (".json", DataFormat.JSON),
        (".bin" + SaveFileManager.OLD_POSTFIX, DataFormat.Binary),
    ];

    /// <summary>The groups that were stored whole once, in any form. Whatever else lies in the folder is none of the game's business.</summary>
    public static List<string> StoredIds(ISaveFileManager saveFileManager) =>
    [
        .. Forms.Where(static form => !form.PostFix.EndsWith(SaveFileManager.NEW_POSTFIX, StringComparison.Ordinal))
            .SelectMany(form => saveFileManager.GetFilePathsWithPostFix(form.PostFix).Select(path => Path.GetFileName(path)[..^form.PostFix.Length]))
            .Where(GroupedSerializer.IsGroupId).Distinct().Order(StringComparer.Ordinal),
    ];

    /// <summary>
    /// Copies all that is there of every group into a folder of its own, before it is replaced. What cannot be kept must not be replaced; on
    /// request a file that cannot be read is moved there as it is.
    /// </summary>
    public static void PutAside(string saveFolder, ISaveFileManager saveFileManager, bool mayMove = false)
    {
        var aside = Path.Combine(saveFolder, "replaced", GameTime.UtcNow.ToString("yyyy-MM-dd-HHmmss", CultureInfo.InvariantCulture));
        Exception? refusal = null;
        var unreadable = new List<string>();
        foreach (var name in StoredIds(saveFileManager).SelectMany(groupId => Forms.Select(form => groupId + form.PostFix)))
        {
            try
            {
                if (saveFileManager.FileExists(name, ""))
                    saveFileManager.CopyFileValue(Path.Combine(saveFolder, name), Path.Combine(aside, name));
            }
            catch (Exception failure) when (FileTroubles.IsRefusal(failure))
            {
                refusal ??= failure;
                unreadable.Add(name);
            }
        }
        if (refusal is null)
            return;
        if (!mayMove)
            throw new LockedSaveException(refusal);
        Directory.CreateDirectory(aside);
        unreadable.ForEach(name => File.Move(Path.Combine(saveFolder, name), Path.Combine(aside, name)));
    }

    /// <summary>How many records a group holds; none when it is missing or beyond repair. Fails for one that another version of the game has written.</summary>
    public static int? CountRecords(string groupId, ISaveFileManager saveFileManager)
    {
        if (FirstWhole(groupId, saveFileManager) is not var (_, wrapper, _))
            return null;
        CheckVersion(groupId, wrapper);
        return wrapper.data!.Count;
    }

    /// <summary>The twin goes first: left alone by a kill, it would be taken for what remains of a damaged file.</summary>
    public static void DeleteIfEmpty(string groupId, ISaveFileManager saveFileManager)
    {
        if (FirstWhole(groupId, saveFileManager) is not (".bin", { version: SaveDataGroupWrapper.VERSION, data.Count: 0 }, _))
            return;
        saveFileManager.Delete(groupId, ".json");
        saveFileManager.Delete(groupId, ".bin");
    }

    /// <summary>
    /// None when nothing was ever stored. A file that was stored once and cannot be read in any form is an error: to start
    /// over would write over what may still be rescued.
    /// </summary>
    public static Dictionary<string, ISavedData?>? Read(string groupId, ISaveFileManager saveFileManager, out bool isMended)
    {
        isMended = false;
        // A copy without its file is a first write that was cut short: it may be whole or not.
        var isComplete = saveFileManager.FileExists(groupId, ".bin");
        if (FirstWhole(groupId, saveFileManager) is var (postFix, wrapper, isLocked))
        {
            CheckVersion(groupId, wrapper);
            isMended = postFix != ".bin" && !isLocked;
            if (isMended)
            {
                Log.Warning($"{groupId}.bin is missing or damaged; its records come from {groupId}{postFix}.");
                FileTroubles.Current.Report(FileTroubles.FileMended);
            }
            return wrapper.data;
        }

        var bytes = saveFileManager.ReadFromFile(groupId, ".bin");
        if (bytes is null && saveFileManager.ReadFromFile(groupId, ".json") is { } twin)
            (bytes, isComplete) = (twin, true);
        if (bytes is null)
        {
            Log.Warning(groupId + " file doesn't exist.");
            return null;
        }
        if (isComplete && bytes.Length > 0)
            throw new DamagedSaveException(groupId);
        Log.Error(groupId + " is empty! Deleting file to avoid deserialization of this file. Loss of progression data may occur.");
        SaveDoubt.Raise(SaveLost);
        saveFileManager.Delete(groupId, ".bin");
        saveFileManager.Delete(groupId, ".json");
        return null;
    }

    private static void CheckVersion(string groupId, SaveDataGroupWrapper wrapper)
    {
        if (wrapper.version == SaveDataGroupWrapper.VERSION)
            return;
        Log.Warning($"GroupedSerializer :: Save data file {groupId} has a different version than expected (expected {SaveDataGroupWrapper.VERSION}, actually {wrapper.version})");
        SaveDataManipulator.HandleMismatchSaveDataVersion(wrapper);
    }

    /// <summary>
    /// The first form that can be read, and whether one before it is only locked. Where another program holds a file, its twin does as
    /// well; where it holds both, that takes a little patience.
    /// </summary>
    private static (string PostFix, SaveDataGroupWrapper Wrapper, bool IsLocked)? FirstWhole(string groupId, ISaveFileManager saveFileManager)
    {
        try
        {
            return FileTroubles.Patiently(() => FirstReadable(groupId, saveFileManager));
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            throw new LockedSaveException(refusal);
        }
    }

    private static (string PostFix, SaveDataGroupWrapper Wrapper, bool IsLocked)? FirstReadable(string groupId, ISaveFileManager saveFileManager)
    {
        ExceptionDispatchInfo? refusal = null;
        foreach (var (postFix, format) in Forms)
        {
            try
            {
                if (saveFileManager.ReadFromFile(groupId, postFix) is { Length: > 0 } bytes && SaveDataManipulator.DeserializeObject(bytes, format) is { data: not null } wrapper)
                    return (postFix, wrapper, refusal is not null);
            }
            catch (RecordException damage)
            {
                Log.Warning($"{groupId}{postFix}: {damage.Message}");
            }
            catch (Exception locked) when (FileTroubles.IsRefusal(locked))
            {
                refusal ??= ExceptionDispatchInfo.Capture(locked);
            }
        }
        refusal?.Throw();
        return null;
    }
}
