/*
 * Defines the events for currency movements and opened gachas, along with the enums and the reward
 * entry they carry. An event is constructed empty, filled by Initialize, and then read through
 * EventName and EventContent. Its values rest in [Stored] fields, and EventContent builds a new
 * table from them at each call, turning enums and rewards into simple values. The key constants
 * are the names used in that table, so changing one changes what is reported.
 */
using System.Globalization;

namespace Plovent.Zubrak;

// The collector's kinds of events about what a player earns and spends.

public enum CurrencyFlow { Received = 0, Spent = 1 }

/// <summary>
/// Unused is 0 and therefore the category of an event on which Initialize has not run.
/// </summary>
public enum CurrencyCategory { Unused = 0, MainGame = 1, Event = 2 }

[Record]
public class CurrencyEvent : ZubrakEventBase
{
    public const string AMOUNT_BASE_KEY = "amountBase";
    public const string AMOUNT_EXP_KEY = "amountExp";
    public const string CURRENCY_NAME_KEY = "currencyName";
    public const string DIRECTION_KEY = "direction";
    public const string SOURCE_KEY = "source";
    public const string SUBSOURCE_KEY = "subsource";
    public const string ITEM_TYPE_KEY = "itemType";
    public const string ITEM_SUBTYPE_KEY = "itemSubtype";
    public const string ITEM_NAME_KEY = "itemName";
    public const string CURRENCY_BALANCE_BASE_KEY = "currencyBalanceBase";
    public const string CURRENCY_BALANCE_EXP_KEY = "currencyBalanceExp";
    public const string ITEM_COUNT_KEY = "itemCount";
    public const string ITEM_DISPLAY_NAME_KEY = "itemDisplayName";

    /// <summary>
    /// Base and exp are kept and reported as two separate entries, here and for the balance;
    /// nothing in this class combines or normalises them.
    /// </summary>
    [Stored] private double _amountBase;
    [Stored] private int _amountExp;
    [Stored] private string? _currencyName;
    /// <summary>
    /// Received is the default value, so direction reads true until Initialize sets a flow.
    /// </summary>
    [Stored] private CurrencyFlow _flow;
    [Stored] private string? _source;
    [Stored] private string? _subsource;
    [Stored] private string? _itemType;
    [Stored] private CurrencyCategory _category;
    [Stored] private string? _itemName;
    [Stored] private double _currencyBalanceBase;
    [Stored] private int _currencyBalanceExp;
    [Stored] private int _itemCount;
    [Stored] private string? _itemDisplayName;

    public override string EventName => "currency";

    /// <summary>
    /// Several neighbouring parameters are strings, so swapped arguments still compile: source,
    /// subsource and itemType come before the category, itemName after it. Values are stored
    /// unchecked, and a second call overwrites them all.
    /// </summary>
    public virtual void Initialize(
        double amountBase, int amountExp, string currencyName, CurrencyFlow flow, string source, string subsource, string itemType,
        CurrencyCategory category, string itemName, double currencyBalanceBase, int currencyBalanceExp, int itemCount, string itemDisplayName)
    {
        _amountBase = amountBase;
        _amountExp = amountExp;
        _currencyName = currencyName;
        _flow = flow;
        _source = source;
        _subsource = subsource;
        _itemType = itemType;
        _category = category;
        _itemName = itemName;
        _currencyBalanceBase = currencyBalanceBase;
        _currencyBalanceExp = currencyBalanceExp;
        _itemCount = itemCount;
        _itemDisplayName = itemDisplayName;
    }

    /// <summary>
    /// The flow is reduced to a bool, true for Received and false for Spent. In the subtype,
    /// MainGame and Unused have arms of their own; any other value, Event included, is reported as
    /// "event".
    /// </summary>
    public override EventTable EventContent() => new()
    {
        [AMOUNT_BASE_KEY] = _amountBase,
        [AMOUNT_EXP_KEY] = _amountExp,
        [CURRENCY_NAME_KEY] = _currencyName,
        [DIRECTION_KEY] = _flow == CurrencyFlow.Received,
        [SOURCE_KEY] = _source,
        [SUBSOURCE_KEY] = _subsource,
        [ITEM_TYPE_KEY] = _itemType,
        [ITEM_SUBTYPE_KEY] = _category switch { CurrencyCategory.MainGame => "mainGame", CurrencyCategory.Unused => "", _ => "event" },
        [ITEM_NAME_KEY] = _itemName,
        [CURRENCY_BALANCE_BASE_KEY] = _currencyBalanceBase,
        [CURRENCY_BALANCE_EXP_KEY] = _currencyBalanceExp,
        [ITEM_COUNT_KEY] = _itemCount,
        [ITEM_DISPLAY_NAME_KEY] = _itemDisplayName,
    };
}

/// <summary>
/// A default entry, such as an unfilled array element, bypasses the constructor and prints as ",0".
/// </summary>
public struct GachaRewardEntry(string item, int amount)
{
    [Stored] private string _item = item;
    [Stored] private int _amount = amount;

    /// <summary>
    /// Item "gem" with amount 3 gives "gem,3". The invariant culture keeps the number's format
    /// independent of the player's locale.
    /// </summary>
    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"{_item},{_amount}");
}

[Record]
public class GachaOpenedEvent : ZubrakEventBase
{
    public const string SOURCE_KEY = "source";
    public const string ITEM_TYPE_KEY = "itemType";
    public const string ITEM_NAME_KEY = "itemName";
    public const string SUBSOURCE_KEY = "subsource";
    public const string REWARD_KEY = "reward";

    [Stored] private string? _source;
    [Stored] private string? _itemType;
    [Stored] private string? _itemName;
    [Stored] private GachaRewardEntry[]? _rewards;
    [Stored] private string? _subsource;

    public override string EventName => "gachaOpened";

    /// <summary>
    /// Keeps the array itself, not a copy, so replacing an entry before EventContent runs changes
    /// the report.
    /// </summary>
    public virtual void Initialize(string source, string itemType, string itemName, GachaRewardEntry[]? rewards, string subsource) =>
        (_source, _itemType, _itemName, _rewards, _subsource) = (source, itemType, itemName, rewards, subsource);

    /// <summary>
    /// Rewards are flattened into one string: gem with 3 and gold with 50 give "gem,3|gold,50". A
    /// null array is treated like an empty one. Item names need to be free of commas and bars if
    /// the string is to be split again.
    /// </summary>
    public override EventTable EventContent() => new()
    {
        [SOURCE_KEY] = _source,
        [ITEM_TYPE_KEY] = _itemType,
        [ITEM_NAME_KEY] = _itemName,
        [SUBSOURCE_KEY] = _subsource,
        [REWARD_KEY] = string.Join('|', _rewards ?? []),
    };
}
