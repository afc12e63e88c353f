/*
 * Composes the framework in a container and takes it apart again. InstallerSteps fixes the order
 * for every IZPInstaller: logger, services, actions and load phases are bound, then the services
 * are initialized; removal cleans the services up before it unbinds anything. ZPInstaller records
 * its services and phases in ledgers so that each group can be removed in one call.
 * StandardInstaller puts its own bindings on top of the base's, and ZPHolmInstaller runs the same
 * steps while passing most of them on to an installer from here.
 */
using Vessick.DependencyInjection;

namespace Plovent.Implementation;

/// <summary>The framework's standard composition: its services, its actions and its load phases, and nothing of any game.</summary>
public class ZPInstaller : Installer, IZPInstaller
{
    /// <summary>
    /// Not used by the serializer bound below, which is given the data folder itself;
    /// ZPHolmInstaller builds its save path from it.
    /// </summary>
    public const string DEFAULT_GAMESAVE_FOLDER = "_gamesave";
    public const string USER_SAVED_DATA = "user_saved_data";
    public const string SERIALIZED_DATA_CACHE = "serialized_data_cache";

    /// <summary>In the order in which they start, and are cleaned up as well.</summary>
    private static readonly Type[] Services =
    [
        typeof(ActivityTrackingService), typeof(IActionService), typeof(ICurrencyService), typeof(IDataLoaderService), typeof(IEconomyService),
        typeof(IEntityLoaderService), typeof(IEventService), typeof(IModifierService), typeof(IProjectionService), typeof(IRandomService),
        typeof(IRewardService), typeof(ITagService), typeof(ITimerService), typeof(ITrackService), typeof(ITradeService),
        typeof(SerializationService),
    ];

    /// <summary>
    /// Both ledgers are null until their bind step has run, so unbinding before that does nothing
    /// to them. A new bind step replaces the ledger.
    /// </summary>
    private BindingLedger? _services;
    private BindingLedger? _loadPhases;

    public override void Install(IContainer container) => this.RunInstallSteps(container);

    public override void Uninstall(IContainer container) => this.RunUninstallSteps(container);

    public virtual void BindLogger(IContainer container)
    {
        var logger = new ExceptionLogger();
        PloventLog.RegisterLogger(logger);
        // Bound directly to the container, since BindServices creates its ledger only after this
        // step. UnbindServices therefore has to remove it by name.
        container.BindInstance<IPriorityLogger>(logger);
    }

    public virtual void BindLoadPhases(IContainer container)
    {
        var binder = _loadPhases = new BindingLedger(container);
        Bind(() => new InitializeUserLoadPhase(container));
        Bind(() => new LoadGlobalDataLoadPhase(container));
        Bind(() => new ClearGlobalDataLoadPhase(container));
        // The type argument is spelled out because Startup resolves this phase by its interface.
        // In the other lines it is inferred from the lambda, so the concrete class is the
        // contract.
        Bind<ILoadContentLoadPhase>(() => new LoadContentLoadPhase(container));
        Bind(() => new ClearContentLoadPhase(container));
        Bind(() => new LoadContentDataLoadPhase(container));
        Bind(() => new ClearContentDataLoadPhase(container));
        Bind(() => new ProcessEventsSavedDataLoadPhase(container));
        Bind(() => new AdvanceStageLoadPhase());
        Bind(() => new SetContentIdLoadPhase(container));
        Bind(() => new ClearContentIdLoadPhase(container));

        // Captures the new ledger, so each phase bound through it is covered by UnbindLoadPhases.
        void Bind<TPhase>(Func<TPhase> make) where TPhase : ILoadPhase => binder.Bind<TPhase>().FromMethod(make).AsSingleton().Conclude();
    }

    public virtual void BindServices(IContainer container)
    {
        var binder = _services = new BindingLedger(container);
        binder.BindInstance<IUserSavedData>(new UserSavedData(USER_SAVED_DATA));
        binder.BindInstance(new SerializedDataCache(SERIALIZED_DATA_CACHE));
        binder.BindService<IModifierCache, ModifierCache>();
        binder.BindService<IActionResolver, ActionResolver>();
        binder.BindService<IEntityResolver, EntityResolver>();
        binder.BindService<IDataResolver, DataResolver>();
        // ZPHolmInstaller replaces this binding with one for its own folder straight after this
        // method, and so before any service is initialized.
        binder.BindInstance<ISerializer>(new SimpleJsonSerializer(GameHost.Current.DataFolder));
        binder.BindService<IProjectionCalculator, ProjectionCalculator>();
        binder.BindEach<IModifierFormulaParser, ModifierFormulaParser>();
        binder.BindEach<IAutoCollectState, AutoCollectState>();
        binder.BindEach<IProduceState, ProduceState>();
        binder.BindEach<IWaitToBuyState, WaitToBuyState>();
        binder.BindEach<IWaitToCollectState, WaitToCollectState>();
        // From here on come the types that the Services array lists. A type added there needs a
        // binding here, or the loops that initialize and clean up cannot resolve it.
        binder.BindService<ActivityTrackingService>();
        binder.BindService<IActionService, ActionService>();
        binder.BindService<ICurrencyService, CurrencyService>();
        binder.BindService<IDataLoaderService, DataLoaderService>();
        binder.BindService<IEconomyService, EconomyService>();
        binder.BindService<IEntityLoaderService, EntityLoaderService>();
        binder.BindService<IEventService, EventService>();
        binder.BindService<IModifierService, ModifierService>();
        binder.BindService<IProjectionService, ProjectionService>();
        binder.BindService<IRandomService, RandomService>();
        binder.BindService<IRewardService, RewardService>();
        binder.BindService<ITagService, TagService>();
        binder.BindService<ITimerService, TimerService>();
        binder.BindService<ITrackService, TrackService>();
        binder.BindService<ITradeService, TradeService>();
        binder.BindService<SerializationService>();
    }

