using Services;

namespace Vessick.DependencyInjection;

/// <summary>The game as every program starts it: in a window, without one, in a test.</summary>
public static class ValkorimGame
{
    public const string Title = "Valkorim";

    /// <summary>Does ahead what the start would otherwise wait for; needs no host, and any thread will do.</summary>
    public static void WarmUp()
    {
        RecordRegistry.All();
        TemplateBuilders.Names();
        StartingCode.Compile();
    }

    /// <summary>Makes the scenes known to a host and enters the first one.</summary>
    public static void Start(GameHost host) => host.Run(() =>
    {
        if (!ContentCheck.Insist())
            return;
        CrashReportConfigManager.Init();
        var settings = OnlineSettingsData.Current;
        var downloads = Engine.Assets.System.Downloads;
        var folder = settings.DownloadFolder.Length > 0 ? new FolderSource(Path.Combine(AppContext.BaseDirectory, settings.DownloadFolder)) : downloads.Source;
        downloads.Source = host.Part<LocalBackend>().Line.Carry(folder);

        FolderDatabases.Register(Engine.Assets.System);
        host.Scenes.Register(SplashScene.Name, SplashScene.Build);
        host.Scenes.Register(DownloadScene.Name, DownloadScene.Build);
        host.Scenes.Register(GameScene.Name, GameScene.Build);
        host.Scenes.Register(BattleScene.Name, BattleScene.Build);
        GraphicsQualityManager.Init();
        AddressableManager.Init();
        ApplicationNetworkConnectivityManager.Init();
        host.Scenes.Load(SplashScene.Name);
    });
}
