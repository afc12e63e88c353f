/*
 * Keeps the key of the current theme and turns it into terms for names, goal descriptions and
 * sprites. Inject supplies the database provider, Configure then reads the key from it, and
 * Cleanup clears the key. For a goal, LocalizeGoal replaces the amount keyword first and then
 * those that WordingsOf pairs with the kind of goal data. KeywordsOf reads the same pairs, so the
 * list of permitted keywords and the replacements stay in step.
 */
using System.Globalization;
using Plovent.Tools.Common;
using Keys = Marrowby.UI.ThemeLocalizationKeys;

namespace Marrowby.UI;

/// <summary>Holds the theme of the loaded content, builds its terms and fills the keywords of goal texts.</summary>
public class ThemeLocalizationService : IThemeLocalizationService
{
    private IAssetDatabaseProvider? _databaseProvider;

    /// <summary>
    /// Written by Configure and Cleanup alone. The Dynamic terms are built from it at each read, so
    /// they follow a change of theme at once.
    /// </summary>
    public string? ThemeLocalizationKey { get; private set; }

    public string DynamicName => ManualName(ThemeLocalizationKey);
    public string DynamicGoalDescription => ManualGoalDescription(ThemeLocalizationKey);
    public string DynamicSpriteName => ManualSpriteName(ThemeLocalizationKey);

    /// <summary>
    /// Leaves {0} in the term for the lookup to fill. A null key adds nothing, which gives
    /// "/Name/{0}".
    /// </summary>
    public static string ManualName(string? key) => key + Keys.Name;

    public static string ManualGoalDescription(string? key) => key + Keys.GoalDescription;

    public static string ManualSpriteName(string? key) => key + Keys.SpriteName;

    /// <summary>Joins tags to "a, b or c"; without a transformer each tag stands for itself.</summary>
    public static string GoalTargetStringBuilder(string[]? tags, string delimiter, string finalDelimiter, Func<string, string>? tagTransformer)
    {
        // Null and an empty array both give an empty text, so the indexing below has at least one
        // name to work on.
        if (tags is not { Length: > 0 })
            return "";
        var names = tagTransformer is null ? tags : Array.ConvertAll(tags, tag => tagTransformer(tag));
        // The last name is split off for its own delimiter: a, b, c with ", " and " or " become
        // "a, b or c", and two names become "a or b" without a comma.
        return names.Length == 1 ? names[0] : string.Join(delimiter, names[..^1]) + finalDelimiter + names[^1];
    }

    public void Inject(IResolver resolver) => _databaseProvider = resolver.Resolve<IAssetDatabaseProvider>();

    public void Initialize(Action<IService>? onInitialized) { }

    public void Cleanup() => ThemeLocalizationKey = "";

    /// <summary>
    /// Needs Inject to have run. Without a provider or a current theme database the key becomes
    /// null instead of the call failing.
    /// </summary>
    public void Configure() => ThemeLocalizationKey = _databaseProvider?.CurrentThemeAssetDatabase?.ThemeId;

    /// <summary>
    /// The id is passed twice: once as the text to fall back on, once as the value for {0} in the
    /// term.
    /// </summary>
    public string GetNameFromEntityId(string entityId) => QvTranslation.Get(DynamicName, entityId, [entityId]);

    public string TagIdToName(string tagId) => GetNameFromEntityId(tagId);

    /// <summary>
    /// Passes TagIdToName to the static overload, so tags are looked up like entities under the
    /// current theme.
    /// </summary>
    public string GoalTargetStringBuilder(string[]? tags, string delimiter, string finalDelimiter) =>
        GoalTargetStringBuilder(tags, delimiter, finalDelimiter, TagIdToName);

    public void LocalizeGoal(IGoal goal) => ReplaceKeywordsForGoal(goal);

    /// <summary>What may stand in braces in the text of such a goal.</summary>
    public static IEnumerable<string> KeywordsOf(IGoalData data) => [Keys.Amount, .. WordingsOf(data).Select(static wording => wording.Keyword)];

