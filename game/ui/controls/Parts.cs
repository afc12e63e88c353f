using System.Numerics;

namespace Marrowby.UI;

public static class PartMotion
{
    /// <summary>Grows for a moment: something has arrived.</summary>
    public static void Pop(this SceneObject thing)
    {
        Tweens.Kill(thing);
        thing.LocalScale = new Vector2(1.25f);
        thing.ScaleTo(1, 0.18f).Eased(Ease.OutQuad).Unscaled();
    }
}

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

/// <summary>A picture in a frame.</summary>
public class FramedPicture : Component
{
    [Stored] public Image picture = null!;
}

/// <summary>A ring that fills clockwise around a picture: teal while something is produced, amber when it is ready.</summary>
public class Dial : Component
{
    [Stored] public Image ring = null!;
    [Stored] public Image icon = null!;

    public float Share { get => ring.FillAmount; set => ring.FillAmount = value; }
}

/// <summary>Rays of light behind something worth looking at.</summary>
public class Rays : Component
{
    [Stored] public Image back = null!;
    [Stored] public Image beams = null!;

    public void Show(Hue hue, float strength = 0.6f)
    {
        back.Color = hue.Shade;
        beams.Color = hue.Base.WithAlpha(strength);
    }
}

/// <summary>Turns all the time, also while the game stands still.</summary>
public class Turning : Component
{
    [Stored] public float degreesPerSecond;

    protected override void Update() => Object.LocalRotation = (Object.LocalRotation + degreesPerSecond * GameTime.UnscaledDelta) % 360;
}
