using Headless;
using Services;
using Tests.Online;

namespace Tests.Screens.Events;

public sealed class EventLessonTests
{
    [Fact]
    public void The_lesson_waits_for_a_connection_and_lets_go_when_that_is_lost()
    {
        using var player = new Player(start: static host => Player.StartTaughtBut(host, "ftue_events"));
        player.GoToEpisode(6);
        player.Restart();
        var line = player.Host.Part<LocalBackend>().Line;
        line.HasNetwork = false;
        player.WaitForLoad();
        player.SkipGreetings();
        Assert.False(IsBegun());

        line.HasNetwork = true;
        player.WaitUntil(IsBegun, 120, "the lesson");
        player.Play(2);
        player.Back();
        player.WaitUntil(() => new Flows.Newcomer(player).Pointed()?.Id == "EventEnter", what: "the hand");
        line.HasNetwork = false;
        player.Play(10);

        Assert.Null(player.Look().Find("Footer_Settings")!.Hindrance);
        Assert.Empty(player.Errors);

        bool IsBegun() => player.Host.Run(() => player.Container!.Resolve<Vessick.Simulation.IFTUEProgressService>().CheckIfFTUEMomentStarted("ftue_events"));
    }
}
