namespace Vessick.Presentation;

/// <summary>The way to all that is about fighting: the daily battle, the weapons, and their store.</summary>
public class BattleHubPanel : Panel, IInjectable
{
    [Stored] public BaseButton battleCollectionButton = null!;
    [Stored] public BaseButton battleStoreButton = null!;
    [Stored] public ButtonIdentifier storeButtonIdentifier = null!;
    [Stored] public PvpOverviewDisplay pvpOverviewDisplay = null!;

    private IActionService? _actionService;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<UpgradePersistentButtonClickedAction>(OnUpgradeAction, 500);
    }

    protected override void Initialise()
    {
        base.Initialise();
        battleCollectionButton.onClickActions += OnBattleCollectionButtonClicked;
        battleStoreButton.onClickActions += OnBattleStoreButtonClicked;
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<UpgradePersistentButtonClickedAction>(OnUpgradeAction);
        _actionService = null;
        base.Deinitialise();
    }

    protected override void OnShow()
    {
        base.OnShow();
        pvpOverviewDisplay.RefreshDisplay();
    }

    private static void OnBattleCollectionButtonClicked() => PanelManager.Instance.ShowPanel<WeaponUpgradableCurrencyPanel>();

    private static void OnBattleStoreButtonClicked() => PanelManager.Instance.ShowPanel<BattleStorePanel>();

    private void OnUpgradeAction(UpgradePersistentButtonClickedAction action)
    {
        if (IsBeingPresented())
            ClosePanel();
    }
}
