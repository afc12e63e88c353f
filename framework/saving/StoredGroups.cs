namespace Vessick.Serialization;

/// <summary>
/// Knows which groups the disk must hold, and makes good what is missing there: from memory, from the backup, or anew where nothing
/// of the tower is in it. The serializer shares its groups with it, and writes those that it marks.
/// </summary>
internal sealed class StoredGroups(
    string saveFolder, SaveBackup backup, Dictionary<string, Dictionary<string, ISavedData?>> loaded, HashSet<string> dirty)
{
    private static readonly string[] MainGameIds = Enum.GetNames<SaveDataGroup>();

    /// <summary>The groups that hold something on the disk.</summary>
    private readonly SortedSet<string> _stored = new(StringComparer.Ordinal);

    private bool _isChecked;

    public ISaveFileManager Files { get; set; } = null!;

    public bool HasBackup => TryReadBackup(out _) != null;

    /// <summary>Before the first record is handed out: when one group is beyond repair, all go back to the backup. The emptied files of old live events go.</summary>
    public void CheckFiles()
    {
        if (_isChecked)
            return;
        var found = SaveGroupFile.StoredIds(Files);
        var listed = SaveDoubt.Groups;
        var kept = TryReadBackup(out var locked);
        // Whoever removes the whole folder wants to begin anew.
        var sizes = found.Union(kept?.Where(static group => group.Value.Count > 0).Select(static group => group.Key) ?? []).Union(found.Count > 0 ? listed : [])
            .ToDictionary(static groupId => groupId, groupId => SaveGroupFile.CountRecords(groupId, Files));
        _stored.UnionWith(sizes.Where(static group => group.Value > 0).Select(static group => group.Key));
        var lost = sizes.Where(static group => group.Value is null).Select(static group => group.Key).ToList();
        var isIndexLost = lost.Remove(nameof(SaveDataGroup.SerializedDataCache));
        if (locked != null && lost.Count > 0)
            throw new LockedSaveException(locked);
        if (kept != null && lost.Find(groupId => found.Contains(groupId) || kept.ContainsKey(groupId)) is { } groupId)
        {
            Log.Warning($"{groupId}.bin and its copies are missing or damaged; the game goes on from the backup, which is some minutes older.");
            SetBack(kept);
            _isChecked = true;
            return;
        }

        _isChecked = true;
        if (lost.Remove(nameof(SaveDataGroup.User)) && found.Count > 1)
            BeginAnew(nameof(SaveDataGroup.User), []);
        // What is damaged may still be rescued, and ends the load. What is gone can only begin anew.
        if (lost.Count > 0 && !lost.Exists(found.Contains))
        {
            Log.Warning($"{string.Join(", ", lost)}: the files and all their copies are gone.");
            SaveDoubt.Groups = [.. _stored];
            SaveDoubt.Raise(SaveGroupFile.SaveLost);
        }
        if (isIndexLost)
        {
            RebuildIndex();
        }
        else if (locked == null)
        {
            // While the backup holds records of a live event, its missing file would pass for a loss.
            foreach (var eventId in found.Except(MainGameIds).Except(listed))
                if (kept?.GetValueOrDefault(eventId) is not { Count: > 0 })
                    SaveGroupFile.DeleteIfEmpty(eventId, Files);
        }
    }

    /// <summary>Nothing was found of a group. That is a loss if it was there when the files were checked.</summary>
    public void NoteMissing(string groupId)
    {
        if (_stored.Remove(groupId))
            SaveDoubt.Raise(SaveGroupFile.SaveLost);
    }

    /// <summary>Keeps the list of what the next start must find.</summary>
    public void NoteWritten(IEnumerable<string> groupIds)
    {
        var hasChanged = !SaveDoubt.KnowsGroups;
        foreach (var groupId in groupIds)
            hasChanged |= loaded.GetValueOrDefault(groupId) is { Count: > 0 } ? _stored.Add(groupId) : _stored.Remove(groupId);
        if (hasChanged)
            SaveDoubt.Groups = [.. _stored];
    }

    /// <summary>Files that somebody has removed under the running game are written again, and the backup with them: all of it is in memory.</summary>
    public void ReplaceVanished()
    {
        if (_stored.All(groupId => Files.FileExists(groupId, ".bin") || Files.FileExists(groupId, ".json")))
            return;
        Log.Warning("Save files have vanished while the game runs; everything is written again.");
        dirty.UnionWith(_stored.Where(loaded.ContainsKey));
        backup.Renew();
        // They may have lain in the same folder.
        Preferences.SaveNow();
        if (_stored.RemoveWhere(groupId => !loaded.ContainsKey(groupId)) > 0)
            SaveDoubt.Raise(SaveGroupFile.SaveLost);
    }

    /// <summary>All groups become those of the backup. What they replace is kept, or nothing is replaced.</summary>
    public void SetBack(Dictionary<string, Dictionary<string, ISavedData?>> kept, bool isAskedFor = false)
    {
        SaveGroupFile.PutAside(saveFolder, Files, mayMove: isAskedFor);
        SaveDoubt.Raise(GroupedSerializer.SaveSetBack);
        foreach (var groupId in SaveGroupFile.StoredIds(Files).Union(kept.Keys))
            Replace(groupId, kept.GetValueOrDefault(groupId) ?? []);
    }

    /// <summary>The files are no longer those that were checked.</summary>
    public void Forget()
    {
        _stored.Clear();
        _isChecked = false;
    }

    /// <summary>A backup that another program holds matters only where it is needed.</summary>
    private Dictionary<string, Dictionary<string, ISavedData?>>? TryReadBackup(out LockedSaveException? locked)
    {
        try
        {
            locked = null;
            return backup.Read();
        }
        catch (LockedSaveException refusal)
        {
            locked = refusal;
            return null;
        }
    }

    /// <summary>The index holds nothing of its own: a live event's records are those in its file, and all others enter it when they are loaded.</summary>
    private void RebuildIndex()
    {
        var indices = SaveGroupFile.StoredIds(Files).Except(MainGameIds).Select(eventId => new SavedDataIndex(eventId,
        [
            .. (SaveGroupFile.Read(eventId, Files, out _) ?? []).Where(static record => SaveDataGroups.Of(record.Value) != SaveDataGroup.Event).Select(static record => record.Key),
        ]));
        BeginAnew(nameof(SaveDataGroup.SerializedDataCache), new() { [SerializedDataCache.SavedId] = new SerializedDataCache([.. indices]) });
    }

    /// <summary>For groups that hold nothing of the tower: the index, and where the player is and was last.</summary>
    private void BeginAnew(string groupId, Dictionary<string, ISavedData?> group)
    {
        Log.Warning($"{groupId}.bin and its copies are missing or damaged; it is made anew.");
        FileTroubles.Current.Report(FileTroubles.FileMended);
        Replace(groupId, group);
    }

    private void Replace(string groupId, Dictionary<string, ISavedData?> group)
    {
        loaded[groupId] = group;
        dirty.Add(groupId);
    }
}
