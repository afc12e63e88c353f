/*
 * Builds the crate-opening panel in code and hands each piece to the component that drives it.
 * AddTo creates the dialog and its RewardView, then passes one RewardViewItemContainer, called
 * parts, through the helpers, which fill in its fields as they create the objects. The order of
 * those calls matters in two ways: it sets the order of the stage's children, and AddCrate has to
 * store the beam before AddTo lists it among the coloured images. Much of what is built starts
 * transparent or inactive, and nothing here reveals it.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the panel in which crates are opened, and what rewards fly on.</summary>
internal static class RewardObjects
{
    /// <summary>How far taps and flashes reach beside the stage, for wider and taller screens.</summary>
    private const float Beyond = 1600;

    /// <summary>
    /// Expects the scene's Dialogs to be ready, since the panel, its stage and its title come from
    /// there. RewardView, its animator and the item container all sit on the stage object itself,
    /// not on children of it.
    /// </summary>
    public static void AddTo(GameScene scene)
    {
        DooberObjects.AddTo(scene);
        var (panel, stage, title) = scene.Dialogs.AddCelebration<RewardPanel>(
            new Hue(Palette.Night.Light, Palette.Night.Light, Palette.Night.Base), out var rays, ribbon: "ribbon-event", middle: 740);
        panel.displayPriority = DisplayPriority.High;
        rays.Show(new Hue(Palette.Night.Light, Palette.Night.Light, Palette.Night.Base), 1);

        var view = panel.rewardView = stage.Add<RewardView>();
        view.rewardsAnimator = stage.Add<StateAnimator>();
        view.rewardsAnimator.Table = RewardMotion.Reveal;
        stage.Add<RewardViewAnimationStateNotifier>();
        stage.Add<RewardPanelAudio>();
        var parts = view.itemContainer = stage.Add<RewardViewItemContainer>();
        parts.rewardIdText = title.label;
        parts.bonusText = stage.AddText(TextLook.Price.At(34).In(Palette.Lamp.Light)).Place(90, 166, 900, 46);

        // Both glows share the centre 540, 740 and are moved to the front of the child list, the
        // wide one first. The indices are set explicitly because the stage may already hold other
        // children at this point.
        var magic = AddGlow(stage, 540, 740, 1760);
        magic.Object.SiblingIndex = 0;
        var heart = AddGlow(stage, 540, 740, 900);
        heart.Object.SiblingIndex = 1;
        parts.coloredBackgroundImages = [magic];

        AddCrate(stage, parts);
        // The beam is non-null only because AddCrate has just run; moving this line above that
        // call would put a null into the list.
        parts.coloredForegroundImages = [heart, parts.beamMaskImage!];
        AddPrize(stage, parts);
        AddTaps(stage, parts);
        view.cardsRemainingContainer = AddCounter(stage);
        AddPrizes(stage, parts);

        // Negative insets push the edges outwards, so the flash covers the stage and 1600 more on
        // each side. It is created last and so follows the crate, the cards and the buttons among
        // the stage's children. Its alpha of 0 keeps it unseen at first.
        var flash = stage.AddColor(Color.White).Fill(-Beyond, -Beyond, -Beyond, -Beyond).Object;
        flash.Name = "Flash";
        flash.Add<CanvasGroup>().Alpha = 0;
        parts.legendaryFlash = flash;
    }

    /// <summary>
    /// Takes the centre of the glow, while Place wants a corner, hence the half size subtracted.
    /// The 1760 glow around 540, 740 therefore starts at -340, -140, and the 900 one at 90, 290.
    /// </summary>
    private static Image AddGlow(SceneObject parent, float x, float y, float size)
    {
        var glow = parent.AddPicture(null, Palette.Violet.Base).Place(x - size / 2, y - size / 2, size, size);
        glow.Sprite = Shapes.Glow;
        return glow;
    }

    private static void AddCrate(SceneObject stage, RewardViewItemContainer parts)
    {
        var crate = new SceneObject("Crate", stage);
        crate.Add<Box>().Size = new Vector2(416, 416);
        crate.Add<CanvasGroup>();
        crate.AddPicture("shadow").PlaceAt(0.5f, 0, 0, 6, 660, 88);
        var beam = crate.AddPicture("prize-beam").PlaceAt(0.5f, 0.5f, 0, 330, 760, 760);
        beam.Object.Name = "Beam";
        beam.Object.Add<CanvasGroup>().Alpha = 0;
        beam.Fill = FillKind.Vertical;
        parts.beamMaskImage = beam;
        // Uses the same tin picture that the locked image and its flash start with below, so the
        // three have to be changed together.
        parts.plainCrate = new GachaAssetData
        {
            LockedImage = Kit.Picture("crate-tin"),
            OpenImage = Kit.Picture("crate-tin-open"),
            GachaCratePrefab = Template.Named("crates/tin"),
            BackgroundColor = Palette.Common.Shade,
            ForegroundColor = Palette.Common.Light,
        };
        parts.gachaCrateAnchor = crate.AddArea("Anchor");
        parts.crateLockedImage = crate.AddPicture("crate-tin").Fill();
        // A second copy of the crate's picture with the flash material, filling the same box as
        // the locked image, so that the flash keeps the crate's outline. It starts at alpha 0.
        var flash = crate.AddPicture("crate-tin").Fill();
        flash.Object.Name = "Flash";
        flash.Material = Kit.Flash;
        flash.Object.Add<CanvasGroup>().Alpha = 0;
        parts.crateFlashImage = flash;
        parts.coloredEffects = [AddSparks(crate, 0.5f, 0.6f, 26, 900)];
    }

    private static void AddPrize(SceneObject stage, RewardViewItemContainer parts)
    {
        var halo = stage.AddPicture("prize-halo", Color.White.WithAlpha(0.8f)).PlaceAt(0.5f, 0.5f, 0, 215, 1500, 1500);
        halo.Object.Name = "Halo";
        // The crate already exists when the halo is made, so without this index the halo would
        // come after it. Place 2 puts it right behind the two glows, which hold 0 and 1.
        halo.Object.SiblingIndex = 2;
        halo.Object.Add<CanvasGroup>().Alpha = 0;
        halo.Object.Add<Turning>().degreesPerSecond = -20;
        parts.prizeLights = [halo];

        var card = new SceneObject("Card", stage);
        card.Add<Box>().Size = new Vector2(628, 858);
        card.Add<CanvasGroup>().Alpha = 0;
        parts.prizeSparks = AddSparks(card, 0.5f, 0.5f, 40, 1300);
        // Back is added before Face, so the prize's face comes later among the card's children
        // than the back with its window, rays and lamp.
        var back = card.AddPicture("prize-back").Fill().Object;
        back.Name = "Back";
        back.AddWindow().Fill(62, 68, 62, 62).picture.Object.Parent!.AddRays(Palette.Night);
        back.AddPicture("loading-lamp").PlaceAt(0.5f, 0.5f, 0, 0, 420, 420);
        parts.currencyAmountView = card.AddArea("Face").AddPrize();
    }

    private static void AddTaps(SceneObject stage, RewardViewItemContainer parts)
    {
        // Both tap areas cover the same enlarged region. They are made before the counter and the
        // prizes, so that the skip and claim buttons come later in the child order than these
        // areas, which span the whole stage.
        parts.tapButton = AddTap("Tap");
        parts.tapItemButton = AddTap("TapItem");
        var hint = stage.AddText(TextLook.Button.At(54), "UIStatic/Common/TapToContinue").Place(140, 1736, 800, 70);
        hint.Object.Name = "Hint";
        hint.Object.Add<CanvasGroup>().Alpha = 0;

        BaseButton AddTap(string name)
        {
            var area = stage.AddArea(name);
            area.Get<Box>()!.Fill(-Beyond, -Beyond, -Beyond, -Beyond);
            area.Add<Touchable>();
            area.Add<ButtonPressAudio>();
            return area.Add<BaseButton>();
        }
    }

    private static CardsRemainingContainer AddCounter(SceneObject stage)
    {
        var counter = stage.AddArea("Cards left").Add<CardsRemainingContainer>();
        counter.Object.Active = false;
        // The pill is centred on the same x as the crate's glows: 385 + 310 / 2 = 540. The row
        // inside it centres the caption and the number together, so the pair stays in the middle
        // as the number gets wider.
        var plate = counter.Object.AddPicture("pill").Place(385, 184, 310, 66).Object.AddRow(10).Fill();
        plate.Alignment = new Vector2(0.5f, 0.5f);
        plate.Object.AddText(TextLook.Strong.At(32), "UIStatic/RewardView/CardsLeft");
        counter.cardsRemainingLabel = plate.Object.AddText(TextLook.Strong.At(32));
        counter.skipButton = counter.Object.AddButton(ButtonKind.Secondary, "UIStatic/RewardView/Skip", textSize: 44).Place(862, 1794, 190, 96);
        return counter;
    }

    private static void AddPrizes(SceneObject stage, RewardViewItemContainer parts)
    {
        var prizes = stage.AddArea("Prizes");
        prizes.Add<CanvasGroup>().Alpha = 0;
        var all = parts.currencyAmountMultipleView = prizes.AddArea("All").Add<CurrencyAmountMultipleView>();
        // Three cells fit across, 3 × 290 + 2 × 48 = 966 of 1000, and three down, 3 × 370 + 2 × 80
        // = 1270 of 1290. Nine prizes thus fill the area, and a larger cell or gap soon costs a
        // column or a row.
        var grid = all.Object.AddGrid(290, 370).Place(40, 234, 1000, 1290);
        grid.Spacing = new Vector2(48, 80);
        (grid.Alignment, grid.CentresLastRow) = (new Vector2(0.5f, 0.5f), true);
        all.layoutTransform = grid.Object;
        all.currencyAmountView = Template.Of(RewardCards.SmallPrize);
        all.Object.Active = false;
        parts.claimButton = prizes.AddButton(ButtonKind.Primary, "UIStatic/RewardView/Claim", textSize: 62).Place(250, 1590, 580, 144);
        parts.claimButton.Object.Active = false;
    }

    /// <summary>
    /// Makes a single burst of count stars that waits to be played: it has no steady rate, doesn't
    /// loop and doesn't start by itself. Speeds spread from 40 percent of the given one up to all
    /// of it, so 900 gives 360 to 900. It ignores the time scale, so slowed or paused game time
    /// doesn't hold it up.
    /// </summary>
    private static Particles AddSparks(SceneObject parent, float x, float y, int count, float speed)
    {
        var place = new SceneObject("Sparks", parent);
        place.Add<Box>().At(new Vector2(x, y), Vector2.Zero, Vector2.Zero, new Vector2(0.5f));
        var sparks = place.Add<Particles>();
        sparks.Sprite = Kit.Picture("icon-star");
        (sparks.PlaysAtOnce, sparks.Loops, sparks.Rate, sparks.Burst, sparks.IgnoresTimeScale) = (false, false, 0, count, true);
        sparks.StartSize = new Spread(24, 60);
        sparks.StartSpeed = new Spread(speed * 0.4f, speed);
        sparks.Gravity = new Vector2(0, -900);
        sparks.Drag = 0.5f;
        sparks.Spin = new Spread(-260, 260);
        sparks.Lifetime = new Spread(0.5f, 1.1f);
        sparks.EndSize = 0.3f;
        return sparks;
    }
}
