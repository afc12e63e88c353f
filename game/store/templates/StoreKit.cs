using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>The pieces that the store's entries and dialogs share.</summary>
internal static class StoreKit
{
    public static readonly Hue Prism = new("#FF7BB8", "#FFC0DD", "#A81B6A");

    public static CurrencyBasedButtonStateUIData PriceLooks => StoreObjects.Data<CurrencyBasedButtonStateUIData>("PriceButton");

    /// <summary>It opens at once, over the store or over another of its kind.</summary>
    public static Dialog<T> AddStoreDialog<T>(this SceneObject dialogs, string titleTerm, float height, float width = 900, bool hasCross = true) where T : Component, IPanel, new()
    {
        var dialog = dialogs.AddDialog<T>(titleTerm, height, width, hasCross);
        ((IPanelHooks)dialog.Panel).Priority = DisplayPriority.IgnorePriority;
        return dialog;
    }

    public static PurseView AddStorePurse(this SceneObject panel)
    {
        var purse = UpgradeObjects.AddPurse(panel);
        purse.fillsItself = true;
        return purse;
    }

    /// <summary>A button with a picture and a text side by side.</summary>
    public static (StyledButton Button, Image Icon, Label Text) AddCostButton(this SceneObject parent, string name, float textSize = 42, string picture = "currency-prisms")
    {
        var button = parent.AddPlate<StyledButton>("button-buy", name);
        var row = button.face!.Object.AddRow(8).Fill(10, 0, 10, 0);
        row.Alignment = new Vector2(0.5f);
        var icon = row.Object.AddPicture(picture).Sized(textSize * 1.15f, textSize * 1.15f);
        var text = row.Object.AddText(TextLook.Price.At(textSize));
        text.Wrap = false;
        button.price = text;
        return (button, icon, text);
    }

    /// <summary>Stands beside every price in dollars.</summary>
    public static RowLayout AddPlayMoneyNote(this SceneObject parent)
    {
        var row = parent.AddRow(8);
        row.Alignment = new Vector2(0.5f);
        row.Object.AddPicture("packs/play-money").Sized(60, 48);
        row.Object.AddText(TextLook.Strong.At(28).In(Palette.Green.Light), "UIStatic/Purchases/PlayMoney").Wrap = false;
        return row;
    }

    /// <summary>A lit window; the picture keeps a margin to its frame.</summary>
    public static (Image Picture, Rays Rays) AddDisplay(this SceneObject parent, Hue hue, float x, float y, float width, float height, float margin = 14)
    {
        var window = parent.AddShowcase(hue).Place(x, y, width, height);
        return (window.picture.Fill(margin, margin, margin, margin), window.Object.FindBelow<Rays>(includeInactive: true)!);
    }

    /// <summary>A wide window with a bundle in it, and its amount if wanted.</summary>
    public static T AddBundleCard<T>(this SceneObject parent, bool showsAmount = true) where T : CurrencyAmountView, new()
    {
        var view = parent.AddArea("Bundle").Add<T>();
        view.currencyCard = Template.Of(BundleCard);
        if (showsAmount)
            view.currencyAmountText = view.Object.AddBundleAmount();
        return view;
    }

    public static Label AddBundleAmount(this SceneObject card) => card.AddText(TextLook.Price.At(56)).AtFoot(48, 72);

    /// <summary>What somebody says who stands to the left of it.</summary>
    public static void AddSpeech(this SceneObject parent, TextStyle look, string term, float x, float y, float width)
    {
        parent.AddPicture("bubble-speech").Place(x, y, width, 212).Object.AddText(look, term).Fill(36, 16, 36, 26);
        parent.AddPicture("bubble-tail").Place(x - 61, y + 68, 78, 66).Object.LocalRotation = -90;
    }

    private static SceneObject BundleCard() => CardTemplates.Detached(static shelf =>
    {
        var window = shelf.AddShowcase(Palette.Dusk);
        var rays = window.Object.FindBelow<Rays>(includeInactive: true)!;
        var card = window.Object.Add<CurrencyCardView>();
        (card.iconImage, card.shadowImages, card.backgroundImages) = (window.picture.Fill(20, 20, 20, 84), [rays.back], [rays.beams]);
        return card;
    });
}
