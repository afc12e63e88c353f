/*
 * Keeps one hand and a list of excluders for the target button of whoever owns the controller.
 * Initialise only stores what to show; ShowPointer makes the hand from it, and
 * ApplyBlockerExcluders lifts the target, the extra objects and, for a target on a LessonPage,
 * that page with its other buttons dimmed. Initialise and SetAlpha have to come before
 * ShowPointer, which reads their values once, when it makes the hand. CleanupBlockerExcluders
 * undoes the lifting and dimming but leaves the hand; Cleanup removes both.
 */
namespace Vessick.Presentation;

/// <summary>Something beside the target that stays usable above the blocker.</summary>
public readonly struct BlockerExcludeObject(SceneObject lifted, int layeringOffset)
{
    public const int MinOffset = -499;
    public const int MaxOffset = 500;

    public SceneObject Object { get; } = lifted;
    public int LayeringOffset { get; } = Clamp(layeringOffset, "offset");

    /// <summary>
    /// An offset out of range is moved to the nearer limit and logged, not rejected: 600 becomes
    /// 500, and -600 becomes -499.
    /// </summary>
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
    /// <summary>Below what can be pressed.</summary>
    internal const int PageOffset = -100;

    private const float DarkButtonAlpha = 0.35f;

    private readonly List<BlockerExcluder> blockerExcluders = [];
    /// <summary>
    /// The alpha that each group had before it was dimmed, for cleanup to put back.
    /// </summary>
    private readonly List<(CanvasGroup Group, float Alpha)> _darkButtons = [];
    private BlockerExcludeObject[] blockerExcludes = [];
    private SceneObject? pointerTarget;
    private ButtonPointer? buttonPointer;
    private Template? pointerToLoad;
    /// <summary>
    /// Zero until SetAlpha is called, and a hand made before that cannot be seen.
    /// </summary>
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
        {
            Log.Warning("Unable to AddBlockerExcluder as pointerTarget is null");
        }
        else
        {
            if (pointerTarget.FindAbove<LessonPage>() is { } page)
                Light(page.Object, pointerTarget);
            // At 0 the target lies above its page, which Light has just lifted to -100.
            AddBlockerExcluder(pointerTarget, 0);
        }
        foreach (var exclude in blockerExcludes)
            AddBlockerExcluder(exclude.Object, exclude.LayeringOffset);
    }

    public void AddBlockerExcluder(SceneObject lifted, int offset) => blockerExcluders.Add(BlockerExcluder.Lift(lifted, offset));

    public void RemoveBlockerExcluder(BlockerExcluder excluder)
    {
        // Taken off the list even when it is already destroyed; the loop in
        // CleanupBlockerExcluders ends only because each call shortens the list.
        blockerExcluders.Remove(excluder);
        if (excluder.IsAlive())
            excluder.DestroyNow();
    }

    /// <summary>In reverse: one object may have been lifted twice.</summary>
    public void CleanupBlockerExcluders()
    {
        // A button may have been destroyed while it was dimmed, and its group with it.
        foreach (var (group, alpha) in _darkButtons)
            if (group.IsAlive())
                group.Alpha = alpha;
        _darkButtons.Clear();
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

    /// <summary>Shows the player where to press.</summary>
    public void PointOut()
    {
        AudioManager.PlayOneShot("UI_ButtonLocked");
        if (buttonPointer.IsAlive())
            buttonPointer.PointOut();
    }

    /// <summary>Its other buttons do not look as if they could be pressed.</summary>
    private void Light(SceneObject page, SceneObject target)
    {
        AddBlockerExcluder(page, PageOffset);
        foreach (var button in page.FindAllBelow<StyledButton>())
        {
            // The target, the extra objects and buttons that cannot be pressed anyway keep their
            // look.
            if (button.Object == target || !button.Interactable || Array.Exists(blockerExcludes, exclude => exclude.Object == button.Object))
                continue;
            var group = button.Object.GetOrAdd<CanvasGroup>();
            // Saved before dimming: a group at 0.8 is kept as 0.8 and goes down to 0.28. Clean up
            // before lifting again, or the dimmed value is saved as well.
            _darkButtons.Add((group, group.Alpha));
            group.Alpha *= DarkButtonAlpha;
        }
    }

    private void AddPointer()
    {
        // Null when there is no target or it has no ButtonAnchors; the controller then simply has
        // no hand.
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
