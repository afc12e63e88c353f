namespace Marrowby.UI;

/// <summary>
/// The texts of the game by their role. Bangers shouts, Nunito Black counts, Nunito Bold explains. Nothing is smaller than 26.
/// </summary>
public static class TextLook
{
    /// <summary>13 pixels in the window that the game opens with.</summary>
    public const float Smallest = 26;

    /// <summary>On a ribbon.</summary>
    public static readonly TextStyle Title = Shout(60, Color.White);

    /// <summary>Over a part of a screen.</summary>
    public static readonly TextStyle Section = Shout(44, Palette.Lamp.Light) with { Drop = 3 };

    public static readonly TextStyle Button = Shout(48, Color.White);

    /// <summary>On a tab that is not selected.</summary>
    public static readonly TextStyle Idle = Shout(42, Color.Parse("#D9D0FF")) with { Drop = 0 };

    /// <summary>A price or an amount on a button.</summary>
    public static readonly TextStyle Price = new() { Font = "Nunito-Black", Size = 44, Outline = 9 };

    /// <summary>Amounts in the bar at the top, and other plain numbers.</summary>
    public static readonly TextStyle Amount = new() { Font = "Nunito-Black", Size = 38 };

    /// <summary>A name on something colourful.</summary>
    public static readonly TextStyle Name = new() { Font = "Nunito-Black", Size = 32, Outline = 6 };

    /// <summary>A heading of a row on dark panels.</summary>
    public static readonly TextStyle Strong = new() { Font = "Nunito-Black", Size = 34 };

    /// <summary>What a dialog has to say.</summary>
    public static readonly TextStyle Message = new() { Font = "Nunito-Black", Size = 36, LineHeight = 48 };

    public static readonly TextStyle Running = new() { Font = "Nunito-Bold", Size = 30, LineHeight = 40 };

    /// <summary>A remark on dark panels.</summary>
    public static readonly TextStyle Quiet = new() { Font = "Nunito-Bold", Size = 28, LineHeight = 36, Color = Palette.QuietOnNight };

    /// <summary>The smallest text: a timer, what stands in a bar.</summary>
    public static readonly TextStyle Small = new() { Font = "Nunito-Black", Size = Smallest, Outline = 5 };

    /// <summary>In place of the copies on a card that the player does not have.</summary>
    public static readonly TextStyle CardRemark = Small with { Outline = 0, Color = Palette.Paper.Base };

    public static readonly TextStyle StrongOnPaper = Strong with { Color = Palette.Ink };

    /// <summary>A long name on a small tile.</summary>
    public static readonly TextStyle NarrowOnPaper = Shout(30, Palette.Ink) with { Outline = 0, Drop = 0 };

    public static readonly TextStyle RunningOnPaper = Running with { Color = Palette.Ink };

    public static readonly TextStyle QuietOnPaper = Quiet with { Font = "Nunito-Black", Size = 27, Color = Palette.QuietOnPaper };

    /// <summary>The same look at another size, never under <see cref="Smallest"/>; outline and drop keep their proportion.</summary>
    public static TextStyle At(this TextStyle style, float size)
    {
        size = MathF.Max(size, Smallest);
        var scale = size / style.Size;
        return style with { Size = size, LineHeight = style.LineHeight * scale, Outline = style.Outline * scale };
    }

    public static TextStyle In(this TextStyle style, Color color) => style with { Color = color };

    private static TextStyle Shout(float size, Color color) =>
        new() { Font = "Bangers-Regular", Size = size, Color = color, Outline = size * 0.19f, Drop = 4, Tracking = 0.03f, UpperCase = true };
}
