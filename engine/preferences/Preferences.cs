namespace Engine;

/// <summary>The door to the running game's preferences for code that is handed no store.</summary>
public static class Preferences
{
    /// <summary>The running game's store; one in memory until <see cref="KeepIn"/> gives it a file.</summary>
    public static PreferenceStore Store => GameHost.Current.Part<PreferenceStore>();

    /// <summary>Gives a host's preferences their file: read now, written at the end of frames that ask for it, on pause and on quit.</summary>
    public static void KeepIn(string path, GameHost host)
    {
        var store = host.Run(() => new PreferenceStore(path));
        host.SetPart(store);
        host.During(FrameStage.Saving, store.Flush);
        host.Paused += isPaused => { if (isPaused) store.Dispose(); };
        host.Quitting += store.Dispose;
    }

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
}
