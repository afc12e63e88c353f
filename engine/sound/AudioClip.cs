using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>A piece of sound. It is decoded beside the game when it is first heard; a long one is forgotten when nothing plays it any more.</summary>
public sealed class AudioClip : IShared
{
    /// <summary>Seconds up to which a clip stays decoded: effects come again and again, music seldom changes.</summary>
    private const double ShortEnoughToKeep = 10;

    private readonly Func<byte[]>? _read;
    private SoundSamples? _samples;
    private int _players;

    private AudioClip(string name, Func<byte[]>? read, SoundSamples? samples)
    {
        Name = name;
        _read = read;
        _samples = samples;
    }

    public string Name { get; }

    public double Seconds => Samples.Seconds;

    private SoundSamples Samples => _samples ??= SoundSamples.OfVorbis(Name, _read!());

    /// <summary>A clip of Ogg Vorbis; its file is read when it is needed.</summary>
    public static AudioClip FromVorbis(string name, Func<byte[]> read) => new(name, read, null);

    /// <summary>A clip made of samples from -1 to 1, those of several channels side by side.</summary>
    public static AudioClip FromSamples(string name, ReadOnlySpan<float> samples, int channels, int sampleRate) =>
        new(name, null, SoundSamples.Of(samples, channels, sampleRate));

    /// <summary>Lends the samples to a voice; a file that cannot be read is logged and gives none.</summary>
    internal bool TryHold([NotNullWhen(true)] out SoundSamples? samples)
    {
        try
        {
            samples = Samples;
            _players++;
            return true;
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException)
        {
            Log.Exception(exception);
            samples = null;
            return false;
        }
    }

    internal void LetGo()
    {
        if (--_players == 0 && _read is not null && Seconds > ShortEnoughToKeep)
            _samples = null;
    }
}
