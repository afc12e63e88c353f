using System.Runtime.ExceptionServices;
using System.Text.RegularExpressions;

namespace Vessick.Serialization;

/// <summary>
/// Keeps the game's saved records in one file per kind of record and one per live event. A group is read when it is first
/// needed and written as a whole: in binary, which is read back, and beside it in JSON, which people can read.
/// </summary>
public sealed partial class GroupedSerializer : ISerializer, IInjectable
{
    /// <summary>The trouble of a player whose game goes on from the backup.</summary>
    public const string SaveSetBack = nameof(SaveSetBack);

    private const string EVENT_ID_REGEX = "(^((ev)|(mi))-[a-zA-Z]+_content_((spare)?[0-9]+_)?[a-zA-Z]*[0-9]+)";

    private static readonly HostLocal<bool> IsStopped = new();

    private readonly string[] _allMainGameSaveDataGroupIds = Enum.GetNames<SaveDataGroup>();
    private readonly Dictionary<string, Dictionary<string, ISavedData?>> _cachedSaveDataGroups = [];
    private readonly HashSet<string> _dirtyDataGroups = [];
    private readonly List<string> _beingWritten = [];

    /// <summary>The groups that hold something on the disk.</summary>
    private readonly SortedSet<string> _stored = new(StringComparer.Ordinal);

    private readonly SaveBackup _backup;
    private Task _writing = Task.CompletedTask;
    private ExceptionDispatchInfo? _lastFailure;
    private WrittenGroups? _forTheCloud;
    private bool _isWholeAskedFor;
    private bool _areFilesChecked;
    private ISaveMirror? _mirror;
    private ISaveFileManager _saveFileManager = null!;

    public GroupedSerializer(string savePath)
    {
        this.savePath = savePath;
        _backup = new SaveBackup(savePath);
    }

    public GroupedSerializer(string savePath, ISaveFileManager saveFileManager) : this(savePath) => _saveFileManager = saveFileManager;

    public string savePath { get; }

    public DataFormat loadFormat { get; } = DataFormat.Binary;

    public bool mayBackUp { get; set; }

    public bool hasBackup => TryReadBackup(out _) != null;

    public bool hasDirtyData => _dirtyDataGroups.Count > 0;

    /// <summary>Every record of each group that waits to be written.</summary>
    public ISavedData[] dirtyData
    {
        get
        {
            if (_dirtyDataGroups.Count == 0)
                return [];
            var records = new List<ISavedData>();
            foreach (var groupId in _dirtyDataGroups)
                if (_cachedSaveDataGroups.TryGetValue(groupId, out var group))
                    foreach (var record in group.Values)
                        if (record is not (null or UnreadSavedData))
                            records.Add(record);
            return [.. records];
        }
    }

    /// <summary>The group of a record: its live event's when the saved id begins with one, else that of its class.</summary>
    public static string GetSaveDataGroupId(string savedId, ISavedData? savedData) =>
        EventIdOf(savedId) ?? Enum.GetName(SaveDataGroups.Of(savedData))!;

    /// <summary>Whether a name is that of a group of the main game or of a live event.</summary>
    public static bool IsGroupId(string name) => Enum.IsDefined(typeof(SaveDataGroup), name) || EventIdOf(name) == name;

    /// <summary>Nothing more is written until the program ends: the player is deleted, and the records in memory would bring them back.</summary>
    public static void StopSaving() => IsStopped.Value = true;

    public void Inject(IResolver resolver)
    {
        _mirror = resolver.CanResolve<ISaveMirror>() ? resolver.Resolve<ISaveMirror>() : null;
        _saveFileManager = resolver.Resolve<ISaveFileManager>();
    }

    public void MarkDirty<T>(string savedId, T savedData) where T : class, ISavedData
    {
        var groupId = GetSaveDataGroupId(savedId, savedData);
        var group = GetGroup(groupId);
        if (group.GetValueOrDefault(savedId) is UnreadSavedData unread)
            group[savedId + UnreadSavedData.DisplacedPostfix] = unread;
        group[savedId] = savedData;
        _dirtyDataGroups.Add(groupId);
    }

    public void MarkAllDirty() => _isWholeAskedFor = true;

    public void SerializeDirty()
    {
        FinishWriting();
        ReplaceVanished();
        var unfit = StartWriting();
        _lastFailure = FinishWriting() ?? unfit;
        _lastFailure?.Throw();
    }

    /// <summary>A disk that is still busy with the last write gets the next one at the next turn. A clock moved by hand waits for it instead.</summary>
    public void SerializeDirtyInBackground()
    {
        if (_writing.IsCompleted || (GameHost.HasCurrent && GameHost.Current.Clock is ManualClock))
        {
            var failure = FinishWriting();
            if (hasDirtyData)
                ReplaceVanished();
            _lastFailure = StartWriting() ?? failure;
        }
        _lastFailure?.Throw();
    }

