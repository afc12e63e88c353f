/*
 * Walks JSON held in memory as UTF-8, one token at a time. Advance notes the kind of the next
 * token and where its bytes lie; the constructor calls it once, so the first read method already
 * finds a current token. A read method checks that token, takes its value and advances beyond it.
 * Utf8JsonReader is a ref struct and cannot be a field, so each step makes a new one from the
 * saved state and position. Objects and lists end at their closing token, and End is meant for
 * after the whole value.
 */
using System.Buffers.Text;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>Reads records from JSON as <see cref="JsonRecordWriter"/> or a designer wrote it; comments and trailing commas are welcome.</summary>
internal sealed class JsonRecordReader : RecordReader
{
    private readonly ReadOnlyMemory<byte> _bytes;
    private JsonReaderState _state;
    private int _position;
    private JsonTokenType _token;
    private int _valueStart;
    private int _valueLength;
    private string? _escapedText;

    public JsonRecordReader(ReadOnlyMemory<byte> bytes)
    {
        // Utf8JsonReader does not accept a byte order mark, so one is cut off first.
        _bytes = bytes.Span.StartsWith(Encoding.UTF8.Preamble) ? bytes[Encoding.UTF8.Preamble.Length..] : bytes;
        _state = new JsonReaderState(new JsonReaderOptions
        {
            AllowTrailingCommas = true,
            CommentHandling = JsonCommentHandling.Skip,
            MaxDepth = RecordWriter.MaxDepth * 2,
        });
        Advance();
    }

    /// <summary>
    /// A number counts as a fraction by its spelling: 100 is an integer, but 1.0 and 1e2 are
    /// fractions. Infinity and NaN show up as texts, though Double takes them.
    /// </summary>
    public override RecordKind Next => _token switch
    {
        JsonTokenType.Null => RecordKind.Null,
        JsonTokenType.True or JsonTokenType.False => RecordKind.Bool,
        JsonTokenType.Number => Value.IndexOfAny(".eE"u8) < 0 ? RecordKind.Integer : RecordKind.Fraction,
        JsonTokenType.String => RecordKind.Text,
        JsonTokenType.StartObject => RecordKind.Object,
        JsonTokenType.StartArray => RecordKind.List,
        _ => throw Error("a value is missing"),
    };

    /// <summary>Whether the member is one of those that say something about the record ("$name", "$comment") instead of belonging to it.</summary>
    private bool IsNote => Value.StartsWith("$"u8) && !Value.SequenceEqual("$type"u8);

    /// <summary>
    /// The raw bytes without quotes, and with escapes still unresolved; Letters gives the decoded
    /// text.
    /// </summary>
    private ReadOnlySpan<byte> Value => _bytes.Span.Slice(_valueStart, _valueLength);

    /// <summary>Refuses anything that follows the value.</summary>
    public void End()
    {
        // Blanks after the value leave the position short of the end, so one more step is taken;
        // the token must then be None.
        if (_position < _bytes.Length) Advance();
        if (_token != JsonTokenType.None) throw Error("the file goes on after its end");
    }

    public override void Null()
    {
        if (_token != JsonTokenType.Null) throw Unexpected("nothing");
        Advance();
    }

    public override bool Bool()
    {
        if (_token is not (JsonTokenType.True or JsonTokenType.False)) throw Unexpected("true or false");
        var value = _token == JsonTokenType.True;
        Advance();
        return value;
    }

    public override long Integer()
    {
        if (_token != JsonTokenType.Number) throw Unexpected("a whole number");
        // Utf8Parser stops at the first byte that does not fit: for 12.0 it reads 2 of 4 bytes, so
        // the number goes through Double instead. Double advances by itself, which is why this
        // branch does not.
        if (!Utf8Parser.TryParse(Value, out long value, out var length) || length != _valueLength) return ToInteger(Double());
        Advance();
        return value;
    }

    public override double Double()
    {
        double value;
        // The invariant culture keeps the point as decimal separator whatever the user's settings.
        if (_token == JsonTokenType.Number) value = double.Parse(Value, CultureInfo.InvariantCulture);
        else if (_token == JsonTokenType.String && Value.SequenceEqual("Infinity"u8)) value = double.PositiveInfinity;
        else if (_token == JsonTokenType.String && Value.SequenceEqual("-Infinity"u8)) value = double.NegativeInfinity;
        else if (_token == JsonTokenType.String && Value.SequenceEqual("NaN"u8)) value = double.NaN;
        else throw Unexpected("a number");
        Advance();
        return value;
    }

