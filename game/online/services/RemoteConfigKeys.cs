/*
 * Holds the names by which settings are looked up; RemoteConfigHelper, for one, passes them to the
 * service's GetConfig methods. The text of a constant is the lookup key itself, so changing it
 * makes the game ask for a different setting, while renaming the constant does not.
 */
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

    /// <summary>
    /// The list is kept by hand: a new FLAG_ constant is missing from it until it is added here.
    /// </summary>
    public static IEnumerable<string> GetAllFeatureFlags() =>
        [FeatureFlagUseCloudCodeLeaderboard, FeatureFlagUseFloatingAds, FeatureFlagUseEventLeaderboardCache, FeatureFlagUseBPPvPMatchmaking];
}
