namespace Marrowby.UI;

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
