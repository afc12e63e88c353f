using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Tests.Headless;
using Vessick.BattleSystem.Simulation;
using Vessick.Presentation;

namespace Tests.BattleScene;

/// <summary>The way into a battle and out of it.</summary>
public sealed class BattleFlowTests : Arena
{
    [Fact]
    public void The_first_battle_takes_eight_turns_and_is_paid_once_though_it_is_asked_for_and_claimed_twice()
    {
        BarTheStairs();
        Player.Host.Run(() =>
        {
            Tower.Find<EpisodeView>().OnMiniButtonClicked();
            Tower.Find<EpisodeView>().OnMiniButtonClicked();
        });
        Press("PreviewFight");
        Player.Wait(1, 0.1);
        // Nobody walks out of a fight.
        Player.Back();
        var turns = Fight().Rounds.SelectMany(static round => round.Actions).ToList();
        Assert.Equal((8, 2), (turns.Count, turns.Count(static turn => turn.CurrentFighterState.Team == BattleTeam.Enemy)));

        var claim = Player.Look().Find("ResultContinue")!.At;
        Player.Tap(claim);
        Player.Tap(claim);
        Press("Skip", "All mine!");
        Player.Wait(1, 0.1);

        Assert.Equal((0, 60), (Tower.Resolve<Marrowby.UIFlow.IUIFlowService>().QueueLength, Player.Owns(Medals)));
        Assert.Null(Player.Look().Find("Footer_Rooms")!.Hindrance);
        Assert.Empty(Player.Errors);
    }

