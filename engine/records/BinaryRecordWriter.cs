using System.Buffers.Binary;
using System.Text;

namespace Engine;

/// <summary>What one value of the binary form is; the byte before it.</summary>
internal enum BinaryKind : byte
{
    Null,
    False,
    True,

    /// <summary>Seven bits a byte, lowest first; the sign is in the lowest bit.</summary>
    Integer,
    Single,
    Double,
    Text,

    /// <summary>The number of a shape, the shape itself where it comes for the first time, and the values of its fields.</summary>
    Object,
    Map,
    List,
}

/// <summary>
/// Writes records in the binary form: a mark, one value, and a checksum over both. Every value tells its kind and every
/// class its field names (once), so that a later build with other fields still reads it.
/// </summary>
internal sealed class BinaryRecordWriter : RecordWriter
{
    public static ReadOnlySpan<byte> Mark => "VKR1"u8;

    private readonly Dictionary<RecordShape, int> _shapes = new(ReferenceEqualityComparer.Instance);
    private byte[] _bytes = new byte[4096];
    private int _length;

    public override bool IsReadable => false;

    public void Begin()
    {
        ResetDepth();
        _shapes.Clear();
        _length = 0;
        Mark.CopyTo(Reserve(Mark.Length));
    }

    /// <summary>The finished file; valid until the next <see cref="Begin"/>.</summary>
    public ReadOnlySpan<byte> End()
    {
        var checksum = Checksum.Of(_bytes.AsSpan(0, _length));
        BinaryPrimitives.WriteUInt32LittleEndian(Reserve(sizeof(uint)), checksum);
        return _bytes.AsSpan(0, _length);
    }

    public override void Null() => Kind(BinaryKind.Null);

    public override void Bool(bool value) => Kind(value ? BinaryKind.True : BinaryKind.False);

    public override void Integer(long value)
    {
        Kind(BinaryKind.Integer);
        Number((ulong)(value << 1 ^ value >> 63));
    }

    public override void Single(float value)
    {
        Kind(BinaryKind.Single);
        BinaryPrimitives.WriteSingleLittleEndian(Reserve(sizeof(float)), value);
    }

    public override void Double(double value)
    {
        Kind(BinaryKind.Double);
        BinaryPrimitives.WriteDoubleLittleEndian(Reserve(sizeof(double)), value);
    }

    public override void Text(string value)
    {
        Kind(BinaryKind.Text);
        Letters(value);
    }

    public override void Member(int index) { }

    public override void Key(string key) => Letters(key);

    protected override void StartObject(RecordShape shape)
    {
        Kind(BinaryKind.Object);
        if (_shapes.TryGetValue(shape, out var known))
        {
            Number((ulong)known);
            return;
        }

        Number((ulong)_shapes.Count);
        _shapes.Add(shape, _shapes.Count);
        Letters(shape.ClassName ?? "");
        Number((ulong)shape.FieldNames.Length);
        foreach (var name in shape.FieldNames) Letters(name);
    }

    protected override void FinishObject() { }

    protected override void StartMap(int count)
    {
        Kind(BinaryKind.Map);
        Number((ulong)count);
    }

    protected override void FinishMap() { }

    protected override void StartList(int count)
    {
        Kind(BinaryKind.List);
        Number((ulong)count);
    }

    protected override void FinishList() { }

    private void Kind(BinaryKind kind) => Reserve(1)[0] = (byte)kind;

    private void Number(ulong value)
    {
        while (value >= 0x80)
        {
            Reserve(1)[0] = (byte)(value | 0x80);
            value >>= 7;
        }
        Reserve(1)[0] = (byte)value;
    }

    private void Letters(string text)
    {
        var length = Encoding.UTF8.GetByteCount(text);
        Number((ulong)length);
        Encoding.UTF8.GetBytes(text, Reserve(length));
    }

    private Span<byte> Reserve(int count)
    {
        if (_bytes.Length - _length < count) Array.Resize(ref _bytes, Math.Max(_bytes.Length * 2, _length + count));
        _length += count;
        return _bytes.AsSpan(_length - count, count);
    }
}
