/*
 * Reads the command line into WorkbenchOptions, then either deletes the saved data or opens a
 * window with the game or the sequence editor. The whole line is read before anything happens, so
 * a wrong argument after --reset still deletes nothing. The exit code is 0 for help and a clean
 * reset, and 1 for a wrong argument or a failed reset; otherwise it comes from DesktopProgram.Run.
 */
using Engine.Desktop;

const string usage =
    """
    The workbench: the framework's sample game with its cheats.

      dotnet run --project tools -- [options]

      --editor            the sequence editor instead of the sample game
      --memory            saves nothing
      --reset             deletes what the workbench has saved, and ends
      --content FOLDER    the records of another folder than tools/content
    """;

// DoNotVerify returns the path even if the folder does not exist yet.
var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
var dataFolder = Path.Combine(home, Workbench.Title);
var options = new WorkbenchOptions();
var resets = false;
for (var i = 0; i < args.Length; i++)
{
    switch (args[i])
    {
        case "--editor":
            options = options with { IsEditor = true };
            break;
        case "--memory":
            options = options with { IsInMemory = true };
            break;
        case "--reset":
            resets = true;
            break;
        // Without a value the guard fails and the case falls to default, which prints the usage.
        // With one, ++i steps over it, so the folder's name is not read as an option.
        case "--content" when Arguments.HasValue(args, i):
            options = options with { ContentFolder = args[++i] };
            break;
        default:
            Console.WriteLine(usage);
            return args[i] is "--help" or "-h" ? 0 : 1;
    }
}

// A reset wins over the other options, wherever it stands among them.
if (resets)
    return ResetUser();

// The editor keeps nothing but its log, and that apart: both may be open at once.
var (title, ownFolder) = options.IsEditor ? (Workbench.EditorTitle, Path.Combine(dataFolder, "editor")) : (Workbench.Title, dataFolder);
return DesktopProgram.Run(title, ownFolder, logo: null, Look.Night, host =>
{
    // Attached before Start, so that messages from the start are printed too.
    host.Logged += Print;
    Workbench.Start(host, options);
}, Workbench.DesignSize);

int ResetUser()
{
    // Held until the method returns. As using variables are disposed in reverse order, the host
    // goes first and the lock last.
    using var folderLock = FolderLock.TryTake(dataFolder);
    if (folderLock is null)
    {
        Console.Error.WriteLine("The workbench is running, and would write its save back. Close it first.");
        return 1;
    }

    var hasFailed = false;
    using var host = new GameHost { DataFolder = dataFolder };
    host.Logged += Print;
    // The log is how a failure becomes known here: one entry of level Error or above sets the
    // flag, and |= keeps later entries from clearing it.
    host.Logged += entry => hasFailed |= entry.Level >= LogLevel.Error;
    host.Run(() =>
    {
        PloventLog.RegisterLogger(new FullLogger());
        host.Guard(ZPHolmInstaller.ResetUser);
    });
    Console.WriteLine(hasFailed ? "The workbench's save could not be deleted." : "The workbench's save is deleted.");
    return hasFailed ? 1 : 0;
}

static void Print(LogEntry entry)
{
    // Details are dropped. An exception is printed in full, in place of the entry's message.
    if (!entry.IsDetail)
        Console.WriteLine($"{entry.Level}: {entry.Exception?.ToString() ?? entry.Message}");
}
