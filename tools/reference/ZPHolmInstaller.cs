using Vessick.DependencyInjection;

namespace Plovent.Implementation;

/// <summary>The standard composition in a scene: adds the start-up and the frame bridge of its own object, and a folder for the saves.</summary>
public class ZPHolmInstaller : HolmInstaller, IZPInstaller
{
    /// <summary>The name of this game's folder below the common one; saves lie directly in that one when empty.</summary>
    [Stored] public string _saveFolder = "";

    private IZPInstaller _zpInstaller = null!;

    public static string SAVE_FOLDER_PREFIX => Path.Combine(GameHost.Current.DataFolder, ZPInstaller.DEFAULT_GAMESAVE_FOLDER);

    public virtual string saveFolder => Path.Combine(SAVE_FOLDER_PREFIX, _saveFolder);

    /// <summary>Deletes the saves of every installer.</summary>
    public static void ResetUser() => new SimpleJsonSerializer(SAVE_FOLDER_PREFIX).DeleteAll();

    /// <summary>Whether <see cref="ResetUser"/> may be offered: a running game would write its records back.</summary>
    public static bool ValidateResetUser() => GameHost.Current.Scenes.Find<ZPHolmInstaller>() is null;

    public override void Install(IContainer container)
    {
        BindZPInstaller(container);
        _zpInstaller = container.Resolve<IZPInstaller>();
        this.RunInstallSteps(container);
    }

    public override void Uninstall(IContainer container)
    {
        this.RunUninstallSteps(container);
        _zpInstaller = null!;
        UnbindZPInstaller(container);
    }

    public virtual void BindLogger(IContainer container) => _zpInstaller.BindLogger(container);

    public virtual void BindLoadPhases(IContainer container) => _zpInstaller.BindLoadPhases(container);

    public virtual void BindServices(IContainer container)
    {
        _zpInstaller.BindServices(container);
        container.Bind<IStartup>().ToInstance(Get<IStartup>()!).Conclude();
        if (Get<IAmbrelEventListener>() is { } bridge)
            container.BindInstance(bridge);
        container.Unbind<ISerializer>();
        container.BindInstance<ISerializer>(new SimpleJsonSerializer(saveFolder));
    }

    public virtual void BindActions(IContainer container) => _zpInstaller.BindActions(container);

    public virtual void InitializeServices(IContainer container) => _zpInstaller.InitializeServices(container);

    public virtual void CleanupServices(IContainer container) => _zpInstaller.CleanupServices(container);

    public virtual void UnbindLoadPhases(IContainer container) => _zpInstaller.UnbindLoadPhases(container);

    public virtual void UnbindServices(IContainer container)
    {
        _zpInstaller.UnbindServices(container);
        container.UnbindEach(typeof(IStartup), typeof(IAmbrelEventListener));
    }

    public virtual void UnbindActions(IContainer container) => _zpInstaller.UnbindActions(container);

    protected virtual void BindZPInstaller(IContainer container) => container.BindService<IZPInstaller, ZPInstaller>();

    protected virtual void UnbindZPInstaller(IContainer container) => container.Unbind<IZPInstaller>();
}

/// <summary>The same with the features of a standard content.</summary>
public class StandardHolmInstaller : ZPHolmInstaller
{
    protected override void BindZPInstaller(IContainer container) => container.BindService<IZPInstaller, StandardInstaller>();
}
