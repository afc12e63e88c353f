/*
 * Turns a typed word into one of the endurance trials and its result into success or failure.
 * TryRun picks the trial and reads its arguments; most trials return a list of faults, which Judge
 * either throws as one PlayerException or answers with a line of praise. Endure and Kills take a
 * seed besides, which WithSeed splits off. Nothing is kept between commands except what they do to
 * the player handed in.
 */
namespace Headless;

/// <summary>What can be typed to put the game to a hard test.</summary>
internal sealed class EnduranceCommands : ICommandSet
{
    /// <summary>
    /// WithSeed throws this same text when the arguments of endure, rush or kills don't fit.
    /// </summary>
    public string Help =>
        """
        endure TIME [SEED]        random play; fails on an error, a dead end, a lost coin or memory that grows
        rush TIME [SEED]          the same with gifts, through all episodes
        account [SEED]            random play through a conflict with another machine's tower, the account's deletion and a new start
        kills COUNT [SEED]        random play in other processes, each killed; fails when more than the last half second is lost
        clicks [TOUR...]          double-clicks every button of every screen; fails when the second click pays, claims, opens or closes anything
        matrix [ROWS [COLUMNS]]   opens everything, lets everything happen meanwhile; fails when something is lost, left open or not told of
        files [PATTERN]           deletes, empties and halves every file in turn; fails when one costs the episode, a card or a Prism
        rows [EVERY]              loses each sector of the server's file, fills its columns with nonsense and gives it endless tables; fails in the same way
        shared [PATTERN]          removes the saves under the running game, and has another program hold every file in turn, also over a kill
        links                     puts links into the folder; fails when the game writes through one or follows them in circles
        dates                     starts under wrong dates; fails when one pays what it should not, robs an honest night or costs a live event
        damage FILES...           closes the game, spoils files and starts it again: damage _gamesave/*.bin backend.db
        leftovers                 the ways by which the game holds destroyed objects, and how many
        """;

    /// <summary>
    /// False means only that the word is unknown here. A trial that finds faults doesn't return at
    /// all: the exception from Judge passes through.
    /// </summary>
    public bool TryRun(Player player, string command, string rest, TextWriter output)
    {
        switch (command)
        {
            // Luck also sets a deadline: EnduranceRun gives up on a lucky player whose stage lasts
            // more than three hours.
            case "endure" or "rush": Endure(player, rest, isLucky: command == "rush", output); return true;
            case "account": Judge(new AccountTrial(player, rest.Length > 0 ? (int)Commands.NumberIn(rest) : 1, output).Run(), output); return true;
            case "kills": Kills(player, rest, output); return true;
            // This trial gets no player, as it draws its own from the tours, two for each button.
            case "clicks": Judge(new DoubleClickTrial(output).Run(rest.Length > 0 ? rest.Split(' ', StringSplitOptions.RemoveEmptyEntries) : [.. Tour.All.Select(static tour => tour.Name)]), output); return true;
            case "matrix": Judge(new MatrixTrial(output).Run(rest.Split(' ', StringSplitOptions.RemoveEmptyEntries)), output); return true;
            case "files": Judge(new FileTrial(player, output).Run(rest.Length > 0 ? rest : "*"), output); return true;
            // The number thins out the harms of each file: with 3, those at index 0, 3, 6 and so
            // on are tried.
            case "rows": Judge(new FileTrial(player, output).RunServer(rest.Length > 0 ? (int)Commands.NumberIn(rest) : 1), output); return true;
            case "shared": Judge(new FileTrial(player, output).RunShared(rest.Length > 0 ? rest : "*.*"), output); return true;
            case "links": Judge(new FileTrial(player, output).RunLinked(), output); return true;
            case "dates": Judge(new DateTrial(player, output).Run(), output); return true;
            case "damage": player.Damage(Commands.Needed(rest).Split(' ', StringSplitOptions.RemoveEmptyEntries)); return true;
            case "leftovers": Leftovers.Of(player.Host).ForEach(way => output.WriteLine($"{way.Count}{way.Way}")); return true;
            case KillTrial.VictimCommand: KillTrial.AwaitKill(player, (int)Commands.NumberIn(rest), output); return true;
            default: return false;
        }
    }

    private void Endure(Player player, string rest, bool isLucky, TextWriter output)
    {
        var (time, seed) = WithSeed(rest);
        var faults = EnduranceRun.Run(player, new RandomPlayer(player, seed) { IsLucky = isLucky }, Commands.SecondsIn(time), output, weighsMemory: true);
        // Counted only after the run, whose restarts have ended some games by then: two hours of
        // play bring three. It must come before Judge to be reported with the rest.
        if (Leftovers.CountEndedGames(player) is > 0 and var held)
            faults.Add($"{held} games that have ended are still in memory.");
        Judge(faults, output);
    }

    private void Kills(Player player, string rest, TextWriter output)
    {
        var (count, seed) = WithSeed(rest);
        List<string> faults = [];
        // The trial runs inside the restart, between the end of one game and the start of the
        // next, and hands its faults out through the captured variable. Judging waits until this
        // player is back.
        player.Restart(meanwhile: () => faults = new KillTrial(player.Folder, seed, output).Run((int)Commands.NumberIn(count)));
        Judge(faults, output);
    }

    /// <summary>
    /// The first word stays text, since endure reads it as a time and kills as a count. "20 7"
    /// gives "20" and seed 7, "20" alone gets seed 1; no word or three are refused.
    /// </summary>
    private (string What, int Seed) WithSeed(string rest) => rest.Split(' ', StringSplitOptions.RemoveEmptyEntries) switch
    {
        [var what] => (what, 1),
        [var what, var seed] => (what, (int)Commands.NumberIn(seed)),
        _ => throw new PlayerException(Help),
    };

    private static void Judge(List<string> faults, TextWriter output)
    {
        // All faults go into one message, a line break between them, so the first doesn't hide the
        // others.
        if (faults.Count > 0)
            throw new PlayerException(string.Join('\n', faults));
        output.WriteLine("Nothing went wrong.");
    }
}
