namespace Engine;

/// <summary>Marks a field that belongs to an object's design or saved state: record files hold it and copies carry it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StoredAttribute : Attribute
{
    public StoredAttribute(string? name = null) => Name = name;

    /// <summary>The key in files; the field's own name without its underscore when absent.</summary>
    public string? Name { get; }
}

/// <summary>Puts a class into the closed registry of what files may name and build.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum, Inherited = false)]
public sealed class RecordAttribute : Attribute
{
    public RecordAttribute(string? name = null) => Name = name;

    /// <summary>The name in files; the class's own name when absent.</summary>
    public string? Name { get; }
}
