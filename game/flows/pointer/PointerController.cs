namespace Vessick.Presentation;

/// <summary>Something beside the target that stays usable above the blocker.</summary>
public readonly record struct BlockerExcludeObject(SceneObject Object, int LayeringOffset);

/// <summary>Points a hand at a button and lifts that button, with what belongs to it, above the blocker.</summary>
public class PointerController
{
    private readonly List<BlockerExcluder> blockerExcluders = [];
    private ButtonPointer? buttonPointer;

    public void ShowPointer(SceneObject? target, Template hand, float alpha)
    {
        HidePointer();
        buttonPointer = ButtonPointer.CreateButtonPointer(target, hand);
        if (buttonPointer is not null)
            buttonPointer.group.Alpha = alpha;
    }

    public void HidePointer()
    {
        if (buttonPointer.IsAlive())
            buttonPointer.Object.Destroy();
        buttonPointer = null;
    }

    public void ApplyBlockerExcluders(SceneObject target, params ReadOnlySpan<BlockerExcludeObject> others)
    {
        blockerExcluders.Add(BlockerExcluder.Lift(target));
        foreach (var other in others)
            blockerExcluders.Add(BlockerExcluder.Lift(other.Object, other.LayeringOffset));
    }

    /// <summary>In reverse: one object may have been lifted twice.</summary>
    public void CleanupBlockerExcluders()
    {
        for (var i = blockerExcluders.Count - 1; i >= 0; i--)
            if (blockerExcluders[i].IsAlive())
                blockerExcluders[i].DestroyNow();
        blockerExcluders.Clear();
    }

    public void Cleanup()
    {
        CleanupBlockerExcluders();
        HidePointer();
    }
}
