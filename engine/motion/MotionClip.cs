namespace Engine;

public enum ClipWrap
{
    /// <summary>Stops at its end.</summary>
    Once,
    Loop,

    /// <summary>Goes on holding its last picture.</summary>
    Clamp,
}

/// <summary>
/// A short movement written down once for many objects: numbers that change over time, steps, and calls of methods by name.
/// Its tracks find what they move by the names of children ("Body/Icon"; an empty path is the object itself).
/// </summary>
public sealed class MotionClip : IShared
{
    private readonly List<ClipTrack> _tracks = [];
    private readonly List<ClipCall> _calls = [];

    public MotionClip(string name, float seconds, ClipWrap wrap = ClipWrap.Once)
    {
        Name = name;
        Seconds = seconds;
        Wrap = wrap;
    }

    public string Name { get; }

    public float Seconds { get; }

    public ClipWrap Wrap { get; }

    internal IReadOnlyList<ClipTrack> Tracks => _tracks;

    internal IReadOnlyList<ClipCall> Calls => _calls;

    /// <summary>Changes a number of a component (or of the object itself), eased from key to key.</summary>
    public MotionClip Move<T>(string path, Action<T, float> set, Ease ease, params (float Time, float Value)[] keys) where T : class
    {
        _tracks.Add(new NumberTrack<T>(path, set, ease, keys));
        return this;
    }

    public MotionClip Move<T>(string path, Action<T, float> set, params (float Time, float Value)[] keys) where T : class =>
        Move(path, set, Ease.InOutQuad, keys);

    /// <summary>Holds one value after the other, without anything between: a sprite, a flag.</summary>
    public MotionClip Hold<T, TValue>(string path, Action<T, TValue> set, params (float Time, TValue Value)[] keys) where T : class
    {
        _tracks.Add(new StepTrack<T, TValue>(path, set, keys));
        return this;
    }

    public MotionClip Scale(string path, params (float Time, float Value)[] keys) =>
        Move<SceneObject>(path, static (o, v) => o.LocalScale = new System.Numerics.Vector2(v), keys);

    /// <summary>The alpha of the canvas group at the path.</summary>
    public MotionClip Fade(string path, params (float Time, float Value)[] keys) =>
        Move<CanvasGroup>(path, static (g, v) => g.Alpha = v, keys);

    public MotionClip Show(string path, params (float Time, bool Value)[] keys) =>
        Hold<SceneObject, bool>(path, static (o, v) => o.Active = v, keys);

    /// <summary>Calls a method by name, on every component of the animated object that has it.</summary>
    public MotionClip Call(float time, string method, object? argument = null)
    {
        _calls.Add(new ClipCall(time, method, argument));
        _calls.Sort(static (a, b) => a.Time.CompareTo(b.Time));
        return this;
    }
}

internal sealed record ClipCall(float Time, string Method, object? Argument);

/// <summary>One property over the time of a clip.</summary>
internal abstract class ClipTrack
{
    public abstract object? Find(SceneObject root);

    public abstract void Show(object target, float time);

    protected static T? Find<T>(SceneObject root, string path) where T : class
    {
        SceneObject? at = root;
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            at = at?.Child(name);
        return at as T ?? at?.Get<T>();
    }
}

/// <summary>Moves a number from key to key along an ease.</summary>
internal sealed class NumberTrack<T>(string path, Action<T, float> set, Ease ease, (float Time, float Value)[] keys) : ClipTrack where T : class
{
    public override object? Find(SceneObject root) => Find<T>(root, path);

    public override void Show(object target, float time) => set((T)target, At(time));

    private float At(float time)
    {
        if (keys.Length == 0 || time <= keys[0].Time)
            return keys.Length == 0 ? 0 : keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
        {
            var (from, to) = (keys[i - 1], keys[i]);
            if (time < to.Time)
                return from.Value + (to.Value - from.Value) * ease.At((time - from.Time) / (to.Time - from.Time));
        }
        return keys[^1].Value;
    }
}

/// <summary>Holds each key's value until the next one.</summary>
internal sealed class StepTrack<T, TValue>(string path, Action<T, TValue> set, (float Time, TValue Value)[] keys) : ClipTrack where T : class
{
    public override object? Find(SceneObject root) => Find<T>(root, path);

    public override void Show(object target, float time)
    {
        for (var i = keys.Length - 1; i >= 0; i--)
        {
            if (time < keys[i].Time)
                continue;
            set((T)target, keys[i].Value);
            return;
        }
    }
}
