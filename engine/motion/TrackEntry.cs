namespace Engine;

/// <summary>
/// One animation on a track, from its start until the next one replaces it. Whoever holds it lets go by the frame after that: the figure
/// will use it for another animation.
/// </summary>
public sealed class TrackEntry
{
    private double _time;
    private double _told;

    internal TrackEntry() { }

    public string Animation => Source.Name;

    public bool Loop { get; set; }

    /// <summary>Seconds since the entry began, all loops together. Writing it tells no events.</summary>
    public float Time
    {
        get => (float)_time;
        set => _time = _told = value;
    }

    /// <summary>Seconds into the animation.</summary>
    public float AnimationTime => Length <= 0 ? 0 : Loop ? (float)(_time % Length) : MathF.Min((float)_time, Length);

    /// <summary>The animation's own length.</summary>
    public float Length => Source.Seconds;

    /// <summary>How long the pose before blends into this one; 0 cuts.</summary>
    public float MixSeconds { get; set; }

    public float Speed { get; set; }

    /// <summary>Whether it has reached its end; a looping one, its first.</summary>
    public bool IsComplete => _time >= Length;

    /// <summary>At every end: once, or once a loop.</summary>
    public Action? Completed { get; set; }

    /// <summary>With the name of each event that is passed, in every loop.</summary>
    public Action<string>? Event { get; set; }

    internal SkeletonAnimation Source { get; private set; } = null!;

    /// <summary>Seconds after the start of the entry before it; 0 waits for that one's end.</summary>
    internal float StartAfter { get; private set; }

    internal TrackEntry Begin(SkeletonAnimation animation, bool loop, float startAfter)
    {
        (Source, Loop, StartAfter) = (animation, loop, startAfter);
        (_time, _told, Speed, Completed, Event) = (0, -1, 1, null, null);
        MixSeconds = animation.Name == "hit" ? 0 : 0.1f;
        return this;
    }

    internal void Advance(double seconds) => _time += seconds * Speed;

    /// <summary>Seconds by which the time for the next entry has passed; below 0 it has not come.</summary>
    internal double Overdue(TrackEntry next)
    {
        if (next.StartAfter > 0)
            return _time - next.StartAfter;
        // A loop is left at its end, not in the middle of a step.
        var end = Loop && Length > 0 && _told > Length ? Math.Ceiling(_told / Length) * Length : Length;
        return _time - end;
    }

    /// <summary>Tells every event and end that was passed since the last time.</summary>
    internal void Tell(Action<string>? alsoTold)
    {
        var from = _told;
        var to = _time;
        _told = to;
        if (to <= from)
            return;
        if (Length <= 0)
        {
            if (from < 0)
                Completed.Each();
            return;
        }
        var lastLoop = Loop ? (int)(to / Length) : 0;
        for (var loop = Loop && from > 0 ? (int)(from / Length) : 0; loop <= lastLoop; loop++)
        {
            var start = loop * (double)Length;
            foreach (var (time, name) in Source.Events)
            {
                if (start + time <= from || start + time > to)
                    continue;
                Event.Each(name);
                alsoTold.Each(name);
            }
            if (start + Length > from && start + Length <= to)
                Completed.Each();
        }
    }
}

/// <summary>What one track plays now and next.</summary>
internal sealed class SkeletonTrack
{
    private readonly List<TrackEntry> _waiting = [];
    private readonly Queue<(TrackEntry Entry, long Frame)> _ended = new();

    public TrackEntry? Current { get; private set; }

    public TrackEntry? Last => _waiting.Count > 0 ? _waiting[^1] : Current;

    /// <summary>One that ended before the last frame, or else a new one.</summary>
    public TrackEntry SpareEntry() => _ended.TryPeek(out var oldest) && oldest.Frame < GameTime.Frame - 1 ? _ended.Dequeue().Entry : new TrackEntry();

    public void Set(TrackEntry? entry)
    {
        if (Current is not null)
            End(Current);
        foreach (var waiting in _waiting)
            End(waiting);
        _waiting.Clear();
        Current = entry;
    }

    public void Queue(TrackEntry entry) => _waiting.Add(entry);

    /// <summary>Goes on; answers true when the next entry has begun.</summary>
    public bool Advance(double seconds, Action<string>? told)
    {
        if (Current is not { } entry)
            return false;
        entry.Advance(seconds);
        var changed = false;
        while (_waiting.Count > 0 && Current == entry && entry.Overdue(_waiting[0]) is >= 0 and var overdue)
        {
            entry.Tell(told);
            // A listener may have set something else.
            if (Current != entry || _waiting.Count == 0)
                return true;
            End(entry);
            Current = entry = _waiting[0];
            _waiting.RemoveAt(0);
            entry.Advance(overdue);
            changed = true;
        }
        entry.Tell(told);
        return changed;
    }

    private void End(TrackEntry entry) => _ended.Enqueue((entry, GameTime.Frame));
}
