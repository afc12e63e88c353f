namespace Services;

/// <summary>The platform's store. It answers its listener on a later frame, and delivers a purchase at every start until it is confirmed.</summary>
public interface IStore
{
    void Initialize(IStoreListener listener, IReadOnlyList<ProductDefinition> products);

    /// <summary>None for a product that the game did not name, and until the store has started.</summary>
    StoreProduct? GetProduct(string productId);

    /// <summary>Refuses a product while an order for it is open: nobody pays twice for what is merely late.</summary>
    void InitiatePurchase(string productId);

    /// <summary>The player has what was paid for.</summary>
    void ConfirmPendingPurchase(string transactionId);
}

public interface IStoreListener
{
    void OnInitialized(IStore store);
    void OnInitializeFailed(string reason, string message);

    /// <summary>The product carries the transaction that paid for it.</summary>
    void ProcessPurchase(StoreProduct product);

    void OnPurchaseFailed(string productId, PurchaseFailureReason reason);
}

/// <summary>The door to the running game's store.</summary>
public static class Store
{
    public static IStore Current => GameHost.Current.Part<StandInStore>();
}

public enum ProductType
{
    Consumable = 0,
    NonConsumable = 1,
    Subscription = 2,
}

/// <summary>Why the store refused a purchase.</summary>
public enum PurchaseFailureReason
{
    PurchasingUnavailable = 0,
    ExistingPurchasePending = 1,
    ProductUnavailable = 2,
    SignatureInvalid = 3,
    UserCancelled = 4,
    PaymentDeclined = 5,
    DuplicateTransaction = 6,
    Unknown = 7,
}

/// <summary>A product by the game's name for it and by the store's.</summary>
public readonly record struct ProductDefinition(string Id, string StoreSpecificId, ProductType Type);

/// <summary>A product as the store describes it, with its latest purchase.</summary>
public sealed record StoreProduct
{
    public string ProductId { get; init; } = "";
    public string StoreSpecificId { get; init; } = "";
    public ProductType Type { get; init; }
    public bool AvailableToPurchase { get; init; }
    public string IsoCurrencyCode { get; init; } = "";
    public decimal LocalizedPrice { get; init; }
    public string LocalizedPriceString { get; init; } = "";
    public string TransactionId { get; init; } = "";
    public string Receipt { get; init; } = "";
}
