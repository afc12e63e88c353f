using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the screens of the daily battle: the search, the preview, the dialogs about Matches, and the next morning's rewards.</summary>
internal static class DailyBattleObjects
{
    public const string Terms = "UIStatic/DailyBattlePanel/";

    private const string Unknown = "Unknown";
    private const float SearchSeconds = 1.8f;
    private const float LandingSeconds = 0.2f;

    private static readonly string[] Faces =
        ["mara_quill", "tobb_hask", "isolde_vane", "pim", "korr_bellamy", "juno_ash", "old_bracket", "nell_thimble", "ambrose_fathom"];

    private static readonly AnimatorTable Search = new AnimatorTable()
        .Trigger(PvpAvatarSearch.StartTrigger)
        .State(Unknown, Showing(Unknown, 0.01f, isFound: false).Hold<PvpAvatarSearch, int>("", ShowFace, (0, 0)))
        .State("Searching", Showing("Searching", SearchSeconds, isFound: false).Hold<PvpAvatarSearch, int>("", ShowFace, Flicks()))
        .State("Found", Showing("Found", LandingSeconds, isFound: true).Scale("", (0, 1), (LandingSeconds / 2, 1.16f), (LandingSeconds, 1)))
        .State(PvpAvatarSearch.FinalStateKey)
        .Go(Unknown, "Searching", PvpAvatarSearch.StartTrigger)
        .GoAtEnd("Searching", "Found")
        .GoAtEnd("Found", PvpAvatarSearch.FinalStateKey);

    public static PvpEnergyData Energy => (PvpEnergyData)Engine.Assets.System.Find("data:battle/PvpEnergy")!;

    public static void AddTo(SceneObject dialogs)
    {
        AddSearch(dialogs);
        AddPreview(dialogs);
        AddAd(dialogs);
        AddExit(dialogs);
        AddRefund(dialogs);
        AddRewards(dialogs);
    }

    /// <summary>The Matches in a line 76 high at the foot of a plate, and the plus at its end.</summary>
    public static PvpEnergyDisplay AddMatches(SceneObject plate, string plusId, float lineY)
    {
        var display = plate.Add<PvpEnergyDisplay>();
        plate.AddPicture("icon-energy").PlaceAt(0, 0.5f, 44, lineY, 56, 56);
        display.currentAmount = plate.AddText(TextLook.Amount.At(44)).PlaceAt(0, 0.5f, 92, lineY, 44, 60);
        display.timeTillNextTick = plate.AddText(TextLook.CardRemark.At(27), "").Fill(116, -2 * lineY, 96, 0);
        display.timeTillNextTick.Wrap = false;
        var plus = display.addEnergyButton = plate.AddIconButton("icon-plus", ButtonKind.Buy).PlaceAt(1, 0.5f, -54, 0, 76, 76).Widen(100);
        plus.IdentifyAndReport(plusId);
        return display;
    }

    private static void AddSearch(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddScreen<DailyBattlePanel>(Terms + "Title", bottom: 0);
        panel.Unqueued();
        (panel.pvpEnergyData, panel.opponentFoundWaitTimeSeconds) = (Energy, 1.5f);
        // Nothing comes between the search and its preview.
        panel.Object.Add<ScreenHold>().holder = ScreenHolder.Battle;
        var back = panel.Object.Child("Masonry")!.AddPicture("backgrounds/versus").Fill();
        back.KeepAspect = false;

        body.Child("Ribbon")!.Get<Box>()!.AnchoredPosition = new Vector2(0, -92);
        body.AddText(TextLook.Name.At(34), Terms + "Description").Place(40, 154, 1000, 90);
        panel.closeButton = body.AddCloseButton().PlaceAt(1, 1, -72, -76, 88, 88);
        body.AddText(TextLook.Title.At(260), Terms + "Vs").PlaceAt(0.5f, 0.5f, 0, 20, 440, 330).Object.LocalRotation = 8;

        panel.playerAvatar = AddMedallion(body, Palette.Lamp.Base, Palette.Blue.Light).PlaceAt(0.5f, 0.5f, -230, 420, 430, 430).Object.Child("Face")!.AddPicture().Fill();
        AddNamePlate(body, out panel.playerNameLabel, out panel.playerRankLabel).PlaceAt(0.5f, 0.5f, 250, 440, 460, 190);
        AddNamePlate(body, out panel.opponentNameLabel, out panel.opponentRankLabel).PlaceAt(0.5f, 0.5f, -250, -360, 460, 190);

        var rival = AddMedallion(body, Palette.Grey.Light, Palette.Red.Light).PlaceAt(0.5f, 0.5f, 230, -350, 430, 430).Object;
        var search = panel.pvpAvatarSearch = rival.Add<PvpAvatarSearch>();
        search.faces = [Kit.Picture("daily/avatar-unknown"), .. Faces.Select(static face => Kit.Picture("portraits/" + face))];
        (search.passingFace, search.opponentAvatar) = (AddFace("Passing"), AddFace("Opponent"));
        var question = rival.Child("Face")!.AddText(TextLook.Section.At(190)).Fill(0, 20);
        (question.Text, question.Object.Name) = ("?", "Question");
        (search.animator = rival.Add<StateAnimator>()).Table = Search;

        panel.energyDisplay = AddMatches(body.AddSurface(Surface.Night).PlaceAt(0.5f, 0, 0, 286, 380, 108).Object, "PvpSearchEnergy", lineY: 2);
        var button = body.AddButton(ButtonKind.Primary, Terms + "Search", "icon-search", 72).PlaceAt(0.5f, 0, 0, 132, 790, 156);
        (panel.searchButton, panel.searchLabel) = (button, button.label!.Get<Localize>()!);
        button.Identify("PvpSearch");

        Image AddFace(string name)
        {
            var face = rival.Child("Face")!.AddPicture("daily/avatar-unknown").Fill();
            face.Object.Name = name;
            return face;
        }
    }

