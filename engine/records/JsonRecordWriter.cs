/*
 * Turns record calls into JSON text in one buffer that is used again for each record. Begin clears
 * what the last record left, the value methods pass through to a Utf8JsonWriter over the buffer,
 * and End hands out the text. A member is announced by index alone, so the shapes of the open
 * objects are kept on a stack and the top one supplies the name.
 */
using System.Buffers;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Engine;

/// <summary>Writes records as JSON; a number that JSON does not know stands as a text ("Infinity").</summary>
internal sealed class JsonRecordWriter : RecordWriter
{
    public const string ClassNameKey = "$type";

    private static readonly JsonEncodedText s_classNameKey = JsonEncodedText.Encode(ClassNameKey);

    private readonly Stack<RecordShape> _shapes = new();
    private readonly ArrayBufferWriter<byte> _output = new(4096);
    private readonly Utf8JsonWriter _json;

    /// <summary>
    /// Validation is off, so unbalanced or misplaced calls yield broken JSON instead of an
    /// exception.
    /// </summary>
    public JsonRecordWriter() => _json = new Utf8JsonWriter(_output, new JsonWriterOptions
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        SkipValidation = true,
    });

    public override bool IsReadable => true;

    public void Begin()
    {
        ResetDepth();
        _shapes.Clear();
        _output.ResetWrittenCount();
        _json.Reset();
    }

    /// <summary>The finished text; valid until the next <see cref="Begin"/>.</summary>
    public ReadOnlySpan<byte> End()
    {
        // The JSON writer holds text back until flushed; without this the end of the record would
        // be missing.
        _json.Flush();
        return _output.WrittenSpan;
    }

    public override void Null() => _json.WriteNullValue();

    public override void Bool(bool value) => _json.WriteBooleanValue(value);

    public override void Integer(long value) => _json.WriteNumberValue(value);

    public override void Single(float value)
    {
        // The float overload writes 0.1f as 0.1; widened to double it would become
        // 0.10000000149011612.
        if (float.IsFinite(value)) _json.WriteNumberValue(value);
        else _json.WriteStringValue(NameOf(value));
    }

    public override void Double(double value)
    {
        if (double.IsFinite(value)) _json.WriteNumberValue(value);
        else _json.WriteStringValue(NameOf(value));
    }

    public override void Text(string value) => _json.WriteStringValue(value);

    public override void Member(int index) => _json.WritePropertyName(_shapes.Peek().JsonNames[index]);

    public override void Key(string key) => _json.WritePropertyName(key);

    protected override void StartObject(RecordShape shape)
    {
        _shapes.Push(shape);
        _json.WriteStartObject();
        // Written before any member, because JsonRecordReader looks for the class name only there.
        if (shape.ClassName != null) _json.WriteString(s_classNameKey, shape.ClassName);
    }

    protected override void FinishObject()
    {
        _shapes.Pop();
        _json.WriteEndObject();
    }

    /// <summary>
    /// Maps push no shape, as their entries are named through Key.
    /// </summary>
    protected override void StartMap(int count) => _json.WriteStartObject();

    protected override void FinishMap() => _json.WriteEndObject();

    protected override void StartList(int count) => _json.WriteStartArray();

    protected override void FinishList() => _json.WriteEndArray();

    /// <summary>
    /// JsonRecordReader.Double compares against exactly these spellings, so both must change
    /// together.
    /// </summary>
    private static string NameOf(double value)
        => double.IsNaN(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
}
