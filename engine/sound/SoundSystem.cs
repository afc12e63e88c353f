using System.Numerics;

namespace Engine;

/// <summary>Whatever makes the mixed samples audible: the window opens one. Without it the game is silent and nothing else changes.</summary>
public interface IAudioDevice : IDisposable
{
    /// <summary>Begins to ask the mixer for samples, at its rate, from a thread of the device's own; false when it cannot.</summary>
    bool Start(AudioMixer mixer);

    /// <summary>Holds everything that sounds, while the game is minimized.</summary>
    void SetPaused(bool paused);
}

/// <summary>All sound of a host.</summary>
public sealed class SoundSystem : IDisposable
{
    private readonly GameHost _host = GameHost.Current;
    private readonly Stack<Voice> _spares = new();

    /// <summary>Voices that are over, but that the device's thread may be at the end of.</summary>
    private readonly List<Voice> _ended = [];
    private long _mixesAtEnd;
    private IAudioDevice? _device;

    public SoundSystem()
    {
        _host.During(FrameStage.LateUpdate, Step);
        _host.Paused += paused => _device?.SetPaused(paused);
    }

    /// <summary>A named sound began on a source.</summary>
    public event Action<AudioGroup, AudioSource>? GroupStarted;

    public AudioMixer Mixer { get; } = new();

    /// <summary>How loud the music is played now, 0 to 1, before the mixer has its say.</summary>
    public float MusicLevel
    {
        get
        {
            var level = 0f;
            foreach (var voice in Mixer.Voices)
                if (voice is { IsOver: false, IsPaused: false, IsStopping: false } && voice.Source.Output == Mixer.Music)
                    level += voice.Scale * voice.Source.Volume;
            return level;
        }
    }

    /// <summary>Whether something that is to be heard is still being decoded.</summary>
    public bool IsDecoding => _device is not null && Mixer.Voices.Exists(static voice => !voice.IsOver && voice.Samples.IsBehind);

    /// <summary>The device that plays; none means silence, in which sounds still take their time.</summary>
    public IAudioDevice? Device
    {
        get => _device;
        set
        {
            if (_device == value)
                return;
            _device?.Dispose();
            _device = value;
            if (value is null)
                return;
            foreach (var voice in Mixer.Voices)
                voice.Samples.Decode();
            if (!value.Start(Mixer))
                Device = null;
        }
    }

    internal List<AudioListener> Listeners { get; } = [];

    /// <summary>Where the player listens.</summary>
    private Vector2 Ears =>
        Listeners.Count > 0 ? Listeners[^1].Object.Position : _host.Part<DrawOrder>().Views[0].Camera?.Object.Position ?? Vector2.Zero;

    public void Dispose()
    {
        Device = null;
        foreach (var voice in Mixer.Voices)
            voice.Samples.Close();
    }

    internal Voice? Start(AudioSource source, AudioClip clip, float scale, bool loops)
    {
        if (!clip.TryOpen(out var samples))
            return null;
        if (_device is not null)
            samples.Decode();
        var voice = _spares.TryPop(out var spare) ? spare : new Voice();
        voice.Begin(source, samples, source.Output ?? Mixer.Effects, scale, loops);
        source.Place(voice, source.SpatialBlend > 0 ? Ears : Vector2.Zero);
        Mixer.Add(voice);
        return voice;
    }

    internal void Started(AudioGroup group, AudioSource source) => GroupStarted?.Invoke(group, source);

    internal void Silence(AudioSource source)
    {
        foreach (var voice in Mixer.Voices)
            if (voice.Source == source)
                voice.Stop();
    }

    internal void Silence(AudioGroup group)
    {
        foreach (var voice in Mixer.Voices)
            if (voice.Group == group)
                voice.Stop();
    }

    private void Step()
    {
        if (_device is null)
            Mixer.Skip(_host.UnscaledDelta);
        TakeBackEnded();
        Vector2? ears = null;
        for (var i = Mixer.Voices.Count - 1; i >= 0; i--)
        {
            var voice = Mixer.Voices[i];
            if (voice.IsOver)
            {
                Mixer.Remove(voice);
                voice.Samples.Close();
                if (voice.IsKept)
                    continue;
                _ended.Add(voice);
                _mixesAtEnd = Mixer.Mixes;
            }
            else if (voice.Source.IsAlive())
            {
                voice.Source.Place(voice, voice.Source.SpatialBlend > 0 ? ears ??= Ears : Vector2.Zero);
            }
        }
    }

    /// <summary>A buffer that was begun after they were removed does not hold them; the one that was under way then is over.</summary>
    private void TakeBackEnded()
    {
        if (_ended.Count == 0 || Mixer.Mixes == _mixesAtEnd)
            return;
        foreach (var voice in _ended)
        {
            voice.Forget();
            _spares.Push(voice);
        }
        _ended.Clear();
    }
}
