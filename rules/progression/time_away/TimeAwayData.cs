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

public interface IOfflineActivityService : Plovent.Framework.IService
{
    /// <summary>Milliseconds of the last absence that was evaluated.</summary>
    long GetTimeOffline();
}
