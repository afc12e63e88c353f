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

public static class TowerTexts
{
    /// <summary>
    /// Explains something about the tower. Where that is not true in a live event, the event has a text of its own, in which {0} is what its
    /// rooms earn and {1} what its levels cost.
    /// </summary>
    public static string Explain(this IThemeLocalizationService names, string term)
    {
        var there = term.Insert(term.LastIndexOf('/') + 1, "Event/");
        return names.ThemeLocalizationKey is null or "" or ThemeLocalizationKeys.MainGameThemeId || !QvTranslation.Has(there)
            ? QvTranslation.Get(term)
            : QvTranslation.Say(there, names.GetNameFromEntityId("shrd_tag_currency_game"), names.GetNameFromEntityId("shrd_tag_currency_soft"));
    }
}
