namespace Plovent.Implementation;

/// <summary>The stored form of <see cref="IUserSavedData"/>.</summary>
[Record]
public class UserSavedData : IUserSavedData, ISavedData, IInjectable
{
    [Stored] private long _timeCreated;
    [Stored] private long _timeModified;
    [Stored] private bool _isNew = true;
    [Stored] private string _contentId = "";
    [Stored] private LastActivityTime[] _lastActivityTimes = [];

    private readonly string _savedId = "";
    private ISerializer _serializer = null!;
    private ITimerService _timerService = null!;

    public UserSavedData() { }

    public UserSavedData(string savedId) => _savedId = savedId;

    public virtual long timeCreated => _timeCreated;

    public virtual long timeModified => _timeModified;

    public virtual bool isNew
    {
        get => _isNew;
        set
        {
            _isNew = value;
            Save();
        }
    }

    public virtual string contentInstanceId
    {
        get => _contentId;
        set
        {
            _contentId = value;
            Save();
        }
    }

    public virtual void Inject(IResolver resolver)
    {
        _serializer = resolver.Resolve<ISerializer>();
        _timerService = resolver.Resolve<ITimerService>();
        Load();
    }

    /// <summary>Takes over the stored copy; without one the record starts anew, also when it held something before.</summary>
    public virtual void Load()
    {
        var stored = new UserSavedData();
        var isNewRecord = !_serializer.Deserialize(_savedId, ref stored);
        Records.CopyStoredFields(stored, this);
        if (isNewRecord)
            _timeCreated = _timerService.gameTimestamp;
    }

    public virtual long GetLastActivityTime() => FindLastActivityTime()?.timestamp ?? 0;

    public virtual long GetLatestActivityTime() => FindLastActivityTime()?.latest ?? 0;

    /// <summary>Does nothing between two contents: there is nobody to note the time for.</summary>
    public virtual void SetLastActivityTime(long timestamp)
    {
        if (string.IsNullOrEmpty(_contentId))
            return;
        if (FindLastActivityTime() is { } known)
            known.SetTimestamp(timestamp);
        else
            _lastActivityTimes = [.. _lastActivityTimes, new LastActivityTime(_contentId, timestamp)];
        Save();
    }

    /// <summary>A content whose records are deleted was never played.</summary>
    public virtual void ForgetLastActivityTime(string contentId)
    {
        if (!Array.Exists(_lastActivityTimes, entry => entry.contentId == contentId))
            return;
        _lastActivityTimes = Array.FindAll(_lastActivityTimes, entry => entry.contentId != contentId);
        Save();
    }

    public virtual void Save()
    {
        _timeModified = _timerService.gameTimestamp;
        _serializer.MarkDirty(_savedId, this);
    }

    public virtual void Delete() => _serializer.Delete(_savedId);

    public virtual void Reset()
    {
        _isNew = true;
        _contentId = "";
        _lastActivityTimes = [];
        Save();
    }

    protected virtual LastActivityTime? FindLastActivityTime() => Array.Find(_lastActivityTimes, entry => entry.contentId == _contentId);

    /// <summary>When one content was last played.</summary>
    public class LastActivityTime
    {
        [Stored] private string _contentId = "";
        [Stored] private long _timestamp;
        [Stored] private long _latest;

        private LastActivityTime() { }

        public LastActivityTime(string contentId, long timestamp)
        {
            _contentId = contentId;
            _timestamp = timestamp;
        }

        public string contentId => _contentId;

        public long timestamp => _timestamp;

        public long latest => Math.Max(_latest, _timestamp);

        public void SetTimestamp(long timestamp) => (_latest, _timestamp) = (latest, timestamp);
    }
}
