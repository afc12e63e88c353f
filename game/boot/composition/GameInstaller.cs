using Vessick.DataManagement;
using Vessick.Serialization;
using Vessick.Patch;

namespace Vessick.DependencyInjection;

/// <summary>
/// Puts the game together: every service and action is bound, the services start, the scene's components are given
/// what they ask for. Stands on the object of the start-up and the bridge to the engine.
/// </summary>
public class GameInstaller : HolmInstaller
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

    [Stored] public EnergyConfigurationData energyConfigurationData = new();

    private BindingLedger? _ledger;

    public static string SAVE_FOLDER_PREFIX => Path.Combine(GameHost.Current.DataFolder, DEFAULT_GAMESAVE_FOLDER);

    public string saveFolder => Path.Combine(SAVE_FOLDER_PREFIX, _saveFolder);

    public override void Install(IContainer container)
    {
        PloventLog.RegisterLogger(new ExceptionLogger());
        _ledger = new BindingLedger(container);
        BindServices(_ledger);
        BindActions(_ledger);
        ReportUnboundActions(container);
        foreach (var service in ServiceOrder.Start)
            ((IService)container.Resolve(service)).Initialize();
        foreach (var component in GetIInjectableComponents())
            component.Inject(container);
    }

    public override void Uninstall(IContainer container)
    {
        foreach (var service in ServiceOrder.Cleanup)
            CleanUp(container.Resolve(service));
        PloventLog.Cleanup();
        _ledger?.UnbindAll();
    }

    private static void CleanUp(object service)
    {
        // One that fails must not keep the others alive.
        GameHost.Current.Guard(() =>
        {
            if (service is IAssetDatabaseProvider provider)
                provider.Cleanup();
            else
                ((IService)service).Cleanup();
        });
    }

    private void BindServices(IBinder binder)
    {
        // Components of a reloaded scene are others: these two are asked for on this object every time.
        binder.Bind<IStartup>().ToInstance(Object.Get<IStartup>()!).Conclude();
        binder.BindInstance(Object.Get<IAmbrelEventListener>()!);
        binder.BindInstance(energyConfigurationData);
        binder.BindInstance<ISaveFileManager>(new SaveFileManager(saveFolder));
        binder.BindInstance<ISerializer>(new GroupedSerializer(saveFolder));

        FrameworkBindings.BindServices(binder);
        BootBindings.BindServices(binder);
        EconomyBindings.BindServices(binder);
        ProgressionBindings.BindServices(binder);
        BattleBindings.BindServices(binder);
        BattleSceneBindings.BindServices(binder);
        UiBindings.BindServices(binder);
        StoryBindings.BindServices(binder);
        MainScreenBindings.BindServices(binder);
        CollectionBindings.BindServices(binder);
        EventScreenBindings.BindServices(binder);
        StoreBindings.BindServices(binder);
        OnlineBindings.BindServices(binder);
        FlowBindings.BindServices(binder);
        AdBindings.BindServices(binder);
        AnalyticsBindings.BindServices(binder);
    }

    private static void BindActions(IBinder binder)
    {
        FrameworkBindings.BindActions(binder);
        BootBindings.BindActions(binder);
        EconomyBindings.BindActions(binder);
        ProgressionBindings.BindActions(binder);
        BattleBindings.BindActions(binder);
        StoryBindings.BindActions(binder);
        MainScreenBindings.BindActions(binder);
        StoreBindings.BindActions(binder);
        OnlineBindings.BindActions(binder);
        FlowBindings.BindActions(binder);
        EventScreenBindings.BindActions(binder);
        AdBindings.BindActions(binder);
    }

    /// <summary>The bus cannot hand out an action that nobody bound: better to learn it now than at the first use.</summary>
    private static void ReportUnboundActions(IResolver resolver)
    {
        foreach (var action in UnboundActions(resolver))
            Log.Error($"The action {action.FullName} is not bound: add it to the bindings of its subsystem.");
    }

    /// <summary>A class from which others derive stands for its family and is never dispatched itself.</summary>
    public static IEnumerable<Type> UnboundActions(IResolver resolver)
    {
        var actions = typeof(GameInstaller).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsGenericTypeDefinition: false } && type.IsAssignableTo(typeof(IAction))).ToList();
        var families = actions.Select(type => type.BaseType).ToHashSet();
        return actions.Where(type => !type.IsAbstract && !families.Contains(type) && !ToolActions.Contains(type) && !resolver.CanResolve(type));
    }

    /// <summary>All in the scene, sleeping ones too, and in the set that survives scene loads.</summary>
    private static List<IInjectable> GetIInjectableComponents()
    {
        var scenes = GameHost.Current.Scenes;
        var components = new List<IInjectable>();
        foreach (var root in scenes.Active.Roots)
            root.FindAllBelow(components, includeInactive: true);
        var inScene = components.Count;
        foreach (var root in scenes.Kept.Roots)
            root.FindAllBelow(components, includeInactive: true);
        if (components.Count > inScene)
            Log.Warning($"{components.Count - inScene} injectable components survive scene loads. Investigate why they are kept across scene loads.");
        return components;
    }
}
