/*
 * Builds the overlays and dialogs around the change of episode and passes their changeable parts
 * to the panels that run them. AddPanels is the entry and makes four: the lift ride, the next
 * episode's page, the notice of more tower and the introduction. The first two share AddComicPage,
 * which returns a masked area to draw in. Siblings are drawn in the order they are added, so the
 * order of calls decides what lies in front. Play attaches the looping or entering motions, and
 * those clips find their targets by object path.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the full-screen pictures between two episodes.</summary>
internal static class EpisodeObjects
{
    /// <summary>
    /// Only the base of the headlines; callers set their own size with At, and the drop of 9 stays.
    /// </summary>
    private static readonly TextStyle Headline = TextLook.Title.At(120) with { Drop = 9 };

    /// <summary>The walls sink past the lift, which bobs on its rope.</summary>
    private static readonly MotionClip Ride = new MotionClip("Ride", 16, ClipWrap.Loop)
        .Move<Image>("Picture", Sink, Ease.Linear, (0, 0), (16, 960))
        .Move<Image>("Shaft/masonry-tile", Sink, Ease.Linear, (0, 0), (16, 40 * 112));

    /// <summary>
    /// Begins and ends at -52, so the loop has no jump; the lift travels 18 units up and back in
    /// 2.4 seconds.
    /// </summary>
    private static readonly MotionClip Bob = new MotionClip("Bob", 2.4f, ClipWrap.Loop).Rise("", Ease.InOutSine, (0, -52), (1.2f, -34), (2.4f, -52));

    /// <summary>
    /// Looked up at each use. It is null when the asset is missing or of another type, and the
    /// panel then receives null.
    /// </summary>
    private static EpisodeLooksData? Looks => Engine.Assets.System.Find("data:config/EpisodeLooks") as EpisodeLooksData;

    public static void AddPanels(SceneObject dialogs)
    {
        AddComplete(dialogs);
        AddNext(dialogs);
        AddMoreTower(dialogs);
        AddIntroduction(dialogs);
    }

    /// <summary>The guild rides the lift to the next floor.</summary>
    private static void AddComplete(SceneObject dialogs)
    {
        var panel = dialogs.AddOverlay<FullscreenImagePanel>();
        panel.displayPriority = DisplayPriority.High;
        // The out argument fills the panel's field directly, so this has to come before the lines
        // that set up fullscreenImage.
        var picture = AddComicPage(panel, out panel.fullscreenImage);
        panel.episodeCompleteScreen = Kit.Picture("rooms/tower/sky");
        (panel.fullscreenImage!.Tiled, panel.fullscreenImage.KeepAspect) = (true, false);

        // The name is part of the path in Ride; renaming the shaft or its pattern would leave the
        // walls without motion.
        var shaft = picture.AddArea("Shaft");
        shaft.Get<Box>()!.At(new Vector2(0.5f, 0.5f), Vector2.Zero, new Vector2(700, 3200));
        shaft.AddPattern("masonry-tile");
        AddRail(shaft, 40);
        AddRail(shaft, 660);
        // The rope's middle is 343 + 7 = 350, half of the shaft's 700. Its 1600 reach from the top
        // to the middle, where the lift hangs.
        shaft.AddColor(Palette.Brass.Base).Place(343, 0, 14, 1600);
        picture.AddPicture("glow", Color.White.WithAlpha(0.9f)).PlaceAt(0.5f, 0.5f, 0, 0, 1500, 1500);

        // In 16 seconds the masonry moves 4480 units and the sky 960, so 280 against 60 a second.
        // The slower sky seems farther away.
        Play(picture, Ride);
        // Play returns the object it was given, which AddLift then places and fills. AddLift also
        // adds to the panel's list of riders.
        AddLift(Play(picture.AddArea("Lift"), Bob), panel.riders);
        AddTenant(picture, panel);
        panel.titleLocalize = picture.AddText(Headline.At(170), "").PlaceAt(0.5f, 1, 0, -270, 940, 420).Get<Localize>();
        panel.titleLocalize!.Object.LocalRotation = 4;
        Play(panel.titleLocalize.Object, RoomMotion.Appear);
        // Made last, so the touch area lies over the whole page.
        panel.closeButton = AddTapAnywhere(panel, picture);
    }

    private static void AddTenant(SceneObject picture, FullscreenImagePanel panel)
    {
        var ground = new SceneObject("Tenant", picture);
        ground.Add<Box>().At(new Vector2(0.5f, 0), Vector2.Zero, new Vector2(1008, 400));
        panel.episodeLooks = Looks;
        panel.tenant = ground.AddFigure("landlord", 190, 330, 0.62f, "defeat");
        // The bubble's picture is the parent of the words, so both move together.
        panel.lastWords = ground.AddPicture("bubble-speech").Place(386, 110, 446, 146).Object
            .AddText(TextLook.StrongOnPaper.At(34), "").Fill(34, 14, 34, 22).Get<Localize>();
        // Its white end covers the bubble's outline.
        ground.AddPicture("bubble-tail").Place(328, 138, 78, 66).Object.LocalRotation = -90;
    }

    /// <summary>
    /// Draws three strips, each over the last, around x as the middle. For x = 40 the ink spans 20
    /// to 60, the steel 28 to 52 and the gleam 32 to 39.
    /// </summary>
    private static void AddRail(SceneObject shaft, float x)
    {
        shaft.AddColor(Palette.Ink).Place(x - 20, 0, 40, 3200);
        shaft.AddColor(Color.Parse("#6A7896")).Place(x - 12, 0, 24, 3200);
        shaft.AddColor(Color.Parse("#A9B8D0")).Place(x - 8, 0, 7, 3200);
    }

    /// <summary>
    /// Works from back to front: cabin, outer and inner guild members, then beams and railing,
    /// which must come last to stand before the figures.
    /// </summary>
    private static void AddLift(SceneObject place, List<LiftRider> riders)
    {
        // The offset of -43 is the middle of Bob's path from -52 to -34.
        place.Get<Box>()!.At(new Vector2(0.5f, 0.5f), new Vector2(0, -43), new Vector2(900, 886));
        var cabin = place.AddWindow().Place(40, 76, 820, 742).picture.Object.Parent!;
        cabin.AddRays(new Hue(Color.Parse("#FFE9A8"), Color.White, Color.Parse("#FFD15A")));
        AddRider("isolde_vane", "03", 256, 772, 1.42f);
        AddRider("tobb_hask", "02", 652, 772, 1.42f, looksLeft: true);
        AddRider("juno_ash", "07", 148, 784, 1.3f);
        AddRider("pim", "04", 752, 784, 1.3f, looksLeft: true);
        // Added without AddRider, so she is not in the list of riders and has no card id.
        place.AddFigure("mara_quill", 458, 806, 1.55f, "victory");
        AddBeam(0);
        // The lower beam is 90 high and ends at 886, the bottom edge of the lift.
        AddBeam(796);
        place.AddColor(Palette.Ink).Place(34, 676, 832, 34);
        place.AddColor(Palette.Brass.Base).Place(42, 683, 816, 20);
        // Nine posts stand 92 apart, the first at 70 and the last at 806. They start 4 above the
        // rail's lower edge and end 6 inside the lower beam, so no gap shows at either end.
        for (var i = 0; i < 9; i++)
        {
            place.AddColor(Palette.Ink).Place(70 + i * 92, 706, 28, 96);
            place.AddColor(Palette.Brass.Base).Place(78 + i * 92, 706, 12, 96);
        }

        // Room "03" gives the card id mg_upgradeable_gen03_worker01. The figure is a child of the
        // rider's own area, so switching that object off hides the figure with it.
        void AddRider(string who, string room, float x, float y, float scale, bool looksLeft = false)
        {
            var rider = place.AddArea(who).Add<LiftRider>();
            rider.cardId = $"mg_upgradeable_gen{room}_worker01";
            rider.Object.AddFigure(who, x, y, scale, "victory", looksLeft);
            riders.Add(rider);
        }

        // Brass lies 10 inside the ink. The base covers 52 of the shade's 70, which leaves a dark
        // edge of 18 below.
        void AddBeam(float y)
        {
            place.AddPicture("window", Palette.Ink).Place(0, y, 900, 90);
            place.AddPicture("window", Palette.Brass.Shade).Place(10, y + 10, 880, 70);
            place.AddPicture("window", Palette.Brass.Base).Place(10, y + 10, 880, 52);
            place.AddColor(Palette.Brass.Light).Place(24, y + 14, 852, 12);
        }
    }

    private static void AddNext(SceneObject dialogs)
    {
        var panel = dialogs.AddOverlay<NextEpisodePanel>();
        panel.displayPriority = DisplayPriority.High;
        panel.episodeLooks = Looks;
        var picture = AddComicPage(panel, out panel.backdrop);
        var floor = new SceneObject("Floor", picture);
        floor.Add<Box>().At(new Vector2(0.5f, 0), Vector2.Zero, new Vector2(1008, 1000));
        floor.AddPicture("glow", Color.White.WithAlpha(0.6f)).PlaceAt(0.5f, 0.38f, 0, 0, 1120, 1120);
        floor.AddFigure("mara_quill", 264, 756, 1.25f, "talk");
        panel.newcomer = floor.AddFigure("tobb_hask", 764, 756, 1.25f, "idle", looksLeft: true);

        // Comes after the floor, so the plate covers the figures where they meet.
        var plate = new SceneObject("Plate", picture);
        plate.Add<Box>().At(new Vector2(0.5f, 0.5f), new Vector2(0, 90), new Vector2(900, 480));
        Play(plate, RoomMotion.Appear).AddColor(Palette.Ink);
        plate.AddColor(Palette.Lamp.Base).Fill(10, 10, 10, 10);
        plate.AddColor(Palette.Lamp.Light).Place(10, 10, 880, 24);
        // Ends at 446 + 24 = 470, flush with the brass, which lies 10 inside a plate 480 high.
        plate.AddColor(Palette.Lamp.Shade).Place(10, 446, 880, 24);
        panel.titleParams = plate.AddText(Headline.At(96), "UIDynamic/NextEpisodePanel/Title").Place(40, 56, 820, 110).Get<Localize>();
        panel.nameLabel = plate.AddText(TextLook.StrongOnPaper.At(60), "").Place(40, 176, 820, 80).Get<Localize>();
        panel.descriptionLabel = plate.AddText(TextLook.RunningOnPaper.At(40), "").Place(40, 256, 820, 80).Get<Localize>();
        // Ends at 436, just 10 above the dark strip; another line of text would need a higher
        // plate.
        plate.AddText(TextLook.StrongOnPaper.At(32), "UIStatic/NextEpisodePanel/Anew").Place(40, 346, 820, 90);
        // Belongs to the panel and not to the page, so it keeps to the bottom of the panel and the
        // picture's mask cannot cut it.
        panel.closeButton = panel.Object.AddButton(ButtonKind.Primary, "UIStatic/NextEpisodePanel/Button", textSize: 62).PlaceAt(0.5f, 0, 0, 136, 480, 136);
    }

    private static void AddMoreTower(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddDialog<NewEpisodesAvailablePanel>("UIStatic/LevelXX/NewEpisodes/Title", height: 998, width: 960);
        body.AddWindow("episodes/epXX").Place(40, 90, 880, 460);
        panel.bodyLoc = body.AddText(TextLook.Message, "").Place(60, 570, 840, 190).Get<Localize>();
        panel.closeButton = body.AddButton(ButtonKind.Primary, "UIStatic/LevelXX/NewEpisodes/Button", textSize: 60).Place(190, 790, 580, 136);
    }

    private static void AddIntroduction(SceneObject dialogs)
    {
        // Kept whole, because the title is needed as well: the panel fills in the heading's
        // parameters.
        var dialog = dialogs.AddDialog<EpisodeIntroductionPanel>("UIDynamic/EpisodeIntroductionPanel/Heading", height: 838, width: 960);
        dialog.Panel.headingTextParams = dialog.Title.Localize;
        // The picture is 1564 high and the window 360, so the offset of 44 chooses which band of
        // the stairs is seen.
        var stairs = dialog.Body.AddWindow("backgrounds/cutscene_stairs").Place(40, 90, 880, 360).picture.PlaceAt(0.5f, 0.5f, 0, 44, 880, 1564).Object.Parent!;
        stairs.AddPicture("glow", Color.White.WithAlpha(0.7f)).Place(-20, -70, 520, 520);
        stairs.AddFigure("mara_quill", 200, 350, 0.82f);
        dialog.Body.AddText(TextLook.Message, "UIStatic/EpisodeIntroductionPanel/Text").Place(60, 470, 840, 130);
        dialog.Panel.closeButton = dialog.Body.AddButton(ButtonKind.Primary, "UIStatic/NextEpisodePanel/Button", textSize: 60).Place(190, 630, 580, 136);
    }

    /// <summary>A page of a comic before masonry: an ink border, a white gutter and the picture.</summary>
    private static SceneObject AddComicPage(Panel panel, out Image? backdrop)
    {
        // Reaches 20 past each edge of the panel and takes touches, so that they do not get to
        // what lies beneath.
        panel.Object.AddColor(Palette.Ink).Fill(-20, -20, -20, -20).TakesTouches = true;
        panel.Object.AddWalls();
        var fit = panel.Object.Add<ComicPage>();
        fit.page = new SceneObject("Page", panel.Object).Add<Box>().At(new Vector2(0.5f), Vector2.Zero, Canvas.DesignSize);
        fit.page.Object.AddColor(Palette.Ink);
        // Insets add up: white begins 20 from the page's edge and the picture 20 + 19 = 39. The
        // frame, added last at 32, overlaps the picture's rim by 7.
        var picture = fit.page.Object.AddPicture("window", Color.White).Fill(20, 20, 20, 20).Object.AddArea("Picture");
        picture.Get<Box>()!.Fill(19, 19, 19, 19);
        // Cuts off whatever callers add beyond the picture's edges, as with the shaft 3200 high.
        picture.Add<RectMask>();
        // The first child, so everything that callers add to the returned area is drawn over it.
        backdrop = picture.AddPicture();
        fit.picture = backdrop.Box.At(new Vector2(0.5f, 1), Vector2.Zero, Canvas.DesignSize);
        fit.page.Object.AddPicture("window-frame").Fill(32, 32, 32, 32);
        return picture;
    }

    /// <summary>A picture is left by touching it anywhere.</summary>
    private static BaseButton AddTapAnywhere(Panel panel, SceneObject picture)
    {
        var area = panel.Object.AddArea("Tap");
        // The area has no picture of its own; this is what lets it be touched.
        area.Add<Touchable>();
        var button = area.Add<BaseButton>();
        area.Add<ButtonPressAudio>();
        // Arrow and words go into the picture and not the touch area, so they stay with the page.
        Play(picture.AddPicture("arrow-up").PlaceAt(1, 0, -98, 140, 120, 120).Object, RoomMotion.Beat);
        picture.AddText(TextLook.Button, "UIStatic/FullscreenImagePanel/Tap").PlaceAt(1, 0, -98, 50, 180, 60);
        return button;
    }

    private static SceneObject Play(SceneObject thing, MotionClip clip)
    {
        var player = thing.Add<ClipPlayer>().Add(clip);
        // Unscaled time keeps the motion running while the game's time is stopped.
        player.PlaysAtStart = player.IsUnscaled = true;
        return thing;
    }

    /// <summary>
    /// Shifts only the pattern inside its box. The image must be tiled, or there would be nothing
    /// to follow what slides out.
    /// </summary>
    private static void Sink(Image pattern, float way) => pattern.TileOffset = new Vector2(0, -way);
}
