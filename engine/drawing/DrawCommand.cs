using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>What one command of a draw list does.</summary>
internal enum DrawKind
{
    /// <summary>Pictures of one page, drawn together.</summary>
    Pictures,
    Text,

    /// <summary>One colour everywhere.</summary>
    Fill,

    /// <summary>What follows goes to a picture of its own.</summary>
    BeginLayer,

    /// <summary>That picture is cut by a mask, drawn through a material or faded, and put where it belongs.</summary>
    EndLayer,

    /// <summary>A group that keeps a picture of itself.</summary>
    Still,
}

/// <summary>One call to the graphics library, in screen pixels from the upper left corner. Kept from frame to frame and compared.</summary>
internal sealed class DrawCommand : IDisposable
{
    /// <summary>Enough for most commands. Larger ones are lent: if each command kept its own, all would grow to the largest in time.</summary>
    private readonly CornerRoom _ownRoom = new(16);

    private CornerRoom _room;
    private Mesh _mesh = new();

    public DrawCommand() => _room = _ownRoom;

    public DrawKind Kind;
    public SKRect Clip;

    /// <summary>Around everything that the command draws.</summary>
    public SKRect Bounds;

    public AtlasPage? Page;

    /// <summary>How often the page was halved for pictures that are drawn small.</summary>
    public int Halvings;

    /// <summary>Adds to what lies beneath instead of covering it.</summary>
    public bool IsLight;

    public TextInk Ink;
    public Matrix3x2 Place;
    public SKColor Color;
    public LayerEffect Effect;
    public StillGroup? Still;
    public int StillVersion;

    /// <summary>How many corners the pictures have: four each.</summary>
    public int Corners { get; private set; }

    public void Reset(DrawKind kind, in SKRect clip)
    {
        Kind = kind;
        Clip = clip;
        Bounds = SKRect.Empty;
        Page = null;
        Halvings = 0;
        Ink = default;
        Effect = default;
        Still = null;
        Corners = 0;
        ExchangeRoom(_ownRoom);
    }

    /// <summary>Adds a piece of the page: corners on the screen, the same corners on the page, their colours.</summary>
    public void Add(ReadOnlySpan<Vector2> corners, ReadOnlySpan<Vector2> source, ReadOnlySpan<SKColor> colors)
    {
        if (Corners == _room.Size)
            ExchangeRoom(_room.Doubled());
        MemoryMarshal.Cast<Vector2, SKPoint>(corners).CopyTo(_room.OnScreen.AsSpan(Corners));
        MemoryMarshal.Cast<Vector2, SKPoint>(source).CopyTo(_room.OnPage.AsSpan(Corners));
        colors.CopyTo(_room.Colors.AsSpan(Corners));
        Corners += 4;
    }

    /// <summary>Draws nothing of what lies wholly within an area. Everything keeps its number, by which its mark names it.</summary>
    public void LeaveOut(in SKRect area)
    {
        if (area.Contains(Bounds))
            Reset(DrawKind.Pictures, default);
        for (var i = 0; i < Corners; i += 4)
        {
            if (!area.Contains(BoundsOf(i)))
                continue;
            Array.Clear(_room.OnScreen, i, 4);
            Array.Clear(_room.OnPage, i, 4);
            Array.Clear(_room.Colors, i, 4);
        }
    }

    /// <summary>Whether this draws exactly what the other drew.</summary>
    public bool IsLike(DrawCommand other)
    {
        if (Kind != other.Kind || Clip != other.Clip)
            return false;
        return Kind switch
        {
            DrawKind.Pictures => HasPaintOf(other) && HasCornersOf(other),
            DrawKind.Text => Ink == other.Ink && Place == other.Place && Color == other.Color,
            DrawKind.Fill => Color == other.Color,
            DrawKind.BeginLayer => Bounds == other.Bounds,
            DrawKind.Still => Still == other.Still && StillVersion == other.StillVersion && Bounds == other.Bounds && Color == other.Color,
            _ => Color == other.Color && Effect == other.Effect && Page == other.Page && HasCornersOf(other),
        };
    }

