using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the panels of the main screen.</summary>
internal static class MainScreenPanels
{
    public static void AddTo(GameScene scene)
    {
        GoalObjects.AddPanels(scene.Dialogs);
        AddWelcomeBack(scene.Dialogs);
        AddRoomDetails(scene.Dialogs);
        AutomationObjects.AddTo(scene.Dialogs);
        EpisodeObjects.AddPanels(scene.Dialogs);
    }

    private static void AddWelcomeBack(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddDialog<WelcomeBackPanel>("UIStatic/WelcomeBackPanel/Title", height: 1110, hasCross: true);
        panel.gameCurrencyTag = "shrd_tag_currency_game";
        AddKitchen(body, 38, 76, 924, 452);

        var away = body.AddRow(14).Place(60, 540, 880, 66);
        away.Alignment = new Vector2(0.5f, 0.5f);
        away.Object.AddPicture("icon-clock").Sized(48, 48);
        away.Object.AddText(TextLook.Message, "UIStatic/WelcomeBackPanel/Away");
        panel.timeText = away.Object.AddText(TextLook.Message);

        var plate = body.AddSurface(Surface.Hologram).Place(130, 630, 740, 150).Object.AddRow(20).Fill(20, 0, 20, 10);
        plate.Alignment = new Vector2(0.5f, 0.5f);
        panel.gameCurrencyIcons = [plate.Object.AddPicture("currency-lumen").Sized(96, 96)];
        panel.currencyText = plate.Object.AddText(TextLook.Price.At(64));

        panel.watchAdText = body.AddText(TextLook.Quiet.At(32), "UIStatic/WelcomeBackPanel/WatchAd").Place(60, 800, 880, 60).Object;
        panel.noAdText = body.AddText(TextLook.Quiet, "UIStatic/WatchAdButton/NoAdAvailable").Place(512, 852, 444, 50).Object;
        panel.okayButton = body.AddButton(ButtonKind.Secondary, "UIStatic/Common/Okay", textSize: 58).Place(44, 908, 444, 140);
        panel.adButton = body.AddAdButton(AdTriggerLocation.WelcomeBackDoublePayoutAd, 52).Place(512, 908, 444, 140);
        panel.doubleButton = panel.adButton.baseButton;
    }

    /// <summary>Two who kept the soup warm.</summary>
    private static void AddKitchen(SceneObject body, float x, float y, float width, float height)
    {
        var room = body.AddWindow().Place(x, y, width, height).picture.Object.Parent!;
        AddLayer("rooms/soup_kitchen/back");
        AddLayer("rooms/soup_kitchen/furniture");
        room.AddFigure("tobb_hask", width * 0.35f, height * 0.9f, 0.88f, "victory");
        room.AddFigure("dumpling", width * 0.75f, height * 0.9f, 0.74f, "victory", looksLeft: true);
        AddLayer("rooms/soup_kitchen/front");

        void AddLayer(string picture) => room.AddPicture(picture).PlaceAt(0.5f, 0, 0, height * 0.5f + 30, width, width * 0.56f);
    }

