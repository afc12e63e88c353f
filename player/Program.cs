/*
 * Runs the game without a window from the command line: options choose how it starts, and the
 * remaining words are commands for the player. TryStart reads the options into the variables below
 * and only then builds the player, handing it StartInLanguage as the way to start the game. The
 * commands then run one by one through a single Commands object. The exit code is 0 when all went
 * well or help was asked for, and 1 when the start or a command failed with a PlayerException.
 */
using Headless;
using Plovent.Tools;
using Vessick.DependencyInjection;

const string usage =
    """
    Plays Valkorim without a window.

      dotnet run --project player -- [options] "command" "command" ...

    Without commands it reads them from its input, one a line, and plays on after one that cannot be done.

      --save FOLDER      plays on with the player of this folder; without it a new player begins
      --backend FILE     the server's file, in place of the one in that folder; two folders that share it are two machines
      --size 540x960     the screen
      --language de      the language of the texts; English when it is not given
      --seed 7           another luck: crates, rivals, sparks. The same seed and commands play the same game
      --consents         the first questions, about terms and analytics, are answered already
      --analytics        the answer to analytics is yes; --consents and --taught alone say no
      --taught           the same, and the tutorial of the first episode is over; cutscenes count as seen
      --cutscenes        after --taught: they do play
      --sample           the engine's sample scene instead of the game
      --story            the screening room: all cutscenes, to be played one by one
      --controls         all styled controls on one screen
      --workbench        the workbench instead of the game, on a screen of 1600x900
      --editor           its sequence editor
      --memory           the workbench saves nothing
      --content FOLDER   both read the records of another folder than tools/content


    """;

string? folder = null;
string? backend = null;
(int Width, int Height)? size = null;
var workbench = new WorkbenchOptions();
Action<GameHost> start = ValkorimGame.Start;
string? language = null;
var seed = Player.DefaultSeed;
var allowsAnalytics = false;
var seesStory = true;
var commands = new List<string>();
// Looked for among all arguments before anything starts, so help wins wherever it stands.
if (args.Contains("--help") || args.Contains("-h"))
{
    Console.WriteLine(usage + Commands.Help);
    return 0;
}

using var player = TryStart();
if (player is null)
    return 1;
var run = new Commands(player, Console.Out);
var wentWell = true;
foreach (var line in commands.Count > 0 ? commands : Lines(Console.In))
{
    try
    {
        run.Run(line);
    }
    catch (PlayerException impossible)
    {
        Console.WriteLine($"{impossible.Message}\n(seed {seed})");
        wentWell = false;
        // Commands from the arguments end at the first failure; lines from the input go on after
        // one, but the exit code stays 1.
        if (commands.Count > 0)
            break;
    }
}
return wentWell ? 0 : 1;

Player? TryStart()
{
    try
    {
        ReadOptions();
        return new Player(folder, StartInLanguage, size?.Width ?? 540, size?.Height ?? 960, seed) { SeesStory = seesStory };
    }
    catch (PlayerException impossible)
    {
        Console.WriteLine(impossible.Message);
        return null;
    }
}

void ReadOptions()
{
    for (var i = 0; i < args.Length; i++)
    {
        var word = args[i];
        switch (word)
        {
            case "--save": folder = Value(); break;
            case "--backend": backend = Value(); break;
            case "--size":
                // The first and last parts count, so 540x960 gives 540 and 960, and a lone 540
                // gives a square.
                var sides = Value().Split('x');
                size = ((int)Commands.NumberIn(sides[0]), (int)Commands.NumberIn(sides[^1]));
                break;
            case "--language": language = Value(); break;
            case "--seed": seed = (int)Commands.NumberIn(Value()); break;
            case "--consents": start = Player.StartWithConsents; break;
            case "--taught": (start, seesStory) = (Player.StartTaught, false); break;
            case "--cutscenes": seesStory = true; break;
            case "--story": start = StorySequence.ScreeningRoom.Start; break;
            case "--analytics": allowsAnalytics = true; break;
            case "--sample": start = SampleScene.Start; break;
            case "--controls": start = Marrowby.UI.ControlsScene.Start; break;
            case "--workbench" or "--editor":
                workbench = workbench with { IsEditor = word == "--editor" };
                // The lambda captures the variable, not its present value, so --memory and
                // --content also count when they come after this option.
                start = host => Workbench.Start(host, workbench);
                // Only fills in a size not given so far, and a later --size still replaces it.
                size ??= ((int)Workbench.DesignSize.X, (int)Workbench.DesignSize.Y);
                break;
            case "--memory": workbench = workbench with { IsInMemory = true }; break;
            case "--content": workbench = workbench with { ContentFolder = Value() }; break;
            case var unknown when Arguments.IsOption(unknown): throw new PlayerException($"There is no option {unknown}; --help lists them.");
            default: commands.Add(word); break;
        }

        // Moves i past the value, so the loop does not take it for an option or a command. For
        // "--seed 7" at index 0, i becomes 1 and the loop goes on at 2.
        string Value() => Arguments.HasValue(args, i) ? args[++i] : throw new PlayerException($"{word} needs something after it; --help says what.");
    }
}

// Language, analytics answer and backend file are set before start, so that they are in place when
// the game begins. An analytics answer already stored is left as it is.
void StartInLanguage(GameHost host)
{
    if (language is not null)
        host.Run(() => Texts.Library.Language = language);
    if (allowsAnalytics && !Preferences.Has(Services.AnalyticsConsent.Key))
        Player.AllowAnalytics();
    Services.LocalBackend.SharedFile = backend;
    start(host);
}

// Yields each line as soon as it is read, so its command runs before the next line is awaited.
static IEnumerable<string> Lines(TextReader input)
{
    while (input.ReadLine() is { } line)
        yield return line;
}
