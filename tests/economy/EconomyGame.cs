/*
 * Puts a working economy on top of TestGame for the other tests. The private constructor binds and
 * initializes the services; records then go in through Load, either a test's own after the fixed
 * Rules or those of content folders, and a step of zero seconds follows. Entities are loaded or
 * fetched afterwards by id. Work on the container goes through Run, and time passes for the
 * economy when a test calls Step. Make builds sets of records that refer to each other by id, so
 * that a test states only the numbers it cares about.
 */
using Marrowby.Assets;
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using Plovent.Tools;
using Tests.Framework;
using Vessick.DependencyInjection;
using Vessick.Simulation;

namespace Tests.Economy;

/// <summary>The economy with the data a test gives it: no stage, no goals, no picture, a clock moved by hand.</summary>
public sealed class EconomyGame : IDisposable
{
    /// <summary>Formulas and groups as the game has them.</summary>
    private static readonly IStaticData[] Rules =
    [
        new ModifierGroupData("card", ModifierGroupOperation.MULTIPLY),
        new ModifierGroupData("target", ModifierGroupOperation.MULTIPLY),
        new ModifierGroupData("boost", ModifierGroupOperation.MULTIPLY),
        new ModifierGroupData("speed", ModifierGroupOperation.MULTIPLY),
        new ModifierGroupData("price", ModifierGroupOperation.MULTIPLY),
        new GeneratorPayoutModifierFormulaData("f_payout", "base * card * target * boost"),
        new GeneratorSpeedModifierFormulaData("f_speed", "base / speed"),
        new GeneratorUnitCostModifierFormulaData("f_cost", "base / price"),
        new CollectorPayoutModifierFormulaData("f_collector_payout", "base * card * boost"),
        new CollectorSpeedModifierFormulaData("f_collector_speed", "base / speed"),
        new CurrencyData("money", isContentSpecific: false, customExchangeValue: 1),
        new CurrencyData("cogs", isContentSpecific: false, customExchangeValue: 1),
        new CurrencyRewardData("two_cogs", "cogs", 2, 2),
    ];

    /// <summary>
    /// Owns the host, container, clock and logger that the members below pass on; it is disposed
    /// together with this object.
    /// </summary>
    private readonly TestGame _game = new();
    /// <summary>
    /// Kept in the order of initialization so that Dispose can clean up the same instances.
    /// </summary>
    private readonly IService[] _services;

    /// <summary>
    /// The test's records are loaded in one batch with Rules, so they can refer to "money", "cogs",
    /// "two_cogs" and the modifier groups without defining them.
    /// </summary>
    public EconomyGame(params IStaticData[] data) : this()
    {
        Load([.. Rules, .. data]);
        Step(0);
    }

    /// <summary>
    /// Leaves the economy running but without records. Both ways of creating a game start here and
    /// must load data before any entity can be found.
    /// </summary>
    private EconomyGame()
    {
        _services = _game.Host.Run(() =>
        {
            // The loader binding that TestGame brings is removed first, so that the one resolved
            // below comes from the economy's own bindings.
            Container.Unbind<IEntityLoaderService>();
            EconomyBindings.BindServices(Container);
            // All services are resolved before the first is initialized, so an Initialize that
            // reaches for another service finds it bound and created.
            IService[] services =
            [
                Container.Resolve<ICurrencyService>(), Container.Resolve<IDataLoaderService>(), Container.Resolve<IEconomyService>(),
                Container.Resolve<IEntityLoaderService>(), Container.Resolve<IModifierService>(), Container.Resolve<IProjectionService>(),
                Container.Resolve<IRewardService>(), Container.Resolve<ITagService>(), Container.Resolve<ITradeService>(),
                Container.Resolve<IGeneratorService>(),
            ];
            foreach (var service in services)
                service.Initialize();
            return services;
        });
    }

    /// <summary>The economy with records of the real game: what all contents share, and one of them.</summary>
    public static EconomyGame OfContent(string folder)
    {
        // Rules are not loaded on this path: formulas, groups and currencies have to come from the
        // folders themselves.
        var game = new EconomyGame();
        // Must come before the lookups below, which find the folders under the kind registered
        // here.
        game.Run(() => FolderDatabases.Register(Assets.System));
        // The shared records go in first, so the chosen folder can build on them. If no database
        // is found for a name, reading its records throws at once.
        foreach (var name in new[] { "global", folder })
            game.Load(game.Run(() => ((SimpleDatabase)Assets.System.Find($"{FolderDatabases.Kind}:{name}")!).staticData));
        game.Step(0);
        return game;
    }

    /// <summary>
    /// The container itself, not wrapped in Run; the tests resolve from it inside a Run of their
    /// own.
    /// </summary>
    public Container Container => _game.Container;
    public IActionService Actions => _game.Actions;
    public ITimerService Timers => _game.Timers;
    /// <summary>
    /// Resolved on every read and not wrapped in Run, so use it inside Run. The indexer below can
    /// be used outside.
    /// </summary>
    public ICurrencyService Currencies => Container.Resolve<ICurrencyService>();
    public IRewardService Rewards => Container.Resolve<IRewardService>();
    public RecordingLogger Reports => _game.Reports;

    /// <summary>
    /// Reads or replaces an amount; setting does not add to what is there. Cards are currencies
    /// too, so setting "card" to 1 gives the player one copy.
    /// </summary>
    public double this[string currencyId]
    {
        get => Run(() => Currencies.GetCurrencyAmount(currencyId));
        set => Run(() => Currencies.SetCurrencyAmount(new CurrencyAmount(currencyId, value), "", "", "", ""));
    }

