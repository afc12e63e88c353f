using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A shaped text, broken into lines of some width. Lengths are design pixels at the style's own size, from the upper left corner, y down.
/// </summary>
internal sealed class TextLayout
{
    private readonly TextRuns _runs = new();
    private readonly List<Glyph> _glyphs = [];
    private readonly List<Line> _lines = [];
    private TextStyle _style = new();
    private Typeface _face = null!;

    public List<Line> Lines => _lines;

    public string Text => _runs.Text;

    public float LineHeight { get; private set; }

    public Vector2 Size
    {
        get
        {
            var width = 0f;
            foreach (var line in _lines)
                width = MathF.Max(width, line.Width);
            return new Vector2(width, _lines.Count * LineHeight);
        }
    }

    /// <summary>Reads and shapes a text; <see cref="Break"/> then makes lines of it.</summary>
    public void Read(string text, TextStyle style, bool isRich)
    {
        var fonts = GameHost.Current.Part<Fonts>();
        _style = style;
        _face = fonts.Find(style.Font);
        LineHeight = style.LineHeight > 0 ? style.LineHeight : (_face.Ascent + _face.Descent) * style.Size;
        _runs.Read(text, isRich, style.UpperCase, fonts.FindSprite);
        _glyphs.Clear();
        for (var i = 0; i < _runs.Runs.Count; i++)
        {
            var run = _runs.Runs[i];
            if (run.Sprite is not null || run.Length == 1 && _runs[run.Start] == '\uFFFC')
                _glyphs.Add(new Glyph(0, i, run.Start, SpriteSize(run).X + style.Size * 0.1f, 0, 0));
            else
                FaceOf(run).Shape(fonts.Buffer, _runs.Text.AsSpan(run.Start, run.Length), run.Start, SizeOf(run), SizeOf(run) * style.Tracking, i, _glyphs);
        }
    }

    /// <summary>Breaks at spaces, so that no line is wider than asked; a longer word stands alone.</summary>
    public void Break(float maxWidth)
    {
        _lines.Clear();
        var (start, width, wordEnd, widthAtWordEnd) = (0, 0f, -1, 0f);
        for (var i = 0; i < _glyphs.Count; i++)
        {
            var glyph = _glyphs[i];
            var character = _runs[glyph.Character];
            if (character == '\n')
            {
                _lines.Add(new Line(start, i, width));
                (start, width, wordEnd) = (i + 1, 0, -1);
                continue;
            }
            if (character == ' ')
                (wordEnd, widthAtWordEnd) = (i, width);
            width += glyph.Advance;
            if (width <= maxWidth || character == ' ' || wordEnd < start)
                continue;
            _lines.Add(new Line(start, wordEnd, widthAtWordEnd));
            // The letters since the last space begin the next line.
            start = wordEnd + 1;
            wordEnd = -1;
            width = 0;
            for (var j = start; j <= i; j++)
                width += _glyphs[j].Advance;
        }
        _lines.Add(new Line(start, _glyphs.Count, width));
    }

    /// <summary>Where the pen stands before a character, on the base of its line's box; x counts from the line's own left end.</summary>
    public (int Line, float X) PenAt(int character)
    {
        for (var number = 0; number < _lines.Count; number++)
        {
            var line = _lines[number];
            var x = 0f;
            for (var i = line.Start; i < line.End; i++)
            {
                if (_glyphs[i].Character >= character)
                    return (number, x);
                x += _glyphs[i].Advance;
            }
            var isLast = number == _lines.Count - 1;
            if (isLast || line.End < _glyphs.Count && _glyphs[line.End].Character >= character)
                return (number, x);
        }
        return (0, 0);
    }

    public int CharacterAt(int number, float x)
    {
        if (_lines.Count == 0)
            return 0;
        var line = _lines[Math.Clamp(number, 0, _lines.Count - 1)];
        for (var i = line.Start; i < line.End; i++)
        {
            if (x < _glyphs[i].Advance / 2)
                return _glyphs[i].Character;
            x -= _glyphs[i].Advance;
        }
        return line.End < _glyphs.Count ? _glyphs[line.End].Character : _runs.Length;
    }

    /// <summary>Makes what is drawn: all glyphs for the outline, and those of each colour for the fill.</summary>
    public void Ink(TextAlign align, List<(TextInk Ink, Color? Color)> fills, List<(Sprite Sprite, Rect Place)> sprites, out SKTextBlob? all)
    {
        var width = Size.X;
        all = Build(null, everything: true, align, width, sprites);
        foreach (var run in _runs.Runs)
        {
            if (run.Sprite is not null || fills.Exists(fill => fill.Color == run.Color))
                continue;
            if (Build(run.Color, everything: false, align, width, null) is { } glyphs)
                fills.Add((new TextInk(glyphs, 0), run.Color));
        }
    }

    private SKTextBlob? Build(Color? color, bool everything, TextAlign align, float width, List<(Sprite, Rect)>? sprites)
    {
        using var builder = new SKTextBlobBuilder();
        var top = 0f;
        var isEmpty = true;
        foreach (var line in _lines)
        {
            var x = align switch { TextAlign.Left => 0, TextAlign.Right => width - line.Width, _ => (width - line.Width) / 2 };
            var baseline = top + (LineHeight + (_face.Ascent - _face.Descent) * _style.Size) / 2;
            for (var i = line.Start; i < line.End;)
            {
                var run = _runs.Runs[_glyphs[i].Run];
                var end = i;
                while (end < line.End && _glyphs[end].Run == _glyphs[i].Run)
                    end++;
                if (run.Sprite is not null)
                {
                    var size = SpriteSize(run);
                    sprites?.Add((run.Sprite, new Rect(x + _style.Size * 0.05f, baseline - _face.CapHeight * _style.Size / 2 - size.Y / 2, size.X, size.Y)));
                }
                else if (everything || run.Color == color)
                {
                    AddRun(builder, run, CollectionsMarshal.AsSpan(_glyphs)[i..end], x, baseline);
                    isEmpty = false;
                }
                for (; i < end; i++)
                    x += _glyphs[i].Advance;
            }
            top += LineHeight;
        }
        return isEmpty ? null : builder.Build();
    }

    private void AddRun(SKTextBlobBuilder builder, in TextRun run, ReadOnlySpan<Glyph> glyphs, float x, float y)
    {
        var buffer = builder.AllocatePositionedRun(FaceOf(run).AtSize(SizeOf(run), run.IsSlanted), glyphs.Length, null);
        var ids = buffer.Glyphs;
        var positions = buffer.Positions;
        for (var i = 0; i < glyphs.Length; i++)
        {
            ids[i] = glyphs[i].Id;
            positions[i] = new SKPoint(x + glyphs[i].X, y + glyphs[i].Y);
            x += glyphs[i].Advance;
        }
    }

    private float SizeOf(in TextRun run) => _style.Size * run.Size;

    private Typeface FaceOf(in TextRun run) => run.IsBold ? GameHost.Current.Part<Fonts>().FindBolder(_style.Font) : _face;

    private Vector2 SpriteSize(in TextRun run)
    {
        var height = SizeOf(run) * 1.15f;
        return run.Sprite is { Size.Y: > 0 } sprite ? new Vector2(height * sprite.Size.X / sprite.Size.Y, height) : Vector2.Zero;
    }

    /// <summary>Glyphs from a start to before an end.</summary>
    internal readonly record struct Line(int Start, int End, float Width);
}
