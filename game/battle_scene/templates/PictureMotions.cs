/*
 * Defines how effect pictures move in a fight. Each motion pairs its length in seconds with a
 * function that puts the picture in its starting pose and inserts tweens into the sequence it is
 * handed. Grow, Drop and Rock return that sequence, so they can be nested, and Fade comes last and
 * takes the picture away. Times given to Insert count from the start of the sequence, so steps may
 * overlap. In each motion the start of the fade plus its duration equals the stated length, as in
 * Pop with 0.19 + 0.15 = 0.34; change them together.
 */
using System.Numerics;
using static Vessick.DependencyInjection.EffectParts;

namespace Vessick.DependencyInjection;

/// <summary>The ways in which the pictures of a fight move. Forwards is to the right; lengths are design pixels.</summary>
public static class PictureMotions
{
    public static readonly PictureMotion Pop = new(0.34f, static (steps, picture) => Fade(Grow(steps, picture), picture, 0.19f, 0.15f));

    /// <summary>Turns with the arm.</summary>
    public static readonly PictureMotion Swipe = new(0.2f, static (steps, picture) =>
    {
        // Sweeps through 50 degrees, from 25 to -25. The fade starts at 0.13, shortly before the
        // turn ends at 0.16.
        picture.Object.LocalRotation = 25;
        Fade(steps.Insert(0, picture.Object.RotateTo(-25, 0.16f)), picture, 0.13f, 0.07f);
    });

    /// <summary>Comes down from above, lands after <see cref="FallSeconds"/>, and is squashed.</summary>
    public static readonly PictureMotion Fall = new(0.53f, static (steps, picture) => Fade(Drop(steps, picture), picture, 0.4f, 0.13f));

    /// <summary>
    /// Rocking starts on landing, at 0.18, and takes 0.33 seconds, so it is over at 0.51, just
    /// inside the length. Rock sets its first angle at once, so the picture already comes down
    /// tilted by -12 degrees.
    /// </summary>
    public static readonly PictureMotion FallAndRock = new(0.53f, static (steps, picture) =>
        Fade(Rock(Drop(steps, picture), picture, FallSeconds, 12), picture, 0.4f, 0.13f));

    /// <summary>Grows on the floor.</summary>
    public static readonly PictureMotion Spread = new(0.35f, static (steps, picture) =>
    {
        // Grows during the whole length, so it is still widening while it fades from 0.15 on.
        picture.Object.LocalScale = new Vector2(0.5f);
        Fade(steps.Insert(0, picture.Object.ScaleTo(1.2f, 0.35f)), picture, 0.15f, 0.2f);
    });

    /// <summary>A door: it swings shut in <see cref="SlamSeconds"/> and tips over.</summary>
    public static readonly PictureMotion Slam = new(0.48f, static (steps, picture) =>
    {
        // A tenth of the width makes the door look almost edge-on. It is shut at 0.12, stands
        // until 0.24, then turns and sinks together until 0.46.
        picture.Object.LocalScale = new Vector2(0.1f, 1);
        steps.Insert(0, picture.Object.ScaleXTo(1, SlamSeconds).Eased(Ease.InQuad))
            .Insert(0.24f, picture.Object.RotateTo(75, 0.22f).Eased(Ease.InQuad))
            .Insert(0.24f, picture.Object.LocalMoveTo(Pixels(-130, -80), 0.22f).Eased(Ease.InQuad));
        Fade(steps, picture, 0.36f, 0.12f);
    });

    /// <summary>A key that is wound twice.</summary>
    public static readonly PictureMotion Wind = new(0.6f, static (steps, picture) =>
    {
        picture.Object.LocalRotation = 90;
        // Four passes of 0.125 seconds fill the 0.5 before the fade. Going to -1 and back mirrors
        // the key and restores it, twice.
        Fade(steps.Insert(0, picture.Object.ScaleXTo(-1, 0.125f).Eased(Ease.InOutSine).Looped(4, yoyo: true)), picture, 0.5f, 0.1f);
    });

    /// <summary>Grows upwards from the ground.</summary>
    public static readonly PictureMotion Climb = new(0.75f, static (steps, picture) =>
    {
        (picture.Object.LocalScale, picture.Object.LocalPosition) = (new Vector2(1, 0.1f), Pixels(0, -picture.Sprite!.Size.Y * 0.45f));
        // Both tweens must keep the same time and easing, or the foot leaves the ground. For a
        // picture centred on its position, the lower edge starts at -0.45 - 0.05 = -0.5 of the
        // height, and half way it is at -0.225 - 0.275, again -0.5.
        Fade(steps.Insert(0, picture.Object.ScaleYTo(1, 0.6f)).Insert(0, picture.Object.LocalMoveTo(Vector2.Zero, 0.6f)), picture, 0.6f, 0.15f);
    });

