namespace Vessick.Presentation;

/// <summary>What the screens around ads have in common.</summary>
internal static class AdScreenExtensions
{
    /// <summary>Whether there is an ad, and a tower for which it is worth watching.</summary>
    public static bool HasAd(this IResolver resolver) => AdManager.RewardedAdAvailable && resolver.Resolve<ICurrencyService>() is { isTillClosed: false };

    public static Sprite? FindAdIcon(this IResolver resolver, string currencyId) =>
        resolver.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase?.TryGetMediumOutlineCurrencyIcon(currencyId, out var icon) == true ? icon : null;
}
