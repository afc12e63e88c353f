namespace Vessick.DependencyInjection;

/// <summary>Builds the collection of rooms: a list of wide cards, each with all that the next level needs.</summary>
public static class RoomCollection
{
    private const float Width = 984;
    private const float Height = 348;

    /// <summary>Where a card's column of numbers begins, beside the room.</summary>
    private const float Column = 440;

    public static void AddTo(GameScene scene, GameStageView stage)
    {
        var group = GameScene.Area("Episode's collections", scene.Screens).Add<NavigationUIStageCanvasGroup>();
        stage.navigationUIStageGroup = group;
        var (panel, body, title) = group.Object.AddCollection<GeneratorUpgradableCurrencyPanel>();
        group.generatorUpgradableCurrencyPanel = scene.Find<HudPanel>()!.generatorUpgradableCurrencyPanel = panel;
        panel.panelTitle = title.label;
        // The collection stays in sight behind what a room earns and needs.
        panel.panelShowType = PanelShowType.Modal;
        scene.Find<GeneratorModifiersPanel>()!.panelCanOverlapAtAnyTime = panel;
        panel.includeAnyTags = ["shrd_tag_generator"];
        panel.closeButtonIdentifier = panel.closeButton!.Identify("Close_Rooms");
        panel.scrollRect = body.AddList(18, padding: 20).Fill(14, 14, 14, 18);
        panel.panelScroller = new PanelScroller(panel.scrollRect);
        var list = panel.scrollRect.Content!.Object;
        AddCard(list);
        (panel.hereTitle, panel.elsewhereTitle) = (AddTitle("Here"), AddTitle("Elsewhere"));

        SceneObject AddTitle(string which) => list.AddSection("UIStatic/GeneratorCollectionPanel/" + which).Sized(Width, 64).Object;
    }

    public static GeneratorUpgradeableCurrencyView AddCard(SceneObject list)
    {
        var place = list.AddSurface(Surface.Paper).Sized(Width, Height).Object;
        place.Name = "Room";
        place.Add<StillGroup>();
        place.Add<LessonPage>();
        var card = place.Add<GeneratorUpgradeableCurrencyView>();
        card.title = place.AddText(TextLook.Section.At(42), align: TextAlign.Left).Place(Column, 17, 430, 54);
        AddRoom(place, card);

        var owned = place.AddArea("Owned");
        owned.Add<CurrencyCardHideable>();
        card.currencyLevelView = owned.AddLevelBadges(76);
        card.productionView = AddProduction(owned);
        card.upgradeInfoView = place.AddNeeds(UpgradeableCurrencyInfoViewType.Generator, Column + 22, 218, 244, 242, 104);
        card.upgradeInfoContainer = card.upgradeInfoView.Object;
        card.maxLevelContainer = place.AddText(TextLook.QuietOnPaper.At(34), "UIStatic/Common/MaxLevel").Place(Column, 226, Width - Column - 20, 90).Object;

        var locked = place.AddArea("Locked");
        locked.SiblingIndex = 0;
        locked.AddSurface(Surface.Night).Fill();
        card.lockedInfoContainer = locked;
        card.lockedView = locked.Add<UpgradableCurrencyLockedView>();
        card.lockedView.unlockText = locked.AddSurface(Surface.Inset).Place(Column, 104, Width - Column - 24, 206).Object.AddText(TextLook.Idle).Fill(90, 0, 20, 0);
        locked.AddPicture("icon-lock").Place(Column + 30, 165, 84, 84);

        var news = place.AddNewMark().PlaceAt(0, 1, 362, -26, 140, 96);
        card.newContainer = news.Object;
        return card;
    }

    /// <summary>The room itself, and in its corner those who work there.</summary>
    private static void AddRoom(SceneObject place, GeneratorUpgradeableCurrencyView card)
    {
        var window = place.AddWindow().Place(20, 20, 400, 296);
        card.generatorImage = window.picture;
        card.generatorImage.Object.Add<CurrencyCardTintable>();
        AddHand(34);
        AddHand(138);

        void AddHand(float x)
        {
            var frame = place.AddWindow().Place(x, 208, 94, 94);
            var ground = frame.picture.Object.Parent!.AddPicture("white").Fill();
            ground.KeepAspect = false;
            ground.Object.SiblingIndex = 0;
            frame.picture.Place(-3, -5, 100, 126).KeepAspect = true;
            card.workerParentTransform = [.. card.workerParentTransform, frame.Object];
            card.workerImages = [.. card.workerImages, frame.picture];
            card.workerShadowImages = [.. card.workerShadowImages, ground];
            card.workerTintables = [.. card.workerTintables, frame.picture.Object.Add<UpgradableCurrencyCardTintable>()];
        }
    }

    private static GeneratorProductionView AddProduction(SceneObject owned)
    {
        var place = owned.AddArea("Production");
        var view = place.Add<GeneratorProductionView>();
        place.AddPicture("goal-automate").Place(Column, 68, 40, 40);
        view.automationLabel = place.AddText(TextLook.QuietOnPaper.In(Color.White), align: TextAlign.Left).Place(Column + 50, 68, 400, 40);
        view.automationLabel.Color = Palette.Green.Shade;
        view.fontTintColor = Palette.QuietOnPaper;
        view.allStatsButton = place.AddIconButton("icon-info").Place(Width - 92, 18, 72, 72);

        place.AddPicture("window", Palette.PaperWell).Place(Column, 116, Width - Column - 20, 90);
        view.productionPerSecondLabel = AddFact(10, 126, "currency-lumen", "AutomationTitle");
        view.productionTimeLabel = AddFact(190, 106, "icon-clock", "CycleTitle");
        view.totalProductionValueLabel = AddFact(348, 126, "goal-collect", "PayoutTitle");
        return view;

        Label AddFact(float x, float width, string picture, string title)
        {
            place.AddText(TextLook.QuietOnPaper.At(TextLook.Smallest), "UIStatic/GeneratorModifierPanel/" + title, TextAlign.Left).Place(Column + x + 2, 120, width + 44, 36);
            place.AddPicture(picture).Place(Column + x, 158, 40, 40);
            return place.AddText(TextLook.StrongOnPaper.At(28), align: TextAlign.Left).Place(Column + x + 46, 154, width, 48);
        }
    }
}
