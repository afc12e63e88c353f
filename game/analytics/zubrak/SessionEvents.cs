/*
 * Describes sessions, installs, players, tests, prompts, notifications and errors as events for
 * the collector. Each class works in the same two steps: its own Initialize keeps the values, and
 * EventContent later lays them out under the collector's keys. In between, the dispatcher's
 * LogEvent stamps the event with time and player data. GetEventData calls EventContent when it
 * first builds the table, so an event must be filled by then. A class that overrides
 * IncludeDeviceId also has the device id added to its table.
 */
using System.Globalization;
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;

namespace Plovent.Zubrak;

// The collector's kinds of events about who plays, and when.

[Record]
public class SessionBeginEvent : ZubrakEventBase
{
    public override string EventName => "sessionBegin";

    /// <summary>
    /// The base answers false, so an event without this override is sent without a device id.
    /// </summary>
    protected override bool IncludeDeviceId => true;

    /// <summary>
    /// An overload beside the inherited two-argument Initialize, not an override of it: there is
    /// nothing to fill here, and the dispatcher still stamps the event.
    /// </summary>
    public virtual void Initialize() { }

    /// <summary>
    /// An empty table merges nothing, so the event consists of the header, the player's data and
    /// the device id.
    /// </summary>
    public override EventTable EventContent() => [];
}

/// <summary>The duration is in seconds.</summary>
[Record]
public class SessionEndEvent : ZubrakEventBase
{
    public const string DURATION_KEY = "duration";

    /// <summary>
    /// As a number it passes AddEventData unchanged: 90.5 stays 90.5 and does not become text.
    /// </summary>
    [Stored] private double _duration;

    public override string EventName => "sessionEnd";

    public virtual void Initialize(double duration) => _duration = duration;

    public override EventTable EventContent() => new() { [DURATION_KEY] = _duration };
}

[Record]
public class InstallEvent : ZubrakEventBase
{
    public const string TYPE_KEY = "type";
    public const string SOURCE_KEY = "source";
    public const string SUBSOURCE_KEY = "subsource";
    public const string CREATIVE_ID_KEY = "creativeId";
    public const string ADVERTISING_ID_KEY = "advertisingId";
    public const string COUNTRY_KEY = "country";
    public const string CITY_KEY = "city";
    public const string REGION_KEY = "region";
    public const string ATTRIBUTION_ID_KEY = "attributionId";

    [Stored] private string? _type;
    [Stored] private string? _source;
    [Stored] private string? _subSource;
    [Stored] private string? _creativeId;
    [Stored] private string? _advertisingId;
    [Stored] private string? _city;
    [Stored] private string? _region;
    [Stored] private string? _attributionId;

    public override string EventName => "install";

    protected override bool IncludeDeviceId => true;

    /// <summary>
    /// Eight strings in a row: the compiler cannot notice two that are swapped, so check the order
    /// at every call.
    /// </summary>
    public virtual void Initialize(
        string type, string source, string subSource, string creativeId,
        string advertisingId, string city, string region, string attributionId)
    {
        _type = type;
        _source = source;
        _subSource = subSource;
        _creativeId = creativeId;
        _advertisingId = advertisingId;
        _city = city;
        _region = region;
        _attributionId = attributionId;
    }

    public override EventTable EventContent() => new()
    {
        [TYPE_KEY] = _type,
        [SOURCE_KEY] = _source,
        [SUBSOURCE_KEY] = _subSource,
        [CREATIVE_ID_KEY] = _creativeId,
        [ADVERTISING_ID_KEY] = _advertisingId,
        [COUNTRY_KEY] = "",
        [CITY_KEY] = _city,
        [REGION_KEY] = _region,
        [ATTRIBUTION_ID_KEY] = _attributionId,
    };
}

[Record]
public class PlayerDataEvent : ZubrakEventBase
{
    public const string EMAIL_KEY = "email";
    public const string SOCIAL_ID_KEY = "socialId";
    public const string ADVERTISING_ID_KEY = "advertisingId";
    public const string DEVICE_MODEL_KEY = "deviceModel";
    public const string DEVICE_OS_KEY = "deviceOs";
    public const string IP_ADDRESS_KEY = "ipAddress";
    public const string COUNTRY_KEY = "country";
    public const string LANGUAGE_KEY = "language";
    public const string CITY_KEY = "city";
    public const string REGION_KEY = "region";
    public const string LOCALE_KEY = "locale";

    [Stored] private string? _email;
    [Stored] private string? _socialId;
    [Stored] private string? _advertisingId;
    [Stored] private string? _city;
    [Stored] private string? _region;
    [Stored] private string? _deviceModel;
    [Stored] private string? _deviceOs;
    [Stored] private string? _ipAddress;
    [Stored] private string? _language;
    [Stored] private string? _locale;

    public override string EventName => "playerData";

    protected override bool IncludeDeviceId => true;

