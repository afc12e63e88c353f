namespace Vessick.Common;

/// <summary>The backend environments a build can talk to.</summary>
public enum GameEnvironment
{
    Development = 0,
    Staging = 1,
    Production = 2,
}

/// <summary>What is fixed about the running build.</summary>
public static class GamePlatform
{
    public static GameEnvironment GetGameEnvironment() => GameEnvironment.Production;
}

/// <summary>Turns an environment into the name that the online services use for it.</summary>
public static class GameEnvironmentExtensions
{
    public static string ToNexoEnvironmentName(this GameEnvironment environment) => environment switch
    {
        GameEnvironment.Development => "development",
        GameEnvironment.Staging => "staging",
        _ => "production",
    };
}
