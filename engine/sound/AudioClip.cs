using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>A piece of sound. A short one is decoded beside the game when it is first heard, and kept while it is in use; a long one is streamed.</summary>
public sealed class AudioClip : IShared
{
    private readonly Func<byte[]>? _read;
    private SoundSamples? _samples;
    private bool _wasOpened;

    private AudioClip(string name, Func<byte[]>? read, SoundSamples? samples)
    {
        Name = name;
        _read = read;
        _samples = samples;
    }

    public string Name { get; }

    public double Seconds => Open().Seconds;

    /// <summary>A clip of Ogg Vorbis; its file is read when it is needed.</summary>
    public static AudioClip FromVorbis(string name, Func<byte[]> read) => new(name, read, null);

    /// <summary>A clip made of samples from -1 to 1, those of several channels side by side.</summary>
    public static AudioClip FromSamples(string name, ReadOnlySpan<float> samples, int channels, int sampleRate) =>
        new(name, null, new SoundSamples(samples, channels, sampleRate));

    /// <summary>The samples for one more voice; a file that cannot be read is logged and gives none.</summary>
    internal bool TryOpen([NotNullWhen(true)] out SoundSamples? samples)
    {
        try
        {
            samples = Open();
            return true;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            samples = null;
            return false;
        }
    }

    /// <summary>Forgets the samples unless they were asked for since the last time; a voice that plays them keeps its own hold.</summary>
    public void ReleaseUnheard()
    {
        if (!_wasOpened && _read is not null)
            _samples = null;
        _wasOpened = false;
    }

    private SoundSamples Open()
    {
        _wasOpened = true;
        var samples = _samples ?? new SoundSamples(VorbisFile.Of(Name, _read!()));
        if (!samples.IsStreamed)
            _samples = samples;
        return samples;
    }
}
