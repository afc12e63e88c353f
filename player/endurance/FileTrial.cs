using System.Globalization;
using Marrowby.Systems;
using Marrowby.UI;
using Plovent.Framework;
using Services;
using Vessick.Common;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Headless;

/// <summary>
/// Deletes, empties and halves every file of a player, one at a time, and starts the game over what is left. No single file may
/// cost the episode, a card or a Prism. Nor may another program that holds files, or somebody who removes the saves under the running game.
/// </summary>
public sealed class FileTrial(Player player, TextWriter output)
{
    /// <summary>Names the files of a write that has begun.</summary>
    private const string SaveList = "_saving.txt";

    private static readonly (string Name, Action<string> Do)[] Harms =
    [
        ("deleted", File.Delete),
        ("emptied", static path => File.WriteAllBytes(path, [])),
        ("cut in half", static path => File.WriteAllBytes(path, File.ReadAllBytes(path)[..(int)(new FileInfo(path).Length / 2)])),
    ];

    private string SaveFolder => Path.Combine(player.Folder, GameInstaller.DEFAULT_GAMESAVE_FOLDER);

    /// <summary>Tells how it goes, and returns what went wrong.</summary>
    public List<string> Run(string pattern) => Run(pattern, static _ => Harms);

    /// <summary>The same for all that can become of what is in the server's file.</summary>
    public List<string> RunServer(int every = 1) => Run(LocalBackend.FileName, path => ServerFileHarms.Of(path).Where((_, i) => i % every == 0));

