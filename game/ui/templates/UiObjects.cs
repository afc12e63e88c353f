namespace Vessick.DependencyInjection;

/// <summary>Puts the touch input, the sounds and the small panels that everybody uses into the game scene.</summary>
public static class UiObjects
{
    public static void AddTo(GameScene scene)
    {
        AudioObjects.AddTo(scene);
        SharedPanels.AddQuit(scene.Dialogs);
        scene.Panels.Get<PanelManager>()!.panelNotFoundPanel = SharedPanels.AddNotFound(scene.Dialogs);
    }
}
