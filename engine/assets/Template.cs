namespace Engine;

/// <summary>
/// Names the template that a builder function makes, as content refers to it: "rooms/lamp_works". The function is static,
/// takes nothing and returns the tree's topmost object.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = false)]
public sealed class TemplateAttribute : Attribute
{
    public TemplateAttribute(string name) => Name = name;

    public string Name { get; }
}

/// <summary>An object tree that never wakes, made once by its builder, to be copied.</summary>
public sealed class Template : IShared
{
    public Template(SceneObject root) => Root = root;

    public SceneObject Root { get; }

    /// <summary>The template of a builder function; the function runs once.</summary>
    public static Template Of(Func<SceneObject> builder) => GameHost.Current.Part<TemplateLibrary>().Of(builder);

    /// <summary>The template that a <see cref="TemplateAttribute">[Template]</see> names, or none.</summary>
    public static Template? Named(string name) => GameHost.Current.Part<TemplateLibrary>().Named(name);

    /// <summary>Copies the tree under a parent: stored fields are copied, references inside the tree point into the copy.</summary>
    public SceneObject Instantiate(SceneObject? parent = null) => Instantiate(Root, parent);

    /// <summary>Copies the tree and answers the component of the copy's topmost object.</summary>
    public T Instantiate<T>(SceneObject? parent = null) where T : class =>
        Instantiate(Root, parent).Get<T>() ?? throw new InvalidOperationException($"The template {Root} has no {typeof(T).Name}.");

    /// <summary>Copies any tree, live or not. Without a parent the copy belongs to no scene and sleeps.</summary>
    public static SceneObject Instantiate(SceneObject original, SceneObject? parent = null) => TreeCopy.Of(original, parent);

    /// <summary>Copies the whole object of a component and answers the same component of the copy.</summary>
    public static T Instantiate<T>(T original, SceneObject? parent = null) where T : Component =>
        (T)TreeCopy.Of(original.Object, parent).Components[original.Object.IndexOf(original)];
}
