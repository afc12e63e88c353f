using Plovent.Zubrak;

namespace Vessick.DependencyInjection;

/// <summary>Puts the loading panels and what starts the game into the game scene, once all others have put theirs.</summary>
public static class BootObjects
{
    public static void AddTo(GameScene scene)
    {
        var loading = new SceneObject("Loading controller", scene.Systems).Add<LoadingPanelController>();
        loading.loadingPanel = LoadingPanels.Add(scene.Loading);
        loading.eventLoadingPanel = LoadingPanels.AddEvent(scene.Loading);
        SharedPanels.AddMessage(scene.Dialogs);
        StartDialogs.AddInterruptions(scene.AddCanvas("Over the loading panel", scene.Panels, null, SortingLayers.Foreground, 110).Object);
        StartDialogs.AddForceExit(scene.Dialogs);
        var loadIntoScene = new SceneObject("Scene loader", scene.Systems).Add<LoadIntoScene>();
        loadIntoScene.sceneName = SplashScene.Name;

        var start = new SceneObject("Start", scene.Systems);
        var startup = start.Add<GameStartup>();
        startup.ambrelEventListener = start.Add<VessickAmbrelEventListener>();
        startup.context = start.Add<HolmContext>();
        var installer = start.Add<GameInstaller>();
        installer.energyConfigurationData = Record<EnergyConfigurationData>("data:battle/EnergyConfiguration") ?? new();
        installer.zubrakConfigProduction = Record<ZubrakDispatcherConfigAsset>("data:config/ZubrakProduction") ?? new();
        startup.context._installer = installer;
        startup._mainGameContentId = "mg_content";
        startup.idleGameEntitiesAssetDatabase = EntityDatabases();
        startup.globalAssetDatabaseReference = FolderDatabases.Reference<GlobalAssetDatabase>("presentation/shared");
        startup.contentAssetDatabaseReferences = [Theme("Theme0000"), Theme("Theme0001"), Theme("Theme0002")];
        startup.themeIdDatabaseReference = new AssetReference<ThemeIdDatabase>("data:ThemeIds");
        startup.battleSystemDatabase = Record<BattleSystemDatabaseData>("database:battle");
        startup.battleContextDatabase = Record<BattleContextDatabaseData>("data:battle/BattleContextDatabase");
        startup.tagDatabase = Record<TagDatabaseData>("data:battle/TagDatabase");
        startup.flowDatabase = Record<FlowDatabaseAsset>("database:flows");
        startup.learningDatabase = Record<LearningDatabase>("data:flows/LearningDatabase");
        startup.featureUnlockData = Record<FeatureUnlockData>("data:flows/FeatureUnlocks");
        startup.explainerAssetDatabaseData = Record<ExplainerAssetDatabaseData>("data:flows/Explainers");
        startup.gameContentView = scene.Find<GameContentView>();
        startup.gameStageView = scene.Find<GameStageView>();
        startup.storySequenceAssetDatabase = StoryLibrary.Current.NewIndex();
        startup.storySequencePlayer = scene.Find<AddressablesStorySequencePlayer>();
        startup.loadIntoScene = loadIntoScene;
        startup.loadingPanelController = loading;
        // Whatever a broken run left on the screen must not cover the way out.
        startup.loadingFailedPanel = StartDialogs.AddLoadingFailed(scene.AddCanvas("Over everything", null, null, SortingLayers.Blocker, 900).Object);
    }

    private static T? Record<T>(string id) where T : class
    {
        var record = Engine.Assets.System.Find(id) as T;
        if (record is null)
            Log.Error($"The {typeof(T).Name} \"{id}\" is missing.");
        return record;
    }

    /// <summary>The name of each database is the id of its reference.</summary>
    private static IdleGameEntitiesAssetDatabaseData EntityDatabases() => new(
        Entities("MainGame", "main"), Entities("Global", "global"),
        [Entities("EventLighthouse", "events/lighthouse"), Entities("EventSnowglobe", "events/snowglobe")]);

    private static AssetReference<ContentAssetDatabase> Theme(string id) => FolderDatabases.Reference<ContentAssetDatabase>("presentation/" + id);

    private static AssetIdReference<IdleGameEntitiesDatabase> Entities(string id, string folder) =>
        new(id, FolderDatabases.Reference<IdleGameEntitiesDatabase>(folder));
}
