namespace Vessick.DependencyInjection;

/// <summary>The scene that the program opens first, and to which a reset returns.</summary>
public static class SplashScene
{
    public const string Name = "Splash";

    public static void Build(Scene scene)
    {
        scene.Add("Sequence").Add<LoadingSequenceManager>();
    }
}
