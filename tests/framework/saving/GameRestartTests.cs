using Plovent.Framework;
using Services;
using Tests.Boot;

namespace Tests.Framework;

/// <summary>The whole game, killed and started again over the same files.</summary>
public sealed class GameRestartTests : IDisposable
{
    private const string Room = "mg_stage001_gen01";

    private readonly string _folder = Directory.CreateTempSubdirectory("valkorim-player-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_unit_bought_a_second_before_the_game_was_killed_is_there()
    {
        var killed = Start();
        Assert.Equal(0, UnitsIn(killed));
        killed.Host.Run(() => RoomOf(killed).Buy());
        for (var i = 0; i < 60; i++)
            killed.Step();
        killed.Host.Part<LocalBackend>().LetGo();

        using var game = Start();
        Assert.Equal(1, UnitsIn(game));
        Assert.Empty(game.Problems);

        var files = Directory.GetFiles(Path.Combine(_folder, "_gamesave")).Select(Path.GetFileName).ToList();
        Assert.Superset(new HashSet<string?> { "Currency.bin", "Currency.json", "Generator.bin", "Generator.json", "User.bin", "User.json", "_last_saved.txt" }, files.ToHashSet());
        Assert.DoesNotContain(files, file => Path.GetExtension(file) is ".new" or ".old");
    }

    private RunningGame Start()
    {
        var game = new RunningGame(RunningGame.AnswerConsents, _folder);
        game.StepThroughLoad();
        return game;
    }

    private static IGeneratorEntity RoomOf(RunningGame game) => game.Container.Resolve<IGeneratorEntity>(Room);

    private static int UnitsIn(RunningGame game) => game.Host.Run(() => RoomOf(game).generatorEntitySavedData.generatorUnit);
}
