using System.Globalization;
using Plovent.Tools.Common;
using Services;

namespace Vessick.Presentation;

/// <summary>Offers the smallest pack that more than covers what the player lacks; the one purchase panel that shows itself.</summary>
public class NotEnoughCurrencyPanel : IdleGamePanel
{
    [Stored] public Localize description = null!;
    [Stored] public StoreCurrencyAmountView storeCurrencyAmountView = null!;

    /// <summary>How much is missing, above what the pack holds.</summary>
    [Stored] public Localize lack = null!;
    [Stored] public Label quantityLabel = null!;
    [Stored] public BaseButton confirmButton = null!;
    [Stored] public Image confirmButtonIconLeft = null!;
    [Stored] public Label confirmButtonText = null!;

    /// <summary>Stands beside a price in real money.</summary>
    [Stored] public SceneObject playMoneyNote = null!;

    private CurrencyAmount _currencyNeededAmount;
    private int _bundleIndex;
    private PurchaseType _purchaseType;
    private InAppPurchasableEntity? relevantIapPack;
    private IResolver _resolver = null!;
    private IActionService? _actionService;

    public override void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<NotEnoughCurrencyAction>(OnNotEnoughCurrency);
        _actionService.Subscribe<PurchaseSuccessAction>(OnPurchaseOver);
    }

    public override void Eject()
    {
        _actionService?.Unsubscribe<NotEnoughCurrencyAction>(OnNotEnoughCurrency);
        _actionService?.Unsubscribe<PurchaseSuccessAction>(OnPurchaseOver);
        _actionService = null;
    }

    public void ShowRecommendedPurchase()
    {
        InitializeIdleGameReferences();
        Show();
    }

    /// <summary>Only packs have a price here: any other shortfall is told, and cannot be bought.</summary>
    public override void InitializeIdleGameReferences()
    {
        var packs = _purchaseType == PurchaseType.IAP ? InAppPurchasableEntity.AllBySize(_resolver.Resolve<IEntityResolver>()) : [];
        relevantIapPack = packs.FirstOrDefault(pack => AmountOf(pack) > _currencyNeededAmount.currencyAmount) ?? packs.LastOrDefault();
        if (relevantIapPack is not null)
            _bundleIndex = Array.IndexOf(packs, relevantIapPack);
        storeCurrencyAmountView.Initialize(_currencyNeededAmount, _resolver, _bundleIndex, _purchaseType);
        var isOnSale = relevantIapPack?.IsAvailable() == true;
        description.Term = relevantIapPack is null || isOnSale
            ? "UIDynamic/NotEnoughCurrencyPanel/Description"
            : PurchaseManager.GetLocalizedTermForPurchaseFailureReason(PurchaseFailureReason.PurchasingUnavailable);
        lack.SetParameter("AMOUNT", NumberFormatter.FormatDouble(_currencyNeededAmount.currencyAmount));
        description.SetParameter("CURRENCY", _resolver.Resolve<IThemeLocalizationService>().GetNameFromEntityId(_currencyNeededAmount.currencyId));
        quantityLabel.Text = Amounts.Times(relevantIapPack is null ? _currencyNeededAmount.currencyAmount : AmountOf(relevantIapPack));
        confirmButtonIconLeft.Object.Active = _purchaseType is PurchaseType.SoftCurrency or PurchaseType.HardCurrency;
        confirmButtonIconLeft.ShowCurrency(_resolver, _currencyNeededAmount.currencyId);
        confirmButtonText.Text = relevantIapPack?.GetCostString() ?? _currencyNeededAmount.currencyAmount.ToString(CultureInfo.CurrentCulture);
        playMoneyNote.Active = confirmButton.Interactable = isOnSale;
    }

    public override void CleanupIdleGameReferences()
    {
        storeCurrencyAmountView.Cleanup();
        (relevantIapPack, _currencyNeededAmount, _bundleIndex, _purchaseType) = (null, default, 0, PurchaseType.None);
    }

    protected override void Initialise()
    {
        base.Initialise();
        confirmButton.onClickActions += PurchaseCurrency;
    }

    protected override void Deinitialise()
    {
        confirmButton.onClickActions -= PurchaseCurrency;
        base.Deinitialise();
    }

    private static double AmountOf(InAppPurchasableEntity pack) => pack.InAppPurchasableEntityData.Reward.currencyAmount;

    private void OnNotEnoughCurrency(NotEnoughCurrencyAction action)
    {
        FinishClosing();
        (_currencyNeededAmount, _bundleIndex, _purchaseType) = (action.CurrencyAmountNeeded, action.BundleIndex, action.PurchaseType);
        ShowRecommendedPurchase();
    }

    /// <summary>The pack grants itself, and failures are told for all packs alike: neither needs this panel to be still open.</summary>
    private void PurchaseCurrency()
    {
        if (relevantIapPack is not { } pack)
            return;
        var reward = new CurrencyAmount(_currencyNeededAmount.currencyId, AmountOf(pack));
        var cost = new CurrencyAmount(pack.InAppPurchaseId, (double)ProductManager.GetItemPriceDecimal(pack.InAppPurchaseId));
        _actionService!.AskToConfirm(new IAPPurchaseRewardDetails(reward, cost, _bundleIndex, _purchaseType), isConfirmedAlready: true, this);
        pack.AttemptPurchase(_ => OnPurchaseOver(null), "", Purchasable.IAPAnalyticsSubsource, pack.InAppPurchaseId, "");
    }

    private void OnPurchaseOver(PurchaseSuccessAction? action)
    {
        if (relevantIapPack is not null)
            Hide();
    }
}
