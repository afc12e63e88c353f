namespace Engine;

/// <summary>A piece of sound. It is decoded when it is first played, and forgotten with the last who holds it.</summary>
public sealed class AudioClip : IShared
{
    private readonly Func<Stream>? _open;

    private AudioClip(string name, Func<Stream>? open)
    {
        Name = name;
        _open = open;
    }

    public string Name { get; }

    public double Seconds { get; private set; }

    /// <summary>A clip of Ogg Vorbis, opened when it is needed.</summary>
    public static AudioClip FromVorbis(string name, Func<Stream> open) => new(name, open);

    /// <summary>A clip made of samples from -1 to 1, those of several channels side by side.</summary>
    public static AudioClip FromSamples(string name, float[] samples, int channels, int sampleRate) =>
        new(name, null) { Seconds = (double)samples.Length / channels / sampleRate };
}
