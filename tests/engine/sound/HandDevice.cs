namespace Tests.EngineLayer;

/// <summary>A sound device that a test moves by hand, and whose samples it can look at.</summary>
internal sealed class HandDevice : IAudioDevice
{
    private AudioMixer? _mixer;

    /// <summary>Whether there is something to hear it with.</summary>
    public bool IsThere { get; set; } = true;

    public bool IsOpen => _mixer is not null;

    public bool IsLost => !IsThere;

    public bool Open(AudioMixer mixer)
    {
        _mixer = IsThere ? mixer : null;
        return IsThere;
    }

    public void Close() => _mixer = null;

    public void Dispose() { }

    public void Fill(Span<float> stereo) => _mixer!.Mix(stereo);

    /// <summary>Plays on for a while; the last sample on the left and on the right.</summary>
    public (float Left, float Right) Play(double seconds)
    {
        var buffer = new float[(int)Math.Round(seconds * AudioMixer.SampleRate) * 2];
        Fill(buffer);
        return (MathF.Round(buffer[^2], 3), MathF.Round(buffer[^1], 3));
    }
}
