using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine;

/// <summary>The host's typefaces, by the names that text styles use; content holds them in its folder "fonts".</summary>
public sealed class Fonts : IDisposable
{
    private readonly Dictionary<string, Typeface> _faces = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Typeface> _bolder = new(StringComparer.Ordinal);
    private readonly Dictionary<Rune, Typeface?> _borrowed = [];

    /// <summary>Finds the pictures that texts name in their sprite tags; by the name of any picture unless set.</summary>
    public Func<string, Sprite?> FindSprite { get; set; } = static name => Assets.System.HasPicture(name) ? Assets.Picture(name) : null;

    internal Buffer Buffer { get; } = new();

    internal SKTextBlobBuilder Builder { get; } = new();

    /// <summary>Adds a typeface from a TrueType or OpenType file.</summary>
    public void Add(string name, byte[] file) => _faces[name] = new Typeface(name, file);

    public void Dispose()
    {
        foreach (var face in _faces.Values.Concat(_borrowed.Values.OfType<Typeface>().Distinct()))
            face.Dispose();
        Buffer.Dispose();
        Builder.Dispose();
    }

    internal Typeface Find(string name)
    {
        if (TryFind(name) is { } face)
            return face;
        Log.Error($"There is no font \"{name}\".");
        return _faces[name] = _faces.Values.FirstOrDefault(known => !known.IsEmpty) ?? new Typeface(name, null);
    }

    /// <summary>The next heavier cut of a typeface; the same one where content has none.</summary>
    internal Typeface FindBolder(string name)
    {
        if (_bolder.TryGetValue(name, out var face))
            return face;
        var heavier = name.Replace("-Bold", "-Black", StringComparison.Ordinal).Replace("-Regular", "-Bold", StringComparison.Ordinal);
        return _bolder[name] = TryFind(heavier) ?? Find(name);
    }

    /// <summary>
    /// Divides a run between its own typeface and those of the system, which have the letters that it lacks: players have names in every script.
    /// What nobody has is left out.
    /// </summary>
    internal List<TextRun> Share(in TextRun run, Typeface own, ReadOnlySpan<char> characters)
    {
        var parts = new List<TextRun>();
        var (face, start, end) = ((Typeface?)own, 0, 0);
        for (var i = 0; i < characters.Length;)
        {
            Rune.DecodeFromUtf16(characters[i..], out var letter, out var length);
            // What stands between two words of a script goes with them: it may run from right to left.
            var isBetween = face != own && (Rune.IsWhiteSpace(letter) || Rune.GetUnicodeCategory(letter) == UnicodeCategory.NonSpacingMark);
            if (!isBetween && Rune.GetUnicodeCategory(letter) != UnicodeCategory.Format)
            {
                var wanted = own.Has(letter) || Rune.IsControl(letter) ? own : face != own && face?.Has(letter) == true ? face : Borrow(letter);
                if (wanted != face)
                {
                    var border = face == own ? i : end;
                    Add(run, border);
                    (face, start) = (wanted, border);
                }
                end = i + length;
            }
            i += length;
        }
        Add(run, characters.Length);
        return parts;

        void Add(in TextRun whole, int border)
        {
            if (face is not null && border > start)
                parts.Add(whole with { Start = whole.Start + start, Length = border - start, Face = face });
        }
    }

    private Typeface? Borrow(Rune letter)
    {
        if (_borrowed.TryGetValue(letter, out var face))
            return face;
        foreach (var known in _borrowed.Values)
            if (known?.Has(letter) == true)
                return _borrowed[letter] = known;
        return _borrowed[letter] = FindInSystem(letter) is { } found ? Typeface.TryBorrow(found) : null;
    }

    /// <summary>Where the graphics library cannot say who has a letter, all are asked, plain cuts before their variants.</summary>
    private static SKTypeface? FindInSystem(Rune letter)
    {
        var system = SKFontManager.Default;
        if (system.MatchCharacter(null, SKFontStyle.Bold, null, letter.Value) is { } match)
            return match;
        foreach (var family in system.FontFamilies.OrderBy(static family => family.Length))
        {
            var face = system.MatchFamily(family, SKFontStyle.Bold);
            using var font = new SKFont(face, 1);
            if (face is not null && font.GetGlyph(letter.Value) != 0)
                return face;
        }
        return null;
    }

    private Typeface? TryFind(string name)
    {
        if (_faces.TryGetValue(name, out var face))
            return face;
        var file = Assets.Read($"fonts/{name}.ttf") ?? Assets.Read($"fonts/{name}.otf");
        return file is null ? null : _faces[name] = new Typeface(name, file);
    }
}

