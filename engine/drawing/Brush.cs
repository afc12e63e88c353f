using System.Numerics;

namespace Engine;

/// <summary>
/// What visuals draw with, in their object's own coordinates (y up). Pictures of one atlas page that follow each other are drawn together.
/// </summary>
public sealed class Brush
{
    /// <summary>The length of a design pixel in the coordinates of the thing being drawn: 1 on a canvas, 1/192 in the world.</summary>
    public float PixelSize { get; private set; } = 1;

    /// <summary>Draws a whole picture. The matrix takes its design pixels, from its pivot, to the object's coordinates.</summary>
    public void Picture(Sprite sprite, in Matrix3x2 place, Color color) { }

    /// <summary>Draws a picture into a rectangle; slice margins keep their size.</summary>
    public void Stretched(Sprite sprite, in Rect rect, Color color) { }
}