    [Fact]
    public void Back_does_nothing_during_a_fight_and_afterwards_goes_to_the_dialog_above_the_result()
    {
        Enter(Snib);
        var battle = Begin();
        Player.Wait(1, 0.1);
        Player.Back();
        Player.Wait(0.5, 0.1);
        Assert.False(Player.Shows<QuitPanel>());

        Player.Open(nameof(QuitPanel));
        Watch(battle);
        Player.Back();
        Player.Wait(0.5, 0.1);
        Assert.Equal((false, true), (Player.Shows<QuitPanel>(), Player.Shows<BattleResultPanel>()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_game_that_is_killed_after_a_battle_pays_for_it_once(bool hasClaimed)
    {
        BarTheStairs();
        Player.Restart();
        Press("BossBattleButton", "PreviewFight");
        Player.Wait(1, 0.1);
        Fight();
        if (hasClaimed)
            Press("ResultContinue");

        Player.Kill();
        Player.Kill();

        Assert.Equal((false, 60), (Tower.Resolve<IBattleProgressService>().HasBlockingMiniBattle, Player.Owns(Medals)));
        Assert.Empty(Player.Errors);
    }

    [Fact]
    public void Who_loses_to_a_tenant_sees_how_close_it_was_and_may_try_again_or_leave_with_the_story_untold()
    {
        var isOver = false;
        Player.Host.Run(() => Tower.Resolve<IActionService>().Subscribe<BattleFlowCompletedAction>(_ => isOver = true));
        Player.Recruit(0, "mara", "tobb", "pim");
        Enter("BossBattle_Ep002");
        var result = Fight();

        Assert.Equal(BattleCompletionStatus.Loss, result.Status);
        Assert.True(Sees($"{result.Rounds[^1].BattleState[(int)BattleTeam.Enemy, 2]}"));
        Assert.Null(Player.Look().Find("ResultStore"));
        Press("ResultWeapons", "Close_WeaponUpgradableCurrencyPanel", "ResultTryAgain");
        Player.Wait(1, 0.1);
        Assert.All(Lanes, Assert.Null);
        Fight();
        Player.Back();
        Player.Wait(1, 0.1);

        Assert.Equal((false, "mg_stage001"), (isOver, Tower.Content.currentStageId));
        Assert.Null(Player.Look().Find("Footer_Rooms")!.Hindrance);
        Assert.Empty(Player.Errors);
    }

    [Fact]
    public void The_sign_that_points_at_the_battle_leads_there()
    {
        BarTheStairs();
        Player.Tap(Player.Look().Things.First(static thing => thing.Text.Contains("Stairs are closed", StringComparison.Ordinal)).At);
        Player.WaitFor("PreviewFight");
    }

    [Fact]
    public void A_tenant_beaten_by_two_of_three_counts_to_two_thirds_cracks_the_wall_and_is_not_asked_for_again()
    {
        Player.Recruit(1, "mara", "tobb");
        Player.Recruit(0, "isolde");
        Player.ClaimGoals(12);
        Press("BossBattleButton", "PreviewFight");
        Player.Wait(1, 0.1);
        Assert.Equal(2, Fight("isolde", "mara", "tobb").NumFightersSurvived);

        Player.WaitFor("+33%");
        Player.WaitFor("+67%");
        Press("ResultContinue");
        var cracks = Tower.Find<GridCrackingEffect>().cracks.Object;
        Player.WaitUntil(() => cracks.Active);
        var camera = Tower.Find<GridCrackingEffect>().shakeCam.Object;
        var place = camera.Position;
        Player.Wait(1.7);

        Assert.False(cracks.Active);
        Assert.Equal(place.X, camera.Position.X, 0.001);
        Assert.True(Player.Shows<RewardPanel>());
        Assert.Null(Player.Look().Find("BossBattleButton"));
        Assert.Empty(Player.Errors);
    }

    /// <summary>The seconds count from the press that leaves the result; without them, the game ends before it.</summary>
    [Theory]
    [InlineData(null, false)]
    [InlineData(null, true)]
    [InlineData(0.0, false)]
    [InlineData(1.5, true)]
    [InlineData(4.0, false)]
    public void A_beaten_tenant_stays_beaten_whenever_the_game_ends_and_the_way_up_is_paid_once(double? secondsAfterClaim, bool isKilled)
    {
        Player.SeesStory = true;
        Player.GoToEpisode(2);
        Player.LeafThrough();
        Player.SkipGreetings();
        Player.Recruit(5, "mara", "tobb", "isolde");
        Player.ClaimGoals(15);
        // The claims were too quick for their cutscenes, which come now.
        Player.Restart();
        Player.WaitForTower();
        Assert.Equal("Ep002_04_MotherTar", Player.LeafThrough().Last());
        Player.SkipGreetings();
        Press("BossBattleButton", "PreviewFight");
        Player.Wait(1, 0.1);
        Assert.Equal(3, Fight("mara", "tobb", "isolde").NumFightersSurvived);
        Player.Wait(3, 0.1);
        var before = Player.Owns(Towers.Prisms);
        if (secondsAfterClaim is { } seconds)
        {
            Press("ResultContinue");
            Player.Wait(seconds, 0.1);
        }

        for (var start = 0; start < 2; start++)
            if (isKilled)
                Player.Kill();
            else
                Player.Restart();
        Player.WaitForTower();

        var payments = 0;
        Player.Host.Run(() => Tower.Resolve<IActionService>().Subscribe<Plovent.Implementation.AscensionCompleteStateAction>(_ => payments++));
        Assert.Equal(before, Player.Owns(Towers.Prisms));
        Assert.Equal(["Ep002_05_Unstuck"], Player.LeafThrough());
        // The crate for moving up is opened first, also when the game ends over it.
        Player.WaitUntil(Player.Shows<RewardPanel>, what: "the way up");
        Player.Restart();
        Player.WaitForTower();
        Assert.True(Player.Shows<RewardPanel>());
        Player.WaitUntil(() =>
        {
            Player.Host.Scenes.FindAll<RewardPanel>().ForEach(static panel => panel.Close());
            return Player.Shows<FullscreenImagePanel>();
        });
        var paid = Player.Owns(Towers.Prisms);
        // Who closes the game over the picture sees it again, before the next episode begins, and only once.
        Player.Restart();
        Player.WaitForTower();
        Player.WaitUntil(Player.Shows<FullscreenImagePanel>, what: "the end of the episode");
        Assert.True(Player.Look().Find("Episode 2") is not null);
        Player.Wait(3, 0.1);
        Assert.Null(Player.Cutscene());
        Player.Host.Run(Tower.Find<FullscreenImagePanel>().Close);
        Player.WaitUntil(() => Player.Cutscene() is not null, what: "the next episode's first scene");
        Assert.Equal(["Ep003_01_Soot"], Player.LeafThrough());
        Player.WaitUntil(Player.Shows<NextEpisodePanel>, what: "the next episode");
        Player.Restart();
        Player.WaitForTower();
        Player.Wait(3);
        Assert.Equal((3, 1, paid, false), (Player.Episode(), payments, Player.Owns(Towers.Prisms), Player.Shows<FullscreenImagePanel>()));
        Assert.Empty(Player.Errors);
    }

    [Fact]
    public void A_battle_whose_scene_fails_leaves_the_player_in_the_tower()
    {
        Player.Host.Run(() => Player.Host.Scenes.Register(Vessick.DependencyInjection.BattleScene.Name, static _ => throw new InvalidOperationException("No floor")));
        Player.Challenge(Snib);
        Press("PreviewFight", "Footer_Rooms");
        Player.Wait(0.5, 0.1);

        Assert.True(Player.Shows<GeneratorUpgradableCurrencyPanel>());
        Assert.Contains(Player.Errors, static error => error.Message.Contains("could not be loaded"));
    }

    [Fact]
    public void The_rooms_earn_unseen_and_unheard_during_a_battle()
    {
        Player.Have(1000, Towers.Lumen);
        Player.Host.Run(() =>
        {
            Tower.Room(1).Buy();
            Tower.Room(1).generatorEntitySavedData.Automate();
        });
        Player.Restart();
        Player.WaitForTower();
        Enter(Snib);
        var before = Player.Owns(Towers.Lumen);
        Player.Ears.Take();

        Player.Wait(10, 0.1);

        Assert.True(Player.Owns(Towers.Lumen) > before);
        Assert.Empty(Player.Ears.Take());
        Assert.DoesNotContain(Player.Host.Run(() => Player.Host.Part<DrawOrder>().Things.ToList()), static thing => thing.Visual.Object.Root.Name == "World");
    }

    [Fact]
    public void Odds_tell_whom_a_battles_tags_help()
    {
        Player.Recruit(2);
        Assert.Matches("^The strongest in their order lose. .* those of .*(pim|juno)", Player.GetOdds("BossBattle_Ep004"));
        Assert.StartsWith("The strongest in their order win. 100", Player.GetOdds(Landlord), StringComparison.Ordinal);
    }

    private void BarTheStairs()
    {
        Player.ClaimGoals(4);
        Player.Host.Run(() => Tower.Resolve<IBattleProgressService>().SetBlockingMiniBattle(Snib));
    }
}
