namespace Marrowby.UI;

/// <summary>The cross of a dialog whose close button stands at its foot: it does the same, and is gone when that is.</summary>
public class NoticeCross : Component
{
    [Stored] public Panel panel = null!;
    [Stored] public BaseButton cross = null!;

    protected override void Created() => cross.onClickActions += ((IPanelHooks)panel).HandleCloseButton;

    protected override void LateUpdate() => cross.Object.Active = panel.closeButton!.Object.Active;
}