    private void ReplaceKeywordsForGoal(IGoal? goal)
    {
        // Without a goal the keywords are left as they were.
        if (goal is null)
            return;
        // A card's first level counts as one more than the upgrades to it.
        QvTranslation.ReplaceKeyword(Keys.Amount, goal is HitGeneratorUnitTargetsGoal
            ? goal.targetProgression.ToString(CultureInfo.CurrentCulture)
            : NumberFormatter.FormatDouble(goal.goalData.amount + (goal is GetUpgradesForCurrencyTypeGoal ? 1 : 0), true));
        // The wordings run only here, with this service and the goal, so they see the theme of
        // this moment. Goal data of a kind that WordingsOf does not list yields no pairs, and then
        // just the amount is replaced.
        foreach (var (keyword, words) in WordingsOf(goal.goalData))
            QvTranslation.ReplaceKeyword(keyword, words(this, goal));
    }

    // The more special kinds stand before those that they derive from.
    private static (string Keyword, Wording Words)[] WordingsOf(IGoalData data) => data switch
    {
        CollectRewardTypeGoalData reward => [(Keys.TargetRewardName, Name(reward.targetRewardId)), (Keys.RewardName, (_, _) => reward.targetRewardId)],
        CollectFromGeneratorTypeGoalData generator =>
            [(Keys.GeneratorName, Name(generator.any ? Keys.GeneratorAny : generator.generatorId)), (Keys.CurrencySprite, Sprite(Keys.GeneratorAny))],
        GeneratorTypeGoalData generator => [(Keys.GeneratorName, Name(generator.generatorId))],
        GetGeneratorUnitsForGeneratorsGoalData generators => [(Keys.GeneratorCount, (_, _) => generators.generatorAmount.ToString(CultureInfo.CurrentCulture))],
        CollectFromCollectorTypeGoalData collector =>
            [(Keys.CollectorName, Name(collector.any ? Keys.CollectorAny : collector.collectorId)), (Keys.CurrencySprite, Sprite(Keys.CollectorAny))],
        CollectUpgradeableCurrencyTypeGoalData card =>
            [(Keys.UpgradeableCurrencyName, Name(card.any ? Keys.UpgradeableCurrencyAny : card.currencyId)), (Keys.CurrencySprite, Sprite(Keys.UpgradeableCurrencyAny))],
        DynamicCollectCurrencyTypeGoalData collected =>
        [
            (Keys.CurrencySprite, Sprite(collected.currencyId)),
            (Keys.Duration, Time(collected.duration)),
            (Keys.DynamicAmount, static (_, goal) => NumberFormatter.FormatDouble(goal.targetProgression, false)),
        ],
        GetUpgradesForCurrencyTypeGoalData card => [(Keys.CurrencySprite, Sprite(card.currencyId)), (Keys.UpgradeableCurrencyName, Name(card.currencyId))],
        CurrencyTypeGoalData currency => [(Keys.CurrencySprite, Sprite(currency.currencyId))],
        DynamicCollectCurrenciesWithTagsGoalData collected => [(Keys.Duration, Time(collected.duration))],
        TaggedCurrenciesGoalData tagged => [(Keys.UpgradeableCurrencyType, (names, _) => names.GoalTargetStringBuilder(tagged.tagConsumerData.targetTagIds, ", ",
            tagged.tagConsumerData.targetAll ? QvTranslation.Get("UIStatic/Common/ListAnd", " and ") : QvTranslation.Get("UIStatic/Common/ListOr", " or ")))],
        MakeTradeTypeGoalData trade => [(Keys.TradeName, (_, _) => trade.tradeId)],
        _ => [],
    };

    /// <summary>
    /// Only remembers the id; the lookup waits until the wording is called, which lets KeywordsOf
    /// list keywords without translating anything.
    /// </summary>
    private static Wording Name(string entityId) => (names, _) => names.GetNameFromEntityId(entityId);

    /// <summary>
    /// Looks up the sprite term of the theme in the same way as a name, with the currency's id as
    /// fallback.
    /// </summary>
    private static Wording Sprite(string currencyId) => (names, _) => QvTranslation.Get(names.DynamicSpriteName, currencyId, [currencyId]);

    /// <summary>
    /// Takes milliseconds: 90000 is formatted as a span of one and a half minutes.
    /// </summary>
    private static Wording Time(double milliseconds) => (_, _) => Utils.TimeFormat.TimerOutput(TimeSpan.FromMilliseconds(milliseconds));

    /// <summary>
    /// Gives the words for one keyword. The service comes as an argument because WordingsOf is
    /// static and has no theme of its own.
    /// </summary>
    private delegate string Wording(ThemeLocalizationService names, IGoal goal);
}
