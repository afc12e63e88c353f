using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// Values in a field declared as object. Texts, flags, lists and tables stand as they are; every other value brings the
/// name of its type, so that an int comes back as an int and not as some number.
/// </summary>
internal static class LooseValue
{
    private static readonly Tag[] s_simpleTags =
    [
        new Tag<int>("int"), new Tag<long>("long"), new Tag<float>("float"), new Tag<double>("double"),
        new Tag<decimal>("decimal"), new Tag<DateTime>("date"), new Tag<TimeSpan>("duration"),
    ];

    private static readonly ConcurrentDictionary<Type, Tag> s_tags = new(s_simpleTags.ToDictionary(tag => tag.Type));

    /// <summary>False when the value is a record, which has a form of its own.</summary>
    public static bool Write(RecordWriter writer, object value)
    {
        switch (value)
        {
            case string text: writer.Text(text); return true;
            case bool flag: writer.Bool(flag); return true;
            case IDictionary table: WriteTable(writer, table); return true;
            case IList list: WriteList(writer, list); return true;
        }
        if (TagOf(value.GetType()) is not { } tag) return false;
        writer.BeginObject(tag.Shape);
        writer.Member(0);
        tag.Write(writer, value);
        writer.EndObject();
        return true;
    }

    /// <summary>Reads anything but an object.</summary>
    public static object? Read(RecordReader reader) => reader.Next switch
    {
        RecordKind.Text => reader.Text(),
        RecordKind.Bool => reader.Bool(),
        RecordKind.Integer => reader.Integer(),
        RecordKind.Fraction => reader.Double(),
        _ => ValueCodec<List<object?>>.Default.Read(reader),
    };

    /// <summary>Reads an object that was begun, when it is a tagged value or a table.</summary>
    public static bool TryRead(RecordReader reader, ref RecordMembers members, [NotNullWhen(true)] out object? value)
    {
        value = null;
        var name = members.ClassName;
        if (name == null)
        {
            if (reader.IsStrict) return false;
            var table = new Dictionary<string, object?>();
            while (reader.NextKey(ref members, out var key)) table[key] = ValueCodec<object?>.Default.Read(reader);
            value = table;
            return true;
        }

        var tag = Array.Find(s_simpleTags, tag => tag.Shape.ClassName == name)
            ?? (RecordRegistry.Find(name) is { IsEnum: true } type ? TagOf(type) : null);
        if (tag == null) return false;
        if (!reader.NextKey(ref members, out _)) throw reader.Error("the value is missing");
        value = tag.Read(reader);
        reader.SkipRest(ref members);
        return true;
    }

    private static void WriteTable(RecordWriter writer, IDictionary table)
    {
        writer.BeginMap(table.Count);
        foreach (DictionaryEntry entry in table)
        {
            writer.Key(entry.Key as string ?? throw new RecordException($"{table.GetType()} must have texts as keys to be stored."));
            ValueCodec<object?>.Default.Write(writer, entry.Value);
        }
        writer.EndMap();
    }

    private static void WriteList(RecordWriter writer, IList list)
    {
        writer.BeginList(list.Count);
        foreach (var item in list) ValueCodec<object?>.Default.Write(writer, item);
        writer.EndList();
    }

    private static Tag? TagOf(Type type)
    {
        if (s_tags.TryGetValue(type, out var known)) return known;
        if (!type.IsEnum || RecordRegistry.NameOf(type) is not { } name) return null;
        return s_tags.GetOrAdd(type, (Tag)Activator.CreateInstance(typeof(Tag<>).MakeGenericType(type), name)!);
    }

    private abstract class Tag(Type type, string name)
    {
        public Type Type { get; } = type;

        public RecordShape Shape { get; } = new(name, "$value");

        public abstract void Write(RecordWriter writer, object value);

        public abstract object Read(RecordReader reader);
    }

    private sealed class Tag<T>(string name) : Tag(typeof(T), name) where T : struct
    {
        public override void Write(RecordWriter writer, object value) => ValueCodec<T>.Default.Write(writer, (T)value);

        public override object Read(RecordReader reader) => ValueCodec<T>.Default.Read(reader);
    }
}
