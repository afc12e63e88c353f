using BenchmarkDotNet.Attributes;
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Framework;

namespace Benchmarks;

/// <summary>What runs in every frame: actions and timers.</summary>
[MemoryDiagnoser]
public class FrameBenchmarks
{
    private readonly TestGame _game = new();
    private long _heard;
    private long _time;

    [GlobalSetup]
    public void Subscribe() => _game.Host.Run(() =>
    {
        for (var i = 0; i < 10; i++)
            _game.Actions.Subscribe<EntityAddedAction>(_ => _heard++, i % 3 * 250);
        for (var i = 0; i < 500; i++)
            _game.Timers.Subscribe(new Room());
        _time = _game.Timers.gameTimestamp;
    });

    [Benchmark]
    public void DispatchToTenListeners()
    {
        var actions = _game.Actions;
        actions.Dispatch(actions.Get<EntityAddedAction>());
    }

    /// <summary>A sixtieth of the timers end in each pass, as in a game whose rooms take about a second.</summary>
    [Benchmark]
    public void PassOver500Timers() => _game.Timers.SetGameTimestamp(_time += 16);

    private sealed class Room : ITimerListener
    {
        private float _progression;

        public ITimerSubscription? timerSubscription { get; } = new TimerSubscription(1000, loop: true);

        public void UpdateProgression(float progression) => _progression = progression;
        public void OnTimerEnded(long count) => _progression = 0;
    }
}
