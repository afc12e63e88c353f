namespace Vessick.Presentation;

/// <summary>The header with the episode, its goals, and the way into the battle that ends them.</summary>
public class EpisodeView : IdleGameCanvasView
{
    private const string EpisodeNumber = "UIDynamic/EpisodeDisplayView/EpisodeNumber";
    private const string EpisodeNumberComplete = "UIDynamic/EpisodeDisplayView/EpisodeNumberComplete";

    [Stored] public Label? episodeText;

    /// <summary>Shown on the stage where the player waits for new episodes.</summary>
    [Stored] public Label? moreEpisodesText;
    [Stored] public EpisodeProgressBar episodeProgressBar = new();
    [Stored] public SceneObject? goalMarkerTransform;
    [Stored] public SceneObject? episodeCompleteTransform;
    [Stored] public Label? battleLabelText;
    [Stored] public BaseButton? battleButton;
    [Stored] public Label? battleButtonText;
    [Stored] public SceneObject? episodeProgressTransform;
    [Stored] public ButtonIdentifier? bossBattleButtonIdentifier;

    private IActionService? _actionService;
    private IBattleTriggerService? _battleTriggerService;
    private IBattleProgressService? _battleProgressService;
    private IStartup? _startup;
    private IContent? _content;
    private IStage? _stage;

    /// <summary>The end of the stage's id, without leading zeros.</summary>
    public static string GetEpisodeLevel(string stageId)
    {
        const string Stage = "stage";
        var start = stageId.IndexOf(Stage, StringComparison.Ordinal);
        return stageId[(start < 0 ? 0 : start + Stage.Length)..].TrimStart('0');
    }

    public void OnBossButtonClicked() => _battleTriggerService?.Trigger<BossBattleTrigger>();

    public void OnMiniButtonClicked() => _battleTriggerService?.Trigger<GoalBattleTrigger>();

    protected override void OnInject(IResolver resolver)
    {
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _battleTriggerService = resolver.Resolve<IBattleTriggerService>();
        _battleProgressService = resolver.Resolve<IBattleProgressService>();
        _battleProgressService.OnBlockingBattleSet += UpdateVisuals;
        _battleProgressService.OnBlockingBattleUnset += UpdateVisuals;
        _actionService.Subscribe<AscensionAvailableAction>(OnAscensionAvailable, 500);
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
        _actionService.Subscribe<StageInitializedAction>(OnStageInitialized, 500);
        _actionService.Subscribe<ClearContentAction>(OnClearContent, 500);
        _actionService.Subscribe<BattleContextUnloadedAction>(OnBattleContextUnloaded, 500);
        episodeProgressBar.Initialise(goalMarkerTransform, _battleTriggerService);
    }

    protected override void Initialise()
    {
        base.Initialise();
        if (battleButton is not null)
            battleButton.onClickActions += OnBattleButtonClicked;
    }

    protected override void Deinitialise()
    {
        if (battleButton is not null)
            battleButton.onClickActions -= OnBattleButtonClicked;
        episodeProgressBar.Deinitialise();
        if (_actionService is not null)
        {
            _actionService.Unsubscribe<AscensionAvailableAction>(OnAscensionAvailable);
            _actionService.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
            _actionService.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup!);
            _actionService.Unsubscribe<StageInitializedAction>(OnStageInitialized);
            _actionService.Unsubscribe<ClearContentAction>(OnClearContent);
            _actionService.Unsubscribe<BattleContextUnloadedAction>(OnBattleContextUnloaded);
            _actionService.Unsubscribe<ClaimGoalStateAction>(OnClaimGoal);
        }
        _actionService = null;
        _battleTriggerService = null;
        if (_battleProgressService is not null)
        {
            _battleProgressService.OnBlockingBattleSet -= UpdateVisuals;
            _battleProgressService.OnBlockingBattleUnset -= UpdateVisuals;
        }
        _battleProgressService = null;
        base.Deinitialise();
    }

    private void OnContentInitialized(ContentInitializedAction action)
    {
        _content = action.content;
        _actionService!.Unsubscribe<ClaimGoalStateAction>(OnClaimGoal);
        _actionService.Subscribe<ClaimGoalStateAction>(OnClaimGoal, 500);
    }

    private void OnStageInitialized(StageInitializedAction action)
    {
        _stage = action.stage;
        bossBattleButtonIdentifier?.Configure();
        UpdateVisuals();
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        if (_stage is not null)
            episodeProgressBar.SetupGoals(_stage.stageSavedData.GetNumberOfCompletedGoals(), _stage.stageData.numberOfGoalsRequired);
        UpdateVisuals();
        Object.Active = _content?.IsEvent() != true;
    }

    private void OnClaimGoal(ClaimGoalStateAction action)
    {
        if (_content?.IsEvent() == false && _stage is not null)
            episodeProgressBar.ActivateGoalMarker(_stage.stageSavedData.GetNumberOfCompletedGoals());
    }

    private void OnAscensionAvailable(AscensionAvailableAction action) => UpdateVisuals();

    private void OnBattleContextUnloaded(BattleContextUnloadedAction action) => UpdateVisuals();

    private void OnClearContent(ClearContentAction action)
    {
        bossBattleButtonIdentifier?.Cleanup();
        _actionService!.Unsubscribe<ClaimGoalStateAction>(OnClaimGoal);
        _content = null;
        Object.Active = true;
    }

    private void UpdateVisuals()
    {
        if (_content is null || _stage is null || _content.IsEvent())
            return;
        var isWaiting = _content.IsStageXX();
        var isBossDue = _battleProgressService?.IsBossBattleDue(_stage) == true;
        var isComplete = isBossDue || _battleProgressService?.HasBlockingMiniBattle == true;
        Show(moreEpisodesText?.Object, isWaiting);
        Show(episodeProgressTransform, !isWaiting && !isComplete);
        Show(episodeCompleteTransform, !isWaiting && isComplete);
        if (isWaiting)
            return;

        if (battleButton is not null)
            battleButton.ControlInteractable = isComplete;
        var episode = GetEpisodeLevel(_stage.stageData.id);
        if (!isComplete)
        {
            Write(episodeText, QvTranslation.Say(EpisodeNumber, episode));
            return;
        }
        Write(battleLabelText, isBossDue ? QvTranslation.Say(EpisodeNumberComplete, episode) : QvTranslation.Get("UIStatic/EpisodeDisplayView/LetsGo"));
        Write(battleButtonText, QvTranslation.Get("UIStatic/EpisodeDisplayView/" + (isBossDue ? "BossBattle" : "MiniBossBattle")));
    }

    private void OnBattleButtonClicked()
    {
        if (_stage?.CanAscend() == true)
            OnBossButtonClicked();
        else
            OnMiniButtonClicked();
    }

    private static void Show(SceneObject? part, bool isShown)
    {
        if (part is not null)
            part.Active = isShown;
    }

    private static void Write(Label? label, string text)
    {
        if (label is not null)
            label.Text = text;
    }
}
