namespace Plovent.Framework;

/// <summary>How much of which currency: what every grant, cost, payout and reward is made of.</summary>
[Record]
public struct CurrencyAmount
{
    [Stored, GuidReference(typeof(ICurrencyData))] public string currencyId;

    /// <summary>Below 0 where it is a shortfall.</summary>
    [Stored] public double currencyAmount;

    /// <summary>Whether a grant also brings the currency into play.</summary>
    [Stored] public bool setAvailable;

    public CurrencyAmount(string currencyId, double currencyAmount, bool setAvailable = false, IPayoutAnalyticsContext? payoutAnalyticsContext = null)
    {
        this.currencyId = currencyId;
        this.currencyAmount = currencyAmount;
        this.setAvailable = setAvailable;
    }

    public void Cleanup() => this = default;
}
