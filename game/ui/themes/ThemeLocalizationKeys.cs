/*
 * Holds the constant strings from which theme terms are put together, and the keywords that goal
 * texts carry. ThemeLocalizationService sets the theme's key before the name, description and
 * sprite patterns, while the event patterns start with a fixed part and take their {0} in the
 * middle.
 */
namespace Marrowby.UI;

/// <summary>The fixed parts of theme terms, and the keywords of goal texts.</summary>
public static class ThemeLocalizationKeys
{
    public const string MainGameThemeId = "Theme0000";
    /// <summary>
    /// Starts with a slash because the theme's key goes in front: with Theme0000 the term is
    /// "Theme0000/Name/{0}", and {0} takes an entity's id.
    /// </summary>
    public const string Name = "/Name/{0}";
    public const string GoalDescription = "/GoalDescription/{0}";
    public const string SpriteName = "/SpriteName/{0}";
    public const string EventMetaInfoKey = "EventMetaInfo";
    public const string EventName = "EventName";
    public const string EventHint = "EventHint";
    public const string EventTitle = "EventTitle";
    public const string EventStart = "EventStart";
    /// <summary>
    /// Comes out as "EventMetaInfo/{0}/EventName".
    /// </summary>
    public const string EventMetaInfoName = EventMetaInfoKey + "/{0}/" + EventName;
    public const string EventMetaInfoHint = EventMetaInfoKey + "/{0}/" + EventHint;
    public const string EventMetaInfoTitle = EventMetaInfoKey + "/{0}/" + EventTitle;
    public const string EventMetaInfoStart = EventMetaInfoKey + "/{0}/" + EventStart;

    /// <summary>
    /// From here on the values must match the keywords written in the goal texts, or the
    /// replacement finds nothing.
    /// </summary>
    public const string Amount = "amount";
    public const string RewardName = "reward_name";
    public const string TargetRewardName = "target_reward_name";
    public const string GeneratorName = "generator_name";
    public const string GeneratorAny = "generator_any";
    public const string GeneratorCount = "generator_count";
    public const string CollectorName = "collector_name";
    public const string CollectorAny = "collector_any";
    public const string UpgradeableCurrencyType = "upgradeable_currency_type";
    public const string UpgradeableCurrencyName = "upgradeable_currency_name";
    public const string UpgradeableCurrencyAny = "upgradeable_currency_any";
    public const string TradeName = "trade_name";
    public const string Duration = "duration";
    public const string DynamicAmount = "dynamic_amount";
    public const string CurrencySprite = "currency_sprite";
}
