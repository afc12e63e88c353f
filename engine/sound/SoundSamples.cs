using System.Buffers.Binary;
using NVorbis;

namespace Engine;

/// <summary>
/// The sound of one clip as 16-bit numbers. The length is known at once, the rest follows from a thread of its own:
/// a tune can begin while its end is still being decoded, and then costs nothing more however long it goes round.
/// </summary>
internal sealed class SoundSamples
{
    private const int DecodedAtOnce = 16384;

    private readonly string _name;
    private byte[]? _file;
    private volatile int _ready;

    private SoundSamples(string name, int channels, int rate, int frames)
    {
        _name = name;
        Channels = channels;
        Rate = rate;
        Frames = frames;
    }

    public int Channels { get; }

    /// <summary>Frames a second; a frame is one number for each channel.</summary>
    public int Rate { get; }

    public int Frames { get; }

    /// <summary>How many frames can be heard already.</summary>
    public int Ready => _ready;

    public double Seconds => (double)Frames / Rate;

    /// <summary>Valid as far as <see cref="Ready"/> says.</summary>
    public short[] Values { get; private set; } = [];

    public static SoundSamples Of(ReadOnlySpan<float> samples, int channels, int rate)
    {
        var made = new SoundSamples("", channels, rate, samples.Length / channels) { Values = new short[samples.Length] };
        made.Take(samples);
        return made;
    }

    /// <summary>Reads what the file says of itself: its first page tells channels and rate, its last one the number of frames.</summary>
    public static SoundSamples OfVorbis(string name, byte[] file)
    {
        var head = file.AsSpan().IndexOf("\u0001vorbis"u8);
        var last = file.AsSpan().LastIndexOf("OggS"u8);
        if (head < 0 || last < 0 || head + 16 > file.Length || last + 14 > file.Length)
            throw new InvalidDataException($"The sound \"{name}\" is no Ogg Vorbis file.");
        var rate = BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(head + 12));
        var frames = BinaryPrimitives.ReadInt64LittleEndian(file.AsSpan(last + 6));
        var channels = file[head + 11];
        if (rate <= 0 || channels is 0 or > 8 || frames < 0 || frames * channels > Array.MaxLength)
            throw new InvalidDataException($"The sound \"{name}\" is broken.");
        return new SoundSamples(name, channels, rate, (int)frames) { _file = file };
    }

    /// <summary>Begins to decode, once; without anyone to hear it, a clip is never decoded.</summary>
    public void Decode()
    {
        if (Interlocked.Exchange(ref _file, null) is not { } file)
            return;
        var host = GameHost.Current;
        Task.Run(() =>
        {
            try
            {
                Decode(file);
            }
            catch (Exception exception)
            {
                host.Post(() => Log.Exception(new InvalidDataException($"The sound \"{_name}\" cannot be decoded.", exception)));
            }
            // Whatever could not be decoded is silence.
            _ready = Frames;
        });
    }

    private void Decode(byte[] file)
    {
        Values = new short[Frames * Channels];
        using var reader = new VorbisReader(new MemoryStream(file));
        var buffer = new float[DecodedAtOnce * Channels];
        while (_ready < Frames && reader.ReadSamples(buffer, 0, buffer.Length) is > 0 and var count)
            Take(buffer.AsSpan(0, Math.Min(count, Values.Length - _ready * Channels)));
    }

    private void Take(ReadOnlySpan<float> samples)
    {
        var to = Values.AsSpan(_ready * Channels);
        for (var i = 0; i < samples.Length; i++)
            to[i] = (short)(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
        _ready += samples.Length / Channels;
    }
}