/// <summary>One typeface for shaping and for drawing.</summary>
internal sealed class Typeface : IDisposable
{
    /// <summary>Figures of one width, so that counters do not jitter.</summary>
    private static readonly Feature[] Features = [new(new Tag('t', 'n', 'u', 'm'), 1)];

    private readonly Dictionary<(float Size, bool Slanted), SKFont> _fonts = [];
    private readonly SKTypeface _skia;
    private readonly Font? _shaper;
    private readonly float _unit;
    private readonly bool _isBorrowed;

    public Typeface(string name, byte[]? file)
    {
        if (file is null)
        {
            _skia = SKTypeface.Default;
            return;
        }
        using var data = SKData.CreateCopy(file);
        _skia = SKTypeface.FromData(data) ?? throw new InvalidDataException($"The font \"{name}\" cannot be read.");
        using var blob = Copy(file);
        (_shaper, _unit) = ShaperOf(blob, 0);
        using var one = new SKFont(_skia, 1);
        Ascent = -one.Metrics.Ascent;
        Descent = one.Metrics.Descent;
        CapHeight = one.Metrics.CapHeight;
    }

    private Typeface(SKTypeface ofSystem, Blob blob, int index)
    {
        (_skia, _isBorrowed) = (ofSystem, true);
        (_shaper, _unit) = ShaperOf(blob, index);
    }

    public bool IsEmpty => _shaper is null;

    /// <summary>Above and below the base line, as shares of the size.</summary>
    public float Ascent { get; } = 1;

    public float Descent { get; } = 0.3f;

    public float CapHeight { get; } = 0.7f;

    /// <summary>One of the system's, read where it lies: some are very large. None when it cannot be read.</summary>
    public static Typeface? TryBorrow(SKTypeface ofSystem)
    {
        if (ofSystem.OpenStream(out var index) is not { } file)
            return null;
        using var blob = file.GetMemoryBase() is var place and not 0 ? new Blob(place, file.Length, MemoryMode.ReadOnly, file.Dispose) : Read(file);
        return new Typeface(ofSystem, blob, index);
    }

    public bool Has(Rune letter) => AtSize(1, false).GetGlyph(letter.Value) != 0;

    public SKFont AtSize(float size, bool slanted)
    {
        if (_fonts.TryGetValue((size, slanted), out var font))
            return font;
        return _fonts[(size, slanted)] = new SKFont(_skia, size)
        {
            Subpixel = true,
            LinearMetrics = true,
            Hinting = SKFontHinting.None,
            Edging = SKFontEdging.Antialias,
            SkewX = slanted ? -0.2f : 0,
        };
    }

    /// <summary>Turns characters into glyphs and adds them; <paramref name="first"/> is the place of the first character in the whole text.</summary>
    public void Shape(Buffer buffer, ReadOnlySpan<char> characters, int first, float size, float tracking, int run, List<Glyph> into)
    {
        if (_shaper is null || characters.IsEmpty)
            return;
        buffer.ClearContents();
        buffer.AddUtf16(characters);
        buffer.GuessSegmentProperties();
        _shaper.Shape(buffer, Features);
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        var scale = size * _unit;
        for (var i = 0; i < infos.Length; i++)
            into.Add(new Glyph(
                (ushort)infos[i].Codepoint, run, first + (int)infos[i].Cluster,
                positions[i].XAdvance * scale + tracking, positions[i].XOffset * scale, -positions[i].YOffset * scale));
    }

    private static (Font Shaper, float Unit) ShaperOf(Blob blob, int index)
    {
        using var face = new Face(blob, index);
        var shaper = new Font(face);
        shaper.SetFunctionsOpenType();
        shaper.GetScale(out var scale, out _);
        return (shaper, 1f / scale);
    }

    private static Blob Read(SKStreamAsset file)
    {
        using (file)
        {
            var place = Marshal.AllocHGlobal(file.Length);
            return new Blob(place, file.Read(place, file.Length), MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(place));
        }
    }

    /// <summary>The shaper reads from the file for as long as it lives, so it gets bytes that the garbage collector does not move.</summary>
    private static unsafe Blob Copy(byte[] file)
    {
        fixed (byte* bytes = file)
            return new Blob((nint)bytes, file.Length, MemoryMode.Duplicate);
    }

    public void Dispose()
    {
        foreach (var font in _fonts.Values)
            font.Dispose();
        _shaper?.Dispose();
        // The system's are everybody's.
        if (_shaper is not null && !_isBorrowed)
            _skia.Dispose();
    }
}

/// <summary>A shaped letter: its run of equal style, its place in the text, and how far it moves the pen.</summary>
internal readonly record struct Glyph(ushort Id, int Run, int Character, float Advance, float X, float Y);
