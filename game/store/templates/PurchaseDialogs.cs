/*
 * Builds four dialogs under one parent: the question before a purchase, the notice of missing
 * currency, the wait, and the success. AddTo runs the four builders in turn; each makes a panel
 * with its body, then stores the labels, buttons and views it creates in the panel's fields.
 * AddConfirmButton also serves the time skip question, and AddGoodNews the time skip and trade
 * receipts, so a change to either reaches beyond purchases.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the dialogs before, during and after a purchase.</summary>
internal static class PurchaseDialogs
{
    public static void AddTo(SceneObject dialogs)
    {
        AddConfirmation(dialogs);
        AddNotEnough(dialogs);
        AddProcessing(dialogs);
        AddSuccess(dialogs);
    }

    /// <summary>
    /// Fills the panel's button, icon and text fields from one cost button, names that button with
    /// the given id and gives the panel a purse. The button comes back without a place, so the
    /// caller has to place it.
    /// </summary>
    public static StyledButton AddConfirmButton(PurchaseConfirmationPanel panel, SceneObject body, string id)
    {
        (var button, panel.confirmButtonIconLeft, panel.confirmButtonText) = body.AddCostButton("Confirm", 58);
        (panel.confirmButton, panel.currencyBasedButtonStateUIData, panel.timeSkipTagId) = (button, StoreKit.PriceLooks, "shrd_tag_currency_timeskip");
        button.Identify(id);
        panel.Object.AddStorePurse();
        return button;
    }

    /// <summary>A dialog with a golden ribbon, rays and confetti, and one button that closes it.</summary>
    public static Dialog<T> AddGoodNews<T>(this SceneObject dialogs, string titleTerm, float height) where T : Panel, new()
    {
        var dialog = dialogs.AddStoreDialog<T>(titleTerm, height, hasCross: false);
        dialog.Title.Get<Image>()!.Sprite = Kit.Picture("ribbon-gold");
        dialog.Panel.Object.AddTriumph();
        // The button hangs from the dialog's height: at 890 its top is 890 - 214 = 676 and its
        // lower edge 820. Callers therefore keep their own content above height - 214. Across, 180
        // + 540 + 180 fills the default width of 900.
        dialog.Panel.closeButton = dialog.Body.AddButton(ButtonKind.Primary, "UIStatic/PurchaseSuccessPanel/Close", textSize: 62).Place(180, height - 214, 540, 144);
        return dialog;
    }

    private static void AddConfirmation(SceneObject dialogs)
    {
        var (panel, body, title) = dialogs.AddStoreDialog<PurchaseConfirmationPanel>("", 846);
        panel.title = title.label;
        panel.body = body.AddText(TextLook.Message).Place(80, 84, 740, 100);
        panel.storeCurrencyAmountView = body.AddBundleCard<StoreCurrencyAmountView>().Place(136, 200, 628, 370);
        AddConfirmButton(panel, body, "PurchaseConfirm").Place(160, 616, 580, 156);
    }

    private static void AddNotEnough(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddStoreDialog<NotEnoughCurrencyPanel>("UIStatic/NotEnoughCurrencyPanel/Title", 900);
        panel.description = body.AddText(TextLook.Message, "UIDynamic/NotEnoughCurrencyPanel/Description").Place(60, 84, 780, 100).Get<Localize>()!;
        // With showsAmount false the card makes no amount label and leaves currencyAmountText
        // unset; the label added next goes to the panel's quantityLabel instead, so the panel
        // holds the number here.
        panel.storeCurrencyAmountView = body.AddBundleCard<StoreCurrencyAmountView>(showsAmount: false).Place(136, 200, 628, 370);
        panel.quantityLabel = panel.storeCurrencyAmountView.Object.AddBundleAmount();
        panel.lack = panel.storeCurrencyAmountView.Object.AddText(TextLook.Name, "UIDynamic/NotEnoughCurrencyPanel/Lack").Place(20, 14, 588, 56).Get<Localize>()!;
        (var button, panel.confirmButtonIconLeft, panel.confirmButtonText) = body.AddCostButton("Buy the pack", 58);
        panel.confirmButton = button.Place(160, 612, 580, 156);
        panel.playMoneyNote = body.AddPlayMoneyNote().Place(60, 784, 780, 56).Object;
        panel.Object.AddStorePurse();
    }

    private static void AddProcessing(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddStoreDialog<IAPPurchaseProccessingPanel>("UIStatic/PurchaseProcessingPanel/Title", 480, 760, hasCross: false);
        panel.spinnerVFX = body.AddPicture("currency-cogs").Place(300, 110, 160, 160).Object.Add<Turning>();
        // At 160 degrees a second a full turn takes 360 / 160 = 2.25 seconds; the sign sets the
        // direction.
        panel.spinnerVFX.degreesPerSecond = -160;
        body.AddText(TextLook.Message, "UIStatic/PurchaseProcessingPanel/Text").Place(50, 300, 660, 110);
    }

    private static void AddSuccess(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddGoodNews<PurchaseSuccessPanel>("UIStatic/PurchaseSuccessPanel/Title", 890);
        panel.timeSkipCurrencyTagId = "shrd_tag_currency_timeskip";
        panel.collectCurrencyButtonIdentifier = panel.closeButton!.Identify("Close_" + nameof(PurchaseSuccessPanel));
        panel.body = body.AddText(TextLook.Message.At(42)).Place(60, 92, 780, 64);
        body.AddText(TextLook.Quiet, "UIStatic/PurchaseSuccessPanel/Text").Place(60, 160, 780, 76);
        panel.storeCurrencyAmountView = body.AddBundleCard<StoreCurrencyAmountView>().Place(136, 256, 628, 370);
        // The row covers the same band as the bundle card above, from 256 to 626, so the two
        // overlap while both are active.
        var rewards = body.AddRow(20).Place(50, 256, 800, 370);
        rewards.Alignment = new Vector2(0.5f);
        (panel.scrollContent, panel.offerRewardElement) = (rewards.Object, Template.Of(OfferObjects.Reward));
    }
}
