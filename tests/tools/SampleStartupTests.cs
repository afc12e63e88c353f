/*
 * Covers how the sample starts, and what it does when its content or its save does not fit. Most
 * tests run a PlayedWorkbench, and those that alter records give it a ContentCopy, so the sample's
 * own folder stays as it is. The last two tests work on the loaders alone, with phases that report
 * and complete when the test says so.
 */
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using Plovent.Tools;

namespace Tests.Tools;

public sealed class SampleStartupTests
{
    [Fact]
    public void The_sample_runs_without_a_canvas_and_leaves_its_container_empty()
    {
        // The root gets its components and their fields first and joins the active scene last, so
        // the startup finds its databases in place when it begins.
        using var bench = new PlayedWorkbench(host =>
        {
            var content = new SampleContent(SampleContent.FindFolder());
            var root = new SceneObject("sample");
            root.Add<AmbrelEventListener>();
            root.Add<HolmContext>()._installer = root.Add<SimpleInstaller>();
            var startup = root.Add<SimpleStartup>();
            startup._mainGameContentId = StandardContent.mgContentId;
            startup._entitiesDatabases = [.. content.Databases];
            // The global database is the one that belongs to no content.
            startup._globalEntitiesDatabase = content.Databases.Find(database => database.contentDataAsset is null);
            startup._plotPointDatabases = [.. content.Stories];
            host.Scenes.Active.Add(root);
        });
        var (container, started) = (bench.Player.Container!, bench.Find<SimpleStartup>());
        bench.Player.Host.Run(() =>
        {
            // Without a canvas there is nothing to show a story on, and the container gives out a
            // dummy in place of the real controller.
            Assert.IsType<DummyPlotPointController>(container.Resolve<IPlotPointController>());
            Assert.False(ZPHolmInstaller.ValidateResetUser());
            started.SwitchStage();
            Assert.Equal("wb_stage_2", container.Resolve<IContent>(StandardContent.mgContentId).currentStageId);

            // Unbinding comes before the object is destroyed, so the checks below see the
            // container as Unbind leaves it. The contracts are a sample of services, actions and
            // phases.
            started.context.Unbind();
            Assert.All(
                [typeof(IActionService), typeof(ISerializer), typeof(IStartup), typeof(CurrencyChangedAction), typeof(ILoadContentLoadPhase)],
                contract => Assert.False(container.CanResolve(contract)));
            started.Object.DestroyNow();
        });
        Assert.Empty(bench.Player.Errors);
    }

    [Fact]
    public void In_memory_nothing_is_saved()
    {
        using var bench = new PlayedWorkbench(new WorkbenchOptions { IsInMemory = true });
        // The purchase gives the game something to save. After the restart the cutscene waits at
        // "Continue" again, since the progress was kept nowhere.
        bench.Arrive().Press("Buy Generator", "wb_mill_1");
        bench.Player.Restart();

        // GetFiles throws if the folder is missing, so the folder must exist and be empty.
        Assert.Empty(Directory.GetFiles(Path.Combine(bench.Player.Folder, "_gamesave")));
        bench.Player.WaitFor("Continue");
    }

    /// <summary>
    /// Each case gives a file, a text in it, what replaces it, and a part of the message to expect.
    /// For instance, raising the required goals from 3 to 33 in a stage that has 3 yields a message
    /// with both numbers. The text must match the sample's records exactly: where it is not found
    /// nothing is changed, and the wait for the message runs out.
    /// </summary>
    [Theory]
    [InlineData("main/trades.json", "\"wb_tag_coins\"", "\"wb_tag_lost\"", "trades.json: \"wb_trade_coins\": there is no ITagData \"wb_tag_lost\"")]
    [InlineData("main/trades.json", "100", "{", "trades.json: Line")]
    [InlineData("story/wb_stage_1/collection.json", "stage_begun", "never", "collection.json: \"wb_stage_1_story\": there is no condition \"never\"")]
    [InlineData("story/wb_stage_1/collection.json", "ascension_complete", "stage_begun",
        "\"stage_begun\" may start only one sequence, not all of \"welcome\", \"moving_up\"")]
    [InlineData("main/stages.json", "\"numberOfGoalsRequired\": 3", "\"numberOfGoalsRequired\": 33", "stages.json: \"wb_stage_1\": it asks for 33 goals and has 3")]
    [InlineData("main/stages.json", "\"wb_mill_1\", ", "", "stages.json: \"wb_stage_1\": \"wb_goal_first_mill\" asks for \"wb_mill\", which the stage does not have")]
    [InlineData("main/generators.json", "\"costToBuy\": 10, \"buyCurrencyId\": \"wb_coins\"", "\"costToBuy\": 10", "generators.json: \"wb_mill_balance\": it lacks its buyCurrencyId")]
    [InlineData("story/wb_stage_1/welcome.json", "welcome_F01\"\n", "all_goals_F01\"\n", "\"wb_stage_1_story\": \"all_goals_F01\" lies in the folder of another stage")]
    [InlineData("story/wb_stage_1/welcome.json", "pim_full", "nobody", "picture:portraits/nobody")]
    [InlineData("main/database.json", "{", "// {", "Could not load/unload content id: mg_content")]
    public void What_is_wrong_with_the_content_is_shown_in_place_of_the_load(string file, string text, string by, string message)
    {
        using var content = new ContentCopy();
        // Every occurrence in the file is replaced, and this has to happen before the workbench
        // starts reading.
        content.Replace(file, text, by);
        using var bench = new PlayedWorkbench(content.Options);

        bench.Player.WaitFor(message, seconds: 1);
    }

