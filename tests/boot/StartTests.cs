/*
 * Starts the game in many conditions and checks that it asks, loads, fails, quits and resets as it
 * should. RunningGame serves tests that step the clock and call buttons directly, Player those
 * that go through the screen with taps and texts. What has to differ from a normal start, such as
 * preferences, content folder or platform, is set before the game begins, while services and asset
 * references are changed on the startup object once it exists. Tests about two sessions reuse one
 * data folder, and tests about a reset compare the startup before and after the splash.
 */
using Harrowdell.PlayerPrefs;
using Headless;
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using Services;
using Vessick.Analytics;
using Vessick.Assets;
using Vessick.Common.PlayerPrefKeys;
using Vessick.DependencyInjection;
using Vessick.Networking;
using Vessick.Patch;
using Vessick.Presentation;

namespace Tests.Boot;

public class StartTests
{
    /// <summary>
    /// The phases of a first load in the order they have to run. The comparison covers names, order
    /// and number, so a phase that is added or moved has to be changed here too, and with it the
    /// percentage expected on the loading panel.
    /// </summary>
    private static readonly string[] Phases =
    [
        "InitializeLoadingPanelLoadPhase", "RequestNotificationsLoadPhase", "InitializeNetworkingLoadPhase", "CheckForForcedUpdateLoadPhase",
        "PatchLoadPhase", "UserAuthenticationLoadPhase", "AddExternalCloudBehavioursLoadPhase", "CloudSavesLoadPhase",
        "LoadCustomSaveDataLoadPhase", "AmbrelAnalyticsLoadPhase", "AppTrackingLoadPhase", "PanelManagerLoadPhase",
        "LoadEntitiesAssetDatabaseLoadPhase", "InitializeUserLoadPhase", "LoadGlobalDataLoadPhase", "LoadStorySequenceAssetDatabaseLoadPhase",
        "SetContentIdLoadPhase", "ProcessEventsSavedDataLoadPhase", "LoadContentDataLoadPhase", "LoadContentLoadPhase",
        "ContentAssetDatabaseProviderLoadPhase", "ContentAssetDatabaseProviderLoadGlobalLoadPhase", "ContentAssetDatabaseProviderLoadContentLoadPhase",
        "ConfigureThemeLocalizationLoadPhase", "LoadStorySequenceDataAddressablesLoadPhase", "HandleRemoteConfigsLoadPhase",
        "LoadBattleSystemDatabaseLoadPhase", "LoadBattleContextDatabaseLoadPhase", "LoadTagDatabaseLoadPhase", "SetDailyBattleReadyToScheduleLoadPhase",
        "IdleGameInitializeContentViewLoadPhase", "IdleGameInitializeStageViewLoadPhase", "InitializeFTUELoadPhase", "InitializeUIFlowLoadPhase",
        "ApplyThemeRecolourLoadPhase", "CleanupLoadingPanelLoadPhase",
    ];

