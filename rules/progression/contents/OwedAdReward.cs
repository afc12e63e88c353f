namespace Vessick.Simulation;

/// <summary>A reward that is earned, but waits for its panel to close. A download's reward has no location.</summary>
[Record]
public struct OwedAdReward(CurrencyAmount amount, AdTriggerLocation location)
{
    [Stored] public CurrencyAmount amount = amount;
    [Stored] public AdTriggerLocation location = location;
}

/// <summary>Where an ad was asked for.</summary>
public enum AdTriggerLocation
{
    None = 0,
    DoubleIncomeAd = 1,
    WelcomeBackDoublePayoutAd = 2,
    SoftCurrencyAdProvider = 3,
    PvpEnergyAd = 4,
    FloatingAd = 5,
    InterstitialAd = 6,
}
