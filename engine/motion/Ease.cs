namespace Engine;

/// <summary>The named easings; content files name them too.</summary>
public enum Ease
{
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
}

/// <summary>Turns a share of the time into a share of the way.</summary>
public static class Easing
{
    /// <summary>0 at 0 and 1 at 1; the "back" kinds overshoot in between.</summary>
    public static float At(this Ease ease, float time)
    {
        if (ease == Ease.Linear || time <= 0 || time >= 1)
            return time;
        // The others come in threes: gathering speed, losing it, both.
        var family = ((int)ease - 1) / 3;
        return (((int)ease - 1) % 3) switch
        {
            0 => In(family, time),
            1 => 1 - In(family, 1 - time),
            _ when time < 0.5f => In(family, 2 * time) / 2,
            _ => 1 - In(family, 2 - 2 * time) / 2,
        };
    }

    private static float In(int family, float t) => family switch
    {
        0 => 1 - MathF.Cos(t * MathF.PI / 2),
        1 => t * t,
        2 => t * t * t,
        3 => t * t * t * t,
        4 => t * t * t * t * t,
        5 => 1 - MathF.Sqrt(MathF.Max(0, 1 - t * t)),
        6 => t * t * (2.70158f * t - 1.70158f),
        _ => 1 - Bounce(1 - t),
    };

    private static float Bounce(float t)
    {
        const float strength = 7.5625f;
        const float width = 2.75f;
        if (t < 1 / width)
            return strength * t * t;
        var (middle, height) = t < 2 / width ? (1.5f, 0.75f) : t < 2.5f / width ? (2.25f, 0.9375f) : (2.625f, 0.984375f);
        t -= middle / width;
        return strength * t * t + height;
    }
}
