using Plovent.Framework;
using Plovent.Implementation;
using Vessick.Offers;

namespace Tests.Framework;

public class TimerServiceTests
{
    private readonly TestGame _game = new();
    private readonly List<string> _heard = [];
    private readonly ITimerService _timers;
    private readonly long _start;

    public TimerServiceTests()
    {
        _timers = _game.Timers;
        _game.Step(0);
        _start = TimerUtil.ToTimestamp(TestGame.Start);
    }

    [Fact]
    public void A_looping_timer_is_told_all_missed_periods_at_once_and_keeps_the_rest() => _game.Run(() =>
    {
        var timer = new Listener(_heard, new TimerSubscription(1000, _start - 3500, loop: true));
        Assert.True(_timers.Subscribe(timer));
        Assert.Equal(["1", "ended 3"], _heard);

        _heard.Clear();
        _timers.SetGameTimestamp(_start + 100);
        Assert.Equal(["0.6"], _heard);
    });

    [Fact]
    public void A_single_timer_reports_progress_and_then_ends_for_good()
    {
        var timer = new Listener(_heard, new TimerSubscription(1000));
        _game.Run(() => _timers.Subscribe(timer));
        Assert.Equal(_start, timer.timerSubscription!.startTimestamp);
        _game.Step(0.25);
        _game.Step(0.75);
        Assert.False(_timers.IsSubscribed(timer));
        _game.Step(1);
        Assert.Equal(["0", "0.25", "1", "ended 1"], _heard);

        _heard.Clear();
        _game.Run(() => Assert.False(_timers.Subscribe(timer)));
        Assert.Equal(["1", "ended 1"], _heard);
    }

    [Fact]
    public void Countdowns_change_together_whatever_moment_of_a_second_they_end_at()
    {
        var told = new List<double>();
        _game.Run(() =>
        {
            foreach (var end in (long[])[10_300, 20_800, 31_000])
                new Countdown(_timers, null, left => told.Add(left.TotalSeconds)).RunUntil(_start + end);
        });
        Assert.Equal([10, 20, 31], told);
        for (var frame = 1; frame <= 40; frame++)
        {
            told.Clear();
            _game.Step(0.0625);
            var passed = frame / 16;
            Assert.Equal(frame % 16 == 0 ? [10 - passed, 20 - passed, 31 - passed] : [], told);
        }
    }

    [Fact]
    public void Higher_priorities_come_first_and_equal_ones_always_in_the_same_order()
    {
        var listeners = Enumerable.Range(0, 2000).Select(i => new Listener(_heard, new TimerSubscription(100_000, priority: i % 2 * 500), $"{i}")).ToList();
        _game.Run(() => listeners.ForEach(listener => _timers.Subscribe(listener)));
        Assert.Equal(2000, _timers.timerListeners.Length);

        _game.Run(() =>
        {
            _timers.Unsubscribe(listeners[1]);
            _timers.Subscribe(listeners[1]);
        });
        _heard.Clear();
        _game.Step(0.1);

        var odd = Enumerable.Range(0, 1000).Select(i => $"{i * 2 + 1}");
        var even = Enumerable.Range(0, 1000).Select(i => $"{i * 2}");
        Assert.Equal([.. odd, .. even], _heard.Select(line => line.Split(':')[0]));
    }

    [Fact]
    public void One_failing_or_cleaned_up_timer_costs_the_others_nothing()
    {
        var actions = 0;
        var cleanedUp = new Listener(_heard, new TimerSubscription(1000, priority: 250), "cleaned up");
        var failing = new Listener(_heard, new TimerSubscription(1000, loop: true), "failing")
        {
            Ended = () =>
            {
                _timers.Unsubscribe(cleanedUp);
                cleanedUp.timerSubscription = null;
                throw new InvalidOperationException("no");
            },
        };
        var autosave = new Listener(_heard, new TimerSubscription(1000, loop: true, priority: 0), "autosave");
        _game.Run(() =>
        {
            _timers.Subscribe(failing);
            _timers.Subscribe(cleanedUp);
            _timers.Subscribe(autosave);
        });
        _game.Actions.Subscribe<AmbrelUpdatedAction>(_ => actions++);
        _heard.Clear();

        _game.Step(1.5);
        Assert.Equal(["failing:1", "failing:ended 1", "autosave:1", "autosave:ended 1"], _heard);
        Assert.Equal("no", Assert.Single(_game.Reports.Exceptions).Message);
        Assert.Equal(1, actions);

        _game.Step(0.1);
        Assert.Equal("failing:0.6", _heard[4]);
    }

