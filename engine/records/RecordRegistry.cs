using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// The closed list of classes that a file may name: those marked <see cref="RecordAttribute">[Record]</see> in this
/// program. No file can have anything else built.
/// </summary>
public static class RecordRegistry
{
    private static readonly ConcurrentDictionary<string, Type> s_types = new(StringComparer.Ordinal);
    private static readonly ConcurrentDictionary<Assembly, bool> s_searched = new();

    /// <summary>The class of that name, or none.</summary>
    public static Type? Find(string name)
    {
        if (s_types.TryGetValue(name, out var known)) return known;
        SearchProgram();
        return s_types.GetValueOrDefault(name);
    }

    /// <summary>The class's name in files, or none when it is not registered.</summary>
    public static string? NameOf(Type type) => type.GetCustomAttribute<RecordAttribute>(inherit: false) is { } record ? record.Name ?? type.Name : null;

    /// <summary>All registered classes; two that share a name are refused here.</summary>
    public static IReadOnlyCollection<Type> All()
    {
        SearchProgram();
        return (IReadOnlyCollection<Type>)s_types.Values;
    }

    /// <summary>Looking into one assembly loads those on which it stands: they are searched, too.</summary>
    private static void SearchProgram()
    {
        int before;
        do
        {
            before = s_searched.Count;
            foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies()) Search(assembly);
        }
        while (s_searched.Count > before);
    }

    private static void Search(Assembly assembly)
    {
        if (s_searched.ContainsKey(assembly) || !CanHoldRecords(assembly)) return;
        lock (s_searched)
        {
            foreach (var type in assembly.GetTypes())
            {
                if (NameOf(type) is not { } name || s_types.TryAdd(name, type) || s_types[name] == type) continue;
                throw new RecordException($"{type} and {s_types[name]} are both records named \"{name}\": name one of them with [Record(\"...\")].");
            }
            s_searched[assembly] = true;
        }
    }

    private static bool CanHoldRecords(Assembly assembly)
    {
        var engine = typeof(RecordRegistry).Assembly;
        return assembly == engine || (!assembly.IsDynamic && assembly.GetReferencedAssemblies().Any(reference => reference.Name == engine.GetName().Name));
    }
}
