using System.Buffers;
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
    private const int LeastCorners = 16;
    private const int MostSparesOfOneSize = 256;

    /// <summary>A large call has another number in many a frame. If each command kept its room, all would grow to the largest in time.</summary>
    private static readonly HostLocal<ArrayPool<SKPoint>> SparePoints = new(() => ArrayPool<SKPoint>.Create(Mesh.MostCorners, MostSparesOfOneSize));
    private static readonly HostLocal<ArrayPool<SKColor>> SpareColors = new(() => ArrayPool<SKColor>.Create(Mesh.MostCorners, MostSparesOfOneSize));

    private SKPoint[] _corners = [];
    private SKPoint[] _source = [];
    private SKColor[] _colors = [];
    private int _room;
    private Mesh _mesh = new();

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
        if (_room > LeastCorners)
            MakeRoom(LeastCorners);
    }

    /// <summary>Adds a piece of the page: corners on the screen, the same corners on the page, their colours.</summary>
    public void Add(ReadOnlySpan<Vector2> corners, ReadOnlySpan<Vector2> source, ReadOnlySpan<SKColor> colors)
    {
        if (Corners == _room)
            MakeRoom(Math.Max(Corners * 2, LeastCorners));
        MemoryMarshal.Cast<Vector2, SKPoint>(corners).CopyTo(_corners.AsSpan(Corners));
        MemoryMarshal.Cast<Vector2, SKPoint>(source).CopyTo(_source.AsSpan(Corners));
        colors.CopyTo(_colors.AsSpan(Corners));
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
            Array.Clear(_corners, i, 4);
            Array.Clear(_source, i, 4);
            Array.Clear(_colors, i, 4);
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
            _mesh.Set(_corners.AsSpan(0, Corners), _source.AsSpan(0, Corners), _colors.AsSpan(0, Corners));
        _mesh.Draw(canvas, paint);
    }

    public void Forget() => _mesh.Clear();

    public void Dispose() => Forget();

    private void MakeRoom(int corners)
    {
        _room = corners;
        Exchange(ref _corners, SparePoints.Value);
        Exchange(ref _source, SparePoints.Value);
        Exchange(ref _colors, SpareColors.Value);

        void Exchange<T>(ref T[] array, ArrayPool<T> spares)
        {
            var other = spares.Rent(corners);
            array.AsSpan(0, Corners).CopyTo(other);
            spares.Return(array);
            array = other;
        }
    }

    private bool HasPaintOf(DrawCommand other) => Page == other.Page && Halvings == other.Halvings && IsLight == other.IsLight;

    private bool HasCornersOf(DrawCommand other) => Corners == other.Corners && HasCornersOf(other, 0, 0, Corners);

    private bool HasCornersOf(DrawCommand other, int first, int othersFirst, int count)
    {
        return AreSame(_corners, other._corners) && AreSame(_source, other._source) && AreSame(_colors, other._colors);

        bool AreSame<T>(T[] mine, T[] others) where T : struct =>
            MemoryMarshal.AsBytes(mine.AsSpan(first, count)).SequenceEqual(MemoryMarshal.AsBytes(others.AsSpan(othersFirst, count)));
    }

    /// <summary>The rectangle around the picture whose first corner is given.</summary>
    private SKRect BoundsOf(int corner)
    {
        var (a, b, c, d) = (_corners[corner], _corners[corner + 1], _corners[corner + 2], _corners[corner + 3]);
        return new SKRect(
            MathF.Min(MathF.Min(a.X, b.X), MathF.Min(c.X, d.X)), MathF.Min(MathF.Min(a.Y, b.Y), MathF.Min(c.Y, d.Y)),
            MathF.Max(MathF.Max(a.X, b.X), MathF.Max(c.X, d.X)), MathF.Max(MathF.Max(a.Y, b.Y), MathF.Max(c.Y, d.Y)));
    }
}

/// <summary>Shaped glyphs, either filled or with a stroke of some width around them.</summary>
internal readonly record struct TextInk(SKTextBlob? Glyphs, float Stroke);

/// <summary>The material that a layer is drawn through, as it was set when it was recorded, over the rectangle that its shader counts as the whole.</summary>
internal readonly record struct LayerEffect(Material? Material, int Version, SKRect Area, float PixelSize, float Time);
