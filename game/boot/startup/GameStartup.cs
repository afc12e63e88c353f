using Vessick.Analytics;

namespace Vessick.DependencyInjection;

/// <summary>
/// Starts the game when its scene starts, and performs every later change of what is played: another content, another
/// stage, everything from the beginning. Each is a run of load phases, one strictly after the other.
/// </summary>
public partial class GameStartup : Component, IIdleGameAddressablesStartup, IPhaseLoader
{
    [Stored] public HolmContext? context;
    [Stored] public AssetReference<GlobalAssetDatabase> globalAssetDatabaseReference = new();
    [Stored] public AssetReference<ContentAssetDatabase>[] contentAssetDatabaseReferences = [];
    [Stored] public AssetReference<ThemeIdDatabase> themeIdDatabaseReference = new();
    [Stored] public AmbrelEventListener? ambrelEventListener;
    [Stored] public IdleGameEntitiesAssetDatabaseData idleGameEntitiesAssetDatabase = new();
    [Stored] public StorySequenceAssetDatabaseData storySequenceAssetDatabase = new();
    [Stored] public AddressablesStorySequencePlayer? storySequencePlayer;
    [Stored] public BattleSystemDatabaseData? battleSystemDatabase;
    [Stored] public BattleContextDatabaseData? battleContextDatabase;
    [Stored] public FlowDatabaseAsset? flowDatabase;
    [Stored] public LearningDatabase? learningDatabase;
    [Stored] public TagDatabaseData? tagDatabase;
    [Stored] public GameContentView? gameContentView;
    [Stored] public GameStageView? gameStageView;
    [Stored] public LoadIntoScene? loadIntoScene;
    [Stored] public LoadingPanelController? loadingPanelController;
    [Stored] public string _mainGameContentId = "";
    [Stored] public FeatureUnlockData? featureUnlockData;
    [Stored] public ExplainerAssetDatabaseData? explainerAssetDatabaseData;

    private readonly List<ILoadPhase> _loadPhases = [];
    private IActionService? _actionService;

    public string mainGameContentId => _mainGameContentId;

    protected override void Started() => StartGame();

    public virtual void StartGame()
    {
        ClearLoadPhases();
        try
        {
            Context.Bind();
        }
        catch (Exception failure)
        {
            // A save that cannot be read in any form, for example: it is left as it is.
            Fail(nameof(GameInstaller), failure);
            return;
        }
        _actionService = Container.Resolve<IActionService>();
        AddInitializationPhases();
        AddContentPhases(_mainGameContentId);
        Load(OnLoadProgress, OnLoadComplete);
    }

    public void SwitchContent(string contentId)
    {
        ClearLoadPhases();
        AddClearContentPhases(contentId);
        AddContentPhases(contentId);
        Load(OnLoadProgress, OnLoadComplete);
    }

    public void SwitchStage()
    {
        ClearLoadPhases();
        AddSwitchStagePhases();
        Load(OnLoadProgress, OnLoadComplete);
    }

    public void ResetGame(bool resetUser)
    {
        ClearLoadPhases();
        AddClearContentPhases(_mainGameContentId);
        AddCleanupPhases();
        Load(OnLoadProgress, _ => FinishReset(resetUser));
    }

    public void AdvanceStageWithDownload()
    {
        ClearLoadPhases();
        AddLoadPhase(new AdvanceStageWithPlayerPrefLoadPhase(Container, true));
        Load(OnLoadProgress, _ => ResetGame(false));
    }

    public virtual void AddLoadPhase(ILoadPhase phase) => _loadPhases.Add(phase);

    public virtual void ClearLoadPhases()
    {
        foreach (var phase in _loadPhases)
            phase.Cleanup();
        _loadPhases.Clear();
        _onLoadProgress = null;
        _onLoadComplete = null;
    }

    private HolmContext Context => context ?? throw new InvalidOperationException("The start-up has no context: the scene must give it one.");

    private IContainer Container => Context.container;

    private void OnLoadProgress(IAsyncLoadable loadable, float progress)
    {
        if (_actionService is null)
            return;
        var action = _actionService.Get<AsyncLoadProgressAction>();
        action.loadable = loadable;
        action.progress = progress;
        _actionService.Dispatch(action, this);
    }

    private void OnLoadComplete(IAsyncLoadable loadable)
    {
        if (_actionService is null)
            return;
        var action = _actionService.Get<AsyncLoadCompleteAction>();
        action.loadable = this;
        _actionService.Dispatch(action, this);
    }

    private void FinishReset(bool resetUser)
    {
        if (resetUser)
            Container.Resolve<SerializationService>().ResetUser();
        Restart();
    }

    /// <summary>Takes the whole game down and enters it again through the splash, where all is made anew.</summary>
    private void Restart()
    {
        (ambrelEventListener as VessickAmbrelEventListener)?.Cleanup();
        _actionService = null;
        Context.Unbind();
        loadIntoScene?.LoadScene();
    }
}
