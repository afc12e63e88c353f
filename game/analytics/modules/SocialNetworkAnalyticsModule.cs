/*
 * Activates the social network's SDK at start and logs successful purchases to it. If the SDK is
 * already initialised, Initialise activates it at once; otherwise activation waits for
 * InitCallback, which checks the state again because the attempt may have failed. A failure is
 * logged and not retried here.
 */
using Services;

namespace Vessick.Analytics;

/// <summary>Tells the social network that the game was started, and of purchases.</summary>
public class SocialNetworkAnalyticsModule(AnalyticsService analyticsService, IResolver resolver) : AnalyticsModule(analyticsService, resolver)
{
    public const string ProviderName = "SocialNetwork";

    public override string GetProviderName => ProviderName;

    public override void Initialise()
    {
        if (SocialNetwork.Current.IsInitialized)
            SocialNetwork.Current.ActivateApp();
        else
            SocialNetwork.Current.Initialize(InitCallback, OnApplicationPause);
    }

    public override void SendPurchaseSuccessEvent(EventTable? eventData)
    {
        if (eventData is not { Count: > 0 })
        {
            Log.Error("[SocialNetworkAnalyticsModule] SendPurchaseSuccessEvent: eventData is null or has no keys.");
            return;
        }
        string[] keys = [AnalyticsConstants.Amount, AnalyticsConstants.Currency, AnalyticsConstants.ProductId];
        // Only these three entries are passed on. A key missing from the table is sent with a null
        // value instead of stopping the report.
        SocialNetwork.Current.LogAppEvent("iap_custom", 0, keys.ToDictionary(static key => key, key => eventData.GetValueOrDefault(key)));
    }

    private static void InitCallback()
    {
        if (SocialNetwork.Current.IsInitialized)
            SocialNetwork.Current.ActivateApp();
        else
            Log.Info("Failed to Initialize the SocialNetwork SDK");
    }
}
