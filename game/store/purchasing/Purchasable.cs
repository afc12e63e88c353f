/*
 * Carries a purchase from the attempt to the payout. Purchasable holds the rules on who may buy
 * and pays through the currency service; InAppPurchasableEntity replaces the direct purchase with
 * one that asks the store first. The extension methods in InAppPurchases hold the store steps:
 * Order waits for the store's answer, Redeem handles earlier payments, and both end in Grant,
 * which calls the product's own ApplyPurchase. Inject has to run before any of this, and Cleanup
 * drops the data that the steps test for.
 */
namespace Marrowby.Implementation.Experimental;

/// <summary>Something that can be bought, remembers that it was, and pays out through the currency service.</summary>
public abstract class Purchasable(string instanceId, string staticDataId) : IPurchasableEntity, IPurchasable
{
    public const string IAPAnalyticsSubsource = "IAP";
    public const string GameOfferAnalyticsSubsource = "gameOffer";

    protected ICurrencyService _currencyService = null!;

    public string instanceId { get; } = instanceId;
    public string staticDataId { get; } = staticDataId;
    public IPurchasableEntityData? PurchasableEntityData { get; private set; }
    public IPurchasableEntitySavedData? PurchasableEntitySavedData { get; private set; }
    public virtual bool OneTimePurchase => IsNonConsumable();

    public virtual void Inject(IResolver resolver)
    {
        _currencyService = resolver.Resolve<ICurrencyService>();
        // The description is found by the static id and the purchase record by the instance id, so
        // two instances of one description keep separate records.
        PurchasableEntityData = resolver.Resolve<IPurchasableEntityData>(staticDataId);
        PurchasableEntitySavedData = resolver.Resolve<IPurchasableEntitySavedData>(instanceId);
    }

    public virtual void Initialize() { }

    /// <summary>
    /// Afterwards the null data makes both limit checks false and SetPurchased does nothing. Order
    /// reads the same null as a sign that the content has gone.
    /// </summary>
    public virtual void Cleanup(IEntityLoaderService entityLoaderService) => (PurchasableEntityData, PurchasableEntitySavedData, _currencyService) = (null, null, null!);

    public abstract bool IsAvailable();

    public abstract void AttemptRedeemPurchase(Action<bool>? onComplete);

    public abstract CurrencyAmount[] GetPayouts();

    public virtual void AttemptPurchase(Action<bool>? onComplete, string source, string subsource, string details, string transactionId)
    {
        var isAvailable = IsAvailable();
        if (isAvailable)
            ApplyPurchase(source, subsource, details, transactionId);
        // The callback hears of a refusal too, so a caller can stop waiting in either case.
        onComplete?.Invoke(isAvailable);
    }

    public virtual void ApplyPurchase(string source, string subsource, string details, string transactionId) =>
        AwardPayouts(GetPayouts(), source, subsource, details, transactionId);

    public virtual bool CanPurchase() => IsAvailable() && IsObtainable();

    public virtual bool IsObtainable() => IsUnconditionalObtainable();

    public virtual void SetPurchased() => PurchasableEntitySavedData?.SetPurchased();

    public virtual bool IsPurchased() => PurchasableEntitySavedData?.Purchased == true;

    public bool IsConsumable() => HasLimit(PurchaseLimit.Consumable);

    public bool IsNonConsumable() => HasLimit(PurchaseLimit.NonConsumable);

    /// <summary>
    /// A consumable can be had again and again, a non-consumable until its record says purchased. A
    /// conditional limit matches neither check, so the answer is then false unless a subclass
    /// overrides OneTimePurchase.
    /// </summary>
    public bool IsUnconditionalObtainable() => IsConsumable() || (OneTimePurchase && !IsPurchased());

    protected void AwardPayouts(CurrencyAmount[] payouts, string source, string subsource, string details, string transactionId)
    {
        foreach (var payout in payouts)
            _currencyService.AddCurrencyAmount(payout, source, subsource, details, transactionId);
    }

    /// <summary>
    /// The pattern also fails on null data, so no limit applies before Inject or after Cleanup.
    /// </summary>
    private bool HasLimit(PurchaseLimit limit) =>
        PurchasableEntityData is { PurchaseLimitCondition: PurchaseLimitCondition.Unconditional } data && data.PurchaseLimit == limit;
}

/// <summary>A pack that is sold for real money.</summary>
public class InAppPurchasableEntity(string instanceId, string staticDataId) : Purchasable(instanceId, staticDataId), IInAppPurchasableEntity
{
    private IPurchasingService? _purchasingService;

