namespace Marrowby.UI;

/// <summary>One hue of the game: its flat colour, what the light makes of it and what the shade does.</summary>
public readonly record struct Hue(Color Base, Color Light, Color Shade)
{
    public Hue(string flat, string light, string shade) : this(Color.Parse(flat), Color.Parse(light), Color.Parse(shade)) { }
}

/// <summary>The colours of the game. There are no others: never mix new shades.</summary>
public static class Palette
{
    /// <summary>Every outline, and text on paper. Never black.</summary>
    public static readonly Color Ink = Color.Parse("#17112E");

    /// <summary>Panels and masonry.</summary>
    public static readonly Hue Night = new("#35287A", "#4A3AA0", "#261C5A");
    public static readonly Color NightWell = Color.Parse("#1B1442");
    public static readonly Color NightRim = Color.Parse("#6A58CC");

    /// <summary>Text of less weight on <see cref="Night"/>.</summary>
    public static readonly Color QuietOnNight = Color.Parse("#B9ADF2");

    /// <summary>Rays on <see cref="Night"/>.</summary>
    public static readonly Hue Dusk = new("#6A58CC", "#B9ADF2", "#35287A");

    /// <summary>Cards, goals, list rows.</summary>
    public static readonly Hue Paper = new("#FFF3D9", "#FFFFFF", "#CDB07C");

    /// <summary>A place for something on <see cref="Paper"/>.</summary>
    public static readonly Color PaperWell = Color.Parse("#F3DFB4");
    public static readonly Color QuietOnPaper = Color.Parse("#8A6A3A");

    /// <summary>The accent: main action, selected tab, titles, light.</summary>
    public static readonly Hue Lamp = new("#FFBE2E", "#FFE27A", "#E07F12");

    /// <summary>Buy, affordable, success, own health.</summary>
    public static readonly Hue Green = new("#5ACB3C", "#A9F06A", "#25842F");

    /// <summary>Secondary actions, information.</summary>
    public static readonly Hue Blue = new("#3D9BF5", "#8FCBFF", "#1F5BB8");

    /// <summary>Close, danger, enemy health, badges.</summary>
    public static readonly Hue Red = new("#F4495A", "#FF9088", "#A81B45");

    /// <summary>Live events.</summary>
    public static readonly Hue Violet = new("#B05CF0", "#DDA6FF", "#6C27A8");

    /// <summary>Holograms, beams, production, tutorial.</summary>
    public static readonly Hue Teal = new("#2EDCCB", "#A6FFF0", "#0C8C96");

    /// <summary>Disabled, unaffordable, defeat.</summary>
    public static readonly Hue Grey = new("#8C86A8", "#B4AFC9", "#5A5478");

    /// <summary>Fittings, and what glitters.</summary>
    public static readonly Hue Brass = new("#E3A83B", "#FFD97A", "#9A6116");

    /// <summary>A price that the player cannot pay.</summary>
    public static readonly Color Unaffordable = Color.Parse("#FFC2BA");

    /// <summary>What darkens the world behind a dialog.</summary>
    public static readonly Color Dim = Color.Parse("#0F0B2A").WithAlpha(0.72f);

    public static readonly Hue Common = new("#8FA6C4", "#C3D2E6", "#566A8A");
    public static readonly Hue Legendary = new("#FFB424", "#FFE27A", "#D2660E");
}
