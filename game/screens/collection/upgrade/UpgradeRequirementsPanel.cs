using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>
/// Lists what the next upgrade of a card still lacks. One press fills the gap with hard currency and upgrades the card; who has too little
/// of that is asked to get more. Everything is priced anew whenever the player owns more or less.
/// </summary>
public class UpgradeRequirementsPanel : IdleGamePanel
{
    /// <summary>No level needs more.</summary>
    private const int maximumExpectedUpgradeRequirements = 2;

    [Stored] public CharacterUpgradeableCurrencyView characterUpgradeableCurrencyView = null!;
    [Stored] public WeaponUpgradableCurrencyView weaponUpgradeableCurrencyView = null!;
    [Stored] public RequirementView[] purchaseableCurrencies = [];

    /// <summary>Stands for copies of a card.</summary>
    [Stored] public Sprite? genericUpgradeableCurrencySprite;

    /// <summary>Above the list.</summary>
    [Stored] public Localize? headline;

    /// <summary>Where the missing parts come from.</summary>
    [Stored] public Label? explanation;
    [Stored] public BaseButton purchaseUpgradeButton = null!;

    /// <summary>The price, and the picture of the hard currency.</summary>
    [Stored] public Label purchaseUpgradeButtonLabel = null!;
    [Stored] public Image purchaseUpgradeButtonIcon = null!;

    /// <summary>What the button does.</summary>
    [Stored] public Localize? purchaseUpgradeButtonLabelLocalize;
    [Stored] public UpgradeCurrencyButtonStateController? upgradeButtonStateController;
    [Stored] public ButtonIdentifier? purchaseUpgradeButtonIdentifier;
    [Stored] public string _hardCurrencyId = "shrd_currency_hard";
    [Stored] public PurseView? purse;

    private CharacterUpgradeableCurrencyView? activeUpgradeableCurrencyView;
    private IResolver? _resolver;
    private IActionService? _actionService;
    private IEntityResolver? _entityResolver;
    private IUserSavedData? _userSavedData;
    private IUpgradeableCurrency? _upgradeableCurrency;
    private IReadOnlyList<IUpgradeRequirement> _upgradeRequirements = [];
    private UpgradeRequirementsPurchaseHelper? _upgradeRequirementsPurchaseHelper;