    [Fact]
    public void A_save_on_a_stage_that_is_gone_is_told_and_goes_on_from_the_first()
    {
        using var content = new ContentCopy();
        using var bench = new PlayedWorkbench(content.Options);
        // This first run leaves a save that stands on wb_stage_1, which the restart below picks
        // up.
        bench.Arrive();
        // The stage is renamed in all three files, so that the content itself stays valid and only
        // the save is out of date. The quotes keep longer ids such as "wb_stage_1_story" from
        // being changed.
        foreach (var file in new[] { "main/content.json", "main/stages.json", "story/wb_stage_1/collection.json" })
            content.Replace(file, "\"wb_stage_1\"", "\"wb_ground_floor\"");
        bench.Player.Restart();

        bench.Player.WaitFor("The save stands on wb_stage_1, which mg_content no longer has. wb_ground_floor takes its place.");
        bench.CloseDialogs();
        bench.Arrive().Sees("Stage ID: wb_ground_floor");
        Assert.Empty(bench.Player.Errors);
    }

    [Fact]
    public void A_new_run_ends_the_one_that_is_under_way()
    {
        using var host = new GameHost();
        var (slow, next, ends) = (new Phase(), new Phase(), new List<string>());
        host.Run(() =>
        {
            var loader = host.Scenes.Active.Add("loader").Add<Loader>();
            loader.AddLoadPhase(slow);
            loader.Load(null, _ => ends.Add("old"));
            // Without this the second run would also include the slow phase.
            loader.ClearLoadPhases();
            loader.AddLoadPhase(next);
            loader.Load(null, _ => ends.Add("new"));
        });
        // The cancelled phase completes late, and its answer must end neither the old run nor the
        // new one.
        slow.Complete();
        host.Step(0.1);
        Assert.Empty(ends);

        next.Complete();
        host.Step(0.1);
        Assert.Equal(["new"], ends);
        Assert.True(slow.WasCancelled);
    }

    [Fact]
    public void Loadables_side_by_side_report_their_mean_and_end_with_the_last()
    {
        Phase[] phases = [new(), new(), new()];
        var (loader, progress, ends) = (new AsyncLoader(), 0f, 0);
        loader.Initialize(phases);
        loader.Load((_, value) => progress = value, _ => ends++);

        phases[2].Complete();
        phases[0].Report(0.5f);
        phases[0].Complete();
        // The report makes the mean (0.5 + 0 + 1) / 3 = 0.5. Completing the first phase afterwards
        // sends no new progress, or the value would be 2/3. One phase is still open, so there is
        // no end yet.
        Assert.Equal((0.5f, 0), (progress, ends));
        phases[1].Complete();
        Assert.Equal(1, ends);
    }

    /// <summary>
    /// The two hooks do nothing, so the tests see a run only through its callbacks.
    /// </summary>
    private sealed class Loader : PhaseLoader
    {
        protected override void OnLoadPhaseBegin(ILoadPhase phase) { }

        protected override void OnLoadPhaseComplete(ILoadPhase phase) { }
    }

    private sealed class Phase : ILoadPhase
    {
        /// <summary>
        /// Report and Complete are null until Load has run, so a test may call them only after the
        /// loader has reached this phase.
        /// </summary>
        public Action<float> Report { get; private set; } = null!;

        public Action Complete { get; private set; } = null!;

        public bool WasCancelled { get; private set; }

        public void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) =>
            (Report, Complete) = (progress => onProgress?.Invoke(this, progress), () => onComplete?.Invoke(this));

        /// <summary>
        /// The cancelling is only noted. Complete keeps working, which lets a test send an answer
        /// after the run was given up.
        /// </summary>
        public void CancelLoad() => WasCancelled = true;

        public void Cleanup() { }

        public void Inject(IResolver resolver) { }
    }
}
