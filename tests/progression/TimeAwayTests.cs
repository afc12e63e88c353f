/*
 * Checks how the game catches up on the time a player was away. The constructor starts an
 * ActivityTrackingService on a test game and writes the start and end actions of offline progress
 * into _heard. A test stores the last activity with Visit, which must come before Load, and then
 * compares the lines heard. Load plays the loading of the content and reports the game time that
 * held meanwhile, while _room counts the seconds made up for.
 */
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using Tests.Framework;

namespace Tests.Progression;

public class TimeAwayTests
{
    private const long Hour = 3_600_000;

    private readonly TestGame _game = new();
    private readonly List<string> _heard = [];
    private readonly Room _room = new();
    private readonly ITimerService _timers;
    private readonly IUserSavedData _user;
    private readonly long _start;

    public TimeAwayTests()
    {
        _timers = _game.Timers;
        _user = _game.Container.Resolve<IUserSavedData>();
        _game.Step(0);
        _start = _game.Host.Run(() => _timers.gameTimestamp);
        // Nothing calls the tracker after this, so all it does in the tests is its answer to
        // dispatched actions and to the host's pausing.
        _game.Run(() =>
        {
            var tracker = new ActivityTrackingService();
            tracker.Inject(_game.Container);
            tracker.Initialize();
        });
        _game.Actions.Subscribe<OfflineProgressStartAction>(action => _heard.Add($"start {action.timeOffline}"));
        // Periods is read at the moment the end action arrives, so the line also proves that the
        // room had caught up before the end was announced.
        _game.Actions.Subscribe<OfflineProgressEndAction>(action => _heard.Add($"end {action.timeOffline}, {action.timerListeners!.Length} expired, {_room.Periods} periods"));
    }

    [Fact]
    public void The_first_visit_starts_in_the_present_with_the_timers_held_while_it_loads()
    {
        Load(out var timeWhileLoading);
        Assert.Equal(_start, timeWhileLoading);
        Assert.False(((TimerService)_timers).paused);
        Assert.Empty(_heard);
    }

    [Fact]
    public void What_loads_finds_the_moment_the_player_left_and_then_catches_up_at_once()
    {
        Visit("mg_content", _start - 2 * Hour);
        Load(out var timeWhileLoading);
        Assert.Equal(_start - 2 * Hour, timeWhileLoading);
        // Two hours are 7,200,000 ms, which makes 7200 periods of 1000 ms. The one expired
        // listener is the room.
        Assert.Equal([$"start {2 * Hour}", $"end {2 * Hour}, 1 expired, 7200 periods"], _heard);
    }

    [Fact]
    public void Coming_back_from_the_background_counts_until_the_content_is_gone()
    {
        Visit("mg_content", _start);
        var content = Load(out _);
        // Drops what loading may have announced. Periods is not reset, so the 3600 expected below
        // also shows that loading itself added none.
        _heard.Clear();
        _game.Host.SetPaused(true);
        Assert.Empty(_heard);

        ((ManualClock)_game.Host.Clock).Advance(3600);
        _game.Host.SetPaused(false);
        Assert.Equal([$"start {Hour}", $"end {Hour}, 1 expired, 3600 periods"], _heard);

        _heard.Clear();
        var removed = _game.Actions.Get<EntityRemovedAction>();
        removed.entity = content;
        _game.Run(() => _game.Actions.Dispatch(removed, content));
        _game.Host.SetPaused(false);
        Assert.Empty(_heard);
    }

