namespace Vessick.Presentation;

/// <summary>Leaves a hand on a button; it outlives the flow and goes with the next press.</summary>
public abstract class ShowPointerFlowItem<TData> : InstantFlowItem<TData> where TData : ShowPointerFlowItemData
{
    private readonly PointerController _pointerController = new();
    private BaseButton? targetButton;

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
            targetButton.onClickActions += CleanupPointerController;
        _pointerController.SetAlpha(Data.PointerAlpha);
        _pointerController.ShowPointer();
    }

    protected virtual void CleanupPointerController()
    {
        targetButton!.onClickActions -= CleanupPointerController;
        _pointerController.Cleanup();
    }
}

public class StandardUIShowPointerFlowItem : ShowPointerFlowItem<StandardUIShowPointerFlowItemData>;

public class WorldSpaceShowPointerFlowItem : ShowPointerFlowItem<WorldSpaceShowPointerFlowItemData>;
