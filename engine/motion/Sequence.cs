namespace Engine;

/// <summary>Tweens, waits and calls that run as one: after each other, together, or at given times.</summary>
public sealed class Sequence : Tween
{
    private readonly List<(float At, Tween Tween)> _parts = [];
    private float _lastStart;
    private float _time;

    public Sequence(object? target = null) : base(target, 0) => Eased(Ease.Linear);

    /// <summary>Adds a tween after all that the sequence holds.</summary>
    public Sequence Append(Tween tween) => Insert(Length, tween);

    /// <summary>Adds a tween that starts together with the one added before.</summary>
    public Sequence Join(Tween tween) => Insert(_lastStart, tween);

    /// <summary>Adds a tween that starts at a time of the sequence.</summary>
    public Sequence Insert(float at, Tween tween)
    {
        if (float.IsInfinity(tween.TotalSeconds))
            throw new ArgumentException("An endless tween cannot stand in a sequence: loop the sequence instead.", nameof(tween));
        tween.Parent = this;
        var index = _parts.Count;
        while (index > 0 && _parts[index - 1].At > at)
            index--;
        _parts.Insert(index, (at, tween));
        _lastStart = at;
        Length = MathF.Max(Length, at + tween.TotalSeconds);
        return this;
    }

    /// <summary>Waits before what is appended next.</summary>
    public Sequence Interval(float seconds)
    {
        _lastStart = Length;
        Length += MathF.Max(0, seconds);
        return this;
    }

    /// <summary>Calls something after all that the sequence holds.</summary>
    public Sequence Call(Action call) => CallAt(Length, call);

    public Sequence CallAt(float at, Action call)
    {
        var last = _lastStart;
        Insert(at, new Moment().OnComplete(call));
        _lastStart = last;
        return this;
    }

    internal bool Moves(object target)
    {
        foreach (var (_, tween) in _parts)
            if (tween.IsAlive && !tween.IsComplete && Tweens.Moves(tween, target))
                return true;
        return false;
    }

    internal void EndParts(object target, bool complete)
    {
        foreach (var (_, tween) in _parts)
            Tweens.End(tween, target, complete);
    }

    private protected override void Show(float share)
    {
        var time = Math.Clamp(share, 0, 1) * Length;
        if (time >= _time)
        {
            for (var i = 0; i < _parts.Count && _parts[i].At <= time && IsAlive; i++)
                _parts[i].Tween.Follow(time - _parts[i].At);
        }
        else
        {
            for (var i = _parts.Count - 1; i >= 0 && IsAlive; i--)
                _parts[i].Tween.Follow(time - _parts[i].At);
        }
        _time = time;
    }

    private protected override void Restart()
    {
        for (var i = _parts.Count - 1; i >= 0; i--)
            _parts[i].Tween.Return();
        _time = 0;
    }

    private protected override void Ended()
    {
        foreach (var (_, tween) in _parts)
            tween.Kill();
    }

    /// <summary>Lasts no time: only there to be passed.</summary>
    private sealed class Moment() : Tween(null, 0)
    {
        private protected override void Show(float share) { }
    }
}
