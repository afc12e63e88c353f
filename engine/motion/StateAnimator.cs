namespace Engine;

/// <summary>
/// Plays one state of a small table at a time. Parameters drive the transitions, which are taken in the animation stage of the same frame;
/// after it the state's name is final. Switching the object off resets everything, switching off only the animator keeps it.
/// </summary>
public class StateAnimator : Component
{
    [Stored] private AnimatorTable? _table;
    [Stored] private bool? _unscaled;
    private bool[] _values = [];
    private int _state = -1;
    private ClipRun? _run;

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
    public string StateName { get; protected set; } = "";

    public float Speed { get; set; } = 1;

    /// <summary>Whether it runs on while the game is paused; below a canvas it does, unless told otherwise.</summary>
    public bool IsUnscaled
    {
        get => _unscaled ??= Object.FindAbove<Canvas>() is not null;
        set => _unscaled = value;
    }

    /// <summary>Told with the state's name.</summary>
    public event Action<string>? StateEntered;

    public event Action<string>? StateLeft;

    /// <summary>Told when the clip of a state has ended.</summary>
    public event Action<string>? StateEnded;

    public virtual bool Has(string parameter) => _table is not null && _table.Find(parameter) >= 0;

    public virtual bool GetBool(string parameter) => false;

    public virtual void SetBool(string parameter, bool value) { }

    public virtual void SetTrigger(string parameter) { }

    public virtual void ResetTrigger(string parameter) { }

    /// <summary>Whether a trigger is set and no transition has used it yet.</summary>
    public virtual bool IsPending(string trigger) => GetBool(trigger);

    /// <summary>Enters a state at once, whatever the transitions say.</summary>
    public void Play(string state) { }

    /// <summary>Back to the first state, with all parameters as the table has them.</summary>
    public void Reset() { }

    internal void Step(GameHost host) { }
}
