using System.Numerics;

namespace Engine;

public enum TextAlign { Left, Center, Right }

public enum TextVerticalAlign { Top, Middle, Bottom }

/// <summary>How a text looks: typeface, size, ink outline and drop.</summary>
public sealed record TextStyle
{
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
/// Text on a canvas: colours and inline pictures by tags, shaped, shrunk to 80 % and then wrapped when it does not fit.
/// </summary>
public class Label : Graphic
{
    [Stored] private string _text = "";
    [Stored] private TextStyle _style = new();

    public Label() => TakesTouches = false;

    /// <summary>May hold the tags &lt;color=#RRGGBB&gt;, &lt;sprite=id&gt;, &lt;b&gt;, &lt;i&gt; and &lt;size=%&gt;.</summary>
    public string Text
    {
        get => _text;
        set
        {
            if (_text == value)
                return;
            _text = value;
            Changed();
        }
    }

    public TextStyle Style
    {
        get => _style;
        set
        {
            if (_style == value)
                return;
            _style = value;
            Changed();
        }
    }

    [Stored] public TextAlign Align = TextAlign.Center;
    [Stored] public TextVerticalAlign VerticalAlign = TextVerticalAlign.Middle;
    [Stored] public bool Wrap = true;

    /// <summary>Whether tags are read; a text field shows what was typed as it stands.</summary>
    [Stored] public bool IsRich = true;

    /// <summary>The size that the text takes when it may be at most so wide; right at once, before any frame.</summary>
    public virtual Vector2 PreferredSize(float maxWidth = float.PositiveInfinity) => Vector2.Zero;

    /// <summary>Where a text cursor stands before the given character, at the foot of its line, in the object's coordinates.</summary>
    public Vector2 CaretAt(int index) => Vector2.Zero;

    /// <summary>The character that a point, in the object's coordinates, lies before.</summary>
    public int IndexAt(Vector2 local) => 0;
}
