using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Vessick.BattleSystem.Simulation;
using Vessick.Common.Exceptions;
using Vessick.Presentation;
using Vessick.Simulation;
using ContentType = Vessick.Presentation.ContentSpecificComponent.ContentType;

namespace Tests.Screens.Main;

public sealed class HudTests
{
    private const string Buy = "GeneratorBuyButton_mg_stage001_gen01";
    private const string Collect = "GeneratorCollectButton_mg_stage001_gen01";

    [Fact]
    public void A_goal_is_reached_claimed_and_followed_by_the_next()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        player.Tap(Buy);
        for (var i = 0; i < 3; i++)
        {
            player.WaitFor("Collect!", 5);
            player.Tap(Collect);
        }
        player.Tap("GoalClaimButton_mg_goal_e1_a1");
        player.Wait(0.5);
        Assert.NotNull(player.Look().Find("x10"));
        var card = tower.Find<ActiveGoalGroup>().entityViews[0].Object;
        player.Tap("Claim");
        player.WaitUntil(() => PanelManager.Instance.PanelDisplayed is null, what: "the dialog's end");
        // The next goal comes when somebody can see it.
        Assert.Equal(0, card.LocalScale.X);
        player.Wait(1);

        var screen = player.Look();
        Assert.Equal(1, card.LocalScale.X);
        Assert.Equal(10, tower.Resolve<ICurrencyService>().GetCurrencyAmount("mg_currency_soft"));
        Assert.NotNull(screen.Find("Evict the Gloam: Soup Kitchen"));
        Assert.Single(tower.Player.Host.Run(() => tower.Player.Host.Scenes.FindAll<GoalMarker>()), marker => marker.markerObject!.ActiveInHierarchy);
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Two_goals_claimed_at_once_both_have_a_successor()
    {
        using var tower = new PlayedTower();
        var stage = tower.Content.currentStage;
        var cards = tower.Find<ActiveGoalGroup>();
        tower.Player.Host.Run(() =>
        {
            foreach (var slot in new[] { 0, 1 })
            {
                var goal = stage.activeGoals[slot]!;
                goal.goalSavedData.SetProgression(goal.goalSavedData.targetProgression);
                stage.ClaimGoal(goal);
            }
        });
        tower.Player.Step(2);
        Assert.Equal(stage.activeGoals.Select(goal => goal!.instanceId), cards.entityViews.Select(card => card.Entity!.instanceId));
    }

    [Fact]
    public void A_pending_battle_hides_the_goals_in_every_state_but_not_in_a_live_event()
    {
        using var tower = new PlayedTower();
        var hud = tower.Find<HudPanel>();
        var goals = hud.hudStateDisplayer.goalCanvasGroup!;
        tower.Player.Host.Run(() =>
        {
            Assert.Equal(1, goals.Alpha);
            tower.Container.Resolve<IBattleProgressService>().SetBlockingMiniBattle("MiniBattle_Ep001_01");
            foreach (var state in new[] { "Goals", "FirstLight", "Default" })
            {
                hud.DisplayState(state);
                Assert.Equal((0f, false), (goals.Alpha, goals.Interactable));
            }
            hud.SetGoalDisplayState(isInMainGame: false);
            Assert.Equal(1, goals.Alpha);
            hud.SetGoalDisplayState(isInMainGame: true);
            Assert.Equal(0, goals.Alpha);
            Assert.Throws<MissingIdException>(() => hud.DisplayState("Nowhere"));
        });
        tower.Player.Step();
        Assert.NotNull(tower.Player.Look().Find("BossBattleButton"));
    }

