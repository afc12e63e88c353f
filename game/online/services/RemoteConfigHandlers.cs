/*
 * Passes settings from the remote configuration to the services that use them.
 * HandleRemoteConfigsLoadPhase creates the handlers, lets each resolve its services through
 * Configure, registers it with the remote configuration service and then runs its
 * HandleRemoteConfig. A handler reads the JSON under its key, turns it into a typed item and gives
 * the result to its target: a scheduler for events and daily battles, an override for rating and
 * floating ads. Configure must come first, because the handlers use their target services without
 * a null check.
 */
using System.Globalization;

namespace Vessick.Networking;

/// <summary>The base of the handlers: finds the service and reads records from it.</summary>
public abstract class RemoteConfigHandler : IRemoteConfigHandler
{
    protected IRemoteConfigService? _remoteConfigService;

    public virtual void Configure(IResolver resolver) => OnInject(resolver);

    public virtual void CleanUp() { }

    public abstract void HandleRemoteConfig();

    protected virtual void OnInject(IResolver resolver) => _remoteConfigService = resolver.Resolve<IRemoteConfigService>();

    /// <summary>
    /// A missing service and an empty value look the same to the caller: the result is false and
    /// json is an empty string, not null.
    /// </summary>
    protected bool TryReadRemoteConfigJsonValue(string key, out string json)
    {
        json = _remoteConfigService?.GetConfigJson(key) ?? "";
        return json.Length > 0;
    }

    protected static TItem GetRemoteConfigItemFromJsonString<TItem>(string json) where TItem : RemoteConfigItem, new() => RemoteConfigItem.Read<TItem>(json);
}

/// <summary>Hands the schedule of an activity to whoever keeps it.</summary>
public abstract class LimitedTimeActivityRemoteConfigHandler<TItem> : RemoteConfigHandler where TItem : LimitedTimeActivityRemoteConfigItem, new()
{
    /// <summary>
    /// The derived class sets this in its OnInject, since each activity has its own scheduler;
    /// HandleRemoteConfig and Schedule rely on it.
    /// </summary>
    protected ILimitedTimeActivitySchedulerService? _activityScheduler;

    protected abstract string ConfigKey { get; }

    public override void HandleRemoteConfig()
    {
        if (!TryReadRemoteConfigJsonValue(ConfigKey, out var json))
        {
            Log.Error($"[LimitedTimeActivityRemoteConfigHandler] Error: Unable to get remote config with key: {ConfigKey}");
            // The scheduler has to hear of a missing record too, and it gets the same message as
            // for an activity that is switched off.
            _activityScheduler!.SetNoScheduledActivity();
            return;
        }
        Schedule(GetRemoteConfigItemFromJsonString<TItem>(json));
    }

    /// <summary>
    /// The cast to long comes before the unit is applied, so a duration of 1.5 "days" would count
    /// as 1440 minutes and not as 2160.
    /// </summary>
    protected virtual void Schedule(TItem item)
    {
        // The order of the checks matters: an inactive item with an unreadable date counts as no
        // activity, not as an error. The date must fit the pattern exactly, so a trailing Z or
        // fractions of a second make it fail. The parsed time has no time zone attached, and
        // nothing is converted here.
        if (!item.activityIsActive)
            _activityScheduler!.SetNoScheduledActivity();
        else if (!DateTime.TryParseExact(item.startDate, "yyyy-MM-ddTHH:mm:ss", CultureInfo.InvariantCulture, DateTimeStyles.None, out var start))
            _activityScheduler!.SetSchedulingError("StartDate failed to parse correctly.");
        else
            _activityScheduler!.TryScheduleActivity(new LimitedTimeActivitySchedule(
                item.activityKey, item.leaderboardId, start, RemoteConfigUtils.CalculateDurationInMinutes((long)item.duration, item.durationType)));
    }
}

public class EventsRemoteConfigHandler : LimitedTimeActivityRemoteConfigHandler<EventRemoteConfigItem>
{
    protected override string ConfigKey => RemoteConfigKeys.EventScheduleKey;

    protected override void OnInject(IResolver resolver)
    {
        // The base call fills _remoteConfigService; without it TryReadRemoteConfigJsonValue would
        // find no service and report the record as missing.
        base.OnInject(resolver);
        _activityScheduler = resolver.Resolve<IGameEventSchedulerService>();
    }
}

/// <summary>Also says what the day's leaderboard pays.</summary>
public class DailyBattleRemoteConfigHandler : LimitedTimeActivityRemoteConfigHandler<DailyBattleRemoteConfigItem>
{
    private IDailyBattleSchedulerService? _battleSchedulerService;

