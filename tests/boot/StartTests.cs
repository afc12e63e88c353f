using Harrowdell.PlayerPrefs;
using Marrowby.UI;
using Plovent.Framework;
using Vessick.Common.PlayerPrefKeys;
using Vessick.DependencyInjection;
using Vessick.Networking;
using Vessick.Presentation;

namespace Tests.Boot;

public class StartTests
{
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
    public void TheFirstStartAsksTwiceAndTheSecondNeverAgain()
    {
        var folder = Directory.CreateTempSubdirectory("start").FullName;
        try
        {
            using (var game = new RunningGame(dataFolder: folder))
            {
                var privacy = game.StepToPanel<PrivacyPolicyPanel>();
                game.Host.Run(privacy.OnBackPressed);
                game.Step(1);
                Assert.True(privacy.IsBeingPresented());
                game.Press(privacy.agreeButton!);

                var analytics = game.StepToPanel<AnalyticsPermissionPanel>();
                Assert.Equal("Loading - 25.00%", game.Find<LoadingPanel>()!.progressText!.Text);
                game.Press(analytics.declineButton!);
                game.StepThroughLoad();
                Assert.Null(game.Find<LoadingPanel>());
            }
            using (var game = new RunningGame(dataFolder: folder))
            {
                game.StepThroughLoad();
                Assert.False(game.Host.Run(() => QvPlayerPrefs.GetBool(AmbrelAnalyticsLoadPhase.AnalyticsSupportKey, true)));
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void TheGameLoadsPhaseByPhaseAndWithoutAFault()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);

        var load = game.StepThroughLoad();

        Assert.Equal(Phases, load.Select(phase => phase.Name));
        Assert.Equal(0, load.First(phase => phase.Name == "PatchLoadPhase").FrameCount);
        Assert.Equal("mg_stage001", game.Container.Resolve<IContent>("mg_content").currentStageId);
        Assert.Empty(GameInstaller.UnboundActions(game.Container));
        Assert.Empty(game.Problems);
    }

    [Theory]
    [InlineData(4, GameScene.Name)]
    [InlineData(5, DownloadScene.Name)]
    public void WhoHasSeenFiveEpisodesDownloadsTheRestFirst(int stageIndex, string scene)
    {
        using var game = new RunningGame(() =>
        {
            RunningGame.AnswerConsents();
            Preferences.SetInt(ProgressPrefs.CurrentStageIndex, stageIndex);
        });
        game.StepUntil(() => game.Host.Scenes.IsLoaded(GameScene.Name) || game.Host.Scenes.IsLoaded(DownloadScene.Name), "the end of the splash");
        Assert.True(game.Host.Scenes.IsLoaded(scene));
    }

    [Fact]
    public void APhaseThatFailsIsToldAndTriedAgain()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepUntil(() => game.Startup is not null, "the start-up");
        var broken = game.Startup!;
        broken.globalAssetDatabaseReference = new("data:nothing");

        var message = game.StepToPanel<LoadingFailedPanel>();
        Assert.NotEmpty(game.Problems);
        game.Press(message.closeButton!);

        game.StepUntil(() => game.Startup is { } next && next != broken, "another start");
        game.StepThroughLoad();
        Assert.NotNull(game.Container.Resolve<IContent>("mg_content"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AResetLeadsThroughTheSplashAndWipesOnlyWhenAsked(bool resetUser)
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        var first = game.Startup!;
        game.Host.Run(() => game.Container.Resolve<ICurrencyService>().GetCurrency("mg_currency_game")!.Set(777, "", "", "", ""));
        game.Step(1);

        game.Host.Run(() => first.ResetGame(resetUser));
        game.StepUntil(() => game.Host.Scenes.IsLoaded(SplashScene.Name), "the splash");
        game.StepThroughLoad();

        Assert.NotSame(first, game.Startup);
        var lumen = game.Container.Resolve<ICurrencyService>().GetCurrency("mg_currency_game")!.Get();
        Assert.Equal(resetUser ? 100 : 777, lumen);
    }
}