    /// <summary>Whether one of its pictures is exactly one of another command; each is named by its first corner.</summary>
    public bool HasPictureOf(int corner, DrawCommand other, int othersCorner) =>
        Kind == other.Kind && Clip == other.Clip && HasPaintOf(other) && HasCornersOf(other, corner, othersCorner, 4);

    /// <summary>Where on the screen it draws; of pictures that are drawn together, the one with this first corner.</summary>
    public SKRect PlaceOf(int corner) => SKRect.Intersect(Kind == DrawKind.Pictures && corner < Corners ? BoundsOf(corner) : Bounds, Clip);

    /// <summary>Whether it draws on a part of the screen: pictures that are drawn together may lie all around it.</summary>
    public bool Touches(in SKRect part)
    {
        if (!Bounds.IntersectsWith(part) || !Clip.IntersectsWith(part))
            return false;
        for (var i = 0; i < Corners; i += 4)
            if (BoundsOf(i).IntersectsWith(part))
                return true;
        return Kind != DrawKind.Pictures;
    }

    /// <summary>Takes what was prepared for the same pictures of the last frame.</summary>
    public void TakeOver(DrawCommand other) => (_mesh, other._mesh) = (other._mesh, _mesh);

    /// <summary>Draws the pictures with a paint that holds their page.</summary>
    public void DrawPictures(SKCanvas canvas, SKPaint paint)
    {
        if (_mesh.IsEmpty)
            _mesh.Set(_room.OnScreen.AsSpan(0, Corners), _room.OnPage.AsSpan(0, Corners), _room.Colors.AsSpan(0, Corners));
        _mesh.Draw(canvas, paint);
    }

    public void Forget() => _mesh.Clear();

    public void Dispose() => Forget();

    private void ExchangeRoom(CornerRoom other)
    {
        if (_room != _ownRoom)
            _room.GiveBack();
        _room = other;
    }

    private bool HasPaintOf(DrawCommand other) => Page == other.Page && Halvings == other.Halvings && IsLight == other.IsLight;

    private bool HasCornersOf(DrawCommand other) => Corners == other.Corners && HasCornersOf(other, 0, 0, Corners);

    private bool HasCornersOf(DrawCommand other, int first, int othersFirst, int count)
    {
        return AreSame(_room.OnScreen, other._room.OnScreen) && AreSame(_room.OnPage, other._room.OnPage) && AreSame(_room.Colors, other._room.Colors);

        bool AreSame<T>(T[] mine, T[] others) where T : struct =>
            MemoryMarshal.AsBytes(mine.AsSpan(first, count)).SequenceEqual(MemoryMarshal.AsBytes(others.AsSpan(othersFirst, count)));
    }

    /// <summary>The rectangle around the picture whose first corner is given.</summary>
    private SKRect BoundsOf(int corner)
    {
        var corners = _room.OnScreen.AsSpan(corner, 4);
        var (a, b, c, d) = (corners[0], corners[1], corners[2], corners[3]);
        return new SKRect(
            MathF.Min(MathF.Min(a.X, b.X), MathF.Min(c.X, d.X)), MathF.Min(MathF.Min(a.Y, b.Y), MathF.Min(c.Y, d.Y)),
            MathF.Max(MathF.Max(a.X, b.X), MathF.Max(c.X, d.X)), MathF.Max(MathF.Max(a.Y, b.Y), MathF.Max(c.Y, d.Y)));
    }
}

/// <summary>Shaped glyphs, either filled or with a stroke of some width around them.</summary>
internal readonly record struct TextInk(GlyphSet Glyphs, int Version, float Stroke)
{
    public TextInk(GlyphSet glyphs, float stroke) : this(glyphs, glyphs.Version, stroke) { }
}

/// <summary>The material that a layer is drawn through, as it was set when it was recorded, over the rectangle that its shader counts as the whole.</summary>
internal readonly record struct LayerEffect(Material? Material, int Version, SKRect Area, float PixelSize, float Time);
