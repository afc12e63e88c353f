/*
 * Describes the products sold for real money and translates the game's name for one into the
 * store's. A product carries one set of identifiers for each store environment, and its properties
 * pick the set that matches the environment of the PurchaseManager. Missing sets become empty
 * ones, so callers get empty text, not null.
 */
using Services;

namespace Vessick.Purchasing;

public enum StoreEnvironments
{
    None = 0,
    Staging = 1,
    Production = 2,
}

/// <summary>What the stores of one environment call a product; each may be empty.</summary>
[Record]
public class IapItemStoreIdentifiers
{
    [Stored] public StoreEnvironments storeEnvironment;
    [Stored] public string storeIdentifier = "";
    [Stored] public string discountStoreIdentifier = "";
    [Stored] public string storeAppleIdentifier = "";
    [Stored] public string storeGoogleIdentifier = "";

    /// <summary>
    /// The Google identifier goes first and the general one fills in when it is empty.
    /// </summary>
    public string Regular => storeGoogleIdentifier.Length > 0 ? storeGoogleIdentifier : storeIdentifier;
}

/// <summary>One product that is sold for real money.</summary>
[Record]
public class IAPItem : DataAsset
{
    /// <summary>The one name by which the product goes everywhere in the game.</summary>
    [Stored] public string friendlyID = "";
    [Stored] public string description = "";
    [Stored] public bool AppleAppStore = true;
    [Stored] public bool GooglePlay = true;
    [Stored] public IAPItem[] subPurchases = [];
    [Stored] public ProductType productType;
    [Stored] public IapItemStoreIdentifiers[] storeIdentifiers = [];

    public string storeID => GetStoreIdentifiers().storeIdentifier;
    public string discountStoreID => GetStoreIdentifiers().discountStoreIdentifier;
    public string appleStoreID => GetStoreIdentifiers().storeAppleIdentifier;
    public string googleStoreID => GetStoreIdentifiers().storeGoogleIdentifier;

    /// <summary>
    /// Without a PurchaseManager the environment is unknown, so every identifier reads as empty.
    /// </summary>
    public IapItemStoreIdentifiers GetStoreIdentifiers() => PurchaseManager.Exists ? IdentifiersOf(PurchaseManager.StoreEnvironment) : new();

    /// <summary>
    /// A discount has no fallback: an empty discount identifier is returned as it is.
    /// </summary>
    public string GetStoreIdentifier(bool discounted) => discounted ? discountStoreID : GetStoreIdentifiers().Regular;

    public string GetProductionStoreIdentifier() => IdentifiersOf(StoreEnvironments.Production).Regular;

    /// <summary>
    /// Takes the part after the last separator: "a.b.gems" split at '.' gives "gems", and text
    /// without a separator comes back whole.
    /// </summary>
    public string GetStoreIdentifierKey(bool discounted, char separator) => GetStoreIdentifier(discounted).Split(separator)[^1];

    private IapItemStoreIdentifiers IdentifiersOf(StoreEnvironments environment) =>
        Array.Find(storeIdentifiers, identifiers => identifiers.storeEnvironment == environment) ?? new();
}

/// <summary>All products of the game.</summary>
[Record]
public class IapItemCollection : DataAsset
{
    [Stored] public IAPItem[] items = [];
}
