namespace Engine;

/// <summary>On an interface that files declare: a record of a class that this program lacks is read as the given one, and not as none.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class KeepsUnreadAttribute(Type keeper) : Attribute
{
    /// <summary>An <see cref="UnreadRecord"/> that implements the interface.</summary>
    public Type Keeper { get; } = keeper;
}

/// <summary>A record of a class that this program lacks, kept as it was found: it is written again for a program that has the class.</summary>
public abstract class UnreadRecord
{
    private Members _found = new(null, [], []);

    internal void Read(RecordReader reader, ref RecordMembers members) => _found = ReadMembers(reader, ref members);

    internal void Write(RecordWriter writer) => Write(writer, _found);

    private static Members ReadMembers(RecordReader reader, ref RecordMembers members)
    {
        var found = new Members(members.ClassName, [], []);
        while (reader.NextKey(ref members, out var key))
        {
            found.Names.Add(key);
            found.Values.Add(ReadValue(reader));
        }
        return found;
    }

    private static object? ReadValue(RecordReader reader)
    {
        switch (reader.Next)
        {
            case RecordKind.Null:
                reader.Null();
                return null;
            case RecordKind.Object:
                var members = reader.BeginObject();
                return ReadMembers(reader, ref members);
            case RecordKind.List:
                var items = new List<object?>();
                var left = reader.BeginList();
                while (reader.NextItem(ref left)) items.Add(ReadValue(reader));
                return items;
            default:
                return LooseValue.Read(reader);
        }
    }

    private static void Write(RecordWriter writer, object? value)
    {
        switch (value)
        {
            case null: writer.Null(); break;
            case bool flag: writer.Bool(flag); break;
            case long number: writer.Integer(number); break;
            case double number: writer.Double(number); break;
            case string text: writer.Text(text); break;
            case List<object?> items:
                writer.BeginList(items.Count);
                items.ForEach(item => Write(writer, item));
                writer.EndList();
                break;
            case Members members:
                writer.BeginObject(new RecordShape(members.ClassName, [.. members.Names]));
                for (var i = 0; i < members.Values.Count; i++)
                {
                    writer.Member(i);
                    Write(writer, members.Values[i]);
                }
                writer.EndObject();
                break;
        }
    }

    private sealed record Members(string? ClassName, List<string> Names, List<object?> Values);
}
