namespace Vessick.DependencyInjection;

/// <summary>Puts the panels around ads into the game scene.</summary>
public static class AdObjects
{
    public static void AddTo(GameScene scene)
    {
    }
}
