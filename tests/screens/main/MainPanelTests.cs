using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Vessick.Common.PlayerPrefKeys;
using Vessick.DependencyInjection;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Screens.Main;

public sealed class MainPanelTests
{
    [Fact]
    public void Up_to_the_fourth_episode_the_next_one_follows_in_place_and_later_ones_begin_at_the_start()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        for (var index = 0; index < 5; index++)
        {
            var startup = tower.Find<GameStartup>();
            var content = tower.Content;
            Assert.Equal(index, player.Host.Run(() => content.currentStageIndex));
            player.Host.Run(() =>
            {
                content.BeginAscension();
                content.EndAscension(0);
                var picture = PanelManager.Instance.GetPanel<FullscreenImagePanel>()!;
                picture.SetScreenType(FullscreenImagePanel.ScreenType.EpisodeComplete);
                picture.Show();
                picture.Close();
            });
            if (index < 4)
            {
                player.WaitUntil(() => content.currentStageIndex == index + 1 && PanelManager.Instance.GetPanel<HudPanel>()!.Object.ActiveInHierarchy, 30, "the next episode");
                player.Wait(1);
                Assert.Same(startup, tower.Find<GameStartup>());
                continue;
            }
            player.WaitUntil(() => !startup.IsAlive(), 30, "a new start");
            Assert.Equal(5, player.Host.Run(() => Preferences.GetInt(ProgressPrefs.CurrentStageIndex)));
        }
    }

    [Fact]
    public void Only_who_has_joined_rides_the_lift()
    {
        using var tower = new PlayedTower();
        tower.Player.Recruit(0, "tobb", "pim");
        var picture = tower.Player.Host.Run(() => PanelManager.Instance.GetPanel<FullscreenImagePanel>()!);
        tower.Player.Host.Run(() => picture.SetScreenType(FullscreenImagePanel.ScreenType.EpisodeComplete));
        Assert.Equal(["pim", "tobb_hask"], picture.riders.Where(static rider => rider.Object.Active).Select(static rider => rider.Object.Name).Order());
    }

    [Fact]
    public void A_new_episode_is_announced_with_its_number_and_brings_the_music_back_once()
    {
        using var tower = new PlayedTower();
        var panel = tower.Player.Host.Run(() => PanelManager.Instance.GetPanel<NextEpisodePanel>()!);
        Assert.False(panel.ShouldResumeDefaultMusic());
        tower.Player.Host.Run(panel.Show);
        tower.Player.Wait(0.5);
        Assert.Equal("Episode 1", panel.titleParams!.Get<Label>()!.Text);
        Assert.Equal("First Light", panel.nameLabel!.Get<Label>()!.Text);
        Assert.Equal((true, false), (panel.ShouldResumeDefaultMusic(), panel.ShouldResumeDefaultMusic()));
    }

    [Fact]
    public void A_sign_stands_where_the_last_goals_were()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        player.GoToEpisode(8);
        player.SkipGreetings();
        tower.Have(1e9);
        // Some goals measure what the rooms earn.
        var stage = tower.Content.currentStage;
        player.Host.Run(stage.generatorEntities[0].Buy);
        Claim(stage.stageData.goalDataSequences.Sum(static sequence => sequence.goalIds.Length) - 1);
        Assert.DoesNotContain("lunch", player.Look().ToString(), StringComparison.Ordinal);
        Claim(1);
        Assert.Contains("All goals done, lunch included!", player.Look().ToString(), StringComparison.Ordinal);

        void Claim(int goals)
        {
            player.ClaimGoals(goals);
            player.Wait(3, 0.1);
            player.SkipGreetings();
        }
    }

    [Fact]
    public void A_rooms_details_tell_what_it_earns_and_which_cards_help()
    {
        using var tower = new PlayedTower();
        tower.Have(1e9);
        var room = tower.Room(1);
        var panel = tower.Player.Host.Run(() =>
        {
            room.Buy();
            var panel = PanelManager.Instance.GetPanel<GeneratorModifiersPanel>()!;
            panel.ShowAndSetData(room);
            return panel;
        });
        Assert.Equal("–", panel.collectionPerSecLabel!.Text);
        Assert.Equal($"{room.duration / 1000}s", panel.automationTimeLabel!.Text);

        tower.Player.Host.Run(() =>
        {
            tower.Container.Resolve<IGeneratorEntity>(room.instanceId).Automate();
            panel.ShowAndSetData(room);
        });
        Assert.Equal(Math.Ceiling(room.payoutAmountPerMillisecond * 1000), double.Parse(panel.collectionPerSecLabel.Text, System.Globalization.CultureInfo.InvariantCulture));
        tower.Player.Wait(0.5);
        Assert.NotNull(tower.Player.Look().Find("Mara Quill"));
        Assert.Throws<ArgumentNullException>(() => panel.ShowAndSetData(null!));
    }

    [Theory]
    [InlineData("AutoCollect", "13")]
    [InlineData("Produce", "–")]
    public void A_rooms_details_round_its_income_up_and_tell_the_time_of_a_round(string state, string perSecond)
    {
        using var tower = new PlayedTower();
        var room = Answering.With<IGeneratorEntity>(question => question switch
        {
            "get_generatorStateType" => state,
            "get_payoutAmountPerMillisecond" => 0.0123,
            "get_duration" => 2500L,
            _ => null,
        }, otherwise: tower.Room(1));
        var panel = tower.Find<GeneratorModifiersPanel>();
        tower.Player.Host.Run(() => panel.ShowAndSetData(room));
        Assert.Equal((perSecond, "2.5s"), (panel.collectionPerSecLabel!.Text, panel.automationTimeLabel!.Text));
    }

    [Fact]
    public void The_arrows_of_a_rooms_details_work_while_there_is_more_to_see_their_way()
    {
        using var tower = new PlayedTower();
        var panel = tower.Find<GeneratorModifiersPanel>();
        var room = tower.Room(1);
        Show();
        Assert.Equal((false, false), Arrows());

        tower.Player.Host.Run(() => Array.ForEach(tower.Container.ResolveAll<IUpgradeableCurrency>(), static card => card.SetObtained(true)));
        Show();
        Assert.Equal((false, true), Arrows());
        var top = panel.modifiersRoot!.Position.Y;
        tower.Player.Tap("arrow-down");
        Assert.Equal((true, true), Arrows());
        Assert.True(panel.modifiersRoot.Position.Y > top);
        tower.Player.Scroll(new System.Numerics.Vector2(250, 600), -30);
        tower.Player.Wait(1);
        Assert.Equal((true, false), Arrows());
        Show();
        Assert.Equal((false, true), Arrows());

        (bool, bool) Arrows() => (panel.upButton!.Interactable, panel.downButton!.Interactable);

        void Show()
        {
            tower.Player.Host.Run(() => panel.ShowAndSetData(room));
            tower.Player.Wait(0.5);
        }
    }

    [Fact]
    public void The_collection_of_rooms_leads_to_what_makes_a_room_better_and_back()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        player.Host.Run(() =>
        {
            var card = tower.Container.Resolve<IUpgradeableCurrency>("mg_upgradeable_gen01");
            card.SetAvailability(true);
            card.SetObtained(true);
        });
        player.Tap("Footer_Rooms");
        player.Wait(0.5);
        var collection = tower.Find<GeneratorUpgradableCurrencyPanel>();
        Assert.Matches("^Rooms 1/[0-9]+$", collection.panelTitle!.Text);
        Assert.Contains(collection.Object.FindAllBelow<Label>(), static label => label.Text == "Episode 2");

        var details = tower.Find<GeneratorModifiersPanel>();
        player.Host.Run(() => collection.entityViews[0].productionView!.allStatsButton!.Clicked());
        player.Wait(0.5);
        Assert.Equal(("Lamp Works", true, true), (details.generatorName!.Text, details.IsBeingPresented(), collection.IsBeingPresented()));
        player.Tap("Close");
        player.Wait(0.5);
        Assert.Equal((false, true), (details.IsBeingPresented(), collection.IsBeingPresented()));
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void A_room_that_can_be_upgraded_leads_the_collection_even_if_it_is_in_another_episode()
    {
        using var tower = new PlayedTower();
        tower.Have(10, "mg_upgradeable_gen12");
        tower.Have(1000, "mg_currency_soft");
        tower.Player.Restart();
        tower.Player.WaitForTower();
        Assert.Equal("mg_upgradeable_gen12", tower.Find<GeneratorUpgradableCurrencyPanel>().entityViews[0].Entity!.instanceId);
    }

    [Fact]
    public void Who_comes_back_is_welcomed_once()
    {
        using var tower = new PlayedTower();
        tower.Have(1e9);
        tower.Player.Host.Run(() =>
        {
            tower.Room(1).Buy();
            tower.Container.Resolve<IGeneratorEntity>(tower.Room(1).instanceId).Automate();
        });
        tower.Player.Minimize(TimeSpan.FromMinutes(30));
        tower.Player.WaitFor("30m 0s");
        tower.Player.Wait(1);
        tower.Player.Tap("Okay");
        tower.Player.Wait(2);
        Assert.Null(tower.Player.Look().Find("Okay"));
    }

    [Fact]
    public void The_return_is_told_with_what_the_night_earned()
    {
        using var tower = new PlayedTower();
        var panel = tower.Player.Host.Run(() => PanelManager.Instance.GetPanel<WelcomeBackPanel>()!);
        tower.Player.WaitUntil(static () => Vessick.Networking.AdManager.RewardedAdAvailable);
        Return(84_600, minutes: 7 * 60 + 42, withAd: true);
        tower.Player.Host.Run(panel.Show);
        Return(5, minutes: 1, withAd: false);
        Assert.Equal(("7h 42m", "84.6K Lumen", true), Shown());

        tower.Player.Tap("Okay");
        tower.Player.Wait(1);
        Return(1_000, minutes: 3, withAd: false);
        // The player came back into something else, and goes away again.
        Return(2_000, minutes: 9, withAd: false);
        Assert.Equal(("9m 0s", "2K Lumen", false), Shown());

        (string, string, bool) Shown() => (panel.timeText!.Text, panel.currencyText!.Text, panel.doubleButton!.Interactable);

        void Return(double earned, long minutes, bool withAd) => tower.Player.Host.Run(() =>
        {
            var actions = tower.Container.Resolve<IActionService>();
            var action = actions.Get<WelcomeBackDisplayAction>();
            action.Initialize(earned, minutes * 60_000, withAd);
            actions.Dispatch(action);
        });
    }
}
