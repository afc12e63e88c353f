namespace Vessick.DependencyInjection;

/// <summary>Puts the panels of fighters, weapons and crates into the game scene.</summary>
public static class CollectionObjects
{
    public static void AddTo(GameScene scene)
    {
    }
}
