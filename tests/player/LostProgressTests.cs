/*
 * Starts each test with a player who owns 9999 Prisms, harms the save folder, mostly in the
 * callback that Restart runs between closing and starting again, and checks what the next start
 * says and keeps. The harm ranges from deleted and emptied files through spoiled values and
 * unknown records to files held open and a name that is blocked. The amount of Prisms tells which
 * state was loaded, so it must stay different from what the backup holds. A new player is made for
 * every test and disposed after it.
 */
using System.Text;
using System.Text.Json.Nodes;
using Headless;
using Tests.Online;
using Vessick.Common.PlayerPrefKeys;
using Vessick.DataManagement;
using Vessick.DependencyInjection;
using Vessick.Presentation;
using static Tests.Headless.Towers;

namespace Tests.Headless;

/// <summary>What a desktop can do to a player's folder besides spoiling its bytes.</summary>
public sealed class LostProgressTests : IDisposable
{
    private readonly Player _player = new(start: Player.StartTaught);

    /// <summary>The backup is of the first start, without these Prisms.</summary>
    public LostProgressTests()
    {
        _player.WaitForTower();
        _player.Have(13, Prisms);
        _player.Wait(1);
        // Have sets the amount and does not add to it, so 9999 replaces the 13. No wait follows:
        // the tests that expect 9999 after a restart count on closing to save it.
        _player.Have(9999, Prisms);
    }

    public void Dispose() => _player.Dispose();

    [Fact]
    public void A_second_copy_is_turned_away_until_the_first_is_killed()
    {
        Assert.Contains("already running", Assert.Throws<PlayerException>(() => new Player(_player.Folder)).Message);
        // The callback runs once the first copy is gone. Opening the same folder there would
        // throw, as it did above, if the killed copy still held it.
        _player.Restart(killed: true, meanwhile: () => new Player(_player.Folder).Dispose());
    }

    /// <summary>
    /// The first word of an accident is the deed and the others are paths within the player's
    /// folder. A null message means that no notice may appear, and the last value tells whether the
    /// 9999 Prisms survive.
    /// </summary>
    [Theory]
    [InlineData("delete _gamesave/Currency.bin", "Nothing is lost", true)]
    [InlineData("delete preferences.json", "Nothing is lost", true)]
    [InlineData("empty _gamesave/notes.bin", null, true)]
    [InlineData("empty _gamesave/SerializedDataCache.bin _gamesave/SerializedDataCache.json", "Nothing is lost", true)]
    [InlineData("delete _gamesave/Content.bin _gamesave/Content.json", "last good copy", false)]
    public void A_missing_or_stray_file_costs_nothing_unless_the_player_is_told(string accident, string? message, bool isKept)
    {
        var words = accident.Split(' ');
        _player.Restart(meanwhile: () =>
        {
            // Any deed other than "delete" empties the file. The cast gives both branches a common
            // delegate type, which the bare method group and lambda lack.
            foreach (var path in words[1..].Select(name => Path.Combine(_player.Folder, name)))
                (words[0] == "delete" ? File.Delete : (Action<string>)(file => File.WriteAllBytes(file, [])))(path);
        });
        _player.WaitForTower();
        // Only the accident that loses progress asks for a choice. It has to be answered before
        // the Prisms are counted.
        if (!isKept)
            _player.Choose("KeepLocal");
        Assert.Equal(isKept, _player.Owns(Prisms) == 9999);
        Assert.Equal(message is not null, _player.Shows<Marrowby.UI.GenericMessagePanel>());
        if (message is not null)
            _player.WaitFor(message);
        // The "replaced" folder appears exactly when a save was given up for another.
        Assert.Equal(!isKept, Directory.Exists(SavePath("replaced")));
    }

    /// <summary>
    /// Both values are valid JSON and survive the conversion to binary, so the file itself stays
    /// readable and only its content cannot be used.
    /// </summary>
    [Theory]
    [InlineData("Stage", "mg_stage001", "activeGoalIndices", "[2147483647, 1, 0]")]
    [InlineData("Currency", Prisms, "amount", "\"NaN\"")]
    public void A_save_that_cannot_be_loaded_leaves_the_backup_alone_and_offers_it(string group, string record, string field, string value)
    {
        // This additional start brings the 9999 Prisms into the backup, which otherwise would
        // still be the one of the first start. The final check relies on it.
        _player.Restart();
        _player.WaitForTower();
        _player.Have(1, Lumen);
        _player.Restart(meanwhile: () =>
        {
            var json = JsonNode.Parse(File.ReadAllText(SavePath(group + ".json")))!;
            var found = json["data"]!.AsObject().Single(entry => entry.Key.EndsWith(record)).Value!;
            // Without this check a renamed field would go unnoticed: the assignment below would
            // add a new one and spoil nothing.
            Assert.NotNull(found[field]);
            found[field] = JsonNode.Parse(value);
            var spoiled = SaveDataManipulator.DeserializeObject(Encoding.UTF8.GetBytes(json.ToJsonString()), DataFormat.JSON);
            // Only the binary file is replaced; the JSON beside it keeps its good value.
            File.WriteAllBytes(SavePath(group + ".bin"), SaveDataManipulator.SerializeObject(spoiled, DataFormat.Binary));
        });
        // Trying again cannot help while the file is spoiled, so the same question must return
        // before the backup is accepted.
        foreach (var answer in new[] { "Try again", "Use backup" })
        {
            _player.WaitFor(answer);
            _player.Wait(2);
            _player.Tap(answer);
            _player.Wait(1);
        }
        _player.WaitForTower();
        Assert.Equal((1, 9999), (_player.Episode(), _player.Owns(Prisms)));
        Assert.NotEmpty(Directory.GetFiles(SavePath("replaced"), group + ".bin", SearchOption.AllDirectories));
    }

