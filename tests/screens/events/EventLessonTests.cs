using Headless;
using Services;
using Tests.Online;
using Vessick.Simulation;

namespace Tests.Screens.Events;

public sealed class EventLessonTests
{
    private const string Lesson = "ftue_events";

    [Fact]
    public void The_lesson_waits_for_a_connection_and_lets_go_when_that_is_lost()
    {
        using var player = new Player(start: static host => Player.StartTaughtBut(host, Lesson));
        player.GoToEpisode(6);
        var line = player.Host.Part<LocalBackend>().Line;
        line.HasNetwork = false;
        player.Play(3);
        player.SkipGreetings();
        Assert.False(IsBegun());

        line.HasNetwork = true;
        player.WaitUntil(IsBegun, 120, "the lesson");
        player.Play(2);
        player.Back();
        player.WaitUntil(() => new Flows.Newcomer(player).Pointed() == "EventEnter", what: "the hand");
        line.HasNetwork = false;
        player.Play(10);

        Assert.Null(new Flows.Newcomer(player).Pointed());
        Assert.True(player.Host.Run(() => Lessons().CheckIfFTUEMomentCompleted(Lesson)));
        Assert.Empty(player.Errors);

        bool IsBegun() => player.Host.Run(() => Lessons().CheckIfFTUEMomentStarted(Lesson));

        IFTUEProgressService Lessons() => player.Get<IFTUEProgressService>();
    }
}
