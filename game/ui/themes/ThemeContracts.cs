namespace Marrowby.UI;

/// <summary>Names things as the theme of the loaded content calls them.</summary>
public interface IThemeLocalizationService : IService
{
    string? ThemeLocalizationKey { get; }

    /// <summary>Takes the theme of the content being loaded.</summary>
    void Configure();

    string DynamicName { get; }
    string DynamicGoalDescription { get; }
    string DynamicSpriteName { get; }

    string FormatInputWithCurrentTheme(string input) => string.Format(System.Globalization.CultureInfo.InvariantCulture, input, ThemeLocalizationKey);

    /// <summary>The entity's name under the current theme, or its id.</summary>
    string GetNameFromEntityId(string entityId);

    /// <summary>Fills the keywords of the goal text that is just being localized.</summary>
    void LocalizeGoal(IGoal goal);
}

/// <summary>The fixed parts of theme terms, and the keywords of goal texts.</summary>
public static class ThemeLocalizationKeys
{
    public const string MainGameThemeId = "Theme0000";
    public const string Name = "/Name/{0}";
    public const string GoalDescription = "/GoalDescription/{0}";
    public const string SpriteName = "/SpriteName/{0}";
    public const string EventMetaInfoKey = "EventMetaInfo";
    public const string EventName = "EventName";
    public const string EventHint = "EventHint";
    public const string EventTitle = "EventTitle";
    public const string EventMetaInfoName = EventMetaInfoKey + "/{0}/" + EventName;
    public const string EventMetaInfoHint = EventMetaInfoKey + "/{0}/" + EventHint;
    public const string EventMetaInfoTitle = EventMetaInfoKey + "/{0}/" + EventTitle;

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

/// <summary>A theme as something that other records can name.</summary>
public interface IThemeIdAsset
{
    string ThemeId { get; }
}

[Record]
public class ThemeIdAsset : DataAsset, IThemeIdAsset, IGuidReferenceableAsset
{
    [Stored] private string _themeId = "";

    public string ThemeId => _themeId;
    public string id => _themeId;
}

/// <summary>The live events that share one theme.</summary>
[Record]
public class ThemeIdEventSettingsIdPair
{
    [Stored, GuidReference(typeof(ThemeIdAsset))] public string themeId = "";
    [Stored] public string[] eventSettingsIds = [];
}

/// <summary>Which theme belongs to the main game and to each live event.</summary>
[Record]
public class ThemeIdDatabase : DataAsset, IThemeIdDatabase
{
    [Stored, GuidReference(typeof(ThemeIdAsset))] private string _mainGameTheme = "";
    [Stored] private ThemeIdEventSettingsIdPair[] _idPairs = [];

    public string MainGameTheme => _mainGameTheme;
    public ThemeIdEventSettingsIdPair[] IdPairs => _idPairs;

    public bool TryGetThemeIdFromEventSettingsId(string eventSettingsId, out string themeId)
    {
        foreach (var pair in _idPairs)
        {
            if (!pair.eventSettingsIds.Contains(eventSettingsId))
                continue;
            themeId = pair.themeId;
            return true;
        }
        themeId = "";
        return false;
    }
}