    /// <summary>Writes one record on its own, in files named after it.</summary>
    public void Serialize<T>(string savedId, T savedData) where T : class, ISavedData
    {
        var forms = new List<GroupBytes>();
        if (savedData == null)
            Log.Error(savedId + " was attempting to save a null objectToSerialize in GroupedSerializer.Serialize");
        else
            AddForms(savedId, savedData, forms);
        _saveFileManager.SaveInBackground(forms.ConvertAll(FileOf)).GetAwaiter().GetResult();
    }

    public bool Deserialize<T>(string savedId, ref T savedData) where T : class, ISavedData
    {
        var wanted = savedData?.GetType() ?? typeof(T);
        if (!GetGroup(GetSaveDataGroupId(savedId, savedData)).TryGetValue(savedId, out var stored) || !wanted.IsInstanceOfType(stored))
            return false;
        savedData = (T)stored;
        return true;
    }

    public void Delete(string savedId) => Delete([savedId]);

    public void Delete(IEnumerable<string> savedIds)
    {
        foreach (var savedId in savedIds)
            MarkDeleted(savedId);
        SerializeDirty();
    }

    public void MarkDeleted(string savedId)
    {
        if (FindGroupIdForExistingSavedId(savedId) is { } groupId && _cachedSaveDataGroups[groupId].Remove(savedId))
            _dirtyDataGroups.Add(groupId);
    }

    public void DeleteAll()
    {
        _cachedSaveDataGroups.Clear();
        _stored.Clear();
        SaveDoubt.ForgetGroups();
        _backup.Renew();
        _saveFileManager.DeleteAll();
    }

    public void DeleteCache()
    {
        _cachedSaveDataGroups.Clear();
        _dirtyDataGroups.Clear();
        _beingWritten.Clear();
        _stored.Clear();
        (_forTheCloud, _lastFailure) = (null, null);
        _areFilesChecked = false;
        mayBackUp = false;
        _backup.Renew();
    }

    public void PutAside() => SaveGroupFile.PutAside(savePath, _saveFileManager);

    public void GoBackToBackup()
    {
        FinishWriting();
        if (_backup.Read() is not { } kept)
            return;
        DeleteCache();
        SetBack(kept, isAskedFor: true);
        SerializeDirty();
    }

    public void LoadAllMainGameContent()
    {
        foreach (var groupId in _allMainGameSaveDataGroupIds)
        {
            _cachedSaveDataGroups.Remove(groupId);
            GetGroup(groupId);
        }
    }

    public void SetSaveFilePostFix(string postFix) => _saveFileManager.SetSaveFilePostFix(postFix);

    [GeneratedRegex(EVENT_ID_REGEX, RegexOptions.Singleline | RegexOptions.CultureInvariant)]
    private static partial Regex EventIdPattern();

    private static string? EventIdOf(string savedId)
    {
        foreach (var match in EventIdPattern().EnumerateMatches(savedId))
            return savedId.Substring(match.Index, match.Length);
        return null;
    }

    private Dictionary<string, ISavedData?> GetGroup(string groupId)
    {
        try
        {
            if (!_areFilesChecked)
                CheckFiles();
            if (_cachedSaveDataGroups.TryGetValue(groupId, out var known))
                return known;
            var group = SaveGroupFile.Read(groupId, _saveFileManager, out var isMended);
            // It was there when the files were checked.
            if (group is null && _stored.Remove(groupId))
                SaveDoubt.Raise(SaveGroupFile.SaveLost);
            group ??= [];
            if (isMended)
                _dirtyDataGroups.Add(groupId);
            foreach (var (savedId, record) in group)
                if (record is null or UnreadSavedData)
                    UnreadSavedData.Report(savedId);
            return _cachedSaveDataGroups[groupId] = group;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            throw;
        }
    }

