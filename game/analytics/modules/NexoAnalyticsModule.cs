/*
 * Lets a fixed set of event names through to NetworkInitializer.AnalyticsClient. The battle, load
 * and test methods build their tables and hand them to SendEvent, the one gate where the provider
 * filter, the name check and the player's ID are applied. The ID comes from the service that
 * Initialise resolves, so before that call, or after DeInitialise, it is null. One battle or load
 * can fan out into several events.
 */
using Vessick.CloudSaves.LoadPhases;

namespace Vessick.Analytics;

/// <summary>Reports battles and slow loads to the backend's analytics, and drops all else.</summary>
public class NexoAnalyticsModule(AnalyticsService analyticsService, IResolver resolver) : AnalyticsModule(analyticsService, resolver)
{
    private const string _providerName = "Ambrel";
    private const float SlowPhaseMilliseconds = 500;

    /// <summary>
    /// Matching is case-sensitive. A new kind of event needs its name here, or SendEvent logs it as
    /// ignored and drops it.
    /// </summary>
    private static readonly HashSet<string> _supportedCustomEvents = ["TestEvent", "battle", "battleFighterMetadata", "loadComplete", "loadPhaseComplete"];

    private IUserAuthenticationService? _authenticationService;

    public override string GetProviderName => _providerName;

    public override void Initialise() => _authenticationService = _resolver.Resolve<IUserAuthenticationService>();

    public override void DeInitialise()
    {
        _authenticationService = null;
        base.DeInitialise();
    }

    public override void SendEvent(string eventName, EventTable eventData, List<string>? providerFilter = null)
    {
        if (!IsValidProvider(providerFilter))
            return;
        if (!IsSupportedCustomEvent(eventName))
        {
            Log.Detail($"NexoAnalyticsModule is ignoring {eventName}");
            return;
        }
        // Writes into the caller's own table, so the added key is still there after the call.
        AddStandardParameters(eventData);
        Log.Detail($"NexoAnalyticsModule is sending {eventName} event to Ambrel");
        NetworkInitializer.AnalyticsClient?.SendEvent(eventName, eventData!);
    }

    public override void SendBattleEvent(string battleId, BattleType battleType, BattleResult result)
    {
        // One fresh ID is shared by the battle event and its fighter events, which ties them
        // together even when the same battleID is fought twice.
        var battleUuid = Guid.NewGuid().ToString();
        SendEvent("battle", new()
        {
            ["battleUUID"] = battleUuid,
            ["battleID"] = battleId,
            ["battleType"] = battleType,
            ["battleResult"] = result.Status.ToString(),
            ["battleDuration"] = result.Duration,
            ["battleSpeedupMultiplier"] = result.SpeedMultiplier,
            ["numberOfRounds"] = result.Rounds.Count,
            ["numberOfSurvivors"] = result.NumFightersSurvived,
        });
        foreach (var fighter in result.PlayerFighterMetaDatas)
            SendBattleFighterMetadataEvent(battleUuid, fighter, isOpponent: false);
        foreach (var fighter in result.OpponentFighterMetaDatas)
            SendBattleFighterMetadataEvent(battleUuid, fighter, isOpponent: true);
    }

    public override void SendLoadCompleteEvent(float totalLoadTimeInMilliseconds, string loadLocation, IReadOnlyCollection<LoadPhaseData> loadPhaseDatas)
    {
        SendEvent("loadComplete", new() { ["totalTimeInMilliseconds"] = totalLoadTimeInMilliseconds, ["location"] = loadLocation, ["phasesLoaded"] = loadPhaseDatas.Count });
        // The count above covers every phase, but slow ones alone get their own event: ordinary
        // phases of 700, 500 and 300 ms give phasesLoaded 3 and two loadPhaseComplete events.
        foreach (var phase in loadPhaseDatas)
            TrySendLoadPhaseCompleteEvent(phase, loadLocation);
    }

    public override void OnApplicationPause(bool paused)
    {
        // Flushes on resuming, not on pausing, and only once the network is initialised.
        if (!paused && NetworkInitializer.IsInitialized)
            NetworkInitializer.AnalyticsClient?.FlushEvents();
    }

    public void SendTestEvent() => SendEvent("TestEvent", new() { ["TestParameter"] = true, ["TestStringParameter"] = "Test string parameter #42" });

    private static bool IsSupportedCustomEvent(string eventName) => _supportedCustomEvents.Contains(eventName);

    /// <summary>The phases left out may wait for the player, which says nothing about the game.</summary>
    private static bool ShouldSendLoadPhaseData(LoadPhaseData phase) => phase is
    {
        // A phase named here is left out however slow it was. For the others the bound is
        // inclusive: 500 ms is sent, 499 ms is not.
        Name: not (nameof(AmbrelAnalyticsLoadPhase) or nameof(AppTrackingLoadPhase) or nameof(AddExternalCloudBehavioursLoadPhase)),
        LoadTimeInMilliseconds: >= SlowPhaseMilliseconds,
    };

    /// <summary>
    /// TryAdd keeps an ambrelPlayerID that the table already holds.
    /// </summary>
    private void AddStandardParameters(EventTable eventData) => eventData.TryAdd("ambrelPlayerID", _authenticationService?.GetCurrentUserId());

    private void SendBattleFighterMetadataEvent(string battleUuid, FighterMetadata? fighter, bool isOpponent)
    {
        // A null entry in the fighter lists is skipped, and the rest are still sent.
        if (fighter is not null)
            SendEvent("battleFighterMetadata", new() { ["battleUUID"] = battleUuid, ["fighterID"] = fighter.id, ["fighterLevel"] = fighter.level, ["isOpponent"] = isOpponent });
    }

    private void TrySendLoadPhaseCompleteEvent(LoadPhaseData phase, string loadLocation)
    {
        if (!ShouldSendLoadPhaseData(phase))
            return;
        SendEvent("loadPhaseComplete", new()
        {
            ["phaseName"] = phase.Name,
            ["totalTimeInMilliseconds"] = phase.LoadTimeInMilliseconds,
            ["frameCount"] = phase.FrameCount,
            ["location"] = loadLocation,
        });
    }
}
