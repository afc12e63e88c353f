/*
 * Puts together the phase lists for starting, switching content, switching stage and resetting;
 * RunPhases performs them in the order added here. A start is initialization plus content, a
 * content switch is clearing plus content, and a reset is clearing plus cleanup. The constructors
 * run while the list is built, before any phase of that run has loaded, so data that comes later
 * is passed as a callback and not as a value.
 */
using Vessick.CloudSaves.LoadPhases;
using Vessick.Patch;

namespace Vessick.DependencyInjection;

// What each load run consists of. Some phases act when they are built: the loading panel knows at once what it loads.
public partial class GameStartup
{
    private void AddInitializationPhases()
    {
        AddLoadPhase(new InitializeLoadingPanelLoadPhase(Container, loadingPanelController, null));
        AddLoadPhase(new RequestNotificationsLoadPhase(Container));
        AddLoadPhase(new InitializeNetworkingLoadPhase(Container));
        AddLoadPhase(new CheckForForcedUpdateLoadPhase(Container));
        // Its constructor already resolves the patch manager, so the context must be bound before
        // this list is built; StartGame does that first.
        AddLoadPhase(new PatchLoadPhase(Container));
        AddLoadPhase(new UserAuthenticationLoadPhase(Container));
        AddLoadPhase(new AddExternalCloudBehavioursLoadPhase(Container));
        AddLoadPhase(new CloudSavesLoadPhase(Container));
        AddLoadPhase(new LoadCustomSaveDataLoadPhase(Container));
        AddLoadPhase(new AmbrelAnalyticsLoadPhase());
        AddLoadPhase(new AppTrackingLoadPhase());
        // Until this phase the game scene's panel manager sleeps. If two managers are found, the
        // splash's is destroyed before the other is made active.
        AddLoadPhase(new PanelManagerLoadPhase());
        // Fills the database fields through SetEntitiesDatabases. It must come before the global
        // data phase, whose callback throws while the shared records are null.
        AddLoadPhase(new LoadEntitiesAssetDatabaseLoadPhase(SetEntitiesDatabases, idleGameEntitiesAssetDatabase));
        AddLoadPhase(new InitializeUserLoadPhase(Container));
        AddLoadPhase(new LoadGlobalDataLoadPhase(Container, GetGlobalData));
        AddLoadPhase(new LoadStorySequenceAssetDatabaseLoadPhase(Container, () => storySequenceAssetDatabase));
    }

    private void AddContentPhases(string? contentId)
    {
        // The id is settled while the list is built: the caller's, else the saved one, else the
        // main game's. SwitchContent with "a" gives "a"; the saved id counts only when the caller
        // passes null or an empty string.
        if (string.IsNullOrEmpty(contentId))
            contentId = Container.Resolve<IUserSavedData>().contentInstanceId;
        if (string.IsNullOrEmpty(contentId))
            contentId = _mainGameContentId;

        AddLoadPhase(new SetContentIdLoadPhase(Container, contentId, _mainGameContentId));
        AddLoadPhase(new ProcessEventsSavedDataLoadPhase(Container));
        // GetContentData reads the database fields when it is called. A content switch adds no
        // phase that loads them, so it relies on those from the start of the game.
        AddLoadPhase(new LoadContentDataLoadPhase(Container, GetContentData));
        AddLoadPhase(new LoadContentLoadPhase(Container));
        AddLoadPhase(new ContentAssetDatabaseProviderLoadPhase(
            Container, () => globalAssetDatabaseReference, () => contentAssetDatabaseReferences, () => themeIdDatabaseReference));
        AddLoadPhase(new ContentAssetDatabaseProviderLoadGlobalLoadPhase(Container));
        AddLoadPhase(new ContentAssetDatabaseProviderLoadContentLoadPhase(Container));
        AddLoadPhase(new ConfigureThemeLocalizationLoadPhase(Container));
        AddLoadPhase(NewStoryDataPhase());
        AddLoadPhase(new HandleRemoteConfigsLoadPhase(Container));
        // The copy is made when the callback is called, so the stored asset itself is not handed
        // to the phase.
        AddLoadPhase(new LoadBattleSystemDatabaseLoadPhase(Container, () => CopyOf(battleSystemDatabase)));
        AddLoadPhase(new LoadBattleContextDatabaseLoadPhase(Container, () => CopyOf(battleContextDatabase)));
        AddLoadPhase(new LoadTagDatabaseLoadPhase(Container, () => CopyOf(tagDatabase)));
        AddLoadPhase(new SetDailyBattleReadyToScheduleLoadPhase(Container));
        AddLoadPhase(new IdleGameInitializeContentViewLoadPhase(Container, gameContentView));
        AddLoadPhase(new IdleGameInitializeStageViewLoadPhase(Container, gameStageView));
        AddLoadPhase(new InitializeFTUELoadPhase(Container, learningDatabase, featureUnlockData, explainerAssetDatabaseData));
        AddLoadPhase(new InitializeUIFlowLoadPhase(Container, flowDatabase?.Database));
        AddLoadPhase(new ApplyThemeRecolourLoadPhase(Container));
        // Stands last: a run that fails breaks off before it, and the loading panel is not cleaned
        // up by this phase.
        AddLoadPhase(new CleanupLoadingPanelLoadPhase(loadingPanelController));
    }

