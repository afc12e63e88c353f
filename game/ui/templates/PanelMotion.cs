using System.Numerics;

namespace Marrowby.UI;

/// <summary>How panels come and go. Their animators play the first state whenever the panel is switched on.</summary>
public static class PanelMotion
{
    /// <summary>Plays in place of a screen's entrance when it replaces another one: there is no tower behind it to fade in from.</summary>
    private const string Turn = "Turn";

    /// <summary>Pops up, and is gone quickly.</summary>
    public static readonly AnimatorTable Dialog = Table(PopUp(), PopDown());

    /// <summary>The same with light behind the frame.</summary>
    public static readonly AnimatorTable Triumph = Table(PopUp().Fade("Light", (0, 0), (0.22f, 1)), PopDown().Fade("Light", (0, 1), (0.14f, 0)));

    /// <summary>Slides up from the bar at the bottom, and fades with its wall.</summary>
    public static readonly AnimatorTable Screen = Table(
        SlideUp("Open").Fade("", (0, 0.4f), (0.1f, 1)),
        new MotionClip("Close", 0.14f)
            .Rise("", Ease.InQuad, (0, 0), (0.14f, -120))
            .Fade("", (0, 1), (0.14f, 0)))
        .State(Turn, SlideUp(Turn).Fade("", (0, 1)).Hold<CanvasGroup, bool>("Frame", SetTouchable, (0, true)));

    /// <summary>The lower half of the screen: drops out of the picture when it is done with.</summary>
    public static readonly AnimatorTable Desk = Table(
        SlideUp("Open"),
        new MotionClip("Close", 0.36f).Rise("", Ease.InOutCubic, (0, 0), (0.36f, -1300)));

    /// <summary>Fades over all the rest, and is gone before what it gave has arrived.</summary>
    public static readonly AnimatorTable Celebration = Table(
        new MotionClip("Open", 0.16f).Fade("Frame", (0, 0), (0.16f, 1)),
        new MotionClip("Close", 0.14f).Fade("Frame", (0, 1), (0.14f, 0)));

    /// <summary>For a screen that has just been shown in place of another one.</summary>
    public static void TurnTo(IPanel screen) => (screen as Component)?.Get<StateAnimator>()?.Play(Turn);

    private static MotionClip PopUp() => new MotionClip("Open", 0.22f)
        .Move<SceneObject>("Frame", static (frame, time) => SetScale(frame, float.Lerp(0.85f, 1, Overshoot(time))), Ease.Linear, (0, 0), (0.22f, 1))
        .Fade("Frame", (0, 0), (0.12f, 1))
        .Move<Image>("Dim", SetDim, Ease.OutQuad, (0, 0), (0.16f, 1));

    private static MotionClip PopDown() => new MotionClip("Close", 0.14f)
        .Move<SceneObject>("Frame", SetScale, Ease.InQuad, (0, 1), (0.14f, 0.92f))
        .Fade("Frame", (0, 1), (0.14f, 0))
        .Move<Image>("Dim", SetDim, Ease.InQuad, (0, 1), (0.14f, 0));

    private static MotionClip SlideUp(string name) => new MotionClip(name, 0.24f).Rise("", Ease.OutCubic, (0, -120), (0.24f, 0));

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
