/*
 * Moves one field's value between an object's memory and a record, or between two objects. The
 * untyped base lets fields of different types be handled alike; the generic subclass finds the
 * field from its owner and Offset, and leaves the value's form to its ValueCodec.
 */
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>One stored field of a class, reached through the first byte of its owner.</summary>
internal abstract class StoredField
{
    public string Name { get; set; } = "";

    public int Offset { get; set; }

    public abstract void Write(ref byte owner, RecordWriter writer);

    public abstract void Read(ref byte owner, RecordReader reader);

    public abstract void Copy(ref byte source, ref byte target, IReadOnlyDictionary<object, object>? replacements);
}

internal sealed class StoredField<T> : StoredField
{
    public override void Write(ref byte owner, RecordWriter writer) => ValueCodec<T>.Default.Write(writer, At(ref owner));

    public override void Read(ref byte owner, RecordReader reader) => At(ref owner) = ValueCodec<T>.Default.Read(reader);

    public override void Copy(ref byte source, ref byte target, IReadOnlyDictionary<object, object>? replacements)
        => At(ref target) = ValueCodec<T>.Default.Copy(At(ref source), replacements);

    /// <summary>
    /// Neither type nor bounds are checked here: Offset must be the distance in bytes from the
    /// given first byte to a field of type T.
    /// </summary>
    private ref T At(ref byte owner) => ref Unsafe.As<byte, T>(ref Unsafe.AddByteOffset(ref owner, Offset));
}
