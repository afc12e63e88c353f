using Plovent.Framework;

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
    public void TheGameLoadsPhaseByPhase()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);

        var load = game.StepThroughLoad();

        Assert.Equal(Phases, load.Select(phase => phase.Name));
        Assert.Equal(0, load.First(phase => phase.Name == "PatchLoadPhase").FrameCount);
        Assert.Equal("mg_stage001", game.Container.Resolve<IContent>("mg_content").currentStageId);
    }
}
