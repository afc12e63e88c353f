/*
 * Builds the table of values that reports one change of a currency. The constructor sorts the
 * currency into name, type and subtype through GetItemTypeAndSubtype, splits the amount and the
 * new balance into base and exponent through DoubleParts, and enters both with the ids and texts
 * it was given. The work is done once, at construction; GetCurrencyTable only hands the result
 * over.
 */
namespace Vessick.Analytics;

/// <summary>A number as a base and a power of ten: the amounts of this game outgrow every column of a report.</summary>
public readonly record struct DoubleParts(double Base, int Exp)
{
    public static DoubleParts FromDouble(double value)
    {
        if (value == 0 || !double.IsFinite(value))
            return new(0, 1);
        // Log10 of a negative number is NaN, so a loss keeps exponent 0 and its full value as
        // base: 2500 gives (2.5, 3), 0.05 gives (5, -2), but -2500 gives (-2500, 0).
        var exponent = value < 0 ? 0 : (int)Math.Floor(Math.Log10(value));
        return new(value / Math.Pow(10, exponent), exponent);
    }
}

/// <summary>What a report says about one change of a currency.</summary>
public class CurrencyEventData
{
    public const string GameTag = "shrd_tag_currency_game";
    public const string SoftTag = "shrd_tag_currency_soft";
    public const string HardTag = "shrd_tag_currency_hard";
    public const string BattleTag = "shrd_tag_currency_battle";
    public const string TimeSkipTag = "shrd_tag_currency_timeskip";

    private readonly EventTable currencyData;

    public CurrencyEventData(string currencyId, double amount, string localisedName, ICurrency currency, double currencyBalance, string? details, string? transactionId)
    {
        var (name, type, subType) = GetItemTypeAndSubtype(currency);
        var (change, balance) = (DoubleParts.FromDouble(amount), DoubleParts.FromDouble(currencyBalance));
        currencyData = new()
        {
            ["currencyName"] = name,
            ["amountBase"] = change.Base,
            ["amountExp"] = change.Exp,
            ["currencyBalanceBase"] = balance.Base,
            ["currencyBalanceExp"] = balance.Exp,
            ["itemType"] = type,
            ["itemName"] = currencyId,
            ["itemSubType"] = subType,
            ["itemCount"] = 0,
            ["itemDisplayName"] = localisedName,
            [AnalyticsConstants.Details] = details,
            ["transactionId"] = transactionId,
        };
    }

    /// <summary>
    /// Hands out the table itself and no copy, so what a caller adds or changes stays in it.
    /// </summary>
    public EventTable GetCurrencyTable() => currencyData;

    /// <summary>The first tag that names a kind of currency decides; what has only other tags is a card.</summary>
    public static (string Name, string Type, string SubType) GetItemTypeAndSubtype(ICurrency currency)
    {
        // Without tags, null or empty, even the name stays blank and the id is not used in its
        // place.
        if (currency.tagDatas is not { Length: > 0 } tags)
            return ("", "", "");
        var id = currency.instanceId;
        if (tags.Select(static tag => LabelOf(tag?.id)).FirstOrDefault(static label => label is not null) is not { } kind)
            return (id, "card", currency is IUpgradeableCurrency card ? KindOf(card) : "");
        // Only a time skip gets a subtype here, the text after the last underscore of its id:
        // "skip_60" gives "60". An id without an underscore, or with its only one in front, gives
        // "".
        return (kind, kind, kind == "timeskip" && id.LastIndexOf('_') is > 0 and var last ? id[(last + 1)..] : "");
    }

    private static string? LabelOf(string? tag) => tag switch
    {
        HardTag => "hardCurrency",
        BattleTag => "battleCurrency",
        SoftTag => "softCurrency",
        GameTag => "idleCurrency",
        TimeSkipTag => "timeskip",
        _ => null,
    };

    /// <summary>
    /// The first match wins, so the order counts: a card that is both vehicle and character is
    /// reported as vehicle.
    /// </summary>
    private static string KindOf(IUpgradeableCurrency card) => card switch
    {
        _ when card.IsVehicleCurrency() => "vehicle",
        _ when card.IsDecorCurrency() => "decor",
        { IsCharacter: true } => "character",
        { IsGenerator: true } => "generator",
        _ when card.IsBattleWeapon() => "weapon",
        { IsCollector: true } => "collector",
        _ => "",
    };
}
