namespace Vessick.DependencyInjection;

/// <summary>Puts the store and the offers into the game scene.</summary>
public static class StoreObjects
{
    public static void AddTo(GameScene scene)
    {
    }
}
