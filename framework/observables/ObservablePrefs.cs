namespace Harrowdell.PlayerPrefs;

/// <summary>An observable value that lives in the player's preferences and writes itself when it changes.</summary>
public abstract class ObservablePref<T> : Observable<T>
{
    protected string key = null!;
    protected T defaultValue = default!;

    public void Initialize(string key, T defaultValue)
    {
        this.key = key;
        this.defaultValue = defaultValue;
        LoadPref();
        AddObserver(SavePref);
    }

    public void Save() => SavePref();

    protected abstract void LoadPref();
    protected abstract void SavePref();
}

public class ObservablePrefBool : ObservablePref<bool>
{
    protected override void LoadPref() => value = QvPlayerPrefs.GetBool(key, defaultValue);

    protected override void SavePref()
    {
        QvPlayerPrefs.SetBool(key, value);
        QvPlayerPrefs.Save();
    }
}

/// <summary>Preferences that share a prefix, each made when it is first asked for.</summary>
public class ObservablePrefDictionary<TObservable, TValue>(string keyPrefix, TValue defaultValue)
    where TObservable : ObservablePref<TValue>, new()
{
    private readonly Dictionary<string, TObservable> values = [];

    public TObservable this[string key]
    {
        get
        {
            var fullKey = keyPrefix + key;
            if (values.TryGetValue(fullKey, out var known))
                return known;
            var made = new TObservable();
            made.Initialize(fullKey, defaultValue);
            return values[fullKey] = made;
        }
    }
}
