namespace Vessick.Presentation;

/// <summary>What the screens around ads have in common.</summary>
internal static class AdScreenExtensions
{
    public static Sprite? FindAdIcon(this IResolver resolver, string currencyId) =>
        resolver.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase?.TryGetMediumOutlineCurrencyIcon(currencyId, out var icon) == true ? icon : null;
}
