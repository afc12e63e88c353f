/*
 * Builds the world-space canvas of one room and wires its widgets into a WorldGeneratorView. Add
 * makes the canvas, then lets each helper create one group of objects and return the component
 * whose references it has filled, which Add stores in the view. Place counts pixels from the
 * parent's top left corner with y down, while PlaceAt takes an anchor from 0 to 1 and an offset
 * with y up. Only layout and references are set here; amounts and prices are left to the
 * components.
 */
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>
/// The block that a room takes in the tower, 456 by 420: its window, and the controls on the masonry below. Two of them serve as
/// prototypes for all others, one for each side of the lift.
/// </summary>
internal static class RoomControls
{
    /// <summary>
    /// The pixel numbers below are written for this size and don't follow it. The masonry, for one,
    /// starts at 307 and is 113 high, which ends exactly at 420.
    /// </summary>
    private static readonly Vector2 Size = new(456, 420);

    /// <summary>
    /// The side is used for the object's name and the view's alignment only; the layout is the same
    /// for both.
    /// </summary>
    public static WorldGeneratorView Add(SceneObject rooms, GeneratorAlignment side)
    {
        var canvas = new SceneObject($"Room {side}", rooms).Add<Canvas>();
        canvas.Space = CanvasSpace.World;
        canvas.Box.Size = Size;
        var room = canvas.Object;
        room.Add<GeneratorAudioComponent>();
        var view = room.Add<WorldGeneratorView>();
        view.generatorAlignment = side;
        LampObjects.AddLocator(room);

        room.AddPattern("masonry-tile").Place(0, 307, 456, 113);
        TowerPieces.Frame(room);
        // The window. AddCollect repeats this rectangle for its touch area, so the two must be
        // moved together.
        view.generatorSimulatorAnchor = room.AddArea("Picture").Place(6, 8, 444, 284);
        view.sign = AddSign(room);
        view.collectionUI = AddEarnings(room);
        view.purchaseUI = AddPurchase(room);
        view.generatorMilestoneEffect = RoomEffects.AddMilestone(room);
        view.upgradeableCurrencyUpgradeEffect = RoomEffects.AddUpgrade(room);
        return view;
    }

    private static RoomSign AddSign(SceneObject room)
    {
        var place = room.AddArea("Sign").Place(34, 14, 220, 48);
        var sign = place.Add<RoomSign>();
        sign.plate = place.Get<Box>()!;
        place.AddPicture("room-sign").Fill();
        // The text starts 44 from the left, which keeps it clear of the level badge, and it stays
        // on one line.
        sign.nameText = place.AddText(TextLook.Button.At(30) with { Outline = 0, Drop = 0 }, align: TextAlign.Left).Place(44, 0, 166, 48);
        sign.nameText.Wrap = false;
        sign.level = place.AddLevel(66).PlaceAt(0, 1, 6, -24, 66, 66);
        return sign;
    }

    private static WorldGeneratorCollectionUI AddEarnings(SceneObject room)
    {
        var place = room.AddArea("Earnings");
        var earnings = place.Add<WorldGeneratorCollectionUI>();
        // The dial, the collect spot and the ready mark all use this same rectangle, so that they
        // lie on top of each other.
        var dial = place.AddDial().Place(6, 305, 112, 112);
        earnings.collectProgressDial = dial.ring;
        // Only the ring is put in the "hologram" group; the icon and the rim keep their own
        // colours.
        dial.ring.Object.Add<ThemeRecolourer>().groupId = "hologram";
        earnings.monsterIconImage = dial.icon.PlaceAt(0.5f, 0.5f, 0, 0, 80, 80);
        // The rim makes the room's picture round.
        dial.icon.Object.SiblingIndex = 1;
        // Comes after the icon at index 1, so that the rim is drawn over the icon's corners.
        dial.Object.AddPicture("dial-rim").Fill().Object.SiblingIndex = 2;
        earnings.automatedMark = dial.Object.AddPicture("goal-automate").PlaceAt(0.5f, 0.5f, 0, 0, 62, 62).Object;

        var display = place.AddPicture().Place(117, 350, 152, 44);
        earnings.collectGenerationDisplay = display;
        var row = display.Object.AddRow(3).Fill();
        row.Alignment = new Vector2(0.5f, 0.5f);
        row.FitsChildren = true;
        earnings.payoutIcon = Icon(row.Object, 32);
        earnings.collectGenerationText = row.Object.AddText(TextLook.Price.At(32), align: TextAlign.Left);
        earnings.collectGenerationText.Wrap = false;
        earnings.payoutCounter = display.Object.Add<AmountCounter>();
        // The counter writes into the same text that the earnings component holds, so both refer
        // to one label.
        earnings.payoutCounter.text = earnings.collectGenerationText;

        earnings.collectButton = AddCollect(place, earnings);
        // Beside the earnings, not in them: the lesson on collecting lights them up.
        AddAutomate(room, earnings);
        return earnings;
    }

