using System.Collections;

namespace Vessick.Presentation;

/// <summary>A hand points at one button; the player has to press it, and can press nothing else.</summary>
public abstract class PointerFlowItemData : DataAsset, IFlowItemData, ICheckedData
{
    /// <summary>The step is skipped.</summary>
    [Stored] private bool notYetImplemented;
    [Stored] private bool useBlocker = true;
    [Stored, ButtonId] private string targetButtonId = "";

    /// <summary>Tried in order before <see cref="TargetButtonId"/>. With several of them nothing is lifted above a blocker.</summary>
    [Stored, ButtonId] private string[] targetButtonIds = [];

    /// <summary>Other buttons that can be pressed meanwhile.</summary>
    [Stored, ButtonId] private string[] blockerExclusionButtonIds = [];

    /// <summary>The button may come with a screen that is just being opened: the step looks for it a little longer.</summary>
    [Stored] private bool validatePointerOnActivate = true;
    [Stored] private bool completeIfButtonNonInteractive;

    /// <summary>What the target lies in can be seen and used, too.</summary>
    [Stored] private bool excludeParentObjectInBlocker;
    [Stored] private int parentObjectLayerOffset;
    [Stored] private float pointerAlpha = 1;

    public bool NotYetImplemented => notYetImplemented;
    public bool UseBlocker => useBlocker;
    public string TargetButtonId => targetButtonId;
    public string[] TargetButtonIds => targetButtonIds;
    public string[] BlockerExclusionButtonIds => blockerExclusionButtonIds;
    public bool ValidatePointerOnActivate => validatePointerOnActivate;
    public bool CompleteIfButtonNonInteractive => completeIfButtonNonInteractive;
    public bool ExcludeParentObjectInBlocker => excludeParentObjectInBlocker;
    public int ParentObjectLayerOffset => parentObjectLayerOffset;
    public float PointerAlpha => pointerAlpha;

    /// <summary>Where the button is, and so what has to be covered.</summary>
    public abstract CanvasCamera Covers { get; }

    public virtual Template ButtonPointer => Template.Of(PointerObjects.Hand);

    public virtual IFlowItem GetItem() => new PointerFlowItem();

    public IEnumerable<string> FindFaults()
    {
        if (targetButtonId.Length == 0 && targetButtonIds.Length == 0)
            yield return $"a {GetType().Name} points at no button.";
        if (useBlocker && targetButtonIds.Length > 1)
            yield return $"a {GetType().Name} with several targetButtonIds lifts none of them: it needs \"useBlocker\": false.";
    }
}

[Record]
public class FullscreenUIPointerFlowItemData : PointerFlowItemData
{
    public override CanvasCamera Covers => CanvasCamera.Fullscreen;
}

[Record]
public class StandardUIPointerFlowItemData : PointerFlowItemData
{
    public override CanvasCamera Covers => CanvasCamera.Standard;

    public override IFlowItem GetItem() => new StandardUIPointerFlowItem();
}

[Record]
public class WorldSpacePointerFlowItemData : PointerFlowItemData
{
    public override CanvasCamera Covers => CanvasCamera.WorldSpace;

    public override Template ButtonPointer => Template.Of(PointerObjects.HandInTheDark);
}

/// <summary>
/// Follows its button: one that is made anew gets the hand again, and while it cannot be pressed nothing else is blocked. A step whose
/// button does not come back is given up.
/// </summary>
public class PointerFlowItem : GameFlowItem<PointerFlowItemData>, IConsumesBackActionInput
{
    /// <summary>In seconds.</summary>
    private const float PatienceWithMissing = 2;

    /// <summary>A room needs some seconds until it can be collected from.</summary>
    private const float PatienceWithIdle = 15;

    private readonly PointerController _pointerController = new();
    private Routine? _watch;
    private BaseButton? _target;
    private bool _isReady;

    public override bool ShouldActivate() => !Data.NotYetImplemented;

    public override void Activate() => _watch = Routine.StartKept(Watch());

    /// <summary>Presses the button for the player. No panel hears of it.</summary>
    public void ConsumeBackActionInput()
    {
        if (_isReady)
            _target!.InvokeOnClickedActions();
    }

    protected override void Undo()
    {
        _watch?.Stop();
        Aim(null);
    }

