/*
 * Sets one button's Interactable afresh from PanelManager.HasActivePanels whenever a panel is
 * shown or hidden, between Initialise and Deinitialise.
 */
namespace Vessick.Presentation;

/// <summary>Switches a button off while any panel is up.</summary>
public class PanelOpenButtonInteractivityDisabler : RegisteredHolmBehaviour
{
    [Stored] public BaseButton? button;

    protected override void Initialise()
    {
        base.Initialise();
        PanelManager.onPanelShown += OnPanelEvent;
        PanelManager.onPanelHidden += OnPanelEvent;
    }

    protected override void Deinitialise()
    {
        PanelManager.onPanelShown -= OnPanelEvent;
        PanelManager.onPanelHidden -= OnPanelEvent;
        base.Deinitialise();
    }

    private void OnPanelEvent(IPanel panel)
    {
        // An AlwaysShow panel leaves the button as it was. Any other event recomputes it, so
        // hiding one of two open panels keeps the button off.
        if (panel.ShowType != PanelShowType.AlwaysShow && button is not null)
            button.Interactable = !PanelManager.HasActivePanels;
    }
}
