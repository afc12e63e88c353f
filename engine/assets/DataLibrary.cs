using System.Reflection;
using System.Text.Json;

namespace Engine;

/// <summary>One file of records as the designers keep it.</summary>
public readonly record struct RecordFile(string Name, ReadOnlyMemory<byte> Json)
{
    /// <summary>How many of the records that a library has read came from this file.</summary>
    public int CountRecords()
    {
        var (reader, count) = (new JsonRecordReader(Json), 0);
        for (var left = reader.BeginList(); reader.NextItem(ref left); count++) reader.Skip();
        return count;
    }
}

/// <summary>
/// The designers' records. A file is a list of records, each with its class under "$type"; a record of plain data comes
/// wrapped in its data asset. A text where a field declares an object refers to one: to a record by its "id" (or its
/// "$name", when it has none), to anything else as assets are named ("picture:ui/coin").
/// </summary>
public sealed class DataLibrary
{
    private readonly Dictionary<string, object> _records = new(StringComparer.Ordinal);
    private readonly Func<string, object?> _findAsset;
    private Dictionary<Type, Type>? _assetClasses;

    /// <summary>Takes how assets are found that are no records.</summary>
    public DataLibrary(Func<string, object?> findAsset) => _findAsset = findAsset;

    /// <summary>The asset class of each class of data. Looked for with the first record: a window opens before the game's classes are there.</summary>
    private Dictionary<Type, Type> AssetClasses => _assetClasses ??= FindAssetClasses();

    /// <summary>The record of that id, or none.</summary>
    public T? Find<T>(string id) where T : class => _records.GetValueOrDefault(id) as T;

    /// <summary>
    /// Reads files whose records may refer to one another, and to those read before, in any order. Answers the records in
    /// the order of the files; throws a <see cref="RecordException"/> that names the file and the line, and then has read nothing.
    /// </summary>
    public List<object> Read(IReadOnlyList<RecordFile> files)
    {
        var made = new List<Made>();
        var names = new List<string>();
        try
        {
            foreach (var file in files) ForEach(file, reader => made.Add(Make(reader, names)));
            var next = 0;
            foreach (var file in files) ForEach(file, reader => made[next++].Fill(reader));
        }
        catch
        {
            names.ForEach(name => _records.Remove(name));
            throw;
        }
        return made.ConvertAll(entry => entry.Record);
    }

    /// <summary>Makes a record, still empty, so that others can refer to it.</summary>
    private Made Make(RecordReader reader, List<string> names)
    {
        var members = reader.BeginObject();
        var type = RecordRegistry.Find(members.ClassName ?? "") ?? throw reader.Error($"\"{members.ClassName}\" is no registered record");
        var made = AssetClasses.TryGetValue(type, out var assetClass)
            ? new Made(StoredClass.Of(assetClass), StoredClass.Of(assetClass).Find("data"))
            : new Made(StoredClass.Of(type), null);

        while (reader.NextKey(ref members, out var key))
        {
            if (key is not ("id" or "$name") || reader.Next != RecordKind.Text)
            {
                reader.Skip();
                continue;
            }
            var name = reader.Text();
            if (!_records.TryAdd(name, made.Record)) throw reader.Error($"there is another record \"{name}\"");
            names.Add(name);
            if (made.Record is DataAsset asset) asset.Name = name;
        }
        return made;
    }

    private void ForEach(RecordFile file, Action<RecordReader> read)
    {
        try
        {
            var reader = new JsonRecordReader(file.Json) { IsStrict = true, References = (_, name) => _records.GetValueOrDefault(name) ?? _findAsset(name) };
            for (var left = reader.BeginList(); reader.NextItem(ref left);) read(reader);
            reader.End();
        }
        catch (RecordException cause)
        {
            throw new RecordException($"{file.Name}: {cause.Message}", cause);
        }
        catch (JsonException cause)
        {
            throw new RecordException($"{file.Name}: Line {cause.LineNumber + 1}: {cause.Message}", cause);
        }
    }

    private static Dictionary<Type, Type> FindAssetClasses()
    {
        var classes = new Dictionary<Type, Type>();
        foreach (var type in RecordRegistry.All())
        {
            if (!type.IsAssignableTo(typeof(DataAsset)) || DataFieldOf(type) is not { } field) continue;
            // Of several asset classes for the same data, the one that the others derive from.
            if (!classes.TryGetValue(field.FieldType, out var known) || known.IsSubclassOf(type)) classes[field.FieldType] = type;
        }
        return classes;
    }

    /// <summary>The field in which a data asset holds its one record.</summary>
    private static FieldInfo? DataFieldOf(Type type)
        => type.GetField("_data", BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public) is { } field && field.IsDefined(typeof(StoredAttribute)) ? field : null;

    /// <summary>A record and, where it is wrapped, the asset's field that holds it.</summary>
    private sealed class Made(StoredClass type, StoredField? inner)
    {
        public object Record { get; } = type.New();

        public void Fill(RecordReader reader)
        {
            ref var owner = ref FieldOffsets.FirstByteOf(Record);
            if (inner != null)
            {
                inner.Read(ref owner, reader);
                return;
            }
            var members = reader.BeginObject();
            type.Read(ref owner, reader, ref members);
        }
    }
}
