/*
 * Shows, opens, hides or toggles a panel as a step of a flow. The data names the panel, and each
 * derived data class overrides GetItem to pick the item that acts on it. PanelFlowItem finds the
 * panel and hands it to the protected Activate, which the other items override. The plain item
 * ends when the panel calls back; the overrides end at once. The fullscreen step stands apart and
 * accepts only a FullscreenImagePanel.
 */
namespace Marrowby.UIFlow
{
    /// <summary>Shows a panel; the flow goes on when it has hidden, whatever hid it.</summary>
    [Record]
    public class PanelFlowItemData : FlowItemData<PanelFlowItem>
    {
        [Stored] private ClassReference<IPanel> panel;
        [Stored] private PanelBackButtonAction backButtonAction;

        public ClassReference<IPanel> Panel => panel;

        /// <summary>What the back button does while the panel is up.</summary>
        public PanelBackButtonAction BackButtonAction => backButtonAction;
    }

    /// <summary>Shows a panel and goes on at once.</summary>
    [Record]
    public class PanelOpenFlowItemData : PanelFlowItemData
    {
        /// <summary>
        /// Without this override the inherited GetItem would make a PanelFlowItem, and the flow
        /// would wait for the panel to hide.
        /// </summary>
        public override IFlowItem GetItem() => new PanelOpenFlowItem();
    }

    [Record]
    public class PanelHideFlowItemData : PanelFlowItemData
    {
        public override IFlowItem GetItem() => new PanelHideFlowItem();
    }

    public class PanelFlowItem : GameFlowItem<PanelFlowItemData>, IWaitsForPanel
    {
        /// <summary>
        /// Sealed, so derived items change only what happens to a panel that was found; a missing
        /// one completes the step and the flow moves on.
        /// </summary>
        public sealed override void Activate()
        {
            if (PanelManager.Instance.FindPanel(Data.Panel) is { } panel)
                Activate(panel);
            else
                Complete();
        }

        protected virtual void Activate(IPanel panel)
        {
            // Complete goes along as the callback. The overrides do not call this base method, so
            // only this item counts in the row and has the HUD make way.
            panel.Show(Complete, Data.BackButtonAction);
            ScreenTurns.Current.CountInRow();
            HudPanel.MakeWayFor(panel);
        }
    }

    public class PanelOpenFlowItem : PanelFlowItem
    {
        protected override void Activate(IPanel panel)
        {
            panel.Show(Data.BackButtonAction);
            Complete();
        }
    }

    public class PanelHideFlowItem : PanelFlowItem
    {
        protected override void Activate(IPanel panel)
        {
            // A panel that is not being presented is left alone, and the step still completes.
            if (panel.IsBeingPresented())
                panel.Hide();
            Complete();
        }
    }
}

namespace Vessick.Presentation
{
    /// <summary>Opens a panel, or closes it when it is open.</summary>
    [Record]
    public class PanelToggleFlowItemData : PanelFlowItemData
    {
        [Stored] private bool closeAllOtherFooterPanelsWhenOpened;

        public bool CloseAllOtherFooterPanelsWhenOpened => closeAllOtherFooterPanelsWhenOpened;

        public override IFlowItem GetItem() => new PanelToggleFlowItem();
    }

    public class PanelToggleFlowItem : PanelFlowItem
    {
        protected override void Activate(IPanel panel)
        {
            // Read once, so the check and Toggle act on the same state. An open panel is hidden
            // only if it is an IPressGate that takes presses; a closed one also opens without
            // that, unless the click is a double click.
            var isOpen = PanelManager.Instance.activePanels.Contains(panel);
            // The second click of a double click does not take back what the first one did.
            if (panel is IPressGate { TakesPresses: true } || (!isOpen && !Input.IsDoubleClick))
                Toggle(panel, isOpen);
            Complete();
        }

        /// <summary>
        /// Data has the base type here, so the footer flag is reached by a pattern; without the
        /// flag or a HUD panel, the panel is shown directly.
        /// </summary>
        private void Toggle(IPanel panel, bool isOpen)
        {
            if (isOpen)
                panel.Hide();
            else if (Data is PanelToggleFlowItemData { CloseAllOtherFooterPanelsWhenOpened: true } && PanelManager.Instance.TryGetPanel<HudPanel>() is { } hud)
                hud.TurnTo(panel, Data.BackButtonAction);
            else
                panel.Show(Data.BackButtonAction);
        }
    }

    /// <summary>Fills the screen with a picture and goes on when the player has seen enough of it.</summary>
    [Record]
    public class PanelOpenFullscreenTypeItemData : FlowItemData<PanelOpenFullscreenTypeItem>, ICheckedData
    {
        [Stored] private FullscreenImagePanel.ScreenType screenType;
        [Stored] private ClassReference<IPanel> panel;

        public FullscreenImagePanel.ScreenType ScreenType => screenType;
        public ClassReference<IPanel> Panel => panel;

        public IEnumerable<string> FindFaults() => typeof(FullscreenImagePanel).IsAssignableFrom(panel.Class) ? [] : [Refusal];

        /// <summary>
        /// Shared by FindFaults and the item, so the data check and the running step report the
        /// same text.
        /// </summary>
        internal string Refusal => $"{nameof(PanelOpenFullscreenTypeItem)} with type {panel.Class} is not supported!";
    }

    public class PanelOpenFullscreenTypeItem : GameFlowItem<PanelOpenFullscreenTypeItemData>, IWaitsForPanel
    {
        public override void Activate()
        {
            // The pattern fails for a missing panel as well as for one of another class, and both
            // give up.
            if (PanelManager.Instance.FindPanel(Data.Panel) is not FullscreenImagePanel panel)
            {
                GiveUp(Data.Refusal);
                return;
            }
            panel.SetScreenType(Data.ScreenType);
            panel.Show(Complete, PanelBackButtonAction.Close);
        }
    }
}
