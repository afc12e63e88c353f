/*
 * Answers for the purchasing and offer interfaces while nothing is for sale. Queries return at
 * once with false, null or an empty result, and a purchase attempt reports failure, so callers
 * take their path for an unavailable item. The classes declare no fields and their methods do not
 * call each other, so there is no order of calls to keep.
 */
namespace Vessick.Purchasing
{
    /// <summary>Sells things for money; the shop is closed so far.</summary>
    public class PurchasingService : PassiveService, IPurchasingService
    {
        public bool IsPurchasingAvailable() => false;

        /// <summary>
        /// The callback runs before the method returns, with false for failure, so a caller that
        /// waits for it is not left waiting; a null callback is skipped.
        /// </summary>
        public void AttemptIapPurchase(string iapName, Action<bool>? onComplete) => onComplete?.Invoke(false);

        public string GetIapPurchaseCost(string iapName, bool discount = false) => "";

        public bool TryGetIapPurchaseCost(string iapName, out string cost, bool discount = false)
        {
            cost = "";
            return false;
        }

        public bool IsItemAvailable(string iapName) => false;

        public void MarkItemAsPurchased(IInAppPurchasableEntity purchasableEntity) { }

        public IInAppPurchasableEntity? GetPurchasableEntity(string iapName) => null;

        public IInAppPurchasableEntity[] GetPurchasableEntities() => [];

        public bool ProcessRedeemablePurchases() => false;

        public bool HasRedeemablePurchases() => false;

        public bool IsHardCurrencyPurchase(string iapName) => false;

        public IEventSettings? GetEventSetting() => null;

        public IContent? GetContent() => null;
    }

    /// <summary>Follows a purchase to its reward.</summary>
    public class IAPProcessPurchaseResultService : PassiveService, IIAPProcessPurchaseResultService;
}

namespace Vessick.Offers
{
    /// <summary>Knows the offers of the content; there are none yet.</summary>
    public class OfferService : PassiveService, IOfferService
    {
        public IOffer? GetLatestOffer() => null;

        public IOffer? GetLastConfiguredOffer() => null;

        public bool IsOffer(string identifier) => false;

        public IOffer? GetOffer(string identifier) => null;

        public bool IsOfferWithIapName(string iapName) => false;

        public IOffer? GetOfferWithIapName(string iapName) => null;
    }
}