    /// <summary>Covers everything but what was lifted, or nothing any more.</summary>
    protected virtual void Block(bool block)
    {
        if (Data.UseBlocker && BlockerCanvasGroup.Exists)
            BlockerCanvasGroup.Instance.Cover(block ? Data.Covers : CanvasCamera.None);
    }

    private IEnumerator Watch()
    {
        for (var waited = 0f; ; waited += GameTime.UnscaledDelta)
        {
            var target = PointerTargets.Find(Data.TargetButtonIds, Data.TargetButtonId);
            var isBehindPanel = target is not null && PointerTargets.IsBehindPanel(target);
            Aim(isBehindPanel ? null : target);
            if (_target is { Interactable: false } && Data.CompleteIfButtonNonInteractive)
            {
                Complete();
                yield break;
            }
            SetReady(_target is not null && PointerTargets.CanBePressed(_target));
            // Whatever the player reads there comes first, however long it takes.
            if (_isReady || isBehindPanel)
                waited = 0;
            else if (waited >= (_target is not null ? PatienceWithIdle : Data.ValidatePointerOnActivate ? PatienceWithMissing : 0))
                break;
            yield return Wait.Frame;
        }
        GiveUp($"nobody can press {(Data.TargetButtonIds is [var first, ..] ? first : Data.TargetButtonId)}.");
    }

    private void Aim(BaseButton? target)
    {
        if (_target == target)
            return;
        SetReady(false);
        if (_target is not null)
            _target.onClickActions -= Complete;
        _target = target;
        if (_target is null)
        {
            _pointerController.HidePointer();
            return;
        }
        _target.onClickActions += Complete;
        _pointerController.ShowPointer(_target.Object, Data.ButtonPointer, Data.PointerAlpha);
    }

    private void SetReady(bool ready)
    {
        if (_isReady == ready)
            return;
        _isReady = ready;
        if (!ready)
            _pointerController.CleanupBlockerExcluders();
        else if (Data.TargetButtonIds.Length < 2)
            _pointerController.ApplyBlockerExcluders(_target!.Object, [.. FindOthers()]);
        Block(ready);
    }

    private IEnumerable<BlockerExcludeObject> FindOthers()
    {
        if (Data.ExcludeParentObjectInBlocker && _target!.Object.Parent is { } parent)
            yield return new BlockerExcludeObject(parent, Data.ParentObjectLayerOffset);
        foreach (var id in Data.BlockerExclusionButtonIds)
            if (PointerTargets.Find([], id) is { } button)
                yield return new BlockerExcludeObject(button.Object, 0);
    }
}

/// <summary>The list of cards stays where it is while a hand points at one of them.</summary>
public class StandardUIPointerFlowItem : PointerFlowItem
{
    protected override void Block(bool block)
    {
        base.Block(block);
        if (Data.UseBlocker && PanelManager.Instance?.TryGetPanel<FighterSelectionPanel>() is { } selection)
            selection.LockCardScrollView = block && selection.Object.ActiveInHierarchy;
    }
}

internal static class PointerTargets
{
    /// <summary>The first of the buttons that exists; nobody is told when none does, they may still come.</summary>
    public static BaseButton? Find(string[] candidates, string otherwise)
    {
        if (!ButtonIdManager.Exists)
            return null;
        foreach (var id in candidates)
            if (Get(id) is { } button)
                return button;
        return Get(otherwise);

        static BaseButton? Get(string id) => ButtonIdManager.Instance.RegisteredButtons.GetValueOrDefault(id)?.GetButton();
    }

    public static bool CanBePressed(BaseButton button)
    {
        if (!button.Object.ActiveInHierarchy || !button.Interactable)
            return false;
        var (alpha, interactable, takesTouches) = CanvasGroup.At(button.Object);
        return alpha > 0 && interactable && takesTouches;
    }

    /// <summary>Whether a panel lies over the button: one that leaves the bars around the world in sight covers only the world.</summary>
    public static bool IsBehindPanel(BaseButton button)
    {
        if (PanelManager.Instance?.activePanels.FindLast(static panel => panel.ShowType != PanelShowType.AlwaysShow) is not Component top)
            return false;
        for (var above = button.Object; above is not null; above = above.Parent)
            if (above == top.Object)
                return false;
        return Canvas.RootOf(button.Object) != Canvas.RootOf(top.Object);
    }
}
