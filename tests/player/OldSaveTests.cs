using Headless;
using Plovent.Framework;
using Vessick.Presentation;

namespace Tests.Headless;

/// <summary>A tower in the third episode, saved by a version without store, story, daily battles and events.</summary>
public sealed class OldSaveTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("old").FullName;
    private readonly Player _player;
    private readonly Traveller _me;

    public OldSaveTests()
    {
        var saved = Path.Combine(AppContext.BaseDirectory, "player", "old_save");
        Directory.CreateDirectory(Path.Combine(_folder, "_gamesave"));
        foreach (var file in Directory.GetFiles(saved, "*", SearchOption.AllDirectories))
            File.Copy(file, Path.Combine(_folder, Path.GetRelativePath(saved, file)));
        _player = new Player(_folder) { SeesStory = true };
        _me = new Traveller(_player);
        _me.After("the start", static () => { });
    }

    public void Dispose()
    {
        _player.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void It_loads_whole_and_only_the_episodes_own_arrival_is_made_up_for()
    {
        var stage = _player.WaitForLoad().currentStage;
        Assert.Equal((3, 14), (_player.Episode(), stage.stageSavedData.GetNumberOfCompletedGoals()));
        Assert.Equal([93, 82, 1], stage.generatorEntities.Take(3).Select(static room => room.generatorEntitySavedData.generatorUnit));
        Assert.Equal([10241, 684, 8110, 161, 223],
            new[] { Towers.Prisms, "mg_currency_soft", "shrd_currency_battle", "mg_upgradeable_gen01", "mg_battle_weapon_01" }.Select(_player.Owns));
        Assert.True(_player.Owns(Towers.Lumen) > 353e6);
        Assert.Equal([nameof(LoadingPanel), "Ep003_01_Soot"], _me.Seen);

        _me.Do("Footer_Store");
        Assert.Contains(nameof(StandardStorePanel), _me.Seen);
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Who_stands_before_the_goal_that_asks_for_a_trade_meets_the_trader()
    {
        _player.Host.Run(() =>
        {
            var saved = (Plovent.Implementation.StageSavedData)_player.Content().currentStage.stageSavedData;
            saved.activeGoalIndices[2] = 4;
            saved.Save();
        });
        _me.Sleep(hours: 0);
        Assert.Contains("Ep003_02_Ledger_LI", _me.Seen);
        _me.Do("Trade", "Accept");
        Assert.Contains(nameof(TradeConfirmPanel), _me.Seen);
    }
}