    [Fact]
    public void A_live_event_has_its_goals_and_ranks_while_a_battle_waits_in_the_main_game()
    {
        using var tower = new PlayedTower();
        var (footer, goals) = (tower.Find<FooterDisplay>(), tower.Find<HudPanel>().hudStateDisplayer.goalCanvasGroup!);
        tower.Player.ClaimGoals(4);
        tower.Player.Host.Run(() =>
        {
            var actions = tower.Container.Resolve<IActionService>();
            var meantFor = Array.ConvertAll([ContentType.None, ContentType.Battle, ContentType.Event, ContentType.MainGame | ContentType.Event], target =>
            {
                var part = tower.Player.Host.Scenes.Active.Add("Part").Add<ContentSpecificComponent>();
                part.targetContentType = target;
                part.Inject(tower.Container);
                return part.Object;
            });
            tower.Container.Resolve<IBattleProgressService>().SetBlockingMiniBattle("MiniBattle_Ep001_01");
            foreach (var (content, isEvent) in new[] { (Answering.With<IEventContent>(_ => null), true), (tower.Content, false) })
            {
                var entered = actions.Get<ContentInitializedAction>();
                entered.content = content;
                actions.Dispatch(entered);
                Assert.Equal((isEvent, isEvent, !isEvent), (goals.Alpha == 1, footer.leaderboardButton!.Object.Active, footer.battleHubButton!.Object.Active));
                Assert.Equal([false, !isEvent, isEvent, false], meantFor.Select(part => part.Active));
            }
        });
    }

    [Fact]
    public void The_goal_before_a_battle_bars_the_way_when_it_is_claimed()
    {
        using var tower = new PlayedTower();
        var (stage, battles, panel) = (tower.Content.currentStage, tower.Resolve<IBattleProgressService>(), tower.Find<GoalCompletePanel>());
        var triggers = tower.Player.Host.Run(() => tower.Container.Resolve<IBattleTriggerService>().GetTriggers<GoalBattleTrigger>());
        var battleAfter = Enumerable.Range(1, 20).First(goal => triggers.HasMiniGoalTriggerForGoalNumber(goal, out _));
        for (var claimed = 0; claimed < battleAfter; claimed++)
        {
            Assert.False(battles.HasBlockingMiniBattle);
            tower.Player.Host.Run(() =>
            {
                var goal = stage.activeGoals[0]!;
                goal.goalSavedData.SetProgression(goal.goalSavedData.targetProgression);
                panel.Show(goal);
                panel.claimButton!.InvokeOnClickedActions();
            });
        }
        Assert.True(battles.HasBlockingMiniBattle);
    }

    [Theory]
    [InlineData(0, 1, "")]
    [InlineData(3, 0, "")]
    [InlineData(3, 2, "-+-")]
    [InlineData(3, 7, "--+")]
    public void A_claimed_goal_lights_its_marker_if_there_is_one(int required, int completed, string lit)
    {
        using var tower = new PlayedTower();
        var view = tower.Find<EpisodeView>();
        tower.Player.Host.Run(() =>
        {
            view.episodeProgressBar.UpdateGoals(0, required);
            view.episodeProgressBar.ActivateGoalMarker(completed);
            var markers = view.goalMarkerTransform!.FindAllBelow<GoalMarker>();
            Assert.Equal(lit.PadRight(required, '-'), string.Concat(markers.Select(marker => marker.markerObject!.Active ? '+' : '-')));
        });
    }

    [Fact]
    public void States_hide_the_arrows_and_take_the_battle_button_away()
    {
        using var tower = new PlayedTower();
        var (hud, arrows, battle) = (tower.Find<HudPanel>(), tower.Find<DoinkerManager>(), tower.Find<EpisodeView>().battleButton!);
        foreach (var (state, isThere) in new[] { ("FirstLight", false), ("Default", true) })
        {
            tower.Player.Host.Run(() => hud.DisplayState(state));
            Assert.Equal((isThere, isThere), (CanvasGroup.At(arrows.Object).Interactable, battle.Get<Touchable>()!.TakesTouches));
        }
    }

    [Fact]
    public void Two_states_of_one_name_are_refused() => Assert.Throws<DuplicateIdException>(() => new HudStateCollection([new HudStateData(), new HudStateData()]));

