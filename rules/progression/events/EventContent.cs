/*
 * Plays a live event as a chain of milestones, one counting at a time. No index is stored: the
 * current milestone is the first in the array that cannot be claimed yet, so array order is the
 * order of play. Initialize listens for the event's end and starts one milestone. When that
 * reports itself claimable, it is closed, recorded in the event settings and followed by the next,
 * which receives the surplus. StandardEventContent leaves this chain as it is and forwards its
 * trades, timed rewards and boost to one IStandardContentFeatures object.
 */
namespace Plovent.Implementation;

/// <summary>The tower of a live event: keeps one milestone after the other counting, and tells the event's settings of each that is reached.</summary>
public class EventContent(string instanceId, string staticDataId) : Content(instanceId, staticDataId), IEventContent
{
    private ITimerService _timerService = null!;

    public IEventContentData eventContentData { get; private set; } = null!;
    public IMilestone[] milestones { get; private set; } = [];
    public IEventSettings? eventSettings { get; private set; }

    /// <summary>The one that counts now; none once all are reached or the event is over.</summary>
    public IMilestone? activeMilestone => GetCurrentMilestone() is { isActive: true } milestone ? milestone : null;

    public IContentSavedData eventContentSavedData => contentSavedData;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _timerService = resolver.Resolve<ITimerService>();
        eventContentData = resolver.Resolve<IEventContentData>(staticDataId);
        // The instance id doubles as the run's uniqueEventContentId, by which the service finds
        // the settings. Without a match this stays null, and then no milestone can be completed.
        eventSettings = resolver.Resolve<IEventService>().GetEventSettings(instanceId);
        milestones = resolver.Resolve<IEntityLoaderService>().LoadEntities<IMilestone, IMilestoneData>(eventContentData.milestoneDataIds);
    }

    public override void Initialize()
    {
        base.Initialize();
        if (eventSettings is null)
            PloventLog.LogException(new DataNotFoundException($"_eventSettings is not found for this {nameof(IEventContent)} with instanceId {instanceId}."));
        else
            _actionService.Subscribe<EventEndedStateAction>(OnEventEnded, eventSettings);
        // A milestone that is claimable but not yet marked completed has to come first, because
        // GetCurrentMilestone looks only for those that cannot be claimed and would pass over it.
        // If both searches find nothing, InitializeMilestone logs that and starts none.
        InitializeMilestone(Array.Find(milestones, IsReachedUnnoticed) ?? GetCurrentMilestone(), 0);
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        if (eventSettings is not null)
            _actionService.Unsubscribe<EventEndedStateAction>(OnEventEnded, eventSettings);
        // Has to run before the array is emptied, since the current milestone is searched for in
        // it, and before the unload, so that the milestone is deactivated while still loaded.
        CleanupMilestone(GetCurrentMilestone());
        entityLoaderService.UnloadEntities(milestones);
        milestones = [];
        eventSettings = null;
        eventContentData = null!;
        base.Cleanup(entityLoaderService);
    }

    public int GetCurrentMilestoneIndex() => Array.FindIndex(milestones, static milestone => !milestone.canClaim);

    public IMilestone? GetCurrentMilestone() => Array.Find(milestones, static milestone => !milestone.canClaim);

    public int GetMilestoneIndex(IMilestone milestone)
    {
        var index = Array.IndexOf(milestones, milestone);
        // A milestone that is not in this event is logged and still answered with -1, so a caller
        // has to check the result before using it as an index.
        if (index < 0)
            PloventLog.Log("Milestone is not available in the list of milestones");
        return index;
    }

    /// <summary>An update may have lowered the amount to what was counted already.</summary>
    private bool IsReachedUnnoticed(IMilestone milestone) =>
        milestone.canClaim && eventSettings?.GetMilestoneCompletionInfo(milestone.staticDataId) is { completed: false };

    /// <summary>Listens first: a surplus may reach the milestone as soon as it starts.</summary>
    private void InitializeMilestone(IMilestone? milestone, double initialProgress)
    {
        // Null is a normal case here: once the last milestone is claimable there is no current
        // one.
        if (milestone is null)
        {
            PloventLog.Log("No currentMilestone to initialize.");
            return;
        }
        _actionService.Subscribe<MilestoneClaimableAction>(OnMilestoneClaimable, milestone);
        milestone.Activate(initialProgress);
    }

    private void OnMilestoneClaimable(MilestoneClaimableAction action)
    {
        // Only a milestone that the settings pair with a reward is completed. For another, or
        // without settings, the error is logged and the chain does not move on.
        if (eventSettings?.CanCompleteMilestone(action.milestone) == true)
            CompleteMilestone(action.milestone);
        else
            PloventLog.LogError("Cannot complete IMilestone " + action.milestone.milestoneData.id);
    }

    private void CompleteMilestone(IMilestone milestone)
    {
        // The listener goes first, so that the finished milestone cannot lead back in here while
        // its completion is recorded and the next one starts.
        CleanupMilestone(milestone);
        // The only caller has just found eventSettings to be present, which is what the
        // null-forgiving mark relies on.
        eventSettings!.SetMilestoneCompletionTime(milestone, _timerService.gameTimestamp);
        // The finished milestone is claimable by now, so the search passes over it and finds its
        // successor.
        if (GetCurrentMilestone() is { } next)
            InitializeMilestone(next, milestone.SurplusFor(next));
    }

    private void CleanupMilestone(IMilestone? milestone)
    {
        // Takes null so that callers can hand over GetCurrentMilestone unchecked. After an event
        // has ended, Cleanup comes here again for the same milestone, so Deactivate has to bear
        // being repeated.
        if (milestone is null)
            return;
        _actionService.Unsubscribe<MilestoneClaimableAction>(OnMilestoneClaimable, milestone);
        milestone.Deactivate();
    }

    /// <summary>
    /// Stops the counting only: the milestones stay loaded and readable until Cleanup.
    /// </summary>
    private void OnEventEnded(EventEndedStateAction action) => CleanupMilestone(GetCurrentMilestone());
}

