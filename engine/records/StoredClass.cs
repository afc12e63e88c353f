using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>What the record model knows of one class: its stored fields, inherited ones first, and its name in files.</summary>
internal sealed class StoredClass
{
    private static readonly ConcurrentDictionary<Type, StoredClass> s_classes = new();

    private readonly Dictionary<string, StoredField> _fieldsByName;

    /// <summary>A name that two fields share: such a class can be copied, but not written.</summary>
    private readonly string? _ambiguity;

    private StoredClass(Type type)
    {
        Type = type;
        var fields = FieldsOf(type);
        var offsets = FieldOffsets.Of(type, fields);
        Fields = new StoredField[fields.Length];
        _fieldsByName = new(fields.Length, StringComparer.Ordinal);
        for (var i = 0; i < fields.Length; i++)
        {
            var field = Fields[i] = NewField(fields[i], offsets[i]);
            if (!_fieldsByName.TryAdd(field.Name, field)) _ambiguity ??= field.Name;
        }

        var names = Array.ConvertAll(Fields, field => field.Name);
        Shape = new RecordShape(null, names);
        NamedShape = new RecordShape(RecordRegistry.NameOf(type), names);
        IsData = fields.Length > 0 || NamedShape.ClassName != null;
    }

    public Type Type { get; }

    public StoredField[] Fields { get; }

    /// <summary>Whether objects of the class are made of stored fields, and not just something that a record may point to.</summary>
    public bool IsData { get; }

    /// <summary>How the fields stand in files, without and with the class's name.</summary>
    public RecordShape Shape { get; }

    public RecordShape NamedShape { get; }

    public static StoredClass Of(Type type) => s_classes.TryGetValue(type, out var known) ? known : s_classes.GetOrAdd(type, new StoredClass(type));

    public StoredField? Find(string name) => Find(name.AsSpan());

    public StoredField? Find(ReadOnlySpan<char> name)
        => _fieldsByName.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var field) ? field : null;

    public object New()
    {
        try
        {
            return Activator.CreateInstance(Type, nonPublic: true)!;
        }
        catch (MissingMethodException cause)
        {
            throw new RecordException($"{Type} needs a parameterless constructor (it may be private) to be read or copied.", cause);
        }
    }

    /// <summary>Throws when objects of the class cannot be written and read back.</summary>
    public void Check()
    {
        CheckNames();
        if (!Type.IsValueType) New();
    }

    public void Write(ref byte owner, RecordWriter writer, bool named)
    {
        CheckNames();
        if (!IsData) throw new RecordException($"{Type} cannot stand in a record file: it has no stored fields.");
        if (named && NamedShape.ClassName == null) throw new RecordException($"{Type} must be marked [Record] to be written where another class is declared.");

        writer.BeginObject(named ? NamedShape : Shape);
        for (var i = 0; i < Fields.Length; i++)
        {
            writer.Member(i);
            Fields[i].Write(ref owner, writer);
        }
        writer.EndObject();
    }

    public void Read(ref byte owner, RecordReader reader, ref RecordMembers members)
    {
        while (reader.NextField(ref members, this, out var field))
        {
            if (field != null) field.Read(ref owner, reader);
            else reader.Skip();
        }
    }

    public void Copy(ref byte source, ref byte target, IReadOnlyDictionary<object, object>? replacements)
    {
        foreach (var field in Fields) field.Copy(ref source, ref target, replacements);
    }

    private void CheckNames()
    {
        if (_ambiguity != null) throw new RecordException($"{Type} has two stored fields named \"{_ambiguity}\": name one of them with [Stored(\"...\")].");
    }

    private static FieldInfo[] FieldsOf(Type type)
    {
        var fields = new List<FieldInfo>();
        for (var level = type; level != null && level != typeof(object); level = level.BaseType)
        {
            var own = level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
            fields.InsertRange(0, own.Where(field => field.IsDefined(typeof(StoredAttribute))));
        }
        return [.. fields];
    }

    private static StoredField NewField(FieldInfo field, int offset)
    {
        var typed = (StoredField)Activator.CreateInstance(typeof(StoredField<>).MakeGenericType(field.FieldType))!;
        typed.Name = field.GetCustomAttribute<StoredAttribute>()!.Name ?? NameInFiles(field.Name);
        typed.Offset = offset;
        return typed;
    }

    /// <summary>"_amount" stands as "amount"; the field behind an automatic property as the property.</summary>
    private static string NameInFiles(string fieldName)
        => fieldName[0] == '<' ? fieldName[1..fieldName.IndexOf('>')] : fieldName.TrimStart('_');
}