    protected override string ConfigKey => RemoteConfigKeys.DailyBattleScheduleKey;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        // Both fields hold the same object: the base class schedules through the first, and the
        // second keeps the narrower type that TrySetLeaderboardRewardId needs.
        _activityScheduler = _battleSchedulerService = resolver.Resolve<IDailyBattleSchedulerService>();
    }

    protected override void Schedule(DailyBattleRemoteConfigItem item)
    {
        base.Schedule(item);
        // Only the active flag is checked, so the reward id is passed on even when the base call
        // has reported an unreadable start date.
        if (item.activityIsActive)
            _battleSchedulerService!.TrySetLeaderboardRewardId(item.leaderboardRewardId);
    }
}

/// <summary>Lets the server decide when the player is asked for a rating.</summary>
public class RateGameSettingsRemoteConfigHandler<TItem> : RemoteConfigHandler where TItem : RateGameSettings, new()
{
    private IRateGameSettingsService? _rateGameSettingsService;

    public override void HandleRemoteConfig()
    {
        // The platform's name is part of the key, so the record can differ from one platform to
        // another.
        const string configKey = RemoteConfigKeys.RateGameSettingsKey + RemoteConfigKeys.PlatformName;
        if (!TryReadRemoteConfigJsonValue(configKey, out var json))
        {
            Log.Error($"[RateGameSettingsRemoteConfigHandler] Error: Unable to get remote config with key: {configKey}");
            return;
        }
        var data = RateGameData.CreateInstance(GetRemoteConfigItemFromJsonString<TItem>(json));
        Log.Info($"Retrieved Config Override for Rate Game Settings with key: {configKey}");
        data.Name = "Remote" + configKey;
        _rateGameSettingsService!.OverrideBaseRateGameSettings(data);
    }

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _rateGameSettingsService = resolver.Resolve<IRateGameSettingsService>();
    }
}

/// <summary>Without a remote record the settings stay that came with the game.</summary>
public class FloatingAdsSettingsRemoteConfigHandler<TItem> : RemoteConfigHandler where TItem : FloatingAdSettings, new()
{
    private IFloatingAdService? _floatingAdService;

    public override void HandleRemoteConfig()
    {
        const string configKey = "Default" + RemoteConfigKeys.FloatingAdDataKey;
        if (!TryReadRemoteConfigJsonValue(configKey, out var json))
            return;
        var data = FloatingAdData.CreateInstance(GetRemoteConfigItemFromJsonString<TItem>(json));
        data.Name = "Remote" + configKey;
        _floatingAdService!.OverrideFloatingAdData(data);
    }

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _floatingAdService = resolver.Resolve<IFloatingAdService>();
    }
}

/// <summary>
/// Converts a duration into minutes by multiplying it with the factor of its unit. The unit's case
/// does not matter: 3 with "Days" gives 3 * 1440 = 4320, while 3 without a unit stays 3. Zero stays
/// zero, and a negative duration stays negative.
/// </summary>
public static class RemoteConfigUtils
{
    /// <summary>A unit that is missing or unknown counts as minutes.</summary>
    public static long CalculateDurationInMinutes(long duration, string? durationType) => duration * (durationType?.ToLowerInvariant() switch
    {
        "hour" or "hours" => 60,
        "day" or "days" => 1440,
        "week" or "weeks" => 10080,
        _ => 1,
    });
}

/// <summary>Hands the settings that the server holds to those who follow them.</summary>
public class HandleRemoteConfigsLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    private readonly IRemoteConfigService _remoteConfigService = resolver.Resolve<IRemoteConfigService>();
    /// <summary>
    /// The handlers that this phase has built, in the order in which they run.
    /// </summary>
    private readonly List<IRemoteConfigHandler> _handlers = [];

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        // Building only configures and registers; no handler runs until all four exist. The
        // services that they resolve must be available by now, because building is not guarded as
        // the loop below is.
        BuildHandler<EventsRemoteConfigHandler>();
        BuildHandler<DailyBattleRemoteConfigHandler>();
        BuildHandler<RateGameSettingsRemoteConfigHandler<RateGameSettingsRemoteConfigItem>>();
        BuildHandler<FloatingAdsSettingsRemoteConfigHandler<FloatingAdsSettingsRemoteConfigItem>>();
        // What one of them cannot read must keep neither the others from their settings nor the player from the game.
        foreach (var handler in _handlers)
            GameHost.Current.Guard(handler.HandleRemoteConfig);
        Complete(onProgress, onComplete);
    }

    public override void Cleanup()
    {
        foreach (var handler in _handlers)
            handler.CleanUp();
        // Without this a second Load would run the old handlers again beside the new ones.
        _handlers.Clear();
    }

    private void BuildHandler<THandler>() where THandler : IRemoteConfigHandler, new()
    {
        var handler = new THandler();
        // Configure comes before registration, so that the service receives a handler whose own
        // services are already resolved and which can be run at once.
        handler.Configure(resolver);
        _handlers.Add(handler);
        _remoteConfigService.AddRemoteConfigHandler(handler);
    }
}
