namespace Engine;

/// <summary>
/// Moves something over time. It runs by itself from the next tween stage on, reads its start value at its first step and ends silently
/// with its target. A routine can wait for it: <c>yield return</c> it.
/// </summary>
public abstract class Tween : Wait
{
    private float _delay;
    private int _loops = 1;
    private bool _yoyo;
    private Ease _ease = Ease.OutQuad;
    private Curve? _curve;
    private float _clock;
    private int _pass;
    private bool _started;
    private bool _shown;
    private bool _silent;
    private bool _finished;
    private Action? _onStep;
    private Action? _onComplete;

    protected Tween(object? target, float seconds)
    {
        Target = target;
        Length = MathF.Max(0, seconds);
        Tweens.Runner.Add(this);
    }

    /// <summary>What the tween is found by and ends with.</summary>
    public object? Target { get; private set; }

    /// <summary>Seconds of one pass, without the delay.</summary>
    public float Length { get; private protected set; }

    /// <summary>How fast it runs: 2 takes half the time.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>False from the moment it was killed or, unless kept, has ended.</summary>
    public bool IsAlive { get; private set; } = true;

    public bool IsComplete => _finished;

    /// <summary>Seconds since its beginning, the delay included.</summary>
    public float Elapsed => _clock;

    /// <summary>Everything, with the delay and all loops; endless for endless loops.</summary>
    public float TotalSeconds => _delay + (_loops < 0 ? float.PositiveInfinity : Length * _loops);

    internal bool IsUnscaled { get; private set; }

    internal Tween? Parent { get; set; }

    public Tween Eased(Ease ease)
    {
        _ease = ease;
        _curve = null;
        return this;
    }

    /// <summary>Follows a curve over a time of 0 to 1; without one it stays as it is.</summary>
    public Tween Eased(Curve? curve)
    {
        _curve = curve;
        return this;
    }

    /// <summary>Waits first; the start value is read after the delay.</summary>
    public Tween Delayed(float seconds)
    {
        _delay = MathF.Max(0, seconds);
        return this;
    }

    /// <summary>Runs several times, endlessly below 0; with yoyo every other pass runs back.</summary>
    public Tween Looped(int times, bool yoyo = false)
    {
        _loops = times < 0 ? -1 : Math.Max(1, times);
        _yoyo = yoyo;
        return this;
    }

    /// <summary>Runs on while the game is paused.</summary>
    public Tween Unscaled(bool unscaled = true)
    {
        IsUnscaled = unscaled;
        return this;
    }

    /// <summary>Names what the tween is found by and ends with.</summary>
    public Tween On(object? target)
    {
        Target = target;
        return this;
    }

    public Tween AtSpeed(float speed)
    {
        Speed = speed;
        return this;
    }

    /// <summary>After every step.</summary>
    public Tween OnStep(Action call)
    {
        _onStep += call;
        return this;
    }

    public Tween OnComplete(Action call)
    {
        _onComplete += call;
        return this;
    }

    /// <summary>Ends it where it stands, or at its end; its completion is told only in the second case.</summary>
    public void Kill(bool complete = false)
    {
        if (complete)
            Complete();
        End();
    }

    /// <summary>Jumps to the end, at once. An endless tween has none: it stops where it stands.</summary>
    public void Complete(bool withCallbacks = true)
    {
        if (!IsAlive || _finished)
            return;
        _silent = !withCallbacks;
        if (_loops >= 0)
            MoveTo(TotalSeconds);
        Finish();
        _silent = false;
    }

    internal override bool IsOver() => !IsAlive || _finished;

    internal override bool IsOverAtOnce => IsOver();

    internal bool LostItsTarget => Target is not null && !Target.IsAlive();

    /// <summary>One frame; false when the tween is over.</summary>
    internal bool Step(float delta)
    {
        if (!IsAlive)
            return false;
        if (LostItsTarget)
        {
            End();
            return false;
        }
        MoveTo(_clock + delta * Speed);
        Tell(_onStep);
        if (_clock >= TotalSeconds && !_finished && IsAlive)
            Finish();
        return IsAlive;
    }

    /// <summary>Brings a tween of a sequence to a time of its own, forwards or back, and tells what it passes.</summary>
    internal void Follow(float time)
    {
        if (!IsAlive || LostItsTarget)
            return;
        if (time < 0)
        {
            Return();
            return;
        }
        var total = TotalSeconds;
        if (_shown && _clock == MathF.Min(time, total))
            return;
        MoveTo(time);
        Tell(_onStep);
        if (_clock < total || _finished)
            return;
        _finished = true;
        Tell(_onComplete);
    }

    /// <summary>Back to the state before its first step, as if the time had not come yet.</summary>
    internal void Return()
    {
        if (!_shown || !IsAlive || LostItsTarget)
            return;
        _clock = 0;
        _pass = 0;
        Show(0);
        _shown = false;
        _finished = false;
    }

    private protected virtual void Begin() { }

    /// <summary>Shows the state at a share of one pass.</summary>
    private protected abstract void Show(float share);

    /// <summary>Told between two passes that do not turn round: the next one begins anew.</summary>
    private protected virtual void Restart() { }

    private protected virtual void Ended() { }

    private void MoveTo(float time)
    {
        _clock = Math.Clamp(time, 0, TotalSeconds);
        var run = _clock - _delay;
        if (run < 0 && !_started)
            return;
        if (!_started)
        {
            _started = true;
            Begin();
        }
        _shown = true;
        run = MathF.Max(0, run);
        if (_clock < TotalSeconds)
            _finished = false;
        var pass = Length <= 0 ? Math.Max(0, _loops - 1) : (int)(run / Length);
        if (_loops > 0 && pass >= _loops)
            pass = _loops - 1;
        while (_pass != pass)
        {
            var forwards = pass > _pass;
            ShowPass(_pass, forwards ? 1 : 0);
            if (!_yoyo && forwards)
                Restart();
            _pass += forwards ? 1 : -1;
        }
        ShowPass(pass, Length <= 0 ? 1 : MathF.Min(1, (run - pass * Length) / Length));
    }

    private void ShowPass(int pass, float share)
    {
        if (_yoyo && pass % 2 == 1)
            share = 1 - share;
        Show(_curve?.At(share) ?? _ease.At(share));
    }

    private void Finish()
    {
        _finished = true;
        End();
        Tell(_onComplete);
    }

    private void End()
    {
        if (!IsAlive)
            return;
        IsAlive = false;
        Ended();
    }

    private void Tell(Action? listeners)
    {
        if (listeners is not null && !IsSilent)
            listeners.Each();
    }

    private bool IsSilent => _silent || Parent is { IsSilent: true };
}
