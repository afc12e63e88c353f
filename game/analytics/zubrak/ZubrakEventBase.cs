/*
 * Turns an event into the table that is posted. The dispatcher calls Initialize when the event is
 * logged, and GetEventData builds the table on first use from the header, the player's data and
 * the heir's EventContent, then keeps it. AddEventData is the one way into that table: it
 * normalises texts and never replaces a key. ZubrakBatchEvent wraps the finished tables of other
 * events, and the user data classes supply the player's part.
 */
using Services;

namespace Plovent.Zubrak;

/// <summary>One event on its way to the collector.</summary>
public interface IZubrakEvent
{
    long TimestampInMilliseconds { get; }

    void Initialize(long timestampInMilliseconds, EventTable? userData);

    EventTable GetEventData();
}

/// <summary>Builds an event's table, once: the header, the player's data, then its own. Of two values with one key the first holds.</summary>
public abstract class ZubrakEventBase : IZubrakEvent
{
    public const string UUID_KEY = "uuid";
    public const string EVENT_NAME_KEY = "event";
    public const string TIMESTAMP_KEY = "timestamp";
    public const string DEVICE_ID_KEY = "deviceId";
    public const int DATA_MAX_LENGTH = 8192;

    /// <summary>
    /// Made with the object and not with the table, so an event that is sent again carries the same
    /// id.
    /// </summary>
    [Stored] private string _uuid = Guid.NewGuid().ToString();
    [Stored] private long _timestampInMilliseconds;
    [Stored] private EventTable? _userData;
    [Stored] private EventTable? _eventData;

    public abstract string EventName { get; }

    public virtual long TimestampInMilliseconds => _timestampInMilliseconds;

    public EventTable? UserData { get => _userData; set => _userData = value; }

    /// <summary>
    /// Setting a table replaces what GetEventData returns; setting null makes the next call build
    /// it anew.
    /// </summary>
    public EventTable? EventData { get => _eventData; set => _eventData = value; }

    protected virtual bool IncludeDeviceId => false;

    public virtual void Initialize(long timestampInMilliseconds, EventTable? userData)
    {
        _timestampInMilliseconds = timestampInMilliseconds;
        _userData = userData;
        // The event stays usable: it is only logged as an error, and GetEventData leaves out the
        // player's part.
        if (userData is null)
            Log.Error($"Could not initialize AnalyticsEvent: {GetType().Name}. Missing user data.");
    }

    public virtual EventTable GetEventData()
    {
        // Once built, the table no longer follows the fields, not even after another Initialize.
        if (_eventData is not null)
            return _eventData;
        var table = new EventTable();
        AddEventData(table, UUID_KEY, _uuid);
        AddEventData(table, EVENT_NAME_KEY, EventName);
        // Whole seconds, with the rest cut off: 5999 milliseconds become 5.
        AddEventData(table, TIMESTAMP_KEY, _timestampInMilliseconds / 1000);
        if (_userData is not null)
            MergeAdditionalEventData(table, _userData);
        // Merged after the header and the player's data, so an event's own "level" or "uuid" would
        // lose to theirs.
        MergeAdditionalEventData(table, EventContent());
        if (IncludeDeviceId)
            AddEventData(table, DEVICE_ID_KEY, GetDeviceId());
        return _eventData = table;
    }

    public abstract EventTable EventContent();

    protected static string GetDeviceId() => DeviceId.Current;

    protected void MergeAdditionalEventData(EventTable table, EventTable source)
    {
        foreach (var (key, value) in source)
        {
            if (table.ContainsKey(key))
                Log.Detail($"[MergeAdditionalEventData] Duplicate key found: {key}");
            else
                AddEventData(table, key, value);
        }
    }

    /// <summary>
    /// Null becomes empty text and an enum its name, such as "Monday"; numbers, booleans and lists
    /// pass as they are. TryAdd leaves an existing value in place without a word.
    /// </summary>
    protected void AddEventData(EventTable table, string key, object? value) =>
        table.TryAdd(key, value is null or string or Enum ? FormatEventData(value?.ToString()) : value);

    protected string FormatEventData(string? text)
    {
        // Null fails the length pattern and so returns here as empty text. Exactly 8192 characters
        // pass whole; of 8193 the last is lost.
        if (text is not { Length: > DATA_MAX_LENGTH })
            return text ?? "";
        Log.Warning($"{EventName} -> [{text}] is truncated to keep field size to {DATA_MAX_LENGTH}.");
        return text[..DATA_MAX_LENGTH];
    }
}

/// <summary>Several events as one.</summary>
[Record]
public class ZubrakBatchEvent : ZubrakEventBase
{
    public const string EVENTS_KEY = "events";

    [Stored] private List<EventTable> _events = [];

    public override string EventName => "batch";

    public virtual void Initialize(IEnumerable<IZubrakEvent> events, long timestampInMilliseconds, EventTable? userData)
    {
        // Stricter than the base, which only logs: the throw comes before any member is added.
        if (userData is null)
            throw new ZubrakInvalidEventException("Could not initialize ZubrakBatchEvent. Missing user data!");
        var names = "";
        foreach (var member in events)
        {
            // This builds and fixes the member's table, so each member must have been filled and
            // stamped before.
            _events.Add(member.GetEventData());
            names += member.GetType().Name + "\n";
        }
        Log.Detail("Sending batch of events " + names);
        Initialize(timestampInMilliseconds, userData);
    }

    public override EventTable EventContent() => new() { [EVENTS_KEY] = _events };
}

public interface IZubrakTimeService
{
    long GetTimestampInMilliseconds();
}

public interface IZubrakUserData
{
    EventTable GetUserData();
}

/// <summary>What the collector wants to know of the player with every event.</summary>
public abstract class ZubrakUserDataBase : IZubrakUserData
{
    public const string ID_KEY = "userId";
    public const string LEVEL_KEY = "level";
    public const string LEVEL_VERSION_KEY = "levelVersion";
    public const string ASSET_VERSION_KEY = "assetVersion";

    /// <summary>
    /// Heirs keep these current. GetUserData makes a new table at each call, so events logged
    /// earlier keep the older values.
    /// </summary>
    protected string _id = "";
    protected int _level;
    protected int _levelVersion;
    protected string _assetVersion = "";

    public virtual EventTable GetUserData() =>
        new() { [ID_KEY] = _id, [LEVEL_KEY] = _level, [LEVEL_VERSION_KEY] = _levelVersion, [ASSET_VERSION_KEY] = _assetVersion };
}
