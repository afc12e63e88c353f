using Headless;
using Plovent.Framework;
using Tests.Online;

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
    [InlineData("_gamesave/Goal.*", "last good copy", 100)]
    [InlineData("backend.db", "account and scores", 777)]
    public void Damage_is_told_once_and_the_game_goes_on_from_its_last_good_state(string files, string message, double lumen)
    {
        WaitForTower();
        _player.Have(777, Lumen);
        _player.Damage(files.Split(' '));
        if (lumen != 777)
            _player.Choose("KeepLocal");
        Acknowledge(message);
        Assert.Equal(lumen, Owned());

        _player.Restart();
        WaitForTower();
        Assert.Null(_player.Look().Find(message));
        Assert.Equal(lumen, Owned());
    }

    [Fact]
    public void A_save_without_any_copy_is_told_of_and_left_as_it_is()
    {
        WaitForTower();
        _player.Damage("_gamesave/Currency.*", "_gamesave/backup/*");
        var damaged = File.ReadAllBytes(Path.Combine(_player.Folder, "_gamesave", "Currency.bin"));
        Acknowledge("no copy is left", "Try again");
        Acknowledge("no copy is left", "Try again");
        Assert.Equal(damaged, File.ReadAllBytes(Path.Combine(_player.Folder, "_gamesave", "Currency.bin")));
    }

    [Fact]
    public void A_disk_that_refuses_is_told_of_in_the_middle_of_a_lesson_and_gets_everything_later()
    {
        WaitForTower();
        _player.Host.SetPaused(true);
        var obstacle = Directory.CreateDirectory(Path.Combine(_player.Folder, "_gamesave", "Currency.json.new"));
        _player.Host.SetPaused(false);
        _player.Have(777, Lumen);
        Acknowledge("cannot be saved");
        WaitForTower();

        obstacle.Delete();
        _player.Restart();
        WaitForTower();
        Assert.Equal(777, Owned());
    }

    private void WaitForTower()
    {
        _player.WaitUntil(() => _player.Look().Find(FirstRoom) is { Hindrance: null }, what: "the first room");
        _player.Wait(3);
    }

    private void Acknowledge(string message, string button = "Okay")
    {
        _player.WaitFor(message);
        _player.Wait(3);
        _player.Tap(button);
        _player.Wait(0.5);
    }

    private double Owned() => _player.Host.Run(() => _player.Container!.Resolve<ICurrency>(Lumen).Get());
}
