/*
 * Carries a purchase from the player's request to the store's answer and tells the listeners about
 * each step. Inject and Subscribe have to come before InitializePurchases, which hands the product
 * list to the store and gets its answer in OnInitialized or OnInitializeFailed. PurchaseItem then
 * opens the single pending purchase, which is closed through EndPendingPurchase by a delivery, a
 * failure or the timeout. A delivered product is first written down as redeemable. It is confirmed
 * to the store only once a buyer or listener has called RedeemPurchase and the save has succeeded.
 */
using System.Collections;
using System.Text.Json;
using Services;

namespace Vessick.Purchasing;

/// <summary>Hears of every purchase with real money. A background purchase is one that nobody waits for; a redeemed one was kept for later.</summary>
public interface IPurchaseListener
{
    void OnPurchaseStart(string itemId);
    /// <summary>
    /// Used for a waiting purchase that is offered again, of which only the record is left. A
    /// product that has just come from the store uses the other overload.
    /// </summary>
    void OnPurchaseSuccess(string itemId, bool backgroundPurchase, bool redeemedPurchase);
    void OnPurchaseSuccess(StoreProduct product, bool backgroundPurchase, bool redeemedPurchase);
    void OnPurchaseFailed(string itemId, PurchaseFailureReason reason, bool backgroundPurchase, bool redeemedPurchase);
    /// <summary>
    /// Not a final refusal: the store may still deliver the item later, and it then arrives as a
    /// background purchase.
    /// </summary>
    void OnPurchaseTimeout(string itemId);
    void OnRestoreStart();
    void OnRestoreComplete(bool success, int restoreCount);
}

/// <summary>The one component that talks to the store: one purchase at a time, and none for longer than half a minute.</summary>
public partial class PurchaseManager : Singleton<PurchaseManager>, IInjectable, IStoreListener
{
    public const StoreEnvironments StoreEnvironment = StoreEnvironments.Production;

    private const float timeoutTime = 30;
    private const string FailureTerms = "UIStatic/PurchaseFailureReason/";

    [Stored] public IapItemCollection? iapItemCollection;

    /// <summary>What the stores' own names of all products begin with.</summary>
    [Stored] public string StagingIdentifierPrefix = "";
    [Stored] public string ProductionIdentifierPrefix = "";

    private readonly List<IPurchaseListener> listeners = [];
    private IResolver _resolver = null!;
    private IPurchasingService _purchasingService = null!;
    /// <summary>
    /// Null until OnInitialized, and that is how StoreListenerInitialized knows whether the store
    /// can be used.
    /// </summary>
    private IStore? controller;
    private Routine? timeOutRoutine;
    private Action<bool>? onPurchaseComplete;
    /// <summary>
    /// This marks a purchase as pending, not the callback, because a buyer may pass no callback at
    /// all.
    /// </summary>
    private string? _expectedItemId;
    private int purchaseRestoreCount;

    /// <summary>Whether the store has started.</summary>
    public event Action<bool>? onInitialise;

    public static bool StoreListenerInitialized => Exists && Instance.controller is not null;

    /// <summary>Whether the player waits for the store's answer.</summary>
    public static bool IsExpectingPurchase => Exists && Instance._expectedItemId is not null;

    /// <summary>Our store has nothing to restore: all it sells is used up.</summary>
    public bool IsRestoringPurchases { get; private set; }

    /// <summary>False when the store was not even asked to start.</summary>
    public static bool InitializePurchases()
    {
        if (!Exists)
        {
            Log.Error("No instance of PurchaseManager has been included");
            return false;
        }
        var products = Instance.LoadProducts();
        // Without listeners the store's answers would be dropped by IsListening, so the store is
        // not asked to start.
        if (Instance.listeners.Count == 0)
        {
            Log.Error("No listeners have been subscribed.");
            return false;
        }
        Store.Current.Initialize(Instance, products);
        return true;
    }

    /// <summary>The callback is where the buyer grants what was bought.</summary>
    public static void PurchaseItem(string itemId, Action<bool>? onComplete)
    {
        // Only one purchase can be pending. While item A waits, a request for B gets false at once
        // and is reported as ExistingPurchasePending; before the store has started the reason is
        // PurchasingUnavailable.
        if (StoreListenerInitialized && !IsExpectingPurchase)
        {
            Instance.Begin(itemId, onComplete);
            return;
        }
        onComplete?.Invoke(false);
        if (!Exists)
            Log.Error("Purchase failed, no instance of PurchaseManager has been included");
        else
            Instance.Tell(listener => listener.OnPurchaseFailed(itemId,
                IsExpectingPurchase ? PurchaseFailureReason.ExistingPurchasePending : PurchaseFailureReason.PurchasingUnavailable,
                backgroundPurchase: false, redeemedPurchase: false));
    }

