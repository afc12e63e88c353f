using System.Numerics;

namespace Vessick.Presentation;

/// <summary>
/// The tower around the rooms, as high as the episode has rooms: two columns, of which the right one stands half a storey higher, with the
/// lift between them. What is above the last room is put on top of it.
/// </summary>
public class TowerFrame : Component
{
    public const float HalfStorey = 210;

    /// <summary>How far the tower goes on below the first room: the bars at the bottom of the screen cover it, once the player has them.</summary>
    private const float Cellar = 630;

    /// <summary>Holds what is made for the episode.</summary>
    [Stored] public SceneObject walls = null!;

    /// <summary>The top stands on the column without the last room, and is mirrored when that is the left one.</summary>
    [Stored] public SceneObject top = null!;

    /// <summary>Others that stand up there, in the world.</summary>
    [Stored] public SceneObject[] onTop = [];

    /// <summary>What the camera may show: an unseen picture as large as that.</summary>
    [Stored] public SceneObject view = null!;
    [Stored] public float viewBottom;
    [Stored] public float viewAboveTop;
    [Stored] public Lift? lift;

    /// <summary>Begins a little below the lower column's end: further down nobody would see it.</summary>
    [Stored] public TowerSky? sky;

    public float Height { get; private set; }

    public void Fit(int rooms)
    {
        Height = HalfStorey * (rooms + 1);
        var side = new Vector2(rooms % 2 == 1 ? 1 : -1, 1);
        (top.LocalPosition, top.LocalScale) = (new Vector2(0, Height), side);
        foreach (var thing in onTop)
            (thing.Position, thing.LocalScale) = (top.Position, side);
        var viewTop = Height + viewAboveTop;
        view.LocalPosition = new Vector2(0, (viewTop + viewBottom) / 2);
        view.LocalScale = new Vector2(1080, viewTop - viewBottom) / 12;
        sky?.Put(new Vector2(0, Height - 2.5f * HalfStorey) / WorldSprite.PixelsPerUnit);
        if (lift is not null)
            lift.Floors = rooms + 1;

        for (var i = walls.Children.Count - 1; i >= 0; i--)
            walls.Children[i].DestroyNow();
        var wallTop = Height - HalfStorey;
        TowerPieces.Wall(walls, -1, -Cellar, wallTop);
        TowerPieces.Wall(walls, 1, -Cellar, wallTop);
        TowerPieces.Room(walls, -1, -Cellar + HalfStorey, "moth_stables");
        TowerPieces.Room(walls, -1, -Cellar - HalfStorey, "echo_library");
        TowerPieces.Room(walls, 1, -HalfStorey, "clock_repair");
        TowerPieces.Room(walls, 1, -Cellar, "storm_pantry");
        TowerPieces.Shaft(walls, -Cellar, wallTop);
    }
}
