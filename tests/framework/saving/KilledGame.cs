using System.Diagnostics;
using System.Runtime.CompilerServices;
using Plovent.Framework;
using Plovent.Implementation;
using Vessick.DataManagement;

namespace Tests.Framework;

/// <summary>
/// A game in a process of its own that can be killed at any moment. The process is this test program once more: a variable
/// with the save folder makes it play instead of testing.
/// </summary>
public static class KilledGame
{
    private const string FolderVariable = "VALKORIM_TEST_PLAYS_IN";
    private const double FrameSeconds = 0.016;

    /// <summary>How many frames the game may lose: those since the last autosave.</summary>
    public const int FramesBetweenSaves = (int)(0.5 / FrameSeconds) + 1;

    /// <summary>The records of different files that the game changes in every frame.</summary>
    public static readonly string[] Purses = ["lumen", "ev-AB_content_01_shells", "mi-AB_content_02_flakes"];

    /// <summary>Plays on from the save files, kills the process after a moment, and returns the last frame it reached.</summary>
    public static int PlayAndKill(string folder, TimeSpan moment)
    {
        var program = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true, Environment = { [FolderVariable] = folder } };
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
            program.ArgumentList.Add(typeof(KilledGame).Assembly.Location);
        using var process = Process.Start(program)!;
        var frame = process.StandardOutput.ReadLine();
        Thread.Sleep(moment);
        process.Kill();
        // What the killed process wrote is still in the pipe; its last line may be cut.
        var lines = process.StandardOutput.ReadToEnd().Split('\n');
        process.WaitForExit();
        return int.Parse(lines.Length > 1 ? lines[^2] : frame!);
    }

    public static int FrameOf(TestGame game, string purse) => (int)Load(game, purse).Amount;

    [ModuleInitializer]
    internal static void PlayWhenAsked()
    {
        if (Environment.GetEnvironmentVariable(FolderVariable) is not { } folder)
            return;
        using var output = new StreamWriter(Console.OpenStandardOutput()) { AutoFlush = true };
        // Nobody would clear away a folder of its own after the kill.
        using var game = new TestGame(folder, Path.Combine(folder, $"process-{Environment.ProcessId}"));
        game.Run(() => game.Container.Resolve<SerializationService>().Initialize());
        var purses = game.Host.Run(() => Array.ConvertAll(Purses, id => Load(game, id)));
        var frame = (int)purses.Max(purse => purse.Amount);
        game.Run(() =>
        {
            Change();
            game.Container.Resolve<ISerializer>().SerializeDirty();
        });
        var files = game.Host.Run(() => new SaveFileManager(folder));
        // Ends by itself when nobody reads any more.
        while (true)
        {
            frame++;
            game.Run(Change);
            game.Step(FrameSeconds);
            // A real frame takes longer than the disk needs for a save.
            files.GetFilePathsWithPostFix(".bin");
            output.WriteLine(frame);
        }

        void Change()
        {
            foreach (var purse in purses)
                purse.SetAmount(frame);
        }
    }

    private static Purse Load(TestGame game, string id)
    {
        var purse = new Purse(id);
        purse.Inject(game.Container);
        return purse;
    }
}

public sealed class KilledGameTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("valkorim-saves-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Nothing can replace a folder, as nothing can replace a file that another program holds.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("Default.json")]
    public void A_game_killed_at_any_moment_loses_no_more_than_the_last_half_second(string? held)
    {
        if (held is not null)
            Directory.CreateDirectory(Path.Combine(_folder, held));
        foreach (var milliseconds in new[] { 5, 17, 29, 41, 53 })
        {
            var reached = KilledGame.PlayAndKill(_folder, TimeSpan.FromMilliseconds(milliseconds));
            using var game = new TestGame(_folder);
            game.Run(() => Assert.All(KilledGame.Purses,
                purse => Assert.InRange(KilledGame.FrameOf(game, purse), reached - KilledGame.FramesBetweenSaves, reached + 1)));
        }
    }
}
