using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Services;
using Vessick.Common;
using Vessick.Networking;
using Vessick.PlayerProfile;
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
        // The server has gone on to the next event while the line was dead.
        _player.Host.Part<LocalBackend>().Line.HasNetwork = false;
        _player.Wait(2);
        _player.Skip(TimeSpan.FromDays(4));
        _player.Host.Part<LocalBackend>().Line.HasNetwork = true;
        _player.SkipGreetings();
        var questions = 0;
        _player.Host.Run(() =>
        {
            // For once any place on the event's own leaderboard is a good one.
            var (actions, rating) = (_player.Get<IActionService>(), _player.Get<IRateGameService>());
            actions.Subscribe<ClaimEventRewardsStateAction>(_ => rating.RateGameData!.ClaimEventRewardTriggers.eventsMinimumLeaderboardPosition = 1000, 1000);
            actions.Subscribe<RateUsPromptAction>(_ => questions++);
        });
        Press("EventClaim");
        Press("EventClaimAll");
        _player.WaitUntil(() => questions == 1, what: "the question for a rating");
        Assert.Equal((medals + 80, prisms + 10), (Owns("shrd_currency_battle"), Owns("shrd_currency_hard")));
        _player.WaitUntil(() => Find<EventPromptDisplay>().eventPromptState == EventPromptState.EnterEvent, what: "the next event");

        _player.Restart();
        _player.WaitForLoad();
        _player.SkipGreetings();
        Press("EventEnter");
        _player.WaitFor("The Snow Globe");
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void The_end_finds_the_player_inside_and_the_next_event_opens_without_a_restart()
    {
        Press("Footer_Leaderboard");
        _player.WaitFor("Pinned row");
        _player.Skip(TimeSpan.FromHours(74));
        _player.WaitFor("The event is over");
        _player.Back();
        Sail("GoHome");
        Assert.False(Find<LeaderboardPanel>().IsBeingPresented());

        // No milestone was reached, but the place pays.
        _player.Restart(killed: true);
        _player.WaitForLoad();
        _player.SkipGreetings();
        var prisms = Owns("shrd_currency_hard");
        Press("EventClaim");
        Press("EventClaimAll");
        _player.WaitUntil(() => Find<EventPromptDisplay>().eventPromptState == EventPromptState.FutureEvent, what: "the next event");
        Assert.Equal(prisms + 5, Owns("shrd_currency_hard"));
        _player.Skip(TimeSpan.FromHours(4));
        _player.SkipGreetings();
        Press("EventEnter");
        _player.WaitFor("The Snow Globe");

        // An invitation that is left open goes when its event does.
        _player.Skip(TimeSpan.FromHours(85));
        _player.Wait(1);
        Assert.False(Find<StartEventPanel>().IsBeingPresented());
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void The_end_comes_before_whatever_is_open_and_a_line_that_was_dead_meanwhile_is_not_told_of()
    {
        _player.Have(1, "lh_upgradeable_gen01");
        _player.Wait(1);
        _player.SkipGreetings();
        Press("Footer_Rooms");
        _player.Wait(1);
        Press("CollectionGeneratorUpgradeButton_lh_upgradeable_gen01");
        var line = _player.Host.Part<LocalBackend>().Line;
        line.HasNetwork = false;
        _player.Wait(2);
        line.HasNetwork = true;
        _player.WaitUntil(() => _player.Get<INetworkConnectionStatusService>().HasConnection, what: "the line");
        _player.Back();
        _player.Wait(5);
        Assert.False(Find<NoConnectionForceExitEventPanel>().IsBeingPresented());

        Press("CollectionGeneratorUpgradeButton_lh_upgradeable_gen01");
        _player.Skip(TimeSpan.FromHours(74));
        _player.WaitUntil(Find<CompleteEventPanel>().IsBeingPresented, seconds: 1, "the notice");
        Assert.False(_player.Host.Run(() => _player.Get<IUpgradeableCurrency>("lh_upgradeable_gen01").CanUpgrade()));
        Sail("GoHome");
        _player.Have(1, "mg_currency_soft");
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void A_place_that_the_server_cannot_tell_keeps_nobody_from_the_next_event_and_is_paid_later()
    {
        var line = _player.Host.Part<LocalBackend>().Line;
        foreach (var call in new[] { "Leaderboards.GetPlayerScore", "Functions.LeaderboardModule.GetPlayerScore" })
            line.Fail(call, BackendReason.ServiceUnavailable, times: 1000);
        _player.Skip(TimeSpan.FromHours(74));
        _player.WaitFor("The event is over");
        Sail("GoHome");
        _player.WaitUntil(() => Find<EventPromptDisplay>().eventPromptState == EventPromptState.FutureEvent, 400, "the next event");

        _player.Restart();
        _player.WaitForLoad();
        _player.SkipGreetings();
        var prisms = Owns("shrd_currency_hard");
        Press("EventClaim");
        Press("EventClaimAll");
        _player.WaitUntil(() => Owns("shrd_currency_hard") == prisms + 5, what: "the prize");
        _player.WaitUntil(() => Find<EventPromptDisplay>().eventPromptState == EventPromptState.FutureEvent, what: "the next event");
        _player.Restart();
        _player.WaitForLoad();
        _player.Wait(5);
        Assert.Equal(EventPromptState.FutureEvent, Find<EventPromptDisplay>().eventPromptState);
    }

    [Fact]
    public void A_clock_that_ran_a_year_ahead_costs_no_milestone_and_leaves_no_door_that_will_not_open()
    {
        foreach (var days in new[] { 364, -364 })
        {
            _player.Have(25_200, Glimmers);
            _player.Wait(1);
            _player.Host.Part<LocalBackend>().JumpClock(TimeSpan.FromDays(days));
            _player.Restart();
            _player.WaitForLoad();
            _player.SkipGreetings();
            var medals = Owns("shrd_currency_battle");
            Press("EventClaim");
            Press("EventClaimAll");
            _player.WaitUntil(() => Owns("shrd_currency_battle") > medals, what: "the rewards");
            _player.SkipGreetings();
            if (days < 0)
                break;
            Press("EventEnter");
            Sail("EventStart");
        }
        Assert.Equal(EventPromptState.None, Find<EventPromptDisplay>().eventPromptState);

        _player.Restart(TimeSpan.FromDays(4));
        _player.WaitForLoad();
        _player.SkipGreetings();
        Press("EventEnter");
        Sail("EventStart");
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Scores_go_out_twice_a_minute_and_at_once_when_the_window_is_put_away()
    {
        Assert.Contains("themes/Theme0001/ui/masonry-tile", ShownPictures());
        var posted = new HashSet<double>();
        for (var gain = 1; gain <= 100; gain++)
        {
            _player.Have(200 + gain, Glimmers);
            _player.Wait(3, 1);
            posted.Add(PostedScore());
        }
        Assert.InRange(posted.Count, 10, 12);

        _player.Have(377, Glimmers);
        _player.Minimize(TimeSpan.Zero);
        _player.WaitUntil(() => PostedScore() == 177, seconds: 0.5, "the last score");

        Press("EventHome");
        Sail("EventReturn");
        // Home again, in the colours of its episode.
        Assert.Equal(["mg_stage006"], ShownPictures().Where(static name => name.StartsWith("themes/", StringComparison.Ordinal)).Select(static name => name.Split('/')[1]).Distinct());

        var leaderboards = _player.Host.Run(() => _player.Get<IFactory<ILeaderboardService>>().Instance);
        Assert.Contains(Await(() => leaderboards.GetUserScore("lb_ev-LH_53")).Metadata!["PlayerAvatar"], PlayerProfileService.DefaultAvatars);
        Assert.Equal(-1, Await(() => leaderboards.GetUserScore("lb_daily_battle")).Rank);
    }

    [Fact]
    public void Closing_the_game_sends_the_score_that_was_still_waiting()
    {
        _player.Have(277, Glimmers);
        _player.Restart();
        _player.WaitForLoad();
        Assert.Equal(77, PostedScore());
    }

    [Fact]
    public void A_prize_comes_along_but_is_improved_at_home()
    {
        _player.Have(5, "shrd_prize_char_gull");
        _player.Wait(1);
        _player.SkipGreetings();
        Assert.False(_player.Host.Run(() =>
            new CharacterViewCurrency(_player.Get<IUpgradeableCurrency>("shrd_prize_char_gull"), _player.Container!).MeetsBreadcrumbUpgradeRequirements()));
        Press("Footer_Garvans");
        Press("CollectionCharacterItemButton_shrd_prize_char_gull");
        _player.WaitFor("At home");
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Home_goes_on_earning_and_says_so()
    {
        Press("EventHome");
        Sail("EventReturn");
        _player.Have(1e15, "mg_currency_game");
        _player.Host.Run(() =>
        {
            var room = _player.Get<IEntityResolver>().ResolveAll<IGeneratorEntity>()[0];
            room.Buy();
            room.generatorEntitySavedData.Automate();
        });
        _player.SkipGreetings();
        Press("EventEnter");
        Sail("EventStart");
        _player.Skip(TimeSpan.FromMinutes(30));
        _player.SkipGreetings();
        Press("EventHome");
        Press("EventReturn");
        _player.WaitForLoad();
        _player.WaitFor("Welcome back!");
        _player.WaitFor("30m");
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void A_crossing_that_fails_says_so_above_the_loading_panel()
    {
        _player.Host.Run(() => _player.Get<IActionService>()
            .Subscribe<ContentInitializedAction>(static _ => throw new InvalidOperationException("The ferry has sunk.")));
        Press("EventHome");
        Press("EventReturn");
        Press("Try again");
        Assert.Equal("mg_content", _player.WaitForLoad().instanceId);
    }

    [Fact]
    public void The_end_of_an_episode_comes_before_a_visit()
    {
        Press("EventHome");
        Sail("EventReturn");
        Press("EventEnter");
        _player.Host.Run(() => _player.Container!.CurrentContent()!.EndAscension(0));
        _player.Host.Run(() => _player.Get<Marrowby.UIFlow.IUIFlowService>().ActiveFlow!.GetNonCompositeActiveFlowItem()!.Complete());
        Press("EventStart");

        _player.WaitUntil(() =>
        {
            if (PanelManager.Exists && PanelManager.Instance.PanelDisplayed is (RewardPanel or FullscreenImagePanel) and var shown)
                shown.Hide();
            return _player.Container?.CurrentContent()?.currentStageId == "mg_stage007";
        }, 120, "the next episode");
        _player.WaitForLoad();
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void The_details_of_a_card_open_in_the_event_after_those_of_one_that_stayed_at_home()
    {
        Press("EventHome");
        Sail("EventReturn");
        See(BattleShortcuts.CardOf("mara"));
        Press("EventEnter");
        Sail("EventStart");
        See("shrd_prize_char_gull");
        Assert.Empty(_player.Errors);

        void See(string card)
        {
            _player.Have(1, card);
            _player.SkipGreetings();
            Press("Footer_Garvans");
            Press("CollectionCharacterItemButton_" + card);
            _player.WaitUntil(Find<UpgradableCurrencyInfoPanel>().IsBeingPresented, what: "the details");
            _player.SkipGreetings();
        }
    }

    private string[] ShownPictures() => _player.Host.Run(() => _player.Host.Scenes.FindAll<Image>().Select(static image => image.Sprite?.Name ?? "").ToArray());

    private T Find<T>() where T : class => _player.Host.Run(() => _player.Host.Scenes.Find<T>()!);

    private double Owns(string currencyId) => _player.Host.Run(() => _player.Get<ICurrencyService>().GetCurrencyAmount(currencyId));

    private double PostedScore() => Await(() => NetworkInitializer.LeaderboardClient!.GetPlayerScore("lb_ev-LH_53")).Score;

    private T Await<T>(Func<Task<T>> ask)
    {
        var answer = _player.Host.Run(ask);
        _player.WaitUntil(() => answer.IsCompleted, what: "the server's answer");
        return answer.Result;
    }

    private void Press(string button)
    {
        _player.WaitUntil(IsFree, what: button);
        _player.Tap(button);

        bool IsFree()
        {
            // An offer takes any quiet second.
            if (Find<PromoFullscreenPanel>() is var offer && offer.IsBeingPresented())
                _player.Host.Run(offer.Hide);
            return _player.Look().Find(button) is { Hindrance: null };
        }
    }

    private void Sail(string button)
    {
        Press(button);
        _player.WaitForLoad();
        _player.SkipGreetings();
    }
}
