using System.Reflection;
using System.Runtime.CompilerServices;

namespace Vessick.DependencyInjection;

/// <summary>The code that every start runs once. Compiled while the splash shows, it does not hold up the load.</summary>
internal static class StartingCode
{
    private const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    public static void Compile()
    {
        var types = Array.FindAll(GameCode.Types, static type => !type.ContainsGenericParameters && !type.IsSubclassOf(typeof(Delegate)));
        var builders = types.Where(BuildsOrBinds).SelectMany(static type => type.GetMethods(Own));
        var constructors = types.SelectMany(static type => type.GetConstructors(Own & ~BindingFlags.Static));
        var wakers = types.SelectMany(static type => type.GetMethods(Own))
            .Where(static method => method.Name is "Inject" or "Initialize" or "Initialise" or "Created" or "Enabled" or "Load");
        foreach (var method in builders.Concat<MethodBase>(constructors).Concat(wakers))
            if (method is { IsAbstract: false, ContainsGenericParameters: false })
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }

    /// <summary>The static classes beside this one build the scenes and bind the services.</summary>
    private static bool BuildsOrBinds(Type type) => type is { IsAbstract: true, IsSealed: true } && type.Namespace == typeof(StartingCode).Namespace;
}
