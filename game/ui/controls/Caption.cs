namespace Marrowby.UI;

/// <summary>Something with a text on it: a ribbon, a heading, a pill, a picture with its number.</summary>
public class Caption : Component
{
    [Stored] public Label label = null!;

    public string Text { get => label.Text; set => label.Text = value; }

    /// <summary>The text in the player's language, when the caption was made with a term.</summary>
    public Localize? Localize => label.Get<Localize>();
}

/// <summary>A caption as wide as its text, but no wider than what it stands on: then the text gets smaller.</summary>
public class Ribbon : Caption
{
    private const float Ends = 208;
    private const float Margin = 144;

    private string? _fitted;

    protected override void LateUpdate()
    {
        if (_fitted == label.Text)
            return;
        _fitted = label.Text;
        var room = Object.Parent?.Get<Box>()?.Width ?? float.PositiveInfinity;
        Object.Get<Box>()!.Width = MathF.Min(label.PreferredSize().X + Ends, room - Margin);
    }
}
