namespace Vessick.DependencyInjection;

/// <summary>Puts the panels of goals, rewards and events into the game scene.</summary>
public static class EventScreenObjects
{
    public static void AddTo(GameScene scene)
    {
        DooberObjects.AddTo(scene);
        RewardObjects.AddTo(scene);
        EventObjects.AddTo(scene);
        LeaderboardObjects.AddTo(scene);
        SettingsObjects.AddTo(scene);
    }
}
