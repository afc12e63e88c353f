namespace Vessick.Presentation;

/// <summary>Shows what a reached goal pays and lets the player claim it.</summary>
public class GoalCompletePanel : Panel, IInjectable
{
    public const string RewardParamName = "REWARD";

    [Stored] public Localize? goalText;
    [Stored] public Localize? rewardText;
    [Stored] public BaseButton? claimButton;
    [Stored] public GachaRewardView? gachaRewardView;
    [Stored] public CurrencyRewardView? currencyRewardView;
    [Stored] public UpgradeableCurrencyRewardView? upgradeableCurrencyRewardView;

    private IBattleTriggerService? _battleTriggerService;
    private IBattleProgressService? _battleProgressService;
    private IRewardService? _rewardService;
    private IActionService? _actionService;
    private IEntityResolver? _entityResolver;
    private IContentAssetDatabaseProvider? _databaseProvider;
    private IThemeLocalizationService? _themeLocalizationService;
    private IStage? _stage;
    private IGoal? _goal;
    private IRewardView? _activeView;

    public virtual void Inject(IResolver resolver)
    {
        _battleTriggerService = resolver.Resolve<IBattleTriggerService>();
        _battleProgressService = resolver.Resolve<IBattleProgressService>();
        _rewardService = resolver.Resolve<IRewardService>();
        _actionService = resolver.Resolve<IActionService>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
        _actionService.Subscribe<StageInitializedAction>(OnStageInitialized, 500);
    }

    public void Show(IGoal goal)
    {
        _goal = goal;
        ConfigureReward(goal);
        Show(PanelBackButtonAction.Close);
    }

    protected override void Initialise()
    {
        base.Initialise();
        if (claimButton is not null)
            claimButton.onClickActions += Claim;
    }

    protected override void Deinitialise()
    {
        if (claimButton is not null)
            claimButton.onClickActions -= Claim;
        _actionService?.Unsubscribe<StageInitializedAction>(OnStageInitialized);
        _battleTriggerService = null;
        _battleProgressService = null;
        _rewardService = null;
        _actionService = null;
        _entityResolver = null;
        _databaseProvider = null;
        _themeLocalizationService = null;
        _stage = null;
        _goal = null;
        _activeView = null;
        base.Deinitialise();
    }

    private void OnStageInitialized(StageInitializedAction action) => _stage = action.stage;

    private void ConfigureReward(IGoal goal)
    {
        foreach (var view in new Component?[] { gachaRewardView, currencyRewardView, upgradeableCurrencyRewardView })
            if (view is not null)
                view.Object.Active = false;
        if (goalText is not null)
        {
            goalText.Modify = localize => GoalTexts.Fill(localize, goal, _themeLocalizationService);
            GoalTexts.Describe(goalText, goalText.Get<Label>()!, goal.goalData, _themeLocalizationService!);
            goalText.Refresh();
        }
        _activeView = null;
        if (_rewardService?.GetReward<IReward>(goal.goalData.rewardId) is not { } reward || (_activeView = FillView(reward)) is null)
            return;
        _activeView.Display(reward);
        if (rewardText is null)
            return;
        var cards = (_activeView as UpgradeableCurrencyRewardView)?.Reward.currencyAmount ?? 0;
        rewardText.SetParameter(RewardParamName, NameOf(_activeView.GetRewardId()));
        rewardText.SetParameter("AMOUNT", $"{cards}");
        rewardText.Term = "UIDynamic/GoalCompletePanel/" + cards switch { 0 => "Reward", 1 => "Card", _ => "Cards" };
    }

    private IRewardView? FillView(IReward reward)
    {
        var pictures = _databaseProvider?.CurrentContentAssetDatabase;
        if (reward is IGachaReward)
        {
            GachaAssetData? crate = null;
            pictures?.TryGetGachaData(reward.instanceId, out crate);
            gachaRewardView?.UpdateVisuals(crate);
            return gachaRewardView;
        }
        if (reward is not ICurrencyReward { currencyRewardData: { } data })
            return currencyRewardView;
        if (_entityResolver?.Resolve<ICurrency>(data.currencyId) is IUpgradeableCurrency)
            return upgradeableCurrencyRewardView;
        CurrencyAssetData? look = null;
        pictures?.TryGetCurrencyData(data.currencyId, out look);
        currencyRewardView?.UpdateVisuals(look);
        return currencyRewardView;
    }

    private string NameOf(string id)
    {
        if (QvTranslation.CheckMakeTerm(_themeLocalizationService!.DynamicName, out var term, id))
            return QvTranslation.Get(term);
        Log.Warning($"Term: '{term}' failed to localize.");
        return id;
    }

    /// <summary>The claim may lead to a battle that bars the way until it is fought.</summary>
    private void Claim()
    {
        if (_stage is { } stage && _goal is { canClaim: true } goal)
        {
            stage.ClaimGoal(goal);
            // A crate is opened first.
            if (_activeView is AmountRewardView shown)
                DooberManager.Fly(shown.Reward, shown.Object);
            var triggers = _battleTriggerService?.GetTriggers<GoalBattleTrigger>() ?? [];
            if (triggers.HasMiniGoalTriggerForGoalNumber(stage.stageSavedData.GetNumberOfCompletedGoals(), out var battleId) && battleId is not null)
                _battleProgressService?.SetBlockingMiniBattle(battleId);
        }
        Hide();
    }
}