    /// <summary>Before the first record is handed out: when one group is beyond repair, all go back to the backup. The emptied files of old live events go.</summary>
    private void CheckFiles()
    {
        var found = SaveGroupFile.StoredIds(_saveFileManager);
        var listed = SaveDoubt.Groups;
        var kept = TryReadBackup(out var locked);
        // Whoever removes the whole folder wants to begin anew.
        var sizes = found.Union(kept?.Where(static group => group.Value.Count > 0).Select(static group => group.Key) ?? []).Union(found.Count > 0 ? listed : [])
            .ToDictionary(static groupId => groupId, groupId => SaveGroupFile.CountRecords(groupId, _saveFileManager));
        _stored.UnionWith(sizes.Where(static group => group.Value > 0).Select(static group => group.Key));
        var lost = sizes.Where(static group => group.Value is null).Select(static group => group.Key).ToList();
        var isIndexLost = lost.Remove(nameof(SaveDataGroup.SerializedDataCache));
        if (locked != null && lost.Count > 0)
            throw new LockedSaveException(locked);
        if (kept != null && lost.Find(groupId => found.Contains(groupId) || kept.ContainsKey(groupId)) is { } groupId)
        {
            Log.Warning($"{groupId}.bin and its copies are missing or damaged; the game goes on from the backup, which is some minutes older.");
            SetBack(kept);
            _areFilesChecked = true;
            return;
        }

        _areFilesChecked = true;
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
            foreach (var eventId in found.Except(_allMainGameSaveDataGroupIds).Except(listed))
                if (kept?.GetValueOrDefault(eventId) is not { Count: > 0 })
                    SaveGroupFile.DeleteIfEmpty(eventId, _saveFileManager);
        }
    }

    /// <summary>A backup that another program holds matters only where it is needed.</summary>
    private Dictionary<string, Dictionary<string, ISavedData?>>? TryReadBackup(out LockedSaveException? locked)
    {
        try
        {
            locked = null;
            return _backup.Read();
        }
        catch (LockedSaveException refusal)
        {
            locked = refusal;
            return null;
        }
    }

    /// <summary>Files that somebody has removed under the running game are written again, and the backup with them: all of it is in memory.</summary>
    private void ReplaceVanished()
    {
        if (IsStopped.Value || _stored.All(groupId => _saveFileManager.FileExists(groupId, ".bin") || _saveFileManager.FileExists(groupId, ".json")))
            return;
        Log.Warning("Save files have vanished while the game runs; everything is written again.");
        _dirtyDataGroups.UnionWith(_stored.Where(_cachedSaveDataGroups.ContainsKey));
        _backup.Renew();
        if (_stored.RemoveWhere(groupId => !_cachedSaveDataGroups.ContainsKey(groupId)) > 0)
            SaveDoubt.Raise(SaveGroupFile.SaveLost);
    }

    /// <summary>Keeps the list of what the next start must find.</summary>
    private void NoteStored()
    {
        var hasChanged = !SaveDoubt.KnowsGroups;
        foreach (var groupId in _beingWritten)
            hasChanged |= _cachedSaveDataGroups.GetValueOrDefault(groupId) is { Count: > 0 } ? _stored.Add(groupId) : _stored.Remove(groupId);
        if (hasChanged)
            SaveDoubt.Groups = [.. _stored];
        _beingWritten.Clear();
    }

    private void SetBack(Dictionary<string, Dictionary<string, ISavedData?>> kept, bool isAskedFor = false)
    {
        SaveGroupFile.PutAside(savePath, _saveFileManager, mayMove: isAskedFor);
        SaveDoubt.Raise(SaveSetBack);
        foreach (var groupId in SaveGroupFile.StoredIds(_saveFileManager).Union(kept.Keys))
        {
            _cachedSaveDataGroups[groupId] = kept.GetValueOrDefault(groupId) ?? [];
            _dirtyDataGroups.Add(groupId);
        }
    }

    /// <summary>The index holds nothing of its own: a live event's records are those in its file, and all others enter it when they are loaded.</summary>
    private void RebuildIndex()
    {
        var indices = SaveGroupFile.StoredIds(_saveFileManager).Except(_allMainGameSaveDataGroupIds).Select(eventId => new SavedDataIndex(
            eventId, [.. GetGroup(eventId).Where(static record => SaveDataGroups.Of(record.Value) != SaveDataGroup.Event).Select(static record => record.Key)]));
        BeginAnew(nameof(SaveDataGroup.SerializedDataCache), new() { [SerializedDataCache.SavedId] = new SerializedDataCache([.. indices]) });
    }

    /// <summary>For groups that hold nothing of the tower: the index, and where the player is and was last.</summary>
    private void BeginAnew(string groupId, Dictionary<string, ISavedData?> group)
    {
        Log.Warning($"{groupId}.bin and its copies are missing or damaged; it is made anew.");
        FileTroubles.Current.Report(FileTroubles.FileMended);
        _cachedSaveDataGroups[groupId] = group;
        _dirtyDataGroups.Add(groupId);
    }

    /// <summary>Where the id is stored; none when it is nowhere, or, with an error, in several places.</summary>
    private string? FindGroupIdForExistingSavedId(string savedId)
    {
        if (EventIdOf(savedId) is { } eventId)
        {
            Log.Info($"FindGroupIdForExistingSavedId matching key {savedId} as event key {eventId}");
            GetGroup(eventId);
            return eventId;
        }

        var found = Array.FindAll(_allMainGameSaveDataGroupIds, groupId => GetGroup(groupId).ContainsKey(savedId));
        if (found.Length > 1)
            Log.Error($"GroupedSerializer :: Delete was called on savedId {savedId} but it was found in multiple groups. Found in groups: {string.Join(",", found)}");
        return found.Length == 1 ? found[0] : null;
    }

    /// <summary>Starts to write the groups that changed. One whose records have no stored form keeps no other from being written; its error is the answer.</summary>
    private ExceptionDispatchInfo? StartWriting()
    {
        if (IsStopped.Value)
            return null;
        var isWhole = _isWholeAskedFor && TryMarkEveryGroup();
        _isWholeAskedFor = false;
        if (_dirtyDataGroups.Count == 0)
            return null;
        ExceptionDispatchInfo? failure = null;
        var forms = new List<GroupBytes>();
        _beingWritten.Clear();
        foreach (var groupId in _dirtyDataGroups)
        {
            try
            {
                if (_cachedSaveDataGroups.TryGetValue(groupId, out var group))
                    AddForms(groupId, new SaveDataGroupWrapper(group), forms);
                _beingWritten.Add(groupId);
            }
            catch (RecordException exception)
            {
                failure ??= ExceptionDispatchInfo.Capture(exception);
            }
        }
        _dirtyDataGroups.ExceptWith(_beingWritten);
        var files = forms.ConvertAll(FileOf);
        // Without the group that cannot be written the others are no moment of the game: the cloud gets all of them when it can.
        _forTheCloud = failure == null && _mirror != null ? new WrittenGroups(forms, isWhole, _mirror.TakePreferences(isWhole)) : null;
        _isWholeAskedFor = failure != null && _mirror != null;
        if (failure == null && mayBackUp && _backup.TakeTurn() && TryReadEveryGroup())
            files.Add(_backup.FileOf(_cachedSaveDataGroups));
        _writing = _saveFileManager.SaveInBackground(files);
        return failure;
    }

    private bool TryMarkEveryGroup()
    {
        if (!TryReadEveryGroup())
            return false;
        _dirtyDataGroups.UnionWith(SaveGroupFile.StoredIds(_saveFileManager));
        return true;
    }

    private bool TryReadEveryGroup()
    {
        try
        {
            SaveGroupFile.StoredIds(_saveFileManager).ForEach(groupId => GetGroup(groupId));
            return true;
        }
        catch (Exception unreadable) when (FileTroubles.IsRefusal(unreadable) || unreadable is NotImplementedException)
        {
            Log.Warning($"The backup and the cloud's copy stay as they are: {unreadable.Message}");
            return false;
        }
    }

    /// <summary>
    /// Waits for the write under way. The cloud gets what the disk took; after a failure the groups are marked again, and the error is the
    /// answer until a write has come off.
    /// </summary>
    private ExceptionDispatchInfo? FinishWriting()
    {
        if (_beingWritten.Count == 0)
            return hasDirtyData ? _lastFailure : null;
        _writing.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing).GetAwaiter().GetResult();
        var failure = _writing.Exception;
        var written = _forTheCloud;
        (_writing, _forTheCloud) = (Task.CompletedTask, null);
        if (failure == null)
        {
            NoteStored();
            if (written != null)
                _mirror?.SaveGroups(written);
            return null;
        }
        _isWholeAskedFor |= written is { IsWhole: true } or { Preferences.Count: > 0 };
        _dirtyDataGroups.UnionWith(_beingWritten);
        _beingWritten.Clear();
        return ExceptionDispatchInfo.Capture(failure.Flatten().InnerExceptions[0]);
    }

    private SaveFile FileOf(GroupBytes form) => new(PathOf(form.GroupId, form.Format), form.Bytes);

    private string PathOf(string groupId, DataFormat dataFormat) => _saveFileManager.PreviewFilePath(groupId, SerializationUtils.GetPostFixFromDataFormat(dataFormat));

    private void AddForms<T>(string groupId, T value, List<GroupBytes> forms)
    {
        AddForm(groupId, value, DataFormat.Binary, forms);
        AddForm(groupId, value, DataFormat.JSON, forms);
    }

    private void AddForm<T>(string groupId, T value, DataFormat dataFormat, List<GroupBytes> forms)
    {
        var path = PathOf(groupId, dataFormat);
        var problem = string.IsNullOrWhiteSpace(groupId) ? "A saveID passed in to GroupedSerializer.Serialize was empty"
            : path.Length == 0 ? "PreviewFilePath return an empty string in GroupedSerializer.Serialize"
            : null;
        if (problem != null)
        {
            Log.Error($"{problem} || type of object to save: {value!.GetType().Name}. Failed to save, potential lost save data.");
            return;
        }

        forms.Add(new GroupBytes(groupId, dataFormat, SaveDataManipulator.SerializeObject(value, dataFormat)));
    }
}