    /// <summary>
    /// May be called several times; later records join the earlier ones, as OfContent relies on.
    /// </summary>
    public void Load(params IStaticData[] data) => Run(() => Container.Resolve<IDataLoaderService>().LoadData(data));

    /// <summary>
    /// Takes the records themselves, not their ids, so a test has to keep hold of what it loaded.
    /// </summary>
    public void Unload(params IStaticData[] data) => Run(() => Container.Resolve<IDataLoaderService>().ClearData(data));

    /// <summary>
    /// Only fetches by id and loads nothing. It serves cards and timed rewards, which exist once
    /// their data is loaded; rooms and collectors are opened with LoadRoom and LoadCollector.
    /// </summary>
    public T Get<T>(string id) where T : class, IEntity => Run(() => Container.Resolve<T>(id));

    /// <summary>
    /// Opens the room from its record and from whatever was saved for it. Loading after UnloadSaved
    /// therefore resumes the old room, including what it earned meanwhile.
    /// </summary>
    public IGeneratorEntity LoadRoom(string id) =>
        Run(() => Container.Resolve<IEntityLoaderService>().LoadEntity<IGeneratorEntity, IGeneratorEntityData>(id));

    public ICollectorEntity LoadCollector(string id) =>
        Run(() => Container.Resolve<IEntityLoaderService>().LoadEntity<ICollectorEntity, ICollectorEntityData>(id));

    /// <summary>Closes the entity as if the game ended: what it saved is all that stays.</summary>
    public void UnloadSaved(IEntity entity) => Run(() =>
    {
        // Saving comes first: once the entity is unloaded, only what was written can be restored.
        Container.Resolve<ISerializer>().SerializeDirty();
        Container.Resolve<IEntityLoaderService>().UnloadEntity(entity);
    });

    public void Run(Action work) => _game.Run(work);

    /// <summary>
    /// Chosen when the work returns a value, also for method groups such as trunk.Unlock; work
    /// without a result takes the overload above.
    /// </summary>
    public T Run<T>(Func<T> work) => _game.Host.Run(work);

    public void Step(double seconds) => _game.Step(seconds);

    /// <summary>Listens to everything dispatched as this kind of action.</summary>
    public void Hear<T>(Action<T> listener) where T : IAction => Run(() => Actions.Subscribe(listener));

    /// <summary>
    /// Services are cleaned up while the host can still run work, and only then is the host
    /// disposed.
    /// </summary>
    public void Dispose()
    {
        Run(() => Array.ForEach(_services, service => service.Cleanup()));
        _game.Dispose();
    }
}

/// <summary>Short ways to the data of rooms and cards.</summary>
public static class Make
{
    /// <summary>A room with its kind, its numbers and its unit targets.</summary>
    public static IStaticData[] Room(string id, double unitCost = 100, double ramp = 1.1, double payout = 10, float seconds = 1, double costToBuy = 0,
        double costToAutomate = 0, int[]? targets = null, ModifierData[]? modifiers = null, string[]? cards = null,
        UpgradeableCurrencyRequirement[]? buyRequirements = null, UpgradeableCurrencyRequirement[]? automationRequirements = null)
    {
        // Target ids are built from the unit count, so targets 10 and 25 of "room" become
        // "room_target10" and "room_target25"; the counts must differ within a room. Each target
        // pays "two_cogs", which comes from Rules.
        var targetDatas = (targets ?? []).Select(units => new GeneratorUnitTargetData($"{id}_target{units}", units, "two_cogs")).ToArray();
        // The last record ties the others together by their derived ids. Modifiers aim at the
        // kind, so a test that wants to affect "room" names "room_kind". All prices and payouts
        // are in money.
        return
        [
            new GeneratorData($"{id}_kind", cards ?? []),
            new GeneratorBalanceData($"{id}_balance", "money", buyRequirements ?? [], "money", automationRequirements ?? [], "money", "money",
                costToBuy, costToAutomate, payout, unitCost, ramp, seconds, modifiers ?? []),
            .. targetDatas,
            new GeneratorUnitTargetSequenceData($"{id}_targets", [.. targetDatas.Select(target => target.id)]),
            new GeneratorEntityData(id, $"{id}_kind", $"{id}_balance", $"{id}_targets"),
        ];
    }

    /// <summary>
    /// Uses the same derived ids as Room and also earns money. A collector made here can be bought
    /// with an empty purse.
    /// </summary>
    public static IStaticData[] Collector(string id, double payout = 10, float seconds = 1, bool canCollectOnBuy = false) =>
    [
        new CollectorData($"{id}_kind"),
        new CollectorBalanceData($"{id}_balance", 0, "money", [], payout, seconds, "money", canCollectOnBuy),
        new CollectorEntityData(id, $"{id}_kind", $"{id}_balance"),
    ];

    /// <summary>A card whose levels each cost copies of itself and cogs.</summary>
    public static UpgradeableCurrencyData Card(string id, ModifierData[] modifiers, string[]? tags = null, params (double Copies, double Cogs)[] levels) =>
        new(id, [.. levels.Select(level => new UpgradeLevelData(new UpgradeRequirement(id, level.Copies), new UpgradeRequirement("cogs", level.Cogs)))],
            modifiers, tagIds: tags, isContentSpecific: false, customExchangeValue: 8);
}
