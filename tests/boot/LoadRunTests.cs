/*
 * Drives load runs of a started game and checks what they leave behind: stage, theme, loading
 * picture, messages and the way to the store. A test first lets the opening run end, then sets off
 * another run or a single phase through the startup object and steps on. Services are exchanged in
 * the container between those two points, so that the later run meets the prepared answers.
 * RunningGame collects the finished runs, which lets a test look at the phases that took part.
 */
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using Services;
using Vessick.Assets;
using Vessick.Common.PlayerPrefKeys;
using Vessick.DependencyInjection;
using Vessick.Networking;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Boot;

public class LoadRunTests
{
    /// <summary>
    /// Runs without a GameHost, so WarmUp may not touch anything that needs a running game.
    /// </summary>
    [Fact]
    public void Warming_up_needs_no_game() => Assert.Null(Record.Exception(ValkorimGame.WarmUp));

    [Fact]
    public void The_next_stage_comes_with_its_looks()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        game.Host.Run(game.Startup!.SwitchStage);

        // StepThroughLoad counts finished runs from the moment it is called and waits for one
        // more. It therefore has to follow the switch directly, or it would wait for a run that is
        // already over.
        Assert.DoesNotContain(game.StepThroughLoad(), static phase => phase.Name == "ClearContentLoadPhase");
        Assert.Equal("mg_stage002", game.Container.Resolve<IContent>("mg_content").currentStageId);
        Assert.Equal(1, game.Host.Run(() => Preferences.GetInt(ProgressPrefs.CurrentStageIndex)));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void The_picture_of_a_load_fades_when_its_panel_has_gone_and_covers_the_next_load_at_once()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        var panel = game.Startup!.loadingPanelController!.loadingPanel!;
        // After 0.1 seconds the panel is off but its picture is still on its way out, so the alpha
        // lies strictly between 0 and 1.
        game.Step(0.1);
        Assert.False(panel.Object.Active);
        Assert.True(panel.picture.Object.ActiveInHierarchy);
        Assert.InRange(panel.picture.Alpha, 0.01f, 0.99f);

        // Shown again in the middle of the fade: the picture has to be back at full alpha, and
        // what is left of the old fade may not switch it off half a second later.
        game.Host.Run(() => panel.Show(Marrowby.UI.PanelBackButtonAction.Ignore));
        game.Step(0.5);
        Assert.True(panel.picture.Object.ActiveInHierarchy);
        Assert.Equal(1, panel.picture.Alpha);

