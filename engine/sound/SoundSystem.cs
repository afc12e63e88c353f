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
    private IAudioDevice? _device;

    public SoundSystem()
    {
        _host.During(FrameStage.LateUpdate, Step);
        _host.Paused += paused => _device?.SetPaused(paused);
    }

    public AudioMixer Mixer { get; } = new();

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

    public void Dispose() => Device = null;

    internal Voice? Start(AudioSource source, AudioClip clip, float scale, bool loops)
    {
        if (!clip.TryHold(out var samples))
            return null;
        if (_device is not null)
            samples.Decode();
        var voice = new Voice(source, clip, samples, source.Output ?? Mixer.Effects) { Scale = scale, Loops = loops };
        source.Place(voice, source.SpatialBlend > 0 ? Ears : Vector2.Zero);
        Mixer.Add(voice);
        return voice;
    }

    internal void Silence(AudioSource source)
    {
        foreach (var voice in Mixer.Voices)
            if (voice.Source == source)
                voice.Stop();
    }

    private void Step()
    {
        if (_device is null)
            Mixer.Skip(_host.UnscaledDelta);
        Vector2? ears = null;
        foreach (var voice in Mixer.Voices)
        {
            if (voice.IsOver)
            {
                Mixer.Remove(voice);
                voice.Clip.LetGo();
            }
            else if (voice.Source.IsAlive())
            {
                voice.Source.Place(voice, voice.Source.SpatialBlend > 0 ? ears ??= Ears : Vector2.Zero);
            }
        }
    }
}
