using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the lower half of the screen on which the team is chosen.</summary>
internal static class SelectionObjects
{
    private const string Terms = "UIStatic/FighterSelectionPanel/";
    private const int Icons = 2;

    private static readonly Vector2 Cell = new(196, 282);

    public static void AddTo(SceneObject screens)
    {
        var panel = screens.AddOverlay<FighterSelectionPanel>().Unqueued();
        (panel.HideWithAnimation, panel.fighterSelectionMusic) = (true, "BGM_FighterSelection");
        panel.Object.Add<StateAnimator>().Table = PanelMotion.Desk;
        var frame = panel.Object.AddArea("Frame");
        frame.Add<CanvasGroup>();

        // The lanes end a little below the middle, however tall the screen is.
        var desk = frame.AddArea("Desk");
        var box = desk.Get<Box>()!;
        (box.AnchorMin, box.AnchorMax, box.SizeDelta, box.AnchoredPosition) = (new Vector2(0.5f, 0), new Vector2(0.5f), new Vector2(1080, -78), new Vector2(0, -39));
        desk.AddPattern("masonry-tile").Fill(-HudObjects.Beside, 0, -HudObjects.Beside, -200).TakesTouches = true;
        AddBand(Palette.Ink.WithAlpha(0.4f), 1, -70, 140);
        AddBand(Palette.Ink, 1, -2, 22);
        AddBand(Palette.Brass.Base, 1, -2, 10);
        AddBand(Palette.Ink.WithAlpha(0.4f), 0, -30, 344);
        AddBand(Palette.Ink, 0, 142, 6);
        AddHeader(panel, desk);

        panel.cardScrollView = desk.AddList(12, Cell, padding: 10).Fill(0, 140, 0, 145);
        panel.thumbnailsParent = panel.cardScrollView.Content!.Object;
        panel.fighterThumbnailTemplate = Template.Of(Thumbnail);

        var buttons = desk.AddRow(20).PlaceAt(0.5f, 0, 0, 70, 1020, 120);
        panel.shopButton = buttons.Object.AddIconButton("footer-store").Sized(136, 120);
        panel.shopButtonIdentifier = panel.shopButton.Identify("SelectionStore");
        panel.Object.ShowWithStore(panel.shopButton.Object);
        panel.fightButton = buttons.Object.AddButton(ButtonKind.Primary, Terms + "Fight", textSize: 68).Sized(600, 120).Stretched();
        panel.buttonIdentifier = panel.fightButton.Identify("SelectionFight");
        panel.whyNotYet = panel.fightButton.Object.AddTooltip(720);

        void AddBand(Color colour, float edge, float y, float height) => desk.AddColor(colour).PlaceAt(0.5f, edge, 0, y, 1080 + 2 * HudObjects.Beside, height);
    }

    private static void AddHeader(FighterSelectionPanel panel, SceneObject desk)
    {
        var heading = desk.AddRow(4).Place(30, 42, 478, 64);
        heading.Alignment = new Vector2(0, 0.5f);
        var title = heading.Object.AddText(TextLook.Title.At(46), Terms + "Title", TextAlign.Left).Sized(350, 64);
        (title.Wrap, panel.title) = (false, title.Object);
        panel.teamSizeText = heading.Object.AddPill().Sized(124, 54).label;
        var filters = panel.tagFilterLayoutGroup = desk.AddRow(14).Place(530, 48, 524, 84);
        filters.Alignment = new Vector2(1, 0.5f);
        panel.tagFilterItems = [.. Enumerable.Range(0, TagObjects.MostTags).Select(_ => TagObjects.AddFilter(filters.Object))];
        var captions = desk.AddArea("Captions").Place(530, 10, 524, 36);
        (panel.requiredTagCategoryTextItem, panel.optionalTagCategoryTextItem) = (AddCaption(), AddCaption());

        TagCategoryTextItem AddCaption()
        {
            var caption = captions.AddArea("Caption").Add<TagCategoryTextItem>().PlaceAt(0.5f, 0.5f, 0, 0, 250, 36);
            caption.label = caption.Object.AddText(TextLook.CardRemark, "").Fill(0, 0, 0, 4).Get<Localize>()!;
            caption.tagTypeLine = caption.Object.AddColor(Palette.QuietOnNight).PlaceAt(0.5f, 0, 0, 2, 250, 3).Box;
            return caption;
        }
    }

