namespace StorySequence;

public interface IPreference<T>
{
    string Key { get; }
    T Value { get; set; }
    T Default { get; }
}

public abstract class PreferenceBase<T> : IPreference<T>
{
    public abstract string Key { get; }
    public abstract T Value { get; set; }
    public abstract T Default { get; }
}

/// <summary>A switch that is on only while 1 is stored for it.</summary>
public class PlayerPreferenceBool(string key, bool defaultValue = false) : PreferenceBase<bool>
{
    public override string Key => key;
    public override bool Value { get => Preferences.GetInt(key) == 1; set => Preferences.SetInt(key, value ? 1 : 0); }
    public override bool Default => defaultValue;
}

public static class PlayerPreferencesManager
{
    /// <summary>Whether the panel names the script and its frame.</summary>
    public static readonly PlayerPreferenceBool IsSequenceLabelEnabled = new(StorySequencePanel.DEBUG_LABEL_PREFS);
}
