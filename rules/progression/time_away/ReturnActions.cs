namespace Vessick.Simulation;

/// <summary>The player is back, from the background or at the end of a load.</summary>
public class ReturnToGameAction : BaseAction
{
    /// <summary>Milliseconds away.</summary>
    public long TimeOffline { get; set; }

    public void Initialize(long timeOffline) => TimeOffline = timeOffline;

    public override void ResetAction() => TimeOffline = 0;
}

/// <summary>The player was away long enough, and earned enough, to be told about it.</summary>
public class WelcomeBackDisplayAction : ReturnToGameAction
{
    public WelcomeBackDisplayAction() => _typesToDispatchAs = [typeof(WelcomeBackDisplayAction), typeof(ReturnToGameAction)];

    public double GameCurrencyAmountEarned { get; set; }

    /// <summary>An advertisement may double the earnings.</summary>
    public bool AdAvailable { get; set; }

    public void Initialize(double gameCurrencyAmountEarned, long timeOffline, bool adAvailable)
    {
        Initialize(timeOffline);
        GameCurrencyAmountEarned = gameCurrencyAmountEarned;
        AdAvailable = adAvailable;
    }

    public override void ResetAction()
    {
        base.ResetAction();
        GameCurrencyAmountEarned = 0;
        AdAvailable = false;
    }
}
