/*
 * Damages, locks or blocks the files of a running or stopped game and checks what the player is
 * told and which state the game goes on from. The tests set the lumen to 777, while the backup of
 * the start holds 100, so the number shows which copy was used. Acknowledge waits for a message
 * and answers it, and WaitForTower waits until the first room can be used. Damaged saves must be
 * kept, either in place or in the folder "replaced".
 */
using Headless;
using Plovent.Framework;
using Tests.Online;
using Vessick.DataManagement;

namespace Tests.Headless;

/// <summary>The whole game over files that are damaged or cannot be written.</summary>
public sealed class FileTroubleTests : IDisposable
{
    private const string Lumen = "mg_currency_game";
    private const string FirstRoom = "GeneratorBuyButton_mg_stage001_gen01";

    private readonly Player _player = new(start: Player.StartWithConsents);

    public void Dispose() => _player.Dispose();

    /// <summary>The backup is of the start, when the player had 100.</summary>
    [Theory]
    [InlineData("_gamesave/*.bin preferences.json", "Nothing is lost", 777)]
    [InlineData("_gamesave/Goal*", "last good copy", 100)]
    [InlineData("backend.db", "account and scores", 777)]
    public void Damage_is_told_once_and_the_game_goes_on_from_its_last_good_state(string files, string message, double lumen)
    {
        WaitForTower();
        _player.Have(777, Lumen);
        _player.Damage(files.Split(' '));
        // Only the case that falls back to the backup is asked, because its 100 differs from the
        // 777 in the cloud. Where 777 survives, nothing has to be chosen.
        if (lumen != 777)
            _player.Choose("KeepLocal");
        Acknowledge(message);
        Assert.Equal(lumen, Owned());

        // A second start shows that the repair was lasting: the message is gone and the number has
        // stayed.
        _player.Restart();
        WaitForTower();
        Assert.Null(_player.Look().Find(message));
        Assert.Equal(lumen, Owned());
    }

    [Fact]
    public void A_save_without_any_copy_is_told_of_and_left_as_it_is()
    {
        WaitForTower();
        _player.Damage("_gamesave/Currency*", "_gamesave/backup/*");
        // Read after the damage and before any answer, so the comparison below shows that two
        // further attempts have not written to the file.
        var damaged = File.ReadAllBytes(Path.Combine(_player.Folder, "_gamesave", "Currency.bin"));
        Acknowledge("no copy is left", "Try again");
        Acknowledge("no copy is left", "Try again");
        Assert.Equal(damaged, File.ReadAllBytes(Path.Combine(_player.Folder, "_gamesave", "Currency.bin")));
    }

    /// <summary>A bad sector, as far as the game can see: both forms of a group refuse to be read, at every start.</summary>
    [Fact]
    public void A_save_that_stays_unreadable_gives_way_to_the_backup_when_the_player_says_so_and_is_kept()
    {
        WaitForTower();
        var saves = Path.Combine(_player.Folder, "_gamesave");
        var holders = new List<FileStream>();
        // Where locks are mandatory they still let the file be moved, as a bad sector does.
        var share = OperatingSystem.IsWindows() ? FileShare.Delete : FileShare.None;
        // The files are opened while the game is stopped and held until the end, so each attempt
        // to read them fails. Both forms of the group are caught by the pattern.
        _player.Restart(meanwhile: () => holders.AddRange(Directory.GetFiles(saves, "Currency*").Select(path => new FileStream(path, FileMode.Open, FileAccess.Read, share))));
        // The backup is offered after two further attempts have failed, so the sequence of the
        // three answers matters.
        Acknowledge("Another program is using", "Try again");
        Acknowledge("Another program is using", "Try again");
        Acknowledge("go on from the backup", "Use backup");
        _player.Choose("KeepLocal");
        Acknowledge("last good copy");
        WaitForTower();
        Assert.Equal(100, Owned());
        // Let go only after the game has run on the backup, which shows that it did not need the
        // files back.
        holders.ForEach(static holder => holder.Dispose());
        Assert.NotEmpty(Directory.GetFiles(Path.Combine(saves, "replaced"), "Currency.bin", SearchOption.AllDirectories));
    }

