/*
 * Decodes one tree of values from a byte buffer that begins with a mark and ends with a checksum.
 * The constructor verifies both, and from then on a single position moves through the bytes
 * between them. Each value is a kind byte and its payload: a caller may peek at Next, then calls
 * the read method that fits. Objects, maps and lists are opened by a Begin method and stepped
 * through until the step returns false, which also leaves the nesting level. Shapes are collected
 * in the order they are met, so that later objects refer to them by number.
 */
using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Engine;

/// <summary>The head of a class's objects as a binary file holds it, matched once with the class of today.</summary>
internal sealed class BinaryShape(string? className, string[] names)
{
    private StoredClass? _owner;
    private StoredField?[] _fields = [];

    public string? ClassName { get; } = className;

    public string[] Names { get; } = names;

    public StoredField? FieldOf(StoredClass owner, Index index)
    {
        // The names are looked up again only when the owner differs from the last one, so a run of
        // objects of one class costs one Find per name. An entry may be null, and NextField passes
        // that on.
        if (_owner != owner)
        {
            _owner = owner;
            _fields = Array.ConvertAll(Names, owner.Find);
        }
        return _fields[index];
    }
}

/// <summary>Reads what <see cref="BinaryRecordWriter"/> wrote. Lengths are checked before anything is made of them: files also come from the cloud.</summary>
internal sealed class BinaryRecordReader : RecordReader
{
    private readonly ReadOnlyMemory<byte> _bytes;
    private readonly List<BinaryShape> _shapes = [];
    private int _position;

    public BinaryRecordReader(ReadOnlyMemory<byte> bytes)
    {
        var mark = BinaryRecordWriter.Mark;
        // The length is tested first: with a four-byte mark anything under 8 bytes stops here, so
        // the end computed next cannot fall before the mark.
        if (bytes.Length < mark.Length + sizeof(uint) || !bytes.Span.StartsWith(mark)) throw new RecordException("These bytes are no record file.");
        var end = bytes.Length - sizeof(uint);
        if (BinaryPrimitives.ReadUInt32LittleEndian(bytes.Span[end..]) != Checksum.Of(bytes.Span[..end])) throw new RecordException("The record file is damaged.");
        // Dropping the checksum makes the end of the buffer the end of the value, which is what
        // Count and Span measure against.
        _bytes = bytes[..end];
        _position = mark.Length;
    }

    /// <summary>
    /// Looks without moving, because the method called next reads the kind byte again. Both widths
    /// of fraction look alike here, and so do shaped objects and maps.
    /// </summary>
    public override RecordKind Next => (BinaryKind)Span(1)[0] switch
    {
        BinaryKind.Null => RecordKind.Null,
        BinaryKind.False or BinaryKind.True => RecordKind.Bool,
        BinaryKind.Integer => RecordKind.Integer,
        BinaryKind.Single or BinaryKind.Double => RecordKind.Fraction,
        BinaryKind.Text => RecordKind.Text,
        BinaryKind.Object or BinaryKind.Map => RecordKind.Object,
        BinaryKind.List => RecordKind.List,
        _ => throw Error("unknown kind of value"),
    };

    public override void Null()
    {
        if (Kind() != BinaryKind.Null) throw Before("nothing");
    }

    public override bool Bool() => Kind() switch
    {
        BinaryKind.True => true,
        BinaryKind.False => false,
        _ => throw Before("true or false"),
    };

    public override long Integer()
    {
        switch (Kind())
        {
            case BinaryKind.Integer:
                var value = Number();
                // Undoes the writer's folding of the sign into the lowest bit: 4 gives 2 ^ 0 = 2,
                // and 5 gives 2 ^ -1 = -3.
                return (long)(value >> 1) ^ -(long)(value & 1);
            case BinaryKind.Single: return ToInteger(BinaryPrimitives.ReadSingleLittleEndian(Take(sizeof(float))));
            case BinaryKind.Double: return ToInteger(BinaryPrimitives.ReadDoubleLittleEndian(Take(sizeof(double))));
            default: throw Before("a whole number");
        }
    }

    public override double Double()
    {
        switch (Kind())
        {
            case BinaryKind.Single: return BinaryPrimitives.ReadSingleLittleEndian(Take(sizeof(float)));
            case BinaryKind.Double: return BinaryPrimitives.ReadDoubleLittleEndian(Take(sizeof(double)));
            case BinaryKind.Integer:
                // Goes back onto the kind byte, since Integer reads it for itself.
                _position--;
                return Integer();
            default: throw Before("a number");
        }
    }