    /// <summary>The same for what happens to the save folder while somebody else uses it.</summary>
    public List<string> RunShared(string pattern)
    {
        var (whole, owned) = Begin();
        var faults = new List<string>();
        foreach (var isFolderLeft in new[] { false, true })
        {
            Directory.Delete(SaveFolder, recursive: true);
            if (isFolderLeft)
                Directory.CreateDirectory(SaveFolder);
            player.Wait(2);
            player.Restart();
            Compare("All saves removed under the game", owned, faults);
        }

        // What was downloaded is no save, and can be fetched again.
        var downloads = Path.Combine(player.Folder, "downloads");
        var groups = Files(pattern).Where(path => whole.ContainsKey(path) && Path.HasExtension(path) && !path.StartsWith(downloads, StringComparison.Ordinal))
            .GroupBy(static path => path[..path.IndexOf('.', path.LastIndexOf(Path.DirectorySeparatorChar))]).ToList();
        foreach (var group in groups)
        {
            foreach (var path in group)
                using (StartWithHeld([path]))
                    Compare($"{Path.GetRelativePath(player.Folder, path)} held", owned, faults);
            if (group.Count() < 2 || !group.Key.StartsWith(SaveFolder, StringComparison.Ordinal))
                continue;
            using (StartWithHeld(group))
                player.WaitFor("Another program is using", 60);
            player.Wait(1);
            player.Tap("Try again");
            Compare($"{Path.GetRelativePath(player.Folder, group.Key)} held with its copy", owned, faults);
        }
        player.Restart(meanwhile: () => Restore(whole));
        var writes = RunUnfinished(pattern, whole, faults);
        output.WriteLine($"{groups.Count} groups of files held, {writes} writes cut short, {faults.Count} faults");
        return faults;

        Held StartWithHeld(IEnumerable<string> paths)
        {
            Held? held = null;
            player.Restart(meanwhile: () =>
            {
                Restore(whole);
                held = new Held([.. paths.Select(static path => new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None))]);
            });
            return held!;
        }
    }

    /// <summary>
    /// Links beside and in place of files that are written, as somebody else may have packed them into a folder: nothing outside may
    /// change. Others lead round in circles.
    /// </summary>
    public List<string> RunLinked()
    {
        const string precious = "precious";
        var (whole, owned) = Begin();
        var outside = Directory.CreateTempSubdirectory("valkorim-outside-");
        var victim = Path.Combine(outside.FullName, "file");
        File.WriteAllText(victim, precious);
        var faults = new List<string>();
        var links = new List<string>();
        player.Restart(meanwhile: () =>
        {
            foreach (var path in whole.Keys)
                Link(path + AtomicFile.NewPostfix, victim);
            Replace(Path.Combine(player.Folder, "analytics", "recorded.jsonl"), victim);
            Replace(Path.Combine(player.Folder, "log.txt"), Path.Combine(outside.FullName, "made"));
            foreach (var name in new[] { "round", "and_round" })
                Link(Path.Combine(SaveFolder, name), SaveFolder);
            File.WriteAllText(Path.Combine(SaveFolder, SaveList), "Currency.bin");
        });
        Compare("Links in the folder", owned, faults);
        player.Wait(2);
        player.Restart();
        Compare("Links in the folder, one start later", owned, faults);
        if (File.ReadAllText(victim) != precious || outside.GetFiles().Length != 1)
            faults.Add("Through a link the game has written outside the player's folder.");

        player.Restart(meanwhile: () =>
        {
            foreach (var link in links.Where(static link => new FileInfo(link).LinkTarget is not null))
                File.Delete(link);
            Restore(whole);
        });
        outside.Delete(recursive: true);
        output.WriteLine($"{links.Count} links, {faults.Count} faults");
        return faults;

        void Link(string path, string target)
        {
            File.CreateSymbolicLink(path, target);
            links.Add(path);
        }

        void Replace(string path, string target)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.Delete(path);
            Link(path, target);
        }
    }

    private List<string> Run(string pattern, Func<string, IEnumerable<(string Name, Action<string> Do)>> harmsOf)
    {
        var (whole, owned) = Begin();
        var faults = new List<string>();
        var starts = 0;
        foreach (var path in Files(pattern).Where(whole.ContainsKey).ToList())
            foreach (var harm in harmsOf(path).ToList())
            {
                player.Restart(meanwhile: () =>
                {
                    Restore(whole);
                    harm.Do(path);
                });
                Compare($"{Path.GetRelativePath(player.Folder, path)} {harm.Name}", owned, faults);
                starts++;
            }
        player.Restart(meanwhile: () => Restore(whole));
        output.WriteLine($"{starts} starts, {faults.Count} faults");
        return faults;
    }

    /// <summary>
    /// A kill in the middle of a write, and a start at which another program holds the next file: what had been saved must be there, then
    /// and later. A folder in a file's place stands for the held one, as nothing can replace it.
    /// </summary>
    private int RunUnfinished(string pattern, Dictionary<string, byte[]> older, List<string> faults)
    {
        AwaitTower();
        player.Host.Run(() =>
        {
            foreach (var currency in player.Container!.ResolveAll<ICurrency>(static currency => !currency.IsGameCurrency()))
                currency.Set(currency.Get() + 1, "", "", "", "");
        });
        var (newer, owned) = Begin();
        var held = Path.Combine(SaveFolder, "_last_saved.txt");
        var changed = newer.Keys.Where(path => Path.GetDirectoryName(path) == SaveFolder && path != held
            && older.TryGetValue(path, out var before) && !before.AsSpan().SequenceEqual(newer[path])).ToList();
        var cuts = changed.FindAll(Files(pattern).Contains);
        foreach (var cut in cuts)
        {
            player.Restart(meanwhile: () =>
            {
                Restore(newer);
                File.Move(held, held + AtomicFile.NewPostfix);
                Directory.CreateDirectory(held);
                foreach (var path in changed.SkipWhile(path => path != cut))
                {
                    File.Move(path, path + AtomicFile.NewPostfix);
                    File.WriteAllBytes(path, older[path]);
                }
                File.WriteAllLines(Path.Combine(SaveFolder, SaveList), changed.Prepend(held).Select(path => Path.GetRelativePath(SaveFolder, path)));
            });
            Compare($"A write cut short before {Path.GetFileName(cut)}", owned, faults);
            Directory.Delete(held);
            player.Wait(2);
            player.Restart();
            Compare($"The same, one start later", owned, faults);
        }
        player.Restart(meanwhile: () => Restore(older));
        return cuts.Count;
    }

    private (Dictionary<string, byte[]> Whole, string Owned) Begin()
    {
        Dictionary<string, byte[]> whole = [];
        player.Restart();
        AwaitTower();
        player.Restart(meanwhile: () => whole = Files("*").ToDictionary(static path => path, File.ReadAllBytes));
        return (whole, AwaitTower());
    }

    private void Compare(string mishap, string owned, List<string> faults)
    {
        if (AwaitTower() is var found && found != owned)
            faults.Add($"{mishap}: {found}\n   in place of {owned}");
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
                    player.Shown<DownloadWarningPanel>()?.closeButton!.Clicked();
                    return player.Container?.CurrentContent() is not null && player.Shown<LoadingPanel>() is null;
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

    private sealed class Held(List<FileStream> files) : IDisposable
    {
        public void Dispose() => files.ForEach(static file => file.Dispose());
    }
}
