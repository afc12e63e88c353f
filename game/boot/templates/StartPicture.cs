using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>
/// A picture of 1080 x 1920 with moving figures that covers the whole screen, whatever its shape. Places are the
/// picture's pixels from its upper left corner, as artists give them.
/// </summary>
public sealed class StartPicture : Component
{
    public static StartPicture AddTo(SceneObject screen, string background) =>
        screen.AddPicture(background).PlaceAt(0.5f, 0.5f, 0, 0, Canvas.DesignSize.X, Canvas.DesignSize.Y).Object.Add<StartPicture>();

    public StartPicture Glow(float x, float y, float radius)
    {
        Object.AddPicture("glow", Color.White.WithAlpha(0.5f)).Place(x - radius, y - radius, 2 * radius, 2 * radius);
        return this;
    }

    /// <summary>Darkens the picture from a height down to its lower edge.</summary>
    public StartPicture Fade(float top, float strength)
    {
        var shade = Object.AddPicture("fade-up", Color.White.WithAlpha(strength)).Place(0, top, Canvas.DesignSize.X, Canvas.DesignSize.Y - top);
        shade.KeepAspect = false;
        return this;
    }

    public StartPicture Figure(string id, float x, float y, float scale, string animation = "idle", bool looksLeft = false)
    {
        Object.AddFigure(id, x, y, scale, animation, looksLeft);
        return this;
    }

    public StartPicture Logo(float x, float y, float scale)
    {
        var logo = Object.AddPicture("logo");
        var size = logo.Sprite!.Size * scale;
        logo.Place(x - size.X / 2, y - size.Y / 2, size.X, size.Y);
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
}