    public override void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _userSavedData = resolver.Resolve<IUserSavedData>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<PurchaseUpgradeRequirementsPreConfirmationAction>(OnPurchaseUpgradeRequirementsPreConfirmationAction, 500);
        HideCards();
    }

    public override void Eject()
    {
        _actionService?.Unsubscribe<PurchaseUpgradeRequirementsPreConfirmationAction>(OnPurchaseUpgradeRequirementsPreConfirmationAction);
        (_resolver, _entityResolver, _userSavedData, _actionService) = (null, null, null, null);
    }

    public void ShowAndSetData(IUpgradeableCurrency card)
    {
        FinishClosing();
        _upgradeableCurrency = card;
        InitializeIdleGameReferences();
        Show(PanelBackButtonAction.Close);
    }

    public bool CanExchange() => _upgradeRequirementsPurchaseHelper?.CanExchange() == true;

    public void RefreshPresentation()
    {
        if (_upgradeableCurrency is not null)
            UpdatePresentation(_upgradeableCurrency);
    }

    public void PlayUpgradeEffects(Action? onComplete)
    {
        if (Object.ActiveInHierarchy && activeUpgradeableCurrencyView is { } card)
            card.PlayUpgradeEffects(onComplete);
        else
            onComplete?.Invoke();
    }

    public override void InitializeIdleGameReferences()
    {
        if (_upgradeableCurrency is not { } card)
            return;
        Listen(false);
        _upgradeRequirementsPurchaseHelper?.Cleanup();
        _upgradeRequirementsPurchaseHelper = new UpgradeRequirementsPurchaseHelper(card, _hardCurrencyId, _userSavedData!, _entityResolver!);
        Listen(true);
        HideCards();
        activeUpgradeableCurrencyView = card.IsBattleWeapon() ? weaponUpgradeableCurrencyView : characterUpgradeableCurrencyView;
        activeUpgradeableCurrencyView.Object.Active = true;
        InitializePurchasableRequirements(card);
    }

    public override void CleanupIdleGameReferences()
    {
        Listen(false);
        foreach (var view in purchaseableCurrencies)
            view.Cleanup();
        _upgradeRequirements = [];
        HideCards();
        activeUpgradeableCurrencyView?.Cleanup();
        activeUpgradeableCurrencyView = null;
        _upgradeRequirementsPurchaseHelper?.Cleanup();
        _upgradeRequirementsPurchaseHelper = null;
        _upgradeableCurrency = null;
    }

    protected virtual void UpdateSourceAssets()
    {
        if (_resolver!.Resolve<IContentAssetDatabaseProvider>()?.CurrentContentAssetDatabase?.TryGetMediumCurrencyIcon(_hardCurrencyId, out var icon) == true)
            purchaseUpgradeButtonIcon.Sprite = icon;
        activeUpgradeableCurrencyView?.UpdateSourceVisuals();
        foreach (var view in purchaseableCurrencies)
            view.UpdateSourceAssets();
    }

    protected virtual void CleanupSourceAssets()
    {
        foreach (var view in purchaseableCurrencies)
            view.CleanupSourceAssets();
        activeUpgradeableCurrencyView?.CleanupSourceVisuals();
        purchaseUpgradeButtonIcon.Sprite = null;
    }

    protected override void OnShow()
    {
        purchaseUpgradeButtonIdentifier?.Configure();
        base.OnShow();
        ShowCard();
    }

    protected override void OnResume()
    {
        base.OnResume();
        ShowCard();
    }

    protected override void OnHide()
    {
        purchaseUpgradeButtonIdentifier?.Cleanup();
        CleanupSourceAssets();
        base.OnHide();
    }

    protected override void Deinitialise()
    {
        ListenToButton(null);
        base.Deinitialise();
    }

    private void OnPurchaseUpgradeRequirementsPreConfirmationAction(PurchaseUpgradeRequirementsPreConfirmationAction action)
    {
        if (action.UpgradeableCurrency is { } card)
            ShowAndSetData(card);
    }

    private void ShowCard()
    {
        if (_upgradeableCurrency is not { } card)
            return;
        _resolver!.Resolve<ICurrencyProgressService>().TrySetCurrencySeen(card);
        activeUpgradeableCurrencyView!.Initialize(card.instanceId, null, null);
        explanation?.Text = _resolver.Resolve<IThemeLocalizationService>().Explain("UIStatic/UpgradeRequirementsPanel/Explanation");
        UpdateSourceAssets();
        purse?.ShowFor(card);
        UpdatePresentation(card);
    }

    private void InitializePurchasableRequirements(IUpgradeableCurrency card)
    {
        _upgradeRequirements = card.GetLevelUpgradeData(card.level)?.upgradeRequirements ?? [];
        foreach (var view in purchaseableCurrencies)
            view.Cleanup();
        if (_upgradeRequirements.Count > maximumExpectedUpgradeRequirements)
        {
            Log.Error($"Unexpected Requirements Count ({_upgradeRequirements.Count}) for {card.instanceId}. Requirements will not update correctly.");
            return;
        }
        for (var i = 0; i < _upgradeRequirements.Count; i++)
        {
            purchaseableCurrencies[i].Initialize(_upgradeRequirements[i]);
            purchaseableCurrencies[i].SetFallbackSprite(genericUpgradeableCurrencySprite);
        }
    }

    private void UpdatePresentation(IUpgradeableCurrency card)
    {
        if (HasPaid)
            return;
        foreach (var view in purchaseableCurrencies)
            view.UpdateView();
        var exchange = _upgradeRequirementsPurchaseHelper!;
        exchange.RecalculateHardCurrencyExchange();
        UpdatePurchasableRequirementCost(exchange);
        var canUpgrade = card.CanUpgrade();
        ShowHeadline(isComplete: canUpgrade);
        // Without a price there is nothing to press for.
        purchaseUpgradeButton.Interactable = !card.isMaxLevel && (canUpgrade || exchange.HasPrice);
        upgradeButtonStateController?.ChangeState(
            canUpgrade || card.isMaxLevel || exchange.CanExchange() ? UpgradeCurrencyButtonState.CanUpgrade : UpgradeCurrencyButtonState.CanPurchaseUpgrade);
        ListenToButton(canUpgrade ? OnUpgradeButtonClicked
            : exchange.CanExchange() ? OnPurchaseUpgradeButtonClicked
            : card.isMaxLevel ? null
            : OnPurchaseRequiredCurrencyButtonClicked);
    }

    private void UpdatePurchasableRequirementCost(UpgradeRequirementsPurchaseHelper exchange)
    {
        var costs = exchange is { HasPrice: true, HardCurrencyAmountNeeded: > 0 };
        if (purchaseUpgradeButtonLabelLocalize is not null)
            purchaseUpgradeButtonLabelLocalize.Term = costs ? "UIStatic/UpgradeRequirementsPanel/Fill" : "UIStatic/Upgrade/Upper";
        purchaseUpgradeButtonIcon.Object.Parent!.Active = costs;
        purchaseUpgradeButtonLabel.Text = costs ? NumberFormatter.FormatDouble(exchange.HardCurrencyAmountNeeded) : "";
        purchaseUpgradeButtonLabel.Color = exchange.CanExchange() ? Color.White : Palette.Unaffordable;
    }

    private void ShowHeadline(bool isComplete)
    {
        if (headline is not null)
            headline.Term = isComplete ? "UIStatic/UpgradeRequirementsPanel/Complete" : "UIStatic/UpgradeRequirementsPanel/Text";
    }

    /// <summary>The button does one thing at a time.</summary>
    private void ListenToButton(Action? listener)
    {
        purchaseUpgradeButton.onClickActions -= OnUpgradeButtonClicked;
        purchaseUpgradeButton.onClickActions -= OnPurchaseUpgradeButtonClicked;
        purchaseUpgradeButton.onClickActions -= OnPurchaseRequiredCurrencyButtonClicked;
        purchaseUpgradeButton.onClickActions += listener;
    }

    private void OnUpgradeButtonClicked() => Celebrate(_upgradeableCurrency!.Upgrade);

    private void OnPurchaseUpgradeButtonClicked() => Celebrate(PurchaseRequirementsAndUpgrade);

    private void OnPurchaseRequiredCurrencyButtonClicked() =>
        PromptPlayerToPurchaseRequiredHardCurrency(new CurrencyAmount(_hardCurrencyId, _upgradeRequirementsPurchaseHelper!.HardCurrencyAmountNeeded));

    private void PurchaseRequirementsAndUpgrade()
    {
        var purchase = _actionService!.Get<PurchaseUpgradeRequirementsAction>();
        purchase.Initialize(_upgradeableCurrency!, [.. _upgradeRequirementsPurchaseHelper!.Exchanges], _actionService);
        _actionService.Dispatch(purchase, this);
    }

    private void PromptPlayerToPurchaseRequiredHardCurrency(CurrencyAmount price)
    {
        purse?.PointOut(price.currencyId);
        _actionService!.TellShortfall(_resolver!.Resolve<ICurrencyService>().GetLack(price), 0, PurchaseType.IAP, this);
    }

    private void Celebrate(Action upgrade)
    {
        if (_resolver!.Resolve<ICurrencyService>().isTillClosed)
            return;
        var card = _upgradeableCurrency!;
        HasPaid = true;
        purchaseUpgradeButton.Interactable = false;
        ShowHeadline(isComplete: true);
        foreach (var view in purchaseableCurrencies)
            view.ShowFilled(true);
        upgrade();
        DispatchButtonPressedAction(card);
        if (_entityResolver!.GetGeneratorOfCard(card.instanceId)?.IsBought() == true)
            Hide();
        else
            PlayUpgradeEffects(HideIfOpen);
    }

    /// <summary>The celebration also ends when the player closes the panel in the middle of it.</summary>
    private void HideIfOpen()
    {
        if (IsActiveAndPresented())
            Hide();
    }

    private void DispatchButtonPressedAction(IUpgradeableCurrency card)
    {
        var click = _actionService!.Get<UpgradePersistentButtonClickedAction>();
        click.Initialize(card, purchaseUpgradeButtonIdentifier?.Id, "");
        _actionService.Dispatch(click);
    }

    private void HideCards() => characterUpgradeableCurrencyView.Object.Active = weaponUpgradeableCurrencyView.Object.Active = false;

    private void Listen(bool listens)
    {
        _actionService?.Unsubscribe<CurrencyChangedAction>(OnCurrencyChangedAction);
        _actionService?.Unsubscribe<UpgradeCurrencyStateAction>(OnCurrencyUpgraded);
        if (!listens)
            return;
        _actionService?.Subscribe<CurrencyChangedAction>(OnCurrencyChangedAction, 500);
        _actionService?.Subscribe<UpgradeCurrencyStateAction>(OnCurrencyUpgraded, 500);
    }

    private void OnCurrencyChangedAction(CurrencyChangedAction action)
    {
        if (_upgradeableCurrency is { } card && IsRelevantCurrency(action.currency.instanceId))
            UpdatePresentation(card);
    }

    private void OnCurrencyUpgraded(UpgradeCurrencyStateAction action)
    {
        if (_upgradeableCurrency is not { } card || HasPaid)
            return;
        InitializePurchasableRequirements(card);
        UpdateSourceAssets();
        UpdatePresentation(card);
    }

    private bool IsRelevantCurrency(string id) => id == _hardCurrencyId || _upgradeRequirements.Any(requirement => requirement.requirementId == id);
}