    public virtual void BindActions(IContainer container) => container.BindActions(FrameworkActions.All);

    public virtual void InitializeServices(IContainer container)
    {
        // The timers stand still until they are told the time. There is no server here: the device's clock is all there is.
        container.Resolve<ITimerService>().InitializeServerTime(GameTime.UtcNow, (float)GameTime.RealSeconds);
        // Runs after the clock has been set, so a service can already rely on the time in its own
        // Initialize. The container returns an untyped object here, so each listed type has to
        // implement IService.
        foreach (var service in Services)
            ((IService)container.Resolve(service)).Initialize();
    }

    public virtual void CleanupServices(IContainer container)
    {
        foreach (var service in Services)
            ((IService)container.Resolve(service)).Cleanup();
        // Comes last, so that the services can still log while they are being cleaned up.
        PloventLog.Cleanup();
    }

    /// <summary>
    /// Has an effect only after BindLoadPhases, which creates the ledger.
    /// </summary>
    public virtual void UnbindLoadPhases(IContainer container) => _loadPhases?.UnbindAll();

    public virtual void UnbindServices(IContainer container)
    {
        // The logger is in no ledger, so it is removed separately.
        container.Unbind<IPriorityLogger>();
        _services?.UnbindAll();
    }

    /// <summary>
    /// Uses the same list as BindActions, so the two stay in step without a ledger.
    /// </summary>
    public virtual void UnbindActions(IContainer container) => container.UnbindEach(FrameworkActions.All);
}

/// <summary>Adds what a standard content brings: trades and timer trunks.</summary>
public class StandardInstaller : ZPInstaller
{
    /// <summary>
    /// Shared by BindActions and UnbindActions: a type added here is both bound and removed.
    /// </summary>
    private static readonly Type[] Actions = [typeof(TimerTrunkUnlockedStateAction), typeof(ToggleActiveTradeStateAction)];

    public override void BindServices(IContainer container)
    {
        base.BindServices(container);
        // Goes to the container and not to the base's private ledger, which is why UnbindServices
        // below removes it itself.
        container.BindEach<IStandardContentFeatures, StandardContentFeatures>();
    }

    public override void BindActions(IContainer container)
    {
        base.BindActions(container);
        container.BindActions(Actions);
    }

    public override void UnbindServices(IContainer container)
    {
        // Removed before the base's services, the reverse of the order in which they were bound.
        container.Unbind<IStandardContentFeatures>();
        base.UnbindServices(container);
    }

    public override void UnbindActions(IContainer container)
    {
        container.UnbindEach(Actions);
        base.UnbindActions(container);
    }
}

/// <summary>What the plain installers and those of a scene share.</summary>
internal static class InstallerSteps
{
    /// <summary>
    /// Each step is called through the interface, so overrides take part, as do the forwarding
    /// methods of ZPHolmInstaller.
    /// </summary>
    public static void RunInstallSteps(this IZPInstaller installer, IContainer container)
    {
        installer.BindLogger(container);
        installer.BindServices(container);
        installer.BindActions(container);
        installer.BindLoadPhases(container);
        // Has to be last: it resolves services, whose bindings must be complete by then, including
        // those that a derived installer adds or replaces.
        installer.InitializeServices(container);
    }

    public static void RunUninstallSteps(this IZPInstaller installer, IContainer container)
    {
        // Has to be first, as it resolves each service from bindings that the following steps
        // remove.
        installer.CleanupServices(container);
        installer.UnbindLoadPhases(container);
        installer.UnbindServices(container);
        installer.UnbindActions(container);
    }

    /// <summary>
    /// Takes either single types or a whole array, so callers can pass the list with which they
    /// bound.
    /// </summary>
    public static void UnbindEach(this IBinder binder, params ReadOnlySpan<Type> contracts)
    {
        foreach (var contract in contracts)
            binder.Unbind(contract);
    }
}
