/*
 * Builds the tower in the world and moves the camera when it is dragged. Build makes the root
 * object, gives the surface its camera, stacks the shaft pictures and then calls BuildRoom for
 * each room, which adds layers, figures and a buy button. Along the way BuildRoom stores the ghost
 * figure and two room backs that the panel's buttons use later, so the tower must be built before
 * the panel. Positions are given in pixels and divided by PixelsPerUnit.
 */
using System.Numerics;

namespace Engine.Sample;

/// <summary>Ten rooms with three figures each, and a button in every room; it is dragged up and down.</summary>
internal sealed class Tower : TouchSurface, IDragHandler
{
    /// <summary>
    /// Must match the ten rooms at two a floor; it also limits the drag.
    /// </summary>
    private const int Floors = 5;
    private const float RoomScale = 0.456f;
    private const float FloorHeight = 420;

    private static readonly string[] Rooms =
        ["lamp_works", "soup_kitchen", "wig_loft", "echo_library", "cloud_laundry", "moth_stables", "star_bakery", "map_room", "clock_repair", "storm_pantry"];

    /// <summary>
    /// Three for each room, in the order of Rooms: room 6 takes entries 18 to 20. A name is also
    /// the key its skeleton is loaded by.
    /// </summary>
    private static readonly string[] Figures =
    [
        "mara_quill", "tobb_hask", "nell_thimble", "korr_bellamy", "isolde_vane", "juno_ash", "old_bracket", "pim", "ambrose_fathom", "captain_gull",
        "caretaker", "count_ember", "crumb", "ding", "dumpling", "grandmother_flint", "hand_mender", "hand_porter", "herr_frost", "landlord",
        "lift_cat", "madam_ledger", "mawk", "mother_tar", "murmur", "night_postman", "smudge", "snib", "sprocket", "tallow",
    ];

    [Stored] public Camera? Camera;

    /// <summary>What the panel's buttons play with.</summary>
    [Stored] public Skeleton? Ghost;
    [Stored] public WorldSprite? Wiped;
    [Stored] public WorldSprite? Burnt;

    public static SceneObject Build(Camera camera)
    {
        var tower = new SceneObject("tower");
        var surface = tower.Add<Tower>();
        surface.Camera = camera;
        camera.Object.Position = new Vector2(0, 900) / WorldSprite.PixelsPerUnit;
        // One piece more than there are floors: their centres run from -210 to 1890 in steps of
        // 420, halfway between the rooms' centres.
        for (var floor = 0; floor <= Floors; floor++)
            Put(tower, "rooms/tower/shaft", 0, floor * FloorHeight - FloorHeight / 2, -5);
        for (var room = 0; room < Rooms.Length; room++)
            surface.BuildRoom(room);
        return tower;
    }

    public void OnDrag(PointerEvent pointer)
    {
        var camera = Camera!;
        // The difference of two converted points cancels the camera's own position. Zero minus the
        // delta moves the camera against the pointer, so the tower follows the finger.
        var moved = camera.ScreenToWorld(Vector2.Zero) - camera.ScreenToWorld(pointer.Delta);
        // Only the height changes; it stays between -1 and the top of the fifth floor, in world
        // units.
        camera.Object.Position = new Vector2(0, Math.Clamp(camera.Object.Position.Y + moved.Y, -1, Floors * FloorHeight / WorldSprite.PixelsPerUnit));
    }

    private void BuildRoom(int number)
    {
        var place = new SceneObject(Rooms[number], Object);
        var x = number % 2 == 0 ? -296 : 296;
        // Whole division puts two rooms on a floor: room 7 gets 7 / 2 = 3, so a height of 1260, on
        // the right.
        place.LocalPosition = new Vector2(x, number / 2 * FloorHeight) / WorldSprite.PixelsPerUnit;
        // The orders stack the room from back to front: back -3, furniture -2, figures 0 to 2,
        // glow 2, front 3 and controls 4, with the shaft behind at -5.
        var back = Put(place, $"rooms/{Rooms[number]}/back", 0, 0, -3, RoomScale);
        Put(place, $"rooms/{Rooms[number]}/furniture", 0, 0, -2, RoomScale);
        Put(place, $"rooms/{Rooms[number]}/front", 0, 0, 3, RoomScale);
        var glow = Put(place, Shapes.Glow, 0, 60, 2, 1.6f);
        glow.Color = Color.Parse("#FFBE2E").WithAlpha(0.25f);
        glow.IsLight = true;

        for (var i = 0; i < 3; i++)
        {
            var figure = new SceneObject(Figures[number * 3 + i], place).Add<Skeleton>();
            figure.Data = SkeletonData.Load(Assets.System, figure.Object.Name);
            // The middle figure works and the outer two idle; the last is flipped.
            figure.StartAnimation = i == 1 ? "work" : "idle";
            figure.Flip = i == 2;
            figure.SortingOrder = i;
            figure.Object.LocalPosition = new Vector2(-130 + i * 130, (280 - 505) * RoomScale) / WorldSprite.PixelsPerUnit;
            figure.Object.LocalScale = new Vector2(RoomScale * 0.95f);
            // Picks the middle figure of room 6 and otherwise keeps what is there, so later rooms
            // don't clear it. Wiped and Burnt work the same way.
            Ghost = number == 6 && i == 1 ? figure : Ghost;
        }
        Wiped = number == 8 ? back : Wiped;
        Burnt = number == 9 ? back : Burnt;
        BuildButton(place, number);
    }

    private static void BuildButton(SceneObject room, int number)
    {
        var canvas = new SceneObject("controls", room).Add<Canvas>();
        canvas.Space = CanvasSpace.World;
        canvas.SortingOrder = 4;
        canvas.Object.LocalPosition = new Vector2(0, -200) / WorldSprite.PixelsPerUnit;
        // The action captures this variable, so each room counts for itself: the first press shows
        // +13.
        var bought = 12;
        var button = canvas.Object.Press("buy", "Buy");
        button.Text!.Text = $"+{bought}";
        button.Clicked = () => button.Text.Text = $"+{++bought}";
        button.Get<Box>()!.At(Kit.Middle, new Vector2(130, 0), new Vector2(164, 104));
        // Prices rise by 84K a room, from 84K to 840K.
        var price = canvas.Object.Text($"<sprite=ui/currency-lumen> {(number + 1) * 84}K", Kit.Price);
        price.Box.At(Kit.Middle, new Vector2(-40, 0), new Vector2(180, 60));
    }

    private static WorldSprite Put(SceneObject parent, string picture, float x, float y, int order, float scale = 1) =>
        Put(parent, Assets.Picture(picture), x, y, order, scale);

    private static WorldSprite Put(SceneObject parent, Sprite picture, float x, float y, int order, float scale)
    {
        // The object takes the picture's name, and its scale leaves the position in the parent
        // untouched.
        var sprite = new SceneObject(picture.Name, parent).Add<WorldSprite>();
        sprite.Sprite = picture;
        sprite.SortingOrder = order;
        sprite.Object.LocalPosition = new Vector2(x, y) / WorldSprite.PixelsPerUnit;
        sprite.Object.LocalScale = new Vector2(scale);
        return sprite;
    }
}
