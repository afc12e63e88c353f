using Headless;
using Microsoft.Data.Sqlite;
using Services;
using Tests.Headless;
using Vessick.Common.PlayerPrefKeys;
using Vessick.Presentation;

namespace Tests.Online;

/// <summary>Signing in and deleting the account, by the screens.</summary>
public sealed class AccountScreenTests : IDisposable
{
    private readonly Player _player = new(start: Player.StartTaught);

    public AccountScreenTests()
    {
        _player.WaitForLoad();
        _player.Have(777, Towers.Prisms);
    }

    private LocalLine Line => _player.Host.Part<LocalBackend>().Line;

    private int Failures => _player.Log.Count(static entry => entry.Message.StartsWith("Account Deletion Failed", StringComparison.Ordinal));

    public void Dispose() => _player.Dispose();

    [Fact]
    public void The_sheet_can_be_closed_in_peace_and_offers_another_machine_the_known_name()
    {
        _player.Press("Footer_Settings");
        _player.OpenSheet();
        _player.Tap("Close");
        _player.OpenSheet();
        Assert.False(_player.Shows<AuthenticationFailedPanel>());
        _player.Type(" Mara ");
        _player.Press(Key.Enter);
        _player.Press("Okay");
        _player.WaitFor("Guild account: mara");
        _player.AssertMirrored();

        using var other = _player.StartAnotherMachine(Player.StartTaught);
        other.Press("Footer_Settings");
        other.OpenSheet();
        other.Tap("mara");
        other.Tap("Continue");
        other.Choose("KeepRemote");
        Assert.Equal(777, other.Owns(Towers.Prisms));
        other.Press("Footer_Settings");
        other.WaitFor(PlayerId(_player));
        Assert.Empty(_player.Errors.Concat(other.Errors));
    }

    [Fact]
    public void A_failing_deletion_is_tried_five_times_for_each_connection_and_leaves_nothing_behind()
    {
        _player.SignIn("mara");
        _player.Press("Okay");
        _player.AssertMirrored();
        var old = PlayerId(_player);
        Line.Fail("Accounts.Delete", BackendReason.TooManyRequests, times: 6);
        Delete();
        _player.Play(9);
        Assert.Equal(4, Failures);
        _player.Play(15);
        Assert.Equal(5, Failures);

        Line.HasNetwork = false;
        _player.Play(3);
        Line.HasNetwork = true;
        _player.WaitFor("All dark", 60);
        Assert.Equal(6, Failures);
        _player.Have(778, Towers.Prisms);
        _player.Play(20);
        _player.Press("Good night");
        Assert.True(_player.Host.IsQuitting);
        _player.Restart(meanwhile: AssertNothingIsLeft);
        _player.WaitForLoad();
        Assert.NotEqual(old, PlayerId(_player));
        Assert.InRange(_player.Owns(Towers.Prisms), 0, 100);
    }

    [Fact]
    public void A_deletion_that_a_kill_has_cut_off_is_finished_before_the_tower_loads()
    {
        Line.Fail("Accounts.Delete", BackendReason.TooManyRequests);
        Delete();
        _player.Restart(killed: true);
        _player.WaitFor("All dark");
        _player.Play(2);
        _player.Restart(meanwhile: AssertNothingIsLeft);
        _player.WaitForLoad();
        Assert.InRange(_player.Owns(Towers.Prisms), 0, 100);
        Assert.False(_player.Host.Run(static () => Preferences.Has(ProgressPrefs.AccountDeletion)));
    }

    private static string PlayerId(Player player) => player.Host.Run(static () => Backend.Current.Accounts.Session!.PlayerId);

    private void Delete()
    {
        _player.Press("Footer_Settings");
        _player.Press("Settings_Delete");
        _player.Press("Address");
        _player.Type("a@b.co");
        _player.Tap("Phrase");
        _player.Type("Lights ou");
        Assert.NotNull(_player.Look().Find("Delete everything")!.Hindrance);
        _player.Type("T");
        _player.Tap("Delete everything");
        _player.Press("Okay");
    }

    private void AssertNothingIsLeft()
    {
        Assert.False(Directory.Exists(_player.SaveFolder()) && Directory.EnumerateFiles(_player.SaveFolder(), "*", SearchOption.AllDirectories).Any());
        Assert.DoesNotContain("GameData", File.ReadAllText(Path.Combine(_player.Folder, PreferenceStore.FileName)));
        using var file = new SqliteConnection($"Data Source={Path.Combine(_player.Folder, LocalBackend.FileName)};Pooling=False");
        file.Open();
        using var rows = new SqliteCommand(
            "SELECT group_concat(x) FROM (SELECT id AS x FROM account UNION SELECT holder FROM link UNION SELECT key FROM item UNION SELECT key FROM device WHERE key IN ('player', 'game account'))", file);
        Assert.Equal(DBNull.Value, rows.ExecuteScalar());
    }
}
