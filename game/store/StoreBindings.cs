/*
 * Registers the store's types with the dependency container in two steps. BindServices ties three
 * service interfaces to the classes that fulfil them, so a consumer resolves the interface and
 * need not know the class. BindActions hands over the action types of purchases, offers, currency
 * spending and crates as one list. Both methods write only to the binder they are given, and
 * neither calls the other, so the caller has to run both.
 */
namespace Vessick.DependencyInjection;

/// <summary>Binds what purchases and offers bring into the game.</summary>
public static class StoreBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IPurchasingService, PurchasingService>();
        binder.BindService<IOfferService, OfferService>();
        binder.BindService<IIAPProcessPurchaseResultService, IAPProcessPurchaseResultService>();
    }

    /// <summary>
    /// A new store action type has to join this list to be bound with the others.
    /// </summary>
    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(PurchaseManagerInitializedAction),
            typeof(PurchaseStartAction),
            typeof(PurchaseSuccessAction),
            typeof(PurchaseFailedAction),
            typeof(PurchaseTimeoutAction),
            typeof(RestorePurchasesStartAction),
            typeof(RestorePurchasesCompleteAction),
            typeof(IapItemPurchasedAction),
            typeof(PurchasingAvailableAction),
            typeof(TimedRedeemPurchaseAttemptAction),
            typeof(ShowOfferAction),
            typeof(ShowCompleteOfferAction),
            typeof(OfferTriggeredAction),
            typeof(OfferPanelRequestAction),
            typeof(ClaimOfferRewardsStateAction),
            typeof(AvailableOffersUpdatedAction),
            typeof(CurrencyPurchasePreConfirmationAction),
            typeof(InAppPurchasePreConfirmationAction),
            typeof(CurrencyPurchasedAction),
            typeof(CurrencyPurchaseFailedAction),
            typeof(NotEnoughCurrencyAction),
            typeof(GachaPreConfirmationAction),
            typeof(IapRedeemedAction),
            typeof(IapPurchaseDetailsInitializedAction));
}
