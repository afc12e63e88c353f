namespace Engine;

/// <summary>Plays named clips on its object, one at a time; it runs by itself unless its speed is 0.</summary>
public class ClipPlayer : Component, IMoving
{
    [Stored] private MotionClip[] _clips = [];
    [Stored] private string? _defaultClip;
    [Stored] private bool _playsAtStart;
    private readonly Queue<MotionClip> _queue = new();
    private ClipRun? _run;

    public IReadOnlyList<MotionClip> Clips => _clips;

    /// <summary>The clip that plays without a name; the first one unless set.</summary>
    public string? DefaultClip
    {
        get => _defaultClip ?? (_clips.Length > 0 ? _clips[0].Name : null);
        set => _defaultClip = value;
    }

    /// <summary>Whether the default clip plays whenever the object is enabled.</summary>
    public bool PlaysAtStart { get => _playsAtStart; set => _playsAtStart = value; }

    [field: Stored]
    public float Speed { get; set; } = 1;

    [field: Stored]
    public bool IsUnscaled { get; set; }

    public bool IsPlaying => _run is not null;

    /// <summary>The clip that plays now.</summary>
    public MotionClip? Current => _run?.Clip;

    /// <summary>Seconds into the current clip; <see cref="Sample"/> shows them.</summary>
    public float Time
    {
        get => _run?.Time ?? 0;
        set
        {
            if (_run is not null)
                _run.Time = value;
        }
    }

    /// <summary>Told with the clip's name when one that ends has ended.</summary>
    public event Action<string>? Ended;

    public ClipPlayer Add(MotionClip clip)
    {
        _clips = [.. _clips, clip];
        return this;
    }

    public MotionClip? Find(string name) => Array.Find(_clips, clip => clip.Name == name);

    /// <summary>Plays a clip from its beginning; false when there is none of that name.</summary>
    public bool Play(string? name = null, ClipWrap? wrap = null)
    {
        if ((name ?? DefaultClip) is not { } wanted || Find(wanted) is not { } clip)
            return false;
        _queue.Clear();
        Start(clip, wrap);
        return true;
    }

    /// <summary>Plays a clip when all before it have ended.</summary>
    public bool Queue(string name)
    {
        if (Find(name) is not { } clip)
            return false;
        if (_run is null)
            Start(clip, null);
        else
            _queue.Enqueue(clip);
        return true;
    }

    public void Stop()
    {
        _queue.Clear();
        _run = null;
    }

    /// <summary>Shows the current time at once.</summary>
    public void Sample() => _run?.Show();

    /// <summary>Goes on by hand.</summary>
    public void Advance(float seconds)
    {
        if (_run is not { } run)
            return;
        run.Advance(seconds);
        if (_run != run || !run.IsOver)
            return;
        if (_queue.TryDequeue(out var next))
            Start(next, null);
        else if (run.Wrap == ClipWrap.Once)
            _run = null;
        else
            return;
        Ended.Each(run.Clip.Name);
    }

    protected internal override void Enabled()
    {
        MotionStage.Players.Add(this);
        if (_playsAtStart)
            Play();
    }

    protected internal override void Disabled() => MotionStage.Players.Remove(this);

    void IMoving.Step(GameHost host)
    {
        if (Speed != 0)
            Advance((IsUnscaled ? host.UnscaledDelta : host.Delta) * Speed);
    }

    private void Start(MotionClip clip, ClipWrap? wrap)
    {
        _run = new ClipRun(clip, Object, wrap);
        _run.Begin();
    }
}
