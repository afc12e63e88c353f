namespace Vessick.Presentation;

/// <summary>
/// The one place that hears the back button. A running flow comes first: a pointing hand presses its button, a step that waits for a panel
/// leaves it to that panel, any other ignores it. Without a flow the topmost panel has it, and at last the player is asked whether to leave.
/// </summary>
public class BackActionHandler : RegisteredHolmBehaviour, IInjectable
{
    private IActionService? _actionService;
    private IUIFlowService? _uiFlowService;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _uiFlowService = resolver.Resolve<IUIFlowService>();
    }

    public void HandleBackActionInput()
    {
        var flow = _uiFlowService?.ActiveFlow;
        var step = flow?.GetNonCompositeActiveFlowItem();
        if (step is IConsumesBackActionInput pointer)
            pointer.ConsumeBackActionInput();
        else if (!PanelManager.Exists || (flow is not null && step is not IWaitsForPanel))
            return;
        else if (PanelManager.Instance.TryGetActivePanel(out var panel))
            Tell(panel!);
        else if (flow is null)
            PanelManager.Instance.ShowPanel<QuitPanel>();
    }

    protected override void Deinitialise()
    {
        _actionService = null;
        _uiFlowService = null;
        base.Deinitialise();
    }

    protected override void Update()
    {
        if (_actionService is not null && Input.WasBackPressed)
            HandleBackActionInput();
    }

    private void Tell(IPanel panel)
    {
        panel.OnBackPressed();
        var action = _actionService!.Get<BackButtonPressedOnActivePanelAction>();
        action.Initialize(panel);
        _actionService.Dispatch(action);
    }
}
