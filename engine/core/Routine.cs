using System.Collections;

namespace Engine;

/// <summary>What a routine can yield: it goes on when the wait is over. Yielding null waits one frame.</summary>
public abstract class Wait
{
    /// <summary>Until the next frame.</summary>
    public static readonly Wait Frame = new FrameWait();

    /// <summary>Until this frame was drawn.</summary>
    public static readonly Wait EndOfFrame = new EndOfFrameWait();

    /// <summary>Scaled seconds: they stand still while the game is paused. 0 is the next frame.</summary>
    public static Wait Seconds(float seconds) => new SecondsWait(seconds);

    public static Wait RealSeconds(float seconds)
    {
        var end = GameTime.RealSeconds + seconds;
        return Until(() => GameTime.RealSeconds >= end);
    }

    /// <summary>Asked once a frame, the first time at once.</summary>
    public static Wait Until(Func<bool> condition) => new ConditionWait(condition);

    /// <summary>Until a task has ended, whatever its result; a failure is logged.</summary>
    public static Wait For(Task task) => new TaskWait(task);

    /// <summary>Asked in every frame after the one that yielded it.</summary>
    internal abstract bool IsOver();

    /// <summary>True when a routine may go on without waiting a frame.</summary>
    internal virtual bool IsOverAtOnce => false;

    private sealed class FrameWait : Wait
    {
        internal override bool IsOver() => true;
    }

    internal sealed class EndOfFrameWait : Wait
    {
        internal override bool IsOver() => true;
    }

    private sealed class SecondsWait(float seconds) : Wait
    {
        private float _left = seconds;

        internal override bool IsOver() => (_left -= GameTime.Delta) <= 0;
    }

    private sealed class ConditionWait(Func<bool> condition) : Wait
    {
        internal override bool IsOverAtOnce => condition();

        internal override bool IsOver() => condition();
    }

    private sealed class TaskWait(Task task) : Wait
    {
        internal override bool IsOverAtOnce => IsOver();

        internal override bool IsOver()
        {
            if (!task.IsCompleted)
                return false;
            if (task.Exception is { } failure)
                Log.Exception(failure.InnerException ?? failure);
            return true;
        }
    }
}

/// <summary>
/// An iterator that goes on frame by frame, with its component. It may yield a <see cref="Wait"/>, null (one frame), another routine,
/// an iterator or a task. Deactivating the object ends it for good and runs its finally blocks.
/// </summary>
public sealed class Routine
{
    private static readonly HostLocal<Runner> Runners = new(() => new Runner(GameHost.Current));

    private readonly Stack<IEnumerator> _steps = new();
    private Wait? _wait;
    private Routine? _other;

    private Routine(Component owner) => Owner = owner;

    public Component Owner { get; }

    public bool IsDone { get; private set; }

    internal static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner);
        if (!owner.IsAlive() || !owner.Object.ActiveInHierarchy)
        {
            Log.Error($"A routine cannot start on {owner.Object?.Name ?? "nothing"}: the object is not active.");
            routine.IsDone = true;
            (steps as IDisposable)?.Dispose();
            return routine;
        }
        routine._steps.Push(steps);
        var runner = Runners.Value;
        routine.Advance();
        if (!routine.IsDone)
            runner.Add(routine);
        return routine;
    }

    /// <summary>Starts a routine that no scene owns; it ends with the host.</summary>
    public static Routine StartKept(IEnumerator steps) => Runners.Value.KeptOwner.StartRoutine(steps);

    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        while (_steps.TryPop(out var steps))
            if (steps is IDisposable open)
                GameHost.Current.Guard(open.Dispose);
    }

    internal static void EndAll(Component owner) => Runners.Value.EndAll(owner);

    private void Continue(bool endOfFrame)
    {
        if (IsDone || _wait is Wait.EndOfFrameWait != endOfFrame)
            return;
        if (_other is { IsDone: false })
            return;
        if (_wait is not null && !_wait.IsOver())
            return;
        Advance();
    }

    private void Advance()
    {
        _wait = null;
        _other = null;
        while (!IsDone)
        {
            var steps = _steps.Peek();
            bool more;
            try
            {
                more = steps.MoveNext();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
                more = false;
            }
            if (IsDone)
                return;
            if (!more)
            {
                _steps.Pop();
                (steps as IDisposable)?.Dispose();
                if (_steps.Count == 0)
                    IsDone = true;
                continue;
            }
            switch (steps.Current)
            {
                case IEnumerator inner:
                    _steps.Push(inner);
                    continue;
                case Routine { IsDone: true }:
                    continue;
                case Routine other:
                    _other = other;
                    return;
                case Task task:
                    _wait = Wait.For(task);
                    break;
                case Wait wait:
                    _wait = wait;
                    break;
            }
            if (_wait is { IsOverAtOnce: true })
                continue;
            return;
        }
    }

    private sealed class KeptRunner : Component;

    private sealed class Runner
    {
        private readonly List<Routine> _running = [];
        private KeptRunner? _kept;

        public Runner(GameHost host)
        {
            host.During(FrameStage.Routines, () => Run(endOfFrame: false));
            host.During(FrameStage.EndOfFrame, () => Run(endOfFrame: true));
        }

        public Component KeptOwner
        {
            get
            {
                if (!_kept.IsAlive())
                    _kept = GameHost.Current.Scenes.Kept.Add("routines").Add<KeptRunner>();
                return _kept;
            }
        }

        public void Add(Routine routine) => _running.Add(routine);

        public void EndAll(Component owner)
        {
            for (var i = 0; i < _running.Count; i++)
                if (_running[i].Owner == owner)
                    _running[i].Stop();
        }

        private void Run(bool endOfFrame)
        {
            var count = _running.Count;
            for (var i = 0; i < count; i++)
                _running[i].Continue(endOfFrame);
            _running.RemoveAll(static r => r.IsDone);
        }
    }
}
