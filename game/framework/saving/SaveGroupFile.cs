using System.Globalization;

namespace Vessick.Serialization;

/// <summary>A save file was stored once and cannot be read in any form.</summary>
public sealed class DamagedSaveException(string groupId) : IOException("GroupedSerializer :: Unable to parse save file: " + groupId);

/// <summary>Reads a group's save file, or what is left of it after a crash.</summary>
internal static class SaveGroupFile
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

    /// <summary>Copies all that is there of every group into a folder of its own, before it is replaced.</summary>
    public static void PutAside(string saveFolder, ISaveFileManager saveFileManager)
    {
        var aside = Path.Combine(saveFolder, "replaced", GameTime.UtcNow.ToString("yyyy-MM-dd-HHmmss", CultureInfo.InvariantCulture));
        try
        {
            foreach (var name in StoredIds(saveFileManager).SelectMany(groupId => Forms.Select(form => groupId + form.PostFix)))
                if (saveFileManager.FileExists(name, ""))
                    saveFileManager.CopyFileValue(Path.Combine(saveFolder, name), Path.Combine(aside, name));
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            Log.Warning($"The replaced files cannot be kept: {refusal.Message}");
        }
    }

    public static bool IsBeyondRepair(string groupId, ISaveFileManager saveFileManager) => FirstWhole(groupId, saveFileManager) is null;

    /// <summary>The twin goes first: left alone by a kill, it would be taken for what remains of a damaged file.</summary>
    public static void DeleteIfEmpty(string groupId, ISaveFileManager saveFileManager)
    {
        if (FirstWhole(groupId, saveFileManager) is not (".bin", { version: SaveDataGroupWrapper.VERSION, data.Count: 0 }))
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
        var bytes = saveFileManager.ReadFromFile(groupId, ".bin");
        if (bytes is null && saveFileManager.ReadFromFile(groupId, ".json") is { } twin)
            (bytes, isComplete) = (twin, true);
        if (bytes is null)
        {
            Log.Warning(groupId + " file doesn't exist.");
            return null;
        }

        if (FirstWhole(groupId, saveFileManager) is var (postFix, wrapper))
        {
            if (wrapper.version != SaveDataGroupWrapper.VERSION)
            {
                Log.Warning($"GroupedSerializer :: Save data file {groupId} has a different version than expected (expected {SaveDataGroupWrapper.VERSION}, actually {wrapper.version})");
                wrapper = SaveDataManipulator.HandleMismatchSaveDataVersion(wrapper);
            }
            isMended = postFix != ".bin";
            if (isMended)
            {
                Log.Warning($"{groupId}.bin is missing or damaged; its records come from {groupId}{postFix}.");
                FileTroubles.Current.Report(FileTroubles.FileMended);
            }
            return wrapper.data;
        }

        if (isComplete && bytes.Length > 0)
            throw new DamagedSaveException(groupId);
        Log.Error(groupId + " is empty! Deleting file to avoid deserialization of this file. Loss of progression data may occur.");
        SaveDoubt.Raise(SaveLost);
        saveFileManager.Delete(groupId, ".bin");
        saveFileManager.Delete(groupId, ".json");
        return null;
    }

    private static (string PostFix, SaveDataGroupWrapper Wrapper)? FirstWhole(string groupId, ISaveFileManager saveFileManager)
    {
        foreach (var (postFix, format) in Forms)
        {
            if (saveFileManager.ReadFromFile(groupId, postFix) is not { Length: > 0 } bytes)
                continue;
            try
            {
                if (SaveDataManipulator.DeserializeObject(bytes, format) is { data: not null } wrapper)
                    return (postFix, wrapper);
            }
            catch (RecordException damage)
            {
                Log.Warning($"{groupId}{postFix}: {damage.Message}");
            }
        }
        return null;
    }
}
