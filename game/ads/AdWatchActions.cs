namespace Vessick.Simulation;

public static class AdTriggerLocationExtensions
{
    public static string AsString(this AdTriggerLocation location) => location switch
    {
        AdTriggerLocation.DoubleIncomeAd => "profitMultiplierAd",
        AdTriggerLocation.WelcomeBackDoublePayoutAd => "welcomeBackAd",
        AdTriggerLocation.SoftCurrencyAdProvider => "softCurrencyAd",
        AdTriggerLocation.PvpEnergyAd => "battleEnergyAd",
        AdTriggerLocation.FloatingAd => "floatingAd",
        AdTriggerLocation.InterstitialAd => "interstitialAd",
        _ => "",
    };
}

public abstract class AdWatchAction : BaseAction
{
    public AdTriggerLocation TriggeredAdLocation { get; set; }

    public void Initialize(AdTriggerLocation location) => TriggeredAdLocation = location;

    public override void ResetAction() => TriggeredAdLocation = AdTriggerLocation.None;
}

public class AdWatchStartedAction : AdWatchAction;

public class AdWatchFailedAdUnavailableAction : AdWatchAction
{
    public AdWatchFailedAdUnavailableAction() => _typesToDispatchAs = [GetType(), typeof(AdWatchAction)];
}

/// <summary>A rewarded ad ended. Its listeners hear failed watches, too: they credit their reward all the same.</summary>
public class AdWatchRewardedAction : AdWatchAction
{
    public CurrencyAmount CurrencyRewardAmount { get; private set; }

    public void Initialize(AdTriggerLocation location, CurrencyAmount currencyRewardAmount)
    {
        Initialize(location);
        CurrencyRewardAmount = currencyRewardAmount;
    }

    public override void ResetAction() => Initialize(AdTriggerLocation.None, default);
}

public class AdWatchSuccessfulAction : AdWatchRewardedAction
{
    public AdWatchSuccessfulAction() => _typesToDispatchAs = [GetType(), typeof(AdWatchRewardedAction), typeof(AdWatchAction)];
}

public class AdWatchFailedAction : AdWatchRewardedAction
{
    public AdWatchFailedAction() => _typesToDispatchAs = [GetType(), typeof(AdWatchRewardedAction), typeof(AdWatchAction)];
}

public static class AdWatchExtensions
{
    /// <summary>Tells whoever pays for ads that one has ended, well or badly.</summary>
    public static void DispatchAdWatched<TAction>(this IActionService actionService, AdTriggerLocation location, CurrencyAmount reward)
        where TAction : AdWatchRewardedAction
    {
        var action = actionService.Get<TAction>();
        action.Initialize(location, reward);
        actionService.Dispatch(action);
    }
}
