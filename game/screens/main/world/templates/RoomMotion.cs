using System.Numerics;

namespace Vessick.Presentation;

/// <summary>How things in and around the rooms move.</summary>
internal static class RoomMotion
{
    /// <summary>Something waits to be pressed.</summary>
    public static readonly MotionClip Beat = new MotionClip("Beat", 0.9f, ClipWrap.Loop).Scale("", (0, 1), (0.45f, 1.08f), (0.9f, 1));

    /// <summary>Something is there all of a sudden.</summary>
    public static readonly MotionClip Appear = new MotionClip("Appear", 0.2f).Move<SceneObject>("", SetSize, Ease.OutBack, (0, 0.4f), (0.2f, 1));

    /// <summary>White light that is gone at once.</summary>
    public static readonly MotionClip Flash = new MotionClip("Flash", 0.38f)
        .Move<Image>("", static (light, alpha) => light.Alpha = alpha, Ease.OutQuad, (0, 1), (0.08f, 1), (0.38f, 0));

    /// <summary>Gloamlings blink now and then.</summary>
    public static readonly MotionClip Blink = new MotionClip("Blink", 3.7f, ClipWrap.Loop)
        .Move<SceneObject>("", SetHeight, Ease.Linear, (0, 1), (2.6f, 1), (2.67f, 0.08f), (2.74f, 1), (2.9f, 1), (2.97f, 0.08f), (3.04f, 1));

    /// <summary>Hangs on a chain, a thread or a hoist.</summary>
    public static MotionClip Swing(float degrees, float seconds) => new MotionClip("Swing", seconds, ClipWrap.Loop)
        .Move<SceneObject>("", SetTurn, Ease.InOutSine, (0, -degrees), (seconds / 2, degrees), (seconds, -degrees));

    public static MotionClip Turn(float seconds) => new MotionClip("Turn", seconds, ClipWrap.Loop)
        .Move<SceneObject>("", SetTurn, Ease.Linear, (0, 0), (seconds, -360));

    public static MotionClip Stretch(float from, float to, float seconds) => new MotionClip("Stretch", seconds, ClipWrap.Loop)
        .Move<SceneObject>("", SetHeight, Ease.InOutSine, (0, from), (seconds / 2, to), (seconds, from));

    /// <summary>Beats wings while it drifts.</summary>
    public static MotionClip Flutter(float drift, float rise, float seconds) => new MotionClip("Flutter", seconds, ClipWrap.Loop)
        .Move<SceneObject>("", SetX, Ease.InOutSine, (0, -drift), (seconds / 2, drift), (seconds, -drift))
        .Move<SceneObject>("", SetY, Ease.InOutSine, (0, 0), (seconds / 4, rise), (seconds / 2, 0), (seconds * 3 / 4, -rise), (seconds, 0));

    public static MotionClip Wings(float seconds) => new MotionClip("Wings", seconds, ClipWrap.Loop)
        .Move<SceneObject>("Picture", SetWidth, Ease.InOutSine, (0, 1), (seconds / 2, 0.35f), (seconds, 1));

    /// <summary>Rises, grows and fades: steam, fog, echoes, stars, notes.</summary>
    public static MotionClip Rise(float height, float from, float to, float seconds, float turn = 0, float rest = 0) =>
        new MotionClip("Rise", seconds + rest, ClipWrap.Loop)
            .Move<SceneObject>("", SetY, Ease.OutQuad, (0, 0), (seconds, height))
            .Move<SceneObject>("", SetTurn, Ease.Linear, (0, 0), (seconds, turn))
            .Move<SceneObject>("", SetSize, Ease.OutQuad, (0, from), (seconds, to))
            .Move<WorldSprite>("Picture", SetAlpha, Ease.Linear, (0, 0), (seconds * 0.2f, 1), (seconds * 0.55f, 1), (seconds, 0));

    /// <summary>Shows for a moment, twice.</summary>
    public static MotionClip Spark(float seconds) => new MotionClip("Spark", seconds, ClipWrap.Loop)
        .Hold<WorldSprite, float>("Picture", SetAlpha, (0, 0), (seconds - 0.4f, 1), (seconds - 0.32f, 0), (seconds - 0.2f, 1), (seconds - 0.12f, 0));

    /// <summary>Jumps up and plops back, and rests.</summary>
    public static MotionClip Hop(float height, float turn, float seconds, float every) => new MotionClip("Hop", every, ClipWrap.Loop)
        .Move<SceneObject>("", SetY, Ease.OutQuad, (0, 0), (seconds / 2, height))
        .Move<SceneObject>("", SetY, Ease.InQuad, (seconds / 2, height), (seconds, 0))
        .Move<SceneObject>("", SetTurn, Ease.InOutSine, (0, 0), (seconds / 2, turn), (seconds, 0));

    /// <summary>Cannot decide which way to point.</summary>
    public static MotionClip Waver(params float[] degrees)
    {
        var keys = new (float, float)[degrees.Length * 2 + 1];
        for (var i = 0; i < degrees.Length; i++)
        {
            keys[i * 2] = (i * 0.5f, degrees[i]);
            keys[i * 2 + 1] = (i * 0.5f + 0.25f, degrees[i]);
        }
        var end = degrees.Length * 0.5f + 1;
        keys[^1] = (end, degrees[0]);
        return new MotionClip("Waver", end, ClipWrap.Loop).Move<SceneObject>("", SetTurn, Ease.OutBack, keys);
    }

    public static MotionClip Glint(float seconds, float every) => new MotionClip("Glint", every, ClipWrap.Loop)
        .Move<SceneObject>("", SetSize, Ease.InOutSine, (0, 0), (seconds / 2, 1), (seconds, 0))
        .Move<SceneObject>("", SetTurn, Ease.Linear, (0, 0), (seconds, 45));

    /// <summary>A shade that falls over the room twice, now and then: no lamp is quite sure of itself.</summary>
    public static MotionClip Flicker(float every) => new MotionClip("Flicker", every, ClipWrap.Loop)
        .Hold<Image, float>("", static (shade, alpha) => shade.Alpha = alpha, (0, 0), (every - 0.36f, 0.2f), (every - 0.29f, 0), (every - 0.15f, 0.13f), (every - 0.06f, 0));

    private static void SetHeight(SceneObject o, float value) => o.LocalScale = o.LocalScale with { Y = value };

    private static void SetWidth(SceneObject o, float value) => o.LocalScale = o.LocalScale with { X = value };

    private static void SetSize(SceneObject o, float value) => o.LocalScale = new Vector2(value);

    private static void SetTurn(SceneObject o, float value) => o.LocalRotation = value;

    private static void SetX(SceneObject o, float value) => o.LocalPosition = o.LocalPosition with { X = value };

    private static void SetY(SceneObject o, float value) => o.LocalPosition = o.LocalPosition with { Y = value };

    private static void SetAlpha(WorldSprite sprite, float value) => sprite.Alpha = value;
}