    [Fact]
    public void Pauses_nest_and_the_first_frame_after_them_catches_up()
    {
        var timer = new Listener(_heard, new TimerSubscription(1000, loop: true));
        _game.Run(() =>
        {
            _timers.Subscribe(timer);
            _timers.Pause();
        });
        _game.Host.SetPaused(true);
        _game.Run(_timers.Resume);
        _heard.Clear();
        _game.Step(5);
        Assert.Empty(_heard);
        Assert.Equal(_start, _timers.gameTimestamp);

        _game.Host.SetPaused(false);
        _game.Run(_timers.Resume);
        _game.Step(0.5);
        Assert.Equal(["1", "ended 5"], _heard);
        Assert.Equal(_start + 5500, _timers.gameTimestamp);
    }

    [Fact]
    public void The_clock_stays_exact_after_a_year_of_running()
    {
        const double year = 365 * 86400;
        _game.Step(year);
        _game.Step(0.016);
        _game.Run(() => Assert.Equal(_start + (long)(year * 1000) + 16, _timers.gameTimestamp));
    }

    [Fact]
    public void Until_the_server_answers_frames_tell_no_timer()
    {
        var timers = new TimerService();
        var timer = new Listener(_heard, new TimerSubscription(1000, loop: true));
        _game.Run(() =>
        {
            timers.Inject(_game.Container);
            timers.Initialize();
            timers.Subscribe(timer);
        });
        _heard.Clear();
        _game.Step(2);
        Assert.Empty(_heard);

        _game.Run(() => timers.InitializeServerTime(TestGame.Start, 2));
        _game.Step(0.1);
        Assert.Equal(2, _heard.Count);
        Assert.InRange(timer.timerSubscription!.startTimestamp, _start - 1000, _start + 100);
    }

    [Fact]
    public void Durations_that_make_no_sense_are_reported() => _game.Run(() =>
    {
        var subscription = new TimerSubscription(-5) { duration = -1 };
        subscription.duration = 0;
        Assert.Equal(-5, subscription.duration);
        Assert.Equal(
            ["Invalid durationMilliseconds of <b>-5</b> passed to TimerSubscription.", "Invalid duration of <b>-1</b> set on TimerSubscription."],
            _game.Reports.Exceptions.Select(report => report.Message));
        Assert.False(_timers.Subscribe(new Listener(_heard, null)));
        Assert.Equal("ITimerListener <b>0</b> contains a null ITimerSubscription.", _game.Reports.Exceptions[2].Message);
    });

    [Fact]
    public void Times_are_converted_within_the_calendar() => _game.Run(() =>
    {
        Assert.Equal(253402300800000, TimerUtil.maxTimestamp);
        Assert.Equal(0, TimerUtil.ToTimestamp(TimerUtil.EPOCH));
        Assert.Equal(2, TimerUtil.ToTimestamp(TimerUtil.EPOCH.AddTicks(15_000)));
        Assert.Equal(2, TimerUtil.ToTimestamp(TimerUtil.EPOCH.AddTicks(25_000)));
        Assert.Equal(DateTime.MaxValue, TimerUtil.ToDateTime(TimerUtil.maxTimestamp));
        Assert.Equal(DateTime.MaxValue, TimerUtil.ToDateTime(long.MinValue));
        Assert.Equal(DateTime.MinValue, TimerUtil.ToDateTime(TimerUtil.ToTimestamp(DateTime.MinValue)));
        Assert.Equal(1500, TimerUtil.SecondsToMilliseconds(1.5f));
        Assert.Equal(long.MaxValue, TimerUtil.SecondsToMilliseconds(1e30f));
        Assert.Single(_game.Reports.Errors);
    });

    private sealed class Listener(List<string> heard, ITimerSubscription? subscription, string? name = null) : ITimerListener
    {
        public Action? Ended;

        public ITimerSubscription? timerSubscription { get; set; } = subscription;

        public void UpdateProgression(float progression) => Hear(FormattableString.Invariant($"{progression}"));

        public void OnTimerEnded(long count)
        {
            Hear($"ended {count}");
            Ended?.Invoke();
        }

        private void Hear(string what) => heard.Add(name == null ? what : $"{name}:{what}");
    }
}