    /// <summary>
    /// Null in spite of the "!" when the data is missing or of another type, which is why
    /// InAppPurchaseId still checks it.
    /// </summary>
    public IInAppPurchasableEntityData InAppPurchasableEntityData => (PurchasableEntityData as IInAppPurchasableEntityData)!;
    public IInAppPurchasableEntitySavedData? InAppPurchasableEntitySavedData => PurchasableEntitySavedData as IInAppPurchasableEntitySavedData;
    public string InAppPurchaseId => InAppPurchasableEntityData?.InAppPurchaseId ?? "";

    /// <summary>All packs of the loaded content, the smallest first.</summary>
    public static InAppPurchasableEntity[] AllBySize(IEntityResolver entityResolver) =>
        [.. entityResolver.ResolveAll<IInAppPurchasableEntity>().OfType<InAppPurchasableEntity>().OrderBy(static pack => pack.InAppPurchasableEntityData.Reward.currencyAmount)];

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _purchasingService = resolver.Resolve<IPurchasingService>();
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        // Without the service IsAvailable reports false and GetCostString gives empty text.
        _purchasingService = null;
        base.Cleanup(entityLoaderService);
    }

    public override bool IsAvailable()
    {
        // The first thing missing is the one logged. The store is asked only when nothing is
        // missing, which makes the "!" below hold.
        var lack = _purchasingService is null ? "Purchasing service is null."
            : PurchasableEntityData is null ? "IAP hard currency store purchase data is null."
            : InAppPurchasableEntitySavedData is null ? "IAP hard currency store savedData is null."
            : null;
        if (lack is not null)
            Log.Error(lack);
        return lack is null && _purchasingService!.IsItemAvailable(InAppPurchaseId);
    }

    public string GetCostString() => _purchasingService?.GetIapPurchaseCost(InAppPurchaseId) ?? "";

    public override CurrencyAmount[] GetPayouts() => [InAppPurchasableEntityData.Reward];

    /// <summary>
    /// The analytics arguments are not used on this route; Grant passes its own, with the product
    /// name as details.
    /// </summary>
    public override void AttemptPurchase(Action<bool>? onComplete, string source, string subsource, string details, string transactionId) =>
        this.Order(_purchasingService, onComplete);

    public override void AttemptRedeemPurchase(Action<bool>? onComplete) => this.Redeem(_purchasingService, IsObtainable(), onComplete);

    public override void ApplyPurchase(string source, string subsource, string details, string transactionId)
    {
        // The payout comes before the record, so an exception while paying leaves the pack
        // unmarked.
        base.ApplyPurchase(source, subsource, details, transactionId);
        SetPurchased();
    }
}

/// <summary>The steps that packs and offers share between the press and the save.</summary>
internal static class InAppPurchases
{
    public static void Order(this IInAppPurchasableEntity product, IPurchasingService? purchasing, Action<bool>? onComplete) =>
        purchasing?.AttemptIapPurchase(product.InAppPurchaseId, success =>
        {
            // Its content may have gone while the store was asked; then the purchase waits to be redeemed.
            if (success && product.PurchasableEntityData is not null)
                product.Grant(purchasing);
            // Reports the store's answer and not the payout: a paid product whose content has gone
            // still gives true.
            onComplete?.Invoke(success);
        });

    /// <summary>What was paid for is granted, also when it is no longer sold or was bought before: two payments are two prizes.</summary>
    public static void Redeem(this IInAppPurchasableEntity product, IPurchasingService? purchasing, bool isSold, Action<bool>? onComplete)
    {
        // A non-consumable that was bought before is no longer obtainable, so isSold is false; a
        // payment still waiting under its name makes it owed all the same.
        var isOwed = isSold || PurchaseManager.Instance.ContainsRedeemablePurchaseItem(product.InAppPurchaseId);
        if (isOwed)
            product.Grant(purchasing!);
        onComplete?.Invoke(isOwed);
    }

    /// <summary>
    /// Needs a product that is still injected, since ApplyPurchase pays through its currency
    /// service. Marking the item comes last, so it is not reached if the payout throws.
    /// </summary>
    public static void Grant(this IInAppPurchasableEntity product, IPurchasingService purchasing)
    {
        PurchaseEventsController.Record(product.InAppPurchaseId, PurchaseState.ClaimRewards);
        product.ApplyPurchase("", Purchasable.IAPAnalyticsSubsource, product.InAppPurchaseId, "");
        purchasing.MarkItemAsPurchased(product);
    }
}
