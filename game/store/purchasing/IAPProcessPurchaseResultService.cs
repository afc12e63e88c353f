/*
 * Listens for the results of real-money purchases and passes them on as announcements or error
 * messages. A success is tried first as a loaded offer, then as a remembered order whose offer is
 * not loaded, and last as a currency pack. Packs need details that were noted beforehand, either
 * when the purchase was confirmed or when the store's entries were set up. Redeemed purchases are
 * granted on the way, while the others are only announced. Failures and time-outs share one path
 * that shows a message and, for packs, dispatches a failure action.
 */
namespace Vessick.Presentation;

public interface IIAPProcessPurchaseResultService : IService;

/// <summary>Turns the outcome of a purchase with real money into what the player is told, and has late ones granted.</summary>
public class IAPProcessPurchaseResultService : IIAPProcessPurchaseResultService
{
    /// <summary>Both the reason of a time-out and the term of its message.</summary>
    public const string Timeout = "timeout";

    private readonly Subscriptions _subscriptions = new();
    /// <summary>
    /// Packs whose outcome is awaited, filled by a confirmation or by a redemption that finds its
    /// details below. An entry leaves after a redeemed payout or on Cleanup.
    /// </summary>
    private readonly List<IAPPurchaseRewardDetails> _purchasesReadyToClaim = [];
    /// <summary>
    /// Details by product name, for purchases redeemed without a confirmation in this session.
    /// TryAdd keeps the first details given for a name.
    /// </summary>
    private readonly Dictionary<string, IAPPurchaseRewardDetails> _storeIapPurchasePossibilities = [];
    private IResolver _resolver = null!;
    private IActionService _actionService = null!;
    private IPurchasingService _purchasingService = null!;
    private IOfferService _offerService = null!;
    private IThemeLocalizationService _themeLocalizationService = null!;

