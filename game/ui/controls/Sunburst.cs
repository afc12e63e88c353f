using System.Numerics;

namespace Marrowby.UI;

/// <summary>Beams from the middle of the box to its edge. They are drawn as shapes, and stay sharp however wide the screen is.</summary>
public class Sunburst : Image
{
    private const int Beams = 16;

    /// <summary>The width over which a beam's edge fades, in place of a staircase of pixels.</summary>
    private const float Feather = 3;

    protected override void Draw(Brush brush)
    {
        var reach = Box.Width / 2;
        var (sin, cos) = MathF.SinCos(MathF.PI / Beams / 2);
        var (upper, lower) = (new Vector2(cos, sin) * reach, new Vector2(cos, -sin) * reach);
        var (above, below) = (new Vector2(-sin, cos) * Feather, new Vector2(-sin, -cos) * Feather);
        var clear = Color.WithAlpha(0);
        for (var i = 0; i < Beams; i++)
        {
            var turn = Matrix3x2.CreateRotation(i * MathF.Tau / Beams);
            brush.Corners(Shapes.Solid, Brush.WholePicture, [Vector2.Zero, lower, upper, upper], turn, [Color]);
            brush.Corners(Shapes.Solid, Brush.WholePicture, [Vector2.Zero, upper, upper + above, above], turn, [Color, Color, clear, clear]);
            brush.Corners(Shapes.Solid, Brush.WholePicture, [Vector2.Zero, lower, lower + below, below], turn, [Color, Color, clear, clear]);
        }
    }
}
