using System.Globalization;
using System.Numerics;

namespace Headless;

/// <summary>What can be typed to the player, one command a line.</summary>
internal sealed class Commands(Player player, TextWriter output)
{
    private static readonly char[] Spaces = [' ', '\t'];

    private static readonly ICommandSet[] Sets =
    [
        new TourCommands(),
        new EventCommands(),
        new ServerCommands(),
        new StoreCommands(),
        new BattleCommands(),
        new AnalyticsCommands(),
        new NoticeCommands(),
        new AdCommands(),
        new StoryCommands(),
        new EnduranceCommands(),
    ];

    private int _logRead;

    public static string Help =>
        """
        look                      what can be read and pressed now
        picture FILE              a PNG of the screen
        blemishes                 texts that do not fit, are too small or untranslated; pictures that are blown up
        listen                    the sounds and the music since the last time, with their seconds
        record FILE               a WAV of all that is heard from now on; "listen" then tells its peak too
        log [all]                 the game's console since the last time, or from the start

        tap TARGET | X,Y          TARGET is a button's id, a name or a text; "Buy#2" is the second from the top
        hold TARGET | X,Y  TIME   points are the picture's pixels, from the upper left corner
        double TARGET | X,Y  TIME        a double click, at once and with so much time between: tap and hold wait until what is there listens
        drag X,Y  X,Y  [TIME]
        scroll TARGET | X,Y  NOTCHES     up is positive
        type TEXT
        back                      Escape

        step [FRAMES]
        wait TIME                 plays on: 90, 5m, 8h, 2d
        until TEXT [TIME]         plays on until the text can be seen, at most 30 seconds unless told otherwise
        skip TIME                 time in which the machine sleeps
        minimize TIME             time with the window minimized
        size WIDTHxHEIGHT
        language de               of all texts from now on
        open PANEL                shows a panel by the name of its class
        do STEP                   one step of a flow: do {"$type": "ExplainerFlowItemData", "explainerId": "ftue_income"}
        have AMOUNT CURRENCY      sets how much the player owns: have 500 mg_currency_soft
        give REWARD               grants a reward as a goal would: give mg_gacha_lantern
        restart [TIME]            closes the game and starts it again after some time
        kill [TIME]               the same without a chance to save


        """ + string.Join("\n\n", Sets.Select(static set => set.Help));

