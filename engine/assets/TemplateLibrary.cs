using System.Reflection;

namespace Engine;

/// <summary>The templates of one running game, each made by its builder function when it is first asked for.</summary>
public sealed class TemplateLibrary
{
    private readonly Dictionary<MethodInfo, Template> _made = [];

    public Template Of(Func<SceneObject> builder) => _made.TryGetValue(builder.Method, out var made) ? made : Make(builder.Method, builder);

    public Template? Named(string name) =>
        TemplateBuilders.Find(name) is not { } method ? null
        : _made.TryGetValue(method, out var made) ? made
        : Make(method, method.CreateDelegate<Func<SceneObject>>());

    private Template Make(MethodInfo method, Func<SceneObject> builder) => _made[method] = new Template(builder());
}

/// <summary>Finds the builder functions marked <see cref="TemplateAttribute">[Template]</see> in this program, once.</summary>
public static class TemplateBuilders
{
    private static readonly Lock Searching = new();
    private static readonly HashSet<Assembly> Searched = [];
    private static readonly Dictionary<string, MethodInfo> Known = new(StringComparer.Ordinal);

    public static MethodInfo? Find(string name)
    {
        lock (Searching)
        {
            if (!Known.ContainsKey(name))
                Search();
            return Known.GetValueOrDefault(name);
        }
    }

    public static IReadOnlyList<string> Names()
    {
        lock (Searching)
        {
            Search();
            return [.. Known.Keys];
        }
    }

    /// <summary>Looking into one assembly loads those on which it stands: they are searched, too.</summary>
    private static void Search()
    {
        int before;
        do
        {
            before = Searched.Count;
            foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
                Search(assembly);
        }
        while (Searched.Count > before);
    }

    private static void Search(Assembly assembly)
    {
        var engine = typeof(TemplateBuilders).Assembly;
        if (assembly.IsDynamic || !Searched.Add(assembly))
            return;
        if (assembly != engine && !assembly.GetReferencedAssemblies().Any(name => name.Name == engine.GetName().Name))
            return;
        foreach (var type in assembly.GetTypes())
            foreach (var method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (method.GetCustomAttribute<TemplateAttribute>() is { } template && !Known.TryAdd(template.Name, method))
                    throw new InvalidOperationException(
                        $"Two builders make the template \"{template.Name}\": in {method.DeclaringType} and in {Known[template.Name].DeclaringType}.");
    }
}
