/*
 * Loads a stored save folder in the present game and checks what is kept, which lessons count as
 * done and what the player is shown. Every test works on its own temporary copy, so the stored
 * save stays as it is. The Traveller acts through the same player and records what it sees, and
 * the tests read that record.
 */
using Headless;
using Plovent.Framework;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Headless;

/// <summary>A tower in the third episode, saved by a version without store, story, daily battles and events.</summary>
public sealed class OldSaveTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("old").FullName;
    private readonly Player _player;
    private readonly Traveller _me;

    public OldSaveTests()
    {
        Folders.Copy(Path.Combine(AppContext.BaseDirectory, "player", "old_save"), _folder);
        _player = new Player(_folder) { SeesStory = true };
        _me = new Traveller(_player);
    }

    public void Dispose()
    {
        // The player goes first, because it still uses the folder that is deleted next.
        _player.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void It_loads_whole_and_only_the_episodes_own_arrival_is_made_up_for()
    {
        // Does nothing itself, so that all that is seen belongs to the start.
        _me.After("the start", static () => { });
        var stage = _player.WaitForLoad().currentStage;
        Assert.Equal((3, 14), (_player.Episode(), stage.stageSavedData.GetNumberOfCompletedGoals()));
        // Amounts and ids are paired by position, here and in the next check: 10241 belongs to the
        // Prisms, 684 to "mg_currency_soft".
        Assert.Equal([93, 82, 1], stage.generatorEntities.Take(3).Select(static room => room.generatorEntitySavedData.generatorUnit));
        Assert.Equal([10241, 684, 8110, 161, 223],
            new[] { Towers.Prisms, "mg_currency_soft", "shrd_currency_battle", "mg_upgradeable_gen01", "mg_battle_weapon_01" }.Select(_player.Owns));
        Assert.True(_player.Owns(Towers.Lumen) > 353e6);
        Assert.Equal([nameof(LoadingPanel), "Ep003_01_Soot"], _me.Seen);

        var lessons = _player.Get<IFTUEProgressService>();
        Assert.All(["ftue_trader", "ftue_timeskip"], lesson => Assert.True(_player.Host.Run(() => lessons.CheckIfFTUEMomentCompleted(lesson)), lesson));
        _me.Trade();
        _me.Do("Footer_Store");
        Assert.Contains(nameof(StandardStorePanel), _me.Seen);
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Who_comes_back_to_a_download_gets_the_tower_before_the_lesson_on_events()
    {
        // Stories are off only while the player is moved up, and on again before the sleep whose
        // sights are checked.
        _player.SeesStory = false;
        _player.MoveUpTo(5);
        _player.Host.Run(_player.Host.Scenes.Find<Vessick.DependencyInjection.GameStartup>()!.AdvanceStageWithDownload);
        _player.WaitUntil(_player.Shows<DownloadWarningPanel>);
        _player.SeesStory = true;
        _me.Sleep(hours: 10);
        _me.After("a look at the tower", () => _player.Wait(1));

        var row = _me.Diary.Find(static row => row.Sights.Contains(nameof(TaskCompletionRewardPanel)))!;
        // Exactly three things may come unasked in the row with the reward panel; one more or less
        // fails.
        Assert.Equal(3, row.Sights.Count(Traveller.ComesUnasked));
        Assert.Contains(Traveller.Hand + "EventEnter", _me.Seen);
    }

    [Fact]
    public void Who_stands_before_the_goal_that_asks_for_a_trade_meets_the_trader()
    {
        // The container may still be null early in the start; comparing with true treats that as
        // not ready.
        _player.WaitUntil(() => _player.Container?.CanResolve<IContent>("mg_content") == true && _player.Content().currentStage is not null);
        _player.Host.Run(() =>
        {
            var saved = (Plovent.Implementation.StageSavedData)_player.Content().currentStage.stageSavedData;
            // Changes the third active goal, index 2, and saves it before the sleep, which lets no
            // hours pass.
            saved.activeGoalIndices[2] = 4;
            saved.Save();
        });
        _me.Sleep(hours: 0);
        Assert.Contains("Ep003_02_Ledger_LI", _me.Seen);
        _me.Trade();
        Assert.Contains(nameof(TradeConfirmPanel), _me.Seen);
    }
}
