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
    private readonly List<Line> _measured = [];
    private readonly List<PlacedRun> _placed = [];
    private TextStyle _style = new();
    private Typeface _face = null!;

    public List<Line> Lines => _lines;

    public float LineHeight { get; private set; }

    public Vector2 Size { get; private set; }

    /// <summary>Reads and shapes a text; <see cref="Break"/> then makes lines of it.</summary>
    public void Read(ReadOnlySpan<char> text, TextStyle style, bool isRich)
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
                Shape(fonts, ref i);
        }
    }

    /// <summary>Breaks at spaces, so that no line is wider than asked; a longer word stands alone.</summary>
    public void Break(float maxWidth)
    {
        Break(maxWidth, _lines);
        Size = SizeOf(_lines);
    }

    /// <summary>Breaks anew into as many lines as there are, as narrow as can be: no last word stands alone under a full line.</summary>
    public void EvenOut()
    {
        if (_lines.Count < 2)
            return;
        var (tooNarrow, wideEnough) = (0f, Size.X + 0.5f);
        while (wideEnough - tooNarrow > 4)
        {
            var width = (tooNarrow + wideEnough) / 2;
            Break(width, _measured);
            (tooNarrow, wideEnough) = _measured.Count > _lines.Count ? (width, wideEnough) : (tooNarrow, width);
        }
        Break(wideEnough);
    }

    /// <summary>The size of the text if it were broken anew; the lines stay as they are.</summary>
    public Vector2 Measure(float maxWidth)
    {
        Break(maxWidth, _measured);
        return SizeOf(_measured);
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

    /// <summary>Makes what is drawn of the lines: all glyphs for the outline, those of each colour for the fill, and the inline pictures.</summary>
    public void Ink(TextAlign align, TextDrawing into)
    {
        into.Clear();
        PlaceRuns(align);
        if (_style.Outline > 0)
            into.Outline = Build(into, static (_, _) => true, default, _style.Drop);
        foreach (var place in _placed)
        {
            var run = _runs.Runs[place.Run];
            if (run.Sprite is not null)
            {
                var size = SpriteSize(run);
                var middle = place.Baseline - _face.CapHeight * _style.Size / 2;
                into.Sprites.Add((run.Sprite, new Rect(place.X + _style.Size * 0.05f, middle - size.Y / 2, size.X, size.Y)));
            }
            else if (!into.HasFill(run.Color) && Build(into, static (run, color) => run.Color == color, run.Color, 0) is { } glyphs)
            {
                into.Fills.Add((glyphs, run.Color));
            }
        }
    }

    private void Shape(Fonts fonts, ref int number)
    {
        var run = _runs.Runs[number];
        var (face, first) = (FaceOf(run), _glyphs.Count);
        var characters = _runs.Characters.Slice(run.Start, run.Length);
        face.Shape(fonts.Buffer, characters, run.Start, SizeOf(run), SizeOf(run) * _style.Tracking, number, _glyphs);
        if (run.Face is not null || face.IsEmpty || !LacksLetters(first))
            return;
        _glyphs.RemoveRange(first, _glyphs.Count - first);
        _runs.Runs.RemoveAt(number);
        _runs.Runs.InsertRange(number--, fonts.Share(run, face, characters));
    }

    private bool LacksLetters(int first)
    {
        for (var i = first; i < _glyphs.Count; i++)
            if (_glyphs[i].Id == 0 && _runs[_glyphs[i].Character] is var character && !char.IsControl(character) && character != TextStyle.MayBreak)
                return true;
        return false;
    }

    private void Break(float maxWidth, List<Line> lines)
    {
        lines.Clear();
        var (start, width, wordEnd, widthAtWordEnd) = (0, 0f, -1, 0f);
        for (var i = 0; i < _glyphs.Count; i++)
        {
            var glyph = _glyphs[i];
            var character = _runs[glyph.Character];
            if (character == '\n')
            {
                lines.Add(new Line(start, i, width));
                (start, width, wordEnd) = (i + 1, 0, -1);
                continue;
            }
            var isGap = character is ' ' or TextStyle.MayBreak;
            if (isGap)
                (wordEnd, widthAtWordEnd) = (i, width);
            width += glyph.Advance;
            if (width <= maxWidth || isGap || wordEnd < start)
                continue;
            lines.Add(new Line(start, wordEnd, widthAtWordEnd));
            // The letters since the last space begin the next line.
            start = wordEnd + 1;
            wordEnd = -1;
            width = 0;
            for (var j = start; j <= i; j++)
                width += _glyphs[j].Advance;
        }
        lines.Add(new Line(start, _glyphs.Count, width));
    }

    private Vector2 SizeOf(List<Line> lines)
    {
        var width = 0f;
        foreach (var line in lines)
            width = MathF.Max(width, line.Width);
        return new Vector2(width, lines.Count * LineHeight);
    }

    /// <summary>Finds where each stretch of one look begins on its line.</summary>
    private void PlaceRuns(TextAlign align)
    {
        _placed.Clear();
        var width = Size.X;
        var baseline = (LineHeight + (_face.Ascent - _face.Descent) * _style.Size) / 2;
        foreach (var line in _lines)
        {
            var x = (width - line.Width) * align switch { TextAlign.Left => 0, TextAlign.Right => 1, _ => 0.5f };
            for (var i = line.Start; i < line.End;)
            {
                var placed = new PlacedRun(_glyphs[i].Run, i, x, baseline);
                for (; i < line.End && _glyphs[i].Run == placed.Run; i++)
                    x += _glyphs[i].Advance;
                _placed.Add(placed with { End = i });
            }
            baseline += LineHeight;
        }
    }

    /// <summary>All runs that are wanted as one drawing; with a drop they stand there a second time, below.</summary>
    private GlyphSet? Build(TextDrawing into, Func<TextRun, Color?, bool> isWanted, Color? color, float drop)
    {
        var builder = GameHost.Current.Part<Fonts>().Builder;
        foreach (var place in _placed)
        {
            var run = _runs.Runs[place.Run];
            if (run.Sprite is not null || !isWanted(run, color))
                continue;
            AddRun(builder, run, place, place.Baseline);
            if (drop > 0)
                AddRun(builder, run, place, place.Baseline + drop);
        }
        return into.Take(builder);
    }

    private void AddRun(SKTextBlobBuilder builder, in TextRun run, in PlacedRun place, float baseline)
    {
        var glyphs = CollectionsMarshal.AsSpan(_glyphs)[place.Start..place.End];
        var buffer = builder.AllocateRawPositionedRun(FaceOf(run).AtSize(SizeOf(run), run.IsSlanted), glyphs.Length, null);
        var ids = buffer.Glyphs;
        var positions = buffer.Positions;
        var x = place.X;
        for (var i = 0; i < glyphs.Length; i++)
        {
            ids[i] = glyphs[i].Id;
            positions[i] = new SKPoint(x + glyphs[i].X, baseline + glyphs[i].Y);
            x += glyphs[i].Advance;
        }
    }

    private float SizeOf(in TextRun run) => _style.Size * run.Size;

    private Typeface FaceOf(in TextRun run) => run.Face ?? (run.IsBold ? GameHost.Current.Part<Fonts>().FindBolder(_style.Font) : _face);

    private Vector2 SpriteSize(in TextRun run)
    {
        var height = SizeOf(run) * 1.15f;
        return run.Sprite is { Size.Y: > 0 } sprite ? new Vector2(height * sprite.Size.X / sprite.Size.Y, height) : Vector2.Zero;
    }

    /// <summary>Glyphs from a start to before an end.</summary>
    internal readonly record struct Line(int Start, int End, float Width);

    /// <summary>Glyphs of one look on one line, and where the pen stands before them.</summary>
    private readonly record struct PlacedRun(int Run, int Start, float X, float Baseline)
    {
        public int End { get; init; }
    }
}
