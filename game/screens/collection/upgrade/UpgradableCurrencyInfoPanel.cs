namespace Vessick.Presentation;

/// <summary>All about one Garvan and its weapon. It is filled when somebody asks for the details; a flow shows it then.</summary>
public class UpgradableCurrencyInfoPanel : IdleGamePanel
{
    [Stored] public Label? title;
    [Stored] public Label? subTitle;
    [Stored] public SceneObject? weaponHeaderContainer;
    [Stored] public SceneObject? weaponStatsContainer;
    [Stored] public UpgradableCurrencyStatView? garvanStatView;
    [Stored] public UpgradableCurrencyStatView? weaponStatView;

    private IUpgradeableCurrency? _garvanCurrency;
    private IUpgradeableCurrency? _weaponCurrency;
    private IResolver? _resolver;
    private IActionService? _actionService;
    private IThemeLocalizationService? _themeLocalizationService;
    private UpgradableCurrencyInfoPanelDisplayMode _displayMode = UpgradableCurrencyInfoPanelDisplayMode.Both;

    public BaseButton? CloseButton => closeButton;

    public bool ShouldDisplayGarvan => _garvanCurrency is not null && IsDisplayModeActive(UpgradableCurrencyInfoPanelDisplayMode.Garvan);

    public bool ShouldDisplayWeapon => _weaponCurrency is not null && IsDisplayModeActive(UpgradableCurrencyInfoPanelDisplayMode.Weapon);

    public bool IsDisplayModeActive(UpgradableCurrencyInfoPanelDisplayMode mode) => (_displayMode & mode) == mode;

    public override void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService?.Subscribe<UpgradeableCurrencyDetailsAction>(OnUpgradeableCurrencyDetailsRequested, 500);
        garvanStatView?.ConfigureUpgradeButtonIdentifier();
        weaponStatView?.ConfigureUpgradeButtonIdentifier();
    }

    public override void Eject()
    {
        _actionService?.Unsubscribe<UpgradeableCurrencyDetailsAction>(OnUpgradeableCurrencyDetailsRequested);
        _actionService = null;
        _resolver = null;
        _themeLocalizationService = null;
    }

    public void SetData(IUpgradeableCurrency garvanCurrency, UpgradableCurrencyInfoPanelDisplayMode displayMode)
    {
        FinishClosing();
        _displayMode = displayMode;
        _garvanCurrency = garvanCurrency;
        _weaponCurrency = garvanCurrency.GetAssociatedWeaponCurrency(_resolver!.Resolve<IEntityResolver>());
        ShowParts();
        Write(title, NameOf(_garvanCurrency));
        if (_weaponCurrency is not null)
            Write(subTitle, NameOf(_weaponCurrency));
        // Asked for another card while it is open, it shows that one.
        if (IsBeingPresented())
            InitializeIdleGameReferences();
    }

    public override void InitializeIdleGameReferences()
    {
        if (ShouldDisplayGarvan)
            garvanStatView?.Initialize(_garvanCurrency!, _resolver!);
        if (ShouldDisplayWeapon)
            weaponStatView?.Initialize(_weaponCurrency!, _resolver!);
    }

    public override void CleanupIdleGameReferences()
    {
        _displayMode = UpgradableCurrencyInfoPanelDisplayMode.None;
        _garvanCurrency = null;
        _weaponCurrency = null;
        ShowParts();
        Write(title, "");
        Write(subTitle, "");
    }

    /// <summary>What was shown here is no longer new, however the player came here.</summary>
    protected override void OnHide()
    {
        if (ShouldDisplayGarvan)
            garvanStatView?.currencyView?.TrySetCurrencySeen();
        if (ShouldDisplayWeapon)
            weaponStatView?.currencyView?.TrySetCurrencySeen();
        base.OnHide();
    }

    protected virtual void OnUpgradeableCurrencyDetailsRequested(UpgradeableCurrencyDetailsAction action)
    {
        if (action.UpgradeableCurrency is { IsCharacter: true } garvan)
            SetData(garvan, action.DisplayMode);
    }

    protected override void OnShow()
    {
        base.OnShow();
        InitializeIdleGameReferences();
    }

    private static void Write(Label? label, string text)
    {
        if (label is not null)
            label.Text = text;
    }

    private string NameOf(IUpgradeableCurrency card) => _themeLocalizationService!.GetNameFromEntityId(card.instanceId);

    private void ShowParts()
    {
        Show(garvanStatView?.Object, ShouldDisplayGarvan);
        Show(weaponHeaderContainer, ShouldDisplayWeapon);
        Show(weaponStatsContainer, ShouldDisplayWeapon);

        static void Show(SceneObject? part, bool isShown)
        {
            if (part is not null)
                part.Active = isShown;
        }
    }
}
