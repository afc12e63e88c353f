namespace Engine;

/// <summary>One point of a curve with the slopes at which the curve comes and goes.</summary>
[Record("CurveKey")]
public sealed class CurveKey
{
    [Stored] private float _time;
    [Stored] private float _value;
    [Stored] private float _inSlope;
    [Stored] private float _outSlope;

    public CurveKey() { }

    public CurveKey(float time, float value, float inSlope = 0, float outSlope = 0)
    {
        _time = time;
        _value = value;
        _inSlope = inSlope;
        _outSlope = outSlope;
    }

    public float Time => _time;

    public float Value => _value;

    public float InSlope => _inSlope;

    public float OutSlope => _outSlope;
}

/// <summary>A hand-drawn course of a value, smooth between its keys; it may leave the range from 0 to 1.</summary>
[Record("Curve")]
public sealed class Curve
{
    [Stored] private CurveKey[] _keys = [];

    public Curve() { }

    /// <summary>The keys in the order of their times.</summary>
    public Curve(params CurveKey[] keys) => _keys = keys;

    public IReadOnlyList<CurveKey> Keys => _keys;

    /// <summary>From one value to another in a straight line, over a time of 0 to 1.</summary>
    public static Curve Straight(float from = 0, float to = 1) =>
        new(new CurveKey(0, from, to - from, to - from), new CurveKey(1, to, to - from, to - from));

    /// <summary>From one value to another, with a soft start and a soft end.</summary>
    public static Curve Soft(float from = 0, float to = 1) => new(new CurveKey(0, from), new CurveKey(1, to));

    /// <summary>The value at a time; before the first and after the last key it stands still.</summary>
    public float At(float time)
    {
        if (_keys.Length == 0)
            return 0;
        if (time <= _keys[0].Time)
            return _keys[0].Value;
        for (var i = 1; i < _keys.Length; i++)
            if (time < _keys[i].Time)
                return Between(_keys[i - 1], _keys[i], time);
        return _keys[^1].Value;
    }

    private static float Between(CurveKey from, CurveKey to, float time)
    {
        var span = to.Time - from.Time;
        var t = (time - from.Time) / span;
        // An endless slope marks a step.
        if (float.IsInfinity(from.OutSlope) || float.IsInfinity(to.InSlope))
            return from.Value;
        var t2 = t * t;
        var t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * span * from.OutSlope
            + (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * span * to.InSlope;
    }
}
