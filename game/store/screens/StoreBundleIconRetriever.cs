using System.Globalization;

namespace Vessick.Presentation;

public enum BundleSize
{
    Small = 0,
    Medium = 1,
    Large = 2,
    None = 3,
}

/// <summary>Finds the picture of a bundle by its place among its like.</summary>
public static class StoreBundleIconRetriever
{
    public static string GetCurrencyId(BundleSize size, IEntity entity, int bundleIndex) => entity.instanceId switch
    {
        var id when id.Contains("iap", StringComparison.Ordinal) => id,
        var id when id.Contains("hard", StringComparison.Ordinal) => string.Create(CultureInfo.InvariantCulture, $"shrd_currency_iap{bundleIndex + 1}"),
        var id => $"{id}_{size.ToString().ToLowerInvariant()}",
    };

    public static Sprite? GetBundleSizeSprite(BundleSize size, IEntity entity, IContentAssetDatabase? pictures, int bundleIndex) =>
        pictures is not null && pictures.TryGetCurrencyPackIcon(GetCurrencyId(size, entity, bundleIndex), out var icon) ? icon : null;

    public static Sprite? GetStoreBundleIcon(IEntity entity, IContentAssetDatabase? pictures, int bundleIndex, BundleSize fallback) =>
        GetBundleSizeSprite((BundleSize)bundleIndex, entity, pictures, bundleIndex)
        ?? (fallback == BundleSize.None ? null : GetBundleSizeSprite(fallback, entity, pictures, bundleIndex));
}

/// <summary>The picture of an entry's bundle or pack.</summary>
public class StoreCurrencyBundleView : Component, IInjectable
{
    [Stored] public Image currencyImage = null!;

    private IResolver _resolver = null!;

    public void Inject(IResolver resolver) => _resolver = resolver;

    public void Configure(IEntity entity, int bundleIndex, BundleSize fallback) =>
        currencyImage.Sprite = StoreBundleIconRetriever.GetStoreBundleIcon(entity, _resolver.Pictures(), bundleIndex, fallback);
}

/// <summary>An amount on a card that shows its bundle.</summary>
public class StoreCurrencyAmountView : CurrencyAmountView
{
    public void Initialize(CurrencyAmount amount, IResolver resolver, int bundleIndex, PurchaseType purchaseType)
    {
        Initialize(amount, resolver);
        if (Currency is null || Currency.IsGameCurrency() || Card?.Get<CurrencyCardView>() is not { } card)
            return;
        var fallback = purchaseType == PurchaseType.IAP ? BundleSize.Large : BundleSize.None;
        if (StoreBundleIconRetriever.GetStoreBundleIcon(Currency, resolver.Pictures(), bundleIndex, fallback) is { } bundleIcon)
            card.OverrideIcon(bundleIcon);
    }
}
