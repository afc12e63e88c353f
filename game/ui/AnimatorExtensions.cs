/*
 * Sends triggers and bools through one private setter, so that a trigger is written as a bool that
 * is true when set and false when reset.
 */
namespace Marrowby.UI;

/// <summary>Changes an animator's parameters only when they would change, and wakes the animator first.</summary>
public static class AnimatorExtensions
{
    public static void SetTriggerAndEnable(this StateAnimator animator, string name) => Set(animator, name, true);

    public static void ResetTriggerAndEnable(this StateAnimator animator, string name) => Set(animator, name, false);

    public static void SetBoolAndEnable(this StateAnimator animator, string name, bool value) => Set(animator, name, value);

    private static void Set(StateAnimator animator, string name, bool value)
    {
        // A call on an inactive object is dropped, not kept for later.
        if (!animator.Object.Active || !animator.Has(name) || animator.GetBool(name) == value)
            return;
        animator.IsEnabled = true;
        animator.SetBool(name, value);
    }
}
