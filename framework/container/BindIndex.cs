namespace Plovent.IoC;

/// <summary>The key of a binding: its contract type and optional id. An absent id differs from an empty one.</summary>
public readonly struct BindIndex(Type type, string? id) : IEquatable<BindIndex>
{
    public readonly Type type = type;
    public readonly string? id = id;

    public BindIndex(IBinding binding) : this(binding.contractType, binding.id) { }

    public bool Equals(BindIndex other) => type == other.type && string.Equals(id, other.id, StringComparison.Ordinal);

    public override bool Equals(object? other) => other is BindIndex index && Equals(index);

    public override int GetHashCode() => unchecked(type.GetHashCode() * 397) ^ (id?.GetHashCode() ?? 0);

    public override string ToString() => $"Type: <b>{type.Name}</b> Id: <b>{id}</b> HashCode: <b>{GetHashCode()}</b>";
}
