namespace Plovent.Implementation;

/// <summary>What the container needs to know of classes and scenes.</summary>
public static class CoreExtensions
{
    /// <summary>Everything an object of the class can be asked for by: its interfaces, then its base classes from the nearest up.</summary>
    public static Type[] GetDerivedFrom(this Type type)
    {
        var types = new List<Type>(type.GetInterfaces());
        for (var above = type.BaseType; above != null && above != typeof(object); above = above.BaseType)
            types.Add(above);
        return [.. types];
    }

    /// <summary>Injects the components on an object and below it, parents first. Those that an injection adds are left out.</summary>
    public static void InjectRecursive(this SceneObject root, IResolver resolver)
    {
        foreach (var injectable in root.FindAllBelow<IInjectable>(includeInactive: true))
            injectable.Inject(resolver);
    }
}