    public override string Text() => Parse(static text => text);

    public override T Parse<T>(Func<string, T> parse)
    {
        if (_token != JsonTokenType.String) throw Unexpected("a text");
        // Parsing comes before Advance, so that an Error built meanwhile still names the line of
        // this text.
        var meaning = Parse(parse, Letters());
        Advance();
        return meaning;
    }

    public override RecordMembers BeginObject()
    {
        if (_token != JsonTokenType.StartObject) throw Unexpected("an object");
        Enter();
        Advance();
        // A class name is recognised only as the first member. Otherwise nothing is consumed, and
        // that member, or the closing brace, is left for NextField or NextKey.
        if (_token != JsonTokenType.PropertyName || !Value.SequenceEqual("$type"u8)) return default;
        Advance();
        return new RecordMembers { ClassName = Text() };
    }

    public override bool NextField(ref RecordMembers members, StoredClass owner, out StoredField? field)
    {
        field = null;
        // NextKey does the closing work, leaving the level and stepping past the brace.
        if (_token == JsonTokenType.EndObject) return NextKey(ref members, out _);
        field = FieldOf(owner);
        // An unknown name is an error only when strict, and notes are let through even then. The
        // method then returns true with a null field, and the caller still has to get past the
        // value. The check precedes Advance because the message needs the name as the current
        // token.
        if (field == null && IsStrict && !IsNote)
            throw Error(Letters() == JsonRecordWriter.ClassNameKey ? "\"$type\" must come first" : $"{owner.Type.Name} has no field \"{Letters()}\"");
        Advance();
        return true;
    }

    public override bool NextKey(ref RecordMembers members, [NotNullWhen(true)] out string? key)
    {
        if (_token == JsonTokenType.EndObject)
        {
            key = null;
            Leave();
            Advance();
            return false;
        }
        key = Letters();
        Advance();
        return true;
    }

    public override int BeginList()
    {
        if (_token != JsonTokenType.StartArray) throw Unexpected("a list");
        Enter();
        Advance();
        // JSON does not announce a length; NextItem watches for the closing bracket and leaves
        // this number alone.
        return 0;
    }

    public override bool NextItem(ref int left)
    {
        if (_token != JsonTokenType.EndArray) return true;
        Leave();
        Advance();
        return false;
    }

    public override RecordException Error(string message)
    {
        var before = _bytes.Span[..Math.Min(_valueStart, _bytes.Length)];
        return new RecordException($"Line {before.Count((byte)'\n') + 1}: {message}.");
    }

    private StoredField? FieldOf(StoredClass owner)
    {
        // Short names without escapes are decoded on the stack, which spares a string per member.
        // UTF-8 never yields more chars than it has bytes, so the byte length is room enough.
        if (_escapedText != null || _valueLength > 128) return owner.Find(Letters());
        Span<char> name = stackalloc char[_valueLength];
        return owner.Find(name[..Encoding.UTF8.GetChars(Value, name)]);
    }

    private string Letters() => _escapedText ?? Encoding.UTF8.GetString(Value);

    private void Advance()
    {
        // As the final block, text that breaks off makes Read throw instead of asking for more.
        var reader = new Utf8JsonReader(_bytes.Span[_position..], isFinalBlock: true, _state);
        if (!reader.Read())
        {
            _token = JsonTokenType.None;
            return;
        }
        _token = reader.TokenType;
        var isText = _token is JsonTokenType.String or JsonTokenType.PropertyName;
        // The reader counts from the slice's start, so the old position is added before it moves
        // on. In {"a":1} the name is read from position 1 with token start 0; one more for the
        // quote gives 2, where the letter a stands.
        _valueStart = _position + (int)reader.TokenStartIndex + (isText ? 1 : 0);
        _valueLength = reader.ValueSpan.Length;
        _escapedText = reader.ValueIsEscaped ? reader.GetString() : null;
        _position += (int)reader.BytesConsumed;
        _state = reader.CurrentState;
    }
}
