namespace Engine;

/// <summary>A player's small settings and flags: integers, floats and texts by key, kept in one file.</summary>
public sealed class PreferenceStore : IDisposable
{
    private readonly string? _path;
    private Values _values = new();
    private bool _isMarked;

    /// <summary>A store in memory alone, for tests and tools.</summary>
    public PreferenceStore() { }

    /// <summary>Reads the file when it exists.</summary>
    public PreferenceStore(string path)
    {
        _path = path;
        if (!File.Exists(path)) return;
        try
        {
            _values = Records.Read<Values>(File.ReadAllBytes(path), DataFormat.JSON) ?? _values;
        }
        catch (RecordException damage)
        {
            // The game must start all the same; what can be saved of the file is left to its owner.
            if (GameHost.HasCurrent) Log.Error($"{path} cannot be read and is set aside. {damage.Message}");
            File.Move(path, path + ".damaged", overwrite: true);
        }
    }

    public bool Has(string key) => _values.Integers.ContainsKey(key) || _values.Floats.ContainsKey(key) || _values.Texts.ContainsKey(key);

    /// <summary>The value under the key, or the default when the key is missing or holds another kind.</summary>
    public int GetInt(string key, int defaultValue = 0) => _values.Integers.GetValueOrDefault(key, defaultValue);

    public float GetFloat(string key, float defaultValue = 0) => _values.Floats.GetValueOrDefault(key, defaultValue);

    public string GetString(string key, string defaultValue = "") => _values.Texts.GetValueOrDefault(key, defaultValue);

    public void SetInt(string key, int value)
    {
        Delete(key);
        _values.Integers[key] = value;
    }

    public void SetFloat(string key, float value)
    {
        Delete(key);
        _values.Floats[key] = value;
    }

    public void SetString(string key, string value)
    {
        Delete(key);
        _values.Texts[key] = value;
    }

    public void Delete(string key)
    {
        _values.Integers.Remove(key);
        _values.Floats.Remove(key);
        _values.Texts.Remove(key);
    }

    public void Clear() => _values = new Values();

    /// <summary>Has the file written at the end of the frame.</summary>
    public void Save() => _isMarked = true;

    /// <summary>Writes the file when <see cref="Save"/> was called since the last time. A failed write is tried again.</summary>
    public void Flush()
    {
        if (!_isMarked) return;
        if (_path != null) AtomicFile.Write(_path, Records.Write(_values, DataFormat.JSON));
        _isMarked = false;
    }

    /// <summary>Writes what there is, marked or not: the program may end.</summary>
    public void Dispose()
    {
        Save();
        Flush();
    }

    /// <summary>The form of the file.</summary>
    private sealed class Values
    {
        [Stored] public Dictionary<string, int> Integers = [];
        [Stored] public Dictionary<string, float> Floats = [];
        [Stored] public Dictionary<string, string> Texts = [];
    }
}
