using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Room for the corners of pictures: on the screen, on their page, and their colours.</summary>
internal sealed class CornerRoom(int size)
{
    private static readonly HostLocal<Stack<CornerRoom>[]> Spares = new(static () =>
        [.. Enumerable.Range(0, BitOperations.Log2(Mesh.MostCorners) + 1).Select(static _ => new Stack<CornerRoom>())]);

    public int Size => size;

    public SKPoint[] OnScreen { get; } = new SKPoint[size];

    public SKPoint[] OnPage { get; } = new SKPoint[size];

    public SKColor[] Colors { get; } = new SKColor[size];

    /// <summary>Twice the room, with the same corners. A large call has another number in many a frame: it shares its rooms with all others.</summary>
    public CornerRoom Doubled()
    {
        var larger = SparesOf(size * 2).TryPop(out var spare) ? spare : new CornerRoom(size * 2);
        OnScreen.CopyTo(larger.OnScreen, 0);
        OnPage.CopyTo(larger.OnPage, 0);
        Colors.CopyTo(larger.Colors, 0);
        return larger;
    }

    public void GiveBack() => SparesOf(size).Push(this);

    private static Stack<CornerRoom> SparesOf(int size) => Spares.Value[BitOperations.Log2((uint)size)];
}
