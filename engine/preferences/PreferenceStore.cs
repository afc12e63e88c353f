namespace Engine;

/// <summary>A player's small settings and flags: integers, floats and texts by key, kept in one file.</summary>
public sealed class PreferenceStore : IDisposable
{
    public const string FileName = "preferences.json";

    private readonly string _path;
    private readonly Values _values;
    private bool _isChanged;
    private bool _isAskedFor;

    /// <summary>The running host's store: read from its data folder now, written at the end of frames that ask for it, on pause and on quit.</summary>
    public PreferenceStore() : this(Path.Combine(GameHost.Current.DataFolder, FileName))
    {
        var host = GameHost.Current;
        host.During(FrameStage.Saving, Flush);
        host.Paused += isPaused => { if (isPaused) Write(); };
        host.Quitting += Write;
    }

    /// <summary>Reads the file when it exists.</summary>
    public PreferenceStore(string path)
    {
        _path = path;
        _values = Read(path) ?? new Values();
    }

    public bool Has(string key) => _values.Integers.ContainsKey(key) || _values.Floats.ContainsKey(key) || _values.Texts.ContainsKey(key);

    /// <summary>The value under the key, or the default when the key is missing or holds another kind.</summary>
    public int GetInt(string key, int defaultValue = 0) => _values.Integers.GetValueOrDefault(key, defaultValue);

    public float GetFloat(string key, float defaultValue = 0) => _values.Floats.GetValueOrDefault(key, defaultValue);

    public string GetString(string key, string defaultValue = "") => _values.Texts.GetValueOrDefault(key, defaultValue);

    public void SetInt(string key, int value) => Set(_values.Integers, key, value);

    public void SetFloat(string key, float value) => Set(_values.Floats, key, value);

    public void SetString(string key, string value) => Set(_values.Texts, key, value);

    public void Delete(string key)
    {
        if (_values.Integers.Remove(key) || _values.Floats.Remove(key) || _values.Texts.Remove(key)) _isChanged = true;
    }

    public void Clear()
    {
        _isChanged = true;
        _values.Integers.Clear();
        _values.Floats.Clear();
        _values.Texts.Clear();
    }

    /// <summary>Has the file written at the end of the frame.</summary>
    public void Save() => _isAskedFor = true;

    /// <summary>Writes the file when <see cref="Save"/> was called since the last time. A failed write is tried again.</summary>
    public void Flush()
    {
        if (_isAskedFor) Write();
    }

    public void Dispose() => Write();

    private void Write()
    {
        if (_isChanged) AtomicFile.Write(_path, Records.Write(_values, DataFormat.JSON), throughToDisk: true);
        _isChanged = false;
        _isAskedFor = false;
    }

    private void Set<T>(Dictionary<string, T> values, string key, T value)
    {
        if (values.TryGetValue(key, out var known) && EqualityComparer<T>.Default.Equals(known, value)) return;
        Delete(key);
        values[key] = value;
        _isChanged = true;
    }

    private static Values? Read(string path)
    {
        if (!File.Exists(path)) return null;
        try
        {
            return Records.Read<Values>(File.ReadAllBytes(path), DataFormat.JSON);
        }
        catch (RecordException damage)
        {
            // The game must start all the same; what can be saved of the file is left to its owner.
            if (GameHost.HasCurrent) Log.Error($"{path} cannot be read and is set aside. {damage.Message}");
            File.Move(path, path + ".damaged", overwrite: true);
            return null;
        }
    }

    /// <summary>The form of the file.</summary>
    private sealed class Values
    {
        [Stored("integers")] public Dictionary<string, int> Integers = [];
        [Stored("floats")] public Dictionary<string, float> Floats = [];
        [Stored("texts")] public Dictionary<string, string> Texts = [];
    }
}
