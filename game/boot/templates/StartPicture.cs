using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>
/// A picture of 1080 x 1920 as high as the screen, with more of its place beside it on wide ones, and before it figures
/// and the logo. Places are the picture's pixels from its upper left corner, as artists give them.
/// </summary>
public sealed class StartPicture : Component
{
    /// <summary>The picture grows around this share of its height, so that the ground stays under the figures' feet.</summary>
    private const float Ground = 0.25f;

    /// <summary>Where the next things go: the picture itself, or the layer before it.</summary>
    private SceneObject _layer = null!;

    private Image[] _besides = [];

    public static StartPicture AddTo(SceneObject screen, string background)
    {
        var image = screen.AddPicture(background);
        Stand(image.Box, Ground);
        // It covers the screen as soon as it wakes.
        image.Object.Active = false;
        var picture = image.Object.Add<StartPicture>();
        picture._layer = image.Object;
        picture._besides = Array.ConvertAll(WideScenery.Places, place =>
        {
            var beside = image.Object.AddPicture().PlaceAt(0.5f, 0.5f, place * WideScenery.Step, 0, Canvas.DesignSize.X, Canvas.DesignSize.Y);
            beside.Object.LocalScale = new Vector2(WideScenery.IsMirrored(place) ? -1 : 1, 1);
            return beside;
        });
        image.Object.AddDusk();
        image.Object.Active = true;
        return picture;
    }

    /// <summary>What follows keeps its size and stands on the screen's lower edge.</summary>
    public StartPicture InFront()
    {
        _layer = Object.Parent!.AddArea("In front");
        Stand(_layer.Get<Box>()!, 0);
        return this;
    }

    public StartPicture Glow(float x, float y, float radius)
    {
        _layer.AddPicture("glow", Color.White.WithAlpha(0.5f)).Place(x - radius, y - radius, 2 * radius, 2 * radius);
        return this;
    }

    /// <summary>Darkens the whole width of the screen from a height down to its lower edge.</summary>
    public StartPicture Fade(float top, float strength)
    {
        var shade = Object.Parent!.AddPicture("fade-up", Color.White.WithAlpha(strength)).Fill();
        shade.Box.AnchorMax = new Vector2(1, 1 - top / Canvas.DesignSize.Y);
        shade.KeepAspect = false;
        return this;
    }

    public StartPicture Figure(string id, float x, float y, float scale, string animation = "idle", bool looksLeft = false)
    {
        _layer.AddFigure(id, x, y, scale, animation, looksLeft);
        return this;
    }

    /// <summary>In the middle, at the same share of the height on every screen.</summary>
    public StartPicture Logo(float y, float scale, float glowRadius = 0)
    {
        var height = 1 - y / Canvas.DesignSize.Y;
        if (glowRadius > 0)
            Object.Parent!.AddPicture("glow", Color.White.WithAlpha(0.5f)).PlaceAt(0.5f, height, 0, 0, 2 * glowRadius, 2 * glowRadius);
        var logo = Object.Parent!.AddPicture("logo");
        var size = logo.Sprite!.Size * scale;
        logo.PlaceAt(0.5f, height, 0, 0, size.X, size.Y);
        return this;
    }

    protected override void Enabled()
    {
        Screen.Info.Resized += Cover;
        Cover();
    }

    protected override void Disabled() => Screen.Info.Resized -= Cover;

    private static void Stand(Box box, float height)
    {
        box.AnchorMin = box.AnchorMax = box.Pivot = new Vector2(0.5f, height);
        box.SizeDelta = Canvas.DesignSize;
        box.AnchoredPosition = Vector2.Zero;
    }

    private void Cover()
    {
        var screen = Screen.Size / Canvas.ScreenScale(Screen.Size);
        var scale = screen / Canvas.DesignSize;
        Object.LocalScale = new Vector2(scale.Y);
        // An event brings its own picture.
        var scenery = Get<Image>()!.Sprite.Beside();
        foreach (var beside in _besides)
        {
            beside.Sprite = scenery;
            beside.Object.Active = scale.X > scale.Y;
        }
    }
}
