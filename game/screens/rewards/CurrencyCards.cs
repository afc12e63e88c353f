namespace Vessick.Presentation;

/// <summary>The card of a currency: its picture and its name on its own colours.</summary>
public class CurrencyCardView : Component
{
    [Stored] public Image? iconImage;
    [Stored] public Image[] backgroundImages = [];
    [Stored] public Image[] foregroundImages = [];
    [Stored] public Image[] shadowImages = [];
    [Stored] public Label? currencyNameText;

    /// <summary>What a currency is for that has no counter to ask.</summary>
    [Stored] public Label? useText;

    public void Configure(CurrencyAssetData look)
    {
        OverrideIcon(look.IconImage);
        Tint(backgroundImages, look.BackgroundColor);
        Tint(foregroundImages, look.ForegroundColor);
        Tint(shadowImages, look.ShadowColor);
    }

    public void OverrideIcon(Sprite? icon)
    {
        if (iconImage is not null)
            iconImage.Sprite = icon;
    }

    public void SetName(string name)
    {
        if (currencyNameText is not null)
            currencyNameText.Text = name;
    }

    public void SetUse(string currencyId)
    {
        var term = "Hint/Use/" + currencyId;
        if (useText is not null)
            useText.Text = QvTranslation.Has(term) ? QvTranslation.Get(term) : "";
    }

    private static void Tint(Image[] images, Color color)
    {
        foreach (var image in images)
            image.Color = color;
    }
}

/// <summary>The card of a time skip, with how many the player has.</summary>
public class TimeSkipCurrencyCardView : Component
{
    [Stored] public Image? iconImage;
    [Stored] public Label? currencyNameText;
    [Stored] public Label? ownedText;

    public void Configure(CurrencyAssetData currencyAssetData, ICurrency timeSkipCurrency, IThemeLocalizationService themeLocalizationService)
    {
        if (iconImage is not null)
            iconImage.Sprite = currencyAssetData.IconImage;
        if (currencyNameText is not null)
            currencyNameText.Text = themeLocalizationService.GetNameFromEntityId(timeSkipCurrency.instanceId);
        UpdateOwnedText(timeSkipCurrency);
    }

    public void UpdateOwnedText(ICurrency timeSkipCurrency)
    {
        if (ownedText is not null)
            ownedText.Text = QvTranslation.Say("UIDynamic/TimeSkip/Owned", timeSkipCurrency.currencySavedData.amount);
    }
}

public static class CurrencyLooks
{
    /// <summary>How a currency looks on a card. One without a look of its own shows its picture, or a placeholder, rather than nothing.</summary>
    public static CurrencyAssetData GetCurrencyLook(this IContentAssetDatabase? pictures, string currencyId)
    {
        if (pictures?.TryGetCurrencyData(currencyId, out var look) == true && look is not null)
            return look;
        Sprite? icon = null;
        pictures?.TryGetLargeCurrencyIcon(currencyId, out icon);
        return new CurrencyAssetData
        {
            IconImage = icon ?? Engine.Assets.Picture("currencies/" + currencyId),
            BackgroundColor = Palette.Common.Base,
            ForegroundColor = Palette.Common.Light,
            ShadowColor = Palette.Common.Shade,
        };
    }
}
