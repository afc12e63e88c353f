namespace Marrowby.UI;

/// <summary>The game's text styles by what a text is for.</summary>
public static class TextStyles
{
    private const string Shout = "Bangers-Regular";
    private const string Count = "Nunito-Black";
    private const string Explain = "Nunito-Bold";

    public static readonly Color Ink = Color.Parse("#17112E");
    public static readonly Color LampLight = Color.Parse("#FFE27A");
    public static readonly Color Quiet = Color.Parse("#B9ADF2");

    /// <summary>The title of a screen or dialog, on its ribbon.</summary>
    public static readonly TextStyle Title = Shouted(60);

    public static readonly TextStyle SectionTitle = Shouted(48) with { Color = LampLight, Outline = 8, Drop = 3 };

    /// <summary>Running text on dark panels.</summary>
    public static readonly TextStyle Text = new() { Font = Explain, Size = 30, LineHeight = 40 };

    /// <summary>Running text on paper.</summary>
    public static readonly TextStyle InkText = Text with { Color = Ink };

    /// <summary>What a dialog has to say.</summary>
    public static readonly TextStyle Message = new() { Font = Count, Size = 36, LineHeight = 48 };

    /// <summary>The smallest text there is: timers, hints.</summary>
    public static readonly TextStyle Small = new() { Font = Count, Size = 25 };

    /// <summary>Amounts, names, numbers of any size.</summary>
    public static TextStyle Number(float size, float outline = 0) => new() { Font = Count, Size = size, Outline = outline };

    /// <summary>The label of a button, 38 to 64 high.</summary>
    public static TextStyle Button(float size) => Shouted(size);

    private static TextStyle Shouted(float size) => new()
    {
        Font = Shout, Size = size, Outline = size * 0.19f, Drop = 4, UpperCase = true, Tracking = 0.03f,
    };
}
