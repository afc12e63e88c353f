/*
 * Turns contents, currencies and cards into the short texts and levels that reports use.
 */
namespace Vessick.Analytics;

/// <summary>What reports call a content.</summary>
public static class IContentExtensions
{
    /// <summary>
    /// Falls back to "mainGame" for null, for content that is no event, and for an event without
    /// settings or id.
    /// </summary>
    public static string GetAnalyticsContentId(this IContent? content) => (content as IEventContent)?.eventSettings?.instanceId ?? AnalyticsConstants.MainGame;
}

/// <summary>What the summaries of rewards call a currency.</summary>
public static class ICurrencyExtensions
{
    /// <summary>
    /// The first match wins, so a card is named by its kind before its tags are looked at. The call
    /// on card picks the overload for cards below, not this method again.
    /// </summary>
    public static string GetAnalyticsItemType(this ICurrency currency) => currency switch
    {
        IUpgradeableCurrency card => card.GetAnalyticsItemType(),
        _ when currency.HasTag(CurrencyEventData.SoftTag) => "soft",
        _ when currency.HasTag(CurrencyEventData.GameTag) => "game",
        _ when currency.HasTag(CurrencyEventData.HardTag) => "hard",
        _ when currency.HasTag(CurrencyEventData.BattleTag) => "battle",
        _ when currency.HasTag(CurrencyEventData.TimeSkipTag) => "timeskip",
        _ => "Unknown " + currency.currencyData.id,
    };

    /// <summary>
    /// Whatever is not a card has level 0.
    /// </summary>
    public static int GetAnalyticsItemLevel(this ICurrency currency) => currency is IUpgradeableCurrency card ? card.GetAnalyticsItemLevel() : 0;

    public static bool HasTag(this ICurrency currency, string tag) => currency.CurrencyHasTag(tag);
}

/// <summary>What the summaries of rewards call a card.</summary>
public static class IUpgradeableCurrencyExtensions
{
    public static string GetAnalyticsItemType(this IUpgradeableCurrency card) => card switch
    {
        { IsCharacter: true } => "Character",
        { IsGenerator: true } => "Business",
        { IsCollector: true } => "Collector",
        _ => card.IsBattleWeapon() ? "Battle Weapon" : "cards",
    };

    public static int GetAnalyticsItemLevel(this IUpgradeableCurrency card) => card.upgradeableCurrencySavedData.upgradeLevel;
}
