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
}
