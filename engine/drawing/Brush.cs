using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// What visuals draw with, in their object's own coordinates (y up). Pictures of one atlas page that follow each other are drawn together.
/// </summary>
public sealed class Brush
{
    /// <summary>The shares of a whole picture, in the order in which <see cref="Corners"/> takes them.</summary>
    public static readonly Vector2[] WholePicture = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];

    /// <summary>Into how many columns and rows a turned picture is cut that is larger than the screen.</summary>
    private const int Cuts = 8;

    private DrawList _list = null!;
    private Matrix3x2 _toScreen;
    private SKRect _clip;
    private Color _tint;
    private bool _isLight;
    private float _alpha;
    private (float AlphaBefore, bool HasLayer, float Alpha) _fade;

    internal Brush() { }

    /// <summary>The length of a design pixel in the coordinates of the thing being drawn: 1 on a canvas, 1/192 in the world.</summary>
    public float PixelSize { get; private set; } = 1;

    /// <summary>Whether pictures of their designed size are drawn from halved pages.</summary>
    internal bool IsScreenSmall { get; set; }

    /// <summary>Whether anything within a rectangle would be seen: what is costly to draw asks first.</summary>
    public bool Sees(in Rect rect) => rect.Transformed(_toScreen).ToSkia().IntersectsWith(_clip);

    /// <summary>Draws a whole picture. The matrix takes its design pixels, from its pivot, to the object's coordinates.</summary>
    public void Picture(Sprite sprite, in Matrix3x2 place, Color color) => Piece(sprite, new Rect(0, 0, 1, 1), sprite.Bounds, place, color);

    /// <summary>Draws a picture into a rectangle; slice margins keep their size.</summary>
    public void Stretched(Sprite sprite, in Rect rect, Color color)
    {
        if (!Sees(rect))
            return;
        if (sprite.Slices.IsEmpty)
            Plain(sprite, rect, color);
        else
            Sliced(sprite, rect, color);
    }

    /// <summary>Draws a part of a picture, given in shares of it from its lower left corner.</summary>
    public void Piece(Sprite sprite, in Rect part, in Rect rect, in Matrix3x2 place, Color color) => Piece(sprite, part, rect, place, color, float.MaxValue);

    /// <summary>Draws any four corners of a picture, given in shares of it, at any four points; in one colour or in one for each corner.</summary>
    public void Corners(Sprite sprite, ReadOnlySpan<Vector2> shares, ReadOnlySpan<Vector2> points, in Matrix3x2 place, ReadOnlySpan<Color> colors) =>
        Corners(sprite, shares, points, place, colors, float.MaxValue);

    /// <summary>Has all that is drawn until <see cref="EndFade"/> fade as one picture: its parts do not shine through each other.</summary>
    public void BeginFade(float alpha)
    {
        _fade = (_alpha, false, _alpha * alpha);
        _alpha = _fade.Alpha;
        if (_alpha is <= 0 or >= 1)
            return;
        _fade.HasLayer = true;
        _list.BeginLayer();
        _alpha = 1;
    }

    public void EndFade()
    {
        if (_fade.HasLayer)
            _list.EndLayer(White(_fade.Alpha));
        _alpha = _fade.AlphaBefore;
    }

    /// <summary>Draws shaped text with its origin at a point.</summary>
    internal void Text(in TextInk ink, Vector2 at, float scale, Color color, in Rect bounds)
    {
        var skia = Ink(color);
        if (skia.Alpha == 0)
            return;
        // Glyphs are shaped with y down.
        var place = Matrix3x2.CreateScale(scale, -scale) * Matrix3x2.CreateTranslation(at) * _toScreen;
        var covered = bounds.Transformed(_toScreen).ToSkia();
        if (!covered.IntersectsWith(_clip))
            return;
        var command = _list.Add(DrawKind.Text, ClipFor(covered), covered);
        command.Ink = ink;
        command.Place = place;
        command.Color = skia;
    }

    internal void Begin(DrawList list, DrawnThing thing, in Matrix3x2 worldToScreen, in SKRect clip, float alpha)
    {
        _list = list;
        _toScreen = thing.Visual.Object.WorldMatrix * worldToScreen;
        if (list.IsApart)
            _toScreen = StillGroup.Settle(_toScreen);
        _clip = clip;
        _tint = thing.Visual.Material?.Tint ?? Color.White;
        _isLight = thing.Visual.IsLight;
        _alpha = alpha;
        PixelSize = thing.PixelSize;
    }

    /// <summary>Puts a mask's picture on a layer's end, which it cuts; slice margins keep their size.</summary>
    internal static void Mask(DrawCommand end, Sprite? picture, in Rect area, in Matrix3x2 toScreen)
    {
        Span<Vector2> onScreen = stackalloc Vector2[4];
        Span<Vector2> onPage = stackalloc Vector2[4];
        Span<Vector2> shares = stackalloc Vector2[4];
        Span<Vector2> points = stackalloc Vector2[4];
        Span<(Rect Part, Rect Place)> pieces = stackalloc (Rect, Rect)[9];
        end.Page = picture?.Page ?? Placeholder.Page;
        pieces = pieces[..Slice(picture, area, 1, pieces)];
        if (picture?.Page is not null && pieces is [var (firstPart, firstPlace), ..])
        {
            var scale = firstPlace.Size / (firstPart.Size * picture.Size);
            end.Halvings = AtlasPage.HalvingsFor(ScaleOf(toScreen) * MathF.Max(scale.X, scale.Y));
        }
        foreach (var (part, place) in pieces)
        {
            part.GetCorners(shares);
            place.GetCorners(points);
            Project(picture?.Page is null ? Placeholder.Source : picture.Source, shares, points, toScreen, onScreen, onPage);
            foreach (ref var corner in onPage)
                corner /= 1 << end.Halvings;
            end.Add(onScreen, onPage, [SKColors.White, SKColors.White, SKColors.White, SKColors.White]);
        }
    }

    internal static SKColor White(float alpha) => SKColors.White.WithAlpha(Channel(alpha));

    internal static SKColor ToSkia(Color color) => new(Channel(color.R), Channel(color.G), Channel(color.B), Channel(color.A));

    private void Piece(Sprite sprite, in Rect part, in Rect rect, in Matrix3x2 place, Color color, float mostScale)
    {
        var toScreen = place * _toScreen;
        if (toScreen is not { M12: 0, M21: 0 } && rect.Transformed(toScreen).ToSkia().Contains(_list.Screen))
        {
            // Drivers that draw with the processor distort turned triangles that reach beyond the screen, large ones most of all.
            for (var i = 0; i < Cuts * Cuts; i++)
                Piece(sprite, Cut(part, i), Cut(rect, i), place, color, mostScale);
            return;
        }
        Span<Vector2> shares = stackalloc Vector2[4];
        Span<Vector2> corners = stackalloc Vector2[4];
        part.GetCorners(shares);
        rect.GetCorners(corners);
        Corners(sprite, shares, corners, place, [color], mostScale);
    }

    private static Rect Cut(in Rect whole, int index) => new(
        whole.Left + index % Cuts * whole.Width / Cuts, whole.Bottom + index / Cuts * whole.Height / Cuts, whole.Width / Cuts, whole.Height / Cuts);

    /// <summary>What is stretched beyond the given scale gains nothing from more pixels.</summary>
    private void Corners(Sprite sprite, ReadOnlySpan<Vector2> shares, ReadOnlySpan<Vector2> points, in Matrix3x2 place, ReadOnlySpan<Color> colors, float mostScale)
    {
        var source = sprite.Page is null ? Placeholder.Source : sprite.Source;
        Span<Vector2> onScreen = stackalloc Vector2[4];
        Span<Vector2> onPage = stackalloc Vector2[4];
        var bounds = Project(source, shares, points, place * _toScreen, onScreen, onPage);
        if (!bounds.IntersectsWith(_clip))
            return;
        Span<SKColor> inks = stackalloc SKColor[4];
        inks.Fill(Ink(colors[0]));
        for (var i = 1; i < colors.Length; i++)
            inks[i] = Ink(colors[i]);
        if ((inks[0].Alpha | inks[1].Alpha | inks[2].Alpha | inks[3].Alpha) == 0)
            return;
        if (sprite.IsSoft)
            mostScale = MathF.Min(mostScale, 0.5f);
        // The side that shrinks less decides: the edges of a stretched frame must stay sharp where its middle is squeezed.
        var scale = MathF.Min(mostScale, MathF.Max(
            Vector2.Distance(onScreen[0], onScreen[1]) / Vector2.Distance(onPage[0], onPage[1]),
            Vector2.Distance(onScreen[0], onScreen[3]) / Vector2.Distance(onPage[0], onPage[3])));
        if (scale > 1.2f && sprite.LargeCopy is { } large)
        {
            Corners(large, shares, points, place, colors, mostScale);
            return;
        }
        var halvings = AtlasPage.HalvingsFor(scale);
        // On a small screen the few pictures that are drawn large bring only their own pixels.
        var cutOut = halvings == 0 && IsScreenSmall ? sprite.Page?.CutOut(source) : null;
        var origin = cutOut is null ? Vector2.Zero : new Vector2(source.Left, source.Top);
        foreach (ref var corner in onPage)
            corner = (corner - origin) / (1 << halvings);
        _list.Pictures(cutOut ?? sprite.Page ?? Placeholder.Page, halvings, _isLight, ClipFor(bounds), bounds).Add(onScreen, onPage, inks);
    }

    private SKColor Ink(Color color) =>
        ToSkia(new Color(color.R * _tint.R, color.G * _tint.G, color.B * _tint.B, color.A * _tint.A * _alpha));

    private static byte Channel(float value) => (byte)(Math.Clamp(value, 0, 1) * 255 + 0.5f);

    /// <summary>What nothing cuts off needs no clip of its own, and joins others.</summary>
    private SKRect ClipFor(in SKRect bounds) => _clip.Contains(bounds) ? _list.Screen : _clip;

    /// <summary>Finds where corners lie on the screen and on their page, and answers the rectangle around them on the screen.</summary>
    private static SKRect Project(
        in SKRectI source, ReadOnlySpan<Vector2> shares, ReadOnlySpan<Vector2> points, in Matrix3x2 matrix, Span<Vector2> onScreen, Span<Vector2> onPage)
    {
        for (var i = 0; i < 4; i++)
        {
            onScreen[i] = Vector2.Transform(points[i], matrix);
            onPage[i] = new Vector2(source.Left + shares[i].X * source.Width, source.Bottom - shares[i].Y * source.Height);
        }
        var min = Vector2.Min(Vector2.Min(onScreen[0], onScreen[1]), Vector2.Min(onScreen[2], onScreen[3]));
        var max = Vector2.Max(Vector2.Max(onScreen[0], onScreen[1]), Vector2.Max(onScreen[2], onScreen[3]));
        return new SKRect(min.X, min.Y, max.X, max.Y);
    }

    private float ScaleOnScreen => ScaleOf(_toScreen);

    /// <summary>How much a matrix stretches what it also may turn.</summary>
    private static float ScaleOf(in Matrix3x2 matrix) => MathF.Max(new Vector2(matrix.M11, matrix.M12).Length(), new Vector2(matrix.M21, matrix.M22).Length());

    /// <summary>On a small screen a button that grows by a third does not ask for four times the pixels.</summary>
    private float Sparing(float scale) => scale < 0.7f && IsScreenSmall ? MathF.Min(scale, 0.5f) : scale;

    private void Plain(Sprite sprite, in Rect rect, Color color)
    {
        var scale = ScaleOnScreen * MathF.Max(MathF.Abs(rect.Width) / sprite.Size.X, MathF.Abs(rect.Height) / sprite.Size.Y);
        Piece(sprite, new Rect(0, 0, 1, 1), rect, Matrix3x2.Identity, color, Sparing(scale));
    }

    private void Sliced(Sprite sprite, in Rect rect, Color color)
    {
        Span<(Rect Part, Rect Place)> pieces = stackalloc (Rect, Rect)[9];
        // Edges and middle come from the same copy of the page as the corners, so that a frame is drawn in one go.
        var ofCorners = Sparing(PixelSize * ScaleOnScreen);
        pieces = pieces[..Slice(sprite, rect, PixelSize, pieces)];
        if (sprite.HasSolidMiddle && pieces.Length == 9 && Ink(color).Alpha == byte.MaxValue && !_isLight && _toScreen is { M12: 0, M21: 0 })
            _list.Cover(SKRect.Intersect(pieces[4].Place.Transformed(_toScreen).ToSkia(), _clip));
        foreach (var (part, place) in pieces)
            Piece(sprite, part, place, Matrix3x2.Identity, color, ofCorners);
    }

    /// <summary>Cuts a picture so that its margins keep their size in a rectangle; answers how many pieces there are.</summary>
    private static int Slice(Sprite? sprite, in Rect rect, float pixelSize, Span<(Rect Part, Rect Place)> pieces)
    {
        if (sprite is not { Slices: { IsEmpty: false } slices })
        {
            pieces[0] = (new Rect(0, 0, 1, 1), rect);
            return 1;
        }
        // A rectangle smaller than its corners gets smaller corners.
        var shrinkX = MathF.Min(1, rect.Width / ((slices.Left + slices.Right) * pixelSize + 0.001f)) * pixelSize;
        var shrinkY = MathF.Min(1, rect.Height / ((slices.Bottom + slices.Top) * pixelSize + 0.001f)) * pixelSize;
        ReadOnlySpan<float> x = [rect.Left, rect.Left + slices.Left * shrinkX, rect.Right - slices.Right * shrinkX, rect.Right];
        ReadOnlySpan<float> y = [rect.Bottom, rect.Bottom + slices.Bottom * shrinkY, rect.Top - slices.Top * shrinkY, rect.Top];
        ReadOnlySpan<float> u = [0, slices.Left / sprite.Size.X, 1 - slices.Right / sprite.Size.X, 1];
        ReadOnlySpan<float> v = [0, slices.Bottom / sprite.Size.Y, 1 - slices.Top / sprite.Size.Y, 1];
        var count = 0;
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
                if (x[column + 1] > x[column] && y[row + 1] > y[row])
                    pieces[count++] = (
                        new Rect(u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]),
                        new Rect(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]));
        return count;
    }
}

/// <summary>What stands for a picture that content lacks: seen at once, never mistaken for art.</summary>
internal static class Placeholder
{
    public static readonly SKRectI Source = new(0, 0, 32, 32);
    public static readonly AtlasPage Page = new("placeholder", Draw());

    public static SKImage Draw()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Source.Width, Source.Height));
        surface.Canvas.Clear(new SKColor(0xFF, 0x3D, 0xF0));
        using var dark = new SKPaint { Color = new SKColor(0x17, 0x11, 0x2E) };
        surface.Canvas.DrawRect(0, 0, 16, 16, dark);
        surface.Canvas.DrawRect(16, 16, 16, 16, dark);
        return surface.Snapshot();
    }
}
