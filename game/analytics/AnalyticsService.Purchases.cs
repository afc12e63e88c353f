/*
 * Reports the outcome of real-money purchases. Both handlers look up the store product by its
 * name, build one table with BuildPurchaseEventData and pass it to each module; without a product
 * nothing is sent.
 */
using Services;

namespace Vessick.Analytics;

// What is reported of purchases with real money.
public partial class AnalyticsService
{
    /// <summary>
    /// Keys without a known value are filled with empty text, so that a reader finds the same set
    /// of keys for success and failure.
    /// </summary>
    public static EventTable BuildPurchaseEventData(StoreProduct product, double amount, string failureReason) => new()
    {
        [AnalyticsConstants.Amount] = product.LocalizedPrice,
        [AnalyticsConstants.Currency] = product.IsoCurrencyCode,
        [AnalyticsConstants.ProductId] = product.ProductId,
        [AnalyticsConstants.Product] = product,
        ["itemType"] = product.Type,
        ["itemName"] = product.StoreSpecificId,
        ["itemAmount"] = amount,
        ["failureReason"] = failureReason,
        ["transactionId"] = PurchaseManager.GetTransactionID(product),
        ["token"] = "",
        ["promoUid"] = "",
        ["city"] = "",
        ["region"] = "",
        ["country"] = "",
    };

    private void OnCurrencyPurchased(CurrencyPurchasedAction action)
    {
        var reward = action.CurrencyRewardAmount;
        if (ProductManager.GetProduct(action.IapName, false) is not { } product)
        {
            Log.Detail($"[Analytics] Can't find product with ID {action.IapName} and reward {reward.currencyAmount} x {reward.currencyId}");
            return;
        }
        // An empty failure reason marks success. All modules get this one table, so a change made
        // by one is seen by the next.
        var table = BuildPurchaseEventData(product, reward.currencyAmount, "");
        _modules.ForEach(module => module.SendPurchaseSuccessEvent(table));
    }

    private void OnCurrencyPurchaseFailed(CurrencyPurchaseFailedAction action)
    {
        // A product that cannot be found ends the report here without a log entry, unlike in the
        // success case.
        if (ProductManager.GetProduct(action.IapName, false) is not { } product)
            return;
        var table = BuildPurchaseEventData(product, action.CurrencyRewardAmount.currencyAmount, action.ErrorReason);
        _modules.ForEach(module => module.SendPurchaseFailedEvent(table));
    }
}
