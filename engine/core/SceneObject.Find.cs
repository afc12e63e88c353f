namespace Engine;

/// <summary>Look-ups by class, base class or interface. None of them returns anything destroyed.</summary>
public sealed partial class SceneObject
{
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found && !component.IsDestroyed)
                return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public void GetAll<T>(List<T> into) where T : class
    {
        foreach (var component in _components)
            if (component is T found && !component.IsDestroyed)
                into.Add(found);
    }

    /// <summary>The first on this object or below it, depth first, this object first.</summary>
    public T? FindBelow<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in _children)
            if (child.FindBelow<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    public List<T> FindAllBelow<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        FindAllBelow(found, includeInactive);
        return found;
    }

    public void FindAllBelow<T>(List<T> into, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return;
        GetAll(into);
        foreach (var child in _children)
            child.FindAllBelow(into, includeInactive);
    }

    /// <summary>The nearest on this object or above it, active or not.</summary>
    public T? FindAbove<T>() where T : class
    {
        for (var at = this; at is not null; at = at._parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>A direct child by name.</summary>
    public SceneObject? Child(string name)
    {
        foreach (var child in _children)
            if (child.Name == name)
                return child;
        return null;
    }
}
