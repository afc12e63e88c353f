using System.Numerics;

namespace Engine;

/// <summary>Whatever makes the mixed samples audible: the window opens one. Without it the game is silent and nothing else changes.</summary>
public interface IAudioDevice : IDisposable
{
    /// <summary>Whether nobody hears it any more, although it still asks for samples.</summary>
    bool IsLost { get; }

    /// <summary>Begins to ask the mixer for samples, at its rate, from a thread of the device's own; false when it cannot now.</summary>
    bool Open(AudioMixer mixer);

    /// <summary>Asks for no more samples. It may be opened again.</summary>
    void Close();
}

/// <summary>All sound of a host.</summary>
public sealed class SoundSystem : IDisposable
{
    /// <summary>Headsets are unplugged, monitors wake late and sound servers restart: so often the game looks whether the device has gone or come.</summary>
    private const double SecondsBetweenLooks = 5;

    /// <summary>Each try costs a part of a frame, and some systems write about it: a machine without any sound is asked less often after two minutes.</summary>
    private const double SecondsBetweenLateLooks = 30;

    private const int PromptLooks = 24;

    private readonly GameHost _host = GameHost.Current;
    private readonly Stack<Voice> _spares = new();

    /// <summary>Voices that are over, but that the device's thread may be at the end of.</summary>
    private readonly List<Voice> _ended = [];
    private long _mixesAtEnd;
    private IAudioDevice? _device;
    private bool _isOpen;
    private double _nextLook;
    private int _looksInVain;

    public SoundSystem()
    {
        _host.During(FrameStage.LateUpdate, Step);
        _host.Paused += paused =>
        {
            _looksInVain = 0;
            if (paused)
                Close();
            else
                Open();
        };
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
    public bool IsDecoding => _isOpen && Mixer.Voices.Exists(static voice => !voice.IsOver && voice.Samples.IsBehind);

    /// <summary>The device that plays. Without one, or while it cannot be opened, there is silence, in which sounds still take their time.</summary>
    public IAudioDevice? Device
    {
        get => _device;
        set
        {
            if (_device == value)
                return;
            Close();
            _device?.Dispose();
            _device = value;
            if (!_host.IsPaused)
                Open();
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
        if (_isOpen)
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

    private void Open()
    {
        _isOpen = _device?.Open(Mixer) == true;
        _looksInVain = _isOpen ? 0 : _looksInVain + 1;
        _nextLook = _host.Clock.RealSeconds + (_looksInVain > PromptLooks ? SecondsBetweenLateLooks : SecondsBetweenLooks);
        if (!_isOpen)
            return;
        foreach (var voice in Mixer.Voices)
            voice.Samples.Decode();
    }

    private void Close()
    {
        if (_isOpen)
            _device!.Close();
        _isOpen = false;
    }

    private void LookAfterDevice()
    {
        if (_device is null || _host.Clock.RealSeconds < _nextLook)
            return;
        if (_isOpen && !_device.IsLost)
            _nextLook += SecondsBetweenLooks;
        else
        {
            Close();
            Open();
        }
    }

    private void Step()
    {
        // What sounds holds its place while the game is minimized.
        if (!_host.IsPaused)
        {
            LookAfterDevice();
            if (!_isOpen)
                Mixer.Skip(_host.UnscaledDelta);
        }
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