    [Fact]
    public void A_disk_that_refuses_is_told_of_in_the_middle_of_a_lesson_and_gets_everything_later()
    {
        WaitForTower();
        _player.Host.SetPaused(true);
        // A folder under the name of the file that is to be written makes the writing fail without
        // touching the save itself. It is put there while the game is paused.
        var obstacle = Directory.CreateDirectory(Path.Combine(_player.Folder, "_gamesave", "Currency.json.new"));
        _player.Host.SetPaused(false);
        _player.Have(777, Lumen);
        Acknowledge("cannot be saved");
        WaitForTower();

        // This deletes an empty folder only, so it would throw if the game had written something
        // into it.
        obstacle.Delete();
        _player.Restart();
        WaitForTower();
        Assert.Equal(777, Owned());
    }

    [Fact]
    public void A_damaged_save_without_any_copy_here_is_replaced_by_the_clouds_when_the_player_says_so()
    {
        WaitForTower();
        _player.Have(777, Lumen);
        // Without the user's group and the backups nothing here can restore the number, so 777 can
        // come from the cloud alone.
        _player.Damage("_gamesave/Currency*", "_gamesave/User*", "_gamesave/backup/*");
        Acknowledge("no copy is left", "Ask the cloud");
        Acknowledge("Nothing is lost");
        WaitForTower();
        Assert.Equal(777, Owned());
        Assert.NotEmpty(Directory.GetFiles(Path.Combine(_player.Folder, "_gamesave", "replaced"), "Currency.bin", SearchOption.AllDirectories));
    }

    [Fact]
    public void The_save_of_a_newer_game_is_told_of_and_left_as_it_is()
    {
        WaitForTower();
        var saves = Path.Combine(_player.Folder, "_gamesave");
        _player.Restart(meanwhile: () =>
        {
            var path = Path.Combine(saves, "Goal.bin");
            var group = Records.Read<SaveDataGroupWrapper>(File.ReadAllBytes(path), DataFormat.Binary);
            // The group stays readable and only its version number is raised, so the refusal must
            // come from that number and not from damage.
            group.version = 2;
            File.WriteAllBytes(path, Records.Write(group, DataFormat.Binary));
        });
        // Taken after the newer group was written. A file that the game changes, adds or removes
        // anywhere below the folder makes the two sets differ.
        var before = Saved();
        Acknowledge("newer version", "Try again");
        _player.WaitFor("newer version");
        _player.Restart();
        Assert.Equal(before, Saved());

        Dictionary<string, string> Saved() => Directory.GetFiles(saves, "*.*", SearchOption.AllDirectories).ToDictionary(path => path, path => Convert.ToHexString(File.ReadAllBytes(path)));
    }

    [Fact]
    public void Closing_the_window_over_what_cannot_be_saved_waits_a_moment_and_then_asks()
    {
        WaitForTower();
        // While the save is blocked, closing ends in a question, and Cancel keeps the game open.
        // The second time the block is lifted 0.7 seconds after the close, and the game must then
        // quit by itself within another 1.2 seconds.
        Refuse();
        _player.Host.Close();
        Acknowledge("If you leave now", "Cancel");
        Assert.False(_player.Host.IsQuitting);
        _player.Wait(3);

        Allow();
        // Leaves time for the waiting change to be written, so that the second part starts with
        // nothing unsaved.
        _player.Wait(2);
        Refuse();
        _player.Host.Close();
        _player.Wait(0.7);
        Assert.False(_player.Host.IsQuitting);
        Allow();
        _player.Wait(1.2);
        Assert.True(_player.Host.IsQuitting);

        void Refuse()
        {
            Directory.CreateDirectory(Path.Combine(_player.Folder, "_gamesave", "Currency.json.new"));
            // Adds one coin, so that there is a change to be saved; without it the obstacle might
            // never be met.
            _player.Have(Owned() + 1, Lumen);
        }

        void Allow() => Directory.Delete(Path.Combine(_player.Folder, "_gamesave", "Currency.json.new"));
    }

    private void WaitForTower()
    {
        // It is not enough that the button exists: nothing may hinder its use, such as a panel in
        // front of it.
        _player.WaitUntil(() => _player.Look().Find(FirstRoom) is { Hindrance: null }, what: "the first room");
        _player.Wait(3);
    }

    private void Acknowledge(string message, string button = "Okay")
    {
        // Waiting for the message first ties the tap to it, because "Okay" or "Try again" can
        // belong to several messages.
        _player.WaitFor(message);
        _player.Wait(3);
        _player.Tap(button);
        _player.Wait(0.5);
    }

    private double Owned() => _player.Host.Run(() => _player.Get<ICurrency>(Lumen).Get());
}
