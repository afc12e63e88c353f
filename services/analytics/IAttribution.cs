namespace Services;

/// <summary>What was bought for real money, or was to be.</summary>
public sealed record AttributedPurchase(string ProductId, decimal Price, string Currency, string TransactionId);

/// <summary>The service that tells the game's owners which advertising brought a player, and what it earned them.</summary>
public interface IAttribution
{
    void Initialize();

    void SetCustomUserId(string userId);

    void ReportEvent(string name);

    /// <summary>Under the service's own name for purchases, unless another one is given.</summary>
    void ReportPurchase(AttributedPurchase purchase, string? eventName = null);

    void ReportAdRevenue(string adPlatform, string currency, double revenue);
}

/// <summary>The door to the running game's attribution service.</summary>
public static class Attribution
{
    private static readonly HostLocal<IAttribution> s_current = new(() => new StandInAttribution());

    public static IAttribution Current
    {
        get => s_current.Value;
        set => s_current.Value = value;
    }
}

/// <summary>Writes what it is told to the <see cref="AnalyticsRecording"/>.</summary>
public sealed class StandInAttribution : IAttribution
{
    public const string Collector = "Attribution";

    public bool IsInitialized { get; private set; }

    public string CustomUserId { get; private set; } = "";

    public void Initialize() => IsInitialized = true;

    public void SetCustomUserId(string userId) => CustomUserId = userId;

    public void ReportEvent(string name) => Record(name, []);

    public void ReportPurchase(AttributedPurchase purchase, string? eventName = null) => Record(eventName ?? "__iap__", new()
    {
        ["productId"] = purchase.ProductId,
        ["price"] = purchase.Price,
        ["currency"] = purchase.Currency,
        ["transactionId"] = purchase.TransactionId,
    });

    public void ReportAdRevenue(string adPlatform, string currency, double revenue) =>
        Record("adRevenue", new() { ["adPlatform"] = adPlatform, ["currency"] = currency, ["revenue"] = revenue });

    private void Record(string name, Dictionary<string, object> data)
    {
        data["userId"] = CustomUserId;
        AnalyticsRecording.Current.Add(Collector, name, data);
    }
}
