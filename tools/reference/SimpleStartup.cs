/*
 * Supplies the inherited start-up with static data from the databases that are set on the
 * component. Started begins the game, and the overridden phase methods then put a scene injection
 * ahead of the base's initialization phases and a plot point load behind its content and stage
 * phases. The phases are handed the getters themselves and not their results, so a database is
 * searched only when a getter is called.
 */
namespace Plovent.Tools;

/// <summary>Starts the sample game from its databases: injects the scene, and loads each stage's cutscenes with it.</summary>
public class SimpleStartup : Startup
{
    [Stored] public string _mainGameContentId = "";
    [Stored] public SimpleEntitiesDatabase[] _entitiesDatabases = [];
    [Stored] public SimpleEntitiesDatabase? _globalEntitiesDatabase;
    [Stored] public PlotPointController? _plotPointController;
    [Stored] public SimplePlotPointDatabase[] _plotPointDatabases = [];

    private IContext? _context;

    public override string mainGameContentId => _mainGameContentId;

    /// <summary>
    /// A database without a content asset yields a null id, which OfType drops.
    /// </summary>
    public override List<string> contentIds => [.. _entitiesDatabases.Select(database => database.contentDataAsset?.id).OfType<string>()];

    /// <summary>
    /// Found at the first read and kept. SetInitializationLoadPhases casts it back to HolmContext,
    /// so an override has to return one too.
    /// </summary>
    public override IContext context => _context ??= Get<HolmContext>()!;

    public virtual PlotPointController? plotPointController => _plotPointController;

    public override IStaticData[] GetGlobalData() => _globalEntitiesDatabase?.staticData ?? [];

    public override IStaticData[] GetContentData(string contentId)
    {
        if (Array.Find(_entitiesDatabases, database => database.contentDataAsset?.id == contentId) is { } found)
            return found.staticData;
        PloventLog.LogError("No static data found for content id: " + contentId);
        return [];
    }

    /// <summary>
    /// A stage may have no cutscenes, so a miss gives an empty array without the error that
    /// GetContentData logs.
    /// </summary>
    public virtual IStaticData[] GetPlotPointData(string stageId) =>
        Array.Find(_plotPointDatabases, database => database.associatedStageId is { } id && id == stageId)?.staticData ?? [];

    protected override void Started() => StartGame();

    protected override void SetInitializationLoadPhases()
    {
        AddLoadPhase<InjectComponentsLoadPhase>().Initialize((HolmContext)context);
        base.SetInitializationLoadPhases();
    }

    protected override void SetLoadContentLoadPhases(string? contentId)
    {
        base.SetLoadContentLoadPhases(contentId);
        SetPlotPointsLoadPhases();
    }

    protected override void SetSwitchStageLoadPhases()
    {
        base.SetSwitchStageLoadPhases();
        SetPlotPointsLoadPhases();
    }

    protected virtual void SetPlotPointsLoadPhases() => AddLoadPhase<LoadPlotPointDataLoadPhase>().Initialize(GetPlotPointData);
}
