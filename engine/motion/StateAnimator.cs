namespace Engine;

/// <summary>
/// Plays one state of a small table at a time. Parameters drive the transitions, which are taken in the animation stage of the same frame;
/// after it the state's name is final. Switching the object off resets everything, switching off only the animator keeps it.
/// </summary>
public class StateAnimator : Component, IMoving
{
    [Stored] private AnimatorTable? _table;
    [Stored] private bool? _unscaled;
    private bool[] _values = [];
    private int _state = -1;
    private ClipRun? _run;
    private bool _hasEnded;
    private bool _isOnCanvas;

    public AnimatorTable? Table
    {
        get => _table;
        set
        {
            if (_table == value)
                return;
            _table = value;
            Reset();
        }
    }

    /// <summary>The name of the state that plays now.</summary>
    public string StateName => State?.Name ?? "";

    public float Speed { get; set; } = 1;

    /// <summary>Whether it runs on while the game is paused; below a canvas it does, unless told otherwise.</summary>
    public bool IsUnscaled
    {
        get => _unscaled ?? _isOnCanvas;
        set => _unscaled = value;
    }

    /// <summary>Told with the state's name.</summary>
    public event Action<string>? StateEntered;

    public event Action<string>? StateLeft;

    /// <summary>Told when the clip of a state has ended.</summary>
    public event Action<string>? StateEnded;

    private AnimatorState? State => _state >= 0 ? _table!.States[_state] : null;

    public bool Has(string parameter) => _table is not null && _table.Find(parameter) >= 0;

    public bool GetBool(string parameter) => _table?.Find(parameter) is >= 0 and var index && Values[index];

    public void SetBool(string parameter, bool value) => Set(parameter, value);

    public void SetTrigger(string parameter) => Set(parameter, true);

    public void ResetTrigger(string parameter) => Set(parameter, false);

    /// <summary>Whether a trigger is set and no transition has used it yet.</summary>
    public bool IsPending(string trigger) => GetBool(trigger);

    /// <summary>Enters a state at once, whatever the transitions say.</summary>
    public void Play(string state)
    {
        var index = _table?.IndexOf(state) ?? -1;
        if (index < 0)
            Log.Warning($"{Object.Name} has no animation state {state}.");
        else
            Enter(index);
    }

    /// <summary>Back to before the first state, with all parameters as the table has them.</summary>
    public void Reset()
    {
        _state = -1;
        _run = null;
        _values = [];
    }

    protected internal override void Enabled()
    {
        _isOnCanvas = Object.FindAbove<Canvas>() is not null;
        MotionStage.Animators.Add(this);
    }

    protected internal override void Disabled()
    {
        MotionStage.Animators.Remove(this);
        if (!Object.ActiveInHierarchy)
            Reset();
    }

    void IMoving.Step(GameHost host)
    {
        if (_table is null || _table.States.Count == 0)
            return;
        if (_state < 0)
            Enter(0);
        else
            GoOn((IsUnscaled ? host.UnscaledDelta : host.Delta) * Speed * State!.Speed);
        // Several transitions may follow each other at once, but never for ever.
        for (var left = 2 * _table.States.Count; left > 0 && IsActiveAndEnabled && TakeWay(); left--)
        {
        }
    }

    private bool[] Values
    {
        get
        {
            if (_values.Length != _table!.ParameterCount)
            {
                _values = new bool[_table.ParameterCount];
                for (var i = 0; i < _values.Length; i++)
                    _values[i] = _table.StartValue(i);
            }
            return _values;
        }
    }

    private void Set(string parameter, bool value)
    {
        if (_table?.Find(parameter) is >= 0 and var index && Object.ActiveInHierarchy)
            Values[index] = value;
    }

    private void GoOn(float seconds)
    {
        if (_hasEnded)
            return;
        _run?.Advance(seconds);
        if (_run is { IsOver: false })
            return;
        _hasEnded = true;
        if (_run is not null)
            StateEnded.Each(StateName);
    }

    private bool TakeWay()
    {
        foreach (var way in _table!.Ways)
        {
            if (way.From >= 0 ? way.From != _state : way.To == _state && !HasTrigger(way))
                continue;
            if ((way.AtEnd && !_hasEnded) || !Holds(way))
                continue;
            foreach (var (parameter, _) in way.When)
                if (_table.IsTrigger(parameter))
                    Values[parameter] = false;
            Enter(way.To);
            return true;
        }
        return false;
    }

    private bool Holds(AnimatorWay way)
    {
        foreach (var (parameter, value) in way.When)
            if (Values[parameter] != value)
                return false;
        return true;
    }

    private bool HasTrigger(AnimatorWay way)
    {
        foreach (var (parameter, _) in way.When)
            if (_table!.IsTrigger(parameter))
                return true;
        return false;
    }

    private void Enter(int index)
    {
        if (State is { } old)
            StateLeft.Each(old.Name);
        _state = index;
        _hasEnded = false;
        var state = State!;
        _run = state.Clip is null ? null : new ClipRun(state.Clip, Object);
        _run?.Begin();
        StateEntered.Each(state.Name);
        state.Entered.Each(this);
    }
}
