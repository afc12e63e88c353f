namespace Vessick.Presentation;

/// <summary>What all steps with a hand say: at which button it points, and how it looks.</summary>
public abstract class HandFlowItemData : DataAsset, IFlowItemData, ICheckedData
{
    [Stored, ButtonId] private string targetButtonId = "";

    /// <summary>Tried in order before <see cref="TargetButtonId"/>. With several of them nothing is lifted above a blocker.</summary>
    [Stored, ButtonId] private string[] targetButtonIds = [];
    [Stored] private float pointerAlpha = 1;

    public string TargetButtonId => targetButtonId;
    public string[] TargetButtonIds => targetButtonIds;
    public float PointerAlpha => pointerAlpha;
    public virtual Template ButtonPointer => CommonUI.Instance.ButtonPointerPrefab;

    public abstract IFlowItem GetItem();

    public virtual IEnumerable<string> FindFaults() =>
        targetButtonId.Length == 0 && targetButtonIds.Length == 0 ? [$"a {GetType().Name} points at no button."] : [];
}

/// <summary>A hand points at one button; the player has to press it, and can press nothing else.</summary>
public abstract class PointerFlowItemData : HandFlowItemData
{
    /// <summary>The step is skipped.</summary>
    [Stored] private bool notYetImplemented;
    [Stored] private bool useBlocker = true;

    /// <summary>Other buttons that can be pressed meanwhile.</summary>
    [Stored, ButtonId] private string[] blockerExclusionButtonIds = [];

    /// <summary>The button may come with a screen that is just being opened: the step looks for it a little longer.</summary>
    [Stored] private bool validatePointerOnActivate = true;
    [Stored] private bool completeIfButtonNonInteractive;

    /// <summary>The button is there only while something lasts, such as the connection: when it has gone, the step is over.</summary>
    [Stored] private bool buttonMayGo;

    /// <summary>What the target lies in can be seen and used, too.</summary>
    [Stored] private bool excludeParentObjectInBlocker;
    [Stored] private int parentObjectLayerOffset;

    public bool NotYetImplemented => notYetImplemented;
    public bool UseBlocker => useBlocker;
    public string[] BlockerExclusionButtonIds => blockerExclusionButtonIds;
    public bool ValidatePointerOnActivate => validatePointerOnActivate;
    public bool CompleteIfButtonNonInteractive => completeIfButtonNonInteractive;
    public bool ButtonMayGo => buttonMayGo;
    public bool ExcludeParentObjectInBlocker => excludeParentObjectInBlocker;
    public int ParentObjectLayerOffset => parentObjectLayerOffset;

    public override IEnumerable<string> FindFaults() => useBlocker && TargetButtonIds.Length > 1
        ? [$"a {GetType().Name} with several targetButtonIds lifts none of them: it needs \"useBlocker\": false."]
        : base.FindFaults();
}

/// <summary>For a button on a dialog.</summary>
[Record]
public class FullscreenUIPointerFlowItemData : PointerFlowItemData
{
    public override IFlowItem GetItem() => new FullscreenUIPointerFlowItem();
}

/// <summary>For a button in the bars, or on a screen between them.</summary>
[Record]
public class StandardUIPointerFlowItemData : PointerFlowItemData
{
    public override IFlowItem GetItem() => new StandardUIPointerFlowItem();
}

/// <summary>For a button in the tower.</summary>
[Record]
public class WorldSpacePointerFlowItemData : PointerFlowItemData
{
    public override Template ButtonPointer => UseBlocker ? CommonUI.Instance.ButtonPointerWorldSpacePrefab : base.ButtonPointer;

    public override IFlowItem GetItem() => new WorldSpacePointerFlowItem();
}

/// <summary>A hand shows a button until it is pressed, and the flow goes on at once.</summary>
public abstract class ShowPointerFlowItemData : HandFlowItemData;

[Record]
public class StandardUIShowPointerFlowItemData : ShowPointerFlowItemData
{
    public override IFlowItem GetItem() => new StandardUIShowPointerFlowItem();
}

[Record]
public class WorldSpaceShowPointerFlowItemData : ShowPointerFlowItemData
{
    public override IFlowItem GetItem() => new WorldSpaceShowPointerFlowItem();
}
