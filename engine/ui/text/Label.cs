using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

public enum TextAlign { Left, Center, Right }

public enum TextVerticalAlign { Top, Middle, Bottom }

/// <summary>How a text looks: typeface, size, ink outline and drop.</summary>
public sealed record TextStyle
{
    /// <summary>Cannot be seen; a line may end there as at a space.</summary>
    public const char MayBreak = '\u200B';

    public string Font { get; init; } = "Nunito-Bold";
    public float Size { get; init; } = 30;
    public Color Color { get; init; } = Color.White;
    public Color OutlineColor { get; init; } = new(0x17 / 255f, 0x11 / 255f, 0x2E / 255f);

    /// <summary>The full width of the outline's stroke, behind the fill; 0 draws none.</summary>
    public float Outline { get; init; }

    /// <summary>The outline once more, moved down by this much.</summary>
    public float Drop { get; init; }

    public float LineHeight { get; init; }
    public bool UpperCase { get; init; }

    /// <summary>Extra space between letters as a share of the size.</summary>
    public float Tracking { get; init; }
}

/// <summary>
/// Text on a canvas: colours and inline pictures by tags, shaped, shrunk and wrapped until it fits its box. Centred lines are about equally long.
/// </summary>
public class Label : Graphic
{
    private const float ReadableScale = 0.8f;
    private const float SmallestScale = 0.6f;
    private const int LeastRoom = 32;

    /// <summary>No box is wide enough for more letters in one line.</summary>
    private const int MostInLine = 200;

    private TextDrawing? _drawing;

    [Stored] private string _text = "";
    [Stored] private TextStyle _style = new();
    [Stored] private TextAlign _align = TextAlign.Center;
    [Stored] private bool _wrap = true;
    [Stored] private bool _isRich = true;
    [Stored] private bool _isOneLine;
    [Stored] private bool _shrinks = true;

    /// <summary>What was written last, with room for longer texts; in use while it stands in place of the text.</summary>
    private char[] _written = [];
    private int? _writtenLength;

    private Vector2? _brokenFor;
    private float _scale = 1;
    private bool _isRead;
    private (float MaxWidth, Vector2 Size)? _measured;

    public Label() => TakesTouches = false;

    /// <summary>
    /// May hold the tags &lt;color=#RRGGBB&gt;, &lt;sprite=name&gt;, &lt;b&gt;, &lt;i&gt;, &lt;size=80%&gt; and &lt;br&gt;; all but the
    /// picture and the break are closed: &lt;/b&gt;.
    /// </summary>
    public string Text
    {
        get
        {
            if (_writtenLength is not null)
                (_text, _writtenLength) = (new string(Letters), null);
            return _text;
        }
        set
        {
            value ??= "";
            if (Letters.SequenceEqual(value))
                return;
            (_text, _writtenLength) = (value, null);
            Change();
        }
    }

    public TextStyle Style { get => _style; set => Set(ref _style, value); }

    public TextAlign Align { get => _align; set => Set(ref _align, value); }

    [Stored] public TextVerticalAlign VerticalAlign = TextVerticalAlign.Middle;

    public bool Wrap { get => _wrap; set => Set(ref _wrap, value); }

    /// <summary>Whether tags are read; a text field shows what was typed as it stands.</summary>
    public bool IsRich { get => _isRich; set => Set(ref _isRich, value); }

    /// <summary>One line of plain text that ends where its box does: for names and whatever else comes from somebody outside.</summary>
    public bool IsOneLine { get => _isOneLine; set => Set(ref _isOneLine, value); }

    /// <summary>Whether a text that does not fit, not even in several lines, gets smaller: down to 60 %.</summary>
    public bool Shrinks { get => _shrinks; set => Set(ref _shrinks, value); }

    /// <summary>The size of the letters as they are drawn: the style's, or less where the text had to shrink.</summary>
    public float FittedSize
    {
        get
        {
            Fit();
            return _style.Size * _scale;
        }
    }

    /// <summary>Whether the text reaches out of its box, shrunk and wrapped as far as it may be.</summary>
    public bool Overflows
    {
        get
        {
            Fit();
            return !Fits(Box.Size);
        }
    }

    /// <summary>What the letters cover, in the object's coordinates.</summary>
    public Rect TextRect
    {
        get
        {
            Fit();
            var (origin, size) = (TextOrigin, Lettering.Size * _scale);
            return new Rect(origin.X, origin.Y - size.Y, size.X, size.Y);
        }
    }

    /// <summary>Sets a text that changes again and again, as a running counter's does, without making a string of it.</summary>
    public void Write(ReadOnlySpan<char> text)
    {
        if (Letters.SequenceEqual(text))
            return;
        if (_written.Length < text.Length)
            _written = new char[Math.Max(text.Length, LeastRoom)];
        text.CopyTo(_written);
        _writtenLength = text.Length;
        Change();
    }

    public void Write(ref DefaultInterpolatedStringHandler text)
    {
        Write(text.Text);
        text.Clear();
    }

    /// <summary>The size that the text takes when it may be at most so wide; right at once, before any frame.</summary>
    public override Vector2 PreferredSize(float maxWidth = float.PositiveInfinity)
    {
        if (_measured is { } known && known.MaxWidth == maxWidth)
            return known.Size;
        Read();
        var size = Lettering.Measure(_wrap && !_isOneLine ? maxWidth : float.PositiveInfinity);
        // Rounded up: a box of this size must hold the text without shrinking it.
        size = new Vector2(MathF.Ceiling(size.X), MathF.Ceiling(size.Y));
        _measured = (maxWidth, size);
        return size;
    }

