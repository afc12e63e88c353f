using System.Numerics;

namespace Vessick.Presentation;

/// <summary>
/// What stands above the last rooms of an episode, drawn for a tower whose last room is on the left. It begins where the left column ends;
/// the right one ends half a storey lower.
/// </summary>
internal static class TowerTops
{
    private static readonly Color LightOff = RoomPictures.LightOff;

    [Template("tower/mother_tar")]
    private static SceneObject MotherTar() => Terrace("soup_kitchen", ("mother_tar", 0));

    [Template("tower/count_ember")]
    private static SceneObject CountEmber() => Terrace("storm_pantry", ("count_ember", 0));

    [Template("tower/neighbours")]
    private static SceneObject Neighbours() => Terrace("echo_library", ("upstairs_left", -80), ("upstairs_right", 80));

    [Template("tower/quiet_one")]
    private static SceneObject QuietOne() => Terrace("map_room", ("quiet_one", 0));

    [Template("tower/caretaker")]
    private static SceneObject Caretaker() => Terrace("chimney_market", ("caretaker", 0));

    [Template("tower/deposit")]
    private static SceneObject Deposit() => Terrace("moth_stables", ("deposit", 0));

    /// <summary>Nobody knows who lives further up.</summary>
    [Template("tower/more")]
    private static SceneObject More() => Terrace("wig_loft");

    /// <summary>The great lamp above the first floors, which has gone out.</summary>
    [Template("tower/roof")]
    private static SceneObject Roof()
    {
        var top = Top("roof");
        Moon(top, -370, 280);
        TowerPieces.Wall(top, -1, -TowerFrame.HalfStorey, 0);
        TowerPieces.Wall(top, 1, -TowerFrame.HalfStorey, 0);
        TowerPieces.Masonry(top, 1, -TowerFrame.HalfStorey, 0);
        TowerPieces.Window(top, TowerPieces.RoomMiddle, -TowerFrame.HalfStorey + 22);
        TowerPieces.Shaft(top, -TowerFrame.HalfStorey, 0);
        TowerPieces.Put(top, "rooms/tower/roof", -610, -10, 1220, 420).Color = LightOff;
        return top;
    }

    [Template("tower/lighthouse")]
    private static SceneObject Lighthouse() => Terrace("sail_loft");

    [Template("tower/snowglobe")]
    private static SceneObject Snowglobe() => Terrace("storm_pantry");

    /// <summary>The left column goes on into the dark, where the episode's Tenant waits; the right one ends under the open sky.</summary>
    private static SceneObject Terrace(string room, params ReadOnlySpan<(string Id, float X)> tenants)
    {
        const float More = 1680;
        const float Lowered = 112;
        var top = Top("terrace");
        Moon(top, 425, 80);
        TowerPieces.Wall(top, -1, -TowerFrame.HalfStorey, More);
        top.Add<Terrace>();
        var window = TowerPieces.Room(top, -1, -Lowered, room);
        // No buttons lie under it.
        window.Parent!.Child("masonry-tile")!.Active = false;
        var inside = window.AddOnlooker();
        if (tenants.IsEmpty)
            TowerPieces.Eyes(inside, -95, 10, 0.9f);
        foreach (var (id, x) in tenants)
            Tenant(inside, id, x);
        TowerPieces.Masonry(top, -1, 420 - Lowered, More);
        TowerPieces.Window(top, -TowerPieces.RoomMiddle - 90, 490);
        TowerPieces.Window(top, -TowerPieces.RoomMiddle + 90, 760);
        TowerPieces.Shaft(top, -TowerFrame.HalfStorey, More);
        return top;
    }

    private static void Tenant(SceneObject window, string id, float x)
    {
        var place = new SceneObject(id, window) { LocalPosition = new Vector2(x, -165), LocalScale = new Vector2(0.36f) };
        var figure = place.Add<Skeleton>();
        figure.Data = Engine.Assets.System.Find("figure:" + id) as SkeletonData;
        figure.Color = LightOff;
    }

    private static void Moon(SceneObject top, float x, float y)
    {
        var moon = TowerObjects.Point("Moon", top);
        moon.LocalPosition = new Vector2(x, y);
        moon.Add<FarAway>();
        TowerPieces.Put(moon, "glow", -192, -192, 384, 384).Alpha = 0.5f;
        TowerPieces.Put(moon, "rooms/tower/moon", -80, -80, 160, 160);
    }

    private static SceneObject Top(string name)
    {
        var top = new SceneObject(name);
        top.Add<Box>().Size = Vector2.Zero;
        return top;
    }
}
