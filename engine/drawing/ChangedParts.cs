using SkiaSharp;

namespace Engine;

/// <summary>The parts of the screen that must be drawn anew: a few rectangles, in whole pixels.</summary>
internal sealed class ChangedParts
{
    private const int Most = 16;

    /// <summary>What one part more costs, whatever its size, in pixels that are drawn for nothing.</summary>
    private const float Worth = 3000;

    private readonly List<SKRect> _parts = [];

    public int Count => _parts.Count;

    public SKRect this[int index] => _parts[index];

    public float Area
    {
        get
        {
            var area = 0f;
            foreach (var part in _parts)
                area += AreaOf(part);
            return area;
        }
    }

    public void Clear() => _parts.Clear();

    /// <summary>Adds a rectangle, together with those that it is cheaper to draw in one go with.</summary>
    public void Add(SKRect part)
    {
        if (part.IsEmpty)
            return;
        // Smooth edges reach into the next pixel.
        part = new SKRect(MathF.Floor(part.Left) - 1, MathF.Floor(part.Top) - 1, MathF.Ceiling(part.Right) + 1, MathF.Ceiling(part.Bottom) + 1);
        while (Nearest(part, out var waste) is var near and >= 0 && (waste < Worth || _parts.Count == Most))
        {
            part = SKRect.Union(part, _parts[near]);
            _parts.RemoveAt(near);
        }
        _parts.Add(part);
    }

    private int Nearest(in SKRect part, out float waste)
    {
        var nearest = -1;
        waste = float.MaxValue;
        for (var i = 0; i < _parts.Count; i++)
        {
            var more = AreaOf(SKRect.Union(part, _parts[i])) - AreaOf(part) - AreaOf(_parts[i]);
            if (more >= waste)
                continue;
            (nearest, waste) = (i, more);
        }
        return nearest;
    }

    private static float AreaOf(in SKRect rect) => rect.Width * rect.Height;
}
