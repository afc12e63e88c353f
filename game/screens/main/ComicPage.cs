namespace Vessick.Presentation;

/// <summary>Keeps the page of a comic upright on wide screens, and its picture just large enough to fill it.</summary>
public class ComicPage : Component
{
    /// <summary>As on a screen of 3:4.</summary>
    private const float Widest = 1440;

    [Stored] public Box page = null!;
    [Stored] public Box picture = null!;

    protected override void LateUpdate()
    {
        var screen = Get<Box>()!.Size;
        var size = screen with { X = MathF.Min(screen.X, Widest) };
        page.Size = size;
        var scale = size / Canvas.DesignSize;
        picture.Size = Canvas.DesignSize * MathF.Max(scale.X, scale.Y);
    }
}
