namespace Vessick.Presentation;

/// <summary>Something beside the target that stays usable above the blocker.</summary>
public readonly struct BlockerExcludeObject(SceneObject lifted, int layeringOffset)
{
    public const int MinOffset = -499;
    public const int MaxOffset = 500;

    public SceneObject Object { get; } = lifted;
    public int LayeringOffset { get; } = Clamp(layeringOffset, "offset");

    internal static int Clamp(int offset, string parameter)
    {
        var allowed = Math.Clamp(offset, MinOffset, MaxOffset);
        if (allowed != offset)
            Log.Warning($"Clamp between BlockerExcludeObject MinOffset {MinOffset} and MaxOffset {MaxOffset} "
                + $"was applied to {parameter} parameter value of {offset} which is now equal to {allowed}.");
        return allowed;
    }
}

/// <summary>Points a hand at a button and lifts that button, with what belongs to it, above the blocker.</summary>
public class PointerController
{
    private readonly List<BlockerExcluder> blockerExcluders = [];
    private BlockerExcludeObject[] blockerExcludes = [];
    private SceneObject? pointerTarget;
    private ButtonPointer? buttonPointer;
    private Template? pointerToLoad;
    private float pointerAlpha;

    /// <summary>Shows nothing yet.</summary>
    public void Initialise(SceneObject? target, Template hand, BlockerExcludeObject[]? excludes = null)
    {
        pointerTarget = target;
        pointerToLoad = hand;
        blockerExcludes = excludes ?? [];
    }

    public void SetAlpha(float alpha) => pointerAlpha = alpha;

    /// <summary>In place of the hand that was shown before, if any.</summary>
    public void ShowPointer()
    {
        RemoveButtonPointer();
        AddPointer();
    }

    public void HidePointer() => RemoveButtonPointer();

    public void ApplyBlockerExcluders()
    {
        if (pointerTarget is null)
            Log.Warning("Unable to AddBlockerExcluder as pointerTarget is null");
        else
            AddBlockerExcluder(pointerTarget, 0);
        foreach (var exclude in blockerExcludes)
            AddBlockerExcluder(exclude.Object, exclude.LayeringOffset);
    }

    public void AddBlockerExcluder(SceneObject lifted, int offset) => blockerExcluders.Add(BlockerExcluder.Lift(lifted, offset));

    public void RemoveBlockerExcluder(BlockerExcluder excluder)
    {
        blockerExcluders.Remove(excluder);
        if (excluder.IsAlive())
            excluder.DestroyNow();
    }

    /// <summary>In reverse: one object may have been lifted twice.</summary>
    public void CleanupBlockerExcluders()
    {
        while (blockerExcluders is [.., var last])
            RemoveBlockerExcluder(last);
    }

    public void Cleanup()
    {
        CleanupBlockerExcluders();
        RemoveButtonPointer();
        pointerTarget = null;
        blockerExcludes = [];
    }

    private void AddPointer()
    {
        buttonPointer = ButtonPointer.CreateButtonPointer(pointerTarget, pointerToLoad!);
        if (buttonPointer is not null)
            buttonPointer.group.Alpha = pointerAlpha;
    }

    private void RemoveButtonPointer()
    {
        if (buttonPointer.IsAlive())
            buttonPointer.Object.Destroy();
        buttonPointer = null;
    }
}
