namespace Vessick.DependencyInjection;

/// <summary>Puts the panels that lead to a fight into the game scene.</summary>
public static class BattleSceneObjects
{
    public static void AddTo(GameScene scene)
    {
    }
}