    /// <summary>Where a text cursor stands before the given character: as high as its line and without width, in the object's coordinates.</summary>
    public Rect CaretAt(int index)
    {
        Fit();
        var (line, x) = Lettering.PenAt(index);
        return OnLine(line, x, x);
    }

    /// <summary>What the characters from one to before another cover, line by line.</summary>
    internal void GetAreas(int from, int to, List<Rect> areas)
    {
        Fit();
        areas.Clear();
        var (first, left) = Lettering.PenAt(from);
        var (last, right) = Lettering.PenAt(to);
        for (var line = first; line <= last; line++)
            areas.Add(OnLine(line, line == first ? left : 0, line == last ? right : Lettering.Lines[line].Width));
    }

    /// <summary>The character that a point, in the object's coordinates, lies before.</summary>
    public int IndexAt(Vector2 local)
    {
        Fit();
        var top = TextOrigin.Y;
        var line = Math.Clamp((int)((top - local.Y) / (Lettering.LineHeight * _scale)), 0, Lettering.Lines.Count - 1);
        return Lettering.CharacterAt(line, (local.X - LineStart(line).Left) / _scale);
    }

    protected internal override void Draw(Brush brush)
    {
        if (Letters.IsEmpty)
            return;
        Fit();
        _drawing?.Draw(brush, _style, TextOrigin, Lettering.Size, _scale, Color);
    }

    protected internal override void Destroyed() => _drawing?.Clear();

    /// <summary>A copy takes over the text, not what was written.</summary>
    internal override Component Twin()
    {
        _ = Text;
        return base.Twin();
    }

    private ReadOnlySpan<char> Letters => _writtenLength is { } length ? _written.AsSpan(0, length) : _text;

    /// <summary>Made when it is needed: most labels belong to panels and templates that are never shown.</summary>
    private TextLayout Lettering => field ??= new TextLayout();

    /// <summary>The upper left corner of all lines.</summary>
    private Vector2 TextOrigin
    {
        get
        {
            var box = Box.LocalRect;
            var size = Lettering.Size * _scale;
            return new Vector2(
                box.X + (box.Width - size.X) * _align switch { TextAlign.Left => 0, TextAlign.Right => 1, _ => 0.5f },
                box.Top - (box.Height - size.Y) * VerticalAlign switch { TextVerticalAlign.Top => 0, TextVerticalAlign.Bottom => 1, _ => 0.5f });
        }
    }

    private (float Left, float Top) LineStart(int line)
    {
        var origin = TextOrigin;
        var room = line < Lettering.Lines.Count ? Lettering.Size.X - Lettering.Lines[line].Width : 0;
        var indent = room * _align switch { TextAlign.Left => 0, TextAlign.Right => 1, _ => 0.5f };
        return (origin.X + indent * _scale, origin.Y - line * Lettering.LineHeight * _scale);
    }

    private Rect OnLine(int line, float from, float to)
    {
        var (left, top) = LineStart(line);
        var height = Lettering.LineHeight * _scale;
        return new Rect(left + from * _scale, top - height, (to - from) * _scale, height);
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Change();
    }

    private void Change()
    {
        _isRead = false;
        _brokenFor = null;
        _measured = null;
        Layouts.ContentChanged(Object);
    }

    private void Read()
    {
        if (_isRead)
            return;
        _isRead = true;
        if (_isOneLine)
            Lettering.Read(LineOf(Letters), _style, isRich: false);
        else
            Lettering.Read(Letters, _style, _isRich);
    }

    private static string LineOf(ReadOnlySpan<char> text) => string.Create(Math.Min(text.Length, MostInLine), text, static (line, text) =>
    {
        for (var i = 0; i < line.Length; i++)
            line[i] = char.IsControl(text[i]) ? ' ' : text[i];
    });

    /// <summary>Breaks the text for the box as it is now: as large as designed if that fits, else smaller, and at last in more lines.</summary>
    private void Fit()
    {
        var size = Box.Size;
        if (_brokenFor == size)
            return;
        Read();
        _brokenFor = size;
        BreakAt(1);
        var shrinks = _shrinks && !_isOneLine;
        while (shrinks && !Fits(size) && _scale > SmallestScale)
            BreakAt(_scale - 0.05f);
        // What fits in no way stays readable.
        if (shrinks && !Fits(size))
            BreakAt(ReadableScale);
        if (_isOneLine && !Fits(size))
            CutTo(size);
        if (_wrap && _align == TextAlign.Center)
            Lettering.EvenOut();
        Lettering.Ink(_align, _drawing ??= new TextDrawing());

        void BreakAt(float scale)
        {
            _scale = scale;
            Lettering.Break(_wrap && !_isOneLine ? (size.X + 0.5f) / scale : float.PositiveInfinity);
        }
    }

    /// <summary>Leaves as many letters as have room beside an ellipsis. Another box needs all of them again.</summary>
    private void CutTo(Vector2 box)
    {
        var line = LineOf(Letters);
        var (fitting, tooMany) = (0, line.Length);
        while (tooMany - fitting > 1)
        {
            var letters = (fitting + tooMany) / 2;
            Keep(letters);
            (fitting, tooMany) = Fits(box) ? (letters, tooMany) : (fitting, letters);
        }
        Keep(fitting > 0 && char.IsHighSurrogate(line[fitting - 1]) ? fitting - 1 : fitting);
        _isRead = false;

        void Keep(int letters)
        {
            Lettering.Read($"{line.AsSpan(0, letters).TrimEnd()}…", _style, isRich: false);
            Lettering.Break(float.PositiveInfinity);
        }
    }

    private bool Fits(Vector2 box)
    {
        var needed = Lettering.Size * _scale;
        return needed.X <= box.X + 0.5f && (Lettering.Lines.Count == 1 || needed.Y <= box.Y + Lettering.LineHeight * 0.1f);
    }
}
