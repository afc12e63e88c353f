namespace Vessick.Presentation;

/// <summary>Stands between the player and the game until the store has answered.</summary>
public class IAPPurchaseProccessingPanel : IdleGamePanel
{
    [Stored] public Turning spinnerVFX = null!;

    private IActionService? _actionService;

    public override void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<PurchaseSuccessAction>(HideIfAnswered);
        _actionService.Subscribe<PurchaseFailedAction>(HideIfAnswered);
        _actionService.Subscribe<PurchaseTimeoutAction>(HideIfAnswered);
    }

    public override void Eject()
    {
        _actionService?.Unsubscribe<PurchaseSuccessAction>(HideIfAnswered);
        _actionService?.Unsubscribe<PurchaseFailedAction>(HideIfAnswered);
        _actionService?.Unsubscribe<PurchaseTimeoutAction>(HideIfAnswered);
        _actionService = null;
    }

    public override void InitializeIdleGameReferences() => spinnerVFX.IsEnabled = true;

    public override void CleanupIdleGameReferences() => spinnerVFX.IsEnabled = false;

    /// <summary>Its flow may have had to wait for longer than the store took.</summary>
    protected override void OnShow()
    {
        InitializeIdleGameReferences();
        HideIfAnswered(null);
    }

    private void HideIfAnswered(PurchaseAction? action)
    {
        if (IsBeingPresented() && !PurchaseManager.IsExpectingPurchase)
            Hide();
    }
}
