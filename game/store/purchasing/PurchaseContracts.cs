/*
 * Sets out the terms on which the purchasing code and its users meet: what can be bought, which
 * service sells it, how the store describes a product and why it refuses one. A StoreProduct comes
 * from the store, passes through PurchaseManager and can travel on in the action that reports the
 * outcome. The actions keep their facts in settable properties and return them to defaults in
 * ResetAction. Those with a shared abstract base are registered both under their own type and
 * under that base.
 */
namespace Vessick.Presentation
{
    /// <summary>What a purchase is paid with or is about.</summary>
    public enum PurchaseType
    {
        /// <summary>
        /// As the value 0 this is also what a default IAPPurchaseRewardDetails holds, so a record
        /// that was never filled in does not pass for a real kind of purchase.
        /// </summary>
        None = 0,
        SoftCurrency = 1,
        HardCurrency = 2,
        TimeSkipCurrency = 3,
        IAP = 4,
    }

    /// <summary>What a purchase with real money promises.</summary>
    public readonly record struct IAPPurchaseRewardDetails(CurrencyAmount RewardAmount, CurrencyAmount CostAmount, int BundleIndex, PurchaseType Type);
}

namespace Marrowby.Framework.Experimental
{
    /// <summary>Something that the player can buy.</summary>
    public interface IPurchasable
    {
        bool OneTimePurchase { get; }
        /// <summary>
        /// Four strings in a row: the compiler does not notice when two are swapped, so callers
        /// have to keep to this order.
        /// </summary>
        void ApplyPurchase(string source, string subsource, string details, string transactionId);
        void SetPurchased();
        bool IsPurchased();
        bool CanPurchase();
    }

    public interface IPurchasableEntity : IEntity
    {
        bool IsAvailable();
        bool IsObtainable();
        /// <summary>
        /// The strings come in the same order as in ApplyPurchase. The callback may be null, so an
        /// implementation has to check it before the call.
        /// </summary>
        void AttemptPurchase(Action<bool>? onComplete, string source, string subsource, string details, string transactionId);
        void AttemptRedeemPurchase(Action<bool>? onComplete);
    }

    /// <summary>Something that is bought with real money.</summary>
    public interface IInAppPurchasable : IPurchasable
    {
        /// <summary>The one name by which a product goes everywhere.</summary>
        string InAppPurchaseId { get; }
    }

    /// <summary>
    /// This extends IPurchasableEntity and not IInAppPurchasable. Code that holds only this type
    /// cannot read InAppPurchaseId or call SetPurchased without a cast.
    /// </summary>
    public interface IInAppPurchasableEntity : IPurchasableEntity
    {
        string GetCostString();
    }
}

namespace Vessick.Purchasing
{
    /// <summary>The one road of every purchase with real money.</summary>
    public interface IPurchasingService : IService
    {
        bool IsPurchasingAvailable();
        void AttemptIapPurchase(string iapName, Action<bool>? onComplete);
        string GetIapPurchaseCost(string iapName, bool discount = false);
        /// <summary>
        /// The out parameter stands before the optional one, so a caller can leave out discount and
        /// still receive the cost.
        /// </summary>
        bool TryGetIapPurchaseCost(string iapName, out string cost, bool discount = false);
        bool IsItemAvailable(string iapName);
        void MarkItemAsPurchased(IInAppPurchasableEntity purchasableEntity);
        /// <summary>
        /// May be null, so the caller has to allow for a name without an entity.
        /// </summary>
        IInAppPurchasableEntity? GetPurchasableEntity(string iapName);
        IInAppPurchasableEntity[] GetPurchasableEntities();
        bool ProcessRedeemablePurchases();
        bool HasRedeemablePurchases();
        bool IsHardCurrencyPurchase(string iapName);
        /// <summary>
        /// Null is a normal answer. PurchaseManager notes the instanceId of these settings with
        /// each paid purchase that it keeps, and notes null when there are none.
        /// </summary>
        IEventSettings? GetEventSetting();
        IContent? GetContent();
    }

    /// <summary>Grants what a confirmed purchase promised.</summary>
    public interface IIAPProcessPurchaseResultService : IService;

