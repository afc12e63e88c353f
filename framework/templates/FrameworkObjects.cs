using QvBuildTools.Runtime;

namespace Vessick.DependencyInjection;

/// <summary>Puts into the game scene what the framework needs there: each on an object of its own, for some outlive the scene.</summary>
public static class FrameworkObjects
{
    public static void AddTo(SceneObject systems)
    {
        Add<QvApplicationStatus>(systems);
        Add<DeepLinkingManager>(systems);
        if (Engine.Assets.System.Find("data:config/BuildNumber") is BuildToolsBuildNumberData buildNumber)
            Add<BuildNumberUtils>(systems).buildNumberData = buildNumber;
    }

    private static TComponent Add<TComponent>(SceneObject systems) where TComponent : Component, new() =>
        new SceneObject(typeof(TComponent).Name, systems).Add<TComponent>();
}
