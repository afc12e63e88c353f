using System.Numerics;

namespace Marrowby.UI;

/// <summary>Shows in full, and alive, somebody of whom a screen knows only the portrait.</summary>
public static class PortraitFigures
{
    /// <summary>Answers whether there is such a figure; without one its parent is hidden.</summary>
    public static bool StandFor(this Skeleton figure, Sprite? portrait, Vector2 room, float largestScale)
    {
        figure.Data = portrait is null ? null : Engine.Assets.System.Find("figure:" + Path.GetFileName(portrait.Name)) as SkeletonData;
        figure.Object.Parent!.Active = figure.Data is not null;
        if (figure.Data is null)
            return false;
        figure.Set("idle", loop: true);
        figure.Advance(0);
        var size = figure.LocalBounds;
        figure.Object.LocalScale = new Vector2(MathF.Min(largestScale, MathF.Min(room.X / size.Width, room.Y / size.Height)));
        return true;
    }
}
