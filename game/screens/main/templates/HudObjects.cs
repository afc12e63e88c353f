using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>
/// Builds the bars around the tower. What lies under a full screen (episode, goals) stands on a canvas beneath the screens; currencies and
/// footer stand above them and stay in sight.
/// </summary>
internal static class HudObjects
{
    private const float Width = 1080;

    /// <summary>Seconds until the last coin of a reward has reached its counter.</summary>
    private const float CoinsFlight = 1;

    /// <summary>What the bars reach beyond the design on each side: as far as the world behind them.</summary>
    public const float Beside = TowerFrame.Beside;

    public const float HeaderHeight = 260;

    public static void AddTo(GameScene scene, GameContentView content, GameStageView stage)
    {
        var hud = scene.Hud;
        var panel = hud.Add<HudPanel>();
        panel.panelShowType = PanelShowType.AlwaysShow;
        panel.displayPriority = DisplayPriority.IgnorePriority;
        var states = panel.hudStateDisplayer;
        states.hudStateData = [.. HudStates()];
        states.hudCanvasGroup = hud.Add<CanvasGroup>();

        var beneath = hud.AddArea("Beneath the screens");
        var canvas = beneath.Add<Canvas>();
        canvas.OverrideSorting = true;
        canvas.SortingOrder = -1;
        var above = hud.AddArea("Above the screens");

        var (header, goals) = AddBars(beneath, goalsHeight: 442);
        var (currencies, footer) = AddBars(above, goalsHeight: 198);
        AddShade(beneath);
        ArrowObjects.AddTo(Group(header.Parent!, "Arrows", out states.doinkerCanvasGroup));
        var episode = Group(header, "Episode", out states.episodeCanvasGroup);
        AddEpisode(episode, states);
        EventObjects.AddTrack(Group(header, "Milestones", out states.milestoneCanvasGroup));
        IncomeButtonObjects.AddTo(Group(header, "Offers", out var offers), states);
        states.offerAreaCanvasGroups = [offers!];
        AddGoals(goals, states, stage);
        AddCurrencies(currencies, states, content);
        FooterObjects.AddTo(footer, states);
        hud.Add<HolmToggleGroup>().toolTips = hud.FindAllBelow<Hint>(includeInactive: true).ConvertAll(static hint => hint.tooltip);
    }

    /// <summary>Finds a record that comes with the flows.</summary>
    public static T? FlowRecord<T>(string name) where T : DataAsset => Engine.Assets.System.Find("data:flows/" + name) as T;

    /// <summary>A part of the HUD that its states show and hide.</summary>
    public static SceneObject Group(SceneObject parent, string name, out CanvasGroup? group)
    {
        var area = parent.AddArea(name);
        group = area.Add<CanvasGroup>();
        return area;
    }

    private static IEnumerable<HudStateData> HudStates()
    {
        foreach (var name in (string[])["HudDefault", "HudHidden", "HudFirstLight", "HudGoals"])
            if (FlowRecord<HudStateData>(name) is { } state)
                yield return state;
    }

    /// <summary>Two columns as wide as the design, at the upper and the lower end of the screen's safe part.</summary>
    private static (SceneObject Top, SceneObject Bottom) AddBars(SceneObject parent, float goalsHeight)
    {
        var safe = parent.AddArea("Safe area");
        safe.Add<SafeAreaBox>();
        return (AddBar("Top", 1, HeaderHeight), AddBar("Bottom", 0, goalsHeight));

        SceneObject AddBar(string name, float end, float height)
        {
            var bar = new SceneObject(name, safe);
            bar.Add<Box>().At(new Vector2(0.5f, end), Vector2.Zero, new Vector2(Width, height));
            return bar;
        }
    }

    /// <summary>Numbers can be read before any room.</summary>
    private static void AddShade(SceneObject beneath)
    {
        var shade = beneath.AddPicture("white", Palette.Dim.WithAlpha(0.95f)).PlaceAt(0.5f, 1, 0, -120, Width + 2 * Beside, 240);
        shade.LowerColor = Palette.Dim.WithAlpha(0);
        shade.KeepAspect = false;
        shade.Object.SiblingIndex = 0;
    }

