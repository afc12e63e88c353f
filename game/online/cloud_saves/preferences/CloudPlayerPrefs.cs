using System.Globalization;
using System.Text.Json;

namespace Vessick.CloudSaves.PlayerPrefs.CloudPlayerPrefs;

/// <summary>A preference as the cloud holds it: its value as text, and the full name of its type.</summary>
public record struct CloudPlayerPref([field: Stored] string playerPrefKey, [field: Stored] string playerPrefValue, [field: Stored] string playerPrefType);

/// <summary>Each is one entry of the cloud's copy.</summary>
public enum CloudSavePlayerPrefGroup
{
    Progress = 0,
    StandardContent = 1,
    FTUE = 2,
    Ads = 3,
    Networking = 4,
    AgeRestricted = 5,
    Analytics = 6,
}

public enum CloudPlayerPrefStatus
{
    SUCCESS = 0,
    INVALID_TYPE = 1,
    INVALID_KEY = 2,
}

public static class CloudPlayerPrefConstants
{
    public const string StringArraySeparator = ",";
}

/// <summary>Knows which preferences belong to the player's progress. No other is sent, and no other is taken from the cloud.</summary>
public static class CloudPlayerPrefExtractor
{
    public static IReadOnlyList<(CloudSavePlayerPrefGroup Group, string Key, Type Type)> Mirrored { get; } =
    [
        (CloudSavePlayerPrefGroup.Progress, ProgressPrefs.CurrentStageIndex, typeof(int)),
        (CloudSavePlayerPrefGroup.StandardContent, StandardContent.levelCompleteKey, typeof(int)),
        (CloudSavePlayerPrefGroup.StandardContent, StandardContent.LastStageCompletedKey, typeof(string)),
        (CloudSavePlayerPrefGroup.FTUE, GameProgressSavedData.LastCompletedKey, typeof(string)),
        (CloudSavePlayerPrefGroup.FTUE, GameProgressSavedData.LastStartedKey, typeof(string)),
        (CloudSavePlayerPrefGroup.FTUE, GameProgressSavedData.CompletedStatusesKey, typeof(string[])),
        (CloudSavePlayerPrefGroup.FTUE, GameProgressSavedData.StartedStatusesKey, typeof(string[])),
        (CloudSavePlayerPrefGroup.Ads, AdManager.GDPR_SAVE_KEY, typeof(bool)),
        (CloudSavePlayerPrefGroup.Ads, AdManager.ADS_SAVE_KEY, typeof(bool)),
        (CloudSavePlayerPrefGroup.Ads, AdManager.REWARDED_SAVE_KEY, typeof(bool)),
        (CloudSavePlayerPrefGroup.Ads, AdManager.INTERSTITIALS_SAVE_KEY, typeof(bool)),
        (CloudSavePlayerPrefGroup.Ads, AdManager.BANNERS_SAVE_KEY, typeof(bool)),
        (CloudSavePlayerPrefGroup.Networking, "ApplicationData/AgeGate", typeof(bool)),
        (CloudSavePlayerPrefGroup.Networking, "ApplicationData/AgeRestricted", typeof(bool)),
        (CloudSavePlayerPrefGroup.Analytics, AnalyticsPrefs.MainGameCurrentStage, typeof(int)),
        (CloudSavePlayerPrefGroup.Analytics, AnalyticsPrefs.LevelCompletedKey, typeof(int)),
        (CloudSavePlayerPrefGroup.Analytics, AnalyticsPrefs.AssetBundleVersion, typeof(string)),
        (CloudSavePlayerPrefGroup.Analytics, AnalyticsPrefs.NumOfAdsWatchedByUser, typeof(int)),
        (CloudSavePlayerPrefGroup.Analytics, AnalyticsPrefs.AdMilestoneReported + MessagingAnalyticsModule.ProviderName, typeof(bool)),
        (CloudSavePlayerPrefGroup.Analytics, AnalyticsPrefs.AdMilestoneReported + AttributionAnalyticsModule.ProviderName, typeof(bool)),
    ];

    /// <summary>None for a key that is not mirrored.</summary>
    public static Type? TypeOf(string key) => Mirrored.FirstOrDefault(mirrored => mirrored.Key == key).Type;

    public static Dictionary<CloudSavePlayerPrefGroup, List<CloudPlayerPref>> Extract()
    {
        var groups = new Dictionary<CloudSavePlayerPrefGroup, List<CloudPlayerPref>>();
        foreach (var (group, key, type) in Mirrored)
        {
            groups.TryAdd(group, []);
            CloudPlayerPrefUtils.TryAddCloudPlayerPref(groups[group], key, type);
        }
        return groups;
    }
}

/// <summary>Turns preferences into their form in the cloud, and back.</summary>
public static class CloudPlayerPrefUtils
{
    /// <summary>Stands for a number that is not set.</summary>
    private const int Unset = -1;

    public static bool TryAddCloudPlayerPref<T>(List<CloudPlayerPref> list, string key) => TryAddCloudPlayerPref(list, key, typeof(T));

    public static bool TryAddCloudPlayerPref(List<CloudPlayerPref> list, string key, Type type)
    {
        var status = TryGetQvPlayerPrefValueAsString(key, type, out var text);
        if (status == CloudPlayerPrefStatus.SUCCESS)
            list.Add(new CloudPlayerPref(key, text, type.FullName!));
        else
            LogCloudPlayerPrefStatus(status, key);
        return status == CloudPlayerPrefStatus.SUCCESS;
    }

