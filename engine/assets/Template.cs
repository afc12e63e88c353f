namespace Engine;

/// <summary>Names the template that a builder function makes, as content refers to it: "rooms/lamp_works".</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = false)]
public sealed class TemplateAttribute : Attribute
{
    public TemplateAttribute(string name) => Name = name;

    public string Name { get; }
}

/// <summary>An object tree that never wakes, made once by its builder, to be copied.</summary>
public sealed class Template
{
    public Template(SceneObject root) => Root = root;

    public SceneObject Root { get; }

    /// <summary>Copies the tree under a parent: stored fields are copied, references inside the tree point into the copy.</summary>
    public SceneObject Instantiate(SceneObject? parent = null) => Instantiate(Root, parent);

    /// <summary>Copies any tree, live or not.</summary>
    public static SceneObject Instantiate(SceneObject original, SceneObject? parent = null) =>
        throw new NotImplementedException();
}
