namespace Plovent.Implementation;

/// <summary>
/// Remembers which records belong to which content, so that those of a finished live event can be deleted without
/// loading the event.
/// </summary>
[Record]
public class SerializedDataCache : ISavedData, IInjectable
{
    public const string SavedId = "serialized_data_cache";

    [Stored] private SavedDataIndex[] _savedDataIndices = [];
    [Stored] private string _savedId = "";
    [Stored] private long _timeCreated;
    [Stored] private long _timeModified;

    private ISerializer _serializer = null!;
    private ITimerService _timerService = null!;

    public SerializedDataCache() { }

    public SerializedDataCache(string savedId) => _savedId = savedId;

    /// <summary>An index made anew, in place of one that is lost.</summary>
    internal SerializedDataCache(SavedDataIndex[] indices) : this(SavedId) => _savedDataIndices = indices;

    /// <summary>One entry per content.</summary>
    public virtual SavedDataIndex[] savedDataIndices => _savedDataIndices;

    public virtual long timeCreated => _timeCreated;

    public virtual long timeModified => _timeModified;

    public virtual void Inject(IResolver resolver)
    {
        _serializer = resolver.Resolve<ISerializer>();
        _timerService = resolver.Resolve<ITimerService>();
        Load();
    }

    /// <summary>Takes over the stored copy; without one the record starts anew, also when it held something before.</summary>
    public virtual void Load()
    {
        var stored = new SerializedDataCache();
        _timeCreated = _serializer.Deserialize(_savedId, ref stored) ? stored._timeCreated : _timerService.gameTimestamp;
        _timeModified = stored._timeModified;
        _savedDataIndices = stored._savedDataIndices;
    }

    public virtual void Save()
    {
        _timeModified = _timerService.gameTimestamp;
        _serializer.MarkDirty(_savedId, this);
    }

    public virtual void Delete() => _serializer.Delete(_savedId);

    public virtual void Reset()
    {
        _savedDataIndices = [];
        Save();
    }

    public virtual void TryAdd(string contentInstanceId, string savedId)
    {
        if (Find(contentInstanceId) is { } index)
            index.Add(savedId);
        else
            _savedDataIndices = [.. _savedDataIndices, new SavedDataIndex(contentInstanceId, [savedId])];
        Save();
    }

    /// <summary>Deletes every record of the content.</summary>
    public virtual void TryDelete(string contentInstanceId)
    {
        if (Find(contentInstanceId) is not { } index)
        {
            PloventLog.Log($"Content specific ISavedData under the instanceId: {contentInstanceId} not found. Nothing will be deleted.");
            return;
        }
        _serializer.Delete(index.saveIds);
        _savedDataIndices = Array.FindAll(_savedDataIndices, other => other != index);
        Save();
    }

    private SavedDataIndex? Find(string contentInstanceId) => Array.Find(_savedDataIndices, index => index.contentId == contentInstanceId);
}

/// <summary>The saved ids of one content's records. They are kept as a set, so that nothing is built anew when one is added.</summary>
public class SavedDataIndex
{
    [Stored] private string _contentId;
    [Stored] private HashSet<string> _saveIds;

    public SavedDataIndex(string contentId, string[] saveIds)
    {
        _contentId = contentId;
        _saveIds = [.. saveIds];
    }

    private SavedDataIndex() : this("", []) { }

    public string contentId => _contentId;

    public string[] saveIds => [.. _saveIds];

    internal void Add(string savedId) => _saveIds.Add(savedId);
}
