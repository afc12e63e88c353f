/*
 * Checks that stepping a game with 500 looping timers and 10 action handlers, spread over
 * priorities 0, 250 and 500, allocates no memory per frame.
 */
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

        Assert.Equal(0, Allocated.By(() =>
        {
            for (var i = 0; i < 100; i++)
                game.Step(0.016);
        }));
        // Guards against a free but idle loop. Ten handlers, each called once a frame, reach 5000
        // after 500 frames, so the measured body of 100 steps runs five times.
        Assert.Equal((5000, true), (heard, periods > 1000));
    }

    private sealed class Room(int priority, Action ended) : ITimerListener
    {
        public ITimerSubscription? timerSubscription { get; } = new TimerSubscription(500, loop: true, priority);

        public void UpdateProgression(float progression) { }
        public void OnTimerEnded(long count) => ended();
    }
}
