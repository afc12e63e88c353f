using System.Globalization;
using System.Text;

namespace Vessick.CloudSaves;

/// <summary>The keys of the cloud's copy.</summary>
public static class CloudSaveKeyNames
{
    public const string LastSavedKey = "__LastSavedUTC";
    public const string LastDeviceId = "__LastDeviceID";

    /// <summary>The groups of which the copy consists, with commas between them. Others are left over from an earlier tower.</summary>
    public const string Groups = "__Groups";

    public const string PloventDataPrefix = "SAVEDATA_";
    public const string PlayerPrefPrefix = "PlayerPref_";
    public const string BinaryDataPrefix = "BN_";
    public const string JSONDataPrefix = "JS_";
    public const string ArrayPrefix = "ARR_";
    public const string PloventBinaryPrefix = PloventDataPrefix + BinaryDataPrefix;
    public const string PloventJSONPrefix = PloventDataPrefix + JSONDataPrefix;
    public const string PlayerPrefDataArrayPrefix = PlayerPrefPrefix + ArrayPrefix;
    public const string PlayerPrefDataBinaryPrefix = PlayerPrefPrefix + BinaryDataPrefix;
    public const string PlayerPrefDataJsonPrefix = PlayerPrefPrefix + JSONDataPrefix;

    public static IReadOnlyList<string> MetadataKeys { get; } = [LastSavedKey, LastDeviceId];
}

/// <summary>The preferences in which the cloud saves keep their own state.</summary>
public static class CloudSavePrefNames
{
    public const string CloudSaveUserPrefPrefix = "CS_";
    public const string CurrentCloudSaveFileWritingStatus = CloudSaveUserPrefPrefix + "CurrentCloudSaveFileWritingStatus";
    public const string ForceLoadCloudSaves = CloudSaveUserPrefPrefix + "ForceLoadCloudSaves";

    /// <summary>Which copy was loaded last. It counts until the folder has notes of its own, which the <see cref="OwnCopies"/> keep.</summary>
    public const string LoadedCopy = CloudSaveUserPrefPrefix + "LoadedCopy";
}

/// <summary>Names and encodes cloud entries.</summary>
public static class CloudSaveHelpers
{
    public static string GetCloudSaveDataEntryPrefix(string dataId, CloudSaveDataType dataType, DataFormat format) =>
        dataType switch { CloudSaveDataType.Plovent => CloudSaveKeyNames.PloventDataPrefix, CloudSaveDataType.PlayerPref => CloudSaveKeyNames.PlayerPrefPrefix, _ => "" }
        + format switch { DataFormat.Binary => CloudSaveKeyNames.BinaryDataPrefix, DataFormat.JSON => CloudSaveKeyNames.JSONDataPrefix, _ => "" }
        + dataId;

    public static string? FormatDataForCloudSaves(byte[] bytes, DataFormat format)
    {
        if (format is DataFormat.Binary or DataFormat.JSON)
            return format == DataFormat.Binary ? Convert.ToBase64String(bytes) : Encoding.UTF8.GetString(bytes);
        Log.Error($"[CloudSaveHelpers] Error: {format} is not supported. Unable to data.");
        return null;
    }

    public static Dictionary<string, object> GenerateCloudSaveData(string dataId, byte[] bytes, CloudSaveDataType dataType, DataFormat format) =>
        FormatDataForCloudSaves(bytes, format) is { } text ? new() { [GetCloudSaveDataEntryPrefix(dataId, dataType, format)] = text } : [];

    public static Dictionary<string, object> GenerateCloudSaveData<T>(string dataId, T objectToSave, CloudSaveDataType dataType, DataFormat format) =>
        GenerateCloudSaveData(dataId, SaveDataManipulator.SerializeObject(objectToSave, format), dataType, format);

    public static string FormatTime(DateTime utc) => utc.ToString("yyyy-MM-ddTHH:mm:ss.fffZ", CultureInfo.InvariantCulture);

    /// <summary>A time without a zone counts as UTC.</summary>
    public static DateTime? ParseTime(string? text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var time) ? time : null;

    public static string GetCloudSaveDeviceIdentifier() => Services.DeviceId.Current;

    public static bool GetForceLoadCloudSavesPrefVal() => QvPlayerPrefs.GetBool(CloudSavePrefNames.ForceLoadCloudSaves);

    public static void SetForceLoadCloudSavesPrefVal(bool value) => QvPlayerPrefs.SetBool(CloudSavePrefNames.ForceLoadCloudSaves, value);
}
