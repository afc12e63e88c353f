using System.Globalization;
using Engine.Desktop;
using Services;
using Vessick.DependencyInjection;

var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
return DesktopProgram.Run(ValkorimGame.Title, Path.GetFullPath(Option("--save") ?? Path.Combine(home, "Valkorim")), "ui/logo", Color.Parse("#35287A"), host =>
{
    Platform.Current = new DesktopPlatform(typeof(Program).Assembly, DesktopPlatform.LinkIn(args));
    LocalBackend.SharedFile = Option("--backend");
    host.Part<LocalCrashReports>().WatchProcess();
    if (args.Contains("--sample"))
        SampleScene.Start(host);
    else if (args.Contains("--story"))
        StorySequence.ScreeningRoom.Start(host);
    else
        ValkorimGame.Start(host);
    Texts.Library.Choose(CultureInfo.CurrentUICulture);
    if (args.Contains("--developer"))
        DeveloperPanel.AddTo(host);
}, icon: "ui/footer-world", warmUp: ValkorimGame.WarmUp);

string? Option(string name) => args.SkipWhile(argument => argument != name).ElementAtOrDefault(1);