    public override string Text() => Kind() == BinaryKind.Text ? Letters() : throw Before("a text");

    public override T Parse<T>(Func<string, T> parse) => Parse(parse, Text());

    public override RecordMembers BeginObject()
    {
        var kind = Kind();
        if (kind is not (BinaryKind.Object or BinaryKind.Map)) throw Before("an object");
        Enter();
        // A map has no shape; its keys stand in the stream before each value, and the missing
        // Shape tells NextField and NextKey to read them there.
        if (kind == BinaryKind.Map) return new RecordMembers { Left = Count() };

        var number = Number();
        // Shapes are numbered by first appearance. With shapes 0 and 1 known, 2 announces a new
        // one whose definition follows, and 3 is refused. Comparing before the cast keeps the
        // index within the list.
        if (number == (ulong)_shapes.Count) _shapes.Add(NewShape());
        else if (number > (ulong)_shapes.Count) throw Error("unknown shape");
        var shape = _shapes[(int)number];
        return new RecordMembers { ClassName = shape.ClassName, Shape = shape, Left = shape.Names.Length };
    }

    public override bool NextField(ref RecordMembers members, StoredClass owner, out StoredField? field)
    {
        field = null;
        if (!StepIn(ref members)) return false;
        // StepIn has already lowered Left, hence the + 1. With three names Left goes from 3 to 2
        // and ^3 is the first name; at the last field Left is 0 and ^1 is the third.
        field = members.Shape is { } shape ? shape.FieldOf(owner, ^(members.Left + 1)) : owner.Find(Letters());
        return true;
    }

    public override bool NextKey(ref RecordMembers members, [NotNullWhen(true)] out string? key)
    {
        key = null;
        if (!StepIn(ref members)) return false;
        key = members.Shape is { } shape ? shape.Names[^(members.Left + 1)] : Letters();
        return true;
    }

    public override int BeginList()
    {
        if (Kind() != BinaryKind.List) throw Before("a list");
        Enter();
        return Count();
    }

    public override bool NextItem(ref int left)
    {
        // The call that returns false also undoes the Enter of BeginList, so a list must be
        // stepped to its end, and not beyond it.
        if (left-- > 0) return true;
        Leave();
        return false;
    }

    public override RecordException Error(string message) => new($"At byte {_position}: {message}.");

    private bool StepIn(ref RecordMembers members)
    {
        if (members.Left-- > 0) return true;
        Leave();
        return false;
    }

    private BinaryShape NewShape()
    {
        var className = Letters();
        var names = new string[Count()];
        for (var i = 0; i < names.Length; i++) names[i] = Letters();
        // The writer stores a missing class name as an empty text, so it is turned back into null.
        return new BinaryShape(className.Length == 0 ? null : className, names);
    }

    private RecordException Before(string expected)
    {
        // Kind has moved past the byte, so this puts the position back on the refused value before
        // the error is built.
        _position--;
        return Unexpected(expected);
    }

    private BinaryKind Kind() => (BinaryKind)Take(1)[0];

    /// <summary>How many things follow; each takes a byte at least.</summary>
    private int Count()
    {
        var count = Number();
        // Checked before a caller allocates: with 10 bytes left a count of 11 cannot be met. The
        // bound also makes the cast to int fit.
        return count <= (ulong)(_bytes.Length - _position) ? (int)count : throw Error("the file ends too early");
    }

    private string Letters() => Encoding.UTF8.GetString(Take(Count()));

    private ulong Number()
    {
        var value = 0ul;
        // The low seven bits of each byte are payload, and a set high bit means more follow: AC 02
        // gives 44 + (2 << 7) = 300. Ten bytes that all ask for more are refused.
        for (var shift = 0; shift < 64; shift += 7)
        {
            var part = Take(1)[0];
            value |= (ulong)(part & 0x7F) << shift;
            if (part < 0x80) return value;
        }
        throw Error("a number is too long");
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        var taken = Span(count);
        _position += count;
        return taken;
    }

    private ReadOnlySpan<byte> Span(int count)
        => count <= _bytes.Length - _position ? _bytes.Span.Slice(_position, count) : throw Error("the file ends too early");
}
