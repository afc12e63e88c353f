using SkiaSharp;

namespace Engine;

/// <summary>
/// Keeps a picture of what stays the same behind or before everything that moves: a room's walls, a panel full of text. It is drawn
/// once and then only laid down.
/// </summary>
internal sealed class StillLayer : IDisposable
{
    /// <summary>How many pictures in a row must leave the commands alone.</summary>
    private const int Patience = 12;

    /// <summary>Laying down a picture costs about as much as some commands.</summary>
    private const int Least = 8;

    private SKSurface? _surface;
    private SKPoint _origin;
    private int _least = int.MaxValue;
    private int _seen;

    /// <summary>How many commands the picture stands for; 0 while there is none.</summary>
    public int Count { get; private set; }

    /// <summary>Takes how many commands were the same as in the last picture.</summary>
    public void Follow(int still)
    {
        if (still < Count)
            Drop();
        _least = Math.Min(_least, still);
        if (++_seen < Patience)
            return;
        if (_least >= Count + Least)
        {
            Drop();
            Count = _least;
        }
        _least = int.MaxValue;
        _seen = 0;
    }

    /// <summary>Lays the picture down; it is drawn first when that has not been done.</summary>
    public void Paint(SkiaPainter painter, DrawList list, int first, SKSurface surface)
    {
        if (Count == 0)
            return;
        if (_surface is null)
        {
            var bounds = list.BoundsOf(first, first + Count);
            _origin = bounds.Location;
            _surface = SkiaPainter.NewSurface(surface, bounds.Size);
            painter.Paint(list, first, first + Count, _surface, _origin);
        }
        surface.Canvas.DrawSurface(_surface, _origin);
    }

    public void Drop()
    {
        _surface?.Dispose();
        _surface = null;
        Count = 0;
    }

    public void Dispose() => Drop();
}
