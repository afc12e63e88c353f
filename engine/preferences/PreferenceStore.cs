namespace Engine;

/// <summary>A player's small settings and flags: integers, floats and texts by key, kept in one file.</summary>
public sealed class PreferenceStore : IDisposable
{
    public const string FileName = "preferences.json";

    /// <summary>The trouble of a player whose file and its copy are both damaged.</summary>
    public const string PreferencesLost = nameof(PreferencesLost);

    /// <summary>How long a change waits that nobody asked to save, and a write that failed.</summary>
    private const double SecondsToWait = 0.5;

    private readonly string _path;
    private readonly GameHost _host = GameHost.Current;
    private Values _values;
    private bool _wasStored;
    private bool _isChanged;
    private bool _isAskedFor;
    private bool _isFailing;
    private bool _isSealed;
    private double? _dueAt;

    /// <summary>The running host's store: read from its data folder now, written at the end of frames that ask for it or soon after a change, on pause and on quit.</summary>
    public PreferenceStore()
    {
        _path = Path.Combine(_host.DataFolder, FileName);
        _wasStored = File.Exists(_path);
        _values = _wasStored || File.Exists(CopyPath) ? Load() : new Values();
        _host.During(FrameStage.Saving, Flush);
        _host.Paused += isPaused => { if (isPaused) Write(); };
        _host.Quitting += Write;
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

    /// <summary>Makes changes that are on the disk when this returns, all of them in one write. When the disk refuses, none is made.</summary>
    public bool TryCommit(Action change)
    {
        var before = Records.Copy(_values);
        change();
        Write();
        if (!_isChanged) return true;
        _values = before;
        return false;
    }

    /// <summary>Writes what has changed before this returns, if the disk takes it; and all, when somebody has removed the file under the running game.</summary>
    public void SaveNow() => Write();

    /// <summary>Writes once more, and then nothing until the program ends.</summary>
    public void Seal()
    {
        Write();
        _isSealed = true;
    }

    public void Dispose() => _host.Run(Write);

    /// <summary>The tutorial's progress is here, too: without it an old tower would be taught its first lamp.</summary>
    private string CopyPath => Path.ChangeExtension(_path, ".copy.json");

    private void Flush()
    {
        if (_isChanged) _dueAt ??= GameTime.RealSeconds + SecondsToWait;
        if ((_isAskedFor && !_isFailing) || GameTime.RealSeconds >= _dueAt) Write();
    }

    private void Write()
    {
        (_isAskedFor, _dueAt) = (false, null);
        _isChanged |= _wasStored && !File.Exists(_path);
        if (!_isChanged || _isSealed) return;
        try
        {
            var bytes = Records.Write(_values, DataFormat.JSON);
            AtomicFile.Write(_path, bytes, throughToDisk: true);
            _wasStored = true;
            FileTroubles.Current.NoteWrite(FileName, _isFailing = _isChanged = false);
            _host.Guard(() => AtomicFile.Write(CopyPath, bytes));
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            if (FileTroubles.Current.NoteWrite(FileName, _isFailing = true)) Log.Exception(refusal);
        }
    }

    private void Set<T>(Dictionary<string, T> values, string key, T value)
    {
        if (values.TryGetValue(key, out var known) && EqualityComparer<T>.Default.Equals(known, value)) return;
        Delete(key);
        values[key] = value;
        _isChanged = true;
    }

    /// <summary>Where another program holds the file, its copy does as well. Where it holds both, there is no game: whatever it began with would be written over them.</summary>
    private Values Load()
    {
        try
        {
            return FileTroubles.Patiently(() => Read(_path)) ?? Rescue();
        }
        catch (Exception locked) when (FileTroubles.IsRefusal(locked))
        {
            return FileTroubles.Patiently(() => Read(CopyPath)) ?? throw new IOException(locked.Message, locked);
        }
    }

    /// <summary>None when the file is missing or damaged.</summary>
    private static Values? Read(string path)
    {
        try
        {
            return File.Exists(path) && Records.Read<Values>(File.ReadAllBytes(path), DataFormat.JSON) is { Integers: not null, Floats: not null, Texts: not null } values ? values : null;
        }
        catch (RecordException damage)
        {
            Log.Warning($"{path} cannot be read. {damage.Message}");
            return null;
        }
    }

    /// <summary>The game must start all the same; what can be saved of the damaged file is left to its owner.</summary>
    private Values Rescue()
    {
        var values = Read(CopyPath);
        FileTroubles.Current.Report(values is null ? PreferencesLost : FileTroubles.FileMended);
        if (File.Exists(_path)) _host.Guard(() => File.Copy(_path, _path + ".damaged", overwrite: true));
        _isChanged = true;
        return values ?? new Values();
    }

    /// <summary>The form of the file.</summary>
    private sealed class Values
    {
        [Stored("integers")] public Dictionary<string, int> Integers = [];
        [Stored("floats")] public Dictionary<string, float> Floats = [];
        [Stored("texts")] public Dictionary<string, string> Texts = [];
    }
}
