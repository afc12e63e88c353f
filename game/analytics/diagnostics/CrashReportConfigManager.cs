using System.Globalization;
using System.Reflection;
using QvBuildTools.Runtime;
using Services;
using static Vessick.ErrorReporting.ErrorReportingConstants;

namespace Vessick.ErrorReporting;

/// <summary>The sections and keys of a crash report.</summary>
public static class ErrorReportingConstants
{
    public const string BuildInfoCategory = "Build Info";
    public const string ShowDebug = "show_debug";
    public const string DevelopmentBuild = "development_build";
    public const string BuildNumber = "build_number";
    public const string NexoEnvironment = "nexo_environment";
    public const string UserCategory = "User";
    public const string NexoPlayerId = "nexo_player_id";
    public const string PlayerProgressCategory = "Player Progress";
    public const string ContentId = "content_id";
    public const string StageId = "stage_id";
    public const string NotInitialised = "not initialised";
}

/// <summary>Starts the crash reporter, and has each report tell the build, the player's progress, the last ad and the flags that are on.</summary>
public class CrashReportConfigManager : AutoPersistentSingleton<CrashReportConfigManager>
{
    /// <summary>Logged as an error so that a report is filed: it tells of the last run, not of a fault in this one.</summary>
    public const string AdCrashMessage = "App crash caused by last Mediation Ad";

    private static readonly (string Key, string Preference)[] LastAdEntries =
    [
        ("ad_network", LastAd.NetworkKey), ("instance_id", LastAd.InstanceIdKey), ("auction_id", LastAd.AuctionIdKey), ("country", LastAd.CountryKey),
    ];

    private readonly List<ReportAttribute> attributes = [];
    private IRemoteConfigService? remoteConfigService;

    public static void Init() => AutoInstantiateOnBeforeSceneLoad();

    public static void RemoveFeatureFlag(CrashReport report, string flag) => report.FeatureFlags.Remove(flag);

    public static void RemoveAllFeatureFlags(CrashReport report) => report.FeatureFlags.Clear();

    /// <summary>Called by the <see cref="CustomAttributeService"/>: nothing injectable outlives the game scene, and this does.</summary>
    public virtual void Inject(IResolver resolver) => remoteConfigService = resolver.Resolve<IRemoteConfigService>();

    /// <summary>Takes the place of an earlier value.</summary>
    public void SetAttributeWithValue(string section, string key, string value)
    {
        attributes.RemoveAll(known => known.Section == section && known.Key == key);
        attributes.Add(new ReportAttribute(section, key, value));
    }

    public void ClearCustomAttributes() => attributes.Clear();

    public bool IsFeatureEnabled(string flag) => RemoteConfigOrWarn()?.GetConfigBool(flag) ?? false;

    public string GetConfigJson(string flag) => RemoteConfigOrWarn()?.GetConfigJson(flag) ?? "";

    protected override void Register()
    {
        base.Register();
        if (Instance != this)
            return;
        var reports = CrashReports.Current;
        AddBuildInfoAttributes(reports);
        reports.OnSend += OnSendError;
        reports.Start();
        CheckLastRunInfo(reports);
    }

    protected override void Deregister()
    {
        // What goes wrong while the program ends is filed after the scenes are gone, and wants its attributes too.
        if (!GameHost.Current.IsQuitting)
            CrashReports.Current.OnSend -= OnSendError;
        base.Deregister();
    }

    private static void AddBuildInfoAttributes(ICrashReports reports)
    {
        var build = Engine.Assets.System.Find("data:config/BuildNumber") as BuildToolsBuildNumberData;
        var isDevelopment = typeof(CrashReportConfigManager).Assembly.GetCustomAttribute<AssemblyConfigurationAttribute>()?.Configuration == "Debug";
        reports.AddMetadata(BuildInfoCategory, ShowDebug, bool.FalseString);
        reports.AddMetadata(BuildInfoCategory, DevelopmentBuild, isDevelopment.ToString());
        reports.AddMetadata(BuildInfoCategory, BuildNumber, build?.GetBuildNumber().ToString(CultureInfo.InvariantCulture) ?? NotInitialised);
        reports.AddMetadata(BuildInfoCategory, NexoEnvironment, GamePlatform.GetGameEnvironment().ToNexoEnvironmentName());
    }

    /// <summary>The flag goes after a clean end too: an ad during which the window was closed is not to blame for a later crash.</summary>
    private static void CheckLastRunInfo(ICrashReports reports)
    {
        if (!QvPlayerPrefs.GetBool(LastAd.WatchingKey))
            return;
        QvPlayerPrefs.SetBool(LastAd.WatchingKey, false);
        Preferences.Save();
        if (reports.LastRunCrashed)
            SendCustomCrashInfo();
    }

    private static void SendCustomCrashInfo() => Log.Error(AdCrashMessage);

    private static void AddLastAdWatchedInfo(CrashReport report)
    {
        foreach (var (key, preference) in LastAdEntries)
            report.AddMetadata("Last Mediation Ad", key, QvPlayerPrefs.GetString(preference, NotInitialised));
    }

    private bool OnSendError(CrashReport report)
    {
        AddEventMetadata(report);
        AddFeatureFlags(report);
        return true;
    }

    private void AddEventMetadata(CrashReport report)
    {
        foreach (var (section, key, value) in attributes)
            report.AddMetadata(section, key, value);
        AddLastAdWatchedInfo(report);
    }

    private void AddFeatureFlags(CrashReport report) => report.FeatureFlags.AddRange(RemoteConfigKeys.GetAllFeatureFlags().Where(IsFeatureEnabled));

    private IRemoteConfigService? RemoteConfigOrWarn()
    {
        if (remoteConfigService is null)
            Log.Warning("IsFeatureEnabled remote config service is null!");
        return remoteConfigService;
    }

    public readonly record struct ReportAttribute(string Section, string Key, string Value);
}
