using System.Numerics;

namespace Vessick.Presentation;

/// <summary>What the tower is built of, in pixels: x from its middle, y from the floor of its first room upwards.</summary>
internal static class TowerPieces
{
    public const float RoomMiddle = 292;

    private const float RoomWidth = 456;
    private const float RoomHeight = 420;
    private static readonly Color Unlit = new(0.79f, 0.79f, 0.89f);

    /// <summary>The ink around a room's window and between it and the masonry: only that, because every pixel takes its time.</summary>
    public static void Frame(SceneObject room)
    {
        room.AddColor(Palette.Ink).Place(0, 0, 456, 8);
        room.AddColor(Palette.Ink).Place(0, 8, 6, 284);
        room.AddColor(Palette.Ink).Place(450, 8, 6, 284);
        room.AddColor(Palette.Ink).Place(0, 302, 456, 5);
    }

    public static void Wall(SceneObject parent, int side, float bottom, float top)
    {
        var wall = Put(parent, "rooms/tower/wall_left", side < 0 ? -584 : 520, bottom, 64, top - bottom);
        wall.Tiled = true;
        wall.Object.LocalScale = new Vector2(side < 0 ? 1 : -1, 1);
    }

    public static void Shaft(SceneObject parent, float bottom, float top) => Put(parent, "rooms/tower/shaft", -68, bottom, 136, top - bottom).Tiled = true;

    /// <summary>Where a column has no room: stones only, so that nobody takes it for something to buy.</summary>
    public static void Masonry(SceneObject parent, int side, float bottom, float top)
    {
        var wall = Put(parent, "masonry-tile", side * RoomMiddle - RoomWidth / 2, bottom, RoomWidth, top - bottom);
        (wall.Tiled, wall.Color) = (true, Unlit);
    }

    /// <summary>A small window in the masonry, out of which somebody looks.</summary>
    public static void Window(SceneObject parent, float x, float bottom) =>
        Eyes(Put(parent, "rooms/tower/window", x - 84, bottom, 168, 152).Object.AddOnlooker(), x % 11, -14, 0.9f);

    /// <summary>Answers what holds those who start when this part of the tower is clicked.</summary>
    public static SceneObject AddOnlooker(this SceneObject part, string sound = "Gloam_Grumble")
    {
        var onlooker = part.Add<Onlooker>();
        onlooker.sound = sound;
        return onlooker.holder = part.AddArea("Onlooker");
    }

    /// <summary>The dark room in which an episode's Tenant waits. Answers its window.</summary>
    public static SceneObject Room(SceneObject parent, int side, float bottom, string name)
    {
        var room = new SceneObject(name, parent);
        room.Add<Box>().At(new Vector2(0.5f), new Vector2(side * RoomMiddle, bottom + RoomHeight / 2), new Vector2(RoomWidth, RoomHeight));
        Frame(room);
        room.AddPicture("rooms/tower/floor_0").Place(0, 292, 456, 10);
        room.AddPattern("masonry-tile", Unlit).Place(0, 307, 456, 113);
        var window = room.AddArea("Window").Place(6, 8, 444, 284);
        window.Add<RectMask>();
        var picture = window.AddPicture(color: RoomPictures.LightOff).Fill();
        picture.Sprite = RoomPictures.Whole(name);
        return window;
    }

    /// <summary>A Gloamling looks out of the dark.</summary>
    public static SceneObject Eyes(SceneObject parent, float x, float y, float scale)
    {
        var eyes = parent.AddPicture("rooms/tower/eyes").PlaceAt(0.5f, 0.5f, x, y, 70 * scale, 34 * scale).Object;
        var blink = eyes.Add<ClipPlayer>().Add(RoomMotion.Blink);
        blink.PlaysAtStart = true;
        // Each in its own time.
        blink.Speed = 0.7f + (MathF.Abs(x * 7 + y * 3) % 60) / 100;
        return eyes;
    }

    public static Image Put(SceneObject parent, string picture, float x, float y, float width, float height)
    {
        var image = parent.AddPicture(picture);
        image.KeepAspect = false;
        image.Box.At(new Vector2(0.5f), new Vector2(x + width / 2, y + height / 2), new Vector2(width, height));
        return image;
    }
}
