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
    [Stored] public LoadingFailedPanel? loadingFailedPanel;
    [Stored] public string _mainGameContentId = "";
    [Stored] public FeatureUnlockData? featureUnlockData;
    [Stored] public ExplainerAssetDatabaseData? explainerAssetDatabaseData;

    private readonly List<ILoadPhase> _loadPhases = [];
    private IActionService? _actionService;
    private bool _hasBeenPlayed;

    public string mainGameContentId => _mainGameContentId;

    protected override void Started() => StartGame();

    public virtual void StartGame() => Run(OnLoadComplete, () =>
    {
        PersistentPanelManagerObject.Arrive();
        Context.Bind();
        _actionService = Container.Resolve<IActionService>();
        AddInitializationPhases();
        AddContentPhases(_mainGameContentId);
    });

    public void SwitchContent(string contentId) => Run(OnLoadComplete, () =>
    {
        AddClearContentPhases(contentId, keepsScene: true);
        AddContentPhases(contentId);
    });

    public void SwitchStage() => Run(OnLoadComplete, AddSwitchStagePhases);

    public void ResetGame(bool resetUser) => Run(_ => FinishReset(resetUser), () =>
    {
        AddClearContentPhases(_mainGameContentId, keepsScene: false);
        AddCleanupPhases();
    });

    public void AdvanceStageWithDownload() => Run(_ => ResetGame(false), () => AddLoadPhase(new AdvanceStageWithPlayerPrefLoadPhase(Container, true)));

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

    private ISerializer? Serializer => Container.CanResolve<ISerializer>() ? Container.Resolve<ISerializer>() : null;

    /// <summary>Preparing a run can fail like its phases: over a save that cannot be read in any form, for example, which is left as it is.</summary>
    private void Run(Action<IAsyncLoadable> onComplete, Action addPhases)
    {
        ClearLoadPhases();
        Serializer?.mayBackUp = false;
        if (Try("Preparing the phases", addPhases))
            Load(OnLoadProgress, onComplete);
    }

    private void OnLoadProgress(IAsyncLoadable loadable, float progress) => _actionService?.DispatchLoadProgress(this, loadable, progress);

    private void OnLoadComplete(IAsyncLoadable loadable)
    {
        if (_actionService is null)
            return;
        _hasBeenPlayed = true;
        LockedStarts.Value = 0;
        Serializer?.mayBackUp = true;
        NoteStageIndex();
        _actionService.DispatchLoadComplete(this, this);
    }

    /// <summary>The splash knows the stage only by its preference. True when that hid from it that the stage needs the download.</summary>
    private bool NoteStageIndex()
    {
        if (Container.CurrentContent() is not { currentStageIndex: >= 0 and var index } content || content.instanceId != _mainGameContentId)
            return false;
        var noted = AddressableExtensions.GetStageIndex();
        if (noted != index)
            Preferences.SetInt(ProgressPrefs.CurrentStageIndex, index);
        return noted < AddressableExtensions.EndOfFtueStageIndex && index >= AddressableExtensions.EndOfFtueStageIndex;
    }

    private void FinishReset(bool resetUser)
    {
        if (resetUser)
            Container.Resolve<SerializationService>().ResetUser();
        RestartWhenSaved();
    }

    /// <summary>What was played and not saved is only in the records that a restart throws away.</summary>
    private void RestartWhenSaved()
    {
        if (_hasBeenPlayed && loadingFailedPanel is not null && !Container.Resolve<SerializationService>().TrySerializeSavedData())
            loadingFailedPanel.ShowSavingFailed(() => GameHost.Current.Post(RestartWhenSaved));
        else
            Restart();
    }

    private void RestartFromBackup()
    {
        var serializer = Serializer!;
        Restart();
        GameHost.Current.Guard(serializer.GoBackToBackup);
    }

    /// <summary>The files here stay as they are until the cloud's copy has come; without it the same failure follows.</summary>
    private void RestartFromCloud()
    {
        GameHost.Current.Guard(() =>
        {
            Serializer!.PutAside();
            CloudSavesFileConflictResolver.ForgetConflict();
            CloudSaveHelpers.SetForceLoadCloudSavesPrefVal(true);
            Preferences.SaveNow();
        });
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
