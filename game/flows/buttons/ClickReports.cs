namespace Vessick.Presentation;

/// <summary>Reports the presses of a button whose screen has nothing else to do with them.</summary>
public class PersistentButtonClickedActionTrigger : RegisteredHolmBehaviour, IInjectable
{
    [Stored] public BaseButton triggerButton = null!;
    [Stored] public ButtonIdentifier buttonIdentifier = null!;

    private IActionService? _actionService;

    public void Inject(IResolver resolver) => _actionService = resolver.Resolve<IActionService>();

    public void TriggerAction() => _actionService?.ReportClick(buttonIdentifier);

    protected override void Initialise()
    {
        base.Initialise();
        triggerButton.onClickActions += TriggerAction;
    }

    protected override void Deinitialise()
    {
        triggerButton.onClickActions -= TriggerAction;
        base.Deinitialise();
    }
}

/// <summary>Names buttons for the flows and tells them which one was pressed.</summary>
public static class ClickReports
{
    /// <summary>
    /// Gives a button an id under which flows find it, and the tutorial's hand can point at it. They hear of its presses when its screen
    /// calls <see cref="ReportClick(IActionService, ButtonIdentifier?)"/>. A button that stands for a thing of the game gets its id from
    /// its screen, and only an id here that all of its kind share.
    /// </summary>
    public static ButtonIdentifier Identify(this BaseButton button, string id = "", string sharedId = "")
    {
        var identifier = button.Object.Add<ButtonIdentifier>();
        identifier.button = button;
        identifier.id = id;
        identifier.SharedButtonId = sharedId;
        identifier.selfConfigure = id.Length > 0;
        button.Object.Add<ButtonAnchors>();
        return identifier;
    }

    /// <summary>The same for a button that only starts a flow: it reports its presses itself.</summary>
    public static void IdentifyAndReport(this BaseButton button, string id)
    {
        var report = button.Object.Add<PersistentButtonClickedActionTrigger>();
        (report.triggerButton, report.buttonIdentifier) = (button, button.Identify(id));
    }

    public static void ReportClick(this IActionService actionService, ButtonIdentifier? button)
    {
        var action = actionService.Get<PersistentButtonClickedAction>();
        action.Initialize(button?.Id, "");
        actionService.Dispatch(action);
    }

    /// <summary>The same for a button that leads to a leaderboard.</summary>
    public static void ReportClick(this IActionService actionService, ButtonIdentifier button, string leaderboardId)
    {
        var action = actionService.Get<LeaderboardPersistentButtonClickedAction>();
        action.Initialize(leaderboardId, button.Id, "");
        actionService.Dispatch(action);
    }
}
