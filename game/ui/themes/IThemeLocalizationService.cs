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
