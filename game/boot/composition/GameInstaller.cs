using Plovent.Zubrak;
using Vessick.Patch;

namespace Vessick.DependencyInjection;

/// <summary>The steps in which a game is put together and taken apart.</summary>
public interface IZPInstaller
{
    void BindLogger(IContainer container);
    void BindLoadPhases(IContainer container);
    void BindServices(IContainer container);
    void BindActions(IContainer container);
    void InitializeServices(IContainer container);
    void CleanupServices(IContainer container);
    void UnbindLoadPhases(IContainer container);
    void UnbindServices(IContainer container);
    void UnbindActions(IContainer container);
}

/// <summary>
/// Puts the game together: every service and action is bound, the services start, the scene's components are given
/// what they ask for. Stands on the object of the start-up and the bridge to the engine.
/// </summary>
public class GameInstaller : HolmInstaller, IZPInstaller
{
    public const string DEFAULT_GAMESAVE_FOLDER = "_gamesave";

    /// <summary>Only the framework's own cutscene player uses these; it binds them itself.</summary>
    private static readonly Type[] ToolActions =
    [
        typeof(PlotPointSequenceQueuedAction),
        typeof(PlotPointSequenceLoadedAction),
        typeof(PlotPointSequenceStartedAction),
        typeof(PlotPointSequenceEndedAction),
        typeof(PlotPointSequenceCompletedAction),
        typeof(PlotPointFramePlayedAction),
        typeof(PlotPointsLoadedAction),
        typeof(PlotPointsClearedAction),
    ];

    /// <summary>The name of a save folder below the common one; saves lie directly in that one when empty.</summary>
    [Stored] public string _saveFolder = "";

    /// <summary>Where a developer's analytics would go; the game binds only the other one.</summary>
    [Stored] public ZubrakDispatcherConfigAsset? zubrakConfig;

    [Stored] public ZubrakDispatcherConfigAsset zubrakConfigProduction = new();
    [Stored] public EnergyConfigurationData energyConfigurationData = new();

    private BindingLedger? _services;
    private BindingLedger? _actions;

    public static string SAVE_FOLDER_PREFIX => Path.Combine(GameHost.Current.DataFolder, DEFAULT_GAMESAVE_FOLDER);

    public virtual string saveFolder => Path.Combine(SAVE_FOLDER_PREFIX, _saveFolder);

    /// <summary>For developers: deletes every save folder.</summary>
    public static void ResetUser() => new SimpleJsonSerializer(SAVE_FOLDER_PREFIX).DeleteAll();

    /// <summary>Whether <see cref="ResetUser"/> may be offered: a running game would write its records back.</summary>
    public static bool ValidateResetUser() => !GameHost.Current.Scenes.IsLoaded(GameScene.Name);

    public override void Install(IContainer container)
    {
        BindLogger(container);
        BindServices(container);
        BindActions(container);
        BindPatchSystem(container);
        InitializeServices(container);
        InjectUI(container);
    }

    public override void Uninstall(IContainer container)
    {
        CleanupServices(container);
        UnbindPatchSystem(container);
        UnbindServices(container);
        UnbindActions(container);
    }

    public void BindLogger(IContainer container) => PloventLog.RegisterLogger(new ExceptionLogger());

    /// <summary>The start-up builds its phases itself.</summary>
    public void BindLoadPhases(IContainer container) { }

    public void BindServices(IContainer container)
    {
        var binder = _services = new BindingLedger(container);
        binder.Bind<IStartup>().ToInstance(Object.Get<IStartup>()!).Conclude();
        if (Object.Get<IAmbrelEventListener>() is { } bridge)
            binder.BindInstance(bridge);
        binder.BindInstance(energyConfigurationData);
        binder.BindInstance(zubrakConfigProduction);
        var saveFiles = new SaveFileManager(saveFolder);
        CloudFileWriter.RepairAtStart(saveFiles);
        binder.BindInstance<ISaveFileManager>(saveFiles);
        binder.BindInstance<ISerializer>(new GroupedSerializer(saveFolder));

        FrameworkBindings.BindServices(binder);
        AssetBindings.BindServices(binder);
        BootBindings.BindServices(binder);
        EconomyBindings.BindServices(binder);
        ProgressionBindings.BindServices(binder);
        TimeAwayBindings.BindServices(binder);
        BattleBindings.BindServices(binder);
        BattleSceneBindings.BindServices(binder);
        UiBindings.BindServices(binder);
        StoryBindings.BindServices(binder);
        MainScreenBindings.BindServices(binder);
        CollectionBindings.BindServices(binder);
        SettingsBindings.BindServices(binder);
        StoreBindings.BindServices(binder);
        OnlineBindings.BindServices(binder);
        FlowBindings.BindServices(binder);
        AdBindings.BindServices(binder);
        AnalyticsBindings.BindServices(binder);

        // It would look bound and never do anything.
        foreach (var service in ServiceOrder.Forgotten(binder.Bindings))
            Log.Error($"The service {service.FullName} is not started or not cleaned up: add it to both lists of {nameof(ServiceOrder)}.");
    }

