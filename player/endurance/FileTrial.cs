using System.Globalization;
using Marrowby.Systems;
using Marrowby.UI;
using Plovent.Framework;
using Vessick.Common;
using Vessick.Presentation;

namespace Headless;

/// <summary>
/// Deletes, empties and halves every file of a player, one at a time, and starts the game over what is left. No single file may
/// cost the episode, a card or a Prism.
/// </summary>
public sealed class FileTrial(Player player, TextWriter output)
{
    private static readonly (string Name, Action<string> Do)[] Harms =
    [
        ("deleted", File.Delete),
        ("emptied", static path => File.WriteAllBytes(path, [])),
        ("cut in half", static path => File.WriteAllBytes(path, File.ReadAllBytes(path)[..(int)(new FileInfo(path).Length / 2)])),
    ];

    /// <summary>Tells how it goes, and returns what went wrong.</summary>
    public List<string> Run(string pattern)
    {
        Dictionary<string, byte[]> whole = [];
        player.Restart();
        AwaitTower();
        player.Restart(meanwhile: () => whole = Files("*").ToDictionary(static path => path, File.ReadAllBytes));
        var owned = AwaitTower();
        var faults = new List<string>();
        var paths = Files(pattern).Where(whole.ContainsKey).ToList();
        foreach (var path in paths)
            foreach (var harm in Harms)
            {
                player.Restart(meanwhile: () =>
                {
                    Restore(whole);
                    harm.Do(path);
                });
                if (AwaitTower() is var found && found != owned)
                    faults.Add($"{Path.GetRelativePath(player.Folder, path)} {harm.Name}: {found}\n   in place of {owned}");
            }
        player.Restart(meanwhile: () => Restore(whole));
        output.WriteLine($"{paths.Count} files, {paths.Count * Harms.Length} starts, {faults.Count} faults");
        return faults;
    }

    private IEnumerable<string> Files(string pattern) => Directory.GetFiles(player.Folder, pattern, SearchOption.AllDirectories)
        .Where(static path => Path.GetFileName(path) != PlayedClock.FileName).Order(StringComparer.Ordinal);

    private void Restore(Dictionary<string, byte[]> whole)
    {
        foreach (var path in Files("*"))
            File.Delete(path);
        foreach (var (path, bytes) in whole)
            AtomicFile.Write(path, bytes);
    }

    /// <summary>Agrees to a download on the way, and tells what the player has.</summary>
    private string AwaitTower()
    {
        try
        {
            player.WaitUntil(
                () =>
                {
                    Shown<DownloadWarningPanel>()?.closeButton!.Clicked();
                    return player.Container?.CurrentContent() is not null && Shown<LoadingPanel>() is null;
                },
                what: "the tower");
        }
        catch (PlayerException stuck)
        {
            return stuck.Message;
        }
        return player.Host.Run(() => string.Join(", ", player.Container!.ResolveAll<ICurrency>(static currency => !currency.IsGameCurrency())
            .Select(static currency => string.Create(CultureInfo.InvariantCulture, $"{currency.instanceId} {currency.Get()} {(currency as IUpgradeableCurrency)?.level}"))
            .Order(StringComparer.Ordinal).Prepend(player.Container!.CurrentContent()!.currentStageId)));
    }

    private TPanel? Shown<TPanel>() where TPanel : Panel => player.Host.Scenes.FindAll<TPanel>().Find(static panel => panel.IsBeingPresented());
}
