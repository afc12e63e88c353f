/*
 * Plays a clip on one object by setting its tracks to a time and making the calls that this time
 * has passed. Begin comes first, then Advance for each step; both show the new time before they
 * make the calls that lead up to it. NamedCalls turns a call's method name into a delegate over
 * the object's components, and remembers the reflection lookups for all runs.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>One clip playing on one object.</summary>
internal sealed class ClipRun
{
    private readonly SceneObject _root;
    private readonly object?[] _targets;
    private readonly Action?[] _calls;
    private float _time;

    public ClipRun(MotionClip clip, SceneObject root, ClipWrap? wrap = null)
    {
        Clip = clip;
        Wrap = wrap ?? clip.Wrap;
        _root = root;
        // Both arrays match the clip's lists by index, so the clip should be complete before a run
        // of it is made.
        _targets = new object?[clip.Tracks.Count];
        _calls = new Action?[clip.Calls.Count];
    }

    public MotionClip Clip { get; }

    public ClipWrap Wrap { get; set; }

    public float Time
    {
        get => _time;
        set => _time = value;
    }

    /// <summary>Whether a clip that ends has reached its end.</summary>
    public bool IsOver => Wrap != ClipWrap.Loop && _time >= Clip.Seconds;

    /// <summary>From the beginning, with the calls at time 0.</summary>
    public void Begin()
    {
        _time = 0;
        Show();
        // Tell leaves out its lower bound, so starting from 0 would miss the calls at 0.
        Tell(float.NegativeInfinity, 0);
    }

    /// <summary>Goes on, shows the new time and makes the calls that were passed, those of every loop.</summary>
    public void Advance(float seconds)
    {
        var length = Clip.Seconds;
        var from = _time;
        var to = from + seconds;
        // A loop without length would never leave the while below, so it is held at its end
        // instead.
        if (Wrap == ClipWrap.Loop && length > 0)
        {
            while (to >= length)
            {
                // With a length of 1, going 0.3 on from 0.9 makes the calls after 0.9 up to 1,
                // then those from the start up to 0.2.
                Tell(from, length);
                to -= length;
                from = float.NegativeInfinity;
            }
        }
        else
        {
            to = MathF.Min(to, length);
        }
        _time = to;
        Show();
        Tell(from, to);
    }

    public void Show()
    {
        for (var i = 0; i < _targets.Length; i++)
        {
            // Looked up again once the target is gone, so a child that was replaced is picked up.
            if (!_targets[i].IsAlive())
                _targets[i] = Clip.Tracks[i].Find(_root);
            if (_targets[i] is { } target)
                Clip.Tracks[i].Show(target, _time);
        }
    }

    private void Tell(float after, float until)
    {
        for (var i = 0; i < _calls.Length; i++)
        {
            var at = Clip.Calls[i].Time;
            // Resolved when first due and kept for this run; components added later are not
            // called.
            if (at > after && at <= until)
                GameHost.Current.Guard(_calls[i] ??= NamedCalls.Find(_root, Clip.Calls[i], Clip.Name));
        }
    }
}

/// <summary>Finds methods of components by name, as clips call them.</summary>
internal static class NamedCalls
{
    private static readonly ConcurrentDictionary<(Type Type, string Name, bool WithArgument), MethodInfo?> Known = new();

    public static Action Find(SceneObject root, ClipCall call, string clip)
    {
        Action? found = null;
        foreach (var component in root.Components)
        {
            if (Known.GetOrAdd((component.GetType(), call.Method, call.Argument is not null), Look) is not { } method)
                continue;
            // The argument's type is known only at run time, hence Invoke; the flag lets an
            // exception through unwrapped.
            if (call.Argument is { } argument)
                found += () => method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, [argument], null);
            else
                found += method.CreateDelegate<Action>(component);
        }
        return found ?? (() => Log.Error($"The clip {clip} calls {call.Method}, but {root.Name} has no component with such a method."));
    }

    private static MethodInfo? Look((Type Type, string Name, bool WithArgument) wanted)
    {
        // Goes up type by type because GetMethods does not return a base type's private methods;
        // the most derived match wins.
        for (var type = wanted.Type; type is not null; type = type.BaseType)
            foreach (var method in type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (method.Name == wanted.Name && method.ReturnType == typeof(void) && method.GetParameters().Length == (wanted.WithArgument ? 1 : 0))
                    return method;
        return null;
    }
}
