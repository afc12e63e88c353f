using System.Globalization;

namespace Vessick.Presentation;

/// <summary>Asks before something is bought. It fills itself when an entry is pressed; a flow opens it.</summary>
public class PurchaseConfirmationPanel : IdleGamePanel
{
    protected const string TitleTerm = "UIDynamic/PurchaseConfirmationPanel/Title";

    [Stored] public Label title = null!;
    [Stored] public Label body = null!;
    [Stored] public StoreCurrencyAmountView? storeCurrencyAmountView;
    [Stored] public CurrencyBasedButtonStateUIData currencyBasedButtonStateUIData = null!;
    [Stored] public BaseButton confirmButton = null!;
    [Stored] public Image confirmButtonIconLeft = null!;
    [Stored] public Label confirmButtonText = null!;
    [Stored] public string timeSkipTagId = "";

    protected IResolver _resolver = null!;
    protected IActionService? _actionService;
    protected ICurrencyService _currencyService = null!;
    protected IThemeLocalizationService _themeLocalizationService = null!;

    private IAPPurchaseRewardDetails _purchase;

    private bool HasInGameCost => _purchase.Type.HasInGameCost();

    public override void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _currencyService = resolver.Resolve<ICurrencyService>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
        _actionService.Subscribe<CurrencyPurchasePreConfirmationAction>(OnCurrencyPurchasePreConfirmation);
        _actionService.Subscribe<UseTimeSkipPreConfirmationAction>(OnUseTimeSkipPreConfirmation);
        _actionService.Subscribe<CurrencyChangedAction>(OnCurrencyChanged);
    }

    public override void Eject()
    {
        _actionService?.Unsubscribe<CurrencyPurchasePreConfirmationAction>(OnCurrencyPurchasePreConfirmation);
        _actionService?.Unsubscribe<UseTimeSkipPreConfirmationAction>(OnUseTimeSkipPreConfirmation);
        _actionService?.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged);
        _actionService = null;
    }

    public override void InitializeIdleGameReferences()
    {
        SetConfirmButtonInteractableState(true);
        SetTitleLocalize();
        SetBodyLocalize();
        // It may have been filled before without having been shown.
        confirmButton.onClickActions -= OnPurchaseClicked;
        confirmButton.onClickActions += OnPurchaseClicked;
        UpdateCardType();
        UpdateConfirmButton();
    }

    public override void CleanupIdleGameReferences()
    {
        storeCurrencyAmountView?.Cleanup();
        _purchase = default;
        confirmButton.onClickActions -= OnPurchaseClicked;
    }

    public void SetConfirmButtonInteractableState(bool interactable) => confirmButton.Interactable = interactable;

    protected virtual void OnCurrencyPurchasePreConfirmation(CurrencyPurchasePreConfirmationAction action)
    {
        if (action is not { PurchaseType: PurchaseType.IAP, ShouldIgnoreUIFlowTriggerForInAppPurchase: true })
            Offer(new IAPPurchaseRewardDetails(action));
    }

    protected virtual void OnUseTimeSkipPreConfirmation(UseTimeSkipPreConfirmationAction action)
    {
        if (action.TimeSkipCurrency is { } timeSkip && timeSkip.CalculatePayouts() is [var payout, ..])
            Offer(new IAPPurchaseRewardDetails(payout, new CurrencyAmount(timeSkip.instanceId, 1), action.BundleIndex, PurchaseType.TimeSkipCurrency));
    }

    protected virtual void OnCurrencyChanged(CurrencyChangedAction action)
    {
        if (!HasPaid && action.currency.instanceId == _purchase.CostAmount.currencyId)
            ShowAffordable();
    }

    protected virtual bool IsValidCurrencyForConfirmationPanel(string currencyId) => _currencyService.GetCurrency(currencyId)?.IsTimeSkipCurrency() == false;

    protected virtual void ConfigureForAction(IAPPurchaseRewardDetails purchase)
    {
        _purchase = purchase;
        InitializeIdleGameReferences();
    }

    protected virtual void SetTitleLocalize() => title.Text = QvTranslation.Say(TitleTerm, NameOf(_purchase.RewardAmount.currencyId));

    protected virtual void SetBodyLocalize() =>
        body.Text = QvTranslation.Say("UIDynamic/PurchaseConfirmationPanel/Body", _purchase.RewardAmount.currencyAmount, NameOf(_purchase.RewardAmount.currencyId));

    protected virtual void UpdateCardType() => storeCurrencyAmountView?.Initialize(_purchase.RewardAmount, _resolver, _purchase.BundleIndex, _purchase.Type);

    protected virtual void UpdateConfirmButton()
    {
        var cost = _purchase.CostAmount;
        confirmButtonIconLeft.Object.Active = HasInGameCost;
        if (HasInGameCost)
            confirmButtonIconLeft.ShowCurrency(_resolver, cost.currencyId);
        else if (_purchase.Type == PurchaseType.None)
            Log.Error("UpdateConfirmButtonText cannot update price button text, when no purchase type set.");
        confirmButtonText.Text = HasInGameCost ? cost.currencyAmount.ToString(CultureInfo.CurrentCulture)
            : _purchase.Type == PurchaseType.IAP ? _resolver.Resolve<IPurchasingService>().GetIapPurchaseCost(cost.currencyId)
            : "";
        ShowAffordable();
    }

    protected virtual void OnPurchaseClicked()
    {
        var purchase = _purchase;
        if (purchase.Type != PurchaseType.IAP && !CanPurchaseWithInGameCurrency())
        {
            OnNotEnoughCurrency();
            return;
        }
        confirmButton.onClickActions -= OnPurchaseClicked;
        HasPaid = true;
        if (purchase.Type == PurchaseType.IAP)
            _resolver.Resolve<IPurchasingService>().GetPurchasableEntity(purchase.CostAmount.currencyId)
                ?.AttemptPurchase(static success => Log.Info($"Completed OnIapPurchase: {success}"), "", "", "", "");
        else
            _resolver.CompleteInGamePurchase(purchase, Purchasable.GameOfferAnalyticsSubsource, purchase.BundleIndex.ToString(CultureInfo.InvariantCulture));
        Hide();
    }

    protected virtual bool CanPurchaseWithInGameCurrency() => HasInGameCost && CanAffordCost();

    protected virtual bool CanAffordCost() => _currencyService.Holds(_purchase.CostAmount);

    protected string NameOf(string id) => _themeLocalizationService.GetNameFromEntityId(id);

    private void Offer(IAPPurchaseRewardDetails purchase)
    {
        if (!IsValidCurrencyForConfirmationPanel(purchase.RewardAmount.currencyId))
            return;
        FinishClosing();
        ConfigureForAction(purchase);
    }

    private void ShowAffordable() => confirmButton.ShowAffordable(currencyBasedButtonStateUIData, !HasInGameCost || CanAffordCost());

    /// <summary>The panel stays open beneath the offer of what is missing.</summary>
    private void OnNotEnoughCurrency()
    {
        var needed = HasInGameCost ? _currencyService.GetLack(_purchase.CostAmount) : _purchase.CostAmount;
        var type = (HasInGameCost ? _currencyService.GetPurchaseType(needed.currencyId) : PurchaseType.None) switch
        {
            PurchaseType.HardCurrency => PurchaseType.IAP,
            PurchaseType.SoftCurrency or PurchaseType.TimeSkipCurrency => PurchaseType.HardCurrency,
            _ => PurchaseType.None,
        };
        if (type == PurchaseType.None)
            Log.Error($"GetNotEnoughCurrencyPurchaseType Invalid purchase type, defaulting to None: from {_purchase.Type} : hasInGameCost {HasInGameCost}");
        _actionService!.TellShortfall(needed, _purchase.BundleIndex, type, this);
    }
}
