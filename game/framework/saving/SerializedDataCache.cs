namespace Plovent.Implementation;

/// <summary>
/// Remembers which records belong to which content, so that those of a finished live event can be deleted without
/// loading the event.
/// </summary>
[Record]
public class SerializedDataCache : ISavedData, IInjectable
{
    [Stored] private long _timeCreated;
    [Stored] private long _timeModified;
    [Stored] private Dictionary<string, HashSet<string>> _savedIdsByContent = [];

    private readonly string _savedId = "";
    private ISerializer _serializer = null!;
    private ITimerService _timerService = null!;

    public SerializedDataCache() { }

    public SerializedDataCache(string savedId) => _savedId = savedId;

    /// <summary>A copy of the index, one entry per content.</summary>
    public virtual SavedDataIndex[] savedDataIndices =>
        [.. _savedIdsByContent.Select(entry => new SavedDataIndex(entry.Key, [.. entry.Value]))];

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
        var isNewRecord = !_serializer.Deserialize(_savedId, ref stored);
        Records.CopyStoredFields(stored, this);
        if (isNewRecord)
            _timeCreated = _timerService.gameTimestamp;
    }

    public virtual void Save()
    {
        _timeModified = _timerService.gameTimestamp;
        _serializer.MarkDirty(_savedId, this);
    }

    public virtual void Delete() => _serializer.Delete(_savedId);

    public virtual void Reset()
    {
        _savedIdsByContent = [];
        Save();
    }

    public virtual void TryAdd(string contentInstanceId, string savedId)
    {
        if (!_savedIdsByContent.TryGetValue(contentInstanceId, out var savedIds))
            _savedIdsByContent[contentInstanceId] = savedIds = [];
        savedIds.Add(savedId);
        Save();
    }

    /// <summary>Deletes every record of the content.</summary>
    public virtual void TryDelete(string contentInstanceId)
    {
        if (!_savedIdsByContent.TryGetValue(contentInstanceId, out var savedIds))
        {
            PloventLog.Log($"Content specific ISavedData under the instanceId: {contentInstanceId} not found. Nothing will be deleted.");
            return;
        }
        _serializer.Delete(savedIds);
        _savedIdsByContent.Remove(contentInstanceId);
        Save();
    }
}

/// <summary>The saved ids of one content's records.</summary>
public class SavedDataIndex
{
    public SavedDataIndex(string contentId, string[] saveIds)
    {
        this.contentId = contentId;
        this.saveIds = saveIds;
    }

    public string contentId { get; }

    public string[] saveIds { get; }
}
