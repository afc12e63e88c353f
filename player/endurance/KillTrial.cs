using System.Diagnostics;
using System.Globalization;
using Plovent.Implementation;
using Vessick.DataManagement;
using Vessick.DependencyInjection;
using Vessick.ErrorReporting;

namespace Headless;

/// <summary>
/// Has the game played in a process of its own, kills that at a random moment, and again. After each kill the save files must
/// hold, all together, a state that the game really had, and one of its last half second.
/// </summary>
public sealed class KillTrial(string folder, int seed, TextWriter output)
{
    /// <summary>What the process that is to be killed is told.</summary>
    internal const string VictimCommand = "await-kill";

    /// <summary>The time between two autosaves, and the frames in which the last one began and ended.</summary>
    private const double MostSecondsLost = 0.5 + 2 * FrameSeconds;

    private const double FrameSeconds = 1.0 / 30;

    private readonly Random _random = new(seed);
    private readonly List<string> _faults = [];
    private double _mostLost;
    private int _cutWrites;

    /// <summary>The latest moment of a kill, in frames from the start of the game.</summary>
    public int MostFrames { get; init; } = 2000;

    /// <summary>Tells how it goes, and returns what went wrong.</summary>
    public List<string> Run(int kills)
    {
        for (var kill = 1; kill <= kills; kill++)
        {
            var before = Witness.FingerprintsOf(ReadSaves(folder));
            var lines = PlayAndKill(kill);
            Judge(kill, before, lines, Witness.FingerprintsOf(ReadSaves(folder)));
            if (kill % 10 == 0 || kill == kills)
                output.WriteLine(string.Create(CultureInfo.InvariantCulture,
                    $"{kill} kills, {_cutWrites} in the middle of a write: at most {_mostLost:0.00} s lost, {_faults.Count} faults"));
        }
        if (ReadSaves(folder).Count == 0)
            _faults.Add("The game never came as far as to save anything.");
        return _faults;
    }

    /// <summary>The other side: plays on, watched, until the end comes.</summary>
    internal static void AwaitKill(Player player, int seed, TextWriter output)
    {
        player.LowestKept = LogLevel.Error;
        player.Host.Logged += entry =>
        {
            if (entry.Level >= LogLevel.Error)
                output.WriteLine((entry.Exception?.ToString() ?? entry.Message).ReplaceLineEndings(" | "));
        };
        _ = new Witness(player, ReadSaves(player.Folder), output);
        // Nobody may be left to kill it.
        new RandomPlayer(player, seed) { FrameSeconds = FrameSeconds, IsLucky = true }.Play(600);
    }

    private static string SavesIn(string folder) => Path.Combine(folder, GameInstaller.DEFAULT_GAMESAVE_FOLDER);

    /// <summary>All whole lines that the game wrote.</summary>
    private List<string> PlayAndKill(int kill)
    {
        string[] arguments = [typeof(KillTrial).Assembly.Location, "--save", folder, "--consents", $"{VictimCommand} {_random.Next(1_000_000)}"];
        using var game = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        var lines = new List<string>();
        // Every fifth kill comes early, into the splash and the loading.
        for (var left = _random.Next(1, kill % 5 == 0 ? MostFrames / 10 : MostFrames); left > 0 && game.StandardOutput.ReadLine() is { } line; left--)
            lines.Add(line);
        // A write is over so soon that chance alone would hardly ever meet one.
        if (kill % 2 == 0)
            Aim();
        else
            Thread.Sleep(_random.Next(20));
        Thread.SpinWait(_random.Next(20_000));
        if (game.HasExited)
            _faults.Add($"Before kill {kill} the game ended by itself.");
        game.Kill();
        lines.AddRange(game.StandardOutput.ReadToEnd().Split('\n')[..^1]);
        game.WaitForExit();
        if (IsWriting())
            _cutWrites++;
        return lines;
    }

    private void Aim()
    {
        var aiming = Stopwatch.StartNew();
        while (aiming.ElapsedMilliseconds < 200 && !IsWriting())
            Thread.SpinWait(100);
    }

    private bool IsWriting() => Directory.EnumerateFiles(SavesIn(folder), "*" + AtomicFile.NewPostfix).Any();

    private void Judge(int kill, Dictionary<string, string> state, List<string> lines, Dictionary<string, string> saved)
    {
        var wasSaved = IsSaved();
        var wasEverSaved = wasSaved;
        DateTime? unsavedSince = null;
        var (end, away) = (DateTime.MinValue, TimeSpan.Zero);
        foreach (var line in lines)
        {
            if (!line.StartsWith(Witness.Mark))
            {
                if (!line.Contains(CrashReportConfigManager.AdCrashMessage, StringComparison.Ordinal))
                    _faults.Add($"Before kill {kill}: {line}");
                continue;
            }
            var (time, changes) = Witness.Read(line);
            // While the player is away no frame runs, and nothing happens that could be lost.
            if (end != DateTime.MinValue && (time - end).TotalSeconds > 2 * FrameSeconds)
                away += time - end;
            end = time;
            foreach (var (id, fingerprint) in changes)
            {
                if (fingerprint == Witness.Gone)
                    state.Remove(id);
                else
                    state[id] = fingerprint;
            }
            wasSaved = IsSaved();
            wasEverSaved |= wasSaved;
            unsavedSince = wasSaved ? null : unsavedSince ?? end - away;
        }
        if (end != DateTime.MinValue)
            PlayedClock.Keep(folder, end.AddSeconds(_random.Next(1, 120)));

        var lost = (end - away - unsavedSince)?.TotalSeconds ?? 0;
        if (!wasEverSaved)
            _faults.Add($"After kill {kill} the files hold a state that the game never had. Unlike the last one: {Differences()}");
        else if (lost > MostSecondsLost)
            _faults.Add(string.Create(CultureInfo.InvariantCulture, $"Kill {kill} cost {lost:0.00} s: {Differences()}"));
        else
            _mostLost = Math.Max(_mostLost, lost);

        bool IsSaved() => state.Count == saved.Count && !state.Except(saved).Any();

        string Differences() => string.Join(", ", state.Except(saved).Concat(saved.Except(state)).Select(static record => record.Key).Distinct().Take(8));
    }

    /// <summary>What the next start would find. A copy is read: to clear up after a kill is the game's task.</summary>
    private static Dictionary<string, BaseSavedData> ReadSaves(string folder)
    {
        using var host = new GameHost();
        foreach (var file in Directory.CreateDirectory(SavesIn(folder)).GetFiles())
            file.CopyTo(Path.Combine(host.DataFolder, file.Name));
        return host.Run(() => new SaveFileManager(host.DataFolder).GetFilePathsWithPostFix(".bin")
            .SelectMany(static path => SaveDataManipulator.DeserializeObject(File.ReadAllBytes(path), DataFormat.Binary).data!)
            .Where(static record => record.Value is BaseSavedData)
            .ToDictionary(static record => record.Key, static record => (BaseSavedData)record.Value!));
    }
}
