namespace Marrowby.Systems;

/// <summary>When an ad for soft currency is offered, and what it grants.</summary>
[Record]
public class SoftCurrencyAdData : DataAsset
{
    [Stored] private int softCurrencyAdUnlockStageIndex = 3;
    [Stored] private long softCurrencyAdCooldownDuration = 600;
    [Stored] private long softCurrencyRewardedAmount = 30;

    public int SoftCurrencyAdUnlockStageIndex => softCurrencyAdUnlockStageIndex;

    /// <summary>Seconds between two offers.</summary>
    public long SoftCurrencyAdCooldownDuration => softCurrencyAdCooldownDuration;

    public long SoftCurrencyRewardedAmount => softCurrencyRewardedAmount;
}
