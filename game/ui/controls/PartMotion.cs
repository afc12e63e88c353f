using System.Numerics;

namespace Marrowby.UI;

public static class PartMotion
{
    /// <summary>Grows for a moment: something has arrived.</summary>
    public static void Pop(this SceneObject thing)
    {
        Tweens.Kill(thing);
        thing.LocalScale = new Vector2(1.25f);
        thing.ScaleTo(1, 0.18f).Eased(Ease.OutQuad).Unscaled();
    }
}
