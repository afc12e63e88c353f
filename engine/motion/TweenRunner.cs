/*
 * Keeps a host's tweens in a list and moves them once a frame; it also holds the tweens that
 * follow a path or turn an object. A tween adds itself in its constructor, and the step then
 * drives it until it is over or belongs to a sequence. Ending one elsewhere only marks it; a later
 * step drops it from the list.
 */
using System.Numerics;

namespace Engine;

/// <summary>Steps all running tweens of a host, oldest first, and forgets those that ended.</summary>
internal sealed class TweenRunner
{
    private readonly List<Tween> _running = [];

    public TweenRunner() => GameHost.Current.During(FrameStage.Tweens, Step);

    public int Count => _running.Count;

    public void Add(Tween tween) => _running.Add(tween);

    public bool Any(object target)
    {
        foreach (var tween in _running)
            if (tween.IsAlive && Tweens.Moves(tween, target))
                return true;
        return false;
    }

    public void End(object target, bool complete)
    {
        // Goes by index, since completion callbacks may start tweens and lengthen the list, which
        // would break a foreach.
        for (var i = 0; i < _running.Count; i++)
            Tweens.End(_running[i], target, complete);
    }

    public void CompleteAll()
    {
        // The count is taken first, so tweens begun by completion callbacks are left running.
        var count = _running.Count;
        for (var i = 0; i < count; i++)
            if (_running[i].Parent is null)
                _running[i].Complete();
    }

    private void Step()
    {
        var host = GameHost.Current;
        // What a callback starts has its first step in the next frame.
        var count = _running.Count;
        // Survivors move down in order: of A, B and C with B over, C goes to place 1 and one place
        // is removed. Tweens added meanwhile lie behind the count and slide down after them.
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var tween = _running[i];
            if (tween.Parent is null && Step(tween, tween.IsUnscaled ? host.UnscaledDelta : host.Delta))
                _running[kept++] = tween;
        }
        if (kept < count)
            _running.RemoveRange(kept, count - kept);
    }

    private static bool Step(Tween tween, float delta)
    {
        try
        {
            return tween.Step(delta);
        }
        catch (Exception exception)
        {
            // A tween that throws is killed and dropped, so the others still get their step.
            Log.Exception(exception);
            tween.Kill();
            return false;
        }
    }
}

public static partial class Tweens
{
    internal static bool Moves(Tween tween, object target) =>
        tween.Target == target || (tween is Sequence sequence && sequence.Moves(target));

    internal static void End(Tween tween, object target, bool complete)
    {
        if (!tween.IsAlive)
            return;
        if (tween.Target == target)
            tween.Kill(complete);
        else if (tween is Sequence sequence)
            sequence.EndParts(target, complete);
    }
}

/// <summary>Follows straight lines between points, at an even speed.</summary>
internal sealed class PathTween : Tween
{
    private readonly SceneObject _moved;
    private readonly Vector2[] _points;
    private readonly float[] _reached;

    public PathTween(SceneObject moved, IReadOnlyList<Vector2> points, float seconds) : base(moved, seconds)
    {
        _moved = moved;
        _points = [.. points];
        _reached = new float[_points.Length];
        for (var i = 1; i < _points.Length; i++)
            _reached[i] = _reached[i - 1] + Vector2.Distance(_points[i - 1], _points[i]);
    }

    private protected override void Show(float share)
    {
        if (_points.Length == 0)
            return;
        var way = share * _reached[^1];
        var next = 1;
        // Points (0,0), (3,0), (3,4) have distances 0, 3, 7. Share 0.5 gives 3.5, so next becomes
        // 2 and the object stands an eighth along the second line, at (3, 0.5).
        while (next < _points.Length - 1 && _reached[next] < way)
            next++;
        if (next >= _points.Length || _reached[next] == _reached[next - 1])
            _moved.LocalPosition = _points[^1];
        else
            _moved.LocalPosition = Vector2.Lerp(_points[next - 1], _points[next], (way - _reached[next - 1]) / (_reached[next] - _reached[next - 1]));
    }
}

/// <summary>Turns an object to an angle the shorter way round.</summary>
internal sealed class TurnTween(SceneObject turned, float degrees, float seconds) : Tween(turned, seconds)
{
    private float _start;
    private float _way;

    private protected override void Begin()
    {
        _start = turned.LocalRotation;
        // From 350 to 10 the difference of -340 becomes 20, the shorter way; at share 1 Show
        // writes 10, not 370.
        _way = MathF.IEEERemainder(degrees - _start, 360);
    }

    private protected override void Show(float share) => turned.LocalRotation = share == 1 ? degrees : _start + _way * share;
}
