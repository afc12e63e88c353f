/*
 * Runs purchases with real money by standing between the static PurchaseManager and the game,
 * which hears of results through dispatched actions. Inject subscribes to game events, Initialize
 * registers the service as the manager's listener, and the first completed load starts the store;
 * purchases are refused until the latter two have happened. An attempt goes to the manager, whose
 * answer comes back through the OnPurchase methods and can leave as an action. Paid purchases that
 * still wait are retried from OnUpdate, and MarkItemAsPurchased closes one after its reward was
 * granted.
 */
using System.Diagnostics.CodeAnalysis;
using Services;
using Vessick.Balancing;

namespace Vessick.Purchasing;

/// <summary>The one road of every purchase with real money.</summary>
public interface IPurchasingService : IService
{
    bool IsPurchasingAvailable();
    void AttemptIapPurchase(string iapName, Action<bool>? onComplete);

    /// <summary>The store's text for the price, or a word that says there is none.</summary>
    string GetIapPurchaseCost(string iapName, bool discount = false);

    /// <summary>
    /// The text is filled in even when the answer is false; it then holds the translated word for
    /// unavailable.
    /// </summary>
    bool TryGetIapPurchaseCost(string iapName, out string cost, bool discount = false);
    bool IsItemAvailable(string iapName);

    /// <summary>Call it right after granting: it saves, and closes the transaction.</summary>
    void MarkItemAsPurchased(IInAppPurchasableEntity purchasableEntity);

    IInAppPurchasableEntity? GetPurchasableEntity(string iapName);
    IInAppPurchasableEntity[] GetPurchasableEntities();
    bool ProcessRedeemablePurchases();
    bool HasRedeemablePurchases();
    bool IsHardCurrencyPurchase(string iapName);

    /// <summary>Whether what was paid for can be granted in this content.</summary>
    bool CheckRedeemablePurchaseCanResolve(string iapName);

    IEventSettings? GetEventSetting();
}

public enum PurchasingAvailability
{
    /// <summary>
    /// Zero is the field's starting value, so a service counts as available here until
    /// SetPurchasingAvailability says otherwise.
    /// </summary>
    Available = 0,
    Unavailable = 1,
}

/// <summary>Starts the store after the first load, tells the game its answers, and hands over what was paid for while nobody waited.</summary>
public class PurchasingService : IPurchasingService, IPurchaseListener
{
    public const string UnavailableTerm = "UIStatic/Purchases/Unavailable";

    private const float checkRedeemableMaxTime = 10;

