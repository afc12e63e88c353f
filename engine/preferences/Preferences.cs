/*
 * Forwards each call unchanged to the PreferenceStore that is a part of the current game host, so
 * the class holds no preferences of its own. Store is looked up again at each use instead of being
 * kept in a field. When GameHost.Current changes, the next call therefore goes to the new host's
 * store, and two calls in a row may reach different ones.
 */
namespace Engine;

/// <summary>The door to the running game's preferences for code that is handed no store.</summary>
public static class Preferences
{
    public static PreferenceStore Store => GameHost.Current.Part<PreferenceStore>();

    public static bool Has(string key) => Store.Has(key);

    public static int GetInt(string key, int defaultValue = 0) => Store.GetInt(key, defaultValue);

    public static float GetFloat(string key, float defaultValue = 0) => Store.GetFloat(key, defaultValue);

    public static string GetString(string key, string defaultValue = "") => Store.GetString(key, defaultValue);

    public static void SetInt(string key, int value) => Store.SetInt(key, value);

    public static void SetFloat(string key, float value) => Store.SetFloat(key, value);

    public static void SetString(string key, string value) => Store.SetString(key, value);

    public static void Delete(string key) => Store.Delete(key);

    public static void Clear() => Store.Clear();

    public static void Save() => Store.Save();

    public static void SaveNow() => Store.SaveNow();

    public static void Seal() => Store.Seal();

    public static bool TryCommit(Action change) => Store.TryCommit(change);
}