        game.Host.Run(panel.Hide);
        game.Step(0.5);
        Assert.False(panel.picture.Object.ActiveInHierarchy);
    }

    /// <summary>The content's view tells of its own load, too, in the middle of a run.</summary>
    [Fact]
    public void What_happened_to_the_files_is_told_when_the_whole_run_has_ended()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        var (startup, actions) = (game.Startup!, game.Container.Resolve<IActionService>());
        game.Host.Run(() =>
        {
            // The report waits while progress and the end of the content view's own load go by.
            // The first argument tells who has finished: only the startup itself ends the whole
            // run and brings up the message.
            FileTroubles.Current.Report(FileTroubles.FileMended);
            actions.DispatchLoadProgress(startup, startup, 0.5f);
            actions.DispatchLoadComplete(startup.gameContentView!, startup);
        });
        game.Step();
        Assert.Null(game.Find<Marrowby.UI.GenericMessagePanel>());

        game.Host.Run(() => actions.DispatchLoadComplete(startup, startup));
        game.StepToPanel<Marrowby.UI.GenericMessagePanel>();
    }

    [Fact]
    public void A_new_episode_that_must_be_downloaded_begins_at_the_splash()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        game.Host.Run(game.Startup!.AdvanceStageWithDownload);
        // The splash has to be seen first. The startup that follows is a new one, and RunningGame
        // subscribes to its action service while stepping, so its run is counted too.
        game.StepUntil(() => game.Host.Scenes.IsLoaded(SplashScene.Name), "the splash");
        game.StepThroughLoad();

        Assert.Equal("mg_stage002", game.Container.Resolve<IContent>("mg_content").currentStageId);
        Assert.Equal(1, game.Host.Run(() => Preferences.GetInt(ProgressPrefs.CurrentStageIndex)));
    }

    /// <summary>The event ended while its button was pressed: the main game comes up, with its own looks.</summary>
    [Fact]
    public void An_event_that_is_over_leads_into_the_main_game()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        // Exchanged before SwitchContent, so that the run asks this service. GetEventSettings
        // gives settings whose saved data reports get_isComplete as true; any other call gets
        // null.
        game.Container.Unbind<IEventService>();
        game.Container.Bind<IEventService>().ToInstance(Answering.With<IEventService>(call => call switch
        {
            nameof(IEventService.GetEventSettings) => Answering.With<IEventSettings>(_ =>
                Answering.With<IEventSettingsSavedData>(question => question == "get_isComplete" ? true : null)),
            _ => null,
        })).Conclude();
        game.Host.Run(() => game.Startup!.SwitchContent("ev-LH_content_01"));

        // The event's content was asked for, yet the saved content and the theme both have to be
        // those of the main game, and the content phase has to have run to load them.
        Assert.Contains(game.StepThroughLoad(), static phase => phase.Name == "ContentAssetDatabaseProviderLoadContentLoadPhase");
        Assert.Equal("mg_content", game.Container.Resolve<IUserSavedData>().contentInstanceId);
        Assert.Equal("Theme0000", game.Container.Resolve<IContentAssetDatabaseProvider>().CurrentThemeAssetDatabase!.ThemeId);
    }

    /// <summary>
    /// The schedule decides what is shown and the content id only whether an event panel is used:
    /// in the first row the content is EV-SG, but the lighthouse is scheduled and appears. Null in
    /// the last two rows means a panel of another kind.
    /// </summary>
    [Theory]
    [InlineData("ev-LH_settings_01", "EV-SG_content_01", "events/lighthouse/loading", "The Lighthouse")]
    [InlineData("ev-SG_settings_01", "mi-SG_content_01", "events/snowglobe/loading", "The Snow Globe")]
    [InlineData("ev-LH_settings_01", "mg_content", null, null)]
    [InlineData("", "ev-LH_content_01", null, null)]
    public void The_way_into_an_event_shows_the_one_that_is_scheduled(string scheduled, string contentId, string? picture, string? name)
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        var controller = game.Startup!.loadingPanelController!;
        game.Host.Run(() =>
        {
            game.Container.Unbind<IGameEventSchedulerService>();
            game.Container.Bind<IGameEventSchedulerService>().ToInstance(
                Answering.With<IGameEventSchedulerService>(_ => Answering.With<ILimitedTimeActivityScheduler>(_ => scheduled))).Conclude();
            // The panel got its services during the first load; it is injected again to take the
            // scheduler bound just above.
            controller.eventLoadingPanel!.Inject(game.Container);
            new InitializeLoadingPanelLoadPhase(game.Container, controller, contentId).Load(null, null);
        });
        game.Step();

        var panel = game.Find<LoadingPanel>()!;
        // The cast gives null for a plain loading panel, so one pair of assertions serves rows
        // with and without an event.
        Assert.Equal(picture, (panel as EventLoadingPanel)?._imageHandler!.image!.Sprite!.Name);
        Assert.Equal(name, (panel as EventLoadingPanel)?.eventNameLocalize!.Get<Label>()!.Text);
    }

    /// <summary>
    /// Versions are compared by number: 9 is less than 10, so 1.2.9 is too old for 1.2.10, although
    /// it would sort later as text. A missing last part counts as no difference to 0, and a minimum
    /// that is no version lets the player through.
    /// </summary>
    [Theory]
    [InlineData("1.2.9", "1.2.10", false)]
    [InlineData("1.2.10", "1.2.10", true)]
    [InlineData("1.2.0", "1.2", true)]
    [InlineData("1.2.0", "soon", true)]
    public void An_old_version_is_sent_to_the_store(string version, string minimum, bool goesOn)
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        var platform = new StandInPlatform { Version = version };
        var progress = new List<float>();
        var isComplete = false;
        game.Host.Run(() =>
        {
            Platform.Current = platform;
            // The phase gets a container of its own with only the config service, which answers
            // each question with the minimum.
            var container = new Container();
            container.Bind<IRemoteConfigService>().ToInstance(Answering.With<IRemoteConfigService>(_ => minimum)).Conclude();
            new CheckForForcedUpdateLoadPhase(container).Load((_, share) => progress.Add(share), _ => isComplete = true);
        });

        Assert.Equal(goesOn, isComplete);
        // An old version stops at 0.5 and never calls the completion callback, so the load run
        // cannot go past this phase.
        Assert.Equal(goesOn ? [0, 0.5f, 1] : [0, 0.5f], progress);
        if (goesOn)
            return;
        game.Press(game.StepToPanel<Marrowby.UI.GenericMessagePanel>().closeButton!);
        Assert.Equal("https://valkorim.example/store", game.StepToPanel<LinkPanel>().addressText.Text);
    }
}
