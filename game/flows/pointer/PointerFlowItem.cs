using System.Collections;

namespace Vessick.Presentation;

/// <summary>
/// Waits for the press of one button, and follows that button: one that is made anew gets the hand again, and while it cannot be pressed
/// nothing else is blocked. A step whose button does not come back is given up.
/// </summary>
public abstract class PointerFlowItem<TData> : GameFlowItem<TData>, IConsumesBackActionInput, IWaitsForPanel where TData : PointerFlowItemData
{
    /// <summary>In seconds.</summary>
    private const float PatienceWithMissing = 2;

    /// <summary>A room needs some seconds until it can be collected from.</summary>
    private const float PatienceWithIdle = 5;

    /// <summary>How long a panel may take to bring the button.</summary>
    private const float SecondsToCome = 1;

    private readonly PointerController _pointerController = new();
    private Routine? _watch;
    private BaseButton? targetButton;
    private bool _isReady;
    private bool _isBlocking;

    /// <summary>A panel lies over the button: it comes first, however long the player reads there.</summary>
    public bool IsWaitingForPanel { get; private set; }

    public override bool ShouldActivate() => !Data.NotYetImplemented;

    public override void Activate() => _watch = Routine.StartKept(Watch());

    public void ConsumeBackActionInput()
    {
        if (_isReady && !targetButton!.costs)
            CompleteAndPressButton();
    }

    protected override void Undo()
    {
        _watch?.Stop();
        HidePointerItems();
        SetBlocking(false);
        _pointerController.Cleanup();
    }

    /// <summary>Whether the button may come with a panel that is just opening: a double click must not close that, or open something else.</summary>
    protected virtual bool GuardsOpening => true;

    /// <summary>Covers everything but what was lifted.</summary>
    protected abstract void ShowBlocker();

    protected abstract void HideBlocker();

    protected virtual void InitialisePointer(BaseButton target)
    {
        targetButton = target;
        var others = GetBlockerExcluders(Data.BlockerExclusionButtonIds).Select(static other => new BlockerExcludeObject(other, 0));
        if (Data.ExcludeParentObjectInBlocker && target.Object.Parent is { } parent)
            others = others.Prepend(new BlockerExcludeObject(parent, Data.ParentObjectLayerOffset));
        _pointerController.Initialise(target.Object, Data.ButtonPointer, [.. others]);
    }

    /// <summary>Moves the hand when another button has taken the place of its own, or none.</summary>
    protected virtual void ValidatePointer()
    {
        var target = PointerTargets.GetBaseButton(PointerTargets.GetTargetButtonId(Data.TargetButtonIds, Data.TargetButtonId));
        IsWaitingForPanel = target is not null && PointerTargets.IsBehindPanel(target);
        if (IsWaitingForPanel)
            target = null;
        if (target == targetButton)
            return;
        HidePointerItems();
        if (target is null)
            return;
        InitialisePointer(target);
        ShowPointer();
    }

    protected virtual void ShowPointer()
    {
        targetButton!.onClickActions += Complete;
        _pointerController.SetAlpha(Data.PointerAlpha);
        _pointerController.ShowPointer();
    }

    protected virtual void HidePointer()
    {
        if (targetButton is not null)
            targetButton.onClickActions -= Complete;
        targetButton = null;
        _pointerController.HidePointer();
    }

    protected virtual void ApplyBlockerExcluders() => _pointerController.ApplyBlockerExcluders();

    protected virtual void RemoveBlockerExcluders() => _pointerController.CleanupBlockerExcluders();

    protected virtual IEnumerable<SceneObject> GetBlockerExcluders(string[] buttonIds) =>
        buttonIds.Select(static id => PointerTargets.GetBaseButton(id)?.Object).OfType<SceneObject>();

    private bool HasMultipleTargetButtonIdentifiers => Data.TargetButtonIds.Length > 1;

    /// <summary>The step is the last of those who listen to the button.</summary>
    private void CompleteAndPressButton() => targetButton!.InvokeOnClickedActions();

    private void HidePointerItems()
    {
        SetReady(false);
        HidePointer();
    }

    private IEnumerator Watch()
    {
        var comesUntil = GameTime.RealSeconds + (GuardsOpening ? SecondsToCome : 0);
        for (var waited = 0f; ; waited += GameTime.UnscaledDelta)
        {
            ValidatePointer();
            if (targetButton is { Interactable: false } && Data.CompleteIfButtonNonInteractive)
            {
                Complete();
                yield break;
            }
            SetReady(targetButton is not null && PointerTargets.CanBePressed(targetButton));
            SetBlocking(_isReady || (!IsWaitingForPanel && GameTime.RealSeconds < comesUntil));
            if (_isReady || IsWaitingForPanel)
                waited = 0;
            else if (waited >= (targetButton is not null ? PatienceWithIdle : Data.ValidatePointerOnActivate ? PatienceWithMissing : 0))
                break;
            yield return Wait.Frame;
        }
        if (Data.ButtonMayGo && targetButton is not { Object.ActiveInHierarchy: true })
            Complete();
        else
            GiveUp($"nobody can press {(Data.TargetButtonIds is [var first, ..] ? first : Data.TargetButtonId)}.");
    }

    private void SetReady(bool ready)
    {
        if (_isReady == ready)
            return;
        _isReady = ready;
        if (BlockerCanvasGroup.Instance is { } blockers)
        {
            if (ready)
                blockers.Missed += _pointerController.PointOut;
            else
                blockers.Missed -= _pointerController.PointOut;
        }
        if (!ready)
            RemoveBlockerExcluders();
        else if (!HasMultipleTargetButtonIdentifiers)
            ApplyBlockerExcluders();
    }

    private void SetBlocking(bool block)
    {
        if (_isBlocking == block || !Data.UseBlocker || !BlockerCanvasGroup.Exists)
            return;
        _isBlocking = block;
        if (block)
            ShowBlocker();
        else
            HideBlocker();
    }
}

public class FullscreenUIPointerFlowItem : PointerFlowItem<FullscreenUIPointerFlowItemData>
{
    protected override void ShowBlocker() => BlockerCanvasGroup.Instance.Darken(CanvasCamera.Fullscreen);

    protected override void HideBlocker() => BlockerCanvasGroup.Instance.SetScreenSpaceCanvasCamera(CanvasCamera.None);
}

/// <summary>The list of fighters to choose from stays where it is while a hand points at one of them.</summary>
public class StandardUIPointerFlowItem : PointerFlowItem<StandardUIPointerFlowItemData>
{
    protected override void ShowBlocker()
    {
        BlockerCanvasGroup.Instance.Darken(CanvasCamera.Standard);
        LockFighters(true);
    }

    protected override void HideBlocker()
    {
        LockFighters(false);
        BlockerCanvasGroup.Instance.SetScreenSpaceCanvasCamera(CanvasCamera.None);
    }

    private static void LockFighters(bool locked)
    {
        if (PanelManager.Instance?.TryGetPanel<FighterSelectionPanel>() is { } selection)
            selection.LockCardScrollView = locked && selection.Object.ActiveInHierarchy;
    }
}

public class WorldSpacePointerFlowItem : PointerFlowItem<WorldSpacePointerFlowItemData>
{
    protected override bool GuardsOpening => false;

    protected override void ShowBlocker() => BlockerCanvasGroup.Instance.SetWorldSpaceCanvasCamera(CanvasCamera.WorldSpace);

    protected override void HideBlocker() => BlockerCanvasGroup.Instance.SetWorldSpaceCanvasCamera(CanvasCamera.None);
}
