/*
 * Answers questions about a product's identifier, price, availability and receipt by asking the
 * store handed to InitializeProducts. All of them go through GetProduct, which gives null while
 * there is no store, and the callers turn that into null, zero or false.
 */
using Services;

namespace Vessick.Purchasing;

/// <summary>Looks products up in the store, once it has started.</summary>
public static class ProductManager
{
    public const string DiscountSuffix = "_DISCOUNT";

    private static readonly HostLocal<IStore?> Controller = new();

    public static void InitializeProducts(IStore? controller) => Controller.Value = controller;

    /// <summary>
    /// Discounted products are separate store entries: "gems" is looked up as "gems_DISCOUNT".
    /// </summary>
    public static StoreProduct? GetProduct(string itemId, bool discount = false) => Controller.Value?.GetProduct(discount ? itemId + DiscountSuffix : itemId);

    public static string? GetProductID(string itemId, bool discount = false)
    {
        if (GetProduct(itemId, discount) is { } product)
            return product.ProductId;
        Log.Error($"The product is null within the {nameof(GetProductID)} method, this will result in a null product id being returned for the item id: {itemId}. "
            + $"Using discount: {discount}\ncontains product with no discount?: {GetProduct(itemId) is not null}"
            + $"\ncontains product with discount?: {GetProduct(itemId, true) is not null}");
        return null;
    }

    public static string? GetItemPriceString(string itemId, bool discount = false) => GetProduct(itemId, discount)?.LocalizedPriceString;

    /// <summary>
    /// Zero also stands for a product that was not found, so it does not prove that something is
    /// free.
    /// </summary>
    public static decimal GetItemPriceDecimal(string itemId, bool discount = false) => GetProduct(itemId, discount)?.LocalizedPrice ?? 0;

    public static bool IsItemAvailable(string itemId, bool discount = false) => GetProduct(itemId, discount) is { AvailableToPurchase: true };

    /// <summary>
    /// A missing product, a null receipt and an empty one all count as not purchased.
    /// </summary>
    public static bool HasPurchasedItem(string itemId, bool discount = false) => GetProduct(itemId, discount) is { Receipt.Length: > 0 };
}
