/*
 * Keeps one event in a saved slot, plus a list of finished events still waiting for the player's
 * place. Scheduler actions fill the slot, and it is emptied once the event is over with nothing
 * left to claim, or when rewards are claimed. Postpone moves the slot's event to the waiting list,
 * and EndWait takes it off again, back into the slot if it pays. The record exists only after
 * LoadCustomSavedData; before that, lookups find nothing and most writes are skipped.
 */
namespace Plovent.Implementation;

/// <summary>An event that is over and whose place is not known yet.</summary>
[Record]
public class PostponedEvent
{
    [Stored] public string eventSettingsId = "";
    [Stored] public string leaderboardId = "";
}

/// <summary>The last scheduled event that is still of interest.</summary>
[Record]
public class RemoteEventSavedData : BaseSavedData
{
    public const string SavedId = "RemoteEventSavedData";

    [Stored] public string eventSettingsId = "";
    [Stored] public string leaderboardId = "";
    /// <summary>
    /// The dates do not tell whether an event is remembered, as clearing writes other extremes than
    /// these; only eventSettingsId decides that.
    /// </summary>
    [Stored] public DateTime startDate = DateTime.MaxValue;
    [Stored] public DateTime endDate = DateTime.MaxValue;
    [Stored] public PostponedEvent[] postponed = [];

    public RemoteEventSavedData() { }

    public RemoteEventSavedData(string savedId) : base(savedId) { }

    /// <summary>
    /// Writes all four values before the single save, so a stored record does not mix two events.
    /// Changes made to postponed beforehand are saved with it.
    /// </summary>
    public void SetRemoteEventData(string eventSettingsId, string leaderboardId, DateTime startDate, DateTime endDate)
    {
        this.eventSettingsId = eventSettingsId;
        this.leaderboardId = leaderboardId;
        this.startDate = startDate;
        this.endDate = endDate;
        Save();
    }

    public override void Reset()
    {
        eventSettingsId = "";
        base.Reset();
    }
}

/// <summary>Remembers the player's event and its leaderboard when the server has gone on to the next, until its rewards are dealt with.</summary>
public class RemoteEventSerializerService : IRemoteEventSerializerService
{
    private readonly Subscriptions _subscriptions = new();
    private RemoteEventSavedData? remoteEventSavedData;
    private IResolver _resolver = null!;
    private IActionService _actionService = null!;
    private IGameEventSchedulerService _eventSchedulerService = null!;
    private IStartup _startup = null!;