    public void BindActions(IContainer container)
    {
        var binder = _actions = new BindingLedger(container);
        FrameworkBindings.BindActions(binder);
        BootBindings.BindActions(binder);
        EconomyBindings.BindActions(binder);
        ProgressionBindings.BindActions(binder);
        TimeAwayBindings.BindActions(binder);
        BattleBindings.BindActions(binder);
        UiBindings.BindActions(binder);
        StoryBindings.BindActions(binder);
        MainScreenBindings.BindActions(binder);
        StoreBindings.BindActions(binder);
        OnlineBindings.BindActions(binder);
        FlowBindings.BindActions(binder);
        AdBindings.BindActions(binder);
        AnalyticsBindings.BindActions(binder);

        // The bus cannot hand out an action that nobody bound: better to learn it now than at the first use.
        foreach (var action in UnboundActions(container))
            Log.Error($"The action {action.FullName} is not bound: add it to the bindings of its subsystem.");
    }

    public void InitializeServices(IContainer container)
    {
        foreach (var service in ServiceOrder.Start)
            ((IService)container.Resolve(service)).Initialize();
    }

    public void CleanupServices(IContainer container)
    {
        // One that fails must not keep the others alive.
        foreach (var service in ServiceOrder.Cleanup)
            GameHost.Current.Guard(() => CleanUp(container.Resolve(service)));
        PloventLog.Cleanup();
    }

    public void UnbindLoadPhases(IContainer container) { }

    public void UnbindServices(IContainer container) => _services?.UnbindAll();

    public void UnbindActions(IContainer container) => _actions?.UnbindAll();

    /// <summary>A class from which others derive stands for its family and is never dispatched itself.</summary>
    public static IEnumerable<Type> UnboundActions(IResolver resolver)
    {
        var actions = GameCode.Types
            .Where(type => type is { IsClass: true, IsGenericTypeDefinition: false } && type.IsAssignableTo(typeof(IAction))).ToList();
        var families = actions.Select(type => type.BaseType).ToHashSet();
        return actions.Where(type => !type.IsAbstract && !families.Contains(type) && !ToolActions.Contains(type) && !resolver.CanResolve(type));
    }

    protected virtual void InjectUI(IContainer container)
    {
        foreach (var component in GetIInjectableComponents())
            component.Inject(container);
    }

    /// <summary>All in the scene, sleeping ones too, and in the set that survives scene loads.</summary>
    protected virtual List<IInjectable> GetIInjectableComponents()
    {
        var scenes = GameHost.Current.Scenes;
        var components = new List<IInjectable>();
        foreach (var root in scenes.Active.Roots)
            root.FindAllBelow(components, includeInactive: true);
        var inScene = components.Count;
        foreach (var root in scenes.Kept.Roots)
            root.FindAllBelow(components, includeInactive: true);
        if (components.Count > inScene)
            Log.Warning($"{components.Count - inScene} injectable components survive scene loads. Investigate why they are kept across scene loads: {string.Join(", ", components.Skip(inScene).Select(static kept => kept.GetType().Name))}.");
        return components;
    }

    private static void BindPatchSystem(IContainer container)
    {
        container.BindService<IPatchManager, PatchManager>();
        container.BindEach<IPatchable, ClearRedeemablePurchasesPatch>();
    }

    private static void UnbindPatchSystem(IContainer container)
    {
        container.Unbind<IPatchable>();
        container.Unbind<IPatchManager>();
    }

    private static void CleanUp(object service)
    {
        if (service is IAssetDatabaseProvider provider)
            provider.Cleanup();
        else
            ((IService)service).Cleanup();
    }
}
