namespace Vessick.Presentation;

/// <summary>
/// The one place that hears the back button. Unless a cutscene is on, a running flow comes first: a pointing hand presses its button, a step that waits for a panel
/// leaves it to that panel, any other ignores it. Without a flow the panel that is drawn on top has it, and at last the player is asked whether to leave,
/// but not in the middle of a fight.
/// </summary>
public class BackActionHandler : RegisteredHolmBehaviour, IInjectable
{
    private IResolver? _resolver;
    private IUIFlowService? _uiFlowService;
    private bool canTick;

    private static bool IsCutsceneOn => PanelManager.Exists && PanelManager.Instance.activePanels.Exists(static panel => panel is StorySequenceServicePanel);

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _uiFlowService = resolver.Resolve<IUIFlowService>();
        canTick = true;
    }

    public void Tick()
    {
        if (canTick && CheckBackActionInput())
            HandleBackActionInput();
    }

    public bool CheckBackActionInput() => Input.WasBackPressed;

    public void HandleBackActionInput()
    {
        var flow = _uiFlowService?.ActiveFlow;
        var step = flow?.GetNonCompositeActiveFlowItem();
        if (flow is not null && step is not IWaitsForPanel { IsWaitingForPanel: true } && !IsCutsceneOn)
            (step as IConsumesBackActionInput)?.ConsumeBackActionInput();
        else if (PanelManager.Exists && FindTopmost() is { } panel)
            Tell(panel);
        else if (flow is null && !ScreenTurns.Current.IsHeldBy(ScreenHolder.Battle))
            PanelManager.Instance?.ShowPanel<QuitPanel>();
    }

    protected override void Deinitialise()
    {
        _resolver = null;
        _uiFlowService = null;
        canTick = false;
        base.Deinitialise();
    }

    protected override void Update() => Tick();

    /// <summary>The one that begins to be drawn last. It need not be the newest: some open beneath the dialogs.</summary>
    private static IPanel? FindTopmost()
    {
        var panels = PanelManager.Instance.activePanels;
        var top = panels.LastOrDefault();
        var unseen = panels.FindAll(static panel => panel.ShowType != PanelShowType.AlwaysShow);
        foreach (var drawn in GameHost.Current.Part<DrawOrder>().Things)
            if (drawn.Visual.Object.FindAbove<IPanel>() is { } panel && unseen.Remove(panel))
                top = panel;
        return top;
    }

    private void Tell(IPanel panel)
    {
        panel.OnBackPressed();
        // Closing the panel before a download takes the whole game down.
        if (!_resolver!.CanResolve<IActionService>())
            return;
        var actions = _resolver.Resolve<IActionService>();
        var action = actions.Get<BackButtonPressedOnActivePanelAction>();
        action.Initialize(panel);
        actions.Dispatch(action);
    }
}