    /// <summary>A ring around a round "Face".</summary>
    private static Box AddMedallion(SceneObject parent, Color ring, Color ground)
    {
        var medallion = parent.AddArea("Medallion");
        foreach (var (inset, colour) in (ReadOnlySpan<(float, Color)>)[(0, Palette.Ink), (8, ring), (22, Palette.Ink)])
            medallion.AddPicture("daily/disc", colour).Fill(inset, inset, inset, inset);
        var face = medallion.AddArea("Face");
        face.Get<Box>()!.Fill(29, 29, 29, 29);
        face.Add<SpriteMask>().Sprite = Kit.Picture("daily/disc");
        face.AddColor(ground);
        return medallion.Get<Box>()!;
    }

    private static Image AddNamePlate(SceneObject parent, out Label name, out Label rank)
    {
        var plate = parent.AddSurface(Surface.Night);
        name = plate.Object.AddText(TextLook.Strong.At(40), align: TextAlign.Left).Place(30, 26, 380, 60);
        name.IsOneLine = true;
        rank = plate.Object.AddCount("footer-leaderboard", TextLook.Strong.At(42).In(Palette.Lamp.Light)).Place(30, 94, 300, 60).label;
        return plate;
    }

    private static void ShowFace(PvpAvatarSearch search, int index) => search.ShowFace(index);

    private static MotionClip Showing(string name, float seconds, bool isFound) =>
        new MotionClip(name, seconds).Show("Face/Passing", (0, !isFound)).Show("Face/Opponent", (0, isFound)).Show("Face/Question", (0, name == Unknown));

    /// <summary>Twice through all faces, more and more slowly.</summary>
    private static (float Time, int Face)[] Flicks() => [.. Enumerable.Range(0, 2 * Faces.Length).Select(static flick =>
    {
        var share = flick / (2f * Faces.Length);
        return (SearchSeconds * share * (0.6f + 0.4f * share * share), 1 + flick % Faces.Length);
    })];

    private static void AddPreview(SceneObject dialogs)
    {
        var (panel, _, title) = PreviewObjects.AddPreview<PvpBattlePreviewPanel>(dialogs, "PvpPreview");
        title.Localize!.Term = "UIStatic/DailyBattlePreviewPanel/Title";
        var poster = panel.heroEnemyImage.Object.Parent!.Parent!.Parent!;
        poster.Get<Box>()!.PlaceAt(0, 0.5f, 236, 0, 400, 400);
        var overview = panel.opponentOverview = poster.Parent!.Add<PvpOpponentOverview>();
        (overview.avatar, overview.unknownAvatar) = (panel.heroEnemyImage, Kit.Picture("daily/avatar-unknown"));
        var plate = AddNamePlate(overview.Object, out overview.opponentNameLabel, out overview.opponentRankLabel).PlaceAt(1, 0.5f, -238, 0, 428, 262).Object;
        overview.opponentBattlePowerLabel = plate.AddCount("icon-power", TextLook.Strong.At(42)).Place(30, 164, 360, 60).label;
    }

    private static Dialog<T> AddMatchDialog<T>(SceneObject dialogs, string titleTerm, Hue hue, bool hasCross = false) where T : PvpEnergyPanel, new()
    {
        var dialog = dialogs.AddDialog<T>(titleTerm, height: 900, width: 880, hasCross);
        dialog.Panel.Unqueued().pvpEnergyData = Energy;
        dialog.Body.AddShowcase(hue, "daily/matchbox").Place(38, 84, 804, 360).picture.Fill(24, 24, 24, 24);
        return dialog;
    }

