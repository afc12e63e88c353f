/*
 * Builds one sample entry for each kind of goods: free crates, crates, currency bundles, packs,
 * cards and time skips. Each public method adds an entry to the grid it is given, places the
 * pieces by fixed numbers that fit the cell size chosen in StoreObjects, and stores them in the
 * entry's view. AddEntry, AddHeap, AddBuyButton and AddPromise hold what several entries share.
 * Cell sizes and places have to change together.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the first entry of each shelf; its group copies it as often as it needs.</summary>
internal static class StoreEntries
{
    /// <summary>
    /// The cell size of the shelves for bundles and packs. Both entries are laid out for it: 16 +
    /// 304 + 16 = 336 across, and the button ends at 236 + 96 = 332 of 356.
    /// </summary>
    public static readonly Vector2 Bundle = new(336, 356);

    public static void AddFreeCrate(SceneObject grid, bool isNamed)
    {
        var view = AddEntry<TimedGachaView>(grid, "Free crate");
        var place = view.Object;
        (view.gachaImage, view.backdrop) = place.AddDisplay(Palette.Teal, 18, 16, 250, 178);
        view.gachaLocalize = place.AddText(TextLook.StrongOnPaper.At(38), "", TextAlign.Left).Place(292, 16, 420, 52).Get<Localize>();
        AddPromise(view, 292, 70, 400, TextAlign.Left);
        var (button, clock, text) = place.AddCostButton("Open", picture: "icon-clock");
        view.claimButton = button.Place(716, 54, 300, 108);
        (view.timerIconObject, view.claimButtonText, view.badge) = (clock.Object, text, button.Object.AddBadge());
        // Only a named entry gets an identifier. The standard store passes true and the battle
        // store false, so the shared id is given to the free crate of one store alone.
        if (isNamed)
            view.claimButtonIdentifier = button.Identify(sharedId: "TimedCrateClaim");
    }

    public static void AddCrate(SceneObject grid)
    {
        var view = AddEntry<PurchaseableGachaView>(grid, "Crate");
        var place = view.Object;
        (view.gachaImage, view.backdrop) = place.AddDisplay(Palette.Common, 16, 16, 304, 164, margin: 8);
        view.gachaLocalize = place.AddText(TextLook.StrongOnPaper.At(32), "").Place(14, 184, 308, 42).Get<Localize>();
        // The promise takes two lines: 224 to 266 for the amount and 274 to 338 for the cards. The
        // button below starts at 350, so 12 remain between them.
        AddPromise(view, 14, 224, 308, TextAlign.Center);
        (var button, view.currencyIcon, view.costText) = place.AddCostButton("Open");
        view.claimButton = button.Place(24, 350, 288, 96);
        (view.claimButtonIdentifier, view.currencyBasedButtonStateUIData) = (button.Identify(sharedId: "OpenGachaButton"), StoreKit.PriceLooks);
    }

    public static void AddBundle(SceneObject grid)
    {
        var view = AddEntry<PurchaseableCurrencyView>(grid, "Bundle");
        (view.storeCurrencyBundleView, view.bundleAmountText) = AddHeap(view.Object, Palette.Dusk);
        AddBuyButton(view).Place(24, 236, 288, 96);
    }

    public static void AddPack(SceneObject grid)
    {
        var view = AddEntry<PurchaseableIapView>(grid, "Pack");
        (view.storeHardCurrencyBundleView, view.bundleAmountText) = AddHeap(view.Object, StoreKit.Prism);
        var button = view.Object.AddPriceButton(textSize: 42).Place(24, 236, 288, 96);
        (view.claimButton, view.costText) = (button, button.label!);
    }

    /// <summary>
    /// The caller passes in how the card is made, which lets one entry sell both character cards
    /// and weapon cards. It stands on a plain area instead of the paper from AddEntry, and fits a
    /// cell of 248 by 420: 6 + 236 + 6 across, with the button ending at 416.
    /// </summary>
    public static void AddCard(SceneObject grid, Func<SceneObject, CharacterUpgradeableCurrencyView> addCard)
    {
        var view = grid.AddArea("Card for sale").Add<PurchaseableUpgradeableCurrencyView>();
        view._shardCostCalculator = StoreObjects.Data<ShardCostCalculator>("CardPrices");
        view.upgradeableCurrencyView = RewardCards.JustShown(addCard(view.Object)).Place(6, 0, 236, 306);
        // What is for sale is never new to the player.
        view.upgradeableCurrencyView.bannerView = null;
        // Left unnamed, so _buyButtonIdentifier is not set for cards.
        AddBuyButton(view, isNamed: false).Place(6, 320, 236, 96);
    }

    public static void AddTimeSkip(SceneObject grid)
    {
        var view = AddEntry<PurchaseableTimeSkipView>(grid, "Time skip");
        var place = view.Object;
        var (picture, rays) = place.AddDisplay(Palette.Teal, 16, 16, 480, 180, margin: 8);
        var card = view.timeSkipCurrencyCard = place.Add<TimeSkipCurrencyCardView>();
        card.iconImage = picture;
        card.currencyNameText = place.AddText(TextLook.StrongOnPaper).Place(16, 202, 480, 44);
        view.durationText = place.AddText(TextLook.QuietOnPaper).Place(16, 246, 480, 38);
        card.ownedText = place.AddText(TextLook.Small, align: TextAlign.Left).Place(30, 152, 220, 36);

        var look = view.timeSkipButtonStateController = place.Add<TimeSkipButtonStateController>();
        (look.innerBaseImage, look.burstRayImage, look.itemShadowImage) = (rays.back, rays.beams, picture);
        // The glow is found by name beside the picture, so the showcase must have a child called
        // "glow" under the picture's parent.
        look.gradientImage = picture.Object.Parent!.Child("glow")!.Get<Image>()!;
        look.inactiveIcon = place.AddPicture("icon-lock").Place(424, 28, 60, 60).Object;
        // Both states fill the same four colours in the same order, teal here and grey below. A
        // colour added to one needs its partner in the other.
        look.activeState = new(Palette.Teal.Shade, Color.White.WithAlpha(0.6f), Color.White, Palette.Teal.Base.WithAlpha(0.6f));
        look.inactiveState = new(Palette.Grey.Shade, Color.White.WithAlpha(0.2f), Palette.Grey.Light, Palette.Grey.Base.WithAlpha(0.6f));

        view.useTimeSkipButton = place.AddButton(ButtonKind.Primary, "UIStatic/StorePanel/TimeSkip/Use", textSize: 42).Place(22, 298, 228, 96);
        view.useTimeSkipButton.costs = true;
        view.useTimeSkipButtonIdentifier = view.useTimeSkipButton.Identify(sharedId: "UseCurrencyButton");
        // The two buttons share one row: 22 to 250 for using, 262 to 490 for buying, which leaves
        // 12 between them and 22 at either side of the 512 wide cell.
        AddBuyButton(view).Place(262, 298, 228, 96);
        // This area gets no picture, only a touch target, a button and a press sound. The view
        // receives the button together with the hint made below, which lies across the row of the
        // two buttons.
        var why = place.AddArea("Why not");
        why.Add<Touchable>();
        view.toolTipButton = why.Add<BaseButton>();
        why.Add<ButtonPressAudio>().groupId = "UI_ButtonLocked";
        view.toolTip = new SceneObject("Hint", place).Place(0, 300, 512, 90).AddTooltip(480);
        view.toolTip.toolTipAutoCloseTime = 4;
        (view.ftueMoment, view.featureUnlockData) = (HudObjects.FlowRecord<MomentDataAsset>("ftue_timeskip"), HudObjects.FlowRecord<FeatureUnlockData>("FeatureUnlocks"));
    }

    /// <summary>
    /// The view is added to the paper itself, so view.Object is the entry's root and the places
    /// given by callers count from the paper's corner.
    /// </summary>
    private static T AddEntry<T>(SceneObject grid, string name) where T : Component, new()
    {
        var paper = grid.AddSurface(Surface.Paper).Object;
        paper.Name = name;
        paper.Add<LessonPage>();
        return paper.Add<T>();
    }

    /// <summary>
    /// Puts a second view, for the heap, on the same object as the entry's own view. The amount
    /// ends at 184 + 50 = 234, just above the buttons that bundles and packs place at 236.
    /// </summary>
    private static (StoreCurrencyBundleView, Label Amount) AddHeap(SceneObject entry, Hue hue)
    {
        var heap = entry.Add<StoreCurrencyBundleView>();
        heap.currencyImage = entry.AddDisplay(hue, 16, 16, 304, 164, margin: 6).Picture;
        return (heap, entry.AddText(TextLook.StrongOnPaper.At(40)).Place(16, 184, 304, 50));
    }

    /// <summary>
    /// Connects the cost button to the view's icon, text, button and price looks, and returns it
    /// without a place because the entries differ in size. Unless isNamed is false, it also gets
    /// the shared id for buying.
    /// </summary>
    private static StyledButton AddBuyButton(PurchaseableCurrencyView view, bool isNamed = true)
    {
        (var button, view.costCurrencyIcon, view.costText) = view.Object.AddCostButton("Buy");
        (view.claimButton, view.currencyBasedButtonStateUIData) = (button, StoreKit.PriceLooks);
        button.costs = true;
        if (isNamed)
            view._buyButtonIdentifier = button.Identify(sharedId: "BuyCurrencyButton");
        return button;
    }

    /// <summary>The most that a crate pays of its currency, and below it some of its cards.</summary>
    private static void AddPromise<T>(StoreGachaView<T> view, float x, float y, float width, TextAlign align) where T : class, IReward
    {
        view.primaryRewardCurrencyTagId = "shrd_tag_currency_soft";
        view.preferredRarityDisplayOrder = ["shrd_rarity_legendary", "shrd_rarity_epic", "shrd_rarity_rare", "shrd_rarity_common"];
        var amount = AddLine(y, 42);
        view.primaryRewardCurrencyIcon = amount.AddPicture("currency-cogs").Sized(38, 38);
        view.primaryCurrencyRewardDisplay = amount.Add<CurrencyRewardDisplay>();
        (view.primaryCurrencyRewardDisplay.count, view.primaryCurrencyRewardDisplay.showMinAndMax) = (amount.AddText(TextLook.QuietOnPaper), false);
        // 50 is the first line's height of 42 and a gap of 8.
        var cards = AddLine(y + 50, 64);
        // Makes four places for cards and appends them to the view's list in the order of the row.
        // They need 4 * 62 + 3 * 12 = 284, which fits the narrower width of 308. The frame reaches
        // 3 beyond its window on each side, so 6 remain between neighbouring frames.
        for (var i = 0; i < 4; i++)
        {
            var ground = cards.AddPicture("window").Sized(62, 62);
            var portrait = ground.Object.AddPicture().Fill(4, 4, 4, 4);
            portrait.KeepAspect = true;
            ground.Object.AddPicture("window-frame").Fill(-3, -3, -3, -3);
            view.chanceUpgradeableCurrencyImageContainers.Add(new ChanceUpgradeableCurrencyImageContainer(ground.Object, ground, portrait));
        }

        // Uses the view, x, width and align of the enclosing call. Left alignment puts the row's
        // content at 0; any other value centres it.
        SceneObject AddLine(float top, float height)
        {
            var row = view.Object.AddRow(12).Place(x, top, width, height);
            row.Alignment = new Vector2(align == TextAlign.Left ? 0 : 0.5f, 0.5f);
            return row.Object;
        }
    }
}