    /// <summary>Why the store refused a purchase.</summary>
    public enum PurchaseFailureReason
    {
        /// <summary>
        /// The member names are part of the localization keys that PurchaseManager builds, so
        /// renaming one also changes the key that is looked up. PurchaseManager itself gives this
        /// reason, or ExistingPurchasePending, when it turns a request away before the store is
        /// asked.
        /// </summary>
        PurchasingUnavailable = 0,
        ExistingPurchasePending = 1,
        ProductUnavailable = 2,
        SignatureInvalid = 3,
        UserCancelled = 4,
        PaymentDeclined = 5,
        DuplicateTransaction = 6,
        /// <summary>
        /// Also the fallback when a localization key is wanted for a number that is not defined
        /// here.
        /// </summary>
        Unknown = 7,
    }

    /// <summary>A product as the store describes it.</summary>
    public class StoreProduct
    {
        /// <summary>
        /// The game's own name for the product: PurchaseManager compares it with the item that the
        /// player is waiting for. The strings of this class start empty rather than null, so their
        /// length can be tested directly.
        /// </summary>
        public string ProductId { get; init; } = "";
        public string StoreSpecificId { get; init; } = "";
        public string IsoCurrencyCode { get; init; } = "";
        public decimal LocalizedPrice { get; init; }
        public string LocalizedPriceString { get; init; } = "";
        /// <summary>
        /// Tells one delivery from another: a product that arrives again with the same id finds its
        /// waiting record and adds no second one.
        /// </summary>
        public string TransactionId { get; init; } = "";
        /// <summary>
        /// On Android a receipt that is not empty is read as nested JSON to find the order's id;
        /// otherwise TransactionId is used.
        /// </summary>
        public string Receipt { get; init; } = "";
    }

    public abstract class PurchaseAction : BaseAction
    {
        /// <summary>
        /// The runtime type comes first and the family second, for example PurchaseTimeoutAction,
        /// PurchaseAction.
        /// </summary>
        protected PurchaseAction() => _typesToDispatchAs = [GetType(), typeof(PurchaseAction)];

        public string IapName { get; set; } = "";

        public override void ResetAction() => IapName = "";
    }

    public class PurchaseStartAction : PurchaseAction;

    public class PurchaseSuccessAction : PurchaseAction
    {
        /// <summary>
        /// Nullable, because a purchase that was kept for later is reported to listeners by its
        /// item id alone, without a product.
        /// </summary>
        public StoreProduct? Product { get; set; }
        public bool RedeemedPurchase { get; set; }

        public override void ResetAction()
        {
            base.ResetAction();
            Product = null;
            RedeemedPurchase = false;
        }
    }

    public class PurchaseFailedAction : PurchaseAction
    {
        public StoreProduct? Product { get; set; }
        public PurchaseFailureReason PurchaseFailureReason { get; set; }
        public string ErrorMessage { get; set; } = "";

        public override void ResetAction()
        {
            base.ResetAction();
            Product = null;
            // Falls back to PurchasingUnavailable, the member with the value 0.
            PurchaseFailureReason = default;
            ErrorMessage = "";
        }
    }

    public class PurchaseTimeoutAction : PurchaseAction
    {
        public StoreProduct? Product { get; set; }
        public string ErrorMessage { get; set; } = "";

        public override void ResetAction()
        {
            base.ResetAction();
            Product = null;
            ErrorMessage = "";
        }
    }

    public class PurchaseManagerInitializedAction : BaseAction
    {
        public bool InitializationSuccessful { get; set; }

        public override void ResetAction() => InitializationSuccessful = false;
    }

    /// <summary>The store has just been started.</summary>
    public class PurchasingAvailableAction : BaseAction
    {
        public override void ResetAction() { }
    }

    public abstract class RestorePurchasesAction : BaseAction
    {
        protected RestorePurchasesAction() => _typesToDispatchAs = [GetType(), typeof(RestorePurchasesAction)];

        public override void ResetAction() { }
    }

    public class RestorePurchasesStartAction : RestorePurchasesAction;

    public class RestorePurchasesCompleteAction : RestorePurchasesAction
    {
        public bool Success { get; set; }
        public int RestoreCount { get; set; }

        /// <summary>
        /// Replaces the empty ResetAction of the base, so there is nothing to call there.
        /// </summary>
        public override void ResetAction()
        {
            Success = false;
            RestoreCount = 0;
        }
    }

    public class TimedRedeemPurchaseAttemptAction : BaseAction
    {
        public override void ResetAction() { }
    }
}

namespace Plovent.Implementation
{
    public class IapItemPurchasedAction : BaseAction
    {
        public string ID { get; set; } = "";
        public bool PurchasableOncePerContentInstance { get; set; }

        public override void ResetAction() => ID = "";
    }
}
