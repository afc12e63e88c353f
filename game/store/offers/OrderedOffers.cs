using System.Text.Json;

namespace Vessick.Offers;

/// <summary>What an offer promised when it was ordered, and the record that knows whether it was bought.</summary>
public sealed record OrderedOffer(string SavedId, CurrencyAmount[] Rewards);

/// <summary>
/// Keeps the promises of ordered offers, one for each product. The store may answer when the player has left the live event that
/// made the offer; then the promise is paid where the player is.
/// </summary>
internal static class OrderedOffers
{
    private const string OrderedOffersKey = "GameData/OrderedOffers";

    private static readonly JsonSerializerOptions WithFields = new() { IncludeFields = true };

    public static void Remember(this IResolver resolver, IAPOffer offer)
    {
        var ordered = Load();
        ordered[offer.InAppPurchaseId] = new OrderedOffer(((OfferSavedData)offer.OfferSavedData).savedId, offer.GetPromises(resolver));
        Preferences.SetString(OrderedOffersKey, JsonSerializer.Serialize(ordered, WithFields));
        Preferences.Save();
    }

    /// <summary>None when something of it exists only in the offer's own content.</summary>
    public static OrderedOffer? FindOrderedOffer(this IResolver resolver, string iapName) =>
        Load().GetValueOrDefault(iapName) is { } ordered
        && Array.TrueForAll(ordered.Rewards, reward => resolver.Resolve<ICurrencyService>().IsLoaded(reward.currencyId)) ? ordered : null;

    /// <summary>Pays for the order that is being redeemed.</summary>
    public static void Pay(this IResolver resolver, OrderedOffer ordered, string iapName)
    {
        resolver.Resolve<ICurrencyService>().Grant(ordered.Rewards, "", Purchasable.IAPAnalyticsSubsource, iapName, "");
        var offer = new OfferSavedData(ordered.SavedId);
        offer.Inject(resolver);
        if (offer.Triggered)
            offer.SetPurchased();
        else
            offer.Delete(); // Its event is over, and its records are gone.
        PurchaseManager.Instance.RedeemPurchase(iapName);
    }

    private static Dictionary<string, OrderedOffer> Load()
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, OrderedOffer>>(Preferences.GetString(OrderedOffersKey, "{}"), WithFields) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }
}
