using System.Collections;

namespace Engine;

/// <summary>
/// An iterator that goes on frame by frame, with its component. It may yield a <see cref="Wait"/>, null (one frame), another routine,
/// an iterator or a task. Deactivating the object ends it for good and runs its finally blocks.
/// </summary>
public sealed class Routine
{
    private static readonly HostLocal<RoutineRunner> Runners = new(() => new RoutineRunner(GameHost.Current));

    private readonly Stack<IEnumerator> _steps = new(2);
    private Wait? _wait;
    private Routine? _other;
    private long _waitsSince;
    private bool _isStepping;

    private Routine(Component owner) => Owner = owner;

    public Component Owner { get; }

    public bool IsDone { get; private set; }

    /// <summary>The routine that the owner started before this one.</summary>
    private Routine? Older { get; set; }

    internal static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner);
        routine._steps.Push(steps);
        if (!owner.IsAlive() || !owner.Object.ActiveInHierarchy)
        {
            Log.Error($"A routine cannot start on {owner.Object?.Name ?? "nothing"}: the object is not active.");
            routine.Stop();
            return routine;
        }
        routine.Older = owner.Routines;
        owner.Routines = routine;
        var runner = Runners.Value;
        routine.Advance();
        if (!routine.IsDone)
            runner.Add(routine);
        return routine;
    }

    /// <summary>Starts a routine that no scene owns; it ends with the host.</summary>
    public static Routine StartKept(IEnumerator steps) => Runners.Value.KeptOwner.StartRoutine(steps);

    /// <summary>Ends the routine with everything it called; what is left of its finally blocks runs now.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        // An iterator that is running just now can only be closed after its step.
        if (!_isStepping)
            Close();
        Leave();
    }

    internal static void EndAll(Component owner)
    {
        while (owner.Routines is { } routine)
            routine.Stop();
    }

    internal void Continue(bool endOfFrame)
    {
        if (IsDone || _wait == Wait.EndOfFrame != endOfFrame)
            return;
        // Started or moved on earlier in this frame: the next frame is the first that counts.
        if (!endOfFrame && _waitsSince == GameTime.Frame)
            return;
        if (_other is { IsDone: false })
            return;
        try
        {
            if (_wait is not null && !_wait.IsOver())
                return;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
        Advance();
    }

    private void Advance()
    {
        _wait = null;
        _other = null;
        while (!IsDone && !MustWait()) { }
        if (IsDone)
        {
            Close();
            Leave();
        }
        _waitsSince = GameTime.Frame;
    }

    /// <summary>Takes one step; true when the routine cannot take the next one now.</summary>
    private bool MustWait()
    {
        var steps = _steps.Peek();
        bool more;
        _isStepping = true;
        try
        {
            more = steps.MoveNext();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            more = false;
        }
        _isStepping = false;
        if (IsDone)
            return true;
        if (!more)
        {
            _steps.Pop();
            CloseOne(steps);
            IsDone = _steps.Count == 0;
            return false;
        }
        switch (steps.Current)
        {
            case IEnumerator inner:
                _steps.Push(inner);
                return false;
            case Routine other:
                _other = other;
                return !other.IsDone;
            case Task task:
                return MustWait(Wait.For(task));
            case Wait wait:
                return MustWait(wait);
            default:
                return true;
        }
    }

    private bool MustWait(Wait wait)
    {
        try
        {
            _wait = wait.Anew();
            return !_wait.IsOverAtOnce;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return false;
        }
    }

    private void Close()
    {
        while (_steps.TryPop(out var steps))
            CloseOne(steps);
    }

    private static void CloseOne(IEnumerator steps)
    {
        try
        {
            (steps as IDisposable)?.Dispose();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    private void Leave()
    {
        if (Owner.Routines == this)
        {
            Owner.Routines = Older;
            return;
        }
        for (var newer = Owner.Routines; newer is not null; newer = newer.Older)
        {
            if (newer.Older != this)
                continue;
            newer.Older = Older;
            return;
        }
    }
}

/// <summary>Steps one host's routines, and owns those that belong to no scene.</summary>
internal sealed class RoutineRunner
{
    private readonly List<Routine> _running = [];
    private KeptRoutines? _kept;

    public RoutineRunner(GameHost host)
    {
        host.During(FrameStage.Routines, () => Run(endOfFrame: false));
        host.During(FrameStage.EndOfFrame, () => Run(endOfFrame: true));
    }

    public Component KeptOwner
    {
        get
        {
            if (!_kept.IsAlive())
                _kept = GameHost.Current.Scenes.Kept.Add("routines").Add<KeptRoutines>();
            return _kept;
        }
    }

    public void Add(Routine routine) => _running.Add(routine);

    private void Run(bool endOfFrame)
    {
        var count = _running.Count;
        for (var i = 0; i < count; i++)
            _running[i].Continue(endOfFrame);
        _running.RemoveAll(static routine => routine.IsDone);
    }

    private sealed class KeptRoutines : Component;
}