    /// <summary>The whole window collects, not only the burst.</summary>
    private static BaseButton AddCollect(SceneObject place, WorldGeneratorCollectionUI earnings)
    {
        // The spot itself covers only the dial. Its child reaches up over the window: 305 - 297 =
        // 8 from the top and 6 from the left, 444 by 284, just like the picture's area. Both are
        // Touchable, and the button sits on their common parent.
        var spot = place.AddArea("Collect").Place(6, 305, 112, 112);
        spot.AddArea("Window").Place(0, -297, 444, 284).Add<Touchable>();
        spot.Add<Touchable>();
        var button = spot.Add<BaseButton>();
        earnings.collectButtonIdentifier = button.Identify(sharedId: "GeneratorCollectButton");

        // A sibling of the spot and not its child, so the component can move or hide it through
        // rippleTransform without touching the button.
        var ready = place.AddArea("Ready").Place(6, 305, 112, 112);
        earnings.rippleTransform = ready;
        ready.AddPicture("dial-ready").Fill();
        ready.AddPicture("goal-collect").PlaceAt(0.5f, 0.5f, 0, 0, 64, 64);
        // Appear and Beat run on different objects, the whole mark and the burst alone, so the two
        // motions don't overwrite each other.
        ready.Add<ClipPlayer>().Add(RoomMotion.Appear).PlaysAtStart = true;
        // On the dial's rim, below the feet of the hands.
        var burst = ready.AddPicture("bubble-shout").PlaceAt(0.5f, 0.5f, 10, 70, 174, 78);
        burst.KeepAspect = false;
        burst.Object.LocalRotation = 6;
        burst.Object.AddText(TextLook.Button.At(30).In(Palette.Red.Shade) with { Outline = 0, Drop = 0 }, "UIStatic/Room/Collect").Fill(20, 8, 20, 8).Wrap = false;
        burst.Object.Add<ClipPlayer>().Add(RoomMotion.Beat).PlaysAtStart = true;
        return button;
    }

    /// <summary>
    /// Given the room as its parent, so the place counts from the room's corner: 264 + 184 = 448,
    /// just inside the window's right edge at 450.
    /// </summary>
    private static void AddAutomate(SceneObject place, WorldGeneratorCollectionUI earnings)
    {
        var button = place.AddPlate<StyledButton>("button-secondary", "Automate").Place(264, 10, 184, 96);
        earnings.automateButton = button;
        earnings.automateAnimator = button.buttonAnimator;
        // Both sets are handed over here, so that the component can change the button's look when
        // the price comes within reach.
        earnings.affordableAutomateButtonSprites = Kit.SpritesOf("button-secondary");
        earnings.unaffordableAutomateButtonSprites = Kit.SpritesOf("button-unaffordable");
        earnings.automateButtonIdentifier = button.Identify(sharedId: "GeneratorAutomateButton");
        earnings.automateButtonStateOverrider = button.Object.Add<ButtonStateOverrider>();
        var face = button.face!.Object;
        face.AddText(TextLook.Button.At(32) with { Drop = 0 }, "UIStatic/Room/Automate").PlaceAt(0.5f, 1, 0, -17, 160, 38).Wrap = false;
        var price = Centred(face, 5).PlaceAt(0.5f, 0, 0, 17, 168, 36);
        earnings.automatePriceIcon = Icon(price.Object, 32);
        earnings.automatePriceText = price.Object.AddText(TextLook.Price.At(28), align: TextAlign.Left);
    }

