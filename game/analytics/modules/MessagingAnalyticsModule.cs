/*
 * Passes three milestones on to NetworkInitializer.MessagingAnalyticsClient. Level and tutorial
 * completion come through their own overrides, while the tenth ad is recognised inside SendEvent
 * from the event's name and table. The client is looked up at each call, so a milestone that
 * arrives while it is null is dropped, not queued.
 */
namespace Vessick.Analytics;

/// <summary>Tells the messaging service of three milestones: the fifth episode, the tutorial's end, ten ads.</summary>
public class MessagingAnalyticsModule(AnalyticsService analyticsService, IResolver resolver) : AnalyticsModule(analyticsService, resolver)
{
    public const string ProviderName = "Messaging";
    public const int NUM_OF_ADS_TO_TRIGGER_AD_WATCH_EVENT = 10;

    public override string GetProviderName => ProviderName;

    public override void SendLevelCompleteEvent(int episodeCompleted)
    {
        // Equality, not a threshold: episode 5 is reported, 4 and 6 are not.
        if (episodeCompleted != 5)
            return;
        Log.Detail("MessagingAnalyticsModule :: Sending LevelComplete event to Messaging.");
        NetworkInitializer.MessagingAnalyticsClient?.SendLevelCompleteEvent();
    }

    public override void SendTutorialCompleteEvent()
    {
        Log.Detail("AnalyticsService :: Sending TutorialComplete event to Messaging.");
        NetworkInitializer.MessagingAnalyticsClient?.SendTutorialCompleteEvent();
    }

    public override void SendEvent(string eventName, EventTable eventData, List<string>? providerFilter = null)
    {
        // The ad check stands last, so it does not run for a filtered-out provider or a missing
        // client.
        if (!IsValidProvider(providerFilter) || NetworkInitializer.MessagingAnalyticsClient is not { } client
            || !HasJustReachedAds(NUM_OF_ADS_TO_TRIGGER_AD_WATCH_EVENT, eventName, eventData))
            return;
        Log.Detail("MessagingAnalyticsModule :: Sending Watched10Ads event to Messaging.");
        client.SendWatchedTenAdsEvent();
    }
}
