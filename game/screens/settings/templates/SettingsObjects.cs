/*
 * Creates the settings and rating dialogs in code and stores each control in the field of the
 * component that uses it. AddTo builds both dialogs and the two system objects, the rating manager
 * and the notification manager; AddGear separately gives the footer display its settings button.
 * AddSettings puts its dialog together from AddToggle, AddButtons and AddNetworks, which share the
 * column measures below.
 */
namespace Vessick.DependencyInjection;

/// <summary>Builds the gear in the header, the settings behind it and the question for a rating.</summary>
internal static class SettingsObjects
{
    private const string Terms = "UIStatic/SettingsPanel/";
    private const float Left = 40;
    private const float Width = 920;
    private const float Half = 450;
    /// <summary>
    /// The left edge of the right column: 40 + 920 - 450 = 510. The left column ends at 490, which
    /// leaves a gap of 20, and both columns together fill the width up to 960.
    /// </summary>
    private const float Right = Left + Width - Half;

    /// <summary>
    /// One table serves every toggle, so a change here shows in all of them. Each state fades its
    /// own look in and the other one out. "On" and "Off" in the fades are the names of the areas
    /// that AddToggle creates, and the flag is the one SettingsToggle sets.
    /// </summary>
    private static readonly AnimatorTable ToggleMotion = new AnimatorTable()
        .Bool(SettingsToggle.SoundToggle)
        .State("Off", new MotionClip("Off", 0.1f).Fade("On", (0, 0)).Fade("Off", (0, 1)))
        .State("On", new MotionClip("On", 0.1f).Fade("On", (0, 1)).Fade("Off", (0, 0)))
        .Go("Off", "On", SettingsToggle.SoundToggle)
        .Go("On", "Off", "!" + SettingsToggle.SoundToggle);

    public static void AddGear(SceneObject header, FooterDisplay display)
    {
        var gear = header.AddIconButton("icon-settings").Place(964, 18, 88, 88);
        // The display gets the button and its identifier as a pair, so both must come from the
        // same object.
        display.settingsButton = gear;
        display.settingsButtonIdentifier = gear.Identify("Footer_Settings");
    }

    public static void AddTo(GameScene scene)
    {
        AddSettings(scene.Dialogs);
        AddRating(scene.Dialogs);
        var rating = new SceneObject("Rating", scene.Systems).Add<RateGameManager>();
        // Both platforms share one data object. The cast gives null if the asset is of another
        // type.
        rating.androidRateGameData = rating.iosRateGameData = Engine.Assets.System.Find("data:config/RateGame") as RateGameData;
        // The "flows" records may be of several types, and only notification items are kept. The
        // manager builds its notifications from this list when it is injected, so the list has to
        // be in place by then.
        new SceneObject("Notifications", scene.Systems).Add<LocalNotificationManager>().localNotifications = [.. Engine.Assets.System.Records("flows").OfType<LocalNotificationItem>()];
    }

    /// <summary>A row of paper, all of which is the switch.</summary>
    public static SettingsToggle AddToggle(this SceneObject parent, string term, string iconOn, string iconOff, bool clicks = true)
    {
        var row = parent.AddSurface(Surface.Paper).Object;
        // Named after the last part of the term: "UIStatic/SettingsPanel/Music" gives
        // "MusicToggle". A term without a slash is used whole, because LastIndexOf gives -1 and
        // the cut then starts at 0.
        row.Name = term[(term.LastIndexOf('/') + 1)..] + "Toggle";
        row.Add<Touchable>();
        var toggle = row.Add<SettingsToggle>();
        toggle.button = row.Add<BaseButton>();
        if (clicks)
            row.Add<ButtonPressAudio>().groupId = "UI_Toggle";
        row.AddText(TextLook.StrongOnPaper, term, TextAlign.Left).Fill(118, 6, 170, 14);
        // Both looks share this area, and the animator sits on it so that the clips can address
        // them by name.
        var looks = row.AddArea("Looks");
        AddLook("Off", "button-square-disabled", iconOff, "toggle-off");
        AddLook("On", "button-square", iconOn, "toggle-on");
        toggle.animator = looks.Add<StateAnimator>();
        // SettingsToggle sets its flag on this animator, so the table must be the one that knows
        // that flag.
        toggle.animator.Table = ToggleMotion;
        return toggle;

        void AddLook(string name, string plate, string icon, string lever)
        {
            // The name has to be "On" or "Off" to match the fades in ToggleMotion.
            var look = looks.AddArea(name);
            // Carries the opacity for the plate, icon and lever together, so one fade covers the
            // whole look.
            look.Add<CanvasGroup>();
            look.AddPicture(plate).PlaceAt(0, 0.5f, 60, 4, 82, 82).Object.AddPicture(icon).Fill(13, 9, 13, 19);
            look.AddPicture(lever).PlaceAt(1, 0.5f, -94, 3, 140, 80);
        }
    }

