using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Tests.Headless;
using Tests.Screens.Main;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Tests.Screens.Collection;

public sealed class IntroductionTests
{
    [Theory]
    [InlineData("mg_upgradeable_gen02_worker01", "New Garvan!", false)]
    [InlineData("mg_upgradeable_gen01_worker02", "New hand!", true)]
    [InlineData("mg_upgradeable_global01", "New friend!", true)]
    public void A_newcomer_is_called_what_it_is_and_never_floats_as_a_bust(string card, string title, bool isAlive)
    {
        using var tower = new PlayedTower(introduces: true);
        tower.Player.Have(1, card);
        tower.Player.WaitFor(title, 5);
        var panel = tower.Find<CharacterIntroGarvanPanel>();
        Assert.Equal((isAlive, !isAlive), (panel.figure!.Object.ActiveInHierarchy, panel.characterImage.Object.Active));
    }

    [Fact]
    public void Who_comes_with_a_room_is_introduced_after_it_has_been_lit_and_introduces_it()
    {
        using var tower = new PlayedTower(introduces: true);
        var player = tower.Player;
        player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        player.Wait(1);
        Assert.Null(player.Look().Find("Mara Quill"));
        player.WaitFor("New Garvan!", 5);
        player.Wait(0.5);
        // The first tap ends the entrance, the next one leaves.
        player.Tap("Close");
        player.Wait(0.3);
        Assert.NotNull(player.Look().Find("Lamp-Pole"));
        player.Tap("Close");
        player.Wait(1);
        Assert.DoesNotContain(tower.Player.Look().Things, thing => thing.Text is "New Garvan!" or "New room!");

        tower.Have(1e6);
        player.Step(2);
        player.Tap("GeneratorBuyButton_mg_stage001_gen03");
        player.WaitFor("New room!", 5);
        player.Wait(1);
        Assert.NotNull(player.Look().Find("Wig Loft"));
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Who_still_waits_at_moving_up_is_introduced_in_the_next_episode()
    {
        using var tower = new PlayedTower(introduces: true);
        var player = tower.Player;
        player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        player.Host.Run(tower.Find<GameStartup>().SwitchStage);
        player.WaitUntil(player.Shows<NextEpisodePanel>);
        player.SkipGreetings();
        player.WaitFor("Mara Quill", 10);
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Who_still_waits_when_the_game_ends_is_introduced_at_the_next_start_and_only_then()
    {
        using var tower = new PlayedTower(introduces: true);
        var player = tower.Player;
        tower.Have(1e6);
        player.Step(2);
        player.Tap("GeneratorBuyButton_mg_stage001_gen03");
        player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        player.Restart();
        player.WaitForTower();
        foreach (var name in new[] { "Mara Quill", "Wig Loft" })
        {
            player.WaitFor(name, 8);
            player.Wait(2);
            player.Tap("Close");
            player.Wait(1);
        }

        player.Restart();
        player.WaitForTower();
        player.Wait(4);
        Assert.False(player.Shows<CharacterIntroGarvanPanel>() || player.Shows<CharacterIntroMonsterPanel>());
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Buttons_answer_while_a_room_is_being_lit_and_newcomers_keep_their_order()
    {
        using var tower = new PlayedTower(introduces: true);
        var player = tower.Player;
        tower.Have(1e6);
        player.Step(2);
        player.Tap("GeneratorBuyButton_mg_stage001_gen03");
        player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        player.Tap("Footer_Rooms");
        player.WaitFor("Close_Rooms", 0.5);
        player.Wait(5);
        player.Tap("Footer_Rooms");

        foreach (var (title, name) in new[] { ("New room!", "Wig Loft"), ("New Garvan!", "Mara Quill") })
        {
            player.WaitFor(title, 5);
            player.Wait(2);
            Assert.NotNull(player.Look().Find(name));
            player.Tap("Close");
        }
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Who_still_waits_when_the_game_loads_anew_does_not_stand_in_the_way_of_the_next()
    {
        using var tower = new PlayedTower(introduces: true);
        var player = tower.Player;
        tower.Have(1e6);
        player.Step(2);
        player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        var startup = tower.Find<GameStartup>();
        player.Host.Run(() => startup.ResetGame(false));
        player.Wait(1);
        player.WaitUntil(() => player.Look().Find("GeneratorBuyButton_mg_stage001_gen02") is { Hindrance: null }, 40, "the tower");

        player.Tap("GeneratorBuyButton_mg_stage001_gen02");

        player.WaitFor("Mara Quill", 8);
        player.Wait(2);
        player.Tap("Close");
        player.WaitFor("Tobb Hask", 8);
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Two_newcomers_have_their_turn_one_after_the_other_and_nobody_waits_for_nobody()
    {
        using var tower = new PlayedTower();
        tower.Player.Host.Run(() =>
        {
            var panel = PanelManager.Instance.GetPanel<CharacterIntroGarvanPanel>()!;
            var introductions = CharacterIntroController.Instance;
            var (mara, cat) = (tower.Container.Resolve<IUpgradeableCurrency>("mg_upgradeable_gen01_worker01"), tower.Container.Resolve<IUpgradeableCurrency>("mg_upgradeable_global01"));
            introductions.AddToQueue([mara, cat]);
            panel.ConfigureWithCurrency(mara);
            Assert.Equal(cat, introductions.Currency);
            Assert.True(panel.weaponPlate!.Active);
            panel.ConfigureWithCurrency(cat);
            Assert.Null(introductions.Currency);
            Assert.False(panel.weaponPlate.Active);

            var ends = 0;
            panel.ConfigureWithCurrency(null, () => ends++);
            Assert.Equal(1, ends);
        });
    }
}
