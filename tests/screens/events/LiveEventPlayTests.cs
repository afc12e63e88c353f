using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Services;
using Vessick.Networking;
using Vessick.Presentation;

namespace Tests.Screens.Events;

/// <summary>The Lighthouse as a player meets it, on a Monday at noon in the sixth episode.</summary>
public sealed class LiveEventPlayTests : IDisposable
{
    private const string Glimmers = "lh_currency_game";

    private readonly Player _player = new(start: Player.StartTaught);

    public LiveEventPlayTests()
    {
        _player.GoToEpisode(6);
        _player.SkipGreetings();
        Press("EventEnter");
        Sail("EventStart");
    }

    public void Dispose() => _player.Dispose();

    [Fact]
    public void A_visit_survives_a_restart_and_a_dead_line_and_is_paid_once()
    {
        _player.Have(25_200, Glimmers);
        _player.Have(0, Glimmers);
        _player.Wait(1);
        _player.Restart();
        _player.WaitForLoad();
        _player.SkipGreetings();
        Press("EventEnter");
        Sail("EventStart");
        Assert.Contains("1/10 · 25K/210K", _player.Look().Find("EventMilestones")!.Text);

        // Whatever is open goes with the tower.
        Press("EventMilestones");
        _player.Host.Part<LocalBackend>().Line.HasNetwork = false;
        _player.Wait(1);
        _player.Back();
        _player.WaitFor("The line is dead");
        Sail("Okay");
        _player.Host.Part<LocalBackend>().Line.HasNetwork = true;
        Press("EventEnter");
        Sail("EventStart");
        _player.Have(3_275_000, Glimmers);
        Press("EventHome");
        Sail("EventReturn");
        Assert.Equal(3_300_000, PostedScore());

        var (medals, prisms) = (Owns("shrd_currency_battle"), Owns("shrd_currency_hard"));
        _player.Skip(TimeSpan.FromDays(4));
        _player.SkipGreetings();
        Press("EventClaim");
        Press("EventClaimAll");
        Assert.Equal((medals + 80, prisms + 10), (Owns("shrd_currency_battle"), Owns("shrd_currency_hard")));

        _player.Restart();
        _player.WaitForLoad();
        _player.SkipGreetings();
        Press("EventEnter");
        _player.WaitFor("The Snowglobe");
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void The_end_finds_the_player_inside_and_the_next_event_opens_without_a_restart()
    {
        Press("Footer_Leaderboard");
        _player.WaitFor("Pinned row");
        _player.Skip(TimeSpan.FromHours(74));
        _player.WaitFor("The visit is over");
        _player.Back();
        Sail("GoHome");
        Assert.False(Find<LeaderboardPanel>().IsBeingPresented());

        _player.WaitUntil(() => Find<EventPromptDisplay>().eventPromptState == EventPromptState.FutureEvent, what: "the next event");
        _player.Skip(TimeSpan.FromHours(4));
        _player.SkipGreetings();
        Press("EventEnter");
        _player.WaitFor("The Snowglobe");

        // An invitation that is left open goes when its event does.
        _player.Skip(TimeSpan.FromHours(85));
        _player.Wait(1);
        Assert.False(Find<StartEventPanel>().IsBeingPresented());
        Assert.Empty(_player.Errors);
    }

    private T Find<T>() where T : class => _player.Host.Run(() => _player.Host.Scenes.Find<T>()!);

    private double Owns(string currencyId) => _player.Host.Run(() => _player.Container!.Resolve<ICurrencyService>().GetCurrencyAmount(currencyId));

    private double PostedScore()
    {
        var entry = _player.Host.Run(() => NetworkInitializer.LeaderboardClient!.GetPlayerScore("lb_ev-LH_53"));
        _player.WaitUntil(() => entry.IsCompleted, what: "the score");
        return entry.Result.Score;
    }

    private void Press(string button)
    {
        _player.WaitUntil(() => _player.Look().Find(button) is { Hindrance: null }, what: button);
        _player.Tap(button);
    }

    private void Sail(string button)
    {
        Press(button);
        _player.WaitForLoad();
        _player.SkipGreetings();
    }
}
