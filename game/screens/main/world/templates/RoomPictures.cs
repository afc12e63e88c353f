using System.Numerics;

namespace Vessick.Presentation;

/// <summary>The rooms' pictures as their windows show them, with layers that never part drawn as one: fewer pixels for every frame.</summary>
internal static class RoomPictures
{
    /// <summary>The height of the window over that of the pictures.</summary>
    public const float Scale = 284f / 560;

    /// <summary>What darkness makes of every colour.</summary>
    public static readonly Color LightOff = Color.Parse("#4b4790");

    private static readonly Vector2 Window = new(444, 284);
    private static readonly HostLocal<Dictionary<string, Sprite>> Made = new(() => new Dictionary<string, Sprite>(StringComparer.Ordinal));

    public static Sprite Whole(string room) => Merge(room, "back", "furniture", "front");

    /// <summary>What stands behind the moving part.</summary>
    public static Sprite Behind(string room) => Merge(room, "back", "furniture");

    public static Sprite Front(string room) => Merge(room, "front");

    private static Sprite Merge(string room, params string[] layers)
    {
        var name = $"{room} {string.Join('+', layers)}";
        return Made.Value.TryGetValue(name, out var known)
            ? known
            : Made.Value[name] = Sprite.Merge(name, Window, Scale, Array.ConvertAll(layers, layer => Kit.Picture($"rooms/{room}/{layer}")));
    }
}