    /// <summary>
    /// A content switch stays in the scene and passes true, so its panels are hidden; a reset
    /// passes false, because it goes on to a restart.
    /// </summary>
    private void AddClearContentPhases(string contentId, bool keepsScene)
    {
        AddLoadPhase(new InitializeLoadingPanelLoadPhase(Container, loadingPanelController, contentId));
        AddLoadPhase(new CleanupUIFlowLoadPhase(Container, hidesPanels: keepsScene));
        // The views are cleaned up before the content and its data are cleared, and the content id
        // goes last.
        AddLoadPhase(new IdleGameCleanupContentViewLoadPhase(gameContentView));
        AddLoadPhase(new IdleGameCleanupStageViewLoadPhase(gameStageView));
        AddLoadPhase(new ClearContentLoadPhase(Container));
        // Clearing asks for the same data as loading did, so the databases must still be set; a
        // reset drops them only in the cleanup phases that follow.
        AddLoadPhase(new ClearContentDataLoadPhase(Container, GetContentData));
        AddLoadPhase(new ClearContentIdLoadPhase(Container));
    }

    private void AddCleanupPhases()
    {
        // Must come before the databases are dropped, since GetGlobalData throws without them.
        AddLoadPhase(new ClearGlobalDataLoadPhase(Container, GetGlobalData));
        AddLoadPhase(new CleanupEntitiesAssetDatabasesLoadPhase(ClearEntitiesDatabases, idleGameEntitiesAssetDatabase));
        AddLoadPhase(new CleanupStorySequenceAddressablesLoadPhase(Container));
    }

    private void AddSwitchStagePhases()
    {
        AddLoadPhase(new InitializeLoadingPanelLoadPhase(Container, loadingPanelController, null));
        AddLoadPhase(new IdleGameCleanupStageViewLoadPhase(gameStageView));
        // The stage advances between the cleanup of the old view and the building of the new one.
        // The content itself stays loaded.
        AddLoadPhase(new AdvanceStageWithPlayerPrefLoadPhase(Container, false));
        AddLoadPhase(new ContentAssetDatabaseProviderSwitchStageLoadPhase(Container));
        // Stories are chosen by stage id, so they are loaded anew once the stage has advanced.
        AddLoadPhase(NewStoryDataPhase());
        AddLoadPhase(new IdleGameInitializeStageViewLoadPhase(Container, gameStageView));
        AddLoadPhase(new CleanupLoadingPanelLoadPhase(loadingPanelController));
    }

    /// <summary>A database notes in its data what it has loaded: no content may find the notes of the one before.</summary>
    private static T? CopyOf<T>(T? data) where T : DataAsset => data is null ? null : Records.Copy(data);

    private LoadStorySequenceDataAddressablesLoadPhase NewStoryDataPhase() =>
        new(Container, GetStorySequenceData, GetCharacterIntroductionStorySequenceData, storySequenceAssetDatabase, storySequencePlayer);
}
