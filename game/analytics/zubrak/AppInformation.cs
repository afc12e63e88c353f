/*
 * Tells which platform and version the program runs on. GetPlatform takes the system name found by
 * the operating system checks and translates it through a table, falling back to the name itself.
 */
using Services;

namespace Plovent.Zubrak;

/// <summary>What every post says about the program that made it.</summary>
public interface IAppInformation
{
    string GetPlatform();
    string GetVersion();
    bool IsAndroid();
    bool IsIOS();
}

public class AppInformation : IAppInformation
{
    public const string PLATFORM_IOS = "ios";
    public const string PLATFORM_ANDROID = "android";
    public const string ANDROID_KEY = "Android";
    public const string IPHONE_KEY = "IPhonePlayer";
    public const string IOS_KEY = "Ios";

    private readonly Dictionary<string, string> _platformAnalyticsNames =
        new() { [ANDROID_KEY] = PLATFORM_ANDROID, [IPHONE_KEY] = PLATFORM_IOS, [IOS_KEY] = PLATFORM_IOS };

    /// <summary>
    /// Linux is the fallback for any system that fails the four checks.
    /// </summary>
    private string SystemName =>
        IsAndroid() ? ANDROID_KEY : IsIOS() ? IOS_KEY : OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : "Linux";

    /// <summary>
    /// On iOS the name "Ios" becomes "ios"; "Windows" has no entry and is returned unchanged.
    /// </summary>
    public string GetPlatform() => _platformAnalyticsNames.GetValueOrDefault(SystemName, SystemName);

    public string GetVersion() => Platform.Current.Version;

    public bool IsAndroid() => OperatingSystem.IsAndroid();

    public bool IsIOS() => OperatingSystem.IsIOS();
}
