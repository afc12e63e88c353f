using System.Diagnostics;
using System.Globalization;
using Headless;
using Vessick.Presentation;

namespace Benchmarks;

/// <summary>Starts the real program again and again, and tells how long it takes until the tower is drawn and takes clicks.</summary>
internal static class LaunchMeasurement
{
    private const int Starts = 5;

    /// <summary>What the game writes down two frames after its loading picture has made way.</summary>
    private const string LoadedLine = " phases in ";

    /// <summary>Takes a published program; without one it is the one that was built along with this.</summary>
    public static void Run(string? program)
    {
        var built = new DirectoryInfo(AppContext.BaseDirectory);
        program ??= Path.Combine(built.Parent!.Parent!.FullName, "Valkorim", built.Name, "Valkorim");
        var folders = Directory.CreateTempSubdirectory("launch").FullName;
        Report("first start", Enumerable.Range(0, Starts).Select(start => Launch(program, WithConsents(Path.Combine(folders, $"new{start}")))));
        var saved = Path.Combine(folders, "saved");
        BusyTower.Prepare(saved);
        // Whoever has a save has started the program before.
        Launch(program, saved);
        Report("start with a save", Enumerable.Range(0, Starts).Select(_ => Launch(program, saved)));
        Directory.Delete(folders, recursive: true);
    }

    /// <summary>Nobody is here to answer the first two questions, and the time until they are asked is only a part of this.</summary>
    private static string WithConsents(string folder)
    {
        Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(folder, "preferences.json"),
            $$$"""{"integers": {"{{{PrivacyPolicyPanel.PrivacyTosKey}}}": 1, "{{{Services.AnalyticsConsent.Key}}}": 0}}""");
        return folder;
    }

    private static Times Launch(string program, string folder)
    {
        var log = Path.Combine(folder, "log.txt");
        File.WriteAllText(log, "");
        var clock = Stopwatch.StartNew();
        using var game = Process.Start(new ProcessStartInfo(program, ["--save", folder]) { RedirectStandardError = true })!;
        var errors = game.StandardError.ReadToEndAsync();
        while (!HasLoaded(log))
        {
            if (clock.Elapsed.TotalMinutes > 2)
                game.Kill();
            if (game.WaitForExit(milliseconds: 10))
                throw new InvalidOperationException($"The game did not reach its tower; see {log}.\n{errors.Result}");
        }
        var times = new Times(clock.Elapsed.TotalSeconds - new LoadingSequenceManager().splashTime, game.TotalProcessorTime.TotalSeconds);
        Thread.Sleep(1000);
        Close(game);
        return times;
    }

    private static bool HasLoaded(string log)
    {
        using var reader = new StreamReader(new FileStream(log, FileMode.OpenOrCreate, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return reader.ReadToEnd().Contains(LoadedLine, StringComparison.Ordinal);
    }

    private static void Close(Process game)
    {
        if (!game.CloseMainWindow())
            Process.Start("kill", [game.Id.ToString(CultureInfo.InvariantCulture)]).Dispose();
        game.WaitForExit();
    }

    private static void Report(string what, IEnumerable<Times> starts)
    {
        var times = starts.OrderBy(static start => start.BeyondSplash).ToList();
        var middle = times[times.Count / 2];
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{what}: {middle.BeyondSplash:0.00} s beyond the splash ({times[0].BeyondSplash:0.00} to {times[^1].BeyondSplash:0.00}), {middle.Processor:0.0} s of the processor in all threads"));
    }

    private readonly record struct Times(double BeyondSplash, double Processor);
}
