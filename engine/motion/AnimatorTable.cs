namespace Engine;

/// <summary>
/// The states of an animator, their clips and the ways between them, written once in code and shared by all who use it.
/// A condition is the name of a bool or trigger; "!name" asks for a bool that is not set.
/// </summary>
public sealed class AnimatorTable : IShared
{
    private readonly List<AnimatorState> _states = [];
    private readonly List<AnimatorWay> _ways = [];
    private readonly List<(string Name, bool IsTrigger, bool Value)> _parameters = [];

    public AnimatorTable Bool(string name, bool value = false)
    {
        _parameters.Add((name, false, value));
        return this;
    }

    public AnimatorTable Trigger(string name)
    {
        _parameters.Add((name, true, false));
        return this;
    }

    /// <summary>Adds a state; the first one added is where an animator begins.</summary>
    public AnimatorTable State(string name, MotionClip? clip = null, float speed = 1, Action<StateAnimator>? entered = null)
    {
        _states.Add(new AnimatorState(name, clip, speed, entered));
        return this;
    }

    /// <summary>Leaves a state for another as soon as all conditions hold.</summary>
    public AnimatorTable Go(string from, string to, params string[] when) => Add(from, to, false, when);

    /// <summary>Leaves any state; the one that plays already begins anew only for a trigger.</summary>
    public AnimatorTable GoFromAny(string to, params string[] when) => Add(null, to, false, when);

    /// <summary>Leaves a state when its clip has ended and all conditions hold.</summary>
    public AnimatorTable GoAtEnd(string from, string to, params string[] when) => Add(from, to, true, when);

    internal List<AnimatorState> States => _states;

    internal List<AnimatorWay> Ways => _ways;

    internal int ParameterCount => _parameters.Count;

    internal int Find(string parameter)
    {
        for (var i = 0; i < _parameters.Count; i++)
            if (_parameters[i].Name == parameter)
                return i;
        return -1;
    }

    internal int IndexOf(string state) => _states.FindIndex(s => s.Name == state);

    internal bool IsTrigger(int parameter) => _parameters[parameter].IsTrigger;

    internal bool StartValue(int parameter) => _parameters[parameter].Value;

    private AnimatorTable Add(string? from, string to, bool atEnd, string[] when)
    {
        var conditions = new (int Parameter, bool Value)[when.Length];
        for (var i = 0; i < when.Length; i++)
        {
            var parameter = Find(when[i].TrimStart('!'));
            if (parameter < 0)
                throw new ArgumentException($"There is no parameter \"{when[i]}\" in the table: name it first.", nameof(when));
            conditions[i] = (parameter, !when[i].StartsWith('!'));
        }
        _ways.Add(new AnimatorWay(from is null ? -1 : Known(from), Known(to), atEnd, conditions));
        return this;
    }

    private int Known(string state)
    {
        var index = IndexOf(state);
        return index >= 0 ? index : throw new ArgumentException($"There is no state \"{state}\" in the table: name it first.", nameof(state));
    }
}

internal sealed record AnimatorState(string Name, MotionClip? Clip, float Speed, Action<StateAnimator>? Entered);

internal sealed record AnimatorWay(int From, int To, bool AtEnd, (int Parameter, bool Value)[] When);
