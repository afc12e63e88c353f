using System.Text.Json;
using Services;

namespace Vessick.Purchasing;

/// <summary>A purchase that was paid and is not yet safe in the save.</summary>
public readonly record struct RedeemablePurchaseItem(string iapIdentifier, string? eventSettingIdentifier, DateTimeOffset purchaseDate, string? transactionId)
{
    public override string ToString() => $"IAP: '{iapIdentifier}', event settings: '{eventSettingIdentifier}' [purchased: {purchaseDate}]";
}

/// <summary>The latest transactions that were granted. It is written in one go with what they gave.</summary>
[Record]
public class GrantedTransactionsSavedData() : BaseSavedData("GrantedTransactions")
{
    private const int Kept = 50;

    [Stored] private string[] _transactionIds = [];

    public bool Contains(string? transactionId) => _transactionIds.Contains(transactionId);

    public void Add(string transactionId)
    {
        _transactionIds = [.. _transactionIds.TakeLast(Kept - 1), transactionId];
        Save();
    }
}

/// <summary>
/// What was bought arrives exactly once: it is granted, saved together with its transaction, and only then forgotten and confirmed.
/// Killed before the save, the game gets it from the store again; killed after it, the game knows it again.
/// </summary>
public partial class PurchaseManager
{
    public const string RedeemablePurchaseItemsKey = "GameData/RedeemablePurchaseItems";
    public const string RedeemablePurchasesKey = "GameData/ReedemablePurchases";

    private List<RedeemablePurchaseItem> redeemablePurchaseItems = [];
    private RedeemablePurchaseItem? _beingGranted;

    public IReadOnlyList<RedeemablePurchaseItem> RedeemablePurchaseItems => redeemablePurchaseItems;

    public static bool HasRedeemablePurchaseItemsPref() => Preferences.Has(RedeemablePurchaseItemsKey);

    /// <summary>Forgets what waits, also in the form of early versions. The store delivers again what it has not heard of.</summary>
    public static void ClearRedeemablePurchases()
    {
        Instance?.redeemablePurchaseItems.Clear();
        Preferences.Delete(RedeemablePurchasesKey);
        Preferences.Delete(RedeemablePurchaseItemsKey);
        Preferences.Save();
    }

    public bool HasRedeemablePurchaseItems() => redeemablePurchaseItems.Count > 0;

    public bool ContainsRedeemablePurchaseItem(string itemId) => redeemablePurchaseItems.Exists(item => item.iapIdentifier == itemId);

    /// <summary>One purchase of the item has been dealt with: the one that is just being handed over, else the newest.</summary>
    public bool RedeemPurchase(string itemId)
    {
        if (!ContainsRedeemablePurchaseItem(itemId))
            return false;
        var record = _beingGranted is { } current && current.iapIdentifier == itemId ? current : redeemablePurchaseItems.FindLast(item => item.iapIdentifier == itemId);
        if (record.transactionId is not null)
            LoadGranted().Add(record.transactionId);
        Settle(record);
        return true;
    }

    public bool CancelRedeemablePurchase(string itemId) => RedeemPurchase(itemId);

    /// <summary>Offers one waiting purchase to the listeners: the newest that can be granted here. It stays until they redeem it.</summary>
    public bool TryProcessPendingRedeemablePurchases()
    {
        if (controller is null || IsExpectingPurchase || IsRestoringPurchases || listeners.Count == 0)
            return false;
        redeemablePurchaseItems.ToList().ForEach(item => TrySettleGranted(item));
        var granted = LoadGranted();
        var waiting = redeemablePurchaseItems.FindAll(item => !granted.Contains(item.transactionId));
        if (waiting.Count == 0)
            return false;
        var record = waiting.LastOrDefault(item => _purchasingService.CheckRedeemablePurchaseCanResolve(item.iapIdentifier), waiting[^1]);
        _beingGranted = record;
        Tell(listener => listener.OnPurchaseSuccess(record.iapIdentifier, backgroundPurchase: false, redeemedPurchase: true));
        _beingGranted = null;
        return true;
    }

    private RedeemablePurchaseItem MakeRedeemable(StoreProduct product)
    {
        if (!redeemablePurchaseItems.Exists(IsIt))
        {
            var now = new DateTimeOffset(GameTime.UtcNow.Ticks, TimeSpan.Zero).ToLocalTime();
            redeemablePurchaseItems.Add(new RedeemablePurchaseItem(product.ProductId, _purchasingService.GetEventSetting()?.instanceId, now, product.TransactionId));
            SaveRedeemablePurchases();
        }
        return redeemablePurchaseItems.Find(IsIt);

        bool IsIt(RedeemablePurchaseItem item) => item.transactionId == product.TransactionId;
    }

    private bool TrySettleGranted(RedeemablePurchaseItem record)
    {
        var isGranted = LoadGranted().Contains(record.transactionId);
        if (isGranted)
            Settle(record);
        return isGranted;
    }

    private void Settle(RedeemablePurchaseItem record)
    {
        try
        {
            _resolver.Resolve<SerializationService>().SerializeSavedData();
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal) && record.transactionId is not null)
        {
            Log.Warning($"{record} stays open until it can be saved: {refusal.Message}");
            return;
        }
        redeemablePurchaseItems.Remove(record);
        SaveRedeemablePurchases();
        if (record.transactionId is not null)
            ConfirmPendingPurchase(record.iapIdentifier, record.transactionId);
    }

    /// <summary>Read anew each time: the save may have been replaced.</summary>
    private GrantedTransactionsSavedData LoadGranted()
    {
        var granted = new GrantedTransactionsSavedData();
        granted.Inject(_resolver);
        return granted;
    }

    private void LoadRedeemablePurchases()
    {
        if (!HasRedeemablePurchaseItemsPref())
            return;
        try
        {
            redeemablePurchaseItems = JsonSerializer.Deserialize<List<RedeemablePurchaseItem>>(Preferences.GetString(RedeemablePurchaseItemsKey)) ?? [];
        }
        catch (JsonException)
        {
            redeemablePurchaseItems = [];
            Log.Error("Failed to obtain Redeemable Purchases within the LoadRedeemablePurchases. Potential loss of purchasing data!");
        }
    }

    private void SaveRedeemablePurchases()
    {
        if (redeemablePurchaseItems.Count > 0)
            Preferences.SetString(RedeemablePurchaseItemsKey, JsonSerializer.Serialize(redeemablePurchaseItems));
        else
            Preferences.Delete(RedeemablePurchaseItemsKey);
        Preferences.Save();
    }
}
