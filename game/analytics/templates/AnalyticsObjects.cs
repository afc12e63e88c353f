namespace Vessick.DependencyInjection;

/// <summary>Puts what watches the game for its reports into the game scene.</summary>
public static class AnalyticsObjects
{
    public static void AddTo(GameScene scene)
    {
    }
}