    public void Run(string line)
    {
        var words = line.Split(Spaces, 2, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (words.Length == 0 || words[0][0] == '#')
            return;
        Run(words[0].ToLowerInvariant(), words.Length > 1 ? words[1].Trim('"') : "");
        TellErrors();
    }

    private void Run(string command, string rest)
    {
        switch (command)
        {
            case "look": output.WriteLine(player.Look()); break;
            case "picture": player.SavePicture(Needed(rest)); break;
            case "blemishes": output.WriteLine(string.Join('\n', player.FindBlemishes().DefaultIfEmpty("(none)"))); break;
            case "listen": TellSounds(); break;
            case "record": player.Record(Needed(rest)); break;
            case "log": TellLog(fromStart: rest == "all"); break;

            case "tap":
                if (PointIn(rest) is { } point)
                    player.Tap(point);
                else
                    player.Tap(Needed(rest));
                break;
            case "hold":
                var (held, duration) = LastWord(rest);
                if (PointIn(held) is { } holdPoint)
                    player.Hold(holdPoint, SecondsIn(duration));
                else
                    player.Hold(held, SecondsIn(duration));
                break;
            case "double":
                var (clicked, apart) = LastWord(rest);
                player.Click(PointIn(clicked) ?? player.Reach(clicked), 2, SecondsIn(apart));
                break;
            case "drag":
                var way = rest.Split(Spaces, StringSplitOptions.RemoveEmptyEntries);
                if (way.Length < 2 || PointIn(way[0]) is not { } from || PointIn(way[1]) is not { } to)
                    throw new PlayerException("drag needs two points: drag 270,700 270,300");
                player.Drag(from, to, way.Length > 2 ? SecondsIn(way[2]) : 0.3);
                break;
            case "scroll":
                var (scrolled, notches) = LastWord(rest);
                if (PointIn(scrolled) is { } scrollPoint)
                    player.Scroll(scrollPoint, (float)NumberIn(notches));
                else
                    player.Scroll(scrolled, (float)NumberIn(notches));
                break;
            case "type": player.Type(rest); break;
            case "back": player.Back(); break;

            case "step": player.Step(rest.Length == 0 ? 1 : (int)NumberIn(rest)); break;
            case "wait": player.Wait(SecondsIn(rest)); break;
            case "until":
                var (text, limit) = LastWord(rest);
                if (text.Length > 0 && TryReadSeconds(limit, out var most))
                    player.WaitFor(text.Trim('"'), most);
                else
                    player.WaitFor(Needed(rest));
                break;
            case "skip": player.Skip(TimeSpan.FromSeconds(SecondsIn(rest))); break;
            case "minimize": player.Minimize(TimeSpan.FromSeconds(SecondsIn(rest))); break;
            case "size":
                var size = rest.Split('x');
                player.Resize((int)NumberIn(size[0]), (int)NumberIn(size[^1]));
                break;
            case "language": player.Host.Run(() => Texts.Library.Language = Needed(rest)); break;
            case "open": player.Open(Needed(rest)); break;
            case "do": player.Do(Needed(rest)); break;
            case "have":
                var (amount, currency) = LastWord(rest);
                player.Have(NumberIn(amount), currency);
                break;
            case "give": player.Give(Needed(rest)); break;
            case "restart": player.Restart(TimeSpan.FromSeconds(rest.Length == 0 ? 0 : SecondsIn(rest))); break;
            case "kill": player.Restart(TimeSpan.FromSeconds(rest.Length == 0 ? 0 : SecondsIn(rest)), killed: true); break;
            case "help": output.WriteLine(Help); break;
            default:
                if (!Array.Exists(Sets, set => set.TryRun(player, command, rest, output)))
                    throw new PlayerException($"\"{command}\" is no command. Known are:\n{Help}");
                break;
        }
    }

    /// <summary>Errors are told at once, so that nobody misses them.</summary>
    private void TellErrors()
    {
        var log = player.Log;
        for (; _errorsRead < log.Count; _errorsRead++)
            if (log[_errorsRead].Level >= LogLevel.Error)
                output.WriteLine($"! {Text(log[_errorsRead])}");
    }

    private int _errorsRead;

    private void TellSounds()
    {
        foreach (var heard in player.Ears.Take())
            output.WriteLine(heard);
        if (player.Recording is { } recording)
            output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"peak so far {recording.Peak:0.00}"));
    }

    private void TellLog(bool fromStart)
    {
        var log = player.Log;
        for (_logRead = fromStart ? 0 : _logRead; _logRead < log.Count; _logRead++)
            output.WriteLine(Text(log[_logRead]));
    }

    private static string Text(LogEntry entry) => $"{entry.Level}: {entry.Exception?.ToString() ?? entry.Message}";

    internal static string Needed(string rest) => rest.Length > 0 ? rest : throw new PlayerException("Something is missing after the command; \"help\" lists them.");

    private static (string Before, string Last) LastWord(string rest)
    {
        var space = rest.LastIndexOfAny(Spaces);
        return space < 0 ? ("", Needed(rest)) : (rest[..space].Trim().Trim('"'), rest[(space + 1)..]);
    }

    private static Vector2? PointIn(string text)
    {
        var parts = text.Split(',');
        return parts.Length == 2 && TryRead(parts[0], out var x) && TryRead(parts[1], out var y) ? new Vector2((float)x, (float)y) : null;
    }

    internal static double NumberIn(string text) =>
        TryRead(text, out var number) ? number : throw new PlayerException($"\"{text}\" is no number.");

    internal static double SecondsIn(string text) =>
        TryReadSeconds(text, out var seconds) ? seconds : throw new PlayerException($"\"{text}\" is no time: write 90, 5m, 8h or 2d.");

    private static bool TryReadSeconds(string text, out double seconds)
    {
        var unit = text.Length == 0 ? 0 : text[^1] switch { 's' => 1, 'm' => 60, 'h' => 3600, 'd' => 86400, _ => 0 };
        var isNumber = TryRead(unit == 0 ? text : text[..^1], out var number);
        seconds = number * (unit == 0 ? 1 : unit);
        return isNumber && number >= 0;
    }

    private static bool TryRead(string text, out double number) => double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}
