namespace Engine;

/// <summary>Whatever makes the mixed samples audible: the window opens one. Without it the game is silent and nothing else changes.</summary>
public interface IAudioDevice : IDisposable
{
    /// <summary>Begins to ask the mixer for samples, at its rate, from a thread of the device's own.</summary>
    void Start(AudioMixer mixer);
}

/// <summary>All sound of a host.</summary>
public sealed class SoundSystem : IDisposable
{
    private IAudioDevice? _device;

    public AudioMixer Mixer { get; } = new();

    /// <summary>Draws among the clips of a group.</summary>
    public Random Random { get; set; } = new(17);

    /// <summary>The device that plays; none means silence.</summary>
    public IAudioDevice? Device
    {
        get => _device;
        set
        {
            if (_device == value)
                return;
            _device?.Dispose();
            _device = value;
            value?.Start(Mixer);
        }
    }

    public void Dispose() => Device = null;
}
