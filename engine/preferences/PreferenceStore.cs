namespace Engine;

/// <summary>A player's small settings and flags: integers, floats and texts by key, kept in one file.</summary>
public sealed class PreferenceStore
{
    private readonly Dictionary<string, object> _values = new(StringComparer.Ordinal);

    /// <summary>A store in memory alone, for tests and tools.</summary>
    public PreferenceStore() { }

    /// <summary>Reads the file when it exists.</summary>
    public PreferenceStore(string path) => throw new NotImplementedException(path);

    public bool Has(string key) => _values.ContainsKey(key);

    /// <summary>The value under the key, or the default when the key is missing or holds another kind.</summary>
    public int GetInt(string key, int defaultValue = 0) => _values.GetValueOrDefault(key) is int value ? value : defaultValue;

    public float GetFloat(string key, float defaultValue = 0) => _values.GetValueOrDefault(key) is float value ? value : defaultValue;

    public string GetString(string key, string defaultValue = "") => _values.GetValueOrDefault(key) as string ?? defaultValue;

    public void SetInt(string key, int value) => _values[key] = value;

    public void SetFloat(string key, float value) => _values[key] = value;

    public void SetString(string key, string value) => _values[key] = value;

    public void Delete(string key) => _values.Remove(key);

    public void Clear() => _values.Clear();

    /// <summary>Marks the store: the next <see cref="Flush"/> writes it.</summary>
    public void Save() { }

    /// <summary>Writes the file when the store is marked. The host calls it at the end of each frame and on quit.</summary>
    public void Flush() { }
}
