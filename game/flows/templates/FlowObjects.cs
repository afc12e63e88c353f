namespace Vessick.DependencyInjection;

/// <summary>Puts the tutorial's pointers and the panels that flows open into the game scene.</summary>
public static class FlowObjects
{
    public static void AddTo(GameScene scene) => BattleStandInPanel.AddTo(scene.Dialogs);
}
