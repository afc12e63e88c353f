namespace Vessick.Presentation;

/// <summary>What is always on the main screen; flows switch it between named states.</summary>
public class HudPanel : Panel, IInjectable
{
    /// <summary>What the buttons at the bottom open.</summary>
    [Stored] public Component[] hudNavigationPanels = [];
    [Stored] public GeneratorUpgradableCurrencyPanel? generatorUpgradableCurrencyPanel;
    [Stored] public CharacterUpgradableCurrencyPanel? characterUpgradableCurrencyPanel;
    [Stored] public HudStateDisplayer hudStateDisplayer = new();

    /// <summary>Holds the panels of the battle hub.</summary>
    [Stored] public CanvasGroup? battleHubCanvasGroup;

    private IActionService? _actionService;
    private IBattleProgressService? _battleProgressService;

    public string ActiveStateId => hudStateDisplayer.ActiveStateId;

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService?.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _actionService?.Subscribe<BattleContextLoadedAction>(OnBattleContextLoaded, 500);
        _actionService?.Subscribe<BattleContextUnloadedAction>(OnBattleContextUnloaded, 500);
        _battleProgressService = resolver.Resolve<IBattleProgressService>();
        if (_battleProgressService is null)
            return;
        _battleProgressService.OnBlockingBattleSet += HideAndLockModifyingGoalDisplay;
        _battleProgressService.OnBlockingBattleUnset += ShowAndUnlockModifyingGoalDisplay;
    }

    /// <summary>Nothing changes while the player prepares a battle.</summary>
    public void DisplayState(string hudStateId)
    {
        if (!IsBattleHubOrFighterSelectionActive())
            hudStateDisplayer.DisplayState(hudStateId);
    }

    public bool IsBattleHubOrFighterSelectionActive() =>
        battleHubCanvasGroup?.Object.FindAllBelow<IPanel>().Exists(static panel => panel.IsBeingPresented()) == true
        || PanelManager.Instance?.TryGetPanel<FighterSelectionPanel>()?.IsBeingPresented() == true;

    public void CloseHUDNavigationPanels()
    {
        foreach (var panel in NavigationPanels())
            if (panel.IsBeingPresented())
                panel.Hide();
    }

    /// <summary>Shows one of the footer's screens in place of the others. Who is left goes at once: only the one that comes is seen to move.</summary>
    public void TurnTo(IPanel screen, PanelBackButtonAction backButtonAction)
    {
        IPanel[] left = [.. NavigationPanels().Where(other => other != screen && other.IsBeingPresented())];
        CloseHUDNavigationPanels();
        screen.Show(backButtonAction);
        if (left.Length == 0 || !screen.IsBeingPresented())
            return;
        foreach (var other in left)
            if (other.IsBeingPresented())
                other.HideComplete();
        PanelMotion.TurnTo(screen);
    }

    /// <summary>A flow must not wait for a panel that is queued behind one of the footer's screens: the footer's buttons would wait for that flow.</summary>
    public static void MakeWayFor(IPanel panel)
    {
        if (PanelManager.Instance.IsQueued(panel))
            PanelManager.Instance.FindPanel<HudPanel>()?.CloseHUDNavigationPanels();
    }

    public bool ShowsNavigationPanel() => NavigationPanels().Any(static panel => panel.IsBeingPresented());

    public bool IsHUDNavigationPanel(IPanel panel) => NavigationPanels().Any(known => known.GetType() == panel.GetType());

    public void SetGoalDisplayState(bool isInMainGame) =>
        LockModifyingGoalCanvasGroup(isInMainGame && _battleProgressService?.HasBlockingMiniBattle == true);

    public void HideAndLockModifyingGoalDisplay() => LockModifyingGoalCanvasGroup(true);

    public void ShowAndUnlockModifyingGoalDisplay() => LockModifyingGoalCanvasGroup(false);

    public void LockModifyingGoalCanvasGroup(bool locked) => hudStateDisplayer.SetGoalDisplayAccessLocked(locked);

    protected override void Initialise()
    {
        base.Initialise();
        hudStateDisplayer.Initialize();
    }

    protected override void Deinitialise()
    {
        hudStateDisplayer.Deinitialize();
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService?.Unsubscribe<BattleContextLoadedAction>(OnBattleContextLoaded);
        _actionService?.Unsubscribe<BattleContextUnloadedAction>(OnBattleContextUnloaded);
        _actionService = null;
        if (_battleProgressService is not null)
        {
            _battleProgressService.OnBlockingBattleSet -= HideAndLockModifyingGoalDisplay;
            _battleProgressService.OnBlockingBattleUnset -= ShowAndUnlockModifyingGoalDisplay;
        }
        _battleProgressService = null;
        base.Deinitialise();
    }

    private IEnumerable<IPanel> NavigationPanels() => hudNavigationPanels
        .Append(generatorUpgradableCurrencyPanel)
        .Append(characterUpgradableCurrencyPanel)
        .OfType<IPanel>();

    private void OnBattleContextLoaded(BattleContextLoadedAction action) => hudStateDisplayer.StandAside(true);

    private void OnBattleContextUnloaded(BattleContextUnloadedAction action) => hudStateDisplayer.StandAside(false);

    private void OnContentInitialized(ContentInitializedAction action) => SetGoalDisplayState(!action.content.IsEvent());
}
