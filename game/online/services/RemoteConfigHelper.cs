/*
 * Carries remote settings into the running game: the ads switch ends up in AdManager.AdsEnabled,
 * while the event schedule is only parsed and logged. RemoteConfigService builds the helper over
 * itself, so values are read back through that service after a load. Its full refresh runs the ads
 * step before OnConfigLoaded is raised; the initial load adds a one-time handler to that event,
 * which runs both steps.
 */
using System.Globalization;

namespace Vessick.Networking;

/// <summary>Applies the settings that hold as soon as they have arrived.</summary>
public class RemoteConfigHelper(IRemoteConfigService remoteConfigService)
{
    private const string Name = "RemoteConfigHelper ApplyRemoteConfiguration ::";

    public void ApplyRemoteConfiguration() => Apply(() =>
    {
        LoadEventFromConfig();
        LoadAdsDisabledConfig();
    });

    public void ApplyRemoteConfigurationAfterRefresh() => Apply(LoadAdsDisabledConfig);

    private static void Apply(Action apply)
    {
        Log.Info($"{Name} Applying remote configuration.");
        apply();
        Log.Info($"{Name} Finished applying remote configuration.");
    }

    private void LoadAdsDisabledConfig()
    {
        try
        {
            // With no client the service answers false, so ads stay on.
            var isDisabled = remoteConfigService.GetConfigBool(RemoteConfigKeys.AdsDisabledKey);
            Log.Info($"{nameof(LoadAdsDisabledConfig)} :: {(isDisabled ? "Disabling" : "Not disabling")} ads for user.");
            AdManager.AdsEnabled = !isDisabled;
        }
        catch (Exception failure)
        {
            Log.Error($"{nameof(LoadAdsDisabledConfig)} :: Something went wrong while applying setting. Error: {failure}");
            // A failed read turns ads on, even if an earlier pass had turned them off.
            AdManager.AdsEnabled = true;
        }
    }

    /// <summary>Only looks whether the schedule can be read: its handler schedules the event later.</summary>
    private void LoadEventFromConfig()
    {
        var json = remoteConfigService.GetConfigJson(RemoteConfigKeys.EventScheduleKey);
        // Stops before the JSON reader, which throws on text that is no record.
        if (json.Length == 0)
        {
            Log.Error($"{Name} No value retrieved for Event Schedule with key {RemoteConfigKeys.EventScheduleKey}");
            return;
        }
        var schedule = RemoteConfigItem.Read<EventScheduleConfig>(json);
        if (schedule.ParseStartDate())
            Log.Info($"{Name} Loaded Event Key: {schedule.eventKey}");
        else
            Log.Error($"{Name} Unable to parse start datetime for event with key {schedule.eventKey} and startDate {schedule.startDate}");
    }
}

/// <summary>The schedule of live events as the check above reads it.</summary>
public class EventScheduleConfig
{
    [Stored] public string eventIsActive = "";
    [Stored] public string eventKey = "";
    [Stored] public string startDate = "";
    [Stored] public int duration;
    [Stored] public string durationType = "";

    public DateTime startDateParsed;

    /// <summary>
    /// Fills startDateParsed and has to run before that field is used. The invariant culture fixes
    /// the order of day and month whatever the device's language: a text starting 03/04/ means 4
    /// March. Text that TryParse rejects leaves DateTime.MinValue in the field.
    /// </summary>
    public bool ParseStartDate()
    {
        var isText = !string.IsNullOrEmpty(startDate);
        if (isText && DateTime.TryParse(startDate, CultureInfo.InvariantCulture, out startDateParsed))
            return true;
        Log.Info($"EventScheduleConfig :: Couldn't parse start date, {(isText ? "TryParse failed" : "string was null or empty")}. Value: {startDate}");
        return false;
    }
}
