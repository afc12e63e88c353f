using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A laid out text as it is drawn, kept until the text changes.</summary>
internal sealed class TextDrawing
{
    private readonly List<GlyphSet> _sets = [];
    private int _used;

    /// <summary>All glyphs, and once more where the outline is dropped.</summary>
    public GlyphSet? Outline { get; set; }

    /// <summary>The glyphs of each colour; none is the style's own.</summary>
    public List<(GlyphSet Glyphs, Color? Color)> Fills { get; } = [];

    /// <summary>Inline pictures, from the upper left corner of the text, y down.</summary>
    public List<(Sprite Sprite, Rect Place)> Sprites { get; } = [];

    /// <summary>What the builder holds; none when that is nothing.</summary>
    public GlyphSet? Take(SKTextBlobBuilder builder)
    {
        if (_used == _sets.Count)
            _sets.Add(new GlyphSet());
        return _sets[_used].Take(builder) ? _sets[_used++] : null;
    }

    public bool HasFill(Color? color)
    {
        foreach (var fill in Fills)
            if (fill.Color == color)
                return true;
        return false;
    }

    /// <summary>Draws the text with its upper left corner at a point.</summary>
    public void Draw(Brush brush, TextStyle style, Vector2 corner, Vector2 size, float scale, Color tint)
    {
        var margin = (style.Outline + style.Drop + style.Size * 0.3f) * scale;
        size *= scale;
        var bounds = new Rect(corner.X - margin, corner.Y - size.Y - margin, size.X + 2 * margin, size.Y + 2 * margin);
        if (!brush.Sees(bounds))
            return;
        if (Outline is not null)
        {
            // Through a fading letter its own outline would show.
            brush.BeginFade(tint.A);
            tint = tint.WithAlpha(1);
            brush.Text(new TextInk(Outline, style.Outline), corner, scale, style.OutlineColor, bounds);
        }
        foreach (var (glyphs, color) in Fills)
            brush.Text(new TextInk(glyphs, 0), corner, scale, color is { } own ? own.WithAlpha(own.A * tint.A) : style.Color * tint, bounds);
        foreach (var (sprite, place) in Sprites)
        {
            var lower = corner + new Vector2(place.X, -place.Top) * scale;
            brush.Stretched(sprite, new Rect(lower.X, lower.Y, place.Width * scale, place.Height * scale), Color.White.WithAlpha(tint.A));
        }
        if (Outline is not null)
            brush.EndFade();
    }

    public void Clear()
    {
        foreach (var set in _sets)
            set.Clear();
        _used = 0;
        Outline = null;
        Fills.Clear();
        Sprites.Clear();
    }
}
