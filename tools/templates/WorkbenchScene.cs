/*
 * Puts the whole workbench scene together once, in Build, and wires the components to each other
 * through their fields. It reads the sample content first and stops if there is none, then sets up
 * the start-up on a root object and builds the screen and dialogs on a canvas. The dialogs come
 * before the content view, because the rows in it are handed the dialogs they open. AddContentView
 * fills the top bar and three scrolling columns, whose panels come from EconomyRows and TrackRows.
 */
namespace Plovent.Tools;

/// <summary>The sample game: currencies and the ascension on top, three columns of rows, and the cheats in a drawer below them.</summary>
internal static class WorkbenchScene
{
    public const string Name = "workbench";

    /// <summary>What pays for the missing resources of an upgrade.</summary>
    public const string HardCurrencyId = "wb_gems";

    /// <summary>Marks the cards that the details of a generator list.</summary>
    public const string CardTagId = "wb_tag_card";

    public static void Build(Scene scene, WorkbenchOptions options)
    {
        // The installer looks for the start-up and the frame bridge on its own object.
        var root = scene.Add("Workbench");
        var canvas = scene.NewCanvas();
        // Made ahead of everything else on the canvas because reading the content needs it. If
        // reading fails, the scene keeps just the camera, the canvas with this view and an empty
        // root.
        var loadingView = DialogObjects.AddLoadingView(canvas);
        if (SampleContent.TryRead(options.ContentFolder, loadingView) is not { } content)
            return;

        root.Add<AmbrelEventListener>();
        root.Add<WorkbenchContext>()._installer = options.IsInMemory ? root.Add<ExampleInstaller>() : root.Add<CanvasInstaller>();
        root.Add<SampleBoosts>();
        var startup = root.Add<CanvasStartup>();
        startup._mainGameContentId = StandardContent.mgContentId;
        // False sorts before true, so event databases go last and the rest keep their order: event
        // A, main, event B becomes main, event A, event B. Databases without a data asset are left
        // out here; the first of them becomes the global one below.
        startup._entitiesDatabases =
            [.. content.Databases.Where(database => database.contentDataAsset is not null).OrderBy(database => database.contentDataAsset!.data is IEventContentData)];
        startup._globalEntitiesDatabase = content.Databases.Find(database => database.contentDataAsset is null);
        startup._plotPointDatabases = [.. content.Stories];
        startup._canvasLoadingView = loadingView;

        // Dialogs are added to the canvas and not to this column, which would otherwise line them
        // up with the content.
        var screen = canvas.Column("Screen", spacing: 10, padding: 12);
        screen.Get<Box>()!.Fill();
        var ui = canvas.Add<StandardUI>();
        DialogObjects.AddWelcomeBack(canvas);
        DialogObjects.AddAscension(canvas);
        var missingResources = DialogObjects.AddMissingResources(canvas);
        ui._dialog = DialogObjects.AddGenericDialog(canvas);
        ui._canvasContentView = AddContentView(screen, ui._dialog, missingResources);
        startup._canvasUI = ui;
        // Added after the content view, so the drawer stands below it in the column.
        startup._canvasDebugToggle = CheatObjects.AddDrawer(screen);
        startup._plotPointController = CutsceneObjects.AddPlayer(canvas);
    }

    /// <summary>A panel with a small heading; both are gone while it has no rows.</summary>
    public static T Panel<T>(this SceneObject parent, string? heading) where T : Component, new()
    {
        // The component sits on the column itself and the heading is its first child, so rows
        // added later stand below it.
        var panel = parent.Column(heading ?? "rows").Add<T>();
        if (heading is not null)
            panel.Object.Text(heading, Look.Note);
        return panel;
    }

    private static CanvasContentView AddContentView(SceneObject screen, CanvasGenericDialog dialog, CanvasMissingResourcesDialog missingResources)
    {
        var view = screen.Column("Content", spacing: 10).Flexible().Add<CanvasContentView>();
        // A height of 50 less padding of 10 above and below leaves 30, exactly one line.
        var top = view.Object.Row("Top", height: 50, spacing: 12, padding: 10).Paint(Look.Panel).Object;
        view._currencyPanel = top.Row("Currencies").Add<CanvasCurrencyPanel>();
        var currency = view._currencyPanel.Object.Area("currency").Object.Sized(190).Paint(Look.Row).Object.Add<CanvasCurrencyView>();
        currency._currencyText = currency.Object.Over("", Look.Name with { Size = 17 }, TextAlign.Left, margin: 12);
        AddAscendBar(top, dialog);

        // Flexible replaces the row's height of 30, so the columns take all the height that the
        // top bar leaves. The numbers given to AddColumn are weights, not widths: 650 of 1552 in
        // total is about 42 percent of the spare width.
        var columns = view.Object.Row("Columns", spacing: 12).Flexible();
        var stage = AddColumn(columns, "Stage and collectors", 650);
        view._stagePanel = EconomyRows.AddStage(stage, dialog);
        view._collectorPanel = EconomyRows.AddCollectors(stage, dialog);

        var cards = AddColumn(columns, "Cards, trade, boosts and timed rewards", 404);
        view._upgradeableCurrencyPanel = EconomyRows.AddCards(cards, dialog, missingResources);
        EconomyRows.AddTrade(cards);
        (view._boostPanel, view._timedBoostPanel) = EconomyRows.AddBoosts(cards, dialog);
        view._timedRewardPanel = EconomyRows.AddTimedRewards(cards);

        var tracks = AddColumn(columns, "Tracks and events", 498);
        TrackRows.AddEventStrip(tracks);
        view._milestonePanel = TrackRows.AddEventMilestones(tracks);
        view._goalTrackPanel = TrackRows.AddGoalTracks(tracks, "Goal tracks");
        view._milestoneTrackPanel = TrackRows.AddMilestoneTracks(tracks, "Milestone tracks");
        view._timedTrackPanel = TrackRows.AddTimedTracks(tracks);
        view._eventPanel = TrackRows.AddEvents(tracks);
        return view;
    }

    private static void AddAscendBar(SceneObject top, CanvasGenericDialog dialog)
    {
        // The fixed width leaves the rest of the top bar to the currencies. Inside, the text takes
        // 96, the button 110 and two gaps 12, so the progress bar gets the remaining 260.
        var view = top.Row("Ascension").Sized(478).Add<CanvasAscendView>();
        view.Object.Text("Goals claimed", Look.Note, width: 96);
        view._progressSlider = view.Object.Bar();
        view._progressText = view._progressSlider.Caption();
        view._ascendButton = view.Object.Press("Ascend", 110);
        view._genericDialog = dialog;
    }

    /// <summary>
    /// Answers the scrolling content, so callers add rows there while the heading above stays in
    /// place.
    /// </summary>
    private static SceneObject AddColumn(SceneObject columns, string heading, float share)
    {
        var column = columns.Card(heading, Look.Panel).Flexible(share);
        column.Get<LayoutGroup>()!.Padding = new SliceMargins(10, 10, 3, 10);
        column.Text(heading, Look.Heading);
        var content = column.Scroller("rows", spacing: 12);
        // Without a share of the height the view would not fill the column below the heading.
        content.Parent!.Flexible();
        // Keeps 10 free at the right of the rows, where the scroll bar, 6 wide, lies over the
        // view; the card's own right padding is cut to 3 to make up for it.
        content.Get<LayoutGroup>()!.Padding = new SliceMargins(0, 0, 10, 0);
        return content;
    }
}
