namespace Vessick.Serialization;

/// <summary>Reads a group's save file, or what is left of it after a crash.</summary>
internal static class SaveGroupFile
{
    /// <summary>Where else a group may stand when its file is damaged, the newest first.</summary>
    private static readonly (string PostFix, DataFormat Format)[] Spares =
    [
        (".bin" + SaveFileManager.NEW_POSTFIX, DataFormat.Binary),
        (".json", DataFormat.JSON),
        (".bin" + SaveFileManager.OLD_POSTFIX, DataFormat.Binary),
    ];

    /// <summary>
    /// None when nothing was ever stored. A file that was stored once and cannot be read in any form is an error: to start
    /// over would write over what may still be rescued.
    /// </summary>
    public static Dictionary<string, ISavedData?>? Read(string groupId, ISaveFileManager saveFileManager, SaveBackup backup)
    {
        // A copy without its file is a first write that was cut short: it may be whole or not.
        var isComplete = saveFileManager.FileExists(groupId, ".bin");
        if (saveFileManager.ReadFromFile(groupId, ".bin") is not { } bytes)
        {
            Log.Warning(groupId + " file doesn't exist.");
            return null;
        }
        if (TryParse(groupId, bytes, DataFormat.Binary, out var group))
            return group;

        foreach (var (postFix, format) in Spares)
        {
            if (saveFileManager.ReadFromFile(groupId, postFix) is not { } spare || !TryParse(groupId, spare, format, out group))
                continue;
            Log.Warning($"{groupId}.bin is damaged; its records come from {groupId}{postFix}.");
            return group;
        }
        if (backup.Read(groupId) is { } kept && TryParse(groupId, kept, DataFormat.Binary, out group))
        {
            Log.Warning($"{groupId}.bin and its copies are damaged; its records come from the backup, which is some minutes older.");
            return group;
        }

        if (isComplete && bytes.Length > 0)
            throw new IOException("GroupedSerializer :: Unable to parse save file: " + groupId);
        Log.Error(groupId + " is empty! Deleting file to avoid deserialization of this file. Loss of progression data may occur.");
        saveFileManager.Delete(groupId, ".bin");
        saveFileManager.Delete(groupId, ".json");
        return null;
    }

    private static bool TryParse(string groupId, byte[] bytes, DataFormat format, out Dictionary<string, ISavedData?>? group)
    {
        group = null;
        if (bytes.Length == 0)
            return false;
        SaveDataGroupWrapper wrapper;
        try
        {
            wrapper = SaveDataManipulator.DeserializeObject(bytes, format);
        }
        catch (RecordException damage)
        {
            Log.Warning($"{groupId}: {damage.Message}");
            return false;
        }

        if (wrapper.data != null && wrapper.version != SaveDataGroupWrapper.VERSION)
        {
            Log.Warning($"GroupedSerializer :: Save data file {groupId} has a different version than expected (expected {SaveDataGroupWrapper.VERSION}, actually {wrapper.version})");
            wrapper = SaveDataManipulator.HandleMismatchSaveDataVersion(wrapper);
        }
        group = wrapper.data;
        return group != null;
    }
}