    public static void Subscribe(IPurchaseListener listener)
    {
        // Removing first keeps a listener from being told twice. One that subscribes again moves
        // to the end of the order.
        Instance.listeners.Remove(listener);
        Instance.listeners.Add(listener);
    }

    public static void Unsubscribe(IPurchaseListener listener)
    {
        if (Instance.listeners.Count == 0)
            Log.Error("listeners is null or empty when trying to unsubscribe in PurchaseManager.");
        Instance.listeners.Remove(listener);
    }

    /// <summary>
    /// UserCancelled gives "UIStatic/PurchaseFailureReason/UserCancelled"; an undefined value such
    /// as 42 ends in "Unknown".
    /// </summary>
    public static string GetLocalizedTermForPurchaseFailureReason(PurchaseFailureReason reason) =>
        FailureTerms + (Enum.IsDefined(reason) ? reason : PurchaseFailureReason.Unknown);

    public static string GetLocalizedTermForPurchaseTimeout() => FailureTerms + "Timeout";

    /// <summary>The order's id; the store of an Android device keeps it in the receipt.</summary>
    public static string GetTransactionID(StoreProduct? product)
    {
        if (product is null)
        {
            Log.Error("GetTransactionID: product is null.");
            return "";
        }
        return OperatingSystem.IsAndroid() && product.Receipt.Length > 0 ? ReadOrderId(product) : product.TransactionId;
    }

    /// <summary>
    /// Unwraps three layers, where each value is a string that holds the next JSON text: Payload
    /// contains json, and json contains orderId. If the innermost text is {"orderId":"A1"}, the
    /// result is A1. A missing member, a null, a value of another kind or broken JSON at any layer
    /// gives TransactionId instead.
    /// </summary>
    public static string ReadOrderId(StoreProduct product)
    {
        var text = product.Receipt;
        foreach (var member in (string[])["Payload", "json", "orderId"])
        {
            try
            {
                using var json = JsonDocument.Parse(text);
                text = json.RootElement.GetProperty(member).GetString() ?? throw new JsonException("It is null.");
            }
            catch (Exception unreadable) when (unreadable is JsonException or KeyNotFoundException or InvalidOperationException)
            {
                Log.Error($"Unable to parse receipt for {product.ProductId}, returning product.transactionID instead: {member}: {unreadable.Message}");
                return product.TransactionId;
            }
        }
        return text;
    }

    public static void StartRestorePurchases() => Instance?.RestorePurchases();