    private static void AddRoomDetails(SceneObject dialogs)
    {
        var dialog = dialogs.AddDialog<GeneratorModifiersPanel>("", height: 1420, hasCross: true);
        var (panel, body) = dialog;
        panel.generatorName = dialog.Title.label;
        panel.generatorImage = body.AddWindow().Place(38, 80, 924, 342).picture.Place(0, -38, 924, 380);
        var glass = panel.generatorImage.Object.Parent!;
        panel.hands = [glass.AddArea("Hand").AddFigure("tobb_hask", 310, 322, 0.72f), glass.AddArea("Hand").AddFigure("dumpling", 690, 322, 0.72f, looksLeft: true)];
        panel.targetCurrencyTags = ["shrd_tag_generator", "shrd_tag_associate", "shrd_tag_prize"];

        panel.collectionPerSecLabel = AddFact(44, "currency-lumen", "", out panel.collectionPerSecTitle);
        panel.automationTimeLabel = AddFact(353, "icon-clock", "UIStatic/GeneratorModifierPanel/CycleTitle", out _);
        panel.collectionAmountLabel = AddFact(662, "goal-collect", "UIStatic/GeneratorModifierPanel/PayoutTitle", out _);

        panel.title = body.AddSection().Place(48, 592, 904, 60).Localize ?? body.Child("Section")!.Children[0].GetOrAdd<Localize>();
        var well = body.AddSurface(Surface.Inset).Place(36, 662, 928, 702).Object;
        var list = well.AddList(10, padding: 8).Fill(4, 2, 96, 2);
        panel.modifierViewPort = list.Viewport;
        panel.modifiersRoot = list.Content!.Object;
        panel.modifierLayoutGroup = panel.modifiersRoot.Get<LineLayout>();
        panel.modifierScrollBar = list.VerticalBar = AddScrollBar(well);
        panel.modifierRowPrefab = AddBonus(well);
        panel.emptyText = well.AddText(TextLook.Quiet.At(32), "UIStatic/GeneratorModifierPanel/Empty").Fill(90, 60, 150, 60);
        panel.upButton = well.AddIconButton("arrow-up").Place(836, 16, 76, 76);
        panel.downButton = well.AddIconButton("arrow-down").Place(836, 610, 76, 76);

        Label AddFact(float x, string picture, string term, out Localize? title)
        {
            var plate = body.AddSurface(Surface.Hologram).Place(x, 446, 293, 128).Object;
            plate.AddPicture(picture).Place(28, 24, 70, 70).Object.Add<ThemePictures>();
            title = plate.AddText(TextLook.Strong.At(26).In(Palette.Teal.Light), term, TextAlign.Left).Place(108, 18, 164, 40).Get<Localize>();
            return plate.AddText(TextLook.Strong.At(42), align: TextAlign.Left).Place(108, 56, 164, 54);
        }
    }

    private static ScrollBar AddScrollBar(SceneObject well)
    {
        var place = well.AddArea("Scroll bar").Place(836, 104, 76, 494);
        place.Add<Touchable>();
        place.AddColor(Palette.Ink).Fill(29, 0, 29, 0);
        var bar = place.Add<ScrollBar>();
        bar.Handle = place.AddColor(Palette.Night.Light).Fill(33, 4, 33, 4).Box;
        return bar;
    }

    private static UpgradableCurrencyModifierRowItem AddBonus(SceneObject well)
    {
        var place = well.AddSurface(Surface.Paper).Sized(804, 128).Object;
        place.Name = "Bonus";
        place.Active = false;
        var row = place.Add<UpgradableCurrencyModifierRowItem>();
        row.upgradableCurrencyImage = place.AddWindow().Place(20, 18, 84, 84).picture;
        row.upgradableCurrencyImage.Object.Parent!.AddColor(Palette.Common.Shade).Object.SiblingIndex = 0;
        row.upgradableCurrencyLabel = place.AddText(TextLook.StrongOnPaper.At(32), align: TextAlign.Left).Place(128, 18, 350, 46);
        row.effectLabel = place.AddText(TextLook.QuietOnPaper with { Font = "Nunito-Bold" }, align: TextAlign.Left).Place(128, 62, 350, 40);
        place.AddPicture("window", Palette.PaperWell).Place(492, 26, 296, 70);
        row.previousModifierLabel = place.AddText(TextLook.StrongOnPaper.At(33)).Place(498, 30, 116, 62);
        row.upgradeIcon = place.AddPicture("arrow-right").Place(619, 39, 44, 44);
        row.nextModifierLabel = place.AddText(TextLook.StrongOnPaper.At(33).In(Palette.Green.Shade)).Place(668, 30, 116, 62);
        row.maxLevelBadge = place.AddText(TextLook.QuietOnPaper, "UIStatic/Common/MaxLevel").Place(630, 30, 150, 62).Object;
        return row;
    }
}
