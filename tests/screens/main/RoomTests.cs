using Marrowby.UI;
using Plovent.Framework;
using Vessick.Assets;
using Vessick.Presentation;

namespace Tests.Screens.Main;

public sealed class RoomTests
{
    private const string Buy = "GeneratorBuyButton_mg_stage001_gen01";

    [Fact]
    public void The_first_room_is_bought_lit_and_collected_from()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        player.Tap(Buy);
        Assert.True(tower.Room(1).IsBought());
        var worker = tower.Views[0].Object.FindBelow<WorkerRepresentation>()!;
        Assert.Equal("mg_upgradeable_gen01_worker01", worker.Id);

        player.WaitFor("Collect!", 5);
        var before = tower.Resolve<ICurrencyService>().GetCurrencyAmount("mg_currency_game");
        player.Tap("GeneratorCollectButton_mg_stage001_gen01");
        Assert.Equal(before + tower.Room(1).payoutAmount, tower.Resolve<ICurrencyService>().GetCurrencyAmount("mg_currency_game"));
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void However_quickly_units_are_bought_each_click_counts()
    {
        using var tower = new PlayedTower();
        tower.Player.Tap(Buy);
        tower.Have(1e100);
        tower.Player.Wait(1);
        var presses = 0;
        tower.Player.Host.Run(() => BaseButton.onPushButtonClicked += _ => presses++);
        tower.Player.Click(tower.Player.Look().Find(Buy)!.At, 8, 0.1);
        Assert.Equal(8, presses);
    }

    [Fact]
    public void Units_are_offered_and_bought_up_to_the_next_target()
    {
        using var tower = new PlayedTower();
        var room = tower.Room(1);
        tower.Player.Tap(Buy);
        tower.Have(1e9);
        tower.Player.Host.Run(() => room.IncrementGeneratorUnit(9));
        tower.Player.Host.Run(() => room.IncrementGeneratorUnit(10));
        Assert.Equal(20, room.generatorEntitySavedData.generatorUnit);

        tower.Have(room.GetIncrementGeneratorUnitCost(7, true));
        tower.Player.Step(2);
        var button = tower.Player.Look().Find(Buy)!;
        Assert.Contains("+5", button.Text);
        Assert.Contains(Plovent.Tools.Common.NumberFormatter.FormatDouble(room.GetIncrementGeneratorUnitCost(5, true), false), button.Text);

        tower.Player.Tap(Buy);
        Assert.Equal(25, room.generatorEntitySavedData.generatorUnit);
        Assert.NotNull(tower.Player.Look().Find("X2"));
        Assert.Empty(tower.Player.Errors);
    }

    [Theory]
    [InlineData("main", "Theme0000")]
    [InlineData("events/lighthouse", "Theme0001")]
    [InlineData("events/snowglobe", "Theme0002")]
    public void Every_episode_and_event_has_pictures_of_its_rooms_and_hands(string content, string theme)
    {
        using var tower = new PlayedTower();
        var host = tower.Player.Host;
        var records = host.Run(() => Engine.Assets.System.Records(content));
        var rooms = records.OfType<IGeneratorEntityData>().ToDictionary(room => room.id, room => room.dataId);
        var looks = (ContentAssetDatabase)host.Run(() => Engine.Assets.System.Find("database:presentation/" + theme))!;
        foreach (var episode in records.OfType<IStageData>())
        {
            var loading = host.Run(() => looks.LoadStageAssets(episode.id));
            tower.Player.WaitUntil(() => loading.IsCompleted, 20, episode.id);
            var pictures = looks.GetStageAssetDatabase(episode.id);
            foreach (var room in episode.generatorEntityIds.Select(id => rooms[id]))
            {
                Assert.True(pictures.TryGetGeneratorPrefab(room, out _), $"{room} has no picture.");
                var hands = episode.availableCurrencyIds.Where(id => id.Contains(room[3..] + "_worker", StringComparison.Ordinal));
                Assert.All(hands, hand => Assert.True(pictures.TryGetWorkerPrefab(hand, out _), $"{hand} has no figure."));
            }
        }
        Assert.Empty(tower.Player.Errors);
    }
}
