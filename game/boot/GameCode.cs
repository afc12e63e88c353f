namespace Vessick.DependencyInjection;

/// <summary>The classes of which the game consists: its framework, its rules, and what shows them.</summary>
public static class GameCode
{
    public static Type[] Types { get; } =
        [.. typeof(IAction).Assembly.GetTypes(), .. typeof(IContent).Assembly.GetTypes(), .. typeof(GameCode).Assembly.GetTypes()];
}
