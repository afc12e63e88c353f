namespace Engine;

/// <summary>A channel of the mixer that many sources run through.</summary>
public sealed class MixerGroup : IShared
{
    internal MixerGroup(string name) => Name = name;

    public string Name { get; }

    /// <summary>0 is full volume; from -80 on nothing is heard.</summary>
    public float Decibels { get; set; }

    internal float Gain => Decibels <= -80 ? 0 : MathF.Pow(10, Decibels / 20);
}

/// <summary>Brings everything that sounds together into one stereo stream.</summary>
public sealed class AudioMixer
{
    public const int SampleRate = 44100;

    /// <summary>Sound effects; its volume is the parameter "SFXVolume".</summary>
    public MixerGroup Effects { get; } = new("SFX");

    /// <summary>Music; its volume is the parameter "BGMVolume".</summary>
    public MixerGroup Music { get; } = new("BGM");

    /// <summary>Sets a volume by the name of its parameter; false when there is none of that name.</summary>
    public bool SetFloat(string parameter, float decibels)
    {
        if (Find(parameter) is not { } group)
            return false;
        group.Decibels = decibels;
        return true;
    }

    public float GetFloat(string parameter) => Find(parameter)?.Decibels ?? 0;

    /// <summary>Fills a buffer with the next samples, left and right side by side. The sound device calls it from a thread of its own.</summary>
    public void Mix(Span<float> stereo) => stereo.Clear();

    private MixerGroup? Find(string parameter) => parameter switch
    {
        "SFXVolume" => Effects,
        "BGMVolume" => Music,
        _ => null,
    };
}
