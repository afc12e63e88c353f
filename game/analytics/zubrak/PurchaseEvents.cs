/*
 * Carries the facts of a purchase, completed or failed, into the analytics queue. A caller fills
 * an event through its own Initialize, which hands the six order values to SetOrder; the
 * dispatcher then stamps it through the inherited two-argument Initialize. When the table is first
 * built, EventContent joins the order fields with those of the outcome through OrderAnd. The
 * fields must be set before that, since GetEventData keeps the table it built and later changes do
 * not reach it.
 */
namespace Plovent.Zubrak;

/// <summary>What is told of a purchase for money, however it ended.</summary>
public abstract class PurchaseEventBase : ZubrakEventBase
{
    public const string ITEM_TYPE_KEY = "itemType";
    public const string ITEM_NAME_KEY = "itemName";
    public const string ITEM_AMOUNT_KEY = "itemAmount";
    public const string REVENUE_KEY = "revenue";
    public const string CURRENCY_KEY = "currency";
    public const string TRANSACTION_ID_KEY = "transactionId";
    public const string PROMO_UID_KEY = "promoUid";

    [Stored] private string? _itemType;
    [Stored] private string? _itemName;
    [Stored] private int _itemAmount;
    [Stored] private float _revenue;
    [Stored] private string? _currency;
    [Stored] private string? _transactionId;
    /// <summary>
    /// Neither SetOrder nor OrderAnd touches this field: both heirs set it in Initialize and add it
    /// in EventContent, and a new heir must do the same or the key is missing.
    /// </summary>
    [Stored] protected string? _promoUid;

    protected void SetOrder(string itemType, string itemName, int itemAmount, float revenue, string currency, string transactionId) =>
        (_itemType, _itemName, _itemAmount, _revenue, _currency, _transactionId) = (itemType, itemName, itemAmount, revenue, currency, transactionId);

    /// <summary>
    /// Both heirs pass keys that differ from the six here. A field that is still null goes out as
    /// empty text, because AddEventData converts it when the table is merged.
    /// </summary>
    protected EventTable OrderAnd(EventTable rest) => new(new EventTable
    {
        [ITEM_TYPE_KEY] = _itemType,
        [ITEM_NAME_KEY] = _itemName,
        [ITEM_AMOUNT_KEY] = _itemAmount,
        [REVENUE_KEY] = _revenue,
        [CURRENCY_KEY] = _currency,
        [TRANSACTION_ID_KEY] = _transactionId,
    }.Concat(rest));
}

[Record]
public class PurchaseEvent : PurchaseEventBase
{
    public const string TOKEN_KEY = "token";
    public const string IS_GROSS_KEY = "isGross";
    public const string CITY_KEY = "city";
    public const string REGION_KEY = "region";
    public const string COUNTRY_KEY = "country";

    [Stored] private string? _token;
    [Stored] private bool _isGross;
    [Stored] private string? _city;
    [Stored] private string? _region;
    [Stored] private string? _country;

    public override string EventName => "purchase";

    public virtual void Initialize(
        string itemType, string itemName, int itemAmount, float revenue, string currency, string transactionId,
        string token, bool isGross, string promoUid, string city, string region, string country)
    {
        SetOrder(itemType, itemName, itemAmount, revenue, currency, transactionId);
        (_token, _isGross, _promoUid, _city, _region, _country) = (token, isGross, promoUid, city, region, country);
    }

    public override EventTable EventContent() => OrderAnd(new()
    {
        [TOKEN_KEY] = _token,
        [IS_GROSS_KEY] = _isGross,
        [PROMO_UID_KEY] = _promoUid,
        [CITY_KEY] = _city,
        [REGION_KEY] = _region,
        [COUNTRY_KEY] = _country,
    });
}

[Record]
public class PurchaseFailedEvent : PurchaseEventBase
{
    public const string FAILURE_REASON_KEY = "failureReason";

    [Stored] private string? _failureReason;

    public override string EventName => "purchaseFailed";

    /// <summary>
    /// The last four arguments are all strings, so two that are swapped still compile and end up
    /// under each other's key.
    /// </summary>
    public virtual void Initialize(
        string itemType, string itemName, int itemAmount, float revenue,
        string currency, string transactionId, string promoUid, string failureReason)
    {
        SetOrder(itemType, itemName, itemAmount, revenue, currency, transactionId);
        (_promoUid, _failureReason) = (promoUid, failureReason);
    }

    public override EventTable EventContent() => OrderAnd(new() { [PROMO_UID_KEY] = _promoUid, [FAILURE_REASON_KEY] = _failureReason });
}
