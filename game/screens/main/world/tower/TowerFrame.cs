using System.Numerics;

namespace Vessick.Presentation;

/// <summary>
/// The tower around the rooms, as high as the episode has rooms: two columns, of which the right one stands half a storey higher, with the
/// lift between them. What is above the last room is put on top of it.
/// </summary>
public class TowerFrame : Component
{
    public const float HalfStorey = 210;

    /// <summary>How far the screen may reach beyond the tower on each side: a whole number of skies.</summary>
    public const float Beside = 5 * 1080;

    /// <summary>Where the tower stands, below its first room. The bars at the bottom of the screen cover its foot, once the player has them.</summary>
    public const float Street = -380;

    /// <summary>Holds what is made for the episode.</summary>
    [Stored] public SceneObject walls = null!;

    /// <summary>The top stands on the column without the last room, and is mirrored when that is the left one.</summary>
    [Stored] public SceneObject top = null!;

    /// <summary>Others that stand up there, in the world.</summary>
    [Stored] public SceneObject[] onTop = [];

    /// <summary>The low wall of a <see cref="Terrace"/>. It is no part of the top: some stand behind it and some before it.</summary>
    [Stored] public SceneObject battlement = null!;

    /// <summary>What the camera may show: an unseen picture as large as that.</summary>
    [Stored] public SceneObject view = null!;
    [Stored] public float viewBottom;
    [Stored] public float viewAboveTop;
    [Stored] public Lift? lift;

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
        if (sky is not null)
            sky.Object.LocalPosition = new Vector2(0, Height - HalfStorey - 8) / WorldSprite.PixelsPerUnit;
        if (lift is not null)
            lift.Floors = rooms + 1;

        for (var i = walls.Children.Count - 1; i >= 0; i--)
            walls.Children[i].DestroyNow();
        var wallTop = Height - HalfStorey;
        TowerPieces.Wall(walls, -1, Street, wallTop);
        TowerPieces.Wall(walls, 1, Street, wallTop);
        TowerPieces.Shaft(walls, Street, wallTop);
        AddFoot();
    }

    public void AnswerClick(Vector2 point)
    {
        foreach (var onlooker in Object.FindAllBelow<Onlooker>())
            onlooker.AnswerClick(point);
    }

    private void AddFoot()
    {
        TowerPieces.Masonry(walls, -1, Street, 0);
        TowerPieces.Masonry(walls, 1, Street, HalfStorey);
        TowerPieces.Put(walls, "white", -520, -8, 456, 8).Color = Palette.Ink;
        TowerPieces.Put(walls, "white", 64, HalfStorey - 8, 456, 8).Color = Palette.Ink;
        TowerPieces.Window(walls, TowerPieces.RoomMiddle, 26);
        TowerPieces.Window(walls, -TowerPieces.RoomMiddle - 104, Street + 120);
        TowerPieces.Window(walls, -TowerPieces.RoomMiddle + 104, Street + 120);
        TowerPieces.Put(walls, "rooms/tower/street", -Beside, Street - 880, 2 * Beside, 880).Tiled = true;
        TowerPieces.Put(walls, "rooms/tower/gate", TowerPieces.RoomMiddle - 170, Street - 8, 340, 340);
    }
}

/// <summary>The tower below has a battlement for as long as this stands on it.</summary>
public class Terrace : Component
{
    private SceneObject? _battlement;

    // Every frame: the terrace of the last episode may go after this one has come.
    protected override void LateUpdate()
    {
        _battlement ??= Object.FindAbove<TowerFrame>()?.battlement;
        _battlement?.Active = true;
    }

    protected override void Disabled() => _battlement?.Active = false;
}