/// <summary>A live event's tower with trades, crates and the boost, as the main game has them.</summary>
public class StandardEventContent(string instanceId, string staticDataId) : EventContent(instanceId, staticDataId), IStandardEventContent
{
    /// <summary>
    /// Set from Inject until Cleanup; the members below that forward to it cannot be used outside
    /// that span.
    /// </summary>
    private IStandardContentFeatures _standardContentFeatures = null!;

    public IStandardContentData standardContentData { get; private set; } = null!;
    public IStandardContentSavedData standardContentSavedData { get; private set; } = null!;

    public IStandardContentSavedData standardEventContentSavedData => standardContentSavedData;
    public IExchangeRateMultiplier? softCurrencyMissingResourcesMultiplier => _standardContentFeatures.softCurrencyMissingResourcesMultiplier;
    public IExchangeRateMultiplier? upgradeableCurrencyMissingResourcesMultiplier => _standardContentFeatures.upgradeableCurrencyMissingResourcesMultiplier;
    public ICollectorEntity[] collectorEntities => _standardContentFeatures.collectorEntities;
    public ITrade[] trades => _standardContentFeatures.trades;
    public ITrade? activeTrade => _standardContentFeatures.activeTrade;
    public long tradeCooldownDuration => standardContentData.tradeCooldownDuration;
    public float tradeTimerProgression => _standardContentFeatures.tradeTimerProgression;
    public ITimerTrunk[] timedRewards => _standardContentFeatures.timedRewards;
    public ITimedBoost? videoAdBoost => _standardContentFeatures.videoAdBoost;

    public void RefreshTrade() => _standardContentFeatures.RefreshTrade();

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        standardContentSavedData = resolver.Resolve<IStandardContentSavedData>(instanceId);
        // Looks up the same id as the base class does for eventContentData, so the data under it
        // has to satisfy both interfaces.
        standardContentData = resolver.Resolve<IStandardEventContentData>(staticDataId);
        _standardContentFeatures = resolver.Resolve<IStandardContentFeatures>();
    }

    public override void Initialize()
    {
        base.Initialize();
        _standardContentFeatures.Initialize();
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        // Undoes Initialize in reverse: the features are cleaned up while the base content and its
        // milestones are still there.
        _standardContentFeatures.Cleanup(entityLoaderService);
        _standardContentFeatures = null!;
        standardContentData = null!;
        standardContentSavedData = null!;
        base.Cleanup(entityLoaderService);
    }
}
