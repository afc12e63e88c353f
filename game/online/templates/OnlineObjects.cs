namespace Vessick.DependencyInjection;

/// <summary>Puts the settings and the panels about the player's account into the game scene.</summary>
public static class OnlineObjects
{
    public static void AddTo(GameScene scene)
    {
        CloudSavePanels.AddTo(scene);
    }
}
