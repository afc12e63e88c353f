namespace Marrowby.UI;

/// <summary>The movements that UI clips are made of, beside those that every clip knows.</summary>
public static class UiClips
{
    /// <summary>Up and down from where the box is anchored.</summary>
    public static MotionClip Rise(this MotionClip clip, string path, Ease ease, params (float Time, float Height)[] keys) =>
        clip.Move<Box>(path, static (box, height) => box.AnchoredPosition = box.AnchoredPosition with { Y = height }, ease, keys);

    public static MotionClip Widen(this MotionClip clip, string path, Ease ease, params (float Time, float Scale)[] keys) =>
        clip.Move<SceneObject>(path, static (thing, scale) => thing.LocalScale = thing.LocalScale with { X = scale }, ease, keys);

    public static MotionClip Stretch(this MotionClip clip, string path, Ease ease, params (float Time, float Scale)[] keys) =>
        clip.Move<SceneObject>(path, static (thing, scale) => thing.LocalScale = thing.LocalScale with { Y = scale }, ease, keys);

    public static MotionClip Turn(this MotionClip clip, string path, Ease ease, params (float Time, float Degrees)[] keys) =>
        clip.Move<SceneObject>(path, static (thing, degrees) => thing.LocalRotation = degrees, ease, keys);
}
