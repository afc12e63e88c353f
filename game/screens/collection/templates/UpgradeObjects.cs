/*
 * Builds three dialogs under one parent: confirming the upgrade of a Garvan, confirming that of a
 * weapon, and listing what is still needed for one. The two confirmations share AddDialog, which
 * makes the frame, the card's place, the button and the purse, and then add their own stats and
 * texts. The requirements dialog is put together separately but uses the same helpers for price,
 * identifier and purse. The code here lays out parts and stores them in the panels' fields;
 * amounts and icons are filled in later.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the dialogs in which a card rises by a level.</summary>
public static class UpgradeObjects
{
    /// <summary>Flows hear of it whichever dialog the button stands in.</summary>
    private const string ConfirmButton = "UpgradeConfirm";

    public static void AddTo(SceneObject dialogs)
    {
        AddConfirmation(dialogs);
        AddWeaponConfirmation(dialogs);
        AddRequirements(dialogs);
    }

    private static void AddConfirmation(SceneObject dialogs)
    {
        var (panel, body) = AddDialog<UpgradeConfirmationPanel>(dialogs, "UIStatic/UpgradeConfirmationPanel/Title", 920, 696);
        panel.characterViewTemplate = Template.Named(CardTemplates.Garvan);
        // The level row and one value take 88 + 12 + 88, so they end at 298 and leave the
        // description at 326 free. A third row would reach 398 and run into it.
        panel.statContainer = body.AddUpgradeStats(590).Place(368, 110, 590, 420);
        panel.description = body.AddText(TextLook.Running, align: TextAlign.Left).Place(378, 326, 570, 200);
        panel.levelsText = body.AddText(TextLook.Quiet.At(30)).Place(60, 570, 880, 96);
    }

    private static void AddWeaponConfirmation(SceneObject dialogs)
    {
        var (panel, body) = AddDialog<WeaponUpgradeConfirmationPanel>(dialogs, "UIStatic/UpgradeConfirmationPanel/Weapon", 1126, 906);
        // The same tag that PurseView.ShowFor puts in the first counter for a battle weapon.
        // Change both together, or the purse will show another currency than the one named here.
        panel.softCurrencyTag = "shrd_tag_currency_battle";
        panel.characterViewTemplate = Template.Named(CardTemplates.Weapon);
        // The local keeps the weapon's own type, through which skillTagView is set below.
        var stats = body.AddWeaponUpgradeStats(590).Place(368, 110, 590, 420);
        panel.statContainer = stats;
        body.AddSection("UIStatic/UpgradeConfirmationPanel/Abilities").Place(48, 564, 904, 60);
        // Two plates of 444 and the gap of 16 fill the 904 exactly.
        stats.skillTagView = body.AddAbilities(444).Place(48, 634, 904, 240);
        stats.skillTagView.announcesNext = true;
    }

    /// <summary>
    /// Despite its name, buttonHeight is how far down the button stands; its own height is fixed at
    /// 150. With 696 it ends at 846, inside a dialog of 920.
    /// </summary>
    private static (T Panel, SceneObject Body) AddDialog<T>(SceneObject dialogs, string title, float height, float buttonHeight) where T : UpgradeConfirmationPanel, new()
    {
        // This is the extension method on the parent, not a call of this method to itself.
        var (panel, body) = dialogs.AddDialog<T>(title, height, hasCross: true);
        // It never waits for the collection or the details from which it is opened.
        panel.displayPriority = DisplayPriority.IgnorePriority;
        panel.characterViewParent = body.AddArea("Card").Place(48, 110, 300, 420);
        var button = body.AddButton(ButtonKind.Buy, "UIStatic/Upgrade/Upper", textSize: 56).Place(200, buttonHeight, 600, 150);
        panel.baseButton = button;
        button.costs = true;
        (panel.confirmButtonIconLeft, panel.confirmButtonLabel) = AddPriceBelow(button);
        panel.confirmButtonIdentifier = AddIdentifier(panel.baseButton);
        // It hangs on the panel rather than the body, so it is placed against the screen and not
        // within the dialog's frame. Its fillsItself stays false, so the counters are filled once
        // ShowFor is called with the card.
        panel.purse = AddPurse(panel.Object);
        return (panel, body);
    }

    private static void AddRequirements(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddDialog<UpgradeRequirementsPanel>("UIStatic/UpgradeRequirementsPanel/Title", 950, hasCross: true);
        panel.displayPriority = DisplayPriority.IgnorePriority;
        // Both cards take the same place, one for each kind that can be upgraded, so they are
        // meant to be shown one at a time.
        panel.characterUpgradeableCurrencyView = JustShown(body.AddGarvanCard());
        panel.weaponUpgradeableCurrencyView = JustShown(body.AddWeaponCard());

        panel.headline = body.AddText(TextLook.Strong, "UIStatic/UpgradeRequirementsPanel/Text", TextAlign.Left).Place(436, 126, 520, 60).Get<Localize>();
        var list = body.AddColumn(20).Place(436, 208, 516, 330);
        // Two rows of 150 with a gap of 20 take 320 of the 330 here. A third would need 490 and
        // run over the explanation at 596.
        panel.purchaseableCurrencies = [AddNeed(list.Object), AddNeed(list.Object)];
        panel.genericUpgradeableCurrencySprite = Kit.Picture("footer-collection");
        panel.explanation = body.AddText(TextLook.Quiet.At(30)).Place(60, 596, 880, 96);

        var button = body.AddButton(ButtonKind.Buy, "UIStatic/UpgradeRequirementsPanel/Fill", textSize: 50).Place(200, 724, 600, 150);
        panel.purchaseUpgradeButton = button;
        (panel.purchaseUpgradeButtonIcon, panel.purchaseUpgradeButtonLabel) = AddPriceBelow(button);
        // AddPriceBelow has moved the label to another parent, but button.label still refers to
        // the same object, so its Localize is found as before.
        panel.purchaseUpgradeButtonLabelLocalize = button.label!.Get<Localize>();
        panel.upgradeButtonStateController = button.AddUpgradeStates();
        panel.purchaseUpgradeButtonIdentifier = AddIdentifier(button);
        panel.purse = AddPurse(panel.Object);

        // Puts a card in its place and makes its button deaf to taps, since here it is a picture
        // and not a way into the collection. The card must already have its cardButton.
        static T JustShown<T>(T card) where T : CharacterUpgradeableCurrencyView
        {
            card.Place(60, 110, 330, 450);
            card.cardButton!.ControlInteractable = false;
            return card;
        }
    }

    private static RequirementView AddNeed(SceneObject list)
    {
        var row = list.AddSurface(Surface.Paper).Sized(516, 150).Object;
        var view = row.Add<RequirementView>();
        var well = row.AddPicture("window", Palette.PaperWell).Place(22, 20, 104, 104);
        view.currencyIcon = well.Object.AddPicture().Fill(9, 9, 9, 9);
        view.currencyIcon.KeepAspect = true;
        view.currencyNameText = row.AddText(TextLook.StrongOnPaper.At(36), align: TextAlign.Left).Place(150, 38, 190, 64);
        view.currencyText = row.AddText(TextLook.StrongOnPaper.At(50).In(Palette.Red.Shade), align: TextAlign.Right).Place(330, 38, 152, 68);
        // The mark ends at 482, just where the right-aligned amount ends, so it covers the
        // amount's place if both are on.
        view.filledMark = row.AddPicture("icon-check").Place(402, 32, 80, 80).Object;
        return view;
    }

    /// <summary>A line with a currency and an amount below the button's label, which moves to the middle while the line is hidden.</summary>
    private static (Image Icon, Label Amount) AddPriceBelow(StyledButton button)
    {
        var lines = button.face!.Object.AddColumn(-4).Fill(18, 0, 18, 0);
        lines.Alignment = new Vector2(0.5f, 0.5f);
        // Moves the button's existing label into the column instead of making a new one. Label and
        // price take 66 + 56 - 4 = 118, which leaves 16 above and below in a button 150 high.
        button.label!.Sized(540, 66).Object.Parent = lines.Object;
        var price = lines.Object.AddRow(10).Sized(540, 56);
        price.Alignment = lines.Alignment;
        var icon = price.Object.AddPicture().Sized(50, 50);
        icon.KeepAspect = true;
        var amount = price.Object.AddText(TextLook.Price.At(46));
        amount.Wrap = false;
        return (icon, amount);
    }

    /// <summary>Registered by the panel, as long as it is open.</summary>
    private static ButtonIdentifier AddIdentifier(BaseButton button)
    {
        var identifier = button.Identify(ConfirmButton);
        identifier.selfConfigure = false;
        return identifier;
    }

    /// <summary>Exactly over the counters of the HUD, which the dialog darkens.</summary>
    internal static PurseView AddPurse(SceneObject panel)
    {
        // The bar is a child of the safe area, so it moves with it.
        var safe = panel.AddArea("Purse");
        safe.Add<SafeAreaBox>();
        var bar = new SceneObject("Bar", safe);
        bar.Add<Box>().At(new Vector2(0.5f, 1), Vector2.Zero, new Vector2(1080, 110));
        bar.Add<ThemePictures>();
        var purse = bar.Add<PurseView>();
        // PurseView.Show reads currencyTags by the index of each counter, so a fourth counter
        // would also need a fourth tag. The counters run from 26 to 320, 340 to 620 and 640 to
        // 934, with gaps of 20.
        purse.counters = [AddCounter(26, 294), AddCounter(340, 280), AddCounter(640, 294)];
        return purse;

        // The picture is a start: PurseView.Show replaces it when it finds an icon for the
        // currency.
        AmountCounter AddCounter(float x, float width) => bar.AddAmount("currency-lumen").Place(x, 24, width, 68);
    }
}
