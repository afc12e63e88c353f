using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>
/// A picture of 1080 x 1920 with moving figures that covers the whole screen, whatever its shape. Places are the
/// picture's pixels from its upper left corner, as artists give them.
/// </summary>
public sealed class StartPicture : Component
{
    private static readonly Color ClearGlow = Color.White.WithAlpha(0.5f);

    /// <summary>Adds the picture to a box of the whole screen.</summary>
    public static StartPicture AddTo(SceneObject screen, string background)
    {
        var picture = new SceneObject("Picture", screen);
        picture.Add<Box>().At(new Vector2(0.5f), Vector2.Zero, Canvas.DesignSize);
        picture.Add<Image>().Sprite = Engine.Assets.Picture(background);
        return picture.Add<StartPicture>();
    }

    public StartPicture Glow(float x, float y, float radius)
    {
        Put("ui/glow", x, y, new Vector2(2 * radius)).Color = ClearGlow;
        return this;
    }

    /// <summary>Darkens the picture from a height down to its lower edge.</summary>
    public StartPicture Fade(float top, float strength)
    {
        var height = Canvas.DesignSize.Y - top;
        Put("ui/fade-up", Canvas.DesignSize.X / 2, top + height / 2, new Vector2(Canvas.DesignSize.X, height)).Alpha = strength;
        return this;
    }

    /// <summary>Puts a figure on its feet.</summary>
    public StartPicture Figure(string id, float x, float y, float scale, string animation = "idle", bool looksLeft = false)
    {
        Object.AddFigure(id, x, y, scale, animation, looksLeft);
        return this;
    }

    public StartPicture Logo(float x, float y, float scale)
    {
        var logo = Engine.Assets.Picture("ui/logo");
        Put("ui/logo", x, y, logo.Size * scale);
        return this;
    }

    protected override void Enabled()
    {
        Screen.Info.Resized += Cover;
        Cover();
    }

    protected override void Disabled() => Screen.Info.Resized -= Cover;

    private void Cover()
    {
        var screen = Screen.Size / Canvas.ScreenScale(Screen.Size);
        Object.LocalScale = new Vector2(MathF.Max(screen.X / Canvas.DesignSize.X, screen.Y / Canvas.DesignSize.Y));
    }

    private Image Put(string picture, float x, float y, Vector2 size)
    {
        var image = Place(picture, x, y, size).Object.Add<Image>();
        image.Sprite = Engine.Assets.Picture(picture);
        image.TakesTouches = false;
        return image;
    }

    private Box Place(string name, float x, float y, Vector2 size) =>
        new SceneObject(name, Object).Add<Box>().At(new Vector2(0, 1), new Vector2(x, -y), size, new Vector2(0.5f));
}
