namespace Marrowby.UI;

/// <summary>
/// What stands beside an upright picture in a wide window: more of the same place. "backgrounds/battle_hall_side" is drawn for the right of
/// "backgrounds/battle_hall"; the left has its mirror image, and beyond each stands the other one.
/// </summary>
public static class WideScenery
{
    /// <summary>Counted in pictures, from the one in the middle.</summary>
    public static readonly int[] Places = [-2, -1, 1, 2];

    /// <summary>From one to the next: they overlap a little, or a seam would show between them.</summary>
    public static float Step => Canvas.DesignSize.X - 4;

    public static bool IsMirrored(int place) => place is -1 or 2;

    public static Sprite? Beside(this Sprite? picture) => picture is null ? null : Engine.Assets.Picture(picture.Name + "_side");
}
