/*
 * Describes offers as stored data: their rewards, the condition that triggers them, their sale
 * period and their price. OfferData holds what both kinds share and turns the stored date texts
 * into DateTime values on first use. IAPOfferData adds a store product and GameCurrencyOfferData a
 * currency and cost, and each creates its own runtime offer.
 */
using System.Globalization;

namespace Vessick.Offers;

public interface IOfferData : IEntityData
{
    string[] RewardIds { get; }
    string ActivationConditionId { get; }

    /// <summary>Hours from its trigger for which an offer without dates is on sale.</summary>
    double OfferDuration { get; }

    /// <summary>
    /// Null when no date is set or when its text doesn't parse.
    /// </summary>
    DateTime? StartDate { get; }
    DateTime? EndDate { get; }
}

public interface IPurchasableOfferData : IOfferData, IPurchasableEntityData;

public interface IIAPOfferData : IPurchasableOfferData, IInAppPurchasableEntityData_Next;

public interface IGameCurrencyOfferData : IPurchasableOfferData
{
    string GameCurrencyId { get; }
    double Cost { get; }
}

/// <summary>What an offer promises, and when.</summary>
public abstract class OfferData : PurchasableEntityData, IPurchasableOfferData, ICheckedData
{
    /// <summary>
    /// Matched exactly, with leading zeros and a 24-hour clock: 9 in the morning must be written
    /// 09:00.
    /// </summary>
    public const string DateFormat = "yyyy/MM/dd HH:mm";

    [Stored, GuidReference(typeof(IRewardData))] private string[] _rewardIds = [];
    [Stored, GuidReference(typeof(IOfferConditionData))] private string _activationConditionId = "";
    [Stored] private double _offerDuration;
    [Stored] private string _startDate = "";
    [Stored] private string _endDate = "";

    private DateTime? _startDateTime;
    private DateTime? _endDateTime;

    /// <summary>
    /// Offers start out as NonConsumable; FindFaults reports one whose limit has since been set to
    /// something else.
    /// </summary>
    protected OfferData() => _purchaseLimit = PurchaseLimit.NonConsumable;

    public string[] RewardIds => _rewardIds;
    public string ActivationConditionId => _activationConditionId;
    public double OfferDuration => _offerDuration;
    /// <summary>
    /// A parsed date is kept in the field. A null result isn't, so blank or malformed text is
    /// parsed again at each read.
    /// </summary>
    public DateTime? StartDate => _startDateTime ??= Parse(_startDate);
    public DateTime? EndDate => _endDateTime ??= Parse(_endDate);

    public override ISavedData CreateSavedData(string instanceId) => new OfferSavedData(instanceId);

    public IEnumerable<string> FindFaults() =>
        PurchaseLimit == PurchaseLimit.NonConsumable ? [] : ["Attempting to configure offer as Consumable. All offers should be Non Consumable"];

    /// <summary>
    /// Blank text is a valid way to say "no date" and gives null silently; malformed text also
    /// gives null but logs an error. No time zone is applied, so the result's Kind is Unspecified.
    /// </summary>
    private static DateTime? Parse(string text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return null;
        if (DateTime.TryParseExact(text, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date))
            return date;
        Log.Error($"Error parsing dateTime string {text}. Check formatting matches: {DateFormat}");
        return null;
    }
}

[Record]
public class IAPOfferData : OfferData, IIAPOfferData
{
    [Stored] private string _iapName = "";

    /// <summary>
    /// The product id and the SKU id are the same stored name.
    /// </summary>
    public string InAppPurchaseId => _iapName;
    public string SKUId => _iapName;

    public override IEntity CreateEntity(string instanceId) => new IAPOffer(instanceId, id);
}

[Record]
public class GameCurrencyOfferData : OfferData, IGameCurrencyOfferData
{
    [Stored, GuidReference(typeof(ICurrencyData))] private string gameCurrencyId = "";
    [Stored] private double cost;

    public string GameCurrencyId => gameCurrencyId;
    public double Cost => cost;

    public override IEntity CreateEntity(string instanceId) => new GameCurrencyOffer(instanceId, id);
}

public abstract class OfferDataAsset<T> : RecordAsset<T> where T : OfferData, new();

[Record]
public class IAPOfferDataAsset : OfferDataAsset<IAPOfferData>;

[Record]
public class GameCurrencyOfferDataAsset : OfferDataAsset<GameCurrencyOfferData>;
