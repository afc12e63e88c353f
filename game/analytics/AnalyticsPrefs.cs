namespace Vessick.Common.PlayerPrefKeys;

/// <summary>Preference keys of analytics. The cloud saves mirror some of them.</summary>
public static class AnalyticsPrefs
{
    /// <summary>Ads that have ended, however they did.</summary>
    public const string NumOfAdsWatchedByUser = Prefix + "NumOfAdsWatchedByUser";

    /// <summary>Whether the ten ads were reported; the collector's name follows.</summary>
    public const string AdMilestoneReported = Prefix + "AdMilestoneReported_";

    public const string OstrelModuleInstalled = Prefix + "ostrel_installed";

    /// <summary>The index of the main game's stage when it was last loaded.</summary>
    public const string MainGameCurrentStage = "MAIN_GAME_CURRENT_STAGE";

    public const string LevelCompletedKey = StandardContent.levelCompleteKey;
    public const string TutorialCompleteKey = "TUTORIAL_COMPLETE";
    public const string AssetBundleVersion = "Qv_AB_BundleVersion";

    private const string Prefix = "ANALYTICS_";
}
