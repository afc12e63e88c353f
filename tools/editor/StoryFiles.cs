/*
 * Applies edits to record files on disk and turns records into JSON text. Write reads each named
 * file once as StoryText, folds that file's edits over it in their order, prepares the results
 * beside their places and only then puts them there. Format serves StoryText, which calls it to
 * get elements that can be compared with the written ones. It walks a record by reflection, with
 * WriteValue and WriteFields calling each other down to plain values.
 */
using System.Buffers;
using System.Globalization;
using System.Reflection;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Plovent.Tools;

/// <summary>What is to be put into a file of records, in place of those that go: these as they were read from it.</summary>
public readonly record struct StoryEdit(string Path, IPlotPointData[] Gone, IPlotPointData[] New);

/// <summary>Writes records as designers keep them: indented, in the order of their fields, pictures and sceneries by name.</summary>
internal static class StoryFiles
{
    private static readonly JsonWriterOptions Options = new() { Indented = true, NewLine = "\n", Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>
    /// What no edit names stays as it was written, and a file without records goes.
    /// No file is replaced before all of them could be written beside their places.
    /// </summary>
    public static void Write(IReadOnlyList<StoryEdit> edits)
    {
        var old = edits.Select(edit => edit.Path).Distinct().ToDictionary(path => path, StoryText.Read);
        // Gathered from all files before any edit is applied, so that a record moved from one file
        // to another finds its old text, even when the edit that removes it is applied first.
        var written = old.Values.SelectMany(text => text.Records.Parts).ToList();
        var files = edits.GroupBy(edit => edit.Path).Select(file => (Path: file.Key, Content: file.Aggregate(old[file.Key], (text, edit) => text.Apply(edit, written)))).ToList();
        try
        {
            foreach (var (path, content) in files)
                AtomicFile.Prepare(path, Encoding.UTF8.GetBytes($"{content}"));
            foreach (var (path, content) in files)
            {
                // An emptied file was prepared like the others but is not committed; its prepared
                // copy goes in the finally block.
                if (content.IsEmpty)
                    File.Delete(path);
                else
                    AtomicFile.Commit(path);
            }
        }
        finally
        {
            foreach (var leftover in files.Select(file => file.Path + AtomicFile.NewPostfix).Where(File.Exists))
                File.Delete(leftover);
        }
    }

    public static byte[] Format(IEnumerable<IPlotPointData> records)
    {
        var bytes = new ArrayBufferWriter<byte>();
        using (var json = new Utf8JsonWriter(bytes, Options))
            WriteValue(json, records);
        return [.. bytes.WrittenSpan, (byte)'\n'];
    }

    private static void WriteValue(Utf8JsonWriter json, object? value)
    {
        switch (value)
        {
            case null:
                json.WriteNullValue();
                break;
            case bool flag:
                json.WriteBooleanValue(flag);
                break;
            case int number:
                json.WriteNumberValue(number);
                break;
            case Vector2 vector:
                // Written raw to keep a vector on one line, as in [1.5, 2], where an indented
                // array would take a line per number. The invariant culture keeps the decimal
                // point from turning into a comma.
                json.WriteRawValue(string.Create(CultureInfo.InvariantCulture, $"[{vector.X}, {vector.Y}]"));
                break;
            case Vector3 vector:
                json.WriteRawValue(string.Create(CultureInfo.InvariantCulture, $"[{vector.X}, {vector.Y}, {vector.Z}]"));
                break;
            // Strings must be caught before IEnumerable, or they would be written as arrays of
            // characters.
            case string or Enum or Color:
                json.WriteStringValue(value.ToString());
                break;
            case Sprite picture:
                json.WriteStringValue("picture:" + picture.Name);
                break;
            case Template scenery:
                json.WriteStringValue("template:" + scenery.Root.Name);
                break;
            case IEnumerable items:
                json.WriteStartArray();
                foreach (var item in items)
                    WriteValue(json, item);
                json.WriteEndArray();
                break;
            default:
                json.WriteStartObject();
                if (value is IPlotPointData)
                    json.WriteString("$type", RecordRegistry.NameOf(value.GetType()));
                WriteFields(json, value, value.GetType());
                json.WriteEndObject();
                break;
        }
    }

    private static void WriteFields(Utf8JsonWriter json, object owner, Type type)
    {
        // Base fields come first. GetFields does not return the private fields of base classes, so
        // each level is asked for its own, and DeclaredOnly keeps a field from being written
        // twice.
        if (type.BaseType is { } inherited)
            WriteFields(json, owner, inherited);
        var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
        // Reflection promises no order of fields, so they are sorted by token to keep the output
        // steady.
        foreach (var field in fields.Where(field => field.IsDefined(typeof(StoredAttribute))).OrderBy(field => field.MetadataToken))
        {
            json.WritePropertyName(field.Name.TrimStart('_'));
            WriteValue(json, field.GetValue(owner));
        }
    }
}