    [Fact]
    public void Boosts_end_in_the_order_they_ran_out_each_at_its_own_moment()
    {
        Visit("mg_content", _start - 2 * Hour);
        // Listed out of order on purpose of the check: early ends 500 s after the player left,
        // late after 3600 s, running only an hour from now. Each is expected to be deactivated 1
        // ms before its end, at 499,999 and 3,599,999 ms, hence 499 and 3599 full periods. The
        // three expired are the room, early and late.
        var boosts = new[] { (Name: "late", End: _start - Hour), (Name: "early", End: _start - 2 * Hour + 500_000), (Name: "running", End: _start + Hour) };
        Load(out _, () =>
        {
            foreach (var (name, end) in boosts)
                _timers.Subscribe(new Boost(end, () => _heard.Add($"{name} {end - _timers.gameTimestamp}, {_room.Periods} periods")));
        });
        Assert.Equal(["early 1, 499 periods", "late 1, 3599 periods", $"end {2 * Hour}, 3 expired, 7200 periods"], _heard[1..]);
    }

    private void Visit(string content, long lastActivity)
    {
        // The content's id is set just while the time is stored, and cleared again because Load is
        // what enters the content.
        _user.contentInstanceId = content;
        _user.SetLastActivityTime(lastActivity);
        _user.contentInstanceId = "";
    }

    private IContent Load(out long timeWhileLoading, Action? whileLoading = null)
    {
        var content = System.Reflection.DispatchProxy.Create<IContent, Nothing>();
        // A lambda cannot assign an out parameter, so the time is handed back as its result. It is
        // read before the initialized action is dispatched, because that action sets off the
        // catching up.
        timeWhileLoading = _game.Host.Run(() =>
        {
            var set = _game.Actions.Get<SetContentStateAction>();
            set.Initialize("mg_content");
            _game.Actions.Dispatch(set);
            // Subscribed while the time is still held, so the room's periods count from the moment
            // the player left.
            _timers.Subscribe(_room);
            whileLoading?.Invoke();
            var time = _timers.gameTimestamp;

            var initialized = _game.Actions.Get<PloventInitializedAction>();
            initialized.content = content;
            _game.Actions.Dispatch(initialized);
            return time;
        });
        return content;
    }

    /// <summary>Earns once a second.</summary>
    private sealed class Room : ITimerListener
    {
        public long Periods;

        public ITimerSubscription? timerSubscription { get; } = new TimerSubscription(1000, loop: true);

        public void UpdateProgression(float progression) { }
        /// <summary>
        /// One call can stand for many periods, so the count is added instead of counting calls.
        /// </summary>
        public void OnTimerEnded(long count) => Periods += count;
    }

    /// <summary>
    /// Serves as its own saved data, so one end time feeds both the subscription and timeCompleted.
    /// Only Deactivate reports to the test; the end of the timer alone leaves no trace.
    /// </summary>
    private sealed class Boost(long end, Action deactivated) : ITimedBoost, ITimedBoostSavedData
    {
        public ITimerSubscription? timerSubscription { get; } = new TimerSubscription(end, 0);
        public ITimedBoostSavedData timedBoostSavedData => this;
        public long timeCompleted => end;

        public void Deactivate() => deactivated();

        public void UpdateProgression(float progression) { }
        public void OnTimerEnded(long count) { }

        public ITimedBoostData timedBoostData => throw new NotSupportedException();
        public IBoostSavedData boostSavedData => this;
        public long timeRemaining => 0;
        public bool isActive => true;
        public string staticDataId => "";
        public string instanceId => "";
        public string modifierId => "";
        public bool canBeApplied => true;
        public int modifierDataIndex => 0;
        public IModifierDataCollection modifierDataCollection => throw new NotSupportedException();
        public long timeCreated => 0;
        public long timeModified => 0;

        public void SetEndTime(long endTime) { }
        public void Activate() { }
        public void Inject(IResolver resolver) { }
        public void Initialize() { }
        public void Cleanup(IEntityLoaderService entityLoaderService) { }
        public void Delete() { }
        public void Reset() { }
    }
}

/// <summary>Stands for an object of which a test needs only the identity.</summary>
public class Nothing : System.Reflection.DispatchProxy
{
    protected override object? Invoke(System.Reflection.MethodInfo? targetMethod, object?[]? args) => null;
}
