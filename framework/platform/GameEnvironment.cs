using Services;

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
    public static string ToNexoEnvironmentName(this GameEnvironment environment) => environment.ToString().ToLowerInvariant();
}

/// <summary>Compares the game's version with others.</summary>
public static class VersionHelper
{
    /// <summary>Two to four whole numbers with dots between them.</summary>
    public static Version StringToVersion(string version) => Version.Parse(version);

    public static Version GetCurrentVersion() => StringToVersion(Platform.Current.Version);

    /// <summary>Whether the running game is older. A shorter version is the lower one: 1.2 comes before 1.2.0.</summary>
    public static bool ForceUpdateAvailable(string minimumAppVersion) => StringToVersion(minimumAppVersion) > GetCurrentVersion();
}
