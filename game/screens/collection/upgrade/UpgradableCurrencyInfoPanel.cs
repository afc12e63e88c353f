namespace Vessick.Presentation;

/// <summary>All about one Garvan and its weapon. It is filled when somebody asks for the details; flows show it.</summary>
public class UpgradableCurrencyInfoPanel : IdleGamePanel
{
    public BaseButton? CloseButton => closeButton;

    public override void Inject(IResolver resolver) { }

    public override void Eject() { }

    public override void InitializeIdleGameReferences() { }

    public override void CleanupIdleGameReferences() { }
}
