using QvBuildTools.Runtime;

namespace Vessick.DependencyInjection;

/// <summary>Puts into the game scene what the framework needs there: each on an object of its own, for some outlive the scene.</summary>
public static class FrameworkObjects
{
    public static void AddTo(GameScene scene)
    {
        Add<QvApplicationStatus>(scene);
        Add<DeepLinkingManager>(scene);
        if (Engine.Assets.System.Find("data:config/BuildNumber") is BuildToolsBuildNumberData buildNumber)
            Add<BuildNumberUtils>(scene).buildNumberData = buildNumber;
    }

    private static TComponent Add<TComponent>(GameScene scene) where TComponent : Component, new() =>
        new SceneObject(typeof(TComponent).Name, scene.Systems).Add<TComponent>();
}
