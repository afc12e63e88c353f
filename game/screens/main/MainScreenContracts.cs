namespace Vessick.Presentation;

/// <summary>Shows what the trader offers.</summary>
public class TradePanel : Panel
{
    public void ShowAndSetData(ITrade trade) { }
}

/// <summary>Shows what a room asks for before it collects by itself.</summary>
public class AutomationPanel : Panel
{
    public void ShowAndSetData(IGeneratorEntity generatorEntity) { }
}

/// <summary>How a time-skip button looks while it can be used, and while not.</summary>
public class TimeSkipButtonStateController : Component
{
    public void ChangeState(bool canActivate) { }
}
