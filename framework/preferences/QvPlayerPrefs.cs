using System.Globalization;
using Services;

namespace Harrowdell.PlayerPrefs;

/// <summary>The game's typed way to the player's preferences: adds flags, lists, dates and a note of who saved last.</summary>
public static class QvPlayerPrefs
{
    /// <summary>The version of how this class stores things.</summary>
    public static readonly Version Qv_CODE_VERSION = new(1, 8);

    private const string LastSavedVersionKey = "Qv_LastSavedVersion";
    private const string CodeVersionKey = "Qv_ShardCodeVersion";
    private const string LastSaveDateKey = "Qv_LastSaveDate";

    private static readonly HostLocal<Notes?> notes = new();
    private static readonly HostLocal<List<Action<List<string>>>> keyChangeListeners = new(() => []);

    /// <summary>The version of the game that saved last, as <see cref="Init"/> found it; 0.0.0 when there is none.</summary>
    public static Version LastSavedVersion => Found.GameVersion;

    public static Version LastSavedQvVersion => Found.CodeVersion;

    /// <summary>When the preferences were last saved, in local time.</summary>
    public static DateTime LastSavedDate => Found.Date;

    private static Notes Found => notes.Value ?? new Notes(new Version(0, 0, 0), new Version(0, 0, 0), DateTime.MinValue);

    /// <summary>Reads who saved last and when, once in a run.</summary>
    public static void Init() => notes.Value ??= new Notes(GetVersion(LastSavedVersionKey), GetVersion(CodeVersionKey), GetDate(LastSaveDateKey, DateTime.MinValue));

    public static bool HasKey(string key) => Preferences.Has(key);

    public static void DeleteKey(string key) => Preferences.Delete(key);

    public static int GetInt(string key, int defValue = 0) => Preferences.GetInt(key, defValue);

    public static void SetInt(string key, int value) => Preferences.SetInt(key, value);

    public static float GetFloat(string key, float defValue = 0) => Preferences.GetFloat(key, defValue);

    public static void SetFloat(string key, float value) => Preferences.SetFloat(key, value);

    public static string GetString(string key, string defValue = "") => Preferences.GetString(key, defValue);

    public static void SetString(string key, string value) => Preferences.SetString(key, value);

    public static bool GetBool(string key, bool defValue = false) => Preferences.GetInt(key, defValue ? 1 : 0) != 0;

    public static void SetBool(string key, bool value) => Preferences.SetInt(key, value ? 1 : 0);

    /// <summary>The items under the key. A missing key gives one empty item, as an empty text does.</summary>
    public static string[] GetStringArray(string key, string separator = ",") => Preferences.GetString(key).Split(separator);

    public static void SetStringArray(string key, string[] values, string separator = ",")
    {
        if (values.Any(value => value.Contains(separator, StringComparison.Ordinal)))
            Log.Error($"{key}: Values contain separator {separator} and may not Get() correctly!");
        Preferences.SetString(key, string.Join(separator, values));
    }

    /// <summary>The instant under the key as local time.</summary>
    public static DateTime GetDate(string key, DateTime defValue) =>
        DateTime.TryParse(Preferences.GetString(key), CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var date)
            ? date.ToLocalTime()
            : defValue;

    /// <summary>Keeps the instant to the second; a time that is not in UTC counts as local.</summary>
    public static void SetDate(string key, DateTime value) =>
        Preferences.SetString(key, value.ToUniversalTime().ToString("yyyy-MM-ddTHH:mm:ssZ", CultureInfo.InvariantCulture));

    /// <summary>Notes who saved and when, and has the preferences written at the end of the frame.</summary>
    public static void Save()
    {
        SetString(LastSavedVersionKey, Platform.Current.Version);
        SetString(CodeVersionKey, Qv_CODE_VERSION.ToString());
        SetDate(LastSaveDateKey, GameTime.UtcNow);
        Preferences.Save();
    }

    /// <summary>Deletes every preference but the notes of <see cref="Save"/>.</summary>
    public static void ClearPrefs()
    {
        Preferences.Clear();
        Save();
    }

    /// <summary>Nothing in the game changes keys behind its own back: the listener is kept and never called.</summary>
    public static void AddKeyChangeListener(Action<List<string>> listener) => keyChangeListeners.Value.Add(listener);

    private static Version GetVersion(string key) => Version.TryParse(GetString(key), out var version) ? version : new Version(0, 0, 0);

    private sealed record Notes(Version GameVersion, Version CodeVersion, DateTime Date);
}
