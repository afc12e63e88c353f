namespace Vessick.DependencyInjection;

/// <summary>Puts the cutscene player into the game scene.</summary>
public static class StoryObjects
{
    public static void AddTo(GameScene scene)
    {
    }
}