    public string SerializedEventSettingsId => remoteEventSavedData?.eventSettingsId ?? "";
    public string SerializedEventLeaderboardId => remoteEventSavedData?.leaderboardId ?? "";

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _eventSchedulerService = resolver.Resolve<IGameEventSchedulerService>();
        _startup = resolver.Resolve<IStartup>();
        // Signs up for the load phase that is to call LoadCustomSavedData.
        resolver.Resolve<LoadCustomSaveDataLoadPhaseHandler>().RegisterService(this);
    }

    public void Initialize(Action<IService>? callback = null)
    {
        _subscriptions.Add<EventScheduledAction>(_actionService, OnEventScheduled);
        _subscriptions.Add<EventStartedStateAction>(_actionService, OnEventStarted);
        _subscriptions.Add<EventEndedStateAction>(_actionService, ClearRemoteEventDataIfNeeded);
        _subscriptions.Add<EventPlaceKnownAction>(_actionService, ClearRemoteEventDataIfNeeded);
        _subscriptions.Add<ClaimEventRewardsStateAction>(_actionService, OnRewardsClaimed);
        _subscriptions.Add<AsyncLoadCompleteAction>(_actionService, ClearRemoteEventDataIfNeeded, _startup, 1000);
    }

    public void Cleanup()
    {
        _subscriptions.Clear();
        remoteEventSavedData = null;
    }

    public void LoadCustomSavedData(IResolver resolver)
    {
        remoteEventSavedData = new RemoteEventSavedData(RemoteEventSavedData.SavedId);
        remoteEventSavedData.Inject(resolver);
    }

    /// <summary>
    /// Overwrites the slot without looking at what it holds; callers that want to keep an
    /// unfinished event must check first.
    /// </summary>
    public void SerializeRemoteEvent() =>
        remoteEventSavedData?.SetRemoteEventData(Scheduler.ScheduledActivityId, Scheduler.LeaderboardId, Scheduler.StartDate, Scheduler.EndDate);

    public bool HasSerializedRemoteEvent() => SerializedEventSettingsId.Length > 0;

    /// <summary>
    /// Gives null both when no event is remembered and when the remembered id can no longer be
    /// resolved.
    /// </summary>
    public IEventSettings? GetEventSettingsFromSerializedEventId() =>
        HasSerializedRemoteEvent() && _resolver.CanResolve<IEventSettings>(SerializedEventSettingsId) ? _resolver.Resolve<IEventSettings>(SerializedEventSettingsId) : null;

    public IReadOnlyList<PostponedEvent> PostponedEvents => remoteEventSavedData?.postponed ?? [];

    public void Postpone()
    {
        if (remoteEventSavedData is not { } saved || !HasSerializedRemoteEvent())
            return;
        // An older entry for the same event is removed first, so the event is listed once. This
        // must come before the clearing below, which wipes the ids read here and also saves the
        // new list.
        saved.postponed = [.. Without(SerializedEventSettingsId), new PostponedEvent { eventSettingsId = SerializedEventSettingsId, leaderboardId = SerializedEventLeaderboardId }];
        ClearRemoteEventData();
        // The slot is free now, so an event that is open or ahead moves in at once.
        if (Scheduler.HasActivityScheduled)
            SerializeRemoteEvent();
    }

    /// <summary>
    /// Needs a loaded record. A paying event replaces whatever the slot holds, with the widest
    /// possible dates because a postponed entry keeps none. Both branches save once, which also
    /// stores the shortened list.
    /// </summary>
    public void EndWait(PostponedEvent postponed, bool pays)
    {
        remoteEventSavedData!.postponed = Without(postponed.eventSettingsId);
        if (pays)
            remoteEventSavedData.SetRemoteEventData(postponed.eventSettingsId, postponed.leaderboardId, DateTime.MinValue, DateTime.MaxValue);
        else
            remoteEventSavedData.Save();
    }

    private PostponedEvent[] Without(string eventSettingsId) => [.. PostponedEvents.Where(postponed => postponed.eventSettingsId != eventSettingsId)];

    private ILimitedTimeActivityScheduler Scheduler => _eventSchedulerService.LimitedTimeActivityScheduler;

    private void OnEventScheduled(EventScheduledAction action)
    {
        // A finished event has to leave first. If the slot is still taken after that, its event
        // has something outstanding and the new one is not stored yet.
        ClearRemoteEventDataIfNeeded(action);
        if (!HasSerializedRemoteEvent())
            SerializeRemoteEvent();
    }

    /// <summary>A new run of an event takes the place of its last one.</summary>
    private void OnEventStarted(EventStartedStateAction action)
    {
        // Not saved by itself; the next call does that. Unlike scheduling, a start takes the slot
        // even from an unfinished event.
        remoteEventSavedData?.postponed = Without(Scheduler.ScheduledActivityId);
        SerializeRemoteEvent();
    }

    /// <summary>
    /// Clears without the checks below, since the claim itself settles the event.
    /// </summary>
    private void OnRewardsClaimed(ClaimEventRewardsStateAction action) => ClearRemoteEventData();

    /// <summary>
    /// The action is not read. Taking the general IAction lets one method serve several
    /// subscriptions.
    /// </summary>
    private void ClearRemoteEventDataIfNeeded(IAction cause)
    {
        if (!HasSerializedRemoteEvent())
            return;
        var settings = GetEventSettingsFromSerializedEventId();
        if (settings is null)
            Log.Warning($"The saved event {SerializedEventSettingsId} is no longer part of the game and is forgotten.");
        if (settings is null || ShouldClearSerializedRemoteEventData(settings))
            ClearRemoteEventData();
    }

    /// <summary>
    /// An event is kept while it runs, while its place is open, while the scheduler still has it
    /// open or ahead, or while rewards can be claimed. Missing saved data fails the pattern, so
    /// such an event is kept too.
    /// </summary>
    private bool ShouldClearSerializedRemoteEventData(IEventSettings settings) =>
        settings is { eventSettingsSavedData.isComplete: true, IsPlaceOpen: false }
        && !(Scheduler.HasActivityScheduled && Scheduler.ScheduledActivityId == settings.instanceId)
        && !settings.CanClaimRewards(settings.eventSettingsData.claimInContentId);

    private void ClearRemoteEventData() => remoteEventSavedData?.SetRemoteEventData("", "", DateTime.MinValue, DateTime.MaxValue);
}
