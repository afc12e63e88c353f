using System.Numerics;

namespace Vessick.Presentation;

/// <summary>
/// What stands above the last rooms of an episode, drawn for a tower whose last room is on the left. It begins where the left column ends;
/// the right one ends half a storey lower.
/// </summary>
internal static class TowerTops
{
    private static readonly Color LightOff = Color.Parse("#4b4790");

    /// <summary>The great lamp above the first floors, which has gone out.</summary>
    [Template("tower/roof")]
    private static SceneObject Roof()
    {
        var top = Top("roof");
        TowerPieces.Put(top, "white", -540, -TowerFrame.HalfStorey, 1080, TowerFrame.HalfStorey).Color = Palette.Ink;
        TowerPieces.Wall(top, -1, -TowerFrame.HalfStorey, 0);
        TowerPieces.Wall(top, 1, -TowerFrame.HalfStorey, 0);
        Attic(top);
        TowerPieces.Shaft(top, -TowerFrame.HalfStorey, 0);
        TowerPieces.Put(top, "rooms/tower/roof", -540, -10, 1080, 620).Color = LightOff;
        return top;
    }

    /// <summary>Closes the lower column under a roof.</summary>
    private static void Attic(SceneObject top)
    {
        var wall = TowerPieces.Put(top, "masonry-tile", 64, -TowerFrame.HalfStorey + 5, 456, TowerFrame.HalfStorey - 15);
        wall.Tiled = true;
        wall.Color = new Color(0.79f, 0.79f, 0.89f);
    }

    private static SceneObject Top(string name)
    {
        var top = new SceneObject(name);
        top.Add<Box>().Size = Vector2.Zero;
        return top;
    }
}
