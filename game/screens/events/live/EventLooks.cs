namespace Vessick.Presentation;

/// <summary>Finds the event that a screen speaks of, and its pictures and words.</summary>
public static class EventLooks
{
    /// <summary>The event that the player is in; at home the one that the schedule holds.</summary>
    public static IEventSettings? FindShownEvent(this IResolver resolver)
    {
        if (resolver.CurrentContent() is IEventContent content)
            return content.eventSettings;
        var id = resolver.Resolve<IGameEventSchedulerService>().LimitedTimeActivityScheduler.ScheduledActivityId;
        return id.Length > 0 && resolver.CanResolve<IEventSettings>(id) ? resolver.Resolve<IEventSettings>(id) : null;
    }

    public static IThemeMetaDatabase? FindEventLook(this IAssetDatabaseProvider provider, string? eventSettingsId) =>
        provider.FindEventTheme(eventSettingsId) is { } themeId && provider.GlobalContentAssetDatabase?.TryGetMetaAssetDatabase(themeId, out var look) == true
            ? look
            : null;

    /// <summary>A text that has no translation for the event stays as it was.</summary>
    public static void SetEventTerms(this IAssetDatabaseProvider provider, string? eventSettingsId, Localize? name, Localize? hint = null, Localize? start = null)
    {
        if (provider.FindEventTheme(eventSettingsId) is not { } themeId)
            return;
        if (name is not null)
            QvTranslation.SetTermOnLocalizeComponent(name, ThemeLocalizationKeys.EventMetaInfoName, themeId);
        if (hint is not null)
            QvTranslation.SetTermOnLocalizeComponent(hint, ThemeLocalizationKeys.EventMetaInfoHint, themeId);
        if (start is not null)
            QvTranslation.SetTermOnLocalizeComponent(start, ThemeLocalizationKeys.EventMetaInfoStart, themeId);
    }

    private static string? FindEventTheme(this IAssetDatabaseProvider provider, string? eventSettingsId) =>
        provider.ThemeIdDatabase?.TryGetThemeIdFromEventSettingsId(eventSettingsId ?? "", out var themeId) == true ? themeId : null;
}

/// <summary>The wide picture of an event.</summary>
public class EventBannerDisplay : Component
{
    [Stored] public Image bannerImage = null!;

    public void RefreshBannerDisplay(IThemeMetaDatabase? look)
    {
        if (look?.TryGetEventPanelBanner(out var banner) == true)
            bannerImage.Sprite = banner;
    }
}
