/*
 * Caches saved records by group and turns changes to them into files. Reads go through GetGroup,
 * which loads a group once and then serves it from memory. MarkDirty and Delete change the cached
 * group and mark its id, and SerializeDirty hands the marked groups to Write, which makes the
 * bytes for the cloud service, the file manager and the backup. Inject or the two-argument
 * constructor must supply the file manager before anything is read or written.
 */
using System.Runtime.ExceptionServices;
using System.Text.RegularExpressions;

namespace Vessick.Serialization;

/// <summary>
/// Keeps the game's saved records in one file per kind of record and one per live event. A group is read when it is first
/// needed and written as a whole: in binary, which is read back, and beside it in JSON, which people can read.
/// </summary>
public sealed partial class GroupedSerializer : ISerializer, IInjectable
{
    /// <summary>
    /// Takes the event id off the front of a saved id: ev-harvest_content_12_day3_goal gives
    /// ev-harvest_content_12_day3. The id must end in digits, so ev-harvest_content_goal does not
    /// match and goes to the group of its class. The match also names the group's file, so a
    /// changed pattern would look for stored event records in other files.
    /// </summary>
    private const string EVENT_ID_REGEX = "(^((ev)|(mi))-[a-zA-Z]+_content_((spare)?[0-9]+_)?[a-zA-Z]*[0-9]+)";

    private readonly string[] _allMainGameSaveDataGroupIds = Enum.GetNames<SaveDataGroup>();
    /// <summary>
    /// Group id to saved id to record. A group without a file is cached as an empty one, and a
    /// record can be null when its class is gone, so readers must allow for both.
    /// </summary>
    private readonly Dictionary<string, Dictionary<string, ISavedData?>> _cachedSaveDataGroups = [];
    private readonly HashSet<string> _dirtyDataGroups = [];
    private readonly SaveBackup _backup;
    private ICloudSavesService? _cloudSavesService;
    private ISaveFileManager _saveFileManager = null!;

    public GroupedSerializer(string savePath)
    {
        this.savePath = savePath;
        _backup = new SaveBackup(savePath);
    }

    public GroupedSerializer(string savePath, ISaveFileManager saveFileManager) : this(savePath) => _saveFileManager = saveFileManager;

    public string savePath { get; }

