using System.Text.Json;

namespace Engine;

/// <summary>The head of every object of one class in a file: the class's name, where it must be told, and the names of its fields.</summary>
internal sealed class RecordShape
{
    public RecordShape(string? className, params string[] fieldNames)
    {
        ClassName = className;
        FieldNames = fieldNames;
        JsonNames = Array.ConvertAll(fieldNames, name => JsonEncodedText.Encode(name));
    }

    public string? ClassName { get; }

    public string[] FieldNames { get; }

    public JsonEncodedText[] JsonNames { get; }
}
