using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Services;

/// <summary>
/// A store that takes play money, of which there is no end. Its prices stand in the content's "server/prices.json"; the orders that it
/// took and the game has not confirmed stand in a file in the player's folder.
/// </summary>
public sealed class StandInStore : IStore
{
    public const string FileName = "store_orders.txt";

    private readonly Dictionary<string, StoreProduct> _products = [];
    private IStoreListener? _listener;

    /// <summary>The next start of the store fails.</summary>
    public bool FailsToStart { get; set; }

    /// <summary>Why every payment is refused; none while they go through.</summary>
    public PurchaseFailureReason? Failure { get; set; }

    /// <summary>Seconds between a payment and the answer.</summary>
    public double Delay { get; set; }

    /// <summary>The orders that were paid and not confirmed, the oldest first.</summary>
    public IReadOnlyList<(string TransactionId, string ProductId)> OpenOrders => !File.Exists(OrderFile) ? [] :
        [.. File.ReadAllLines(OrderFile).Select(static line => line.Split(' ', 2)).Where(static words => words.Length == 2).Select(static words => (words[0], words[1]))];

    private static string OrderFile => Path.Combine(GameHost.Current.DataFolder, FileName);

    public async void Initialize(IStoreListener listener, IReadOnlyList<ProductDefinition> products)
    {
        _listener = listener;
        _products.Clear();
        await GameTime.NextFrame();
        if (FailsToStart)
        {
            listener.OnInitializeFailed(nameof(PurchaseFailureReason.PurchasingUnavailable), "The store was told not to start.");
            return;
        }
        using var prices = JsonDocument.Parse(Assets.System.Read("server/prices.json") ?? "{}"u8.ToArray());
        foreach (var product in products)
            _products[product.Id] = Describe(product, prices.RootElement.TryGetProperty(product.StoreSpecificId, out var price) ? price.GetDecimal() : null);
        listener.OnInitialized(this);
        foreach (var (transactionId, productId) in OpenOrders)
            Deliver(transactionId, productId);
    }

    public StoreProduct? GetProduct(string productId) => _products.GetValueOrDefault(productId);

    public void InitiatePurchase(string productId)
    {
        if (GetProduct(productId) is not { AvailableToPurchase: true } product)
            Refuse(productId, PurchaseFailureReason.ProductUnavailable);
        else if (OpenOrders.Any(order => order.ProductId == productId))
            Refuse(productId, PurchaseFailureReason.ExistingPurchasePending);
        else
            PaymentSheet.Show(product, pay: () => Pay(productId), cancel: () => Refuse(productId, PurchaseFailureReason.UserCancelled));
    }

    /// <summary>An order that cannot be struck out is delivered once more.</summary>
    public void ConfirmPendingPurchase(string transactionId) => TryChangeOrders(orders => orders.Where(order => order.TransactionId != transactionId));

    private static StoreProduct Describe(ProductDefinition product, decimal? price) => new()
    {
        ProductId = product.Id,
        StoreSpecificId = product.StoreSpecificId,
        Type = product.Type,
        AvailableToPurchase = price is not null,
        IsoCurrencyCode = "USD",
        LocalizedPrice = price ?? 0,
        LocalizedPriceString = price is { } known ? Write(known) : "",
    };

    /// <summary>Dollars, written as the player writes money.</summary>
    private static string Write(decimal price)
    {
        var format = (NumberFormatInfo)CultureInfo.CurrentCulture.NumberFormat.Clone();
        format.CurrencySymbol = "$";
        return price.ToString("C2", format);
    }

    /// <summary>Takes the money without a sheet, as for what was ordered elsewhere.</summary>
    public async void Pay(string productId)
    {
        var transactionId = Guid.NewGuid().ToString("N");
        if (Failure is not null || !TryChangeOrders(orders => orders.Append((transactionId, productId))))
        {
            Refuse(productId, Failure ?? PurchaseFailureReason.Unknown, Delay);
            return;
        }
        await GameTime.Delay(Delay);
        Deliver(transactionId, productId);
    }

    private async void Refuse(string productId, PurchaseFailureReason reason, double delay = 0)
    {
        await GameTime.Delay(delay);
        _listener?.OnPurchaseFailed(productId, reason);
    }

    private void Deliver(string transactionId, string productId)
    {
        if (GetProduct(productId) is { } product)
            _listener?.ProcessPurchase(_products[productId] = product with { TransactionId = transactionId, Receipt = $"play money {transactionId}" });
    }

    private bool TryChangeOrders(Func<IEnumerable<(string TransactionId, string ProductId)>, IEnumerable<(string TransactionId, string ProductId)>> change)
    {
        try
        {
            var lines = change(OpenOrders).Select(static order => $"{order.TransactionId} {order.ProductId}\n");
            AtomicFile.Write(OrderFile, Encoding.UTF8.GetBytes(string.Concat(lines)), throughToDisk: true);
            return true;
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            Log.Warning($"The store cannot keep its orders: {refusal.Message}");
            return false;
        }
    }
}
