using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;
using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Vessick.BattleSystem.Simulation;
using Vessick.Common;
using Vessick.DependencyInjection;
using Vessick.Offers;
using Vessick.Presentation;

namespace ContentBuilder;

/// <summary>Asks for the texts of every record that the player reads about: without them the game shows an id.</summary>
internal static partial class TextCheck
{
    public static void Run(CheckedContent content)
    {
        foreach (var record in content.All<object>())
            foreach (var missing in TermsOf(record, content).SelectMany(content.FindMissingTexts))
                content.Refuse(record, missing);
        foreach (var goal in content.All<IGoalData>())
            foreach (var term in content.ThemesOf(goal).SelectMany(theme => TermsIn(theme, goal)))
                foreach (var (language, text) in content.TextsOf(term))
                    foreach (var keyword in Keyword().Matches(text).Select(static match => match.Groups[1].Value).Except(ThemeLocalizationService.KeywordsOf(goal)))
                        content.Refuse(goal, $"its text in texts/{language}/ has \"{{{keyword}}}\", which a {goal.GetType().Name} does not fill");
        content.RefuseHalfTranslated();
    }

    private static IEnumerable<string> TermsOf(object record, CheckedContent content)
    {
        var marked = from part in content.PartsOf(record)
                     from field in RecordInspection.StoredFields(part)
                     where field.IsDefined(typeof(TermAttribute)) && field.GetValue(part) is string { Length: > 0 }
                     from term in field.GetCustomAttribute<TermAttribute>()!.Complete((string)field.GetValue(part)!)
                     select term;
        return marked.Concat(content.ThemesOf(record).SelectMany(theme => TermsIn(theme, record)));
    }

    private static IEnumerable<string> TermsIn(string theme, object record)
    {
        return record switch
        {
            IGoalData goal => [Complete(ThemeLocalizationService.ManualGoalDescription(theme), goal.id)],
            IUpgradeableCurrencyData or IGeneratorEntityData or IGeneratorData or IGachaRewardData or IRarityData => [Name(((IStaticData)record).id)],
            ICurrencyData currency => [Name(currency.id), Complete(ThemeLocalizationService.ManualSpriteName(theme), currency.id)],
            IOfferData offer => [Name(offer.id), Name(OfferPanel.Subtitle + offer.id)],

            // Only the main game has episodes and battles.
            _ when theme != ThemeLocalizationKeys.MainGameThemeId => [],
            IStageData stage => [Name(stage.id), NextEpisodePanel.DescriptionTerm + stage.id],
            FighterDataAsset fighter => [Name(fighter.Id)],
            BattleContextDatabaseData context => context.fighterBattleObjectReferences.SelectMany(static fighter => FighterRoles.WordsOf(fighter.AssetReference.Id ?? "")),
            _ => [],
        };

        string Name(string id) => Complete(ThemeLocalizationService.ManualName(theme), id);
    }

    [GeneratedRegex(@"\{(.*?)\}")]
    private static partial Regex Keyword();

    private static string Complete(string format, string id) => string.Format(CultureInfo.InvariantCulture, format, id);
}
