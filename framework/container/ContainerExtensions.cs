namespace Vessick.Presentation;

/// <summary>Hands out an object that another container owns and has injected.</summary>
public class CachedInstanceProvider(object? instance) : IProvider
{
    private readonly object? _object = instance;

    public Type? contractType => _object?.GetType();
    public Type? instanceType => contractType;
    public bool wasCached { get; } = instance != null;

    public object? GetInstance() => _object;

    public override string ToString() => $"<b>{GetType().FullName}</b> with contractType <b>{contractType?.FullName}</b>, _object <b>{_object}</b>";
}

/// <summary>Lets a second container borrow what the first one has.</summary>
public static class ContainerExtensions
{
    /// <summary>Binds the first instance that any of the containers has. It stays theirs: the new container never injects it.</summary>
    public static void BindFromExistingContainers<T>(this IContainer container, IEnumerable<IContainer> existingContainers) where T : class
    {
        var instance = existingContainers.Select(existing => existing.Resolve<T>()).FirstOrDefault(found => found != null)
            ?? throw new NullReferenceException($"Unable to resolve an instance {typeof(T).FullName} from any existing container, are you sure it is bound?");
        container.Bind<T>().FromProvider(new CachedInstanceProvider(instance)).Conclude();
    }
}
