namespace Vessick.DependencyInjection;

/// <summary>Puts the loading panels and what starts the game into the game scene.</summary>
public static class BootObjects
{
    public static void AddTo(GameScene scene)
    {
    }
}
