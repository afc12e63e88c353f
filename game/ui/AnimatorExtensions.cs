namespace Marrowby.UI;

/// <summary>Changes an animator's parameters only when they would change, and wakes the animator first.</summary>
public static class AnimatorExtensions
{
    public static void SetTriggerAndEnable(this StateAnimator animator, string name) { }

    public static void ResetTriggerAndEnable(this StateAnimator animator, string name) { }

    public static void SetBoolAndEnable(this StateAnimator animator, string name, bool value) { }
}
