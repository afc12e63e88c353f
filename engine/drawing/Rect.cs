using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>An axis-parallel rectangle; y points up, so <see cref="Top"/> is the larger y.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Left => X;

    public float Right => X + Width;

    public float Bottom => Y;

    public float Top => Y + Height;

    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public Vector2 Size => new(Width, Height);

    public bool Contains(Vector2 point) => point.X >= X && point.X <= Right && point.Y >= Y && point.Y <= Top;

    public bool Overlaps(in Rect other) => other.X < Right && other.Right > X && other.Y < Top && other.Top > Y;

    /// <summary>Writes the corners: lower left, upper left, upper right, lower right.</summary>
    public void GetCorners(Span<Vector2> corners)
    {
        corners[0] = new Vector2(X, Y);
        corners[1] = new Vector2(X, Top);
        corners[2] = new Vector2(Right, Top);
        corners[3] = new Vector2(Right, Y);
    }

    /// <summary>The axis-parallel rectangle around this one after it was moved, turned or scaled.</summary>
    public Rect Transformed(in Matrix3x2 matrix)
    {
        var a = Vector2.Transform(new Vector2(X, Y), matrix);
        var b = Vector2.Transform(new Vector2(Right, Y), matrix);
        var c = Vector2.Transform(new Vector2(X, Top), matrix);
        var d = Vector2.Transform(new Vector2(Right, Top), matrix);
        var min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }

    public static Rect Around(in Rect a, in Rect b)
    {
        var x = MathF.Min(a.X, b.X);
        var y = MathF.Min(a.Y, b.Y);
        return new Rect(x, y, MathF.Max(a.Right, b.Right) - x, MathF.Max(a.Top, b.Top) - y);
    }

    /// <summary>For a rectangle that was already turned to y pointing down.</summary>
    internal SKRect ToSkia() => new(X, Y, Right, Top);
}
