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

/// <summary>The daily battle's tile, which follows its schedule.</summary>
public class DailyBattleBattleHubModeContainer : RegisteredHolmBehaviour, IInjectable
{
    [Stored] public SceneObject activeContainer = null!;
    [Stored] public SceneObject inactiveContainer = null!;
    [Stored] public BaseButton openDailyBattlePanelButton = null!;

    private IActionService? _actionService;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<DailyBattleScheduleStateChangeAction>(OnDailyBattleScheduleStateChange, 500);
    }

    public void Eject()
    {
        _actionService?.Unsubscribe<DailyBattleScheduleStateChangeAction>(OnDailyBattleScheduleStateChange);
        _actionService = null;
    }

    protected override void Deinitialise()
    {
        Eject();
        base.Deinitialise();
    }

    private void OnDailyBattleScheduleStateChange(DailyBattleScheduleStateChangeAction action)
    {
        var isScheduled = LimitedTimeActivityUtils.IsActivityScheduled(action.State);
        (activeContainer.Active, inactiveContainer.Active) = (isScheduled, !isScheduled);
        openDailyBattlePanelButton.Object.Active = action.State == LimitedTimeActivityScheduledState.Active;
    }
}

/// <summary>The picture of one crate.</summary>
public class BattleHubGacha : Component, IInjectable
{
    [Stored] public string gachaId = "";
    [Stored] public Image gachaImage = null!;

    private IContentAssetDatabaseProvider? _databaseProvider;

    public void Inject(IResolver resolver) => _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();

    protected override void Enabled() => gachaImage.Sprite = _databaseProvider?.ClosedCrateOf(gachaId) ?? gachaImage.Sprite;
}

/// <summary>The picture of one weapon, on the colour of its rarity.</summary>
public class BattleHubWeaponCard : Component, IInjectable
{
    [Stored] public string weaponId = "";
    [Stored] public Image background = null!;
    [Stored] public Image weapon = null!;

    private ICurrencyService? _currencyService;
    private IContentAssetDatabaseProvider? _dbProvider;

    public void Inject(IResolver resolver)
    {
        _currencyService = resolver.Resolve<ICurrencyService>();
        _dbProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
    }

    protected override void Enabled()
    {
        if (_dbProvider is null)
            return;
        weapon.Sprite = _dbProvider.CurrentContentAssetDatabase?.TryGetWeaponFull(weaponId, out var picture) == true ? picture : null;
        if (_currencyService?.GetCurrency(weaponId) is IUpgradeableCurrency card && _dbProvider.ColourOfRarity(card.currencyData.rarityId) is { } colour)
            background.Color = colour;
    }
}

/// <summary>A lock that also opens for who has met a certain battle, or is far up the tower.</summary>
public class LockedBattleFeatureButton : LockedFeatureButton
{
    public const int stageIndexAfterPvPFtue = 6;

    [Stored] public BattleDataAsset? battleDataToUnlock;

    private IBattleProgressService? _battleProgressService;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _battleProgressService = resolver.Resolve<IBattleProgressService>();
    }

    public override void Eject()
    {
        _battleProgressService = null;
        base.Eject();
    }

    protected override void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        if (_battleProgressService?.HasSeenBattle(battleDataToUnlock?.Id ?? "") == true || QvPlayerPrefs.GetInt(ProgressPrefs.CurrentStageIndex) >= stageIndexAfterPvPFtue)
            SelfDestruct();
        else
            base.OnAsyncLoadComplete(action);
    }
}
