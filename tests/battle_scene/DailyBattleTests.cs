using Harrowdell.Networking.Interfaces;
using Harrowdell.PlayerPrefs;
using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Services;
using Tests.Headless;
using Vessick.BattleSystem.Pvp;
using Vessick.BattleSystem.Simulation;
using Vessick.Common;
using Vessick.Networking;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.BattleScene;

/// <summary>The player begins on a Monday at noon; the day's battle ends at 3:00, and the next begins at 4:00.</summary>
public sealed class DailyBattleTests : Arena
{
    private static readonly DateTime End = new(2026, 1, 6, 3, 0, 0);

    public DailyBattleTests() => Player.Recruit(3, "mara", "tobb", "isolde");

    [Fact]
    public void The_bot_comes_first_then_a_rival_and_every_survivor_is_a_point()
    {
        Player.OpenHub();
        Assert.All(["14h 59m", "MAX", "#---"], text => Assert.True(Sees(text), text));
        Assert.False(CanPress("PvpLeaderboard") || CanPress("PvpHubEnergy"));
        var results = new List<BattleResult>();
        Tower.Resolve<IActionService>().Subscribe<BattleCompletedAction>(action => results.Add(action.Result));

        Assert.Equal(3, Player.FindOpponent().Opponents.Count(IsGarvan));
        Assert.Equal((true, 4), (Sees("A Bot"), Player.Matches().CurrentEnergy));
        Assert.False(Tower.Find<PanelManager>().GetPanel<BattlePreviewPanel>()!.IsBeingPresented());
        Player.BeginDailyFight();
        Player.FinishDailyFight();
        Assert.True(CanPress("PvpLeaderboard") && Sees($"#{OwnRow().Rank + 1}"));

        Player.FindOpponent();
        Player.Back();
        Press("PvpExit");
        Assert.Equal(3, Player.FindOpponent().Opponents.Count(IsGarvan));
        Player.BeginDailyFight();
        Player.FinishDailyFight();

        Assert.Equal((2, 2), (Pvp.NumBattlesPlayed, Player.Matches().CurrentEnergy));
        Assert.Equal(results.Sum(static result => result.NumFightersSurvived), OwnRow().Score);
        Assert.Equal(
            results[1].PlayerFighterMetaDatas.Select(static fighter => (fighter?.id, fighter?.level)),
            TeamSnapshot.Read(OwnRow().Metadata!["Fighters"])!.Select(static fighter => (fighter?.id, fighter?.level)));
        Assert.Empty(Player.Errors);

        static bool IsGarvan(IFighterData? fighter) => fighter is not null && BattleContextDatabase.IsGarvanFighter(fighter);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 3600)]
    public void A_search_without_an_answer_costs_nothing_and_can_be_left(bool isServerUp, double delay)
    {
        Player.OpenHub();
        Press("PvpDailyBattle");
        (Line.IsServerUp, Line.Delay) = (isServerUp, delay);
        Press("PvpSearch");
        Player.Wait(11, Player.LongestFrame);

        Assert.True(Sees("Nobody at the door"));
        Press("GotIt", "Close");
        Assert.Equal(5, Player.Matches().CurrentEnergy);
    }

    [Fact]
    public void A_search_cannot_be_left_or_doubled_and_none_begins_without_a_match()
    {
        Player.OpenHub();
        Player.Host.Run(() => Player.Matches().Spend(4));
        Press("PvpDailyBattle", "PvpSearch");
        Player.Back();
        AnnounceSchedule();
        Assert.False(CanPress("PvpSearch") || CanPress("PvpSearchEnergy") || CanPress("Close"));

        Press("PvpPreviewNotNow", "PvpExit", "PvpDailyBattle");
        Player.Wait(0.5, 0.1);
        AnnounceSchedule();
        Assert.Equal((0, false, true), (Player.Matches().CurrentEnergy, CanPress("PvpSearch"), CanPress("PvpSearchEnergy")));

        void AnnounceSchedule() => Player.Host.Run(() =>
        {
            var change = Tower.Resolve<IActionService>().Get<DailyBattleScheduleStateChangeAction>();
            change.Initialize(LimitedTimeActivityScheduledState.Active);
            Tower.Resolve<IActionService>().Dispatch(change);
        });
    }

    [Fact]
    public void The_ad_pays_one_match_and_cools_down_across_a_restart()
    {
        Player.OpenHub();
        Player.Host.Run(() => Player.Matches().Spend(5));
        Press("PvpHubEnergy", "WatchAd");
        Player.Wait(7, Player.LongestFrame);
        Press("Okay");
        Assert.Equal(1, Player.Matches().CurrentEnergy);

        Player.Restart(TimeSpan.FromHours(1));
        Player.OpenHub();
        Press("PvpHubEnergy");
        Player.Wait(0.5, 0.1);
        Assert.Contains("1h 59m", Player.Look().Find("WatchAd") is { Hindrance: not null } button ? button.Text : "");
        Player.Minimize(TimeSpan.FromHours(2));
        Player.WaitFor("WatchAd");
        Assert.Equal(2, Player.Matches().CurrentEnergy);
    }

    [Fact]
    public void A_battle_that_outlasts_its_day_scores_nothing_and_gives_one_match_back()
    {
        Player.OpenHub();
        Player.FindOpponent();
        Player.BeginDailyFight();
        SleepUntil(End);
        Player.Host.Run(() => Player.Matches().Spend(3));
        Player.WaitUntil(Player.Shows<PvpEnergyRefundPanel>, 120);
        Player.Wait(0.5, 0.1);
        Player.Back();
        Assert.False(Player.Shows<BattleResultPanel>());

        Player.Host.Run(() => Array.ForEach([1, 2, 3], _ => Tower.Find<PvpEnergyRefundPanel>().claimButton.InvokeOnClickedActions()));
        Player.WaitUntil(Player.Shows<BattleHubPanel>);
        Assert.Equal((3, 0, false), (Player.Matches().CurrentEnergy, Pvp.NumBattlesPlayed, RewardsWait));
        Assert.Null(Tower.Resolve<IBattleProgressService>().ActiveSceneHandle);
        Assert.Empty(Player.Errors);
    }

    [Fact]
    public void A_kill_before_the_match_is_taken_back_does_not_cost_it()
    {
        Player.OpenHub();
        Player.FindOpponent();
        Player.BeginDailyFight();
        SleepUntil(End);
        Player.Host.Run(() => Player.Matches().Spend(3));
        Player.WaitUntil(Player.Shows<PvpEnergyRefundPanel>, 120);
        Player.Wait(1, 0.1);
        var left = Player.Matches().CurrentEnergy;

        Player.Restart(killed: true);
        Player.WaitForLoad();
        Assert.Equal(left + 1, Player.Matches().CurrentEnergy);
    }

    [Fact]
    public void A_kill_in_a_battle_that_outlasts_its_day_costs_its_score_but_not_its_prize()
    {
        Player.OpenHub();
        Player.FindOpponent();
        Player.BeginDailyFight();
        Player.WaitUntil(() => Tower.Resolve<IBattleProgressService>().OwedRewardId is not null);
        SleepUntil(End);

        Player.Restart(killed: true);
        Player.WaitUntil(Player.Shows<RewardPanel>);
        Assert.Equal((0, false), (Pvp.NumBattlesPlayed, RewardsWait));
    }

    [Fact]
    public void The_next_morning_pays_once_and_only_when_the_archive_answers()
    {
        Score(3, 2);
        Player.OpenHub();
        SleepUntil(End.AddHours(5));
        Assert.Equal((true, false), (CanPress("PvpClaimRewards"), CanPress("PvpDailyBattle")));

        Press("PvpClaimRewards");
        Player.WaitFor("PvpRewardsClaim");
        Line.Fail("Leaderboards.GetVersions", BackendReason.InvalidArgument);
        Press("PvpRewardsClaim");
        Player.WaitFor("Your place cannot be read");
        Assert.Equal((true, 0), (RewardsWait, Player.Owns(Medals)));

        Press("Close", "PvpClaimRewards");
        Player.WaitFor("Places 101 to 200");
        Await(async () =>
        {
            await Task.WhenAll(Pvp.ClaimRewardsAsync(), Pvp.ClaimRewardsAsync());
            return Pvp.ClaimRewardsAsync().IsCompleted;
        });
        Assert.Equal((false, 40), (RewardsWait, Player.Owns(Medals)));

        Press("Close");
        Assert.Equal(("DailyBattle_03", true), (Player.FindOpponent().Id, Sees("A Bot")));
        Assert.Empty(Player.Errors);
    }

    [Fact]
    public void The_final_place_stands_from_the_end_on_and_lapses_after_two_weeks()
    {
        Score(3, 3, 3, 3, 3, 3, 3);
        var ranks = new List<int>();
        foreach (var hours in (double[])[0.1, 1.1, 13 * 24])
        {
            SleepUntil(End.AddHours(hours));
            Assert.True(RewardsWait);
            ranks.Add(Await(Pvp.GetLeaderboardRankAsync));
        }
        Assert.InRange(Assert.Single(ranks.Distinct()), 1, 99);

        SleepUntil(End.AddDays(14).AddHours(2));
        Assert.Equal((false, 0), (RewardsWait, Pvp.NumBattlesPlayed));
        SleepUntil(End.AddDays(15).AddHours(2));
        Assert.Equal(-1, Await(Pvp.QueueAsync).OpponentRank);
    }

    [Fact]
    public void A_server_that_is_ahead_of_the_device_costs_no_rewards()
    {
        Score(3);
        Player.Host.Part<LocalBackend>().JumpClock(TimeSpan.FromDays(1));
        Player.Restart();
        Player.WaitForLoad();
        Assert.True(RewardsWait);
    }

    [Fact]
    public void A_lost_battle_counts_as_played_and_one_that_the_server_missed_only_when_it_has_taken_it()
    {
        Score(0);
        Assert.Equal((1, 0), (Pvp.NumBattlesPlayed, OwnRow().Score));

        Line.Fail("Leaderboards.AddScore", BackendReason.InvalidArgument);
        Score(3);
        Assert.Equal((1, 0), (Pvp.NumBattlesPlayed, OwnRow().Score));
        Assert.Equal(-1, Await(Pvp.QueueAsync).OpponentRank);
        Score(2);
        Assert.Equal((3, 5), (Pvp.NumBattlesPlayed, OwnRow().Score));
    }

    [Fact]
    public void A_score_that_found_no_server_is_posted_within_a_minute_and_as_soon_as_the_line_is_back()
    {
        Line.IsServerUp = false;
        Score(3);
        Player.Wait(70, Player.LongestFrame);
        Line.IsServerUp = true;
        Player.Wait(62, Player.LongestFrame);
        Assert.Equal((1, 3), (Pvp.NumBattlesPlayed, OwnRow().Score));

        Line.HasNetwork = false;
        Player.Wait(2, 0.1);
        Score(2);
        Line.HasNetwork = true;
        Player.WaitUntil(() => Pvp.NumBattlesPlayed == 2, 20);
        Assert.Equal(5, OwnRow().Score);
    }

    [Theory]
    [InlineData(false, false, 0)]
    [InlineData(false, true, 0)]
    [InlineData(true, true, 0)]
    [InlineData(true, false, 20)]
    public void A_battle_counts_once_and_pays_its_crate_when_the_game_ends_over_it(bool isWatched, bool killed, double hoursAway)
    {
        BattleResult? result = null;
        Tower.Resolve<IActionService>().Subscribe<BattleDecidedAction>(action => result = action.Result);
        Player.OpenHub();
        Player.FindOpponent();
        Player.BeginDailyFight();
        Player.WaitUntil(() => result is not null);
        if (isWatched)
            Player.WatchBattle(Player.LongestFrame);
        Player.Wait(1, 0.1);
        Player.Host.Run(Tower.Resolve<Plovent.Implementation.SerializationService>().SerializeSavedData);

        Player.Restart(TimeSpan.FromHours(hoursAway), killed);
        Player.WaitUntil(Player.Shows<RewardPanel>);
        Player.Restart();
        Player.WaitForLoad();
        Player.Wait(1, 0.1);
        Assert.Equal((1, hoursAway > 0), (Pvp.NumBattlesPlayed, RewardsWait));
        if (hoursAway == 0)
            Assert.Equal((result!.NumFightersSurvived, 4), (OwnRow().Score, Player.Matches().CurrentEnergy));
        Assert.Empty(Player.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_opponent_who_has_cost_a_match_waits_for_the_first_blow(bool killed)
    {
        Score(3);
        Player.OpenHub();
        Player.Host.Run(() => Player.Matches().Spend(4));
        var rival = Find();
        Assert.False(Sees("A Bot"));
        Player.Restart(killed: killed);
        Player.OpenHub();
        Press("PvpDailyBattle");
        Assert.True(Sees("Free search"));
        Press("Close");
        Assert.Equal((rival, 0), (Find(), Player.Matches().CurrentEnergy));

        Player.BeginDailyFight();
        Player.FinishDailyFight();
        Press("PvpDailyBattle");
        Player.Wait(0.5, 0.1);
        Assert.False(CanPress("PvpSearch"));
        Assert.Empty(Player.Errors);

        string Find() => string.Join(' ', Player.FindOpponent().Opponents.Select(static fighter => fighter?.Id)) + Player.Look().Things.First(static thing => thing.Text.StartsWith('#')).Text;
    }

    [Fact]
    public void A_preview_that_waits_behind_a_dialog_has_its_buttons_when_it_comes()
    {
        Player.OpenHub();
        Player.FindOpponent();
        Player.Host.Run(static () => PanelManager.Instance.HideAllPanels());
        Player.Wait(1, 0.1);
        Player.Open(nameof(WelcomeBackPanel));
        Player.Open(nameof(PvpBattlePreviewPanel));
        Player.Host.Run(() => Tower.Resolve<IGoalTypeService>().GoalTypeTriggered!(Player.Container!.CurrentContent()!.currentStage.activeGoals.OfType<IGoal>().First()));
        Player.Wait(1, 0.1);
        Player.Back();

        Press("PvpPreviewNotNow");
        Player.WaitUntil(Player.Shows<ExitPvpBattlePanel>, 2);
    }

    [Fact]
    public void Nothing_of_the_towers_comes_between_the_search_and_its_preview_and_no_dialog_lies_under_the_search()
    {
        Player.OpenHub();
        var actions = Tower.Resolve<IActionService>();
        Player.Open(nameof(WelcomeBackPanel));
        Click("PvpDailyBattle");
        Player.Wait(0.5, 0.1);
        Assert.False(Player.Shows<DailyBattlePanel>());
        Player.Back();

        Press("PvpSearch");
        Click("PvpClaimRewards");
        Player.WaitFor("PvpPreviewFight");
        Assert.False(Player.Shows<PvpRewardsPanel>());

        void Click(string button) => Player.Host.Run(() =>
        {
            var click = actions.Get<PersistentButtonClickedAction>();
            click.Initialize(button, "");
            actions.Dispatch(click);
        });
    }

    [Fact]
    public void A_table_of_rewards_that_is_named_late_belongs_to_its_own_day()
    {
        var schedule = Tower.Resolve<IDailyBattleSchedulerService>();
        Player.Host.Run(() => schedule.TrySetLeaderboardRewardId("Another"));
        Assert.Empty(Player.Host.Run(Pvp.GetDailyBattleRewards));

        Player.Host.Run(() => schedule.TrySetLeaderboardRewardId("DailyBattleRewards_01"));
        Score(3);
        SleepUntil(End.AddHours(2));
        Player.Host.Run(() => schedule.TrySetLeaderboardRewardId("Another"));
        Assert.NotEmpty(Player.Host.Run(Pvp.GetDailyBattleRewards));
    }

    [Fact]
    public void The_lesson_of_the_fourth_episode_ends_in_the_hub_also_between_two_days()
    {
        SleepUntil(End.AddMinutes(10));
        Player.GoToEpisode(4);
        Player.Wait(2, 0.1);
        Player.Back();
        Press("Footer_Battle", "GotIt");
        Player.Wait(0.5, 0.1);

        Assert.True(Player.Shows<BattleHubPanel>() && Sees("The next begins in"));
        Assert.True(Player.Host.Run(() => Tower.Resolve<IFTUEProgressService>().CheckIfFTUEMomentCompleted("ftue_daily")));
        Assert.Empty(Player.Errors);
    }

    [Fact]
    public void The_first_counted_battle_brings_a_hand_to_the_ranks()
    {
        Player.Host.Run(() => Array.ForEach([GameProgressSavedData.StartedStatusesKey, GameProgressSavedData.CompletedStatusesKey],
            static key => QvPlayerPrefs.SetString(key, QvPlayerPrefs.GetString(key).Replace("ftue_ranks1", "ftue_ranks0", StringComparison.Ordinal))));
        Player.Restart();
        Player.OpenHub();
        Score(3);
        Assert.False(CanPress("PvpDailyBattle"));

        Press("PvpLeaderboard");
        Player.WaitUntil(Player.Shows<LeaderboardPanel>);
        Assert.Empty(Player.Errors);
    }

    [Fact]
    public void A_frame_of_the_hub_allocates_nothing_while_a_match_is_awaited()
    {
        Player.OpenHub();
        Player.Host.Run(() => Player.Matches().Spend(1));
        Player.Wait(1);
        Assert.Equal(0, Allocated.By(() => Player.Host.Step(1 / 60.0)));
    }

    private IPvpService Pvp => Tower.Resolve<IPvpService>();

    private bool RewardsWait => Player.Host.Run(() => Pvp.HasPendingRewards);

    private LocalLine Line => Player.Host.Part<LocalBackend>().Line;

    private bool CanPress(string button) => Player.Look().Find(button) is { Hindrance: null };

    private ILeaderboardEntry OwnRow() => Await(() => Tower.Resolve<IFactory<ILeaderboardService>>().Instance.GetUserScore("lb_daily_battle"));

    private void SleepUntil(DateTime time)
    {
        Player.Skip(time - Player.Host.Clock.UtcNow);
        Player.Wait(2, 0.1);
    }

    [Fact]
    public void A_search_ends_although_an_ads_reward_waits_for_a_dialog_beneath_it()
    {
        Player.OpenHub();
        Player.Host.Run(() => Player.Matches().Spend(1));
        Player.Open(nameof(WelcomeBackPanel));
        Player.Open(nameof(DailyBattlePanel));
        Player.Wait(0.5, 0.1);
        Press("PvpSearchEnergy", "WatchAd");
        Player.Wait(7, Player.LongestFrame);
        Press("PvpSearch");
        Player.WaitUntil(() => !Player.Shows<DailyBattlePanel>(), what: "the end of the search");

        Player.Host.Run(Tower.Find<WelcomeBackPanel>().Hide);
        Press("Okay");
        Player.WaitFor("PvpPreviewFight");
        Assert.Equal(4, Player.Matches().CurrentEnergy);
    }

    /// <summary>As if battles were left with so many survivors each.</summary>
    private void Score(params int[] survivors)
    {
        var actions = Tower.Resolve<IActionService>();
        foreach (var standing in survivors)
        {
            Player.Host.Run(() =>
            {
                var result = new BattleResult { Status = standing > 0 ? BattleCompletionStatus.Win : BattleCompletionStatus.Loss, NumFightersSurvived = standing };
                var decided = actions.Get<BattleDecidedAction>();
                decided.Initialize(BattleType.DailyPvp, result);
                actions.Dispatch(decided);
                var left = actions.Get<BattleContextUnloadedAction>();
                left.Initialize("DailyBattle_02", BattleType.DailyPvp, result);
                actions.Dispatch(left);
            });
            Player.Wait(0.5, 0.1);
        }
    }

    private T Await<T>(Func<Task<T>> ask)
    {
        var answer = Player.Host.Run(ask);
        Player.WaitUntil(() => answer.IsCompleted, what: "the server's answer");
        return answer.Result;
    }
}
