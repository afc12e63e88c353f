using System.Numerics;

namespace Engine;

public enum FillKind { None, Horizontal, Vertical, Radial }

/// <summary>A picture on a canvas. Without a sprite it draws nothing.</summary>
public class Image : Graphic
{
    [Stored] private Sprite? _sprite;
    [Stored] private float _fillAmount = 1;

    public Sprite? Sprite { get => _sprite; set => Layouts.Set(Object, ref _sprite, value); }

    [Stored] public FillKind Fill = FillKind.None;

    /// <summary>Fills from the right, from the top, or counter-clockwise.</summary>
    [Stored] public bool FillFromEnd;

    /// <summary>The share of the picture that is shown, 0 to 1, when <see cref="Fill"/> asks for it.</summary>
    public float FillAmount { get => _fillAmount; set => _fillAmount = Math.Clamp(value, 0, 1); }

    [Stored] public bool KeepAspect;

    /// <summary>Without <see cref="KeepAspect"/>: the picture covers its whole box, unstretched, and a mask cuts what reaches beyond.</summary>
    [Stored] public bool CoversBox;

    /// <summary>Repeats the picture instead of stretching it.</summary>
    [Stored] public bool Tiled;

    /// <summary>Colours the picture from <see cref="Visual.Color"/> at its top to this at its foot: a sky.</summary>
    [Stored] public Color? LowerColor;

    /// <summary>Moves a tiled picture within its box, in design pixels: for patterns that scroll.</summary>
    [Stored] public Vector2 TileOffset;

    /// <summary>The rectangle that the picture covers, in the object's coordinates.</summary>
    public Rect PictureRect
    {
        get
        {
            var box = Box.LocalRect;
            if (!(KeepAspect || CoversBox) || Tiled || _sprite is null || _sprite.Size.X <= 0 || _sprite.Size.Y <= 0)
                return box;
            var (across, up) = (box.Width / _sprite.Size.X, box.Height / _sprite.Size.Y);
            var scale = KeepAspect ? MathF.Min(across, up) : MathF.Max(across, up);
            var size = _sprite.Size * scale;
            return new Rect(box.X + (box.Width - size.X) / 2, box.Y + (box.Height - size.Y) / 2, size.X, size.Y);
        }
    }

    /// <summary>The picture's own size; one that is made to be stretched has none.</summary>
    public override Vector2 PreferredSize(float maxWidth = float.PositiveInfinity) =>
        _sprite is { Slices.IsEmpty: true } sprite && !Tiled ? sprite.Size : Box.Size;

    internal override bool IsSolid =>
        _sprite is { IsSolid: true } && Color.A >= 1 && (LowerColor?.A ?? 1) >= 1 && Material is null && !IsLight && !KeepAspect
        && (Fill == FillKind.None || _fillAmount >= 1);

    /// <summary>Makes the box as large as the picture.</summary>
    public void SetNativeSize()
    {
        if (_sprite is not null)
            Box.Size = _sprite.Size;
    }

    /// <summary>Gives the box the picture's own pivot, so that the picture's marked point lies at the box's position.</summary>
    public void AlignToSpritePivot()
    {
        if (_sprite is not null)
            Box.Pivot = _sprite.Pivot;
    }

    protected internal override void Draw(Brush brush)
    {
        if (_sprite is null)
            return;
        var rect = PictureRect;
        if (Fill != FillKind.None && _fillAmount < 1)
            DrawFilled(brush, _sprite, rect);
        else if (Tiled)
            DrawTiled(brush, _sprite, rect);
        else if (LowerColor is { } lower)
            DrawSky(brush, _sprite, rect, lower);
        else
            brush.Stretched(_sprite, rect, Color);
    }

    private void DrawSky(Brush brush, Sprite sprite, in Rect rect, Color lower)
    {
        Span<Vector2> points = stackalloc Vector2[4];
        rect.GetCorners(points);
        brush.Corners(sprite, Brush.WholePicture, points, Matrix3x2.Identity, [lower, Color, Color, lower]);
    }

    private void DrawFilled(Brush brush, Sprite sprite, in Rect rect)
    {
        if (_fillAmount <= 0)
            return;
        if (Fill == FillKind.Radial)
        {
            DrawRadial(brush, sprite, rect);
            return;
        }
        var share = Fill == FillKind.Horizontal ? new Vector2(_fillAmount, 1) : new Vector2(1, _fillAmount);
        var size = rect.Size * share;
        var start = FillFromEnd ? Vector2.One - share : Vector2.Zero;
        var filled = new Rect(rect.X + start.X * rect.Width, rect.Y + start.Y * rect.Height, size.X, size.Y);
        // A bar that can be stretched keeps its round ends and grows; any other picture is cut.
        if (sprite.Slices.IsEmpty)
            brush.Piece(sprite, new Rect(start.X, start.Y, share.X, share.Y), filled, Matrix3x2.Identity, Color);
        else
            brush.Stretched(sprite, filled, Color);
    }

    /// <summary>A slice of cake that grows clockwise from the top, as triangles around the middle.</summary>
    private void DrawRadial(Brush brush, Sprite sprite, in Rect rect)
    {
        var end = _fillAmount * 8;
        var middle = new Vector2(0.5f, 0.5f);
        Span<Vector2> shares = stackalloc Vector2[4];
        Span<Vector2> points = stackalloc Vector2[4];
        for (var from = 0; from < end; from++)
        {
            shares[0] = middle;
            shares[1] = OnEdge(from);
            shares[2] = shares[3] = OnEdge(MathF.Min(from + 1, end));
            for (var i = 0; i < 4; i++)
                points[i] = new Vector2(rect.X + shares[i].X * rect.Width, rect.Y + shares[i].Y * rect.Height);
            brush.Corners(sprite, shares, points, Matrix3x2.Identity, [Color]);
        }
    }

    /// <summary>The point of a unit square's edge at an angle, in eighths of a turn from the top.</summary>
    private Vector2 OnEdge(float eighths)
    {
        var (sin, cos) = MathF.SinCos(eighths * MathF.PI / 4);
        var reach = 0.5f / MathF.Max(MathF.Abs(sin), MathF.Abs(cos));
        return new Vector2(0.5f + (FillFromEnd ? -sin : sin) * reach, 0.5f + cos * reach);
    }

    private void DrawTiled(Brush brush, Sprite sprite, in Rect rect)
    {
        var size = sprite.Size;
        if (size.X <= 0 || size.Y <= 0)
            return;
        var first = new Vector2(Below(TileOffset.X, size.X), Below(TileOffset.Y, size.Y));
        for (var y = first.Y; y < rect.Height; y += size.Y)
            for (var x = first.X; x < rect.Width; x += size.X)
            {
                // Tiles at the edges are cut.
                var (left, right) = (MathF.Max(x, 0), MathF.Min(x + size.X, rect.Width));
                var (bottom, top) = (MathF.Max(y, 0), MathF.Min(y + size.Y, rect.Height));
                var part = new Rect((left - x) / size.X, (bottom - y) / size.Y, (right - left) / size.X, (top - bottom) / size.Y);
                brush.Piece(sprite, part, new Rect(rect.X + left, rect.Y + bottom, right - left, top - bottom), Matrix3x2.Identity, Color);
            }
    }

    /// <summary>Where the first tile begins: at or just before the edge.</summary>
    private static float Below(float offset, float size)
    {
        var rest = offset % size;
        return rest > 0 ? rest - size : rest;
    }
}
