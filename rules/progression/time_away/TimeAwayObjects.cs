namespace Vessick.DependencyInjection;

/// <summary>Puts into the game scene who hears that the player is back. The rooms themselves need no scene.</summary>
public static class TimeAwayObjects
{
    public static void AddTo(SceneObject systems)
    {
        systems.Add<ReturnToGameHandler>();
        systems.Add<WelcomeBackHandler>().welcomeBackTimeAwayData =
            (WelcomeBackTimeAwayData?)Engine.Assets.System.Find("data:config/WelcomeBackTimeAway");
    }
}