    private static void AddSettings(SceneObject panels)
    {
        // The body is the parent of all that follows, and the panel receives the references.
        var (panel, body) = panels.AddDialog<SettingsPanel>(Terms + "Title", height: 1330, hasCross: true);
        panel.settingsData = LinksData.Current.Settings;
        panel.musicToggle = body.AddToggle(Terms + "Music", "icon-music-on", "icon-music-off").Place(Left, 86, Half, 122);
        // Made without the press sound that the music row has.
        panel.sfxToggle = body.AddToggle(Terms + "Sounds", "icon-sound-on", "icon-sound-off", clicks: false).Place(Right, 86, Half, 122);
        // The sign-in block ends at 236 + 178 = 414, and the buttons start at 442; a change of its
        // height has to be carried into the rows that follow.
        panel.signInContainer = AccountObjects.AddSignIn(body).Place(Left, 236, Width, 178);
        panel.settingsContainer = AddButtons(body);
        body.AddSection(Terms + "Follow").Place(Left + 4, 706, Width - 8, 60);
        panel.socialMediaContainer = AddNetworks(body);

        body.AddSection(Terms + "SmallPrint").Place(Left + 4, 922, Width - 8, 60);
        // Three buttons of 296 with two gaps of 16 make 920, exactly the column width. Changing
        // one width means moving its neighbours.
        panel.termsOfServiceButton = body.AddButton(ButtonKind.Secondary, Terms + "Terms", textSize: 36).Place(Left, 990, 296, 108);
        panel.privacyPolicyButton = body.AddButton(ButtonKind.Secondary, Terms + "Privacy", textSize: 36).Place(Left + 312, 990, 296, 108);
        panel.deleteAccountButton = body.AddButton(ButtonKind.Danger, Terms + "Delete", textSize: 36).Place(Left + 624, 990, 296, 108);
        panel.deleteAccountButtonIdentifier = panel.deleteAccountButton.Identify("Settings_Delete");

        var details = body.AddSurface(Surface.Inset).Place(Left, 1122, Width, 146).Object;
        // 20 units are kept free on either side, hence the width less 40. The two versions share
        // the row below, 400 each, starting at 60 and 460.
        panel.userIdLabel = AddDetail("PlayerId", 20, 22, Width - 40);
        panel.clientVersionLabel = AddDetail("ClientVersion", 60, 76, 400);
        panel.assetVersionLabel = AddDetail("AssetVersion", 460, 76, 400);

        // Returns the Localize of the new text rather than the text itself, since that is what the
        // panel's label fields hold. The lookup is taken to succeed.
        Localize AddDetail(string name, float x, float y, float width) =>
            details.AddText(TextLook.Strong.At(28).In(Palette.QuietOnNight), Terms + name).Place(x, y, width, 48).Get<Localize>()!;
    }

