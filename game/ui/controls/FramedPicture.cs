namespace Marrowby.UI;

/// <summary>A picture in a frame.</summary>
public class FramedPicture : Component
{
    [Stored] public Image picture = null!;
}
