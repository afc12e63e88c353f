namespace Vessick.Presentation;

/// <summary>The buttons of the bar at the bottom that open no collection. They only report that they were pressed; flows answer.</summary>
public class FooterDisplay : RegisteredHolmBehaviour, IInjectable
{
    /// <summary>The way into the store from the currencies.</summary>
    [Stored] public BaseButton? shopNotifButton;
    [Stored] public ButtonIdentifier? shopNotifButtonIdentifier;
    [Stored] public BaseButton? leaderboardButton;
    [Stored] public ButtonIdentifier? leaderboardButtonIdentifier;
    [Stored] public BaseButton? battleHubButton;
    [Stored] public ButtonIdentifier? battleHubButtonIdentifier;
    [Stored] public BaseButton? settingsButton;
    [Stored] public ButtonIdentifier? settingsButtonIdentifier;

    /// <summary>They move into a container of their own, where no tab's press or paleness reaches them.</summary>
    [Stored] public List<Tooltip> lockedFeatureTooltips = [];
    [Stored] public SceneObject? tooltipContainer;

    private bool tooltipsContained;
    private IActionService? _actionService;
    private IGameEventSchedulerService? _eventSchedulerService;

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _eventSchedulerService = resolver.Resolve<IGameEventSchedulerService>();
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
    }

    /// <summary>Battles belong to the main game, ranks to live events.</summary>
    public void SetContentSpecificButtonsActive(bool isEvent)
    {
        if (battleHubButton is not null)
            battleHubButton.Object.Active = !isEvent;
        if (leaderboardButton is not null)
            leaderboardButton.Object.Active = isEvent;
    }

    protected override void Initialise()
    {
        base.Initialise();
        Listen(shopNotifButton, OnShopNotifClicked);
        Listen(leaderboardButton, OnLeaderboardClicked);
        Listen(battleHubButton, OnBattleHubClicked);
        Listen(settingsButton, OnSettingsClicked);
    }

    protected override void Deinitialise()
    {
        Ignore(shopNotifButton, OnShopNotifClicked);
        Ignore(leaderboardButton, OnLeaderboardClicked);
        Ignore(battleHubButton, OnBattleHubClicked);
        Ignore(settingsButton, OnSettingsClicked);
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService = null;
        _eventSchedulerService = null;
        base.Deinitialise();
    }

    private static void Listen(BaseButton? button, Action clicked)
    {
        if (button is not null)
            button.onClickActions += clicked;
    }

    private static void Ignore(BaseButton? button, Action clicked)
    {
        if (button is not null)
            button.onClickActions -= clicked;
    }

    private void OnContentInitialized(ContentInitializedAction action)
    {
        SetContentSpecificButtonsActive(action.content.IsEvent());
        if (tooltipsContained || tooltipContainer is null)
            return;
        tooltipsContained = true;
        foreach (var tooltip in lockedFeatureTooltips)
            if (tooltip.IsAlive())
                tooltip.Object.SetParent(tooltipContainer, keepWorldPlace: true);
    }

    private void OnShopNotifClicked() => _actionService?.ReportClick(shopNotifButtonIdentifier);

    private void OnBattleHubClicked() => _actionService?.ReportClick(battleHubButtonIdentifier);

    private void OnSettingsClicked() => _actionService?.ReportClick(settingsButtonIdentifier);

    private void OnLeaderboardClicked()
    {
        if (_actionService?.Get<LeaderboardPersistentButtonClickedAction>() is not { } action)
            return;
        action.Initialize(_eventSchedulerService?.LimitedTimeActivityScheduler.LeaderboardId, leaderboardButtonIdentifier?.Id, "");
        _actionService.Dispatch(action);
    }
}