    /// <summary>A bowl that is emptied.</summary>
    public static readonly PictureMotion Tip = new(0.3f, static (steps, picture) => Fade(steps.Insert(0, picture.Object.RotateTo(-130, 0.14f)), picture, 0.2f, 0.1f));

    /// <summary>
    /// The moment of landing: Drop squashes the picture from here on, and FallAndRock begins to
    /// rock.
    /// </summary>
    public const float FallSeconds = 0.18f;
    public const float SlamSeconds = 0.12f;
    public const float SnapSeconds = 0.1f;

    /// <summary>Lies there.</summary>
    public static PictureMotion Stay(float seconds) => new(seconds, (steps, picture) => Fade(steps, picture, seconds - 0.08f, 0.08f));

    /// <summary>Pops up and jerks to and fro.</summary>
    public static PictureMotion Rattle(float degrees, float seconds = 0.34f) => new(seconds, (steps, picture) =>
        Fade(Rock(Grow(steps, picture), picture, 0, degrees, seconds), picture, seconds - 0.1f, 0.1f));

    /// <summary>Runs forwards, or backwards and mirrored.</summary>
    public static PictureMotion Slide(float distance, float seconds = 0.2f) => new(seconds + 0.08f, (steps, picture) =>
    {
        // The sign of the distance does both jobs: Slide(-200) moves 200 to the left and mirrors
        // the picture.
        picture.FlipX = distance < 0;
        Fade(steps.Insert(0, picture.Object.LocalMoveTo(Pixels(distance, 0), seconds)), picture, seconds - 0.04f, 0.12f);
    });

    /// <summary>One of two that clap together in <see cref="SnapSeconds"/>; the one from below is upside down.</summary>
    public static PictureMotion Snap(float fromX, float fromY) => new(0.32f, (steps, picture) =>
    {
        (picture.Object.LocalPosition, picture.FlipY) = (Pixels(fromX, fromY), fromY < 0);
        // Stops at 30 percent of the way out, so a picture from 170 halts at 51 and two opposite
        // ones do not end up on the same spot. It waits there from 0.1 until the fade at 0.22.
        Fade(steps.Insert(0, picture.Object.LocalMoveTo(Pixels(fromX, fromY) * 0.3f, SnapSeconds).Eased(Ease.InQuad)), picture, 0.22f, 0.1f);
    });

    private static Sequence Grow(Sequence steps, WorldSprite picture)
    {
        picture.Object.LocalScale = new Vector2(0.4f);
        return steps.Insert(0, picture.Object.ScaleTo(1.1f, 0.09f));
    }

    private static Sequence Drop(Sequence steps, WorldSprite picture)
    {
        // Starts 400 above its place. The squash goes out and back in 0.06 seconds each way, so
        // the shape is restored at 0.3.
        picture.Object.LocalPosition = Pixels(0, 400);
        return steps.Insert(0, picture.Object.LocalMoveTo(Vector2.Zero, FallSeconds).Eased(Ease.InQuad))
            .Insert(FallSeconds, picture.Object.ScaleTo(new Vector2(1.15f, 0.85f), 0.06f).Looped(2, yoyo: true));
    }

    private static Sequence Rock(Sequence steps, WorldSprite picture, float at, float degrees, float seconds = 0.33f)
    {
        const float swing = 0.055f;
        // Starts at one extreme and swings to the other. The division drops any remainder: 0.34 /
        // 0.055 gives 6 swings, which last 0.33 seconds. An even number ends at the angle where it
        // began.
        picture.Object.LocalRotation = -degrees;
        return steps.Insert(at, picture.Object.RotateTo(degrees, swing).Eased(Ease.InOutSine).Looped((int)(seconds / swing), yoyo: true));
    }

    /// <summary>
    /// Returns nothing, unlike the other helpers, so it has to be the outermost call.
    /// </summary>
    private static void Fade(Sequence steps, WorldSprite picture, float at, float seconds) => steps.Insert(at, picture.FadeTo(0, seconds).Eased(Ease.Linear));
}
