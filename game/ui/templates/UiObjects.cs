using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Puts the touch input, the sounds and the small panels that everybody uses into the game scene.</summary>
public static class UiObjects
{
    public static void AddTo(GameScene scene)
    {
        AudioObjects.AddTo(new SceneObject("Audio", scene.Systems));
        new SceneObject("Purchase sounds", scene.Systems).Add<UnitPurchaseAudio>();
        new SceneObject("File troubles", scene.Systems).Add<FileTroubleMessages>();
        SharedPanels.AddQuit(scene.Dialogs);
        AddWorldCamera(scene);
        new SceneObject("Theme colours", scene.Systems).Add<ThemeRecolourController>();
        // Dialogs keep the colours of home.
        foreach (var themed in new[] { scene.World, scene.StandardCanvas.Object })
            themed.Add<ThemePictures>();
        new SceneObject("Safe area", scene.Systems).Add<DetectSafeAreaChange>();
        scene.Panels.Get<PanelManager>()!.panelNotFoundPanel = SharedPanels.AddNotFound(scene.Dialogs);
    }

    /// <summary>The tower is dragged up and down; whoever builds it tells what it measures and where the camera begins.</summary>
    private static void AddWorldCamera(GameScene scene)
    {
        var touch = new SceneObject("World touch", scene.Systems);
        touch.Add<SelfRaycaster>();
        touch.Add<InputHandler>();
        var pan = touch.Add<CameraPan>();
        pan.boundsIncludedObjects = [scene.World];
        pan.elasticSize = new Vector2(0, 0.8f);
        pan.defaultCameraPosition = new SceneObject("Camera home", scene.Systems);
        pan.defaultCameraPosition.Add<CameraHome>();

        var manager = new SceneObject("Camera manager", scene.Systems).Add<CameraManager>();
        manager.mainCamera = scene.WorldCamera;
        manager.cameraPan = pan;
        manager.Object.Add<CameraScaler>().camera = scene.WorldCamera;
    }
}
