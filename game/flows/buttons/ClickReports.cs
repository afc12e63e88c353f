namespace Vessick.Presentation;

/// <summary>Names buttons for the flows and tells them which one was pressed.</summary>
public static class ClickReports
{
    /// <summary>Gives a button an id under which flows find it and hear of it.</summary>
    public static ButtonIdentifier Identify(this BaseButton button, string id)
    {
        var identifier = button.Object.Add<ButtonIdentifier>();
        identifier.button = button;
        identifier.id = id;
        return identifier;
    }

    public static void ReportClick(this IActionService actionService, ButtonIdentifier? button)
    {
        var action = actionService.Get<PersistentButtonClickedAction>();
        action.Initialize(button?.Id, "");
        actionService.Dispatch(action);
    }
}
