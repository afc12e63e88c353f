namespace Engine;

/// <summary>
/// What a routine can yield: it goes on when the wait is over. Yielding null waits one frame. A wait may be kept and yielded again.
/// </summary>
public abstract class Wait
{
    /// <summary>Until the next frame.</summary>
    public static readonly Wait Frame = new FrameWait();

    /// <summary>Until this frame was drawn.</summary>
    public static readonly Wait EndOfFrame = new FrameWait();

    /// <summary>Scaled seconds: they stand still while the game is paused. 0 is the next frame.</summary>
    public static Wait Seconds(float seconds) => new SecondsWait(seconds);

    /// <summary>Seconds of the real clock, paused or not.</summary>
    public static Wait RealSeconds(float seconds) => new RealSecondsWait(seconds);

    /// <summary>Asked once a frame, the first time at once.</summary>
    public static Wait Until(Func<bool> condition) => new ConditionWait(condition);

    /// <summary>Until a task has ended, whatever its result; a failure is logged.</summary>
    public static Wait For(Task task) => new TaskWait(task);

    /// <summary>Until all have ended, which may be at once; tells the share that is done whenever it grows.</summary>
    public static Wait All(IReadOnlyList<Routine> routines, Action<float>? progress = null) => new AllWait(routines, progress);

    /// <summary>Called when a routine yields the wait; one that counts answers a fresh one, so that each use counts anew.</summary>
    internal virtual Wait Anew() => this;

    /// <summary>True when a routine may go on without waiting a frame.</summary>
    internal virtual bool IsOverAtOnce => false;

    /// <summary>Asked in every frame after the one that yielded it.</summary>
    internal abstract bool IsOver();

    private sealed class FrameWait : Wait
    {
        internal override bool IsOver() => true;
    }

    private sealed class SecondsWait(float seconds) : Wait
    {
        private float _passed;

        internal override Wait Anew() => new SecondsWait(seconds);

        internal override bool IsOver() => (_passed += GameTime.Delta) >= seconds;
    }

    private sealed class RealSecondsWait(float seconds, double since = 0) : Wait
    {
        internal override Wait Anew() => new RealSecondsWait(seconds, GameTime.RealSeconds);

        internal override bool IsOver() => GameTime.RealSeconds - since >= seconds;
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

    private sealed class AllWait(IReadOnlyList<Routine> routines, Action<float>? progress) : Wait
    {
        private int _doneBefore = -1;

        internal override Wait Anew() => new AllWait(routines, progress);

        internal override bool IsOverAtOnce => IsOver();

        internal override bool IsOver()
        {
            var done = 0;
            for (var i = 0; i < routines.Count; i++)
                if (routines[i].IsDone)
                    done++;
            if (done != _doneBefore)
                progress?.Invoke(routines.Count == 0 ? 1 : (float)done / routines.Count);
            _doneBefore = done;
            return done == routines.Count;
        }
    }
}
