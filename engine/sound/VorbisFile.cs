using System.Buffers.Binary;
using NVorbis;

namespace Engine;

/// <summary>An Ogg Vorbis file and what it says of itself, which is known without decoding any of it.</summary>
internal sealed record VorbisFile(string Name, byte[] Bytes, int Channels, int Rate, int Frames)
{
    /// <summary>The first page tells channels and rate, the last one the number of frames.</summary>
    public static VorbisFile Of(string name, byte[] bytes)
    {
        var head = bytes.AsSpan().IndexOf("\u0001vorbis"u8);
        var last = bytes.AsSpan().LastIndexOf("OggS"u8);
        if (head < 0 || last < 0 || head + 16 > bytes.Length || last + 14 > bytes.Length)
            throw new InvalidDataException($"The sound \"{name}\" is no Ogg Vorbis file.");
        var rate = BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(head + 12));
        var frames = BinaryPrimitives.ReadInt64LittleEndian(bytes.AsSpan(last + 6));
        var channels = bytes[head + 11];
        if (rate <= 0 || channels is 0 or > 8 || frames is < 0 or > int.MaxValue)
            throw new InvalidDataException($"The sound \"{name}\" is broken.");
        return new VorbisFile(name, bytes, channels, rate, (int)frames);
    }

    public VorbisReader Open() => new(new MemoryStream(Bytes));
}
