/*
 * Passes consent and events on to the backend's analytics collector, which it looks up anew at
 * each use and of which it keeps no state. UpdateAnalyticsCollection is the one entry that handles
 * both answers to the consent question, by way of the start and stop methods.
 */
using Harrowdell.Networking.Interfaces;
using Plovent.Zubrak;
using Services;

namespace Harrowdell.Networking.AmbrelGameServices;

/// <summary>Switches the backend's analytics by the player's consent and hands it events.</summary>
public class NexoAnalyticsClient : NetworkingSingleton<NexoAnalyticsClient>, IAnalyticsClient, INetworkingErrorHandler
{
    /// <summary>Never raised: nobody misses analytics.</summary>
    public event Action<string>? OnFatalNetworkingError { add { } remove { } }

    private static IAnalyticsCollector Analytics => Backend.Current.Analytics;

    public void StartAnalyticsCollection(bool userGaveConsent)
    {
        // Without consent this does nothing; it doesn't stop a collection that is running.
        if (userGaveConsent)
            Analytics.Start();
    }

    public void StopAnalyticsCollection(bool requestDataDeletion)
    {
        // Stopped before the deletion is requested, so that no new event follows the request.
        Analytics.Stop();
        if (requestDataDeletion)
            RequestDataDeletion();
    }

    /// <summary>Leaves no event: none recorded, none waiting, none on its way.</summary>
    public void RequestDataDeletion()
    {
        // Events still waiting in the dispatcher go first, or they could be sent after the
        // deletion; without a dispatcher in the scenes this step is skipped.
        GameHost.Current.Scenes.Find<ZubrakDispatcher>()?.DiscardEvents();
        Analytics.RequestDeletion();
    }

    public void UpdateAnalyticsCollection(bool userGaveConsent, bool requestDataDeletion)
    {
        // With consent, requestDataDeletion is ignored.
        if (userGaveConsent)
            StartAnalyticsCollection(true);
        else
            StopAnalyticsCollection(requestDataDeletion);
    }

    public void SendEvent(string eventName) => Analytics.Record(eventName);

    public void SendEvent(string eventName, Dictionary<string, object> eventData) => Analytics.Record(eventName, eventData);

    public void FlushEvents() => Analytics.Flush();

    protected override void Started()
    {
        Log.Info($"Ambrel analytics session ID {Analytics.SessionId}");
        Log.Info($"Ambrel privacy URL {Analytics.PrivacyAddress}");
    }
}
