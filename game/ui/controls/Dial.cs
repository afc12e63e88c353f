namespace Marrowby.UI;

/// <summary>A ring that fills clockwise around a picture: teal while something is produced, amber when it is ready.</summary>
public class Dial : Component
{
    [Stored] public Image ring = null!;
    [Stored] public Image icon = null!;

    public float Share { get => ring.FillAmount; set => ring.FillAmount = value; }
}
