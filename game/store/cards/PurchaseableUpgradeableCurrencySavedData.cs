/*
 * Keeps the state of a card shop: which cards were dealt, how often a card was bought, and when
 * the period ends. StartPeriod clears the first two and sets the end, after which the shop stores
 * a new hand through LastActiveUpgradeableCurrencyIds and purchases go through CountPurchase. All
 * three ways of changing it end in Save.
 */
namespace Vessick.Presentation;

[Record]
public struct PurchaseableUpgradeableCurrencyCounter(string currencyId, int purchaseCount)
{
    [Stored] public string currencyId = currencyId;
    [Stored] public int purchaseCount = purchaseCount;
}

/// <summary>The hand of one store in one stage: its cards, what was bought of them, and when it ends.</summary>
[Record]
public class PurchaseableUpgradeableCurrencySavedData : BaseSavedData
{
    /// <summary>
    /// Marks that no period has been started, so IsPeriodRunning checks for it before it compares
    /// times.
    /// </summary>
    private static readonly long NoRenewal = TimerUtil.maxTimestamp;

    [Stored] private List<PurchaseableUpgradeableCurrencyCounter> purchaseCount = [];
    [Stored, WaitEnd] private long nextRefreshTimestamp = NoRenewal;
    [Stored] private string[] lastActiveUpgradeableCurrencyIds = [];

    public PurchaseableUpgradeableCurrencySavedData() { }

    public PurchaseableUpgradeableCurrencySavedData(string savedId) : base(savedId) { }

    public long NextRefreshTimestamp => nextRefreshTimestamp;
    public bool IsPeriodRunning => nextRefreshTimestamp != NoRenewal && timerService.gameTimestamp < nextRefreshTimestamp;

    public string[] LastActiveUpgradeableCurrencyIds
    {
        get => lastActiveUpgradeableCurrencyIds;
        set
        {
            lastActiveUpgradeableCurrencyIds = value;
            Save();
        }
    }

    /// <summary>
    /// The counter is a struct, so for a card not bought yet Find gives a default one with a count
    /// of 0.
    /// </summary>
    public int GetPurchaseCount(string currencyId) => purchaseCount.Find(counter => counter.currencyId == currencyId).purchaseCount;

    public void CountPurchase(string currencyId)
    {
        var counted = new PurchaseableUpgradeableCurrencyCounter(currencyId, GetPurchaseCount(currencyId) + 1);
        purchaseCount = [.. purchaseCount.Where(counter => counter.currencyId != currencyId), counted];
        Save();
    }

    /// <summary>Prices begin anew, and there is no hand until one is dealt.</summary>
    public void StartPeriod(long milliseconds)
    {
        (purchaseCount, nextRefreshTimestamp) = ([], timerService.gameTimestamp + milliseconds);
        // Goes through the property, whose Save comes after the counts and the end are set, so the
        // three are stored together.
        LastActiveUpgradeableCurrencyIds = [];
    }

    public override void Reset()
    {
        (purchaseCount, nextRefreshTimestamp, lastActiveUpgradeableCurrencyIds) = ([], NoRenewal, []);
        base.Reset();
    }
}
