using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Four-cornered pictures as the graphics library draws them. It is asked directly: its own class would be one more object for the
/// collector with every figure that moves in every frame, and takes only whole arrays.
/// </summary>
internal sealed unsafe partial class Mesh
{
    public const int MostCorners = 1 << 16;

    private const string Library = "libSkiaSharp";

    /// <summary>Two triangles for each four corners; the same for all pictures.</summary>
    private static readonly ushort[] Triangles = MakeTriangles();

    private nint _vertices;

    ~Mesh() => Clear();

    public bool IsEmpty => _vertices == 0;

    /// <summary>Takes corners on the screen, the same corners on the page, and their colours.</summary>
    public void Set(ReadOnlySpan<SKPoint> corners, ReadOnlySpan<SKPoint> source, ReadOnlySpan<SKColor> colors)
    {
        Clear();
        fixed (void* onScreen = corners, onPage = source, inks = colors, triangles = Triangles)
            _vertices = Make(SKVertexMode.Triangles, corners.Length, onScreen, onPage, inks, corners.Length / 4 * 6, triangles);
    }

    public void Draw(SKCanvas canvas, SKPaint paint)
    {
        if (!IsEmpty)
            Draw(canvas.Handle, _vertices, SKBlendMode.Modulate, paint.Handle);
    }

    public void Clear()
    {
        if (!IsEmpty)
            Release(_vertices);
        _vertices = 0;
    }

    private static ushort[] MakeTriangles()
    {
        ReadOnlySpan<int> order = [0, 1, 2, 0, 2, 3];
        var indices = new ushort[MostCorners / 4 * 6];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = (ushort)(i / 6 * 4 + order[i % 6]);
        return indices;
    }

    [LibraryImport(Library, EntryPoint = "sk_vertices_make_copy")]
    private static partial nint Make(SKVertexMode mode, int count, void* corners, void* source, void* colors, int indexCount, void* indices);

    [LibraryImport(Library, EntryPoint = "sk_canvas_draw_vertices")]
    private static partial void Draw(nint canvas, nint vertices, SKBlendMode mode, nint paint);

    [LibraryImport(Library, EntryPoint = "sk_vertices_unref")]
    private static partial void Release(nint vertices);
}