    /// <summary>
    /// One button serves two offers: buying the whole room, and buying units once it is owned. Both
    /// contents are built on the same face and handed over as generatorOffer and unitsOffer,
    /// together with the rectangle that belongs to each.
    /// </summary>
    private static WorldGeneratorPurchaseUI AddPurchase(SceneObject room)
    {
        var place = room.AddArea("Purchase");
        var purchase = place.Add<WorldGeneratorPurchaseUI>();
        AddUnits(place, purchase);

        var button = place.AddPlate<GeneratorUIBuyButton>("button-buy", "Buy").Place(26, 306, 404, 108);
        purchase.buyButton = button;
        button.costs = true;
        // A price stays as easy to read when it is too high.
        button.faceGroup = null;
        purchase.buyButtonIdentifier = button.Identify(sharedId: "GeneratorBuyButton");
        purchase.buyButtonStateOverrider = button.Object.Add<ButtonStateOverrider>();
        // Each state gets a pair of plates, the second always "button-unaffordable".
        button.purchasedBuyButtonSprites = Kit.SpritesOf("button-buy", "button-unaffordable");
        button.affordableBuyButtonSprites = Kit.SpritesOf("button-primary", "button-unaffordable");
        button.unaffordableBuyButtonSprites = Kit.SpritesOf("button-unaffordable", "button-unaffordable");
        // Repeats the rectangle in which the button was placed above, so a change there must be
        // made here too.
        button.generatorPlace = new Rect(26, 306, 404, 108);
        // Right of the units bar, which ends at 120 + 146 = 266. The smaller button begins at 270
        // and ends at 452, inside the block's 456.
        button.unitsPlace = new Rect(270, 309, 182, 104);

        var face = button.face!.Object;
        var whole = Centred(face, 16);
        button.generatorOffer = whole.Object;
        whole.Object.AddText(TextLook.Button.At(50), "UIStatic/Room/Evict").Wrap = false;
        purchase.generatorCurrencyIcon = Icon(whole.Object, 50);
        purchase.generatorBuyPriceText = whole.Object.AddText(TextLook.Price.At(44), align: TextAlign.Left);

        var units = face.AddArea("Units");
        button.unitsOffer = units;
        // The buttons' own typeface draws 1 and 7 alike.
        purchase.unitBuyAmountText = units.AddText(TextLook.Price.At(32)).PlaceAt(0.5f, 1, 0, -24, 150, 44);
        var price = Centred(units, 3).PlaceAt(0.5f, 0, 0, 20, 164, 38);
        purchase.unitCurrencyIcon = Icon(price.Object, 30);
        // The same object as the currency icon, held a second time as a scene object; hiding one
        // hides the other.
        purchase.unitBuyAmountIcon = purchase.unitCurrencyIcon.Object;
        button.buyPriceText = price.Object.AddText(TextLook.Price.At(26), align: TextAlign.Left);
        return purchase;
    }

    private static void AddUnits(SceneObject place, WorldGeneratorPurchaseUI purchase)
    {
        var bar = place.AddPicture("bar-frame").Place(120, 311, 146, 38);
        bar.Object.Name = "Units bar";
        var slider = bar.Object.Add<GeneratorUIUnitSlider>();
        purchase.uiUnitSlider = slider;
        // The faint bar for affordable units is added before the solid one for current units, so
        // the solid one covers it and only the surplus shows as a paler stretch.
        slider.affordableUnitsBar = Fill(0.45f);
        slider.currentUnitsBar = Fill(1);
        // Begins fully transparent; only the Flash clip brings it into sight.
        var flash = bar.Object.AddPicture("units-flash", Color.White.WithAlpha(0)).Fill(6, 6, 6, 6);
        slider.flash = flash.Object.Add<ClipPlayer>().Add(RoomMotion.Flash);
        purchase.unitMaxDisplay = bar.Object.AddPicture("icon-star").PlaceAt(1, 0.5f, -6, 0, 44, 44).Object;
        var count = Centred(bar.Object, 0);
        // The amount is aligned right and the target left, so the two meet in the middle of the
        // bar.
        purchase.unitAmountText = count.Object.AddText(TextLook.Small.At(26), align: TextAlign.Right);
        purchase.unitTargetText = count.Object.AddText(TextLook.Small.At(26), align: TextAlign.Left);

        // Both fills start empty and grow sideways through FillAmount. KeepAspect is off so that
        // the picture stretches to the bar's inner size, 6 pixels in from each edge.
        Image Fill(float alpha)
        {
            var fill = bar.Object.AddPicture("units-fill", Color.White.WithAlpha(alpha)).Fill(6, 6, 6, 6);
            fill.KeepAspect = false;
            fill.Fill = FillKind.Horizontal;
            fill.FillAmount = 0;
            return fill;
        }
    }

    private static RowLayout Centred(SceneObject parent, float spacing = 8)
    {
        var row = parent.AddRow(spacing).Fill();
        row.Alignment = new Vector2(0.5f, 0.5f);
        row.FitsChildren = true;
        return row;
    }

    /// <summary>
    /// The size is given twice: to the picture itself, and as the preferred size by which a row
    /// lays out its children.
    /// </summary>
    private static Image Icon(SceneObject row, float size)
    {
        var icon = row.AddPicture().Sized(size, size);
        icon.KeepAspect = true;
        var element = icon.Object.Add<LayoutElement>();
        (element.PreferredWidth, element.PreferredHeight) = (size, size);
        return icon;
    }
}
