/*
 * Pins down when routines step, what they can wait for and what ends them. The constructor puts a
 * Listener on an object of the active scene as the owner and collects the host's log entries in
 * _log. Start calls StartRoutine inside the host's Run, and Steps is the usual routine: it writes
 * a number to _heard before each wait and "end" after the last. The tests then advance time with
 * Step and compare _heard, IsDone and _log.
 */
using System.Collections;

namespace Tests.EngineLayer;

public class RoutineTests
{
    private readonly GameHost _host = new();
    private readonly List<string> _heard = [];
    private readonly List<LogEntry> _log = [];
    private readonly Listener _owner;

    public RoutineTests()
    {
        _host.Logged += _log.Add;
        _owner = _host.Run(() => _host.Scenes.Active.Add("owner").Add<Listener>());
    }

    [Fact]
    public void A_routine_steps_once_inside_the_start_call_and_then_with_the_frames()
    {
        // Steps writes "1" and yields null inside the start call. The first frame writes "2" and
        // begins the wait of one second, which the first 0.5 leaves open and the second completes.
        var routine = Start(Steps(null, Wait.Seconds(1)));
        Assert.Equal(["1"], _heard);
        _host.Step(0.1);
        Assert.Equal(["1", "2"], _heard);
        _host.Step(0.5);
        Assert.False(routine.IsDone);
        _host.Step(0.5);
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void One_started_by_an_update_waits_for_the_next_frame()
    {
        var started = false;
        // The hook runs again in the second frame, so the flag keeps it to one start. That start
        // writes "1" at once, but "2" must not follow within the same frame.
        _owner.Then["update"] = () =>
        {
            if (!started)
                _owner.StartRoutine(Steps(null, null));
            started = true;
        };
        _host.Step(0.1);
        Assert.Equal(["1"], _heard);
        _host.Step(0.1);
        Assert.Equal(["1", "2"], _heard);
    }

    [Fact]
    public void The_end_of_a_frame_comes_after_its_drawing()
    {
        _host.During(FrameStage.Draw, () => _heard.Add("drawn"));
        // "1" is written by the start call, outside a frame. Each frame then adds "drawn" first
        // and one step of the routine after it.
        Start(Steps(Wait.EndOfFrame, Wait.EndOfFrame));
        _host.Step(0.1);
        _host.Step(0.1);
        Assert.Equal(["1", "drawn", "2", "drawn", "end"], _heard);
    }

    [Fact]
    public void Scaled_seconds_stand_still_in_a_pause_and_real_ones_do_not()
    {
        // One wait object is yielded twice, so it has to count a fresh second each time: after the
        // release, the first Step(1) ends only the first wait.
        var second = Wait.Seconds(1);
        var scaled = Start(Steps(second, second));
        var real = Start(Steps(Wait.RealSeconds(1)));
        _host.Run(() => TimeScale.Pause(this));
        _host.Step(3);
        Assert.Equal((false, true), (scaled.IsDone, real.IsDone));
        _host.Run(() => TimeScale.Release(this));
        _host.Step(1);
        Assert.False(scaled.IsDone);
        _host.Step(1);
        Assert.True(scaled.IsDone);
    }

    [Fact]
    public void It_waits_for_conditions_tasks_and_other_routines_and_loses_no_frame_on_what_is_over()
    {
        var open = true;
        var task = new TaskCompletionSource();
        var other = Start(Steps(Wait.Until(() => !open)));
        _heard.Clear();
        // The first four waits are over within the start call. Steps() writes only "end";
        // Steps(Steps()) writes "1", the inner "end" and its own "end"; after "5" the routine
        // stops at the unfinished task.
        var routine = Start(Steps(Wait.Until(() => open), Task.CompletedTask, Steps(), Steps(Steps()), task.Task, other));
        Assert.Equal(["1", "2", "3", "end", "4", "1", "end", "end", "5"], _heard);

        _host.Step(0.1);
        // A failed task still ends the wait: its exception is logged once, and the routine goes on
        // to its last wait, the one for the other routine.
        task.SetException(new InvalidOperationException("lost"));
        _host.Step(0.1);
        Assert.Equal("6", _heard[^1]);
        Assert.Equal("lost", Assert.Single(_log).Message);
        // One frame has to be enough for both: the other routine sees its condition and ends, and
        // the one waiting for it ends too.
        open = false;
        _host.Step(0.1);
        Assert.True(other.IsDone && routine.IsDone);
    }

    [Fact]
    public void Several_are_waited_for_together_with_the_share_that_is_done()
    {
        var shares = new List<float>();
        // The first is done before the wait begins, the second ends in the first frame and the
        // third in the second frame, so the shares are 1/3, 2/3 and 1.
        Routine[] several = [Start(Steps()), Start(Steps(Wait.Frame)), Start(Steps(null, null))];
        var all = Start(Steps(Wait.All(several, shares.Add)));
        _host.Step(0.1);
        _host.Step(0.1);
        Assert.True(all.IsDone);
        Assert.Equal([1 / 3f, 2 / 3f, 1], shares);
        Assert.True(Start(Steps(Wait.All([]))).IsDone);
    }

    [Theory]
    [InlineData("stopped", true)]
    [InlineData("switched off", true)]
    [InlineData("destroyed", true)]
    [InlineData("destroyed from inside", true)]
    [InlineData("component disabled", false)]
    public void It_ends_for_good_with_its_object_and_runs_its_finally_blocks(string how, bool ends)
    {
        // The start call runs as far as the first yield in Inner, so both try blocks are entered
        // before anything ends the routine.
        var routine = Start(Outer());
        _host.Run(() =>
        {
            switch (how)
            {
                case "stopped": routine.Stop(); break;
                case "switched off": _owner.Object.Active = false; break;
                case "destroyed": _owner.Object.Destroy(); break;
                case "component disabled": _owner.IsEnabled = false; break;
            }
        });
        // The switch has no branch for this case: the frame resumes Inner after its first yield,
        // and there it destroys its own owner.
        if (how == "destroyed from inside")
            _host.Step(0.1);
        Assert.Equal(ends, routine.IsDone);
        // The nested enumerator is closed before the one that yielded it.
        Assert.Equal(ends ? ["inner closed", "outer closed"] : [], _heard);
        _host.Run(() => _owner.Object.Active = true);
        _host.Step(0.1);
        Assert.DoesNotContain("went on", ends ? _heard : []);

        IEnumerator Outer()
        {
            try { yield return Inner(); }
            finally { _heard.Add("outer closed"); }
        }

        IEnumerator Inner()
        {
            try
            {
                yield return null;
                if (how == "destroyed from inside")
                    _owner.Object.Destroy();
                yield return null;
                _heard.Add("went on");
            }
            finally { _heard.Add("inner closed"); }
        }
    }

    [Fact]
    public void None_starts_on_an_inactive_object()
    {
        _host.Run(() => _owner.Object.Active = false);
        // The start is refused, not postponed: the routine comes back already done, none of its
        // steps ran, and one error is logged.
        Assert.True(Start(Steps(Wait.Frame)).IsDone);
        Assert.Empty(_heard);
        Assert.Equal(LogLevel.Error, Assert.Single(_log).Level);
    }

    [Fact]
    public void Who_waits_for_a_routine_that_throws_goes_on()
    {
        // Torn is waited for in two ways, as a nested enumerator and as a routine started
        // beforehand. Each failure is logged once and counts as over, so the waiting routine
        // reaches its end without a frame.
        Assert.True(Start(Steps(Torn(), _host.Run(() => _owner.StartRoutine(Torn())))).IsDone);
        Assert.Equal(["1", "2", "end"], _heard);
        Assert.Equal(2, _log.Count);

        static IEnumerator Torn()
        {
            if (GameTime.Frame >= 0)
                throw new InvalidOperationException("torn");
            // Makes the method an iterator, so that the exception comes with the first step and
            // not with the call of Torn().
            yield break;
        }
    }

    [Fact]
    public void Kept_ones_outlive_every_scene()
    {
        _host.Scenes.Register("next", _ => { });
        // No object owns this routine. Its three waits take three frames, and the active scene is
        // replaced meanwhile.
        var routine = _host.Run(() => Routine.StartKept(Steps(null, null, null)));
        _host.Run(() => _host.Scenes.Load("next"));
        for (var frame = 0; frame < 3; frame++)
            _host.Step(0.1);
        Assert.True(routine.IsDone);
        Assert.Equal("end", _heard[^1]);
    }

    private Routine Start(IEnumerator steps) => _host.Run(() => _owner.StartRoutine(steps));

    /// <summary>
    /// An iterator runs nothing until it is first stepped, so a "1" in _heard shows that the start
    /// call itself took a step.
    /// </summary>
    private IEnumerator Steps(params object?[] waits)
    {
        for (var i = 0; i < waits.Length; i++)
        {
            _heard.Add($"{i + 1}");
            yield return waits[i];
        }
        _heard.Add("end");
    }
}
