using System.Numerics;

namespace Marrowby.UI;

/// <summary>How panels come and go. Their animators play the first state whenever the panel is switched on.</summary>
public static class PanelMotion
{
    /// <summary>A screen never fades away altogether: its wall would stand empty for a moment, or longer while its cards are being painted.</summary>
    private const float Faint = 0.3f;

    /// <summary>Pops up, and is gone quickly.</summary>
    public static readonly AnimatorTable Dialog = Table(
        new MotionClip("Open", 0.22f)
            .Move<SceneObject>("Frame", static (frame, time) => SetScale(frame, float.Lerp(0.85f, 1, Overshoot(time))), Ease.Linear, (0, 0), (0.22f, 1))
            .Fade("Frame", (0, 0), (0.12f, 1))
            .Move<Image>("Dim", SetDim, Ease.OutQuad, (0, 0), (0.16f, 1)),
        new MotionClip("Close", 0.14f)
            .Move<SceneObject>("Frame", SetScale, Ease.InQuad, (0, 1), (0.14f, 0.92f))
            .Fade("Frame", (0, 1), (0.14f, 0))
            .Move<Image>("Dim", SetDim, Ease.InQuad, (0, 1), (0.14f, 0)));

    /// <summary>Slides up from the bar at the bottom.</summary>
    public static readonly AnimatorTable Screen = Table(
        new MotionClip("Open", 0.24f)
            .Rise("", Ease.OutCubic, (0, -120), (0.24f, 0))
            .Fade("Frame", (0, Faint), (0.12f, 1)),
        new MotionClip("Close", 0.14f)
            .Rise("", Ease.InQuad, (0, 0), (0.14f, -120))
            .Fade("Frame", (0, 1), (0.14f, Faint)));

    /// <summary>Fades over all the rest, and is gone before what it gave has arrived.</summary>
    public static readonly AnimatorTable Celebration = Table(
        new MotionClip("Open", 0.16f).Fade("Frame", (0, 0), (0.16f, 1)),
        new MotionClip("Close", 0.14f).Fade("Frame", (0, 1), (0.14f, 0)));

    /// <summary>A panel that is on its way out takes no more presses: a double click must not claim or buy twice.</summary>
    private static AnimatorTable Table(MotionClip open, MotionClip close) => new AnimatorTable()
        .Trigger("Close")
        .State("Open", open.Hold<CanvasGroup, bool>("Frame", SetTouchable, (0, true)))
        .State("Closing", close.Hold<CanvasGroup, bool>("Frame", SetTouchable, (0, false)).Call(close.Seconds, nameof(Panel.HideComplete)))
        .GoFromAny("Closing", "Close");

    private static void SetTouchable(CanvasGroup frame, bool isTouchable) => frame.BlocksTouches = isTouchable;

    /// <summary>Swings a little less far than <see cref="Ease.OutBack"/>: a frame is a large thing.</summary>
    private static float Overshoot(float time)
    {
        const float swing = 1.3f;
        var left = 1 - time;
        return 1 - left * left * ((swing + 1) * left - swing);
    }

    private static void SetScale(SceneObject frame, float scale) => frame.LocalScale = new Vector2(scale);

    private static void SetDim(Image dim, float share) => dim.Alpha = Palette.Dim.A * share;
}
