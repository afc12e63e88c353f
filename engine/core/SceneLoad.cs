namespace Engine;

/// <summary>A scene load under way: how far it is, and the handle that unloads the scene.</summary>
public sealed class SceneLoad
{
    internal SceneLoad(string name) => Name = name;

    public string Name { get; }

    public float Progress { get; internal set; }

    public bool IsDone { get; internal set; }

    /// <summary>The loaded scene; none until done, and none when the load failed.</summary>
    public Scene? Scene { get; internal set; }
}
