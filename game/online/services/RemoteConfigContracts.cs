namespace Vessick.Networking;

/// <summary>The keys of the remote configuration.</summary>
public static class RemoteConfigKeys
{
    /// <summary>Ends the keys of settings that differ from platform to platform.</summary>
    public const string PlatformName = "Android";

    public const string EventScheduleKey = "EventSchedule";
    public const string DailyBattleScheduleKey = "DailyBattleSchedule";
    public const string AdsDisabledKey = "AdsDisabled";
    public const string RateGameSettingsKey = "RateGameSettings";
    public const string FloatingAdDataKey = "FloatingAdData";
    public const string MinimumAppVersion = "MinimumAppVersion";
    public const string FeatureFlagUseCloudCodeLeaderboard = "FLAG_UseCloudCodeLeaderboard";
    public const string FeatureFlagUseFloatingAds = "FLAG_UseFloatingAds";
    public const string FeatureFlagUseEventLeaderboardCache = "FLAG_UseEventLeaderboardCache";
    public const string FeatureFlagUseBPPvPMatchmaking = "FLAG_UseBPPvPMatchmaking";
    public const string BPPvPMatchmaking_AcceptableThreshold = "BPPvPMatchmaking_AcceptableThreshold";

    public static IEnumerable<string> GetAllFeatureFlags() =>
        [FeatureFlagUseCloudCodeLeaderboard, FeatureFlagUseFloatingAds, FeatureFlagUseEventLeaderboardCache, FeatureFlagUseBPPvPMatchmaking];
}

/// <summary>Gives a part of the game the settings that the server holds for it.</summary>
public interface IRemoteConfigHandler
{
    void Configure(IResolver resolver);
    void CleanUp();
    void HandleRemoteConfig();
}

/// <summary>Reads settings that can change without a new version of the game.</summary>
public interface IRemoteConfigService : IService
{
    IReadOnlyList<IRemoteConfigHandler> RemoteConfigHandlers { get; }
    event Action? OnConfigLoaded;
    RemoteConfigHelper GetRemoteConfigHelper();
    Task PerformInitialLoad();
    Task RefreshAllConfig();
    Task RefreshConfigByKeys(string[] keysToRefresh);
    string[] GetAllConfigKeys();
    string GetConfigString(string key, string defaultValue = "");
    int GetConfigInt(string key, int defaultValue = 0);
    long GetConfigLong(string key, long defaultValue = 0);
    float GetConfigFloat(string key, float defaultValue = 0);
    string GetConfigJson(string key, string defaultValue = "");
    bool GetConfigBool(string key, bool defaultValue = false);
    void AddRemoteConfigHandler(IRemoteConfigHandler handler);
    void RefreshRemoteConfigHandlers();
}
