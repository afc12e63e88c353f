/*
 * Checks that releasing unused assets waits through ten seconds of mouse movement and finishes
 * within ten seconds of rest.
 */
using System.Numerics;

namespace Tests.EngineLayer;

public class ReleaseTests
{
    [Fact]
    public void What_costs_a_frame_waits_until_the_hand_rests()
    {
        using var host = new GameHost(new ManualClock());
        var release = host.Run(() => Routine.StartKept(Assets.System.ReleaseUnusedAtRest()));
        // The counter doubles as the position, so the mouse really moves in each step.
        for (var second = 1; second <= 10; second++)
        {
            host.Part<InputSystem>().Feed.MoveMouse(new Vector2(second, 0));
            host.Step(1);
        }
        Assert.False(release.IsDone);

        for (var second = 1; second <= 10; second++)
            host.Step(1);
        Assert.True(release.IsDone);
    }
}
