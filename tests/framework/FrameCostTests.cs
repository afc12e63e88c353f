using Plovent.Framework;
using Plovent.Implementation;

namespace Tests.Framework;

public class FrameCostTests
{
    [Fact]
    public void A_frame_with_many_timers_and_listeners_allocates_nothing()
    {
        var game = new TestGame();
        var (heard, periods) = (0, 0L);
        game.Run(() =>
        {
            for (var i = 0; i < 500; i++)
                game.Timers.Subscribe(new Room(i % 3 * 250, () => periods++));
        });
        for (var i = 0; i < 10; i++)
            game.Actions.Subscribe<AmbrelUpdatedAction>(_ => heard++, i % 3 * 250);

        // The runtime itself allocates now and then; what a frame allocates comes in every round.
        Assert.Equal(0, Enumerable.Range(0, 5).Min(_ => AllocatedIn(game, frames: 100)));
        Assert.Equal((5000, true), (heard, periods > 1000));
    }

    private static long AllocatedIn(TestGame game, int frames)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (; frames > 0; frames--)
            game.Step(0.016);
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    private sealed class Room(int priority, Action ended) : ITimerListener
    {
        public ITimerSubscription? timerSubscription { get; } = new TimerSubscription(500, loop: true, priority);

        public void UpdateProgression(float progression) { }
        public void OnTimerEnded(long count) => ended();
    }
}