    /// <summary>
    /// Five values come from the caller. The others are read from the machine during this call and
    /// kept, so the event shows the state of this moment even if it is sent much later.
    /// </summary>
    public virtual void Initialize(string email, string socialId, string advertisingId, string city, string region)
    {
        _email = email;
        _socialId = socialId;
        _advertisingId = advertisingId;
        _city = city;
        _region = region;
        // OSArchitecture tells of the system and not of the process: on 64-bit x86 Windows the
        // text is "Desktop X64", even for a 32-bit process.
        _deviceModel = $"Desktop {RuntimeInformation.OSArchitecture}";
        _deviceOs = RuntimeInformation.OSDescription;
        _ipAddress = GetIpAddress();
        // Under the culture en-US the language is "en" and the locale "en-US". CurrentCulture
        // belongs to the running thread, so the thread that calls Initialize decides both.
        _language = CultureInfo.CurrentCulture.TwoLetterISOLanguageName;
        _locale = CultureInfo.CurrentCulture.Name;
    }

    public override EventTable EventContent() => new()
    {
        [EMAIL_KEY] = _email,
        [SOCIAL_ID_KEY] = _socialId,
        [ADVERTISING_ID_KEY] = _advertisingId,
        [DEVICE_MODEL_KEY] = _deviceModel,
        [DEVICE_OS_KEY] = _deviceOs,
        [IP_ADDRESS_KEY] = _ipAddress,
        [COUNTRY_KEY] = "",
        [LANGUAGE_KEY] = _language,
        [CITY_KEY] = _city,
        [REGION_KEY] = _region,
        [LOCALE_KEY] = _locale,
    };

    protected virtual string GetIpAddress() => NetworkInterface.GetAllNetworkInterfaces()
        .SelectMany(static network => network.GetIPProperties().DnsAddresses)
        .Select(static address => address.ToString())
        .FirstOrDefault(static address => address.Length > 0, "Unknown");
}

[Record]
public class ABTestEvent : ZubrakEventBase
{
    public const string TEST_NAME_KEY = "testName";
    public const string GROUP_NAME_KEY = "groupName";

    [Stored] private string? _testName;
    [Stored] private int _groupId;

    public override string EventName => "abTest";

    public virtual void Initialize(string testName, int groupId) =>
        (_testName, _groupId) = (testName, groupId);

    /// <summary>
    /// The group goes out as the integer itself: group 3 is the number 3, not the text "3", because
    /// AddEventData turns only null, strings and enums into text.
    /// </summary>
    public override EventTable EventContent() => new() { [TEST_NAME_KEY] = _testName, [GROUP_NAME_KEY] = _groupId };
}

[Record]
public class DownloadPromptEvent : ZubrakEventBase
{
    public const string NAME_KEY = "name";
    public const string SIZE_KEY = "size";

    [Stored] private string? _name;
    /// <summary>
    /// Already text when it arrives, so the caller chooses the unit and the format; nothing here
    /// parses or checks it.
    /// </summary>
    [Stored] private string? _size;

    public override string EventName => "downloadPrompt";

    protected override bool IncludeDeviceId => true;

    public virtual void Initialize(string name, string size) =>
        (_name, _size) = (name, size);

    public override EventTable EventContent() => new() { [NAME_KEY] = _name, [SIZE_KEY] = _size };
}

[Record]
public class PushNotificationEvent : ZubrakEventBase
{
    public const string TYPE_KEY = "type";
    public const string NAME_KEY = "name";
    public const string SOURCE_KEY = "source";
    public const string COUNT_KEY = "count";

    [Stored] private string? _type;
    [Stored] private string? _name;
    [Stored] private string? _source;
    [Stored] private int _count;

    public override string EventName => "pushNotification";

    public virtual void Initialize(string type, string name, string source, int count) =>
        (_type, _name, _source, _count) = (type, name, source, count);

    /// <summary>
    /// The three texts are cut if longer than DATA_MAX_LENGTH, and null becomes empty text. The
    /// count stays a number, and a zero is sent, not left out.
    /// </summary>
    public override EventTable EventContent() => new() { [TYPE_KEY] = _type, [NAME_KEY] = _name, [SOURCE_KEY] = _source, [COUNT_KEY] = _count };
}

[Record]
public class ErrorEvent : ZubrakEventBase
{
    public const string SOURCE_KEY = "source";
    public const string SUBSOURCE_KEY = "subsource";
    public const string TYPE_KEY = "type";
    public const string SUBTYPE_KEY = "subtype";
    public const string REASON_KEY = "reason";

    [Stored] private string? _type;
    [Stored] private string? _subType;
    [Stored] private string? _reason;
    [Stored] private string? _source;
    [Stored] private string? _subSource;

    public override string EventName => "error";

    /// <summary>
    /// The arguments start with the type, while the table below starts with the source. Values are
    /// matched by key, so the order in the table is free, but that of these five strings is not.
    /// </summary>
    public virtual void Initialize(string type, string subType, string reason, string source, string subSource) =>
        (_type, _subType, _reason, _source, _subSource) = (type, subType, reason, source, subSource);

    /// <summary>
    /// The length limit holds for each text on its own: a reason of 10,000 characters is cut to its
    /// first 8192, and the other four fields keep their full text.
    /// </summary>
    public override EventTable EventContent() => new()
    {
        [SOURCE_KEY] = _source,
        [SUBSOURCE_KEY] = _subSource,
        [TYPE_KEY] = _type,
        [SUBTYPE_KEY] = _subType,
        [REASON_KEY] = _reason,
    };
}
