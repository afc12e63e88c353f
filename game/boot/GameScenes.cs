namespace Vessick.DependencyInjection;

/// <summary>The game as a program sees it: the same in a window, in a test and in the headless player.</summary>
public static class GameScenes
{
    public const string Splash = "Splash";
    public const string Download = "AddressablesDownload";

    /// <summary>Makes the scenes known to a host and enters the first one.</summary>
    public static void Start(GameHost host) => host.Run(() =>
    {
        FolderDatabases.Register(Engine.Assets.System);
        host.Scenes.Register(Splash, SplashScene.Build);
        host.Scenes.Register(GameScene.Name, GameScene.Build);
        AddressableManager.Init();
        host.Scenes.Load(Splash);
    });
}