    private static void AddCurrencies(SceneObject top, HudStateDisplayer states, GameContentView content)
    {
        var bar = Group(top, "Currencies", out states.currencyCanvasGroup);
        var right = Group(top, "Right bar", out states.rightBarCanvasGroup);
        var group = bar.Add<HUDContentCanvasGroup>();
        group.mgCurrencyGroups = [AddGroup(bar, "Hint/", "game"), AddGroup(right, "Hint/", "soft", "hard")];
        group.eventsCurrencyGroups = [AddGroup(bar, "Hint/Event/", "game"), AddGroup(right, "Hint/Event/", "soft", "hard")];
        content.hudContentGroup = group;

        static CurrencyGroup AddGroup(SceneObject parent, string hints, params string[] kinds)
        {
            var area = parent.AddArea("Amounts");
            var currencies = area.Add<CurrencyGroup>();
            currencies.currencyTags = Array.ConvertAll(kinds, static kind => "shrd_tag_currency_" + kind);
            foreach (var kind in kinds)
            {
                var counter = area.AddAmount("currency-lumen").Place(kind switch { "game" => 26, "soft" => 340, _ => 640 }, 24, kind == "soft" ? 280 : 294, 68);
                var view = counter.Object.Add<CurrencyView>();
                counter.Object.AddHint(hints + kind, 620);
                counter.gainSeconds = CoinsFlight;
                view.currencyText = counter;
                view.currencyImage = counter.icon;
            }
            return currencies;
        }
    }

    private static void AddEpisode(SceneObject area, HudStateDisplayer states)
    {
        var plate = area.AddSurface(Surface.Night).Place(190, 111, 700, 128).Object;
        plate.AddHint("Hint/episode", 960, lines: 5);
        var view = plate.Add<EpisodeView>();

        var progress = plate.AddArea("Progress");
        view.episodeProgressTransform = progress;
        view.episodeText = progress.AddText(TextLook.Section, align: TextAlign.Left).Place(31, 14, 250, 52);
        AddProduction(progress);
        AddGoalMarkers(progress, view);

        var complete = plate.AddArea("Complete");
        complete.Active = false;
        complete.Add<ClipPlayer>().Add(RoomMotion.Appear).PlaysAtStart = true;
        view.episodeCompleteTransform = complete;
        view.battleLabelText = complete.AddText(TextLook.Section.At(40), align: TextAlign.Left).Place(31, 12, 340, 102);
        var battle = complete.AddButton(ButtonKind.Primary, textSize: 42).Place(376, 10, 306, 108);
        battle.label!.Object.Get<Box>()!.OffsetMin = new Vector2(92, battle.label.Object.Get<Box>()!.OffsetMin.Y);
        battle.face!.Object.AddPicture("footer-battle").PlaceAt(0, 0.5f, 48, 0, 72, 72).Object.Add<ClipPlayer>().Add(RoomMotion.Beat).PlaysAtStart = true;
        view.battleButton = battle;
        states.battleButtonTouchable = battle.Get<Touchable>();
        view.battleButtonText = battle.label;
        view.bossBattleButtonIdentifier = battle.Identify("BossBattleButton");

        view.moreEpisodesText = plate.AddText(TextLook.Running, "UIStatic/EpisodeDisplayView/MoreEpisodes").Fill(30, 8, 30, 14);
        view.moreEpisodesText.Object.Active = false;
    }

    private static void AddProduction(SceneObject progress)
    {
        var row = progress.AddRow(8).Place(290, 16, 372, 44);
        row.Alignment = new Vector2(1, 0.5f);
        var info = row.Object.Add<GenerationInfoView>();
        row.Object.AddPicture("currency-lumen").Sized(36, 36);
        var perSecond = row.Object.AddRow(0);
        info.collectionAmountLabel = perSecond.Object.AddText(TextLook.Strong.At(30));
        info.collectionAmountTitle = perSecond.Object.AddText(TextLook.Strong.At(30), "").Get<Localize>();
        new SceneObject("Space", row.Object).Add<Box>().Size = new Vector2(10, 10);
        row.Object.AddPicture("goal-automate").Sized(38, 38);
        info.basesAutomatedLabel = row.Object.AddText(TextLook.Strong.At(30));
    }

