namespace Engine;

/// <summary>Copies object trees: what was stored comes along, what was lived (listeners, routines, plain fields) does not.</summary>
internal sealed class TreeCopy
{
    private static readonly HostLocal<Stack<TreeCopy>> Spare = new(() => new Stack<TreeCopy>());

    private readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);
    private readonly List<(Component From, Component To)> _components = [];

    public static SceneObject Of(SceneObject original, SceneObject? parent)
    {
        // Waking the copy may instantiate more: each copy under way has tables of its own, and they are used again.
        var spare = Spare.Value;
        var copy = spare.TryPop(out var free) ? free : new TreeCopy();
        try
        {
            var root = copy.Make(original);
            if (parent is not null)
                root.Parent = parent;
            return root;
        }
        finally
        {
            copy._copies.Clear();
            copy._components.Clear();
            spare.Push(copy);
        }
    }

    private SceneObject Make(SceneObject original)
    {
        var root = Twin(original);
        foreach (var (from, to) in _components)
            Records.CopyStoredFields(from, to, _copies);
        return root;
    }

    private SceneObject Twin(SceneObject original)
    {
        var twin = original.Twin();
        _copies[original] = twin;
        foreach (var component in original.Components)
        {
            var other = component.Twin();
            twin.Add(other);
            _copies[component] = other;
            _components.Add((component, other));
        }
        foreach (var child in original.Children)
            Twin(child).Parent = twin;
        return twin;
    }
}
