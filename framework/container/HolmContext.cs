namespace Plovent.IoC;

/// <summary>The scene's door to its container.</summary>
public interface IContext
{
    IContainer container { get; }

    void Bind();
    void Unbind();
}

/// <summary>Holds the container of its scene and has an installer fill and empty it.</summary>
public class HolmContext : Component, IContext
{
    /// <summary>Given by the scene.</summary>
    [Stored] public HolmInstaller? _installer;

    private IContainer? _container;

    /// <summary>One container for the context's whole life, also after <see cref="Unbind"/>.</summary>
    public virtual IContainer container => _container ??= new Container();

    public virtual IInstaller installer => _installer
        ?? throw new InvalidOperationException($"The context on {Object.Name} has no installer: the scene must give it one.");

    public virtual void Bind() => installer.Install(container);

    public virtual void Unbind() => installer.Uninstall(container);
}

/// <summary>An installer that is no part of a scene.</summary>
public abstract class Installer : IInstaller
{
    public abstract void Install(IContainer container);
    public abstract void Uninstall(IContainer container);
}

/// <summary>An installer that stands in a scene and carries the scene's settings.</summary>
public abstract class HolmInstaller : Component, IInstaller
{
    public abstract void Install(IContainer container);
    public abstract void Uninstall(IContainer container);
}