    [Fact]
    public void Footer_buttons_report_each_press_and_are_selected_until_their_screen_hides()
    {
        using var tower = new PlayedTower();
        var reported = new List<string?>();
        var rooms = tower.Find<GeneratorButton>();
        tower.Player.Host.Run(() => tower.Container.Resolve<IActionService>().Subscribe<PersistentButtonClickedAction>(action => reported.Add(action.ButtonId)));
        tower.Player.Tap("Footer_Rooms");
        Assert.True(rooms.IsSelected);
        tower.Player.Wait(0.5);
        tower.Player.Tap("Footer_Rooms");
        Assert.False(rooms.IsSelected);
        tower.Player.Host.Run(tower.Find<FooterDisplay>().settingsButton!.InvokeOnClickedActions);
        Assert.Equal(["Footer_Rooms", "Footer_Rooms", "Footer_Settings"], reported);
    }

    [Fact]
    public void A_screen_that_is_left_for_another_goes_at_once_and_fades_back_into_the_tower()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        player.Host.Run(() => tower.Resolve<IFTUEProgressService>().CompleteFTUEMoment("ftue_store"));
        var (guild, store) = (tower.Find<CharacterUpgradableCurrencyPanel>(), tower.Find<StandardStorePanel>());
        player.Tap("Footer_Garvans");
        player.Wait(1);
        player.Tap("Footer_Store");
        player.WaitUntil(() => store.IsBeingPresented(), what: "the store");
        Assert.Equal((false, 1f), (guild.Object.Active, store.Get<CanvasGroup>()!.Alpha));
        player.Wait(1);

        player.Tap("Footer_Store");
        player.WaitUntil(() => store.Get<CanvasGroup>()!.Alpha < 1, what: "the tower");
        Assert.True(store.Object.Active);
        player.Wait(0.2);
        Assert.False(store.Object.Active);
    }

    [Fact]
    public void A_locked_feature_says_when_it_opens()
    {
        using var tower = new PlayedTower();
        tower.Player.Tap(tower.Player.Look().Find("Footer_Battle")!.At);
        tower.Player.Wait(0.4);
        Assert.NotNull(tower.Player.Look().Find("Opens during episode 4"));
        Assert.Empty(tower.Player.Errors);
    }

    [Theory]
    [InlineData("mg_stage005", "5")]
    [InlineData("mg_stage012", "12")]
    [InlineData("mg_stageXX", "XX")]
    public void Episodes_are_numbered_by_their_stage(string stage, string episode) => Assert.Equal(episode, EpisodeView.GetEpisodeLevel(stage));

    [Theory]
    [InlineData("-0.1 -0.5 0.5 1.4 1.2", "1.2", "-0.1")]
    [InlineData("0.15 0.85 0.5", "", "")]
    [InlineData("0.1499 0.9", "0.9", "0.1499")]
    [InlineData("", "", "")]
    public void What_waits_nearest_beyond_the_screen_is_pointed_at(string heights, string above, string below)
    {
        using var tower = new PlayedTower();
        tower.Player.Host.Run(() =>
        {
            var service = new DoinkerService();
            service.Initialize();
            service.ConfigureDoinkerOffsets(0.15f, 0.15f);
            var camera = CameraManager.Instance.MainCamera!;
            foreach (var height in heights.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                var waiting = tower.Player.Host.Scenes.Active.Add(height);
                waiting.Position = camera.ViewportToWorld(new System.Numerics.Vector2(0.5f, float.Parse(height, System.Globalization.CultureInfo.InvariantCulture)));
                service.AddNotification(waiting);
                service.AddNotification(waiting);
            }
            Assert.Equal((above, below), (service.GetClosestNotificationTransformUpward()?.Name ?? "", service.GetClosestNotificationTransformDownward()?.Name ?? ""));
        });
    }
}
