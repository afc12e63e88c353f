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
    internal const string LatestBadge = "latest";

    public static string BucketId => CcdPlatformStrategyFactory.GetPlatformStrategy().GetBucketId(GamePlatform.GetGameEnvironment());

    public static string BadgeId => CcdPlatformStrategyFactory.GetPlatformStrategy().GetBadgeId(GamePlatform.GetGameEnvironment());

    public static string Environment => GamePlatform.GetGameEnvironment().ToString().ToLowerInvariant();
}

public static class CcdPlatformStrategyFactory
{
    /// <summary>That of the platform whose remote settings the game reads, too.</summary>
    public static ICcdPlatformStrategy GetPlatformStrategy() => new AndroidCcdPlatformStrategy();
}

/// <summary>A player's device has a bucket for each environment.</summary>
public abstract class DeviceCcdPlatformStrategy(params string[] buckets) : ICcdPlatformStrategy
{
    public string GetBucketId(GameEnvironment environment) => buckets[(int)Known(environment)];

    public string GetBadgeId(GameEnvironment environment)
    {
        Known(environment);
        return CcdConfigManager.LatestBadge;
    }

    private static GameEnvironment Known(GameEnvironment environment) =>
        Enum.IsDefined(environment) ? environment : throw new NotSupportedException($"There is no content for {environment}.");
}

public class AndroidCcdPlatformStrategy() : DeviceCcdPlatformStrategy(
    "5b1f7c52-0c5e-4c6e-9d0a-7f3a2f1e9b01", "5b1f7c52-0c5e-4c6e-9d0a-7f3a2f1e9b02", "5b1f7c52-0c5e-4c6e-9d0a-7f3a2f1e9b03");

public class IOSCcdPlatformStrategy() : DeviceCcdPlatformStrategy(
    "5b1f7c52-0c5e-4c6e-9d0a-7f3a2f1e9b11", "5b1f7c52-0c5e-4c6e-9d0a-7f3a2f1e9b12", "5b1f7c52-0c5e-4c6e-9d0a-7f3a2f1e9b13");

/// <summary>A developer's machine has one bucket, whatever the environment.</summary>
public abstract class EditorCcdPlatformStrategy(string bucket) : ICcdPlatformStrategy
{
    public string GetBucketId(GameEnvironment environment) => bucket;

    public string GetBadgeId(GameEnvironment environment) => CcdConfigManager.LatestBadge;
}

public class OSXEditorCcdPlatformStrategy() : EditorCcdPlatformStrategy("5b1f7c52-0c5e-4c6e-9d0a-7f3a2f1e9b21");

public class WindowsEditorCcdPlatformStrategy() : EditorCcdPlatformStrategy("5b1f7c52-0c5e-4c6e-9d0a-7f3a2f1e9b31");
