namespace Engine;

/// <summary>A set of root objects that is loaded and unloaded as a whole.</summary>
public sealed class Scene
{
    internal Scene(string name) => Name = name;

    public string Name { get; }

    public bool IsLoaded { get; internal set; }

    public IReadOnlyList<SceneObject> Roots => RootList;

    internal List<SceneObject> RootList { get; } = [];

    /// <summary>Puts an object, with all below it, at the root of this scene.</summary>
    public SceneObject Add(SceneObject root)
    {
        root.EnterScene(this);
        return root;
    }

    public SceneObject Add(string name) => Add(new SceneObject(name));

    /// <summary>The first component of a class or interface, in tree order.</summary>
    public T? Find<T>(bool includeInactive = true) where T : class
    {
        foreach (var root in RootList)
            if (root.FindBelow<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    public void FindAll<T>(List<T> into, bool includeInactive = true) where T : class
    {
        foreach (var root in RootList)
            root.FindAllBelow(into, includeInactive);
    }
}
