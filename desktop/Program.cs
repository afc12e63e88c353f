using System.Globalization;
using Engine.Desktop;
using Services;
using Vessick.DependencyInjection;

const string usage =
    """
    --save FOLDER      play as the player of this folder
    --backend FILE     the server's file, in place of the one in that folder
    --developer        F1 goes offline, has the server fail, jumps its clock
    --story            all cutscenes, one by one
    --sample           all that the engine draws, without the game
    """;

var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
var folder = Path.Combine(home, ValkorimGame.Title);
string? backend = null;
Action<GameHost> start = ValkorimGame.Start;
var isDeveloper = false;
for (var i = 0; i < args.Length; i++)
{
    switch (args[i])
    {
        case "--save" when Arguments.HasValue(args, i): folder = args[++i]; break;
        case "--backend" when Arguments.HasValue(args, i): backend = args[++i]; break;
        case "--developer": isDeveloper = true; break;
        case "--story": start = StorySequence.ScreeningRoom.Start; break;
        case "--sample": start = SampleScene.Start; break;
        // Whoever mistypes the folder must not play on in the real tower. Whatever else the system passes is none of these.
        case var option when Arguments.IsOption(option):
            SystemDialog.Tell(ValkorimGame.Title, usage);
            return 1;
    }
}

return DesktopProgram.Run(ValkorimGame.Title, Path.GetFullPath(folder), "ui/logo", Color.Parse("#35287A"), host =>
{
    Platform.Current = new DesktopPlatform(typeof(Program).Assembly, DesktopPlatform.LinkIn(args));
    LocalBackend.SharedFile = backend;
    host.Part<LocalCrashReports>().WatchProcess();
    start(host);
    Texts.Library.Choose(CultureInfo.CurrentUICulture);
    if (isDeveloper)
        DeveloperPanel.AddTo(host);
}, icon: "ui/footer-world", warmUp: ValkorimGame.WarmUp);
