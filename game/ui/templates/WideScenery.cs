namespace Marrowby.UI;

/// <summary>
/// What stands beside an upright picture in a wide window: more of the same place. "backgrounds/battle_hall_side" is drawn for the right of
/// "backgrounds/battle_hall"; the left has its mirror image, and beyond each stands the other one.
/// </summary>
public static class WideScenery
{
    /// <summary>Counted in pictures, from the one in the middle.</summary>
    public static readonly int[] Places = [-2, -1, 1, 2];

    private static readonly int[] Sides = [-1, 1];

    /// <summary>From one to the next: they overlap a little, or a seam would show between them.</summary>
    public static float Step => Canvas.DesignSize.X - 4;

    public static bool IsMirrored(int place) => place is -1 or 2;

    /// <summary>Masonry beside a picture that nothing is drawn beside.</summary>
    public static void AddWalls(this SceneObject screen)
    {
        foreach (var side in Sides)
            screen.AddPattern("masonry-tile").PlaceAt(0.5f, 0.5f, 1.5f * side * Canvas.DesignSize.X, 0, 2 * Canvas.DesignSize.X, 2 * Canvas.DesignSize.Y);
        screen.AddDusk();
    }

    /// <summary>The light is where the picture is: beside it, night falls the sooner the stronger it is.</summary>
    public static void AddDusk(this SceneObject screen, float strength = 1)
    {
        foreach (var side in Sides)
        {
            var dusk = screen.AddPicture("fade-up", Color.White.WithAlpha(strength));
            dusk.PlaceAt(0.5f, 0.5f, 1.5f * side * Canvas.DesignSize.X, 0, 2 * Canvas.DesignSize.Y, 2 * Canvas.DesignSize.X);
            (dusk.KeepAspect, dusk.Object.LocalRotation) = (false, 90 * side);
            // And it stays dark up to the edge of the widest window.
            screen.AddColor(Palette.Dim.WithAlpha(0.92f * strength)).PlaceAt(0.5f, 0.5f, 5 * side * Canvas.DesignSize.X, 0, 5 * Canvas.DesignSize.X, 2 * Canvas.DesignSize.Y);
        }
    }

    public static Sprite? Beside(this Sprite? picture) => picture is null ? null : Engine.Assets.Picture(picture.Name + "_side");
}
