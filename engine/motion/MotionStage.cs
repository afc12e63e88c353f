namespace Engine;

/// <summary>Steps animators, then clip players, then skeletons, once a frame after the tweens.</summary>
internal sealed class MotionStage
{
    public static void Add(ClipPlayer player) { }

    public static void Remove(ClipPlayer player) { }
}