    private static SceneObject Thumbnail()
    {
        var root = new SceneObject("Thumbnail");
        root.Add<Box>().Size = Cell;
        var thumbnail = root.Add<FighterSelectionThumbnail>();
        (var card, thumbnail.background, thumbnail.portraitImage) = root.AddFighterCard(Cell.X, 222, 96);
        card.Place(0, 0, Cell.X, 222);
        thumbnail.selectButton = card.MakePressable().ShineOn(card);
        thumbnail.buttonIdentifier = thumbnail.selectButton.Identify(sharedId: "FighterSelectionCharacterButton");

        var name = card.AddText(TextLook.NarrowOnPaper.At(27).In(Color.White), "").AtFoot(53, 30, margin: 8);
        (name.Wrap, thumbnail.nameLocalize) = (false, name.Get<Localize>()!);
        var power = card.AddCount("icon-power", TextLook.Strong.At(TextLook.Smallest).In(Palette.Lamp.Light)).AtFoot(24, 32, margin: 8);
        power.Get<RowLayout>()!.Alignment = new Vector2(0.5f);
        thumbnail.battlePowerText = power.label;
        thumbnail.rarityLabel = card.AddColor(Palette.Ink).AtFoot(80, 26, margin: 5).Object.AddText(TextLook.CardRemark.At(TextLook.Smallest).In(Color.White), "").Fill();
        thumbnail.rarityLocalize = thumbnail.rarityLabel.Get<Localize>()!;

        thumbnail.skillIconImages = [.. Enumerable.Range(0, Icons).Select(slot => card.AddPicture().Place(9, 9 + slot * 42, 40, 40))];
        thumbnail.skillIconObjects = Array.ConvertAll(thumbnail.skillIconImages, static icon => icon.Object);
        thumbnail.tagBackgroundImages = [.. Enumerable.Range(0, Icons).Select(slot => card.AddPicture("round").Place(Cell.X - 58, 8 + slot * 52, 50, 50))];
        thumbnail.tagIconObjects = Array.ConvertAll(thumbnail.tagBackgroundImages, static plate => plate.Object);
        thumbnail.tagIconImages = Array.ConvertAll(thumbnail.tagIconObjects, static plate => plate.AddPicture().Fill(2, 2, 2, 2));
        (thumbnail.offenseTagColor, thumbnail.defenseTagColor) = (Palette.Red.Light, Palette.Blue.Light);

        var tick = card.AddPicture("round", Palette.Ink).Place(Cell.X - 58, 60, 64, 64);
        tick.Object.AddPicture("round").Fill(5, 5, 5, 5);
        tick.Object.AddPicture("icon-check").Fill(11, 11, 11, 11);
        var ring = card.AddPicture("card-selected").Fill(-7, -7, -7, -7);
        ring.Object.SiblingIndex = tick.Object.SiblingIndex;
        thumbnail.selectedOverlays = [ring, tick];
        thumbnail.highlightBorderImage = card.AddPicture("card-selected", Palette.Lamp.Light).Fill(-7, -7, -7, -7);
        thumbnail.highlightBorderImage.IsEnabled = false;

        (thumbnail.viewButton, thumbnail.upgradeButton) = (AddSmallButton(ButtonKind.Secondary, "View"), AddSmallButton(ButtonKind.Buy, "Upgrade"));
        thumbnail.weaponUpgradeMoment = HudObjects.FlowRecord<MomentDataAsset>("ftue_weapon")!;
        return root;

        // A button's corners need more height than there is.
        BaseButton AddSmallButton(ButtonKind kind, string term)
        {
            var small = root.AddArea("Small").Get<Box>()!.PlaceAt(0.5f, 0, 0, 27, 310, 94).Object;
            small.LocalScale = new Vector2(0.6f);
            return small.AddButton(kind, "UIStatic/FighterSelectionThumbnail/" + term, textSize: 46).Fill();
        }
    }
}