    private static SettingsContainer AddButtons(SceneObject body)
    {
        // The area itself is not placed, and the numbers of its buttons carry on from those of the
        // body.
        var place = body.AddArea("Buttons");
        // The container sits on the area that holds the buttons, so the panel can deal with the
        // group through this one reference.
        var buttons = place.Add<SettingsContainer>();
        buttons.helpButton = place.AddButton(ButtonKind.Secondary, Terms + "Help", "icon-help", 44).Place(Left, 442, Half, 114);
        buttons.helpButtonIdentifier = buttons.helpButton.Identify("Settings_Help");
        buttons.rateUsButton = place.AddButton(ButtonKind.Secondary, Terms + "Rate", "icon-star", 44).Place(Right, 442, Half, 114);
        buttons.rateUsButtonIdentifier = buttons.rateUsButton.Identify("Settings_Rate");
        buttons.moreGamesButton = place.AddButton(ButtonKind.Secondary, Terms + "MoreGames", "icon-games", 44).Place(Left, 570, Half, 114);
        buttons.copyIdsButton = place.AddCopyButton(Terms + "CopyId", 44).Place(Right, 570, Half, 114);
        buttons.creditsButton = place.AddButton(ButtonKind.Secondary, Terms + "Credits", "icon-star", 44).Place(Left, 698, Half, 114);
        buttons.newsButton = place.AddButton(ButtonKind.Secondary, Terms + "News", "icon-news", 44).Place(Right, 698, Half, 114);
        return buttons;
    }

    private static SocialMediaContainer AddNetworks(SceneObject body)
    {
        const float size = 132;
        var place = body.AddArea("Networks");
        var networks = place.Add<SocialMediaContainer>();
        networks.socialMediaData = LinksData.Current.SocialMedia;
        networks.facebookButton = Add(0, "icon-chat", ButtonKind.Secondary);
        networks.instagramButton = Add(1, "icon-camera", ButtonKind.Event);
        networks.xButton = Add(2, "icon-megaphone", ButtonKind.Night);
        networks.redditButton = Add(3, "icon-news", ButtonKind.Danger);
        networks.tiktokButton = Add(4, "icon-film", ButtonKind.Hologram);
        return networks;

        // Spreads five buttons evenly over the column: the step is (920 - 132) / 4 = 197, so index
        // 0 starts at 40 and index 4 at 828, ending at 960. The 4 is the number of gaps, so
        // another button needs a new divisor.
        StyledButton Add(int index, string icon, ButtonKind kind) => place.AddIconButton(icon, kind).Place(Left + index * (Width - size) / 4, 776, size, size);
    }

    private static void AddRating(SceneObject panels)
    {
        var (panel, body) = panels.AddDialog<RateGamePanel>("UIStatic/RateGamePanel/Title", height: 996, width: 906, hasCross: true);
        panel.displayPriority = DisplayPriority.IgnorePriority;
        // The figures are added to the showcase's picture, so their positions count within that
        // window and not within the dialog.
        var window = body.AddShowcase(Palette.Violet).Place(36, 82, 834, 384).picture.Object;
        window.AddFigure("pim", 160, 372, 0.95f, "victory");
        window.AddFigure("tobb_hask", 680, 384, 0.9f, looksLeft: true);
        window.AddFigure("mara_quill", 420, 392, 0.98f, "victory");
        // Five stars around 453, the middle of the 906 wide dialog, 124 apart.
        for (var star = -2; star <= 2; star++)
        {
            var size = star == 0 ? 136 : 120;
            // Subtracting the size from 602 lines up the lower edges: the middle star starts at
            // 466 and the others at 482, so the larger one rises above the row. Its left edge is
            // 453 - 68 = 385.
            body.AddPicture("icon-star").Place(453 + star * 124 - size / 2, 602 - size, size, size);
        }
        body.AddText(TextLook.Message, "UIStatic/RateGamePanel/Text").Place(70, 610, 766, 150);
        // The pair is centred: 38 on the left, a gap of 18 between 398 and 416, and 906 - 868 = 38
        // on the right.
        panel.declineButton = body.AddButton(ButtonKind.Secondary, "UIStatic/RateGamePanel/Decline", textSize: 50).Place(38, 786, 360, 142);
        panel.confirmButton = body.AddButton(ButtonKind.Primary, "UIStatic/RateGamePanel/Confirm", textSize: 62).Place(416, 786, 452, 142);
    }
}
