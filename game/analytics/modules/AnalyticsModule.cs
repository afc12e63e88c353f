/*
 * Gives every collector the same set of calls, with empty bodies that a subclass overrides where
 * it has something to tell. The constructor hooks SendEvent and OnApplicationPause to the
 * service's actions, and DeInitialise unhooks them; the other calls are not hooked up here. The
 * helpers at the end answer what several modules ask: whether a value is missing, whether an ad
 * milestone was just reached, and whether a filter lets this module through.
 */
namespace Vessick.Analytics;

/// <summary>Passes on to one collector what it wants to know. Every module is told everything, and does nothing unless it says otherwise.</summary>
public abstract class AnalyticsModule
{
    protected AnalyticsService _analyticsService;
    protected IResolver _resolver;

    protected AnalyticsModule(AnalyticsService analyticsService, IResolver resolver)
    {
        _analyticsService = analyticsService;
        _resolver = resolver;
        // From here on events can arrive, even before Initialise has run. The virtual methods are
        // hooked, so an override is what gets called.
        analyticsService.sendEventAction += SendEvent;
        analyticsService.onApplicationPauseAction += OnApplicationPause;
    }

    /// <summary>The name by which a filter means this module.</summary>
    public abstract string GetProviderName { get; }

    public virtual void Initialise() { }

    /// <summary>
    /// Call it once, as the last thing: it clears both fields, so a second call would fail on the
    /// null service, and so would an override that still needs it after calling this.
    /// </summary>
    public virtual void DeInitialise()
    {
        _analyticsService.sendEventAction -= SendEvent;
        _analyticsService.onApplicationPauseAction -= OnApplicationPause;
        _analyticsService = null!;
        _resolver = null!;
    }

    public virtual void SendInstallEvent() { }
    public virtual void SendSessionBeginEvent() { }
    public virtual void SendSessionEndEvent() { }
    public virtual void SendLevelCompleteEvent(int episodeCompleted) { }
    public virtual void SendTutorialCompleteEvent() { }
    public virtual void SendDialogSequenceEvent(DialogSequenceAnalyticsData data) { }
    public virtual void SendQuestProgressionEvent(QuestProgressionAnalyticsData data) { }
    public virtual void SendContentSummaryEvent(string contentType, string source, string rewardTier, string leaderboardStanding, CurrencyAmount[] rewardItems) { }
    public virtual void SendPurchaseSuccessEvent(EventTable eventData) { }
    public virtual void SendPurchaseFailedEvent(EventTable eventData) { }
    public virtual void SendBattleEvent(string battleId, BattleType battleType, BattleResult result) { }
    public virtual void SendEventMilestoneCompleteEvent(EventTable eventData) { }
    public virtual void SendSwitchWorldEvent(EventTable eventData) { }
    public virtual void SendLoadCompleteEvent(float totalLoadTimeInMilliseconds, string loadLocation, IReadOnlyCollection<LoadPhaseData> loadPhaseDatas) { }
    public virtual void SendEvent(string eventName, EventTable eventData, List<string>? providerFilter = null) { }

    public virtual void SendEventWithCurrency(
        string eventName, EventTable eventData, List<EventTable> currencyEarned, List<EventTable> currencySpent, List<string>? providerFilter)
    {
    }

    public virtual void OnApplicationPause(bool paused) { }

    protected static bool EventValueIsNull(EventTable eventData, string key) => eventData.GetValueOrDefault(key) is null;

    /// <summary>Whether a completed ad is the first that makes them so many. An ad is counted after it is reported, also one that was broken off.</summary>
    protected bool HasJustReachedAds(int ads, string eventName, EventTable eventData)
    {
        // One flag for each provider, whatever the number of ads: a module that asks for a second
        // milestone would find it already reported.
        var reported = AnalyticsPrefs.AdMilestoneReported + GetProviderName;
        // The ad at hand is not yet in the stored count, hence the + 1: for 10 ads a count of 9 is
        // enough. A higher count passes too, because ads that were broken off can carry it past 9
        // without a completed one.
        if (eventName != AnalyticsConstants.ActionEvent || eventData.GetValueOrDefault(AnalyticsConstants.Name) is not AnalyticsConstants.VideoAdComplete
            || QvPlayerPrefs.GetInt(AnalyticsPrefs.NumOfAdsWatchedByUser) + 1 < ads || QvPlayerPrefs.GetBool(reported))
            return false;
        QvPlayerPrefs.SetBool(reported, true);
        return true;
    }

    /// <summary>
    /// No filter lets every module through, an empty list none.
    /// </summary>
    protected bool IsValidProvider(List<string>? providerFilter) => providerFilter?.Contains(GetProviderName) ?? true;
}
