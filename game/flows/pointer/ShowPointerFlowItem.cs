/*
 * Finds the button, has a PointerController put a hand on it, and then waits for events instead of
 * holding up the flow. A press of the button or the hiding of its panel leads to
 * CleanupPointerController, which removes both handlers and the hand. Nothing is lifted or blocked
 * here.
 */
namespace Vessick.Presentation;

/// <summary>Leaves a hand on a button; it outlives the flow and goes with the next press, or with the panel that the button is on.</summary>
public abstract class ShowPointerFlowItem<TData> : InstantFlowItem<TData> where TData : ShowPointerFlowItemData
{
    private readonly PointerController _pointerController = new();
    private BaseButton? targetButton;

    protected override bool Shows => true;

    protected override void Act()
    {
        InitialisePointer();
        ShowPointer();
    }

    protected virtual void InitialisePointer()
    {
        targetButton = PointerTargets.GetBaseButton(PointerTargets.GetTargetButtonId(Data.TargetButtonIds, Data.TargetButtonId));
        _pointerController.Initialise(targetButton?.Object, Data.ButtonPointer);
    }

    protected virtual void ShowPointer()
    {
        if (targetButton is not null)
        {
            targetButton.onClickActions += CleanupPointerController;
            // This static event keeps the item reachable after the flow has moved on, until the
            // cleanup unsubscribes.
            PanelManager.onPanelHidden += OnPanelHidden;
        }
        _pointerController.SetAlpha(Data.PointerAlpha);
        _pointerController.ShowPointer();
    }

    protected virtual void CleanupPointerController()
    {
        // Never null here, as both handlers are added only when a button was found.
        targetButton!.onClickActions -= CleanupPointerController;
        PanelManager.onPanelHidden -= OnPanelHidden;
        _pointerController.Cleanup();
    }

    private void OnPanelHidden(IPanel panel)
    {
        // A destroyed button can no longer be pressed, so the next panel to hide, whichever it is,
        // ends the step.
        if (!targetButton.IsAlive() || targetButton.Object.FindAbove<IPanel>() == panel)
            CleanupPointerController();
    }
}

public class StandardUIShowPointerFlowItem : ShowPointerFlowItem<StandardUIShowPointerFlowItemData>;

public class WorldSpaceShowPointerFlowItem : ShowPointerFlowItem<WorldSpaceShowPointerFlowItemData>;