    /// <summary>Tells the player why nothing was bought.</summary>
    public static void ShowError(string title, string term)
    {
        // Without a panel manager or message panel nothing is shown, and the caller goes on as
        // usual.
        if (PanelManager.Instance?.TryGetPanel<GenericMessagePanel>() is not { } message)
            return;
        message.SetNonLocalisedText(title, QvTranslation.Get(term));
        message.Show();
    }

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _purchasingService = resolver.Resolve<IPurchasingService>();
        _offerService = resolver.Resolve<IOfferService>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
        _subscriptions.Add<PurchaseSuccessAction>(_actionService, OnPurchaseSuccess);
        _subscriptions.Add<PurchaseFailedAction>(_actionService, OnPurchaseFailed);
        _subscriptions.Add<PurchaseTimeoutAction>(_actionService, OnPurchaseTimeout);
        _subscriptions.Add<CurrencyPurchasePreConfirmationAction>(_actionService, OnPreConfirmation);
        _subscriptions.Add<IapPurchaseDetailsInitializedAction>(_actionService, OnDetailsInitialized);
    }

    public void Initialize(Action<IService>? callback = null) { }

    public void Cleanup()
    {
        _subscriptions.Clear();
        _purchasesReadyToClaim.Clear();
        _storeIapPurchasePossibilities.Clear();
    }

    private static void Refuse(string iapName, string why) => Log.Error($"Cannot process purchase redemption of {iapName}, {why}");

    /// <summary>
    /// An offer has no bundle behind it, so the product name stands as the currency of a cost of 0.
    /// Announce can then read offers and packs alike.
    /// </summary>
    private static IAPPurchaseRewardDetails DetailsOfOffer(string iapName) => new(default, new CurrencyAmount(iapName, 0), 0, PurchaseType.IAP);

    private void OnDetailsInitialized(IapPurchaseDetailsInitializedAction action) =>
        _storeIapPurchasePossibilities.TryAdd(action.PurchaseRewardDetails.CostAmount.currencyId, action.PurchaseRewardDetails);

    private void OnPreConfirmation(CurrencyPurchasePreConfirmationAction action)
    {
        // Purchases paid with game currency send the same action, but no store result follows that
        // would need their details.
        if (action.PurchaseType == PurchaseType.IAP)
            Expect(new IAPPurchaseRewardDetails(action));
    }

    /// <summary>Only the first entry of a name is ever matched.</summary>
    private void Expect(IAPPurchaseRewardDetails details)
    {
        if (!CanFindMatchingIap(details.CostAmount.currencyId, out _))
            _purchasesReadyToClaim.Add(details);
    }

    private bool CanFindMatchingIap(string iapName, out IAPPurchaseRewardDetails details)
    {
        // A name that is not a hard currency purchase gets index -1 even if the list holds it, so
        // this method finds packs only.
        var index = _purchasingService.IsHardCurrencyPurchase(iapName) ? _purchasesReadyToClaim.FindIndex(ready => ready.CostAmount.currencyId == iapName) : -1;
        details = index < 0 ? default : _purchasesReadyToClaim[index];
        return index >= 0;
    }

    private void OnPurchaseSuccess(PurchaseSuccessAction action)
    {
        var (iapName, redeemed) = (action.IapName, action.RedeemedPurchase);
        // The order matters: a loaded offer can redeem itself and keep its own records, so the
        // remembered order is used only when no such offer is found.
        if (_offerService.GetOfferWithIapName(iapName) is { } offer)
        {
            // The rewards are read inside the callback, which for a redeemed purchase means after
            // the offer has handled its redemption.
            Complete(offer, redeemed, () => Announce([.. offer.PaidRewards], DetailsOfOffer(iapName), iapName, redeemed));
            return;
        }
        if (_resolver.FindOrderedOffer(iapName) is { } ordered)
        {
            // Pay grants the remembered rewards and redeems the purchase itself, so only the
            // announcement is left to do.
            _resolver.Pay(ordered, iapName);
            Announce([.. ordered.Rewards], DetailsOfOffer(iapName), iapName, redeemed);
            return;
        }
        // A purchase left over from an earlier session has had no confirmation in this one. Its
        // stored details are added here so that the match below can succeed.
        if (redeemed && _storeIapPurchasePossibilities.TryGetValue(iapName, out var possible))
            Expect(possible);
        if (_purchasingService.GetPurchasableEntity(iapName) is not { } pack)
            Refuse(iapName, "as its corresponding entity cannot be found.");
        else if (!CanFindMatchingIap(iapName, out var details))
            Refuse(iapName, "it was not found in the list of expected redeemable purchase items.");
        else if (string.IsNullOrEmpty(details.RewardAmount.currencyId))
            Log.Error("currencyId is null or empty. Unable to honor purchase. Player would need to contact customer support.");
        else
            Complete(pack, redeemed, () =>
            {
                Announce([details.RewardAmount], details, iapName, redeemed);
                // The callback removes the entry only after the announcement has used it. A
                // purchase that was not redeemed keeps its entry.
                if (redeemed)
                    _purchasesReadyToClaim.Remove(details);
            });
    }

    /// <summary>What the player waited for has been granted by its buyer already.</summary>
    private static void Complete(IPurchasableEntity entity, bool redeemed, Action granted)
    {
        if (redeemed)
            entity.AttemptRedeemPurchase(_ => granted());
        else
            granted();
    }

    private void Announce(List<CurrencyAmount> rewards, IAPPurchaseRewardDetails details, string iapName, bool redeemed)
    {
        var purchased = _actionService.Get<CurrencyPurchasedAction>();
        purchased.Initialize(rewards, details.CostAmount, details.BundleIndex, details.Type, iapName, redeemed, showPurchaseSuccessPanel: true);
        _actionService.Dispatch(purchased);
    }

    private void OnPurchaseFailed(PurchaseFailedAction action) => Fail(action.IapName, action.ErrorMessage, action.PurchaseFailureReason.ToString());

    private void OnPurchaseTimeout(PurchaseTimeoutAction action) => Fail(action.IapName, Timeout, Timeout);

    private void Fail(string iapName, string term, string reason)
    {
        // An offer lends its own name to the title. Packs, matched below, use the general title
        // and also send the failure action, which needs their noted details.
        if (_offerService.GetOfferWithIapName(iapName) is { } offer)
            ShowError(_themeLocalizationService.GetNameFromEntityId(offer.instanceId), term);
        if (!CanFindMatchingIap(iapName, out var details))
            return;
        ShowError(QvTranslation.Get("UIStatic/Purchases/Title"), term);
        var failed = _actionService.Get<CurrencyPurchaseFailedAction>();
        failed.Initialize(details.RewardAmount, details.CostAmount, details.BundleIndex, details.Type, iapName, reason);
        _actionService.Dispatch(failed);
    }
}