    private readonly Subscriptions _subscriptions = new();
    /// <summary>
    /// Names already warned about. An unresolvable purchase can come back with each retry, and
    /// without this set each return would log the same warning.
    /// </summary>
    private readonly HashSet<string> _reportedUnresolvable = [];
    private IResolver _resolver = null!;
    private IStartup _startup = null!;
    private IEntityResolver _entityResolver = null!;
    private IActionService _actionService = null!;
    private IEntityLoaderService _entityLoaderService = null!;
    private IEventService _eventService = null!;
    private IContent? _content;
    /// <summary>
    /// Set once the store has been told to start. The store's answer arrives in
    /// OnPurchaseManagerInitialized, which passes it on and leaves this flag alone.
    /// </summary>
    private bool purchaseManagerInitialized;
    private bool purchaseManagerSubscribed;
    private PurchasingAvailability purchasingAvailability;
    /// <summary>
    /// Starts at zero, so the first update that finds something to redeem tries at once.
    /// </summary>
    private float checkRedeemableTimer;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _startup = resolver.Resolve<IStartup>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _actionService = resolver.Resolve<IActionService>();
        _entityLoaderService = resolver.Resolve<IEntityLoaderService>();
        _eventService = resolver.Resolve<IEventService>();
        _subscriptions.Add<StaticDataAddedAction>(_actionService, OnStaticDataAdded);
        _subscriptions.Add<StaticDataRemovedAction>(_actionService, OnStaticDataRemoved);
        _subscriptions.Add<ContentInitializedAction>(_actionService, OnContentInitialized);
        _subscriptions.Add<AsyncLoadCompleteAction>(_actionService, OnAsyncLoadComplete, _startup, 250);
        _subscriptions.Add<AmbrelUpdatedAction>(_actionService, OnUpdate);
    }

    public void Initialize(Action<IService>? callback = null)
    {
        if (!PurchaseManager.Exists)
        {
            Log.Error("PurchaseManager does not exist when the during PurchasingService.Initialize. Unable to Subscribe");
            return;
        }
        PurchaseManager.Subscribe(this);
        // Removing a handler that is not there does nothing, so this line keeps a second call from
        // adding the handler twice.
        PurchaseManager.Instance.onInitialise -= OnPurchaseManagerInitialized;
        PurchaseManager.Instance.onInitialise += OnPurchaseManagerInitialized;
        purchaseManagerSubscribed = true;
    }

    /// <summary>
    /// Leaves purchaseManagerInitialized set, so an instance that is injected and initialised again
    /// does not start the store a second time.
    /// </summary>
    public void Cleanup()
    {
        if (PurchaseManager.Exists && purchaseManagerSubscribed)
        {
            PurchaseManager.Unsubscribe(this);
            PurchaseManager.Instance.onInitialise -= OnPurchaseManagerInitialized;
        }
        purchaseManagerSubscribed = false;
        _content = null;
        _subscriptions.Clear();
    }

    public void SetPurchasingAvailability(PurchasingAvailability availability) => purchasingAvailability = availability;

    public bool IsPurchasingAvailable() => purchaseManagerInitialized && purchaseManagerSubscribed && purchasingAvailability == PurchasingAvailability.Available;

    /// <summary>
    /// Either the manager receives onComplete, or it is called here with false before the method
    /// returns, so a caller is not left waiting when purchasing is unavailable.
    /// </summary>
    public void AttemptIapPurchase(string iapName, Action<bool>? onComplete)
    {
        if (IsPurchasingAvailable())
        {
            PurchaseManager.PurchaseItem(iapName, onComplete);
            return;
        }
        Log.Error("Purchase failed! :PurchasingService Purchasing is unavailable");
        onComplete?.Invoke(false);
    }

    public string GetIapPurchaseCost(string iapName, bool discount = false)
    {
        if (discount && !HasPrice(iapName, true, out _))
            Log.Info($"[GetIapPurchaseCost] unable to get discounted price for {ProductManager.GetProductID(iapName, true)}, attempting to get the regular price.");
        TryGetIapPurchaseCost(iapName, out var cost, discount);
        return cost;
    }

    public bool TryGetIapPurchaseCost(string iapName, out string cost, bool discount = false)
    {
        // A discounted price wins if there is one; otherwise the second HasPrice overwrites price.
        // With a discount asked for, an empty discounted text and a regular price of 4.99, cost
        // becomes 4.99 and the answer is true.
        var found = (discount && HasPrice(iapName, true, out var price)) || HasPrice(iapName, false, out price);
        cost = found ? price! : QvTranslation.Get(UnavailableTerm);
        return found;
    }

    public bool IsItemAvailable(string iapName) => IsPurchasingAvailable() && ProductManager.IsItemAvailable(iapName);

    public void MarkItemAsPurchased(IInAppPurchasableEntity purchasableEntity)
    {
        // The test for a store entry has to come first: IapStorePurchase is an
        // IInAppPurchasableEntity too, but its PurchasableEntityData throws. Missing data counts
        // as not limited.
        var once = purchasableEntity is IStorePurchase entry
            ? entry.StorePurchaseData?.PurchasableOncePerContentInstance == true
            : purchasableEntity.PurchasableEntityData?.PurchasableOncePerContentInstance == true;
        if (once)
            _content?.contentSavedData.MarkItemAsPurchased(purchasableEntity.instanceId);
        // Follows the mark above, so that the transaction is not closed while the once-only record
        // is still missing.
        ReportPurchaseRedemption(purchasableEntity.InAppPurchaseId);
        var action = _actionService.Get<IapItemPurchasedAction>();
        (action.ID, action.PurchasableOncePerContentInstance) = (purchasableEntity.InAppPurchaseId, once);
        _actionService.Dispatch(action, this);
    }

    public bool ReportPurchaseRedemption(string iapName)
    {
        if (string.IsNullOrWhiteSpace(iapName))
        {
            Log.Error($"Invalid itemName {iapName}. Unable to mark as redeemed");
            return false;
        }
        // An unknown name is logged but still passed on, unlike a blank one, and the answer is
        // then the manager's.
        if (!ValidatePurchaseItem(iapName))
            Log.Error($"Invalid itemName {iapName}. Could not identify within the existing IAPItems. Unable to mark as redeemed");
        return PurchaseManager.Instance.RedeemPurchase(iapName);
    }

    public bool ValidatePurchaseItem(string iapName) => PurchaseManager.Instance.GetIapItems().Exists(item => item.friendlyID == iapName);

    /// <summary>
    /// A product may belong to a loaded entity or to an ordered offer, and either is enough.
    /// </summary>
    public bool CheckRedeemablePurchaseCanResolve(string iapName) => GetPurchasableEntity(iapName) is not null || _resolver.FindOrderedOffer(iapName) is not null;

    /// <summary>
    /// Gives the first entity with exactly this id, case included, or null. The entities are
    /// resolved anew on each call.
    /// </summary>
    public IInAppPurchasableEntity? GetPurchasableEntity(string iapName) => Array.Find(GetPurchasableEntities(), entity => entity.InAppPurchaseId == iapName);

    public IInAppPurchasableEntity[] GetPurchasableEntities() => _entityResolver.ResolveAll<IInAppPurchasableEntity>();

    /// <summary>
    /// Tells whether some entity sells this product; which currency it gives is not looked at. The
    /// name is lower-cased before the exact comparison, so Pack_A is looked up as pack_a.
    /// </summary>
    public bool IsHardCurrencyPurchase(string iapName) => GetPurchasableEntity(iapName.ToLowerInvariant()) is not null;

    public bool HasRedeemablePurchases() => PurchaseManager.HasRedeemablePurchaseItemsPref();

    public bool ProcessRedeemablePurchases() => PurchaseManager.Exists && PurchaseManager.Instance.TryProcessPendingRedeemablePurchases();

    /// <summary>
    /// Null outside an event, and also before a content is initialised or after Cleanup.
    /// </summary>
    public IEventSettings? GetEventSetting() => _content?.IsEvent() == true ? _eventService.GetEventSettings(_content.instanceId) : null;

    public void OnPurchaseStart(string itemId) => Dispatch<PurchaseStartAction>(action => action.IapName = itemId);

    public void OnPurchaseSuccess(string itemId, bool backgroundPurchase, bool redeemedPurchase) =>
        ProcessPurchaseSuccess(itemId, ProductManager.GetProduct(itemId), backgroundPurchase, redeemedPurchase);

    public void OnPurchaseSuccess(StoreProduct product, bool backgroundPurchase, bool redeemedPurchase) =>
        ProcessPurchaseSuccess(product.ProductId, product, backgroundPurchase, redeemedPurchase);

    public void OnPurchaseFailed(string itemId, PurchaseFailureReason reason, bool backgroundPurchase, bool redeemedPurchase)
    {
        var line = $"[{nameof(OnPurchaseFailed)}]{(backgroundPurchase ? " Background" : "")} - Purchase failed for {itemId}, {reason}";
        if (reason == PurchaseFailureReason.UserCancelled)
            Log.Info(line);
        else
            Log.Error(line);
        // A background failure ends at the log, because no one started it from a panel that now
        // waits for an answer.
        if (!backgroundPurchase)
            Dispatch<PurchaseFailedAction>(action => (action.IapName, action.Product, action.PurchaseFailureReason, action.ErrorMessage) =
                (itemId, ProductManager.GetProduct(itemId), reason, PurchaseManager.GetLocalizedTermForPurchaseFailureReason(reason)));
    }

    public void OnPurchaseTimeout(string itemId) => Dispatch<PurchaseTimeoutAction>(action =>
        (action.IapName, action.Product, action.ErrorMessage) = (itemId, ProductManager.GetProduct(itemId), PurchaseManager.GetLocalizedTermForPurchaseTimeout()));

    public void OnRestoreStart() => _actionService.Dispatch<RestorePurchasesStartAction>();

    public void OnRestoreComplete(bool success, int restoreCount) =>
        Dispatch<RestorePurchasesCompleteAction>(action => (action.Success, action.RestoreCount) = (success, restoreCount));

    private static bool HasPrice(string iapName, bool discount, [NotNullWhen(true)] out string? price) =>
        !string.IsNullOrEmpty(price = ProductManager.GetItemPriceString(iapName, discount));

    /// <summary>
    /// Decides what a delivery leads to: nothing yet, an early retry, or a PurchaseSuccessAction.
    /// It neither grants the reward nor closes the transaction.
    /// </summary>
    private void ProcessPurchaseSuccess(string iapName, StoreProduct? product, bool background, bool redeemed)
    {
        // Returning here does not mark the purchase as redeemed, so a later try can still succeed,
        // for example in another content that has the entity.
        if (redeemed && !CheckRedeemablePurchaseCanResolve(iapName))
        {
            if (_reportedUnresolvable.Add(iapName))
                Log.Warning($"RedeemPurchasedItem failed for {iapName}. This is likely due to being in a content where the reward cannot be resolved. "
                    + "+ PurchaseSuccessAction will not be dispatched!");
            return;
        }
        if (background)
        {
            Log.Info($"{iapName} was delivered while nobody waited for it; it is redeemed next.");
            // Cuts the wait short. With 7 left on the timer the purchase would sit that long; now
            // the next update that passes the checks in OnUpdate tries to redeem it.
            checkRedeemableTimer = 0;
            return;
        }
        Log.Info("[OnPurchaseSuccess] purchase successful: " + iapName);
        Dispatch<PurchaseSuccessAction>(action => (action.IapName, action.Product, action.RedeemedPurchase) = (iapName, product, redeemed));
    }

    /// <summary>
    /// The countdown stands still while one of the first checks fails. Once they pass, updates with
    /// a delta of 0.02 use up the full wait of 10 in about 500 calls.
    /// </summary>
    private void OnUpdate(AmbrelUpdatedAction action)
    {
        // Half a content has no place for a reward.
        if (!PurchaseManager.StoreListenerInitialized || !PurchaseManager.Instance.HasRedeemablePurchaseItems() || !ScreenTurns.Current.MayShow)
            return;
        checkRedeemableTimer -= GameTime.Delta;
        if (checkRedeemableTimer > 0)
            return;
        // Set before the call: if processing leads straight back to ProcessPurchaseSuccess and
        // that sets the timer to zero, setting it afterwards would undo the early retry.
        checkRedeemableTimer = checkRedeemableMaxTime;
        ProcessRedeemablePurchases();
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        if (purchaseManagerInitialized)
            return;
        PurchaseManager.InitializePurchases();
        // Comes before the dispatch, so a listener that asks IsPurchasingAvailable in answer to
        // the action does not get a no on account of this flag.
        purchaseManagerInitialized = true;
        _actionService.Dispatch<PurchasingAvailableAction>();
    }

    private void OnPurchaseManagerInitialized(bool success) => Dispatch<PurchaseManagerInitializedAction>(action => action.InitializationSuccessful = success);

    private void OnContentInitialized(ContentInitializedAction action) => _content = action.content;

    private void OnStaticDataAdded(StaticDataAddedAction action)
    {
        _entityLoaderService.LoadEntitiesOf<IIapStorePurchase, IIapStorePurchaseData>(action);
        _entityLoaderService.LoadEntitiesOf<IInAppPurchasableEntity, IInAppPurchasableEntityData>(action);
    }

    /// <summary>
    /// Mirrors OnStaticDataAdded. A kind of entity that is loaded there has to be unloaded here as
    /// well, or it outlives its data.
    /// </summary>
    private void OnStaticDataRemoved(StaticDataRemovedAction action)
    {
        _entityLoaderService.UnloadEntitiesOf<IIapStorePurchase, IIapStorePurchaseData>(action, _entityResolver);
        _entityLoaderService.UnloadEntitiesOf<IInAppPurchasableEntity, IInAppPurchasableEntityData>(action, _entityResolver);
    }

    /// <summary>
    /// The fill callback runs to its end before the dispatch, so listeners see a complete action.
    /// </summary>
    private void Dispatch<T>(Action<T> fill) where T : IAction
    {
        var action = _actionService.Get<T>();
        fill(action);
        _actionService.Dispatch(action);
    }
}
