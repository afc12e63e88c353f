/*
 * Computes a CRC-32C eight bytes at a time, then singly for the last seven or fewer.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace Engine;

/// <summary>Tells a damaged file from a whole one (CRC-32C).</summary>
internal static class Checksum
{
    public static uint Of(ReadOnlySpan<byte> bytes)
    {
        var crc = uint.MaxValue;
        // Reading little-endian feeds the bytes in buffer order whatever the machine's own order.
        for (; bytes.Length >= sizeof(ulong); bytes = bytes[sizeof(ulong)..])
            crc = BitOperations.Crc32C(crc, BinaryPrimitives.ReadUInt64LittleEndian(bytes));
        foreach (var value in bytes) crc = BitOperations.Crc32C(crc, value);
        return ~crc;
    }
}
