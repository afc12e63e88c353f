namespace Vessick.DependencyInjection;

/// <summary>Puts the tower with its rooms and the bars around it into the game scene.</summary>
public static class MainScreenObjects
{
    public static void AddTo(GameScene scene)
    {
        var content = scene.World.Add<GameContentView>();
        var stage = new SceneObject("Stage", scene.World).Add<GameStageView>();
        stage.worldStageGroup = TowerObjects.AddTo(scene);
        HudObjects.AddTo(scene, content, stage);
        MainScreenPanels.AddTo(scene);
        RoomCollection.AddTo(scene, stage);
    }
}
