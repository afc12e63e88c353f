using System.Globalization;
using Plovent.Tools.Common;
using Keys = Marrowby.UI.ThemeLocalizationKeys;

namespace Marrowby.UI;

/// <summary>Holds the theme of the loaded content, builds its terms and fills the keywords of goal texts.</summary>
public class ThemeLocalizationService : IThemeLocalizationService
{
    private IAssetDatabaseProvider? _databaseProvider;

    public string? ThemeLocalizationKey { get; private set; }

    public string DynamicName => ManualName(ThemeLocalizationKey);
    public string DynamicGoalDescription => ManualGoalDescription(ThemeLocalizationKey);
    public string DynamicSpriteName => ManualSpriteName(ThemeLocalizationKey);

    public static string ManualName(string? key) => key + Keys.Name;

    public static string ManualGoalDescription(string? key) => key + Keys.GoalDescription;

    public static string ManualSpriteName(string? key) => key + Keys.SpriteName;

    /// <summary>Joins tags to "a, b or c"; without a transformer each tag stands for itself.</summary>
    public static string GoalTargetStringBuilder(string[]? tags, string delimiter, string finalDelimiter, Func<string, string>? tagTransformer)
    {
        if (tags is not { Length: > 0 })
            return "";
        var names = tagTransformer is null ? tags : Array.ConvertAll(tags, tag => tagTransformer(tag));
        return names.Length == 1 ? names[0] : string.Join(delimiter, names[..^1]) + finalDelimiter + names[^1];
    }

    public void Inject(IResolver resolver) => _databaseProvider = resolver.Resolve<IAssetDatabaseProvider>();

    public void Initialize(Action<IService>? onInitialized) { }

    public void Cleanup() => ThemeLocalizationKey = "";

    public void Configure() => ThemeLocalizationKey = _databaseProvider?.CurrentThemeAssetDatabase?.ThemeId;

    public string GetNameFromEntityId(string entityId) => QvTranslation.Get(DynamicName, entityId, [entityId]);

    public string TagIdToName(string tagId) => GetNameFromEntityId(tagId);

    public string GoalTargetStringBuilder(string[]? tags, string delimiter, string finalDelimiter) =>
        GoalTargetStringBuilder(tags, delimiter, finalDelimiter, TagIdToName);

    public void LocalizeGoal(IGoal goal) => ReplaceKeywordsForGoal(goal);

    private static void Replace(string keyword, string value) => QvTranslation.ReplaceKeyword(keyword, value);

    private static void ReplaceDuration(double milliseconds) =>
        Replace(Keys.Duration, Utils.TimeFormat.TimerOutput(TimeSpan.FromMilliseconds(milliseconds)));

    private static void ReplaceDynamicAmount(double dynamicAmount) => Replace(Keys.DynamicAmount, NumberFormatter.FormatDouble(dynamicAmount, false));

    private void ReplaceKeywordsForGoal(IGoal? goal)
    {
        if (goal is null)
            return;
        if (goal is HitGeneratorUnitTargetsGoal)
        {
            Replace(Keys.Amount, goal.targetProgression.ToString(CultureInfo.CurrentCulture));
            return;
        }
        // A card's first level counts as one more than the upgrades to it.
        Replace(Keys.Amount, NumberFormatter.FormatDouble(goal.goalData.amount + (goal is GetUpgradesForCurrencyTypeGoal ? 1 : 0), true));
        ReplaceKeywordsOfKind(goal, goal.goalData);
    }

    // The more special kinds stand before those that they derive from.
    private void ReplaceKeywordsOfKind(IGoal goal, IGoalData data)
    {
        switch (data)
        {
            case CollectRewardTypeGoalData reward:
                ReplaceTargetRewardName(reward.targetRewardId);
                Replace(Keys.RewardName, reward.targetRewardId);
                break;
            case CollectFromGeneratorTypeGoalData generator:
                ReplaceGeneratorName(generator.any ? Keys.GeneratorAny : generator.generatorId);
                ReplaceCurrencySprite(Keys.GeneratorAny);
                break;
            case GeneratorTypeGoalData generator:
                ReplaceGeneratorName(generator.generatorId);
                break;
            case GetGeneratorUnitsForGeneratorsGoalData generators:
                Replace(Keys.GeneratorCount, generators.generatorAmount.ToString(CultureInfo.CurrentCulture));
                break;
            case CollectFromCollectorTypeGoalData collector:
                ReplaceCollectorName(collector.any ? Keys.CollectorAny : collector.collectorId);
                ReplaceCurrencySprite(Keys.CollectorAny);
                break;
            case CollectUpgradeableCurrencyTypeGoalData card:
                ReplaceUpgradableCurrencyName(card.any ? Keys.UpgradeableCurrencyAny : card.currencyId);
                ReplaceCurrencySprite(Keys.UpgradeableCurrencyAny);
                break;
            case DynamicCollectCurrencyTypeGoalData collected:
                ReplaceCurrencySprite(collected.currencyId);
                ReplaceDuration(collected.duration);
                ReplaceDynamicAmount(goal.targetProgression);
                break;
            case GetUpgradesForCurrencyTypeGoalData card:
                ReplaceCurrencySprite(card.currencyId);
                ReplaceUpgradableCurrencyName(card.currencyId);
                break;
            case CurrencyTypeGoalData currency:
                ReplaceCurrencySprite(currency.currencyId);
                break;
            case DynamicCollectCurrenciesWithTagsGoalData collected:
                ReplaceDuration(collected.duration);
                break;
            case TaggedCurrenciesGoalData tagged:
                var last = tagged.tagConsumerData.targetAll
                    ? QvTranslation.Get("UIStatic/Common/ListAnd", " and ")
                    : QvTranslation.Get("UIStatic/Common/ListOr", " or ");
                Replace(Keys.UpgradeableCurrencyType, GoalTargetStringBuilder(tagged.tagConsumerData.targetTagIds, ", ", last));
                break;
            case MakeTradeTypeGoalData trade:
                Replace(Keys.TradeName, trade.tradeId);
                break;
        }
    }

    private void ReplaceTargetRewardName(string targetRewardId) => Replace(Keys.TargetRewardName, GetNameFromEntityId(targetRewardId));

    private void ReplaceGeneratorName(string generatorId) => Replace(Keys.GeneratorName, GetNameFromEntityId(generatorId));

    private void ReplaceCollectorName(string collectorId) => Replace(Keys.CollectorName, GetNameFromEntityId(collectorId));

    private void ReplaceUpgradableCurrencyName(string currencyId) => Replace(Keys.UpgradeableCurrencyName, GetNameFromEntityId(currencyId));

    private void ReplaceCurrencySprite(string currencyId) => Replace(Keys.CurrencySprite, QvTranslation.Get(DynamicSpriteName, currencyId, [currencyId]));
}
