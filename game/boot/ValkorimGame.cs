namespace Vessick.DependencyInjection;

/// <summary>The game as every program starts it: in a window, without one, in a test.</summary>
public static class ValkorimGame
{
    public const string Title = "Valkorim";

    public static void Start(GameHost host)
    {
        host.Scenes.Register(GameScene.Name, GameScene.Build);
        host.Scenes.Load(GameScene.Name);
    }
}
