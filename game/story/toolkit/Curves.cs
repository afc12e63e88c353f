using System.Numerics;

namespace StorySequence;

/// <summary>One curve that many frames share.</summary>
public class StorySequenceCurveAsset(Curve curve) : DataAsset
{
    public Curve Curve => curve;
}

public static class TweenCurveInterpolatorDefault
{
    /// <summary>From 0 to 1, with a soft start and a soft end.</summary>
    public static Curve Curve => Curve.Soft();

    /// <summary>Up to 1 in the middle, and down again.</summary>
    public static Curve Arc => new(new CurveKey(0, 0), new CurveKey(0.5f, 1), new CurveKey(1, 0));
}

/// <summary>Drives a value from a start to an end along a curve, which may overshoot both.</summary>
public abstract class TweenCurveInterpolatorBase<T>(T start, T end, Action<T> setter, Curve curve)
{
    private float _value;
    private Tween? _currentTween;

    /// <summary>Begins at the start again, whatever was under way.</summary>
    public Tween CreateTween(float durationInSeconds)
    {
        _currentTween?.Kill();
        _value = 0;
        return _currentTween = Tweens.To(Get, Set, 1, durationInSeconds).Eased(Ease.Linear).OnComplete(HandleOnComplete);
    }

    public float Get() => _value;

    public void Set(float newValue)
    {
        _value = newValue;
        Apply();
    }

    public void Apply() => setter(Interpolate(start, end, curve.At(_value)));

    public void HandleOnComplete() => _currentTween = null;

    protected abstract T Interpolate(T from, T to, float value);
}

public class TweenCurveInterpolatorFloat(float start, float end, Action<float> setter, Curve curve) : TweenCurveInterpolatorBase<float>(start, end, setter, curve)
{
    protected override float Interpolate(float from, float to, float value) => (to - from) * value + from;
}

public class TweenCurveInterpolatorVector3(Vector3 start, Vector3 end, Action<Vector3> setter, Curve curve) : TweenCurveInterpolatorBase<Vector3>(start, end, setter, curve)
{
    protected override Vector3 Interpolate(Vector3 from, Vector3 to, float value) => from + (to - from) * value;
}

public class TweenCurveInterpolatorQuaternion(Quaternion start, Quaternion end, Action<Quaternion> setter, Curve curve)
    : TweenCurveInterpolatorBase<Quaternion>(start, end, setter, curve)
{
    /// <summary>Turns an object about the view axis, the only one that the flat world has.</summary>
    public static TweenCurveInterpolatorQuaternion Turning(SceneObject turned, float toDegrees, Curve? curve) => new(
        AboutViewAxis(turned.Rotation), AboutViewAxis(toDegrees),
        rotation => turned.Rotation = float.RadiansToDegrees(2 * MathF.Atan2(rotation.Z, rotation.W)),
        curve ?? TweenCurveInterpolatorDefault.Curve);

    protected override Quaternion Interpolate(Quaternion from, Quaternion to, float value) => Quaternion.Lerp(from, to, value);

    private static Quaternion AboutViewAxis(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));
}

/// <summary>Waits that all routines share.</summary>
public static class Yielders
{
    private static readonly HostLocal<Dictionary<float, Wait>> TimeInterval = new(() => []);

    public static Wait EndOfFrame => Wait.EndOfFrame;

    /// <summary>The fixed steps of a frame come before its routines.</summary>
    public static Wait FixedUpdate => Wait.Frame;

    public static Wait Seconds(float seconds) =>
        TimeInterval.Value.TryGetValue(seconds, out var known) ? known : TimeInterval.Value[seconds] = Wait.Seconds(seconds);
}
