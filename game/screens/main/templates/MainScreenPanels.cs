namespace Vessick.DependencyInjection;

/// <summary>Builds the panels of the main screen.</summary>
internal static class MainScreenPanels
{
    public static void AddTo(GameScene scene)
    {
    }
}
