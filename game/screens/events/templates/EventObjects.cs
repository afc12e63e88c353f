/*
 * Builds the dialogs of live events, the prize track on the main screen and the parts that they
 * share, such as countdowns, banners and the grid of prizes. AddTo makes the dialogs, while
 * AddTrack is called separately with the area that holds the track. Most dialogs start from
 * AddPanel, which sets up ribbon, title and banner; the methods then add their own texts and
 * buttons and store them in the panel's fields. No event data is read here: the views and panels
 * receive empty texts and pictures to fill in.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the panels that lead into a live event and out of it, and its track of prizes.</summary>
internal static class EventObjects
{
    private const string Terms = "UIStatic/Events/";

    public static void AddTo(GameScene scene)
    {
        AddStart(scene.Dialogs);
        AddExit(scene.Dialogs);
        AddComplete(scene.Dialogs);
        AddComingSoon(scene.Dialogs);
        AddMilestones(scene.Dialogs);
        AddRewards(scene.Dialogs);
        LeaderboardObjects.AddTo(scene);
    }

    /// <summary>In the place of the episode's plate.</summary>
    public static void AddTrack(SceneObject area)
    {
        var plate = area.AddSurface(Surface.Night).Place(190, 111, 700, 128).Object;
        plate.Name = "Prize track";
        // Built hidden; the code that shows the track must switch it on.
        plate.Active = false;
        var view = plate.Add<MilestoneTrackView>();
        view.button = plate.MakePressable();
        view.buttonIdentifier = view.button.Identify("EventMilestones");

        view.eventIdText = plate.AddText(TextLook.Name).Place(0, -40, 700, 40);
        // Meant for developers: the row in EventRows switches this label on and off.
        view.eventIdText.Object.Active = false;
        plate.AddText(TextLook.Section, Terms + "Prizes", TextAlign.Left).Place(26, 12, 140, 52);
        view.milestoneProgressText = plate.AddText(TextLook.Strong.At(30)).Place(160, 16, 96, 44);
        var segments = plate.AddRow(-4).Place(262, 26, 312, 26);
        var segment = segments.Object.AddColor(Palette.Ink).Sized(0, 26).Stretched().Object.Add<MilestoneSegment>();
        // The fill leaves a dark frame of 4 on each side. The row's spacing of -4 lays
        // neighbouring frames over each other, so the line between two segments is as thick as the
        // outer one.
        segment.segmentFill = segment.Object.AddColor(Palette.NightWell).Fill(4, 4, 4, 4);
        (segment.activeGroupId, segment.inactiveGroupId) = ("accent", "panelWell");
        view.milestoneSegmentBar.segments = [segment];

        view.milestoneCurrencyProgressBar = plate.AddBar(BarKind.Goal).Place(22, 64, 392, 44);
        view.milestoneCurrencyProgressBar.text!.Style = TextLook.Small.At(28);
        plate.AddCountdown<EventTimerDisplay>(26).Place(424, 64, 156, 44);

        var window = plate.AddShowcase(Palette.Lamp).Place(588, 16, 92, 92);
        view.nextRewardView = window.Object.Add<MilestoneNextRewardView>();
        view.nextRewardView.nextRewardImage = window.picture.Fill(8, 8, 8, 8);
    }

    /// <summary>A clock and the time that is left of an activity.</summary>
    public static Caption AddCountdown<TTimer>(this SceneObject parent, float textSize = 32) where TTimer : LimitedTimeActivityTimerDisplay, new()
    {
        var count = parent.AddCount("icon-clock", TextLook.Strong.At(textSize));
        // The time must stay on one line, as it would otherwise break in a narrow place such as
        // the pill.
        count.label.Wrap = false;
        count.Object.Add<TTimer>().timerTexts = [count.label];
        return count;
    }

    /// <summary>The same on a dark pill, 240 by 60, to lie on a picture.</summary>
    public static Image AddCountdownPill<TTimer>(this SceneObject parent) where TTimer : LimitedTimeActivityTimerDisplay, new()
    {
        var pill = parent.AddPicture("pill").Sized(240, 60);
        // Fill stretches the row over the whole pill, so the clock and the time have to be centred
        // by the row's own layout.
        pill.Object.AddCountdown<TTimer>().Fill().Get<RowLayout>()!.Alignment = new Vector2(0.5f, 0.5f);
        return pill;
    }

    /// <summary>A window 924 wide on an event's banner; a low one shows the part that lies so far below the banner's top.</summary>
    public static EventBannerDisplay AddBanner(this SceneObject body, float y, float height, float below = 0)
    {
        var window = body.AddWindow().Place(38, y, 924, height);
        var display = window.Object.Add<EventBannerDisplay>();
        // The picture keeps its full height of 411 and is shifted up behind the window. With a
        // height of 300 and below at 60, the part from 60 to 360 is seen; height and below
        // together should not exceed 411, or the picture ends too early.
        display.bannerImage = window.picture.Place(0, -below, 924, 411);
        return display;
    }

    /// <summary>The best prize in its full size; a thing for a room stands lower and is smaller than a person.</summary>
    public static void AddTopCharacter<T>(this SceneObject banner, float x, float y, float width, float height) where T : TopCharacterPrizeView, new()
    {
        var prize = banner.AddArea("Top prize").Add<T>();
        prize.topPrizeCharacterImage = prize.Object.AddPicture().Place(x, y, width, height);
        // Both pictures share one place, and the view receives both. For an area of 300 by 310 at
        // (30, 96) the decor becomes about 222 by 220 at (69, 170), centred across the person's
        // width.
        prize.topPrizeDecorImage = prize.Object.AddPicture().Place(x + 0.13f * width, y + 0.24f * height, 0.74f * width, 0.71f * height);
        prize.topPrizeCharacterImage.KeepAspect = prize.topPrizeDecorImage.KeepAspect = true;
    }

    /// <summary>A dialog under the violet ribbon of live events.</summary>
    public static Dialog<T> AddEventDialog<T>(this SceneObject dialogs, string titleTerm, float height, bool hasCross = true) where T : Panel, new()
    {
        var dialog = dialogs.AddDialog<T>(titleTerm, height, hasCross: hasCross);
        // The dialog's title must sit on an image, whose usual ribbon is replaced here.
        dialog.Title.Get<Image>()!.Sprite = Kit.Picture("ribbon-event");
        return dialog;
    }

    private static Dialog<T> AddPanel<T>(SceneObject dialogs, float height, bool hasCross = true) where T : EventPanel, new()
    {
        var dialog = dialogs.AddEventDialog<T>("", height, hasCross);
        // The title is built with an empty term; the panel gets its Localize so that the event's
        // name can be set later.
        dialog.Panel.eventNameLocalize = dialog.Title.Localize;
        dialog.Panel.bannerDisplay = dialog.Body.AddBanner(80, 411);
        return dialog;
    }

    /// <summary>
    /// The parent of the banner's picture is the window around it. What is added there is placed
    /// from the window's corner and not from the dialog's, and bannerDisplay must be set first.
    /// </summary>
    private static SceneObject Glass(EventBannerDisplay? banner) => banner!.bannerImage.Object.Parent!;

    private static void AddStart(SceneObject dialogs)
    {
        var (panel, body) = AddPanel<StartEventPanel>(dialogs, 1030);
        Glass(panel.bannerDisplay).AddTopCharacter<EventTopCharacterPrizeView>(30, 96, 300, 310);
        body.AddCountdownPill<EventTimerDisplay>().Place(60, 100, 240, 60);
        // The text is empty, but it still has to carry a Localize, since the panel receives that
        // component and not the label.
        panel.eventHintLocalize = body.AddText(TextLook.Message.At(40), "").Place(110, 520, 780, 140).Get<Localize>();
        body.AddText(TextLook.Quiet.At(32), Terms + "Invitation").Place(60, 666, 880, 96);
        var start = body.AddButton(ButtonKind.Event, Terms + "Start", "icon-door", 68).Place(170, 790, 660, 164);
        start.Identify("EventStart");
        (panel.startEventButton, panel.eventStartLocalize) = (start, start.label!.Get<Localize>());
    }

    private static void AddExit(SceneObject dialogs)
    {
        var (panel, body) = AddPanel<ExitEventPanel>(dialogs, 980);
        body.AddCountdownPill<EventTimerDisplay>().Place(60, 100, 240, 60);
        body.AddText(TextLook.Message, Terms + "ExitText").Place(80, 520, 840, 210);
        panel.returnButton = body.AddButton(ButtonKind.Primary, Terms + "GoHome", "icon-door", 62).Place(190, 760, 620, 144);
        panel.returnButton.Identify("EventReturn");
    }

    private static void AddComplete(SceneObject dialogs)
    {
        var (panel, body) = AddPanel<CompleteEventPanel>(dialogs, 1010, hasCross: false);
        // Set on the panel itself, so it holds wherever the dialog is opened from.
        panel.displayPriority = DisplayPriority.IgnorePriority;
        body.AddText(TextLook.Section.At(64), Terms + "OverTitle").Place(60, 520, 880, 90);
        body.AddText(TextLook.Message, Terms + "OverText").Place(80, 610, 840, 150);
        // The dialog has no cross, which makes this the one button built here for leaving it.
        panel.closeButton = body.AddButton(ButtonKind.Primary, Terms + "GoHome", "icon-door", 62).Place(190, 790, 620, 144);
    }

    private static void AddComingSoon(SceneObject dialogs)
    {
        // Title and picture are fixed here, so this dialog skips AddPanel and its fields for an
        // event's name and banner.
        var (panel, body) = dialogs.AddEventDialog<EventComingSoonPanel>(Terms + "SoonTitle", 980, hasCross: false);
        body.AddWindow("events/coming_soon").Place(38, 80, 924, 411);
        body.AddText(TextLook.Message, Terms + "SoonText").Place(80, 520, 840, 210);
        panel.closeButton = body.AddButton(ButtonKind.Primary, "UIStatic/Common/Okay", textSize: 64).Place(230, 760, 540, 144);
    }

    private static void AddMilestones(SceneObject dialogs)
    {
        var (panel, body) = AddPanel<EventMilestonePanel>(dialogs, 1290);
        Glass(panel.bannerDisplay).AddTopCharacter<EventTopCharacterPrizeView>(30, 96, 300, 310);
        body.AddCountdownPill<EventTimerDisplay>().Place(60, 100, 240, 60);
        panel.eventHintLocalize = body.AddText(TextLook.Running.At(32), "").Place(50, 502, 900, 90).Get<Localize>();
        // The prizes take 520 from 600 on and end at 1120, just above the note at 1130. A change
        // to the height in AddPrizes has to be followed here and in AddRewards.
        panel.milestoneRewardsTrackDisplay = AddPrizes(body, "Prizes", 600);
        body.AddText(TextLook.Quiet.At(30), Terms + "PaidLater").Place(60, 1130, 880, 100);
    }

    private static void AddRewards(SceneObject dialogs)
    {
        var (panel, body, title) = dialogs.AddEventDialog<RewardsEventPanel>("", 1480);
        panel.eventNameLocalize = title.Localize;
        // Set up by hand instead of through AddPanel, because the banner is lower here to leave
        // room for prizes, rank and claim button.
        panel.bannerDisplay = body.AddBanner(80, 300, below: 60);
        Glass(panel.bannerDisplay).AddFigure("mara_quill", 130, 296, 0.56f, "victory");
        Glass(panel.bannerDisplay).AddFigure("pim", 280, 296, 0.56f, "victory");
        panel.milestoneRewardsDisplay = AddPrizes(body, "YourPrizes", 400);
        // Must run before the next line, which uses the panel's claimButton; this method does not
        // set it itself.
        LeaderboardObjects.AddPlaceAndClaim(panel, body, 940);
        panel.claimButton.Identify("EventClaimAll");
        panel.Object.AddTriumph();
    }

    /// <summary>A heading and two rows of five cards, 520 high.</summary>
    private static EventMilestoneRewardsTrackDisplay AddPrizes(SceneObject body, string heading, float y)
    {
        var section = body.AddSection(Terms + heading).Place(44, y, 912, 60);
        // Five cards of 172 with four gaps of 14 fill exactly 916. Two rows of 206 with the gap of
        // 22 set below take 434 of the 440.
        var grid = body.AddGrid(172, 206, 14, columns: 5).Place(42, y + 80, 916, 440);
        grid.Spacing = new Vector2(14, 22);
        var display = grid.Object.Add<EventMilestoneRewardsTrackDisplay>();
        display.milestoneRewardViewParent = grid.Object;
        // The method itself is passed, not a finished card, so the template is made through
        // MilestoneCard.
        display.rewardMilestoneViewPrefab = Template.Of(MilestoneCard);
        display.earnedText = section.Object.AddPill().Sized(120, 48).label;
        return display;
    }

    private static SceneObject MilestoneCard() => CardTemplates.Detached(static shelf =>
    {
        var prize = shelf.AddPrizeTile(172, 206);
        var card = prize.Object.Add<EventRewardItemMilestoneView>();
        card.prize = prize;
        // The veil and its lock are one object and its child, so switching milestoneLockedObject
        // hides both. The check mark is a separate object; locked and unlocked marks are both
        // built here, and the view has to choose.
        card.milestoneLockedObject = card.Object.AddPicture("panel-paper", Palette.Night.Base.WithAlpha(0.4f)).Fill().Object;
        card.milestoneLockedObject.AddPicture("icon-lock").PlaceAt(1, 1, -24, -18, 50, 50);
        card.milestoneNumberText = card.Object.AddLevel(58).label;
        card.milestoneUnlockedObject = card.Object.AddPicture("icon-check").PlaceAt(1, 1, -26, -16, 60, 60).Object;
        return card;
    });
}
