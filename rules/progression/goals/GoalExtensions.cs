/*
 * Turns goal data into the id under which its art is looked up. GetThemeId picks the id by the
 * kind of data and falls back to the type name; for upgrades of tagged cards it asks
 * GetAssetDatabaseId, which builds the id from the type name and a tag. IsGeneratorTheme then
 * judges the resulting id by its text alone, so a change to ids or type names can change its
 * answer.
 */
namespace Vessick.Presentation
{
    public static class IGoalDataExtensions
    {
        /// <summary>The id under which the icon and art of a goal are found.</summary>
        public static string GetThemeId(this IGoalData goalData)
        {
            switch (goalData)
            {
                case GeneratorTypeGoalData generator:
                    return generator.generatorId;
                case CollectFromCollectorTypeGoalData collector:
                    return collector.collectorId;
                // This case has to stand before the general currency case, which would otherwise
                // answer with a single currency's id although any is set.
                case CollectUpgradeableCurrencyTypeGoalData { any: true }:
                    return goalData.GetType().Name;
                case CurrencyTypeGoalData currency:
                    return currency.currencyId;
                case CollectRewardTypeGoalData:
                    return goalData.rewardId;
                case MakeTradeTypeGoalData trade:
                    return trade.tradeId;
                case UpgradeCurrenciesWithTagsGoalData tagged:
                    return EntityExtensions.GetAssetDatabaseId(tagged);
                default:
                    Log.Info($"Goal type {goalData.GetType().Name} is unaccounted for within the GetThemeId extension.");
                    return goalData.GetType().Name;
            }
        }

        public static bool IsGeneratorTheme(this IGoalData goalData)
        {
            var themeId = goalData.GetThemeId().ToLowerInvariant();
            // The type name is ruled out first because a fallback such as
            // "AutomateGeneratorsGoalData" contains "gen" itself. An id ending in
            // "_shrd_tag_generator" passes; one ending in "_shrd_tag_associate" does not.
            return themeId != goalData.GetType().Name.ToLowerInvariant()
                && themeId.Contains("gen", StringComparison.Ordinal) && !themeId.Contains("worker", StringComparison.Ordinal);
        }
    }
}

namespace Vessick.Common
{
    public static class EntityExtensions
    {
        public const string GeneratorTag = "shrd_tag_generator";
        public const string CharacterTag = "shrd_tag_associate";

        /// <summary>The id under which the art of a goal about tagged cards is found.</summary>
        public static string GetAssetDatabaseId(this UpgradeCurrenciesWithTagsGoalData? data)
        {
            if (data == null)
                return "";
            var name = data.GetType().Name;
            var tagIds = data.tagConsumerData?.targetTagIds ?? [];
            // The order matters when the data names both tags: the generator tag wins.
            foreach (var tag in (string[])[GeneratorTag, CharacterTag])
                if (tagIds.Contains(tag))
                    return $"{name}_{tag}";
            Log.Error($"Expected {name} to be either a generator or a character, returning empty database id instead.");
            return "";
        }
    }
}
