/*
 * Follows one TestGame through frames, pauses, clean-up and quitting, and checks what its bridge
 * passes on. The bridge tells the same happening in two ways, as an event of its own and as an
 * action sent through Actions, and the event comes first. Handlers append to _heard, so comparing
 * the list checks order, count and values together. The last test looks at the log instead, which
 * needs a registered logger.
 */
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using Plovent.Logging;

namespace Tests.Framework;

public class LifecycleTests
{
    private readonly TestGame _game = new();
    private readonly List<string> _heard = [];

    [Fact]
    public void In_a_frame_the_event_comes_before_the_action_with_the_same_times()
    {
        _game.Bridge.OnUpdate += (delta, unscaled) => _heard.Add($"event {delta} {unscaled}");
        // Even at priority 1000 the action handler runs after the bridge's event.
        _game.Actions.Subscribe<AmbrelUpdatedAction>(action => _heard.Add($"action {action.deltaTime} {action.unscaledDeltaTime}"), 1000);
        _game.Actions.Subscribe<AmbrelLateUpdatedAction>(action => _heard.Add($"late {action.deltaTime} {action.unscaledDeltaTime}"));
        // Pausing makes the scaled delta 0 while the unscaled one stays at 0.5, so swapped values
        // would show.
        _game.Run(() => TimeScale.Pause(this));
        _game.Step(0.5);
        Assert.Equal(["event 0 0.5", "action 0 0.5", "late 0 0.5"], _heard);
    }

    [Fact]
    public void After_clean_up_only_pauses_are_heard_until_it_is_injected_again()
    {
        _game.Bridge.OnUpdate += (_, _) => _heard.Add("frame");
        ((IAmbrelEventListener)_game.Bridge).OnApplicationPaused += pause => _heard.Add($"pause {pause}");
        _game.Actions.Subscribe<AmbrelPausedAction>(action => _heard.Add($"action {action.pauseStatus}"));

        _game.Run(_game.Bridge.Cleanup);
        _game.Step(0.1);
        _game.Host.SetPaused(true);
        // Neither the frame nor the paused action got through; the bridge's own pause event did.
        Assert.Equal(["pause True"], _heard);

        // Injecting the same container revives the earlier subscriptions; nobody subscribes again.
        _game.Run(() => _game.Bridge.Inject(_game.Container));
        _game.Host.SetPaused(false);
        _game.Step(0.1);
        Assert.Equal(["pause True", "pause False", "action False", "frame"], _heard);
    }

    [Fact]
    public void Quitting_is_told_once_before_anything_is_torn_down()
    {
        _game.Bridge.OnApplicationTerminated += () => _heard.Add("event");
        // Asks during the call whether the bridge still lives, so a teardown that began too early
        // would be recorded as "too late".
        _game.Actions.Subscribe<AmbrelTerminatedAction>(_ => _heard.Add(_game.Bridge.IsAlive() ? "action" : "too late"));
        _game.Dispose();
        Assert.Equal(["event", "action"], _heard);
    }

    [Fact]
    public void Only_exceptions_reach_the_console_and_without_a_logger_nothing_does()
    {
        var lines = new List<LogEntry>();
        _game.Host.Logged += lines.Add;
        _game.Run(() =>
        {
            PloventLog.RegisterLogger(new ExceptionLogger());
            PloventLog.LogError("error");
            PloventLog.LogException(new BindingException("lost"));
            PloventLog.Cleanup();
            PloventLog.LogException(new BindingException("silent"));
            Assert.Same(PloventLog.logger, PloventLog.logger);
        });
        // One line is left of three calls: the error is dropped by ExceptionLogger, and the second
        // exception comes after Cleanup has removed that logger.
        Assert.Equal("lost", Assert.Single(lines).Message);
    }
}
