using System.Reflection;

namespace Tests.EngineLayer;

public class GameHostTests
{
    private static readonly HostLocal<List<string>> Notes = new(() => []);

    private readonly ManualClock _clock = new();
    private readonly GameHost _host;
    private readonly List<string> _heard = [];
    private readonly List<LogEntry> _log = [];

    public GameHostTests()
    {
        _host = new GameHost(_clock);
        _host.Logged += _log.Add;
    }

    [Fact]
    public void Work_of_other_threads_takes_the_same_frames_however_slow_they_are()
    {
        using var host = new GameHost();
        var work = host.Run(() => host.InBackground(async () =>
        {
            Thread.Sleep(20);
            await host.Delay(1);
            Thread.Sleep(20);
            return host.FrameCount;
        }));
        host.Step(0.5);
        Assert.False(work.IsCompleted);
        host.Step(0.5);
        Assert.True(work.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_frame_runs_its_stages_in_order_after_finished_work()
    {
        foreach (var stage in Enum.GetValues<FrameStage>().Reverse())
            if (stage != FrameStage.FixedUpdate)
                _host.During(stage, () => _heard.Add($"{stage}"));
        _host.Run(async () =>
        {
            await Task.Yield();
            _heard.Add("resumed");
        });
        _host.Step(0.01);
        Assert.Equal(["resumed", .. Enum.GetNames<FrameStage>().Where(name => name != "FixedUpdate")], _heard);
    }

    [Fact]
    public void Fixed_steps_keep_up_with_scaled_time_but_do_not_pile_up()
    {
        var steps = 0;
        _host.During(FrameStage.FixedUpdate, () => steps++);
        _host.Step(0.05);
        Assert.Equal(2, steps);
        _host.Step(0.01);
        Assert.Equal(3, steps);
        _host.Step(60);
        Assert.InRange(steps, 12, 14);
    }

    [Fact]
    public void Whatever_throws_is_logged_and_the_frame_goes_on()
    {
        _host.During(FrameStage.Input, () => throw new InvalidOperationException("input"));
        _host.Run(() =>
        {
            var torn = _host.Scenes.Active.Add("torn").Add<Listener>();
            foreach (var hook in new[] { "started", "update", "late", "disabled", "destroyed" })
                torn.Then[hook] = () => throw new InvalidOperationException(hook);
            _host.Scenes.Active.Add("sound").Add<Listener>().Heard = _heard;
            Forgotten();
            LetGo().Forget();
        });
        _host.Step(0.1);
        _host.Run(() => _host.Scenes.Active.Roots[0].Destroy());
        _host.Step(0.1);

        Assert.Equal(["let go", "input", "started", "update", "late", "awaited", "input", "disabled", "destroyed"], _log.Select(entry => entry.Message));
        Assert.All(_log, entry => Assert.NotNull(entry.Exception?.StackTrace));
        Assert.Equal(["started", "update", "late", "update", "late"], _heard);

        static async Task LetGo()
        {
            await GameTime.NextFrame();
            throw new InvalidOperationException("let go");
        }

        static async void Forgotten()
        {
            await Task.Yield();
            throw new InvalidOperationException("awaited");
        }
    }

    [Fact]
    public void A_pause_lasts_while_anyone_holds_it_and_stops_only_scaled_time()
    {
        var (panel, ad) = (new object(), new object());
        _host.Run(() =>
        {
            TimeScale.Pause(panel);
            TimeScale.Pause(ad);
            TimeScale.Pause(ad);
            TimeScale.Release(panel);
        });
        _host.Step(2);
        _host.Run(() =>
        {
            Assert.Equal((0, 2, 2.0), (GameTime.Delta, GameTime.UnscaledDelta, GameTime.RealSeconds));
            Assert.Equal(_clock.UtcNow, GameTime.UtcNow);
            TimeScale.Release(ad);
        });
        _host.Step(3);
        _host.Run(() => Assert.Equal((3, 3.0, 5.0), (GameTime.Delta, GameTime.ScaledSeconds, GameTime.RealSeconds)));
    }

    [Fact]
    public void Hosts_side_by_side_share_nothing_and_tasks_know_their_own()
    {
        var other = new GameHost();
        var outside = SynchronizationContext.Current;
        GameHost? seen = null, resumed = null;
        _host.Run(async () =>
        {
            Notes.Value.Add("mine");
            other.Run(() => Notes.Value.Add("theirs"));
            other.Step(0.1);
            Assert.Same(_host, GameHost.Current);
            seen = await Task.Run(() => GameHost.Current);
            resumed = GameHost.Current;
        });
        SpinWait.SpinUntil(() => { _host.Step(0.01); return resumed is not null; }, TimeSpan.FromMinutes(1));
        Assert.Same(_host, seen);
        Assert.Same(_host, resumed);
        Assert.Equal(["mine"], _host.Run(() => Notes.Value));
        Assert.Equal(["theirs"], other.Run(() => Notes.Value));
        Assert.Same(outside, SynchronizationContext.Current);
        Assert.False(GameHost.HasCurrent);
    }

    [Fact]
    public void No_class_has_a_static_field_that_hosts_could_change_for_one_another()
    {
        const BindingFlags statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var changeable = new[] { typeof(GameHost), typeof(Services.LocalBackend), typeof(Plovent.Framework.IAction), typeof(Plovent.Framework.IContent), typeof(Vessick.DependencyInjection.ValkorimGame) }
            .SelectMany(type => type.Assembly.GetTypes())
            // The compiler keeps its delegates in classes of its own.
            .Where(type => !type.FullName!.Contains('<'))
            .SelectMany(type => type.GetFields(statics))
            .Where(field => field is { IsInitOnly: false, IsLiteral: false } && !field.IsDefined(typeof(ThreadStaticAttribute)));
        Assert.Equal(["HostSlots.s_count"], changeable.Select(field => $"{field.DeclaringType!.Name}.{field.Name}"));
    }

    [Fact]
    public void Real_seconds_count_through_sleep_and_go_on_when_the_calendar_is_set_back()
    {
        var machine = new Machine();
        var clock = new SystemClock(machine);
        foreach (var (ran, calendar, expected) in new[] { (10, 10, 10), (1, 3601, 3611), (2, -1800, 3613), (3, 4, 3616), (0, 60, 3676) })
        {
            machine.Ticks += ran;
            machine.Calendar += TimeSpan.FromSeconds(calendar);
            Assert.Equal(expected, clock.RealSeconds, 3);
        }
    }

    /// <summary>Each number is a leap of the calendar, a second after the one before.</summary>
    [Theory]
    [InlineData(0, -2_592_000, 2_592_000)]
    [InlineData(0, -60, 60, -3600, 3600, -60, 60)]
    [InlineData(0, -60, -3600, 3660)]
    [InlineData(0, -60, -3600, 3600, 60)]
    [InlineData(28_800, -3600, 28_800)]
    [InlineData(28_800, -2_592_000, 28_800, 2_592_000)]
    [InlineData(7200, 3600, -3600, 3600, 3600)]
    public void A_calendar_that_was_set_back_and_comes_right_again_has_not_slept(int slept, params int[] leaps)
    {
        var machine = new Machine();
        var clock = new SystemClock(machine);
        foreach (var leap in leaps)
        {
            machine.Ticks++;
            machine.Calendar += TimeSpan.FromSeconds(1 + leap);
            _ = clock.RealSeconds;
        }
        Assert.Equal(leaps.Length + slept, clock.RealSeconds, 3);
    }

    [Fact]
    public void Delays_follow_the_hosts_clock()
    {
        using var cancel = new CancellationTokenSource();
        _host.Run(async () =>
        {
            await GameTime.Delay(3600);
            _heard.Add("hour");
        });
        var cancelled = _host.Run(() => GameTime.Delay(1, cancel.Token));
        cancel.Cancel();
        _host.Step(3599);
        Assert.Empty(_heard);
        _host.Step(1);
        Assert.Equal(["hour"], _heard);
        Assert.True(cancelled.IsCanceled);
    }

    [Fact]
    public void Minimizing_is_focus_lost_then_pause_and_restoring_the_reverse()
    {
        _host.FocusChanged += focus => _heard.Add(focus ? "focus" : "no focus");
        _host.Paused += paused => _heard.Add(paused ? "pause" : "resume");
        _host.SetFocus(false);
        _host.SetFocus(true);
        Assert.Equal(["no focus", "focus"], _heard);
        _heard.Clear();

        // Systems differ in what they report first.
        _host.SetFocus(false);
        _host.Minimize();
        _host.SetFocus(true);
        _host.Restore();
        _host.Minimize();
        _host.Restore();
        Assert.Equal(["no focus", "pause", "resume", "focus", "no focus", "pause", "resume", "focus"], _heard);
    }

    [Fact]
    public void Quitting_is_told_to_all_before_anything_is_torn_down()
    {
        var owner = _host.Run(() => _host.Scenes.Active.Add("owner").Add<Listener>());
        owner.Then["destroyed"] = () => _heard.Add("destroyed");
        _host.Quitting += () => throw new InvalidOperationException("A listener that fails");
        _host.Quitting += () => _heard.Add($"quitting, alive: {owner.IsAlive()}");
        _host.Dispose();
        _host.Dispose();
        Assert.Equal(["quitting, alive: True", "destroyed"], _heard);
    }

    [Fact]
    public void A_frame_in_which_nothing_changes_allocates_nothing()
    {
        _host.Run(() =>
        {
            for (var i = 0; i < 100; i++)
            {
                var idle = _host.Scenes.Active.Add("idle").Add<Idle>();
                idle.StartRoutine(Sleep());
            }
        });
        for (var frame = 0; frame < 50; frame++)
            _host.Step(0.02);
        Assert.Equal(0, Allocated.By(() =>
        {
            for (var frame = 0; frame < 100; frame++)
                _host.Step(0.02);
        }));

        static System.Collections.IEnumerator Sleep()
        {
            yield return Wait.Seconds(1000);
        }
    }

    private sealed class Idle : Component
    {
        private static readonly HostLocal<int> Steps = new();

        protected override void Update() => Steps.Value += (int)GameTime.Delta;

        protected override void FixedUpdate() => Object.WorldToLocal(default);
    }

    private sealed class Machine : TimeProvider
    {
        public long Ticks;
        public DateTimeOffset Calendar = DateTimeOffset.UnixEpoch;

        public override long TimestampFrequency => 1;

        public override long GetTimestamp() => Ticks;

        public override DateTimeOffset GetUtcNow() => Calendar;
    }
}
