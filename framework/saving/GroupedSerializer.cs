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
    private readonly SaveBackup _backup;
    private readonly StoredGroups _stored;
    private Task _writing = Task.CompletedTask;
    private ExceptionDispatchInfo? _lastFailure;
    private WrittenGroups? _forTheCloud;
    private bool _isWholeAskedFor;
    private ISaveMirror? _mirror;
    private ISaveFileManager _saveFileManager = null!;

    public GroupedSerializer(string savePath)
    {
        this.savePath = savePath;
        _backup = new SaveBackup(savePath);
        _stored = new StoredGroups(savePath, _backup, _cachedSaveDataGroups, _dirtyDataGroups);
    }

    public GroupedSerializer(string savePath, ISaveFileManager saveFileManager) : this(savePath) => UseFiles(saveFileManager);

    public string savePath { get; }

    public DataFormat loadFormat { get; } = DataFormat.Binary;

    public bool mayBackUp { get; set; }

    public bool hasBackup => _stored.HasBackup;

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
        UseFiles(resolver.Resolve<ISaveFileManager>());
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
        if (!IsStopped.Value)
            _stored.ReplaceVanished();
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
            if (hasDirtyData && !IsStopped.Value)
                _stored.ReplaceVanished();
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
        _stored.Forget();
        SaveDoubt.ForgetGroups();
        _backup.Renew();
        _saveFileManager.DeleteAll();
    }

    public void DeleteCache()
    {
        _cachedSaveDataGroups.Clear();
        _dirtyDataGroups.Clear();
        _beingWritten.Clear();
        _stored.Forget();
        (_forTheCloud, _lastFailure) = (null, null);
        mayBackUp = false;
        _backup.Renew();
    }

    public void PutAside() => SaveGroupFile.PutAside(savePath, _saveFileManager);

    public void GoBackToBackup()
    {
        FinishWriting();
        // Before anything is given up: it may be part of that.
        if (_backup.Read() is not { } kept)
            return;
        SaveQueue.Of(savePath).GiveUp();
        DeleteCache();
        _stored.SetBack(kept, isAskedFor: true);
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

    private void UseFiles(ISaveFileManager saveFileManager) => _saveFileManager = _stored.Files = saveFileManager;

    private Dictionary<string, ISavedData?> GetGroup(string groupId)
    {
        try
        {
            _stored.CheckFiles();
            if (_cachedSaveDataGroups.TryGetValue(groupId, out var known))
                return known;
            var group = SaveGroupFile.Read(groupId, _saveFileManager, out var isMended);
            if (group is null)
                _stored.NoteMissing(groupId);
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
            _stored.NoteWritten(_beingWritten);
            _beingWritten.Clear();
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
