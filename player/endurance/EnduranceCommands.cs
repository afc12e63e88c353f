namespace Headless;

/// <summary>What can be typed to put the game to a hard test.</summary>
internal sealed class EnduranceCommands(Player player, TextWriter output)
{
    public const string Help =
        """
        endure TIME [SEED]        random play; fails on an error, a dead end, a lost coin or memory that grows
        rush TIME [SEED]          the same with gifts, through all episodes
        kills COUNT [SEED]        random play in other processes, each killed; fails when more than the last half second is lost
        damage FILES...           closes the game, spoils files and starts it again: damage _gamesave/*.bin backend.db
        """;

    public void Endure(string rest, bool isLucky)
    {
        var (time, seed) = WithSeed(rest);
        Judge(EnduranceRun.Run(player, new RandomPlayer(player, seed) { IsLucky = isLucky }, Commands.SecondsIn(time), output, weighsMemory: true));
    }

    public void Kills(string rest)
    {
        var (count, seed) = WithSeed(rest);
        List<string> faults = [];
        player.Restart(meanwhile: () => faults = new KillTrial(player.Folder, seed, output).Run((int)Commands.NumberIn(count)));
        Judge(faults);
    }

    public void BeVictim(string seed) => KillTrial.AwaitKill(player, (int)Commands.NumberIn(seed), output);

    public void Damage(string patterns) => player.Damage(patterns.Split(' ', StringSplitOptions.RemoveEmptyEntries));

    private static (string What, int Seed) WithSeed(string rest) => rest.Split(' ', StringSplitOptions.RemoveEmptyEntries) switch
    {
        [var what] => (what, 1),
        [var what, var seed] => (what, (int)Commands.NumberIn(seed)),
        _ => throw new PlayerException(Help),
    };

    private void Judge(List<string> faults)
    {
        if (faults.Count > 0)
            throw new PlayerException(string.Join('\n', faults));
        output.WriteLine("Nothing went wrong.");
    }
}
