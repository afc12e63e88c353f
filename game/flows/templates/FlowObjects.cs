namespace Vessick.DependencyInjection;

/// <summary>Puts the tutorial's pointers and the panels that flows open into the game scene.</summary>
public static class FlowObjects
{
    public static void AddTo(GameScene scene)
    {
        PointerObjects.AddTo(scene);
        LockObjects.AddTo(scene);
        new SceneObject("Back button", scene.Systems).Add<BackActionHandler>();
        new SceneObject("Attention", scene.Systems).Add<PlayerAttention>();
        ExplainerObjects.AddTo(scene.Dialogs);
    }
}
