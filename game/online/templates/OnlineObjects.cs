namespace Vessick.DependencyInjection;

/// <summary>Puts the panels about the player's account and its copy in the cloud into the game scene.</summary>
public static class OnlineObjects
{
    public static void AddTo(GameScene scene)
    {
        AccountObjects.AddTo(scene);
        CloudSavePanels.AddTo(scene);
    }
}