    private static void AddGoalMarkers(SceneObject progress, EpisodeView view)
    {
        var goals = view.episodeProgressBar;
        var bar = progress.AddBar(BarKind.Episode).Place(22, 74, 632, 30);
        bar.fill!.Fill(6, 6, 6, 6);
        goals.bar = bar;
        view.goalMarkerTransform = new SceneObject("Goals", progress).Place(42, 74, 592, 30);

        goals.goalMarker = AddMarker("Goal", 26, Palette.Grey.Shade, null);
        goals.miniBattleGoalMarker = AddMarker("Battle", 48, Palette.Red.Base, "icon-check");
        goals.miniBattleGoalMarker.markerObject!.Parent!.Child("Face")!.AddPicture("footer-battle").PlaceAt(0.5f, 0.5f, 0, 0, 33, 33);
        goals.bossBattleGoalMarker = AddMarker("Boss", 76, Palette.Red.Base, "icon-check");
        goals.bossBattleGoalMarker.markerObject!.Parent!.Child("Face")!.AddPicture("footer-battle").PlaceAt(0.5f, 0.5f, 0, 0, 56, 56);

        GoalMarker AddMarker(string name, float size, Color color, string? litPicture)
        {
            var place = new SceneObject(name, view.goalMarkerTransform) { Active = false };
            place.Add<Box>().Size = new Vector2(size);
            var marker = place.Add<GoalMarker>();
            place.AddPicture("round", Palette.Ink).Fill();
            var rim = size > 30 ? 6 : 4.5f;
            place.AddPicture("round", color).Fill(rim, rim, rim, rim).Object.Name = "Face";
            var lit = place.AddPicture("round", Palette.Green.Base).Fill(rim, rim, rim, rim).Object;
            if (litPicture is not null)
                lit.AddPicture(litPicture).PlaceAt(0.5f, 0.5f, 0, 0, size * 0.62f, size * 0.62f);
            lit.Active = false;
            marker.markerObject = lit;
            return marker;
        }
    }

    private static void AddGoals(SceneObject bottom, HudStateDisplayer states, GameStageView stage)
    {
        var ground = Group(bottom, "Goals' background", out states.backgroundGoalsCanvasGroup);
        var masonry = ground.AddPattern("masonry-tile").Fill(-Beside, 0, -Beside, -200);
        masonry.TakesTouches = true;
        ground.AddColor(Palette.Ink).PlaceAt(0.5f, 1, 0, -3, Width + 2 * Beside, 6);

        var battle = states.battleButtonTouchable!.Get<BaseButton>()!;
        states.goalLockedSign = PointAt(battle, AddSign(ground, "portraits/snib", "UIStatic/ActiveGoalView/Blocked", pointsUp: true));

        var goals = Group(bottom, "Goals", out states.goalCanvasGroup);
        var group = goals.Add<HUDStageCanvasGroup>();
        var cards = goals.AddRow().Place(20, 28, 1040, 186);
        cards.Alignment = new Vector2(0.5f, 0.5f);
        group.activeGoalGroup = cards.Object.Add<ActiveGoalGroup>();
        GoalObjects.AddCard(cards.Object);
        stage.hudStageGroup = group;

        var empty = goals.Add<SignInPlaceOfGoals>();
        (empty.cards, empty.door) = (cards.Object, battle.Object);
        empty.tenantDue = PointAt(battle, AddSign(goals, "footer-battle", "UIStatic/ActiveGoalView/TenantDue", pointsUp: true));
        empty.allDone = AddSign(goals, "portraits/tobb_hask", "UIStatic/ActiveGoalView/AllDone");
        empty.prizesLeft = AddSign(goals, "goal-currency", "UIStatic/ActiveGoalView/PrizesLeft", pointsUp: true);
        empty.allPrizesWon = AddSign(goals, "footer-leaderboard", "UIStatic/ActiveGoalView/AllPrizesWon");
    }

    private static SceneObject PointAt(BaseButton button, SceneObject sign)
    {
        sign.Add<Touchable>();
        sign.Add<Signpost>().button = button;
        return sign;
    }

    private static SceneObject AddSign(SceneObject ground, string picture, string term, bool pointsUp = false)
    {
        var sign = ground.AddSurface(Surface.Paper).Place(40, 32, 1000, 178).Object;
        sign.Active = false;
        sign.AddShowcase(Palette.Red, picture).Place(20, 18, 136, 136);
        sign.AddText(TextLook.StrongOnPaper.At(32), term, TextAlign.Left).Place(182, 14, pointsUp ? 690 : 790, 142);
        if (pointsUp)
            sign.AddPicture("arrow-up").Place(884, 42, 88, 88);
        return sign;
    }
}
