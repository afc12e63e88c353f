/*
 * Models the entries of the store as entities that know their cost, their rewards and how they are
 * bought. Inject has to run first, since it looks up the entry's data by staticDataId and the
 * services that other methods use. By default, StorePurchase grants the payouts as soon as
 * AttemptPurchase finds the entry available. IapStorePurchase instead passes the attempt to the
 * purchasing service, and its reward is left to the redemption of the paid purchase.
 */
using Vessick.Balancing;

namespace Vessick.Purchasing;

public interface IStorePurchaseData : IEntityData
{
    bool PurchasableOncePerContentInstance { get; }
}

public interface ICurrencyCostStorePurchaseData : IStorePurchaseData
{
    CurrencyAmount Cost { get; }
}

public interface IStorePurchase : IEntity
{
    /// <summary>
    /// StorePurchase has no data before Inject and after Cleanup, so readers have to allow for
    /// null.
    /// </summary>
    IStorePurchaseData? StorePurchaseData { get; }
    string GetCostString();
    bool IsAvailable();
    void AttemptPurchase(Action<bool>? onComplete, string source, string subsource, string details, string transactionId);
}

public interface IIapStorePurchase : IStorePurchase
{
    CurrencyAmount[] Rewards { get; }
    IIapStorePurchaseData? IapStorePurchaseData { get; }
}

/// <summary>An entry of the store that keeps no record of having been bought.</summary>
public abstract class StorePurchase(string instanceId, string staticDataId) : IStorePurchase, IPurchasable
{
    private ICurrencyService _currencyService = null!;

    public string instanceId { get; } = instanceId;
    public string staticDataId { get; } = staticDataId;
    public IStorePurchaseData? StorePurchaseData { get; private set; }
    public virtual string InAppPurchaseId => instanceId;
    public abstract bool OneTimePurchase { get; }

    public virtual void Inject(IResolver resolver)
    {
        StorePurchaseData = resolver.Resolve<IStorePurchaseData>(staticDataId);
        _currencyService = resolver.Resolve<ICurrencyService>();
    }

    public virtual void Initialize() { }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService) => StorePurchaseData = null;

    public abstract string GetCostString();

    public abstract bool IsPurchased();

    public abstract void SetPurchased();

    public abstract bool IsAvailable();

    public abstract CurrencyAmount[] GetPayouts();

    public virtual void AttemptPurchase(Action<bool>? onComplete, string source, string subsource, string details, string transactionId)
    {
        // Asked once and kept, so the callback reports what was decided even if granting changes
        // the availability.
        var isAvailable = IsAvailable();
        if (isAvailable)
            ApplyPurchase(source, subsource, details, transactionId);
        onComplete?.Invoke(isAvailable);
    }

    /// <summary>
    /// Grants without a check of its own, as AttemptPurchase asks for availability first. Every
    /// payout carries the same source and transaction id, and an empty array adds nothing.
    /// </summary>
    public virtual void ApplyPurchase(string source, string subsource, string details, string transactionId) =>
        Array.ForEach(GetPayouts(), payout => _currencyService.AddCurrencyAmount(payout, source, subsource, details, transactionId));

    public virtual bool CanPurchase() => !OneTimePurchase || !IsPurchased();
}

/// <summary>An entry that is sold for real money. It grants nothing when it is bought, but when the purchase is redeemed.</summary>
public class IapStorePurchase(string instanceId, string staticDataId) : StorePurchase(instanceId, staticDataId), IIapStorePurchase, IInAppPurchasableEntity
{
    private IPurchasingService? _purchasingService;

    /// <summary>
    /// Null also when the data is of another kind; the name, amount and rewards below then fall
    /// back to empty, zero and none.
    /// </summary>
    public IIapStorePurchaseData? IapStorePurchaseData => StorePurchaseData as IIapStorePurchaseData;
    /// <summary>
    /// Code that takes any IInAppPurchasableEntity has to test for IStorePurchase before reading
    /// this, as MarkItemAsPurchased does.
    /// </summary>
    public IPurchasableEntityData PurchasableEntityData => throw new NotSupportedException($"An entry of the store has {nameof(StorePurchaseData)} instead.");
    public override string InAppPurchaseId => IapStorePurchaseData?.IapName ?? "";
    /// <summary>
    /// False, so the inherited CanPurchase is true here. A limit of once per content comes from the
    /// data instead, and the purchasing service records it.
    /// </summary>
    public override bool OneTimePurchase => false;
    public double ItemAmount => IapStorePurchaseData?.Reward.currencyAmount ?? 0;
    public CurrencyAmount[] Rewards => IapStorePurchaseData is { } data ? [data.Reward] : [];

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _purchasingService = resolver.Resolve<IPurchasingService>();
    }

    public override CurrencyAmount[] GetPayouts() => Rewards;

    public override bool IsPurchased() => false;

    public bool IsObtainable() => false;

    public override void SetPurchased() { }

    /// <summary>
    /// Falls back to the term that the service itself uses for a missing price, so an entry without
    /// a service shows the same text.
    /// </summary>
    public override string GetCostString() => _purchasingService?.GetIapPurchaseCost(InAppPurchaseId) ?? QvTranslation.Get(PurchasingService.UnavailableTerm);

    public override bool IsAvailable()
    {
        if (_purchasingService is not null && IapStorePurchaseData is not null)
            return _purchasingService.IsItemAvailable(InAppPurchaseId);
        Log.Error(_purchasingService is null ? "Purchasing service is null." : "IAP store purchase data is null.");
        return false;
    }

    /// <summary>
    /// Does not call the base method, which would grant the rewards before anything was paid.
    /// </summary>
    public override void AttemptPurchase(Action<bool>? onComplete, string source, string subsource, string details, string transactionId)
    {
        // A yes from IsAvailable also proves that the service is not null, which the next call
        // relies on.
        if (IsAvailable())
            _purchasingService!.AttemptIapPurchase(InAppPurchaseId, onComplete);
        else
            onComplete?.Invoke(false);
    }

    public void AttemptRedeemPurchase(Action<bool>? onComplete) => this.Redeem(_purchasingService, IsAvailable(), onComplete);
}
