namespace Vessick.Presentation;

/// <summary>Shows what the trader offers.</summary>
public class TradePanel : Panel
{
    public void ShowAndSetData(ITrade trade) { }
}

/// <summary>How a time-skip button looks while it can be used, and while not.</summary>
public class TimeSkipButtonStateController : Component
{
    public void ChangeState(bool canActivate) { }
}
