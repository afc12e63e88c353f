/*
 * Holds the stored settings of boosts and timed activatables, and creates the objects that work
 * with them. CreateEntity builds the entity and hands it the id of its settings, while
 * CreateSavedData builds the state kept under a saved id. TimedActivatableData leaves the choice
 * of entity to its subclasses. Durations are stored in seconds but handed out in milliseconds, the
 * unit in which end times are counted.
 */
namespace Plovent.Implementation;

/// <summary>A boost: what it changes while it is on.</summary>
[Record]
public class BoostData : IBoostData
{
    [Stored] private string _id = "";
    [Stored] private ModifierData[] _boostModifierDatas = [];
    [Stored] private bool _isContentSpecific;

    public BoostData()
    {
    }

    public BoostData(string id, ModifierData[] boostModifierDatas, bool isContentSpecific)
    {
        _id = id;
        _boostModifierDatas = boostModifierDatas;
        _isContentSpecific = isContentSpecific;
    }

    public string id => _id;
    public IModifierData[] modifierDatas => _boostModifierDatas;
    public bool isContentSpecific => _isContentSpecific;

    /// <summary>
    /// Two ids go in: instanceId names this one entity, and _id leads back to these settings.
    /// </summary>
    public virtual IEntity CreateEntity(string instanceId) => new Boost(instanceId, _id);

    public virtual ISavedData CreateSavedData(string savedId) => new BoostSavedData(savedId);
}

/// <summary>A boost with an end, and the longest time it can be extended to.</summary>
[Record]
public class TimedBoostData : BoostData, ITimedBoostData
{
    [Stored] private float _durationInSeconds;
    [Stored] private float _maxDurationInSeconds;

    public TimedBoostData()
    {
    }

    public TimedBoostData(string id, ModifierData[] boostModifierDatas, bool isContentSpecific, float durationInSeconds, float maxDurationInSeconds)
        : base(id, boostModifierDatas, isContentSpecific)
    {
        _durationInSeconds = durationInSeconds;
        _maxDurationInSeconds = maxDurationInSeconds;
    }

    /// <summary>
    /// Converted on each read, so 90 stored seconds come out as 90,000.
    /// </summary>
    public long duration => TimerUtil.SecondsToMilliseconds(_durationInSeconds);
    /// <summary>
    /// The cap on the remaining time when ToggleTimedBoostStateAction extends a running boost; a
    /// fresh start uses duration alone.
    /// </summary>
    public long maxDuration => TimerUtil.SecondsToMilliseconds(_maxDurationInSeconds);

    /// <summary>
    /// Has to be overridden together with CreateSavedData: a timed boost needs saved data that can
    /// hold an end time, which BoostSavedData cannot.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new TimedBoost(instanceId, id);

    public override ISavedData CreateSavedData(string savedId) => new TimedBoostSavedData(savedId);
}

/// <summary>Switches another entity on for a limited time.</summary>
public abstract class TimedActivatableData : ITimedActivatableData, ICheckedData
{
    [Stored] private string _id = "";
    /// <summary>
    /// Id of the settings of the entity to be switched on; the attribute states which kind of data
    /// it must point to.
    /// </summary>
    [Stored, GuidReference(typeof(IActivatableData))] private string _activatableId = "";
    [Stored] private float _durationInSeconds;
    [Stored] private bool _defaultActive;
    [Stored] private bool _isContentSpecific;

    protected TimedActivatableData()
    {
    }

    protected TimedActivatableData(string id, string activatableId, float durationInSeconds, bool defaultActive, bool isContentSpecific)
    {
        _id = id;
        _activatableId = activatableId;
        _durationInSeconds = durationInSeconds;
        _defaultActive = defaultActive;
        _isContentSpecific = isContentSpecific;
    }

    public string id => _id;
    public string activatableId => _activatableId;
    public long duration => TimerUtil.SecondsToMilliseconds(_durationInSeconds);
    public bool defaultActive => _defaultActive;
    public bool isContentSpecific => _isContentSpecific;

    public abstract IEntity CreateEntity(string instanceId);

    public virtual ISavedData CreateSavedData(string savedId) => new TimedActivatableSavedData(savedId);

    /// <summary>
    /// An iterator, so the check runs when the result is enumerated, not when the method is called.
    /// A duration of 0 passes, while -1 yields one message.
    /// </summary>
    public IEnumerable<string> FindFaults()
    {
        if (_durationInSeconds < 0)
            yield return $"ITimedActivatable with id {id} cannot have durationInSeconds < 0.";
    }
}

[Record]
public class BoostDataAsset : RecordAsset<BoostData>;

[Record]
public class TimedBoostDataAsset : RecordAsset<TimedBoostData>;