    public void OnRestorePurchasesComplete(bool success)
    {
        // Cleared before the listeners hear of it, because TryProcessPendingRedeemablePurchases
        // refuses to work while a restore is running.
        IsRestoringPurchases = false;
        Tell(listener => listener.OnRestoreComplete(success, purchaseRestoreCount));
    }

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _purchasingService = resolver.Resolve<IPurchasingService>();
    }

    public List<IAPItem> GetIapItems()
    {
        if (iapItemCollection is null)
            Log.Warning("iapItemCollection is null!");
        else if (iapItemCollection.items.Length == 0)
            Log.Warning("GetIapItems: No Items found!");
        // A new list each time, so a caller can change it without touching the collection. A
        // missing collection gives an empty list.
        return [.. iapItemCollection?.items ?? []];
    }

    public void OnInitialized(IStore store)
    {
        if (!IsListening)
            return;
        // From here on purchases are accepted. The product table and the waiting purchases are
        // loaded before onInitialise is raised, so its subscribers find both in place.
        controller = store;
        ProductManager.InitializeProducts(store);
        LoadRedeemablePurchases();
        onInitialise?.Invoke(true);
    }

    public void OnInitializeFailed(string reason, string message)
    {
        Log.Warning($"{nameof(PurchaseManager)} failed to initialize: {reason}");
        if (message.Length > 0)
            Log.Warning("PurchaseManager failed to initialize. detailed error message: " + message);
        onInitialise?.Invoke(false);
    }

    public void ProcessPurchase(StoreProduct product)
    {
        if (!IsListening)
            return;
        var itemId = product.ProductId;
        PurchaseEventsController.Record(itemId, PurchaseState.ProcessPurchase);
        if (IsRestoringPurchases)
            purchaseRestoreCount++;
        // Written to the preferences before anybody is told, so a purchase that is cut off while
        // it is being granted is still known at the next start.
        var record = MakeRedeemable(product);
        // The transaction was granted earlier and the store has delivered it again: it is only
        // saved and confirmed, and no listener hears of it, so nothing is given twice.
        if (TrySettleGranted(record))
            return;
        // Read before EndPendingPurchase clears the expected id. If the timeout came after 30
        // seconds and the product after 40, the id is already null and the purchase counts as a
        // background one.
        var isExpected = _expectedItemId == itemId;
        // Tells RedeemPurchase which record is meant when the callback or a listener calls it, in
        // case several purchases of the same item are waiting.
        _beingGranted = record;
        if (isExpected)
            EndPendingPurchase()?.Invoke(true);
        Tell(listener => listener.OnPurchaseSuccess(product, backgroundPurchase: !isExpected, redeemedPurchase: false));
        _beingGranted = null;
        PurchaseEventsController.Record(itemId, PurchaseState.PurchaseSuccess);
    }

    public void OnPurchaseFailed(string productId, PurchaseFailureReason reason)
    {
        if (!IsListening)
            return;
        // A failure of another product leaves the pending purchase alone. If A is expected and B
        // fails, B is reported as a background failure while A keeps its callback and its timer.
        var isExpected = _expectedItemId == productId;
        if (isExpected)
            EndPendingPurchase()?.Invoke(false);
        Tell(listener => listener.OnPurchaseFailed(productId, reason, backgroundPurchase: !isExpected, redeemedPurchase: false));
        PurchaseEventsController.Record(productId, PurchaseState.PurchaseFailed);
    }

    protected virtual void InitiatePurchase(string itemId)
    {
        controller?.InitiatePurchase(itemId);
        PurchaseEventsController.Record(itemId, PurchaseState.PurchaseInitiated);
    }

    protected virtual void ConfirmPendingPurchase(string itemId, string transactionId)
    {
        // An item that is not in the product table is not confirmed to the store, and the trail
        // gets no entry.
        if (ProductManager.GetProduct(itemId) is null)
        {
            Log.Error($"ConfirmPendingPurchase: unable to confirm pending purchase for '{itemId}'.");
            return;
        }
        controller?.ConfirmPendingPurchase(transactionId);
        PurchaseEventsController.Record(itemId, PurchaseState.ConfirmPendingPurchase);
    }

    protected virtual void RestorePurchases() { }

    protected override void Deinitialise()
    {
        // ProductManager is reached statically and was given the store in OnInitialized, so the
        // store is taken back from it here.
        ProductManager.InitializeProducts(null);
        base.Deinitialise();
    }

    /// <summary>An answer may come when the game has been taken down; the store gives it again at the next start.</summary>
    private bool IsListening => this.IsAlive() && listeners.Count > 0;

    private List<ProductDefinition> LoadProducts()
    {
        var items = GetIapItems();
        if (items.Count == 0)
            Log.Warning("LoadProducts: no IAP items found!");
        var products = new List<ProductDefinition>();
        foreach (var item in items)
        {
            // One item that is not set up properly is logged and left out, and the others are
            // still offered.
            if (item.friendlyID.Length == 0 || item.GetStoreIdentifier(false).Length == 0)
            {
                Log.Error("[ConfigureIapItem] IAP item not configured properly: " + item.Name);
                continue;
            }
            products.Add(new ProductDefinition(item.friendlyID, item.GetStoreIdentifier(false), item.productType));
            // A discount is a second product with its own store id. An item with the friendlyID
            // "gems" gives "gems" and also "gems" with the suffix, and the callers choose between
            // them by name.
            if (item.discountStoreID.Length > 0)
                products.Add(new ProductDefinition(item.friendlyID + ProductManager.DiscountSuffix, item.discountStoreID, item.productType));
        }
        return products;
    }

    private void Begin(string itemId, Action<bool>? onComplete)
    {
        (_expectedItemId, onPurchaseComplete) = (itemId, onComplete);
        // The expected id, the callback and the timer are all in place before the store is asked,
        // so even an answer that comes during the call finds a pending purchase to close.
        timeOutRoutine = StartRoutine(TimeOut(itemId));
        Tell(listener => listener.OnPurchaseStart(itemId));
        InitiatePurchase(itemId);
    }

    private IEnumerator TimeOut(string itemId)
    {
        yield return Wait.Seconds(timeoutTime);
        // The routine has run out by itself. Without this line EndPendingPurchase would be asked
        // to stop the very routine that is calling it.
        timeOutRoutine = null;
        EndPendingPurchase()?.Invoke(false);
        Tell(listener => listener.OnPurchaseTimeout(itemId));
        PurchaseEventsController.Record(itemId, PurchaseState.PurchaseTimeout);
    }

    /// <summary>Answers the buyer's callback. The way is free before anybody hears the outcome, whatever may fail then.</summary>
    private Action<bool>? EndPendingPurchase()
    {
        StopRoutine(timeOutRoutine);
        // Kept in a local because the fields are cleared before the caller invokes it. A callback
        // can therefore start the next purchase right away.
        var callback = onPurchaseComplete;
        (timeOutRoutine, onPurchaseComplete, _expectedItemId) = (null, null, null);
        return callback;
    }

    /// <summary>
    /// Goes through a copy, so a listener may subscribe or unsubscribe while it is being told. Such
    /// a change takes effect from the next message.
    /// </summary>
    private void Tell(Action<IPurchaseListener> tell) => listeners.ToList().ForEach(tell);
}