    private static void AddAd(SceneObject dialogs)
    {
        var (panel, body, title) = AddMatchDialog<PvpEnergyAdWatchPanel>(dialogs, "UIDynamic/PvPAdPanel/Title", Palette.Teal, hasCross: true);
        panel.titleParams = title.Localize!;
        body.AddText(TextLook.Message, "UIStatic/PvPAdPanel/Description").Place(60, 464, 760, 120);
        panel.quantityParams = AddEnergyLine(body, "UIDynamic/PvPAdPanel/RewardQuantity");
        panel.adButton = body.AddAdButton(AdTriggerLocation.PvpEnergyAd).Place(130, 694, 620, 144);
        panel.acceptButton = panel.adButton.baseButton!;
    }

    private static void AddExit(SceneObject dialogs)
    {
        const string terms = "UIStatic/ExitPvpBattlePanel/";
        var (panel, body) = AddMatchDialog<ExitPvpBattlePanel>(dialogs, terms + "Title", Palette.Dusk);
        panel.descriptionParams = body.AddText(TextLook.Message, "UIDynamic/ExitPvpBattlePanel/Description").Place(60, 464, 760, 120).Get<Localize>()!;
        panel.warningParams = AddEnergyLine(body, "UIDynamic/ExitPvpBattlePanel/PvpEnergyWarning");
        panel.exitButton = body.AddButton(ButtonKind.Danger, terms + "Yes", textSize: 50).Place(60, 710, 370, 124);
        panel.exitButtonIdentifier = panel.exitButton.Identify("PvpExit");
        panel.closeButton = body.AddButton(ButtonKind.Primary, terms + "No", textSize: 50).Place(450, 710, 370, 124);
    }

    private static Localize AddEnergyLine(SceneObject body, string term)
    {
        var line = body.AddText(TextLook.Strong.At(40).In(Palette.Lamp.Light), term).Place(60, 596, 760, 70).Get<Localize>()!;
        line.Form = Kit.InText("icon-energy") + "{0}";
        return line;
    }

    private static void AddRefund(SceneObject dialogs)
    {
        const string terms = "UIStatic/PvPEnergyRefund/";
        var (panel, body) = AddMatchDialog<PvpEnergyRefundPanel>(dialogs, terms + "Title", Palette.Dusk);
        body.AddText(TextLook.Message, terms + "Description").Place(60, 464, 760, 210);
        panel.claimButton = body.AddButton(ButtonKind.Primary, terms + "Claim", "icon-energy", 60).Place(130, 694, 620, 144);
        panel.claimButtonIdentifier = panel.claimButton.Identify("PvpRefund");
    }

    private static void AddRewards(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddDialog<PvpRewardsPanel>(Terms + "CompleteTitle", height: 1040, width: 960, hasCross: true);
        var glass = body.AddShowcase(Palette.Violet).Place(38, 84, 884, 360).picture.Object;
        glass.AddFigure("korr_bellamy", 170, 340, 0.78f, "victory");
        glass.AddFigure("pim", 714, 340, 0.84f, "victory", looksLeft: true);
        glass.AddPicture("daily/trophy").PlaceAt(0.5f, 0.5f, 0, 50, 230, 230);

        panel.fetchingContainer = AddMessage("Fetching");
        panel.errorContainer = AddMessage("PlaceError");
        var place = panel.defaultContainer = body.AddArea("Place");
        panel.rankText = place.AddText(TextLook.Title.At(110)).Place(280, 306, 400, 134);
        var prizes = place.AddRow(20).Place(40, 548, 880, 250);
        prizes.Alignment = new Vector2(0.5f);
        var tier = panel.leaderboardRewardTierView = prizes.Object.Add<LeaderboardRewardTierView>();
        (tier.rewardGroup, tier.displayPrefab) = (prizes.Object, Template.Of(Prize));
        tier.title = place.AddText(TextLook.Message.At(40), "").Place(60, 462, 840, 70).Get<Localize>();
        panel.claimButton = body.AddButton(ButtonKind.Primary, Terms + "Claim", textSize: 64).Place(200, 830, 560, 144);
        panel.claimButton.Identify("PvpRewardsClaim");
        panel.Object.AddTriumph();

        SceneObject AddMessage(string name) => body.AddText(TextLook.Quiet.At(34), "UIStatic/Leaderboard/" + name).Place(90, 470, 780, 330).Object;
    }

    private static SceneObject Prize() => CardTemplates.Detached(static shelf => shelf.AddPrizeTile(250, 244));
}
