/*
 * Builds the offer button beside the tower, the full-screen offer and three offer dialogs that
 * differ in the window at their head. AddTo is the entry and runs once the parents for the dialogs
 * and the header exist. The dialogs share AddDialog, and with the full-screen panel they share
 * AddCounter, AddTimer, AddOldPrice and AddSaleBadge, which create parts and store them in the
 * panel's fields. AddCounter has to come before AddOldPrice, because the old price is placed by
 * the confirm button that AddCounter makes.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the offers' panels, and their buttons beside the tower.</summary>
internal static class OfferObjects
{
    private const string Terms = "UIDynamic/OfferPanel/";

    public static void AddTo(SceneObject dialogs, SceneObject header)
    {
        var area = header.AddArea("Offers").Add<OfferArea>();
        // Beside the episode: the only place where an offer covers nothing of the tower.
        area.hudPosition = OfferHUDPosition.Left;
        area.items = [AddItem(area.Object).Place(28, 112, 124, 124)];
        area.HideOffers();
        AddFullscreen(dialogs);

        var plain = AddDialog<PromoPanel>(dialogs, OfferAssetData.PanelTypes.NoHero, 0, out _);
        plain.discountParam = AddOldPrice(plain, "Discount");

        var wide = AddDialog<PromoHeroHorizontalPanel>(dialogs, OfferAssetData.PanelTypes.HeroHorizontal, 370, out var head);
        wide.totalValueParam = AddOldPrice(wide, "TotalValue");
        // The right margin of 680 leaves the picture about 230 of the window's 920. The three
        // rewards stand beside it at 246, 468 and 690, and with a width of 210 the last ends at
        // 900.
        wide.featureImage!.Fill(10, 10, 680, 10);
        // Their amounts stand below, in the list.
        wide.headerRewardPreviewItems = [.. Enumerable.Range(0, 3).Select(place => head!.AddRewardItem(tellsAmount: false).Place(246 + place * 222, 55, 210, 244))];

        var tall = AddDialog<PromoHeroVerticalPanel>(dialogs, OfferAssetData.PanelTypes.HeroVertical, 620, out head);
        tall.totalValueParam = AddOldPrice(tall, "TotalValue");
        AddSaleBadge(tall, head!).Place(660, 30, 230, 230);
    }

    /// <summary>
    /// The amount label belongs to the tile and is shared: the element gets a reference to the
    /// tile's own label, not a second one. AddCounter hands this method to Template.Of as the model
    /// for the rewards in the list.
    /// </summary>
    public static SceneObject Reward() => CardTemplates.Detached(static shelf =>
    {
        var tile = shelf.AddRewardItem();
        var element = tile.Object.Add<OfferRewardElement>();
        (element.rewardDisplay, element.amountText, element.multiplierText) = (tile, tile.currencyAmountText!, "x");
        element.amountText.Object.Active = true;
        return element;
    });

    private static OfferAreaItem AddItem(SceneObject area)
    {
        var item = area.AddArea("Offer").Add<OfferAreaItem>();
        item.button = item.Object.MakePressable().ShineOn(item.Object);
        item.promoCharacterImage = item.Object.AddWindow().picture;
        item.promoCharacterImage.KeepAspect = true;
        // The picture's parent is the window, so the layers added to it below lie inside the same
        // frame as the character.
        var glass = item.promoCharacterImage.Object.Parent!;
        item.backgroundFill = glass.AddColor(Palette.Violet.Shade);
        item.backgroundGradient = glass.AddPicture("glow", Palette.Violet.Light).Fill();
        item.speedLines = glass.AddPicture("rays", Color.White.WithAlpha(0.25f)).Fill(-60, -60, -60, -60).Object;
        item.halftone = glass.AddPattern("halftone-tile", Color.White.WithAlpha(0.2f)).Object;
        item.currencyImage = glass.AddPicture("currency-prisms").Fill(14, 10, 14, 18);
        item.defaultFallback = glass.AddPicture("badge-sale").Fill(14, 10, 14, 18).Object;
        // The character's picture was made first, before the fills and patterns, which would
        // otherwise cover it. The highest index moves it to the end of the window's children, in
        // front of them.
        item.promoCharacterImage.Object.SiblingIndex = int.MaxValue;
        // The timer hangs on the item itself and not in the window, so it can stand across the
        // upper edge and stays clear of the layers reordered above.
        item.offerTimeRemaining = item.Object.AddPicture("pill").PlaceAt(0.5f, 0, 0, -6, 144, 40).Object.AddText(TextLook.Strong.At(25)).Fill(6, 0, 6, 0);
        return item;
    }

    private static void AddFullscreen(SceneObject dialogs)
    {
        var (panel, stage, ribbon) = dialogs.AddCelebration<PromoFullscreenPanel>(Palette.Violet, out _, middle: 760);
        // The celebration brings confetti and a ribbon, which an offer does not use, so both are
        // switched off.
        stage.Child("Confetti")!.Active = ribbon.Object.Active = false;
        panel.displayPriority = DisplayPriority.IgnorePriority;
        // The glow and the shadow are added before the characters so that they lie behind them.
        stage.AddPicture("glow", Palette.Lamp.Light.WithAlpha(0.7f)).Place(40, 260, 1000, 1000);
        stage.AddPicture("shadow").Place(240, 1110, 600, 90);
        // The left and right figures together span 120 to 960 and overlap by 40; the single one in
        // the middle spans 190 to 890 around the same centre of 540. All three end at 1180, just
        // below the upper edge of the counter at 1176, which is added later and covers that strip.
        panel.characterLeftImage = stage.AddPicture("portraits/mara_quill_full").Place(120, 500, 440, 680);
        panel.characterRightImage = stage.AddPicture("portraits/tobb_hask_full").Place(520, 500, 440, 680);
        panel.characterCenterImage = stage.AddPicture().Place(190, 450, 700, 730);
        panel.characterCenterImage.KeepAspect = true;
        panel.titleText = stage.AddText(TextLook.Title.At(124) with { LineHeight = 120, Drop = 8 }).Place(90, 112, 900, 256);
        (panel.titleText.Object.LocalRotation, panel.titleText.VerticalAlign) = (3, TextVerticalAlign.Bottom);
        panel.subTitleText = stage.AddText(TextLook.Name.At(40)).Place(60, 384, 960, 60);
        panel.closeButton = stage.AddCloseButton().Place(964, 28, 88, 88);
        AddTimer(panel, stage).Place(36, 38, 330, 72);
        AddSaleBadge(panel, stage).Place(810, 600, 236, 236);

        var counter = stage.AddSurface(Surface.Main).Place(40, 1176, 1000, 700).Object;
        // This makes the confirm button, which both the old price and the banner below need.
        AddCounter(panel, counter, 56);
        panel.discountParam = AddOldPrice(panel, "Discount");
        panel.buttonBanner = panel.confirmButton.Object.AddSticker("UIStatic/OfferPanel/Popular").PlaceAt(1, 1, -80, 0, 180, 52).Object;
    }

    /// <summary>The head is the window above the rewards; none without a height.</summary>
    private static T AddDialog<T>(SceneObject dialogs, OfferAssetData.PanelTypes type, float headHeight, out SceneObject? head) where T : OfferPanel, new()
    {
        // The height grows with the head: 880 without one, 1250 for a head of 370 and 1500 for one
        // of 620. The parts below the head are shifted by the same amount, so the rest of the
        // layout is equal in all three dialogs.
        var (panel, body, title) = dialogs.AddStoreDialog<T>("", 880 + headHeight, 1000);
        (panel.panelType, panel.titleText, head) = (type, title.label, null);
        if (headHeight > 0)
        {
            panel.featureImage = body.AddDisplay(Palette.Violet, 40, 84, 920, headHeight - 16).Picture;
            // The caller gets the window around the picture, so that it can lay rewards or a badge
            // over it. Callers that pass a height above zero can rely on head not being null.
            head = panel.featureImage.Object.Parent;
        }
        panel.subTitleText = body.AddText(TextLook.Message.At(32), align: TextAlign.Left).Place(56, 84 + headHeight, 560, 96);
        AddTimer(panel, body).Place(630, 96 + headHeight, 320, 72);
        AddCounter(panel, body, 210 + headHeight);
        return panel;
    }

    /// <summary>The rewards, a line for the price before the discount, the button, and what money it takes.</summary>
    private static void AddCounter(OfferPanel panel, SceneObject body, float top)
    {
        // The surface ends at top + 306 and the button starts at top + 376; the gap of 70 is where
        // the old price, 56 high, finds its place. The note ends at top + 598, so a container must
        // reach at least that far.
        body.AddSurface(Surface.Inset).Place(36, top - 16, 928, 322);
        var rewards = body.AddRow(16).Place(40, top, 920, 290);
        rewards.Alignment = new Vector2(0.5f);
        (panel.rewardListContent, panel.rewardPrefab, panel.separator) = (rewards.Object, Template.Of(Reward), Template.Of(Plus));
        var button = body.AddPriceButton(textSize: 76).Place(150, top + 376, 700, 160);
        button.Object.Name = "Buy the offer";
        (panel.confirmButton, panel.costText) = (button, button.label!);
        body.AddPlayMoneyNote().Place(60, top + 542, 880, 56);
    }

    private static Localize AddOldPrice(OfferPanel panel, string term)
    {
        var text = panel.confirmButton.Object.Parent!.AddText(TextLook.Strong.In(Palette.QuietOnNight), Terms + term).Place(150, 0, 700, 56);
        // Place gives the text its size and a first position; this line then moves it relative to
        // the button, so it follows if the button is placed elsewhere.
        text.Box.AnchoredPosition = panel.confirmButton.Get<Box>()!.AnchoredPosition + new Vector2(0, 110);
        // The array is rebuilt with one more entry, so marks set earlier are kept: the full-screen
        // and tall panels end up with the badge and the old price, the others with the price
        // alone. It must not be null beforehand.
        panel.discountMarks = [.. panel.discountMarks, text.Object];
        return text.Get<Localize>()!;
    }

    private static Image AddSaleBadge(OfferPanel panel, SceneObject parent)
    {
        var badge = parent.AddPicture("badge-sale");
        badge.Object.LocalRotation = -10;
        // A panel holds one such field, so a second badge on the same panel would take it over
        // from the first.
        panel.percentOffParam = badge.Object.AddText(TextLook.Button.At(68), Terms + "PercentOff").Fill(24, 24, 24, 24).Get<Localize>();
        panel.discountMarks = [.. panel.discountMarks, badge.Object];
        return badge;
    }

    /// <summary>
    /// The plate is returned unplaced, as its position differs between the dialogs and the full
    /// screen. The panel keeps the whole plate as well as the label, so the timer can be handled as
    /// one object.
    /// </summary>
    private static Image AddTimer(OfferPanel panel, SceneObject parent)
    {
        var plate = parent.AddPicture("panel-hud");
        var count = plate.Object.AddCount("icon-clock").Fill(16, 0, 16, 0);
        count.Get<RowLayout>()!.Alignment = new Vector2(0.5f);
        (panel.timer, panel.timerText) = (plate.Object, count.label);
        return plate;
    }

    private static SceneObject Plus() => CardTemplates.Detached(static shelf => shelf.AddPicture("icon-plus").Sized(48, 48));
}