    public DataFormat loadFormat { get; } = DataFormat.Binary;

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
                        if (record != null)
                            records.Add(record);
            return [.. records];
        }
    }

    /// <summary>The group of a record: its live event's when the saved id begins with one, else that of its class.</summary>
    public static string GetSaveDataGroupId(string savedId, ISavedData? savedData) =>
        EventIdOf(savedId) ?? SaveDataGroups.Of(savedData).ToString();

    /// <summary>
    /// Keeps the two forms of a group apart in the cloud: the group Player gives SAVEDATA_BN_Player
    /// in binary and SAVEDATA_JS_Player otherwise.
    /// </summary>
    public static string GetCloudSaveGroupId(string groupId, DataFormat dataFormat) =>
        "SAVEDATA_" + (dataFormat == DataFormat.Binary ? "BN_" : "JS_") + groupId;

    public void Inject(IResolver resolver)
    {
        // The cloud service is optional, and Write skips it when it is null; the file manager is
        // required.
        _cloudSavesService = resolver.CanResolve<ICloudSavesService>() ? resolver.Resolve<ICloudSavesService>() : null;
        _saveFileManager = resolver.Resolve<ISaveFileManager>();
    }

    public void MarkDirty<T>(string savedId, T savedData) where T : class, ISavedData
    {
        var groupId = GetSaveDataGroupId(savedId, savedData);
        // GetGroup loads the group's other records first. Files are written whole, so starting
        // from an empty dictionary would erase those records. The record is held by reference:
        // what it contains when SerializeDirty runs is what gets written.
        GetGroup(groupId)[savedId] = savedData;
        _dirtyDataGroups.Add(groupId);
    }

    /// <summary>
    /// Writes the groups that changed. One that cannot be written keeps no other from being written; it stays marked, and
    /// its error passes on at the end.
    /// </summary>
    public void SerializeDirty()
    {
        if (_dirtyDataGroups.Count == 0)
            return;
        ExceptionDispatchInfo? failure = null;
        foreach (var groupId in _dirtyDataGroups)
        {
            try
            {
                // After DeleteAll a marked group may no longer be cached; then there is nothing to
                // write and only the mark goes.
                if (_cachedSaveDataGroups.TryGetValue(groupId, out var group))
                    Write(groupId, new SaveDataGroupWrapper(group));
                // A HashSet may lose items while it is enumerated but not gain any, so nothing
                // called from this loop may mark another group.
                _dirtyDataGroups.Remove(groupId);
            }
            catch (Exception exception)
            {
                failure ??= ExceptionDispatchInfo.Capture(exception);
            }
        }
        // Rethrows the first error with its stack trace. This comes before the time stamp, which
        // therefore stays as it was when a group threw.
        failure?.Throw();
        _saveFileManager.UpdateLastSavedDateTime();
    }

    /// <summary>Writes one record on its own, in files named after it.</summary>
    public void Serialize<T>(string savedId, T savedData) where T : class, ISavedData
    {
        // The record does not enter the cache, and Deserialize looks only inside groups, so it
        // does not find a record written only here.
        if (savedData == null)
            Log.Error(savedId + " was attempting to save a null objectToSerialize in GroupedSerializer.Serialize");
        else
            Write(savedId, savedData);
    }

    public bool Deserialize<T>(string savedId, ref T savedData) where T : class, ISavedData
    {
        // The runtime type of the passed object is stricter than T. A stored record of another
        // class, or a null one, counts as not found and leaves savedData untouched.
        var wanted = savedData?.GetType() ?? typeof(T);
        if (!GetGroup(GetSaveDataGroupId(savedId, savedData)).TryGetValue(savedId, out var stored) || !wanted.IsInstanceOfType(stored))
            return false;
        savedData = (T)stored;
        return true;
    }

    public void Delete(string savedId) => Delete([savedId]);

    public void Delete(IEnumerable<string> savedIds)
    {
        var isAnyDeleted = false;
        foreach (var savedId in savedIds)
        {
            // The lookup has loaded the group it names, so the indexer finds it. For an event id
            // the record itself may still be absent, which Remove reports as false.
            if (FindGroupIdForExistingSavedId(savedId) is not { } groupId || !_cachedSaveDataGroups[groupId].Remove(savedId))
                continue;
            _dirtyDataGroups.Add(groupId);
            isAnyDeleted = true;
        }
        // Writes once for the whole batch, along with groups that were already marked before the
        // call.
        if (isAnyDeleted)
            SerializeDirty();
    }

    public void DeleteAll()
    {
        _cachedSaveDataGroups.Clear();
        _backup.Renew();
        _saveFileManager.DeleteAll();
    }

    /// <summary>
    /// Forgets the cache and the marks but leaves the files, so unwritten changes are lost and the
    /// next access reads from disk again.
    /// </summary>
    public void DeleteCache()
    {
        _cachedSaveDataGroups.Clear();
        _dirtyDataGroups.Clear();
        _backup.Renew();
    }

    public void LoadAllMainGameContent()
    {
        foreach (var groupId in _allMainGameSaveDataGroupIds)
        {
            // Without the removal GetGroup would return the cached group instead of reading the
            // file. Changes not yet written leave the cache here; event groups stay as they are.
            _cachedSaveDataGroups.Remove(groupId);
            GetGroup(groupId);
        }
    }

    public void SetSaveFilePostFix(string postFix) => _saveFileManager.SetSaveFilePostFix(postFix);

    [GeneratedRegex(EVENT_ID_REGEX, RegexOptions.Singleline | RegexOptions.CultureInvariant)]
    private static partial Regex EventIdPattern();

    private static string? EventIdOf(string savedId)
    {
        // The pattern is anchored to the start of the text, so there is at most one match and the
        // loop returns on it.
        foreach (var match in EventIdPattern().EnumerateMatches(savedId))
            return savedId.Substring(match.Index, match.Length);
        return null;
    }

    private Dictionary<string, ISavedData?> GetGroup(string groupId)
    {
        if (_cachedSaveDataGroups.TryGetValue(groupId, out var known))
            return known;
        try
        {
            var group = SaveGroupFile.Read(groupId, _saveFileManager, _backup) ?? [];
            foreach (var (savedId, record) in group)
                if (record == null)
                    ReportUnknown(savedId);
            // Cached only after a successful read: a group that threw is tried again on the next
            // call instead of passing for empty.
            return _cachedSaveDataGroups[groupId] = group;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            throw;
        }
    }

    /// <summary>A record of a class that the game no longer has: old promotions are expected to go.</summary>
    private static void ReportUnknown(string savedId)
    {
        if (savedId.Contains("_promo_", StringComparison.Ordinal))
            Log.Warning(savedId);
        else
            Log.Error(savedId);
    }

    /// <summary>Where the id is stored; none when it is nowhere, or, with an error, in several places.</summary>
    private string? FindGroupIdForExistingSavedId(string savedId)
    {
        if (EventIdOf(savedId) is { } eventId)
        {
            Log.Info($"FindGroupIdForExistingSavedId matching key {savedId} as event key {eventId}");
            // Loads the group for the caller's sake, without checking that it contains the record.
            GetGroup(eventId);
            return eventId;
        }

        // Reads every main group not yet cached, since the saved id alone does not tell the
        // record's class. With two or more hits the result is null, so Delete removes nothing.
        var found = Array.FindAll(_allMainGameSaveDataGroupIds, groupId => GetGroup(groupId).ContainsKey(savedId));
        if (found.Length > 1)
            Log.Error($"GroupedSerializer :: Delete was called on savedId {savedId} but it was found in multiple groups. Found in groups: {string.Join(",", found)}");
        return found.Length == 1 ? found[0] : null;
    }

    private void Write<T>(string groupId, T value)
    {
        // Each form is serialized and stored separately. If the JSON step throws, the binary file
        // is already written, and a group being saved by SerializeDirty stays marked for both.
        Write(groupId, value, DataFormat.Binary);
        Write(groupId, value, DataFormat.JSON);
    }

    private void Write<T>(string groupId, T value, DataFormat dataFormat)
    {
        var postFix = SerializationUtils.GetPostFixFromDataFormat(dataFormat);
        // The id is checked first, so PreviewFilePath is asked only about a name that is not
        // blank. It answers with an empty path when the name has characters a file name cannot
        // hold.
        var problem = string.IsNullOrWhiteSpace(groupId) ? "A saveID passed in to GroupedSerializer.Serialize was empty"
            : _saveFileManager.PreviewFilePath(groupId, postFix).Length == 0 ? "PreviewFilePath return an empty string in GroupedSerializer.Serialize"
            : null;
        if (problem != null)
        {
            Log.Error($"{problem} || type of object to save: {value!.GetType().Name}. Failed to save, potential lost save data.");
            return;
        }

        // The same bytes go to the cloud service, the file and, for binary, the backup, in that
        // order. An error from SaveToFile therefore comes after the cloud call but before the
        // backup is touched.
        var bytes = SaveDataManipulator.SerializeObject(value, dataFormat);
        _cloudSavesService?.SaveValues(CloudSaveHelpers.GenerateCloudSaveData(groupId, bytes, CloudSaveDataType.Plovent, dataFormat));
        _saveFileManager.SaveToFile(groupId, postFix, bytes);
        if (dataFormat == DataFormat.Binary)
            _backup.Keep(groupId, bytes);
    }
}