    [Fact]
    public void The_first_start_asks_twice_and_the_second_never_again()
    {
        var folder = Directory.CreateTempSubdirectory("start").FullName;
        try
        {
            // No consents are prepared here, so both questions come up. The inner block disposes
            // the first game before the second opens the same folder.
            using (var game = new RunningGame(dataFolder: folder))
            {
                var privacy = game.StepToPanel<PrivacyPolicyPanel>();
                game.Press(privacy.tosButton!);
                Assert.NotNull(game.Find<LinkPanel>());
                // The first press on back closes the opened page. The second finds only the terms,
                // which have to stay, since leaving them is not an answer.
                foreach (var _ in new[] { "closes the page", "does not agree" })
                {
                    game.PressBack();
                    Assert.Null(game.Find<LinkPanel>());
                    Assert.True(privacy.IsBeingPresented());
                }
                game.Press(privacy.agreeButton!);

                var analytics = game.StepToPanel<AnalyticsPermissionPanel>();
                // Nine of the 36 phases stand before AmbrelAnalyticsLoadPhase, which puts this
                // question: 9 / 36 = 25 percent.
                Assert.Equal("Loading - 25.00%", game.Find<LoadingPanel>()!.progressText!.Text);
                game.Press(analytics.declineButton!);
                game.StepThroughLoad();
                Assert.Null(game.Find<LoadingPanel>());
            }
            using (var game = new RunningGame(dataFolder: folder))
            {
                game.StepThroughLoad();
                // The fallback is true, so false can only be the refusal saved by the first game.
                Assert.False(game.Host.Run(() => QvPlayerPrefs.GetBool(AmbrelAnalyticsLoadPhase.AnalyticsSupportKey, true)));
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void The_game_loads_phase_by_phase_and_without_a_fault()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);

        var load = game.StepThroughLoad();

        Assert.Equal(Phases, load.Select(phase => phase.Name));
        // PatchLoadPhase has to finish without taking a frame of the load.
        Assert.Equal(0, load.First(phase => phase.Name == "PatchLoadPhase").FrameCount);
        Assert.Equal("mg_stage001", game.Container.Resolve<IContent>("mg_content").currentStageId);
        Assert.Empty(GameInstaller.UnboundActions(game.Container));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_service_that_nobody_would_start_is_missed()
    {
        // The ledger notes what is bound, and ServiceOrder compares that with the services it
        // knows. The first three bindings pass as accounted for.
        var ledger = new BindingLedger(new Container());
        ledger.BindService<IActionService, ActionService>();
        ledger.BindService<IRateGameSettingsService, RateGameSettingsService>();
        ledger.BindService<BattleTeamStatsDisplayController>();
        Assert.Empty(ServiceOrder.Forgotten(ledger.Bindings));

        // Bound under object, the contract says nothing of the service; the answer still has to
        // name the implementing type.
        ledger.BindService<object, LeaderboardService>();
        Assert.Equal([typeof(LeaderboardService)], ServiceOrder.Forgotten(ledger.Bindings));
    }

    /// <summary>
    /// Index 4 is the fifth episode and goes straight into the game, index 5 is the sixth and goes
    /// to the download scene.
    /// </summary>
    [Theory]
    [InlineData(4, GameScene.Name)]
    [InlineData(5, DownloadScene.Name)]
    public void Who_has_seen_five_episodes_downloads_the_rest_first(int stageIndex, string scene)
    {
        using var game = new RunningGame(() =>
        {
            RunningGame.AnswerConsents();
            Preferences.SetInt(ProgressPrefs.CurrentStageIndex, stageIndex);
        });
        // Waits for either scene, so that a wrong turn fails at the next line and not after a long
        // wait.
        game.StepUntil(() => game.Host.Scenes.IsLoaded(GameScene.Name) || game.Host.Scenes.IsLoaded(DownloadScene.Name), "the end of the splash");
        Assert.True(game.Host.Scenes.IsLoaded(scene));
    }

    /// <summary>The button is pressed through the screen: no loading panel may lie over it.</summary>
    [Theory]
    [InlineData("an asset is missing")]
    [InlineData("the records are missing")]
    [InlineData("a later run cannot be prepared")]
    [InlineData("the scene cannot be built")]
    public void A_load_that_fails_is_told_and_tried_again(string fault)
    {
        using var player = new Player(start: Player.StartWithConsents);
        var scenes = player.Host.Scenes;
        // A scene that cannot be built has to be registered before the splash ends. The other
        // faults need the startup object, so the player waits until it exists; they then spoil it
        // before its load comes to the spoiled part.
        if (fault == "the scene cannot be built")
            scenes.Register(GameScene.Name, static _ => throw new InvalidOperationException("No scene today."));
        else
            player.WaitUntil(() => scenes.Find<GameStartup>() is not null);
        var broken = scenes.Find<GameStartup>();
        if (fault == "an asset is missing")
            broken!.globalAssetDatabaseReference = new("data:nothing");
        if (fault == "the records are missing")
            broken!.idleGameEntitiesAssetDatabase.MainGameAssetReference.AssetReference = new("database:nothing");
        if (fault == "a later run cannot be prepared")
        {
            // The first load has to end well here. Only then is the provider replaced by one that
            // answers null, so that the run started by SwitchStage is the one that fails.
            WaitForTower();
            broken!.context!.container.Unbind<IContentAssetDatabaseProvider>();
            broken.context.container.Bind<IContentAssetDatabaseProvider>().ToInstance(Answering.With<IContentAssetDatabaseProvider>(_ => null)).Conclude();
            player.Host.Run(broken.SwitchStage);
        }

        player.WaitFor("Tripped on the stairs");
        player.Wait(1);
        Assert.NotEmpty(player.Errors);
        // Puts the working builder back before the button is tapped, because trying again builds
        // the scene anew.
        scenes.Register(GameScene.Name, GameScene.Build);
        player.Tap("Try again");

        // The old startup has to be gone first. When a later run failed, its tower was already up,
        // and the wait below could be satisfied by the old button.
        player.WaitUntil(() => !broken.IsAlive());
        WaitForTower();

        // The tower counts as ready when the first buy button is on the screen and nothing hinders
        // pressing it.
        void WaitForTower() => player.WaitUntil(() => player.Look().Find("GeneratorBuyButton_mg_stage001_gen01") is { Hindrance: null });
    }

    [Theory]
    [InlineData("lost", true)]
    [InlineData("lost", false)]
    [InlineData("damaged", true)]
    public void Without_its_content_the_game_says_so_until_it_is_back_or_the_player_gives_up(string harm, bool isMended)
    {
        var content = Directory.CreateTempSubdirectory("content").FullName;
        var built = ContentStore.FindFolder()!;
        var bundles = Catalogue.Read(Path.Combine(built, Catalogue.FileName)).Bundles;
        // Single demands exactly one bundle called "texts"; if it is renamed or split, the test
        // stops here.
        var lost = bundles.Single(bundle => bundle.Name == "texts").File;
        try
        {
            foreach (var file in bundles.Select(bundle => bundle.File).Append(Catalogue.FileName).Except([lost]))
                Bring(file);
            // The file has the right length but only zero bytes, so a check of the size alone
            // would not notice the damage.
            if (harm == "damaged")
                File.WriteAllBytes(Path.Combine(content, lost), new byte[new FileInfo(Path.Combine(built, lost)).Length]);
            var questions = 0;
            using var game = new RunningGame(() =>
            {
                GameHost.Current.SetPart(new AssetSystem(content));
                // The first question is answered with yes although nothing was mended, so a second
                // has to follow. That one brings the file back and says yes, or says no, and then
                // the game has to quit.
                Platform.Current = new StandInPlatform { Answer = _ => ++questions == 1 || (isMended && Bring(lost)) };
                RunningGame.AnswerConsents();
            });
            // Checked without a single step: the questions are asked while the game is being
            // started, which is why folder and platform are set in the prepare step.
            Assert.Equal((2, !isMended), (questions, game.Host.IsQuitting));
            if (isMended)
                game.StepThroughLoad();
        }
        finally
        {
            Directory.Delete(content, recursive: true);
        }

        bool Bring(string file)
        {
            File.Copy(Path.Combine(built, file), Path.Combine(content, file), overwrite: true);
            return true;
        }
    }

    [Fact]
    public void The_back_button_does_not_answer_the_terms_and_leaves_an_old_version()
    {
        using var player = new Player();
        // Set before any time passes, so that the version check of this start already sees the
        // higher minimum.
        player.Host.Part<LocalBackend>().ChangeSetting("MinimumAppVersionAndroid", "2.0");
        player.WaitFor("I agree");
        player.Back();
        player.Wait(1);
        // The tap can only succeed if the terms are still up after the back button.
        player.Tap("I agree");

        player.WaitFor("The tower has grown");
        // Here back is accepted: it leads to the "Good night" button, and tapping that quits the
        // game.
        player.Back();
        player.Wait(1);
        player.Tap("Good night");
        Assert.True(player.Host.IsQuitting);
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Nothing_stays_bound_when_the_game_is_taken_apart()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        // Kept in a local, because the Container property reads the current startup, which is gone
        // after the reset.
        var container = game.Container;
        Type[] contracts = [.. ServiceOrder.Cleanup, typeof(IPatchable), typeof(IPatchManager), typeof(IStartup), typeof(ISerializer), typeof(LoadCompleteAction)];
        // First shows that the contracts can be resolved at all; without this the opposite check
        // after the reset would prove nothing.
        Assert.All(contracts, contract => Assert.True(container.CanResolve(contract), contract.Name));

        game.Host.Run(() => game.Startup!.ResetGame(false));
        game.StepUntil(() => game.Host.Scenes.IsLoaded(SplashScene.Name), "the splash");
        Assert.All(contracts, contract => Assert.False(container.CanResolve(contract), contract.Name));
        Assert.Empty(game.Problems);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_reset_leads_through_the_splash_and_wipes_only_when_asked(bool resetUser)
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        var first = game.Startup!;
        // 777 differs from the 100 of a fresh player, so the sum at the end tells a kept save from
        // a wiped one.
        game.Host.Run(() => game.Container.Resolve<ICurrencyService>().GetCurrency("mg_currency_game")!.Set(777, "", "", "", ""));
        game.Step(1);

        game.Host.Run(() => first.ResetGame(resetUser));
        game.StepUntil(() => game.Host.Scenes.IsLoaded(SplashScene.Name), "the splash");
        game.StepThroughLoad();

        // A different startup object proves that the scene was really built anew and the sum below
        // was read from loaded data.
        Assert.NotSame(first, game.Startup);
        var lumen = game.Container.Resolve<ICurrencyService>().GetCurrency("mg_currency_game")!.Get();
        Assert.Equal(resetUser ? 100 : 777, lumen);
    }
}
