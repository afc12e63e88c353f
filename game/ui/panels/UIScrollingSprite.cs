using System.Numerics;

namespace Marrowby.UI;

/// <summary>Lets a pattern drift over a background, while the game's time runs.</summary>
public class UIScrollingSprite : Component
{
    [Stored] private Image? _img;

    // In pictures per second.
    [Stored] private float _x;
    [Stored] private float _y;

    public UIScrollingSprite() { }

    /// <summary>Takes a tiled image and its speed in widths and heights of the picture per second.</summary>
    public UIScrollingSprite(Image image, float x, float y) => (_img, _x, _y) = (image, x, y);

    protected override void Update()
    {
        if (_img?.Sprite is not { } sprite || GameTime.Delta == 0)
            return;
        // Moving the window over the texture one way moves the pattern the other way.
        var offset = _img.TileOffset - new Vector2(_x, _y) * sprite.Size * GameTime.Delta;
        _img.TileOffset = new Vector2(offset.X % sprite.Size.X, offset.Y % sprite.Size.Y);
    }
}
