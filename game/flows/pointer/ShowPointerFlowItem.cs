namespace Vessick.Presentation;

/// <summary>A hand shows a button until it is pressed, and the flow goes on at once.</summary>
public abstract class ShowPointerFlowItemData : FlowItemData<ShowPointerFlowItem>
{
    [Stored, ButtonId] private string targetButtonId = "";

    /// <summary>Tried in order before <see cref="TargetButtonId"/>.</summary>
    [Stored, ButtonId] private string[] targetButtonIds = [];
    [Stored] private float pointerAlpha = 1;

    public string TargetButtonId => targetButtonId;
    public string[] TargetButtonIds => targetButtonIds;
    public float PointerAlpha => pointerAlpha;
}

[Record]
public class StandardUIShowPointerFlowItemData : ShowPointerFlowItemData;

[Record]
public class WorldSpaceShowPointerFlowItemData : ShowPointerFlowItemData;

public class ShowPointerFlowItem : InstantFlowItem<ShowPointerFlowItemData>
{
    protected override void Act()
    {
        var target = PointerTargets.Find(Data.TargetButtonIds, Data.TargetButtonId);
        var pointer = new PointerController();
        pointer.ShowPointer(target?.Object, Template.Of(PointerObjects.Hand), Data.PointerAlpha);
        if (target is not null)
            target.onClickActions += Leave;

        void Leave()
        {
            target.onClickActions -= Leave;
            pointer.HidePointer();
        }
    }
}
