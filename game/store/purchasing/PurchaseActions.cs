/*
 * Defines the messages that announce the steps of a purchase, the start of the store and the
 * restoring of purchases. Each message carries its facts in settable properties, and ResetAction
 * takes them back to their defaults. Purchase and restore messages each have an abstract base,
 * whose constructor registers the message under its own type and under that base.
 */
using Services;

namespace Vessick.Purchasing
{
    public abstract class PurchaseAction : BaseAction
    {
        /// <summary>
        /// GetType gives the runtime type even in a base constructor: a PurchaseFailedAction gets
        /// the list PurchaseFailedAction, PurchaseAction. A new subclass needs no code of its own
        /// for this.
        /// </summary>
        protected PurchaseAction() => _typesToDispatchAs = [GetType(), typeof(PurchaseAction)];

        public string IapName { get; set; } = "";

        public override void ResetAction() => IapName = "";
    }

    public class PurchaseStartAction : PurchaseAction;

    public class PurchaseSuccessAction : PurchaseAction
    {
        public StoreProduct? Product { get; set; }
        public bool RedeemedPurchase { get; set; }

        public override void ResetAction()
        {
            // IapName belongs to the base, so an override that leaves out this call would keep the
            // last product's name.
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
            // The default is the member with the value 0, PurchasingUnavailable, and not Unknown.
            // A sender has to set the reason itself.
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
        /// The base has no fields to clear, so its empty ResetAction is not called here.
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
