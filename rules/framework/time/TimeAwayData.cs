namespace Marrowby.Systems;

/// <summary>How long the player must have been away before a return is worth a display.</summary>
[Record]
public class TimeAwayData : DataAsset
{
    [Stored] private double requiredSecondsUnfocusedToDisplay;

    public double RequiredSecondsUnfocusedToDisplay => requiredSecondsUnfocusedToDisplay;
}

[Record]
public class WelcomeBackTimeAwayData : TimeAwayData
{
    [Stored] private double requiredSecondsToProvideAds = 900;

    /// <summary>From this absence on, the welcome-back display offers an ad reward.</summary>
    public double RequiredSecondsToProvideAds => requiredSecondsToProvideAds;
}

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

public interface IOfflineActivityService : Plovent.Framework.IService
{
    /// <summary>Milliseconds of the last absence that was evaluated.</summary>
    long GetTimeOffline();
}
