namespace Plovent.Implementation;

/// <summary>
/// Base of nearly every saved record. A subclass is marked [Record], marks its own fields [Stored] and calls
/// <see cref="Save"/> after each change; it needs a parameterless constructor and one that takes the saved id. The fields
/// of a wait are marked [WaitStart] or [WaitEnd], too.
/// </summary>
public abstract class BaseSavedData : ISavedData, IInjectable
{
    [Stored] private long _timeCreated;
    [Stored] private long _timeModified;

    private readonly string _savedId = "";
    private ISerializer _serializer = null!;
    private ITimerService _timerService = null!;

    protected BaseSavedData() { }

    protected BaseSavedData(string savedId) => _savedId = savedId;

    /// <summary>The key under which the record is stored.</summary>
    public string savedId => _savedId;

    /// <summary>0 after a <see cref="Reset"/>.</summary>
    public virtual long timeCreated => _timeCreated;

    /// <summary>The time of the last <see cref="Save"/>; 0 until the first one.</summary>
    public virtual long timeModified => _timeModified;

    protected ISerializer serializer => _serializer;

    protected ITimerService timerService => _timerService;

    /// <summary>Loads the record.</summary>
    public virtual void Inject(IResolver resolver)
    {
        _serializer = resolver.Resolve<ISerializer>();
        _timerService = resolver.Resolve<ITimerService>();
        Load();
    }

    /// <summary>Takes over the stored copy. A new record reaches storage only at its first <see cref="Save"/>.</summary>
    public virtual void Load()
    {
        if (Deserialize(out var stored))
        {
            _timeCreated = stored.timeCreated;
            _timeModified = stored.timeModified;
            if (SavedWaits.BringBack(this, _timerService))
                Save();
        }
        else
        {
            _timeCreated = _timerService.gameTimestamp;
        }
    }

    /// <summary>
    /// Copies the fields of the stored copy into this record and hands the copy out; without one, a blank record and false.
    /// Copies every stored field of the class: only a record that must do more than that overrides it.
    /// </summary>
    public virtual bool Deserialize(out ISavedData savedData)
    {
        savedData = Records.New(this);
        if (!_serializer.Deserialize(_savedId, ref savedData))
            return false;
        Records.CopyStoredFields(savedData, this);
        return true;
    }

    /// <summary>Has the record written by the next autosave.</summary>
    public virtual void Save()
    {
        _timeModified = _timerService.gameTimestamp;
        _serializer.MarkDirty(_savedId, this);
    }

    /// <summary>Has the record deleted by the next autosave. A write now would store half of what is under way, the end of an episode for example.</summary>
    public virtual void Delete() => _serializer.MarkDeleted(_savedId);

    /// <summary>A subclass first returns its own fields to their initial values.</summary>
    public virtual void Reset()
    {
        _timeCreated = 0;
        _timeModified = 0;
        Save();
    }
}