    [Fact]
    public void A_record_from_a_newer_game_is_told_of_once_and_outlives_the_next_saves()
    {
        _player.Restart(meanwhile: () =>
        {
            var json = JsonNode.Parse(File.ReadAllText(SavePath("Currency.json")))!;
            // The record names a type this game does not have. It goes into both formats, so
            // whichever is read first contains it.
            json["data"]!["moonbeams"] = JsonNode.Parse("""{"$type": "MoonbeamSavedData", "beams": 7}""");
            File.WriteAllText(SavePath("Currency.json"), json.ToJsonString());
            var newer = SaveDataManipulator.DeserializeObject(Encoding.UTF8.GetBytes(json.ToJsonString()), DataFormat.JSON);
            File.WriteAllBytes(SavePath("Currency.bin"), SaveDataManipulator.SerializeObject(newer, DataFormat.Binary));
        });
        _player.WaitFor("A page in a strange hand");
        // The changed amount makes the game write the group anew, which is when a record it does
        // not understand could be dropped.
        _player.Have(777, Prisms);
        _player.Restart();
        _player.WaitForTower();
        Assert.False(_player.Shows<Marrowby.UI.GenericMessagePanel>());
        Assert.Equal(777, _player.Owns(Prisms));
        Assert.Contains("MoonbeamSavedData", File.ReadAllText(SavePath("Currency.json")));
    }

    [Fact]
    public void A_start_that_meets_a_held_save_is_taken_back_whole()
    {
        FileStream[] held = [];
        // FileShare.None makes other attempts to open these files fail until they are disposed,
        // which happens below before "Try again" is tapped.
        _player.Restart(meanwhile: () => held = [.. Directory.GetFiles(SavePath(""), "Currency*").Select(static path => new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None))]);
        _player.WaitFor("Try again");
        Array.ForEach(held, static file => file.Dispose());
        _player.Wait(1);
        _player.Tap("Try again");
        _player.Wait(1);
        _player.WaitForTower();
        Assert.Equal(9999, _player.Owns(Prisms));
        // The held files may leave IOExceptions behind, or errors without an exception. Any other
        // kind would mean that the broken start did further harm.
        Assert.DoesNotContain(_player.Errors, static error => error.Exception is not (null or IOException));
    }

    [Fact]
    public void No_reload_comes_before_the_disk_has_taken_everything()
    {
        _player.Host.SetPaused(true);
        // A directory under this name keeps a file from being written there, which stands for a
        // disk that refuses the save.
        var obstacle = Directory.CreateDirectory(SavePath("Currency.json.new"));
        _player.Host.SetPaused(false);
        _player.Have(777, Prisms);
        _player.Host.Run(() => _player.Host.Scenes.Find<GameStartup>()!.ResetGame(false));
        // The first try meets the obstacle again and must lead back to the notice. Before the
        // second tap it is removed, so the reload may go on with 777 Prisms.
        for (var attempt = 1; attempt <= 2; attempt++)
        {
            _player.WaitFor("Make some room");
            _player.Wait(1);
            if (attempt == 2)
                obstacle.Delete();
            _player.Tap("Try again");
            _player.Wait(1);
        }
        _player.WaitForTower();
        Assert.Equal(777, _player.Owns(Prisms));
    }

    [Fact]
    public void Who_quits_before_moving_up_to_episode_six_still_passes_the_download()
    {
        _player.MoveUpTo(5);
        // The restart follows at once, so the stage index is still 5 when the download warning
        // comes.
        _player.Host.Run(() => _player.Content().EndAscension(0));
        _player.Restart();
        _player.WaitUntil(_player.Shows<DownloadWarningPanel>);
        Assert.Equal(5, _player.Host.Run(() => Preferences.GetInt(ProgressPrefs.CurrentStageIndex)));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void No_single_file_costs_anything() => Assert.Empty(new FileTrial(_player, TextWriter.Null).Run("Content.bin"));

    private string SavePath(string name) => Path.Combine(_player.Folder, GameInstaller.DEFAULT_GAMESAVE_FOLDER, name);
}
