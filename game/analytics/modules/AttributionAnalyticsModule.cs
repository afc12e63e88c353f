/*
 * Picks from the stream of events the few that the attribution service is told: some completed
 * levels, the end of the tutorial, a number of watched ads, and purchases. Initialise starts a
 * routine that waits for the sign-in, sets the user id, and only then starts the service. The id
 * is set again when the account changes and when the game comes back from a pause. SendEvent is
 * the entry for general events: it applies the filter, then looks for the ad milestone or a
 * purchase.
 */
using System.Collections;
using System.Globalization;
using Services;

namespace Vessick.Analytics;

/// <summary>Tells the attribution service who plays, of a few milestones, and of purchases.</summary>
public class AttributionAnalyticsModule(AnalyticsService analyticsService, IResolver resolver) : AnalyticsModule(analyticsService, resolver)
{
    public const string ProviderName = "Attribution";
    public const int NUM_OF_ADS_TO_TRIGGER_AD_WATCH_EVENT = 10;
    public const string InvalidPurchaseEventName = "__iapinvalid__";

    private readonly IUserAuthenticationService _authenticationService = resolver.Resolve<IUserAuthenticationService>();
    private Routine? _start;

    public override string GetProviderName => ProviderName;

    public override void Initialise() => _start = Routine.StartKept(StartOnceSignedIn());

    public override void DeInitialise()
    {
        base.DeInitialise();
        // UpdateUserId needs the analytics service, which the base has just cleared, so neither
        // the routine nor the subscription may outlive this call. If the sign-in never came there
        // is no subscription, and removing it does nothing.
        _start?.Stop();
        _authenticationService.OnAuthenticationChange -= UpdateUserId;
    }

    public override void OnApplicationPause(bool paused)
    {
        if (!paused)
            UpdateUserId();
    }

    public override void SendLevelCompleteEvent(int episodeCompleted)
    {
        // Episodes 1, 5, 10, 15 and so on are reported; 2, 3, 4 and 6 end here.
        if (episodeCompleted != 1 && episodeCompleted % 5 != 0)
            return;
        Log.Detail($"AttributionAnalyticsModule :: Sending Level Complete Event for level {episodeCompleted}");
        Attribution.Current.ReportEvent($"level_{episodeCompleted}_complete");
    }

    public override void SendTutorialCompleteEvent()
    {
        Log.Detail("AttributionAnalyticsModule :: Sending Tutorial Complete event");
        Attribution.Current.ReportEvent("tutorial_complete");
    }

    public override void SendEvent(string eventName, EventTable eventData, List<string>? providerFilter = null)
    {
        if (!IsValidProvider(providerFilter))
            return;
        // Asked only after the filter, because a yes also stores that the milestone was reported:
        // asked earlier, an event meant for others could use it up.
        if (HasJustReachedAds(NUM_OF_ADS_TO_TRIGGER_AD_WATCH_EVENT, eventName, eventData))
        {
            Log.Detail("AttributionAnalyticsModule :: Sending Watched10Ads event.");
            Attribution.Current.ReportEvent("watched_10_ads");
        }
        else if (eventName == AnalyticsConstants.PurchaseEvent)
        {
            SendPurchaseSuccessEvent(eventData);
        }
    }

    /// <summary>
    /// The currency lists are dropped; the name and the table alone decide what is sent.
    /// </summary>
    public override void SendEventWithCurrency(
        string eventName, EventTable eventData, List<EventTable> currencyEarned, List<EventTable> currencySpent, List<string>? providerFilter) =>
        SendEvent(eventName, eventData, providerFilter);

    /// <summary>
    /// A purchase without a currency is left out silently, so the error about a missing currency
    /// key can only come from a failed purchase.
    /// </summary>
    public override void SendPurchaseSuccessEvent(EventTable eventData)
    {
        if (!EventValueIsNull(eventData, AnalyticsConstants.Currency))
            SendPurchaseCompleteEvent(eventData, success: true);
    }

    public override void SendPurchaseFailedEvent(EventTable eventData) => SendPurchaseCompleteEvent(eventData, success: false);

    /// <summary>
    /// A failed purchase is reported like a good one, but under InvalidPurchaseEventName. A product
    /// that is present but null sends nothing and logs nothing.
    /// </summary>
    private static void SendPurchaseCompleteEvent(EventTable eventData, bool success)
    {
        // The parse only decides whether an error is logged. It does not stop the report, whose
        // price is the product's own LocalizedPrice.
        if (!CanParseProductPrice(eventData))
            Log.Error("Failed to parse the price for an IAP to use in Attribution Analytics. Using default value of 0.");
        if (!eventData.ContainsKey(AnalyticsConstants.Currency))
            Log.Error("Attribution analytics module eventData dictionary does not contain a key with name: 'currency'");
        else if (!eventData.TryGetValue(AnalyticsConstants.Product, out var value))
            Log.Error("Purchase data does not contain a product.");
        else if (value is StoreProduct product)
            Attribution.Current.ReportPurchase(new(product.ProductId, product.LocalizedPrice, product.IsoCurrencyCode, product.TransactionId), success ? null : InvalidPurchaseEventName);
        else if (value is not null)
            Log.Error($"SendPurchaseCompleteEvent: a {value.GetType().Name} is no product.");
    }

    /// <summary>
    /// Written and read in the invariant culture, so 4.99 does not turn into "4,99" on the way. A
    /// missing amount does not parse.
    /// </summary>
    private static bool CanParseProductPrice(EventTable eventData) => decimal.TryParse(
        Convert.ToString(eventData.GetValueOrDefault(AnalyticsConstants.Amount), CultureInfo.InvariantCulture), NumberStyles.Currency, CultureInfo.InvariantCulture, out _);

    /// <summary>
    /// The first id is set by hand, since the subscription after it only hears of later changes.
    /// The id is in place before Initialize is called.
    /// </summary>
    private IEnumerator StartOnceSignedIn()
    {
        yield return Wait.Until(_authenticationService.IsUserAuthenticated);
        UpdateUserId();
        _authenticationService.OnAuthenticationChange += UpdateUserId;
        Attribution.Current.Initialize();
    }

    /// <summary>
    /// Fits the signature of the event. The id passed in is ignored; the analytics service is asked
    /// instead, as on the other paths.
    /// </summary>
    private void UpdateUserId(string userId) => UpdateUserId();

    private void UpdateUserId() => Attribution.Current.SetCustomUserId(_analyticsService.GetCurrentUserId());
}
