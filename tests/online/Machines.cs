using Headless;
using Microsoft.Data.Sqlite;
using Plovent.Implementation;
using Services;
using Tests.Headless;
using Vessick.CloudSaves;
using Vessick.DataManagement;
using Vessick.DependencyInjection;

namespace Tests.Online;

/// <summary>What players do about their copy in the cloud, and what that holds.</summary>
internal static class Machines
{
    public static string SaveFolder(this Player player) => Path.Combine(player.Folder, GameInstaller.DEFAULT_GAMESAVE_FOLDER);

    /// <summary>Plays on in long frames that leave the disk time for the autosave.</summary>
    public static void Play(this Player player, double seconds)
    {
        for (; seconds > 0; seconds -= Player.LongestFrame)
        {
            player.Host.Step(Player.LongestFrame);
            player.Host.Run(() => player.Container?.Resolve<ISaveFileManager>().FileExists("User", ".bin"));
        }
    }

    public static void Press(this Player player, string button)
    {
        player.WaitUntil(() => player.Look().Find(button) is { Hindrance: null }, what: button);
        player.Play(0.75);
        player.Tap(button);
    }

    /// <summary>Goes from the settings to the platform's sheet.</summary>
    public static void OpenSheet(this Player player)
    {
        player.Press("SignIn");
        player.Press("Connect");
        player.WaitFor("GuildName");
        player.Play(0.75);
    }

    /// <summary>A new player first follows the hand, until the settings are there.</summary>
    public static void SignInByTheSheet(this Player player, string account)
    {
        var newcomer = new Flows.Newcomer(player);
        for (var turn = 0; turn < 100 && (newcomer.Pointed() is not null || player.Look().Find("Footer_Settings") is not { Hindrance: null }); turn++)
        {
            if (newcomer.Choose() is { } button)
                player.Tap(button.At);
            player.Play(1);
        }
        player.Press("Footer_Settings");
        player.OpenSheet();
        player.Type(account);
        player.Tap("Continue");
    }

    /// <summary>Answers the question about two towers, and plays on until the chosen one is there.</summary>
    public static void Choose(this Player player, string button)
    {
        player.Press(button);
        player.Press("Replace it");
        player.Play(1);
        player.WaitForTower();
        player.Play(1);
    }

    /// <summary>Read from the server's file, without a frame of the game.</summary>
    public static Dictionary<string, string> Cloud(this Player player)
    {
        var (path, account) = player.Host.Run(() => (LocalBackend.SharedFile ?? Path.Combine(player.Folder, LocalBackend.FileName), Backend.Current.Accounts.Session!.PlayerId));
        using var file = new SqliteConnection($"Data Source={path};Pooling=False");
        file.Open();
        using var command = new SqliteCommand("SELECT key, value FROM item WHERE account = $account", file);
        command.Parameters.AddWithValue("$account", account);
        using var rows = command.ExecuteReader();
        var items = new Dictionary<string, string>();
        while (rows.Read())
            items[rows.GetString(0)] = rows.GetString(1);
        return items;
    }

    public static double CloudPrisms(this Player player) =>
        SaveDataManipulator.TryExtractCloudSaveData(player.Cloud()["SAVEDATA_BN_Currency"], out var group)
            ? (group.data!.GetValueOrDefault(Towers.Prisms) as CurrencySavedData)?.amount ?? 0
            : double.NaN;

    /// <summary>The cloud names the groups that the folder has, and holds their bytes.</summary>
    public static void AssertMirrored(this Player player)
    {
        player.Play(1);
        player.Minimize(TimeSpan.Zero);
        player.Step(4);
        var cloud = player.Cloud();
        var files = Directory.GetFiles(player.SaveFolder(), "*.bin").ToDictionary(static path => Path.GetFileNameWithoutExtension(path), File.ReadAllBytes);
        Assert.Equal(files.Keys.Order(StringComparer.Ordinal), cloud[CloudSaveKeyNames.Groups].Split(','));
        Assert.All(files, file => Assert.Equal(file.Value, Convert.FromBase64String(cloud["SAVEDATA_BN_" + file.Key])));
    }
}
