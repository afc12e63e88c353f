/*
 * Turns marked-up text into a list of plain characters and a list of runs that give the look of
 * each stretch. Read walks the text once and, if it is rich, hands what stands between angle
 * brackets to Tag, which pushes or pops a look on a stack. EndRun cuts a run before each such
 * change, so runs follow one another without gaps, and their starts count in the characters kept,
 * not in the source text. Both lists are refilled by the next Read.
 */
using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A stretch of text in one look, or one inline picture.</summary>
internal readonly record struct TextRun(int Start, int Length, Color? Color, float Size, bool IsBold, bool IsSlanted, Sprite? Sprite)
{
    /// <summary>Set once it is known who has its letters; the style's own typeface until then.</summary>
    public Typeface? Face { get; init; }
}

/// <summary>Reads the tags of a rich text: what remains is plain characters in runs of one look.</summary>
internal sealed class TextRuns
{
    private readonly List<char> _characters = [];
    private readonly List<TextRun> _runs = [];
    private readonly Stack<Look> _looks = new();
    private int _start;

    public List<TextRun> Runs => _runs;

    public int Length => _characters.Count;

    public char this[int index] => _characters[index];

    /// <summary>
    /// A view straight into the list's storage, to be used before the next Read changes the list.
    /// </summary>
    public ReadOnlySpan<char> Characters => CollectionsMarshal.AsSpan(_characters);

    public void Read(ReadOnlySpan<char> text, bool isRich, bool upperCase, Func<string, Sprite?> findSprite)
    {
        _characters.Clear();
        _runs.Clear();
        _looks.Clear();
        _start = 0;
        for (var i = 0; i < text.Length; i++)
        {
            // The distance from '<' to '>': for "<b>" it is 2, the tag is the one character
            // between, and adding 2 to i leaves it on '>' for the loop to step over.
            var length = isRich && text[i] == '<' ? text[i..].IndexOf('>') : -1;
            if (length > 0 && Tag(text.Slice(i + 1, length - 1), findSprite))
                i += length;
            // Between capitals a sharp s would be read as a B.
            else if (upperCase && text[i] == 'ß')
                _characters.AddRange("SS".AsSpan());
            else if (text[i] != '\r')
                _characters.Add(upperCase ? char.ToUpper(text[i], CultureInfo.CurrentCulture) : text[i]);
        }
        EndRun();
    }

    /// <summary>Follows a tag; what is none stays text.</summary>
    private bool Tag(ReadOnlySpan<char> tag, Func<string, Sprite?> findSprite)
    {
        if (tag.StartsWith("/"))
        {
            // Only the innermost open tag can be closed: in "<b><i>x</b>" the last tag stays as
            // text.
            var closes = _looks.Count > 0 && tag[1..].SequenceEqual(_looks.Peek().Tag);
            if (!closes)
                return false;
            // Comes before the pop, as EndRun takes the look from the top of the stack.
            EndRun();
            _looks.Pop();
            return true;
        }
        var equals = tag.IndexOf('=');
        var name = equals < 0 ? tag : tag[..equals];
        var value = equals < 0 ? default : tag[(equals + 1)..].Trim('"');
        var look = _looks.Count > 0 ? _looks.Peek() : new Look("", null, 1, false, false);
        switch (name)
        {
            case "br":
                _characters.Add('\n');
                return true;
            case "sprite":
                EndRun();
                _characters.Add('\uFFFC');
                _runs.Add(new TextRun(_start, 1, null, look.Size, false, false, findSprite(value.ToString())));
                // The picture's run is already added, so the next one begins behind its
                // placeholder.
                _start = _characters.Count;
                return true;
            case "b":
                return Open(look with { Tag = "b", IsBold = true });
            case "i":
                return Open(look with { Tag = "i", IsSlanted = true });
            case "color" when NamedColor(value) is { } color:
                return Open(look with { Tag = "color", Color = color });
            case "size" when float.TryParse(value.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out var percent):
                // Replaces the outer size instead of multiplying it: 50 inside 200 gives 0.5.
                return Open(look with { Tag = "size", Size = percent / 100 });
            default:
                return false;
        }
    }

    private bool Open(Look look)
    {
        EndRun();
        _looks.Push(look);
        return true;
    }

    private void EndRun()
    {
        var look = _looks.Count > 0 ? _looks.Peek() : new Look("", null, 1, false, false);
        // Tags in a row, as in "<b><i>", leave no empty run between them.
        if (_characters.Count > _start)
            _runs.Add(new TextRun(_start, _characters.Count - _start, look.Color, look.Size, look.IsBold, look.IsSlanted, null));
        _start = _characters.Count;
    }

    private static Color? NamedColor(ReadOnlySpan<char> value) => value switch
    {
        "white" => Color.White,
        "black" => Color.Black,
        "red" => Color.Parse("#F4495A"),
        "green" => Color.Parse("#5ACB3C"),
        "blue" => Color.Parse("#3D9BF5"),
        "yellow" => Color.Parse("#FFBE2E"),
        _ => Color.TryParse(value, out var color) ? color : null,
    };

    /// <summary>
    /// Tag holds the bare name, without any value, for the closing tag to match.
    /// </summary>
    private readonly record struct Look(string Tag, Color? Color, float Size, bool IsBold, bool IsSlanted);
}
