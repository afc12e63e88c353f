namespace Vessick.DependencyInjection;

/// <summary>Puts into the game scene what opens the battles; where they are fought is a scene of its own.</summary>
public static class BattleObjects
{
    public static void AddTo(SceneObject systems)
    {
        var triggers = new SceneObject("Battle triggers", systems).Add<BattleTriggerCreator>();
        triggers.battleTriggerDatabaseAsset = Engine.Assets.System.Find("data:battle/BattleTriggerDatabase") as BattleTriggerDatabaseAsset;
    }
}