    public static CloudPlayerPrefStatus TryGetQvPlayerPrefValueAsString<T>(string key, out string text) => TryGetQvPlayerPrefValueAsString(key, typeof(T), out text);

    public static CloudPlayerPrefStatus TryGetQvPlayerPrefValueAsString(string key, Type type, out string text)
    {
        text = "";
        if (!QvPlayerPrefs.HasKey(key))
            return CloudPlayerPrefStatus.INVALID_KEY;
        if (type == typeof(string) && TryGetStringQvPlayerPrefValue(key, out var words))
            text = words;
        else if (type == typeof(string[]) && TryGetStringArrayQvPlayerPrefValue(key, out var parts))
            text = FormatStringArrayToString(parts);
        else if (type == typeof(float) && TryGetFloatQvPlayerPrefValue(key, out var fraction))
            text = fraction.ToString(CultureInfo.InvariantCulture);
        else if (type == typeof(int) && TryGetIntQvPlayerPrefValue(key, out var number))
            text = number.ToString(CultureInfo.InvariantCulture);
        else if (type == typeof(bool))
            text = QvPlayerPrefs.GetBool(key).ToString();
        else
            return CloudPlayerPrefStatus.INVALID_TYPE;
        return CloudPlayerPrefStatus.SUCCESS;
    }

    public static bool TryGetStringQvPlayerPrefValue(string key, out string value) => (value = QvPlayerPrefs.GetString(key)).Length > 0;

    public static bool TryGetStringArrayQvPlayerPrefValue(string key, out string[] value) =>
        (value = QvPlayerPrefs.GetStringArray(key, CloudPlayerPrefConstants.StringArraySeparator)).Length > 0;

    public static bool TryGetFloatQvPlayerPrefValue(string key, out float value) => (value = QvPlayerPrefs.GetFloat(key, Unset)) is not Unset;

    public static bool TryGetIntQvPlayerPrefValue(string key, out int value) => (value = QvPlayerPrefs.GetInt(key, Unset)) is not Unset;

    public static string FormatStringArrayToString(string[] array) => string.Join(CloudPlayerPrefConstants.StringArraySeparator, array);

    /// <summary>Neither is an error: every new player has preferences that are missing or empty.</summary>
    public static void LogCloudPlayerPrefStatus(CloudPlayerPrefStatus status, string key) => Log.Detail(
        $"[RemotePlayerPrefUtils] Error: Tried to create a cloud player pref with key {key} that {(status == CloudPlayerPrefStatus.INVALID_KEY ? "does not exist" : "is an invalid type")}.");

    public static bool CanOverWriteLocalPlayerPref(CloudPlayerPref pref) => WriterOf(pref) is not null;

    public static bool TryOverWriteLocalPlayerPref(CloudPlayerPref pref)
    {
        var write = WriterOf(pref);
        write?.Invoke();
        return write is not null;
    }

    /// <summary>None unless the key is mirrored, with this type, and the value is of it.</summary>
    private static Action? WriterOf(CloudPlayerPref pref)
    {
        var (key, value, typeName) = pref;
        return CloudPlayerPrefExtractor.TypeOf(key) is not { } type || type.FullName != typeName ? null
            : type == typeof(string) ? () => QvPlayerPrefs.SetString(key, value)
            : type == typeof(string[]) ? () => QvPlayerPrefs.SetStringArray(key, value.Split(CloudPlayerPrefConstants.StringArraySeparator))
            : type == typeof(int) && int.TryParse(value, CultureInfo.InvariantCulture, out var number) ? () => QvPlayerPrefs.SetInt(key, number)
            : type == typeof(float) && float.TryParse(value, CultureInfo.InvariantCulture, out var fraction) ? () => QvPlayerPrefs.SetFloat(key, fraction)
            : type == typeof(bool) && bool.TryParse(value, out var flag) ? () => QvPlayerPrefs.SetBool(key, flag)
            : null;
    }
}

/// <summary>Reads a group of preferences from the cloud.</summary>
public static class CloudPlayerPrefJsonUtils
{
    public const string deserializedJsonContentKey = "$rcontent";
    public const string playerPrefKey = nameof(playerPrefKey);
    public const string playerPrefValue = nameof(playerPrefValue);
    public const string playerPrefType = nameof(playerPrefType);

    public static bool TryDeserializeCloudPlayerPrefs(string json, out List<CloudPlayerPref> prefs)
    {
        prefs = [];
        try
        {
            using var document = JsonDocument.Parse(json);
            if (document.RootElement.ValueKind != JsonValueKind.Object || !document.RootElement.TryGetProperty(deserializedJsonContentKey, out var content)
                || content.ValueKind != JsonValueKind.Array || !content.EnumerateArray().All(IsValidToCreateCloudPlayerPref))
                return false;
            prefs.AddRange(content.EnumerateArray().Select(static element => new CloudPlayerPref(
                element.GetProperty(playerPrefKey).ToString(), element.GetProperty(playerPrefValue).ToString(), element.GetProperty(playerPrefType).ToString())));
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    public static bool IsValidToCreateCloudPlayerPref(JsonElement element) => element.ValueKind == JsonValueKind.Object
        && element.TryGetProperty(playerPrefKey, out _) && element.TryGetProperty(playerPrefValue, out _) && element.TryGetProperty(playerPrefType, out _);
}
