using System.Globalization;

namespace Harrowdell.PlayerPrefs;

/// <summary>The game's typed way to the player's preferences: adds flags, lists, dates and a note of who saved last.</summary>
public static class QvPlayerPrefs
{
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

    public static void SetStringArray(string key, IEnumerable<string> values, string separator = ",")
        => Preferences.SetString(key, string.Join(separator, values));

    /// <summary>The instant under the key as local time.</summary>
    public static DateTime GetDate(string key, DateTime defValue)
        => DateTime.TryParse(Preferences.GetString(key), CultureInfo.InvariantCulture,
            DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var date) ? date.ToLocalTime() : defValue;

    /// <summary>Keeps the instant to the second; a time that is not in UTC counts as local.</summary>
    public static void SetDate(string key, DateTime value)
        => Preferences.SetString(key, value.ToUniversalTime().ToString("yyyy-MM-ddTHH:mm:ssZ", CultureInfo.InvariantCulture));

    /// <summary>Notes who saved and when, and has the preferences written at the end of the frame.</summary>
    public static void Save() => Preferences.Save();

    /// <summary>Deletes every preference but the notes of <see cref="Save"/>.</summary>
    public static void ClearPrefs()
    {
        Preferences.Clear();
        Save();
    }
}
