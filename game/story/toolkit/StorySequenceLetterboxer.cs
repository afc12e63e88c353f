using System.Numerics;

namespace StorySequence;

/// <summary>Bars above and below the picture on a screen that is narrower than it. They follow the window.</summary>
public class StorySequenceLetterboxer : Component
{
    public const float idealAspectRatio = 0.56f;

    /// <summary>Beyond 1, a bar reaches over the edge of the screen.</summary>
    [Stored] public float coverageMultiplier = 2;

    [Stored] public Image? topBar;
    [Stored] public Image? bottomBar;

    public static bool LetterboxingRequired => ScreenSize.GetScreenSize() is var screen && screen.X / screen.Y < idealAspectRatio;

    public bool Valid => topBar is not null && bottomBar is not null;

    public void MoveIn()
    {
        if (!Valid)
        {
            if (LetterboxingRequired)
                Logs.Log(LogSeverity.Log, "Letterboxer attempting to move in with missing components");
            return;
        }
        var screen = ScreenSize.GetScreenSize();
        var band = LetterboxingRequired ? (screen.Y - screen.X / idealAspectRatio) / 2 / Canvas.ScreenScale(screen) : 0;
        Place(topBar!.Box, -band);
        Place(bottomBar!.Box, band);

        void Place(Box bar, float y)
        {
            bar.AnchoredPosition = new Vector2(bar.AnchoredPosition.X, y);
            bar.Height = band * coverageMultiplier;
        }
    }

    protected override void Enabled() => Screen.Info.Resized += MoveIn;

    protected override void Disabled() => Screen.Info.Resized -= MoveIn;
}

public static class ScreenSize
{
    /// <summary>In pixels.</summary>
    public static Vector2 GetScreenSize() => Screen.Size;
}
