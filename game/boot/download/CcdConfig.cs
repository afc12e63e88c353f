namespace Vessick.Networking;

/// <summary>Where the content server keeps the content of a platform.</summary>
public interface ICcdPlatformStrategy
{
    string GetBucketId(GameEnvironment environment);
    string GetBadgeId(GameEnvironment environment);
}

/// <summary>Names the bucket, the badge and the environment of the content that this build uses.</summary>
public static class CcdConfigManager
{
    public static string BucketId => CcdPlatformStrategyFactory.GetPlatformStrategy().GetBucketId(GamePlatform.GetGameEnvironment());

    public static string BadgeId => CcdPlatformStrategyFactory.GetPlatformStrategy().GetBadgeId(GamePlatform.GetGameEnvironment());

    public static string Environment => GamePlatform.GetGameEnvironment().ToString().ToLowerInvariant();
}

public static class CcdPlatformStrategyFactory
{
    public static ICcdPlatformStrategy GetPlatformStrategy() => new DesktopCcdPlatformStrategy();
}

/// <summary>The buckets of a desktop build, one for each environment.</summary>
public class DesktopCcdPlatformStrategy : ICcdPlatformStrategy
{
    private static readonly string[] Buckets =
    [
        "5b1f7c52-0c5e-4c6e-9d0a-7f3a2f1e9b01",
        "5b1f7c52-0c5e-4c6e-9d0a-7f3a2f1e9b02",
        "5b1f7c52-0c5e-4c6e-9d0a-7f3a2f1e9b03",
    ];

    public string GetBucketId(GameEnvironment environment) =>
        Enum.IsDefined(environment) ? Buckets[(int)environment] : throw new NotSupportedException($"There is no content for {environment}.");

    public string GetBadgeId(GameEnvironment environment) =>
        Enum.IsDefined(environment) ? "latest" : throw new NotSupportedException($"There is no content for {environment}.");
}
