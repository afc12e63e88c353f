using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Placed glyphs as the graphics library draws them, filled again for the next text. It is asked directly: its own class would be
/// two more objects for the collector with every figure that a counter shows.
/// </summary>
internal sealed partial class GlyphSet
{
    private const string Library = "libSkiaSharp";

    private nint _glyphs;

    ~GlyphSet() => Clear();

    /// <summary>Another one for other glyphs.</summary>
    public int Version { get; private set; }

    /// <summary>Takes what a builder holds; false when that is nothing.</summary>
    public bool Take(SKTextBlobBuilder builder)
    {
        Clear();
        _glyphs = Build(builder.Handle);
        Version++;
        return _glyphs != 0;
    }

    public void Draw(SKCanvas canvas, SKPaint paint)
    {
        if (_glyphs != 0)
            Draw(canvas.Handle, _glyphs, 0, 0, paint.Handle);
    }

    public void Clear()
    {
        if (_glyphs != 0)
            Release(_glyphs);
        _glyphs = 0;
    }

    [LibraryImport(Library, EntryPoint = "sk_textblob_builder_make")]
    private static partial nint Build(nint builder);

    [LibraryImport(Library, EntryPoint = "sk_canvas_draw_text_blob")]
    private static partial void Draw(nint canvas, nint glyphs, float x, float y, nint paint);

    [LibraryImport(Library, EntryPoint = "sk_textblob_unref")]
    private static partial void Release(nint glyphs);
}
