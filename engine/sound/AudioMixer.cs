namespace Engine;

/// <summary>A channel of the mixer that many sources run through.</summary>
public sealed class MixerGroup : IShared
{
    private const float Silence = -80;
    private float _decibels;
    private volatile float _gain = 1;

    internal MixerGroup(string name) => Name = name;

    public string Name { get; }

    /// <summary>0 is full volume; from -80 down nothing is heard.</summary>
    public float Decibels
    {
        get => _decibels;
        set
        {
            _decibels = value;
            _gain = value <= Silence ? 0 : MathF.Pow(10, value / 20);
        }
    }

    /// <summary>How far the group has stepped back for something else: 1 is not at all.</summary>
    internal float Ducking { get; set; } = 1;

    internal float Gain => _gain * Ducking;
}

/// <summary>Brings everything that sounds together into one stereo stream.</summary>
public sealed class AudioMixer
{
    public const int SampleRate = 44100;

    /// <summary>Up to here samples pass as they are.</summary>
    public const float CleanLevel = 0.8f;

    private const float DuckedMusic = 0.35f;
    private const float DuckingSeconds = 0.15f;

    private readonly List<Voice> _voices = [];

    /// <summary>Whoever mixes works on a copy, so that the game never waits for more than the copying.</summary>
    private readonly List<Voice> _mixed = [];
    private long _mixes;

    /// <summary>Sound effects; its volume is the parameter "SFXVolume".</summary>
    public MixerGroup Effects { get; } = new("SFX");

    /// <summary>Music; its volume is the parameter "BGMVolume".</summary>
    public MixerGroup Music { get; } = new("BGM");

    /// <summary>For the game's own thread.</summary>
    internal List<Voice> Voices => _voices;

    /// <summary>How many buffers were filled: what was removed before the last one was begun is not touched any more.</summary>
    internal long Mixes => Volatile.Read(ref _mixes);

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
    public void Mix(Span<float> stereo)
    {
        stereo.Clear();
        lock (_voices)
            _mixed.AddRange(_voices);
        DuckMusic((float)stereo.Length / 2 / SampleRate);
        foreach (var voice in _mixed)
            voice.Mix(stereo);
        _mixed.Clear();
        foreach (ref var sample in stereo)
            sample = Soften(sample);
        Interlocked.Increment(ref _mixes);
    }

    internal void Add(Voice voice)
    {
        lock (_voices)
            _voices.Add(voice);
    }

    internal void Remove(Voice voice)
    {
        lock (_voices)
            _voices.Remove(voice);
    }

    /// <summary>Lets time pass where nobody listens.</summary>
    internal void Skip(double seconds)
    {
        foreach (var voice in _voices)
            voice.Skip(seconds * SampleRate);
        Interlocked.Increment(ref _mixes);
    }

    /// <summary>Many sounds at once grow dense instead of tearing: what is too loud bends towards 1.</summary>
    private static float Soften(float sample)
    {
        var loud = MathF.Abs(sample);
        if (loud <= CleanLevel)
            return sample;
        var beyond = (loud - CleanLevel) / (1 - CleanLevel);
        return MathF.CopySign(CleanLevel + (1 - CleanLevel) * beyond / (1 + beyond), sample);
    }

    private void DuckMusic(float seconds)
    {
        var wanted = 1f;
        foreach (var voice in _mixed)
            if (voice is { Group.DucksMusic: true, IsOver: false })
                wanted = DuckedMusic;
        Music.Ducking += (wanted - Music.Ducking) * MathF.Min(1, seconds / DuckingSeconds);
    }

    private MixerGroup? Find(string parameter) => parameter switch
    {
        "SFXVolume" => Effects,
        "BGMVolume" => Music,
        _ => null,
    };
}
