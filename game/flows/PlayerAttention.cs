namespace Vessick.Presentation;

/// <summary>Tells the <see cref="ScreenTurns"/> whether the player has only the tower before them, and gives them a minute of it after moving up.</summary>
public class PlayerAttention : RegisteredHolmBehaviour, IInjectable
{
    private const float SecondsAfterMovingUp = 60;

    private IActionService? _actionService;
    private IUIFlowService? _flows;
    private IFTUEProgressService? _lessons;

    public void Inject(IResolver resolver)
    {
        _actionService?.Unsubscribe<AscensionCompleteStateAction>(OnMovedUp);
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<AscensionCompleteStateAction>(OnMovedUp);
        _flows = resolver.Resolve<IUIFlowService>();
        _lessons = resolver.Resolve<IFTUEProgressService>();
        ScreenTurns.Current.IsPlayerBusy = IsBusy;
        ScreenTurns.Current.IsDialogOpen = IsDialogOpen;
    }

    protected override void Deinitialise()
    {
        ScreenTurns.Current.IsPlayerBusy -= IsBusy;
        ScreenTurns.Current.IsDialogOpen -= IsDialogOpen;
        base.Deinitialise();
    }

    /// <summary>The last one begun may be over, though another was completed after it: some are passed without ever beginning.</summary>
    private bool IsInLesson => _lessons!.IsFTUEMomentInProgress() && _lessons.IsFTUEMomentInProgress(_lessons.GetFTUEMomentIdToResume());

    private static bool IsDialogOpen() => PanelManager.Exists && PanelManager.Instance.PanelDisplayed is { } panel
        && PanelManager.Instance.TryGetPanel<HudPanel>()?.IsHUDNavigationPanel(panel) != true;

    private bool IsBusy() => _flows!.ActiveFlow is not null || IsInLesson
        || (PanelManager.Exists && PanelManager.Instance.activePanels.Exists(static panel => panel is not HudPanel));

    private void OnMovedUp(AscensionCompleteStateAction action) => ScreenTurns.Current.PromiseTower(SecondsAfterMovingUp);
}
