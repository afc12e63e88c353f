using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the bar at the bottom with what it leads to, and the buttons beside the currencies.</summary>
internal static class FooterObjects
{
    private const int Tabs = 5;

    public static void AddTo(SceneObject bottom, SceneObject top, HudStateDisplayer states)
    {
        var ground = HudObjects.Group(bottom, "Footer's background", out states.backgroundFooterCanvasGroup);
        var bar = ground.AddPicture("footer-bar").Fill(-HudObjects.Beside, 0, -HudObjects.Beside, -200);
        bar.TakesTouches = true;
        for (var i = 1; i < Tabs; i++)
            ground.AddColor(Palette.Ink.WithAlpha(0.55f)).PlaceAt((float)i / Tabs, 0, 0, 92, 4, 144);

        var footer = HudObjects.Group(bottom, "Footer", out states.footerPanelCanvasGroup);
        var display = footer.Add<FooterDisplay>();
        var lights = footer.Add<FooterLights>();

        var store = AddTab<ShopButton>(footer, 0, "Store", "footer-store");
        store.buttonIdentifier = store.Identify("Footer_Store");
        Lock(store, "Store", "ftue_store");

        var garvans = AddTab<CharacterButton>(footer, 1, "Garvans", "footer-collection");
        garvans.buttonIdentifier = garvans.Identify("Footer_Garvans");
        garvans.upgradeableCurrencyTags = ["shrd_tag_associate", "shrd_tag_currency_soft"];

        var rooms = AddTab<GeneratorButton>(footer, 2, "Rooms", "footer-rooms");
        rooms.buttonIdentifier = rooms.Identify("Footer_Rooms");
        rooms.upgradeableCurrencyTags = ["shrd_tag_generator", "shrd_tag_currency_soft"];

        var battle = AddTab<FooterTab>(footer, 3, "Battle", "footer-battle");
        display.battleHubButton = states.battleHubButton = battle;
        display.battleHubButtonIdentifier = battle.Identify("Footer_Battle");
        Lock(battle, "Daily", "ftue_daily");

        // Ranks are for live events, which have no battles.
        var ranks = AddTab<FooterTab>(footer, 3, "Ranks", "footer-leaderboard");
        ranks.Object.Active = false;
        display.leaderboardButton = ranks;
        display.leaderboardButtonIdentifier = ranks.Identify("Footer_Leaderboard");

        var events = AddTab<FooterTab>(HudObjects.Group(bottom, "Events", out states.eventTabCanvasGroup), 4, "Events", "footer-event");
        events.Identify("EventEnter");
        Lock(events, "Events", "ftue_events");

        display.lockedFeatureTooltips = bottom.FindAllBelow<Tooltip>();
        display.tooltipContainer = bottom.AddArea("Tooltips");
        lights.tabs = [store, garvans, rooms];
        lights.home = rooms;
        lights.homeIcon = rooms.look!.Object.Child("Icon")!.Get<Image>();
        lights.homeLabel = rooms.look.Object.Child("Label")!.Get<Localize>();
        (lights.roomsIcon, lights.towerIcon) = (Kit.Picture("footer-rooms"), Kit.Picture("footer-world"));
        AddHeaderButtons(states.rightBarCanvasGroup!.Object, top, display, states);
    }

    private static void AddHeaderButtons(SceneObject right, SceneObject top, FooterDisplay display, HudStateDisplayer states)
    {
        var plus = right.AddIconButton("icon-plus", ButtonKind.Buy).Place(868, 29, 60, 60).Widen(92);
        display.shopNotifButton = plus;
        display.shopNotifButtonIdentifier = plus.Identify("Footer_Store");
        // Whoever looks for the way to the store finds the tab.
        display.shopNotifButtonIdentifier.selfConfigure = false;
        Lock(plus, "Store", "ftue_store", hasMark: false);

        var settings = right.AddIconButton("icon-settings").Place(964, 18, 88, 88);
        display.settingsButton = settings;
        display.settingsButtonIdentifier = settings.Identify("Footer_Settings");
        Lock(settings, "Settings", null, hasMark: false);
    }

    /// <summary>The button that doubles what the tower earns for some hours, once films are shown for it.</summary>
    public static void AddIncome(SceneObject header, HudStateDisplayer states)
    {
        var income = header.AddPlate<StyledButton>("button-square-danger", "Income", "button-square-disabled").Place(928, 116, 124, 124);
        states.incomeAdButton = income;
        Write(income.face!.Object);
        var cover = Lock(income, "Income", "ftue_income", hasMark: false);
        Write(cover.AddPicture("button-square-disabled").Fill().Object);
        cover.AddPicture("icon-lock").PlaceAt(1, 0, -18, 22, 52, 52);

        static void Write(SceneObject face) => face.AddText(TextLook.Button.At(56)).Fill(0, 0, 0, 12).Text = "×2";
    }

    private static T AddTab<T>(SceneObject footer, int place, string name, string picture) where T : FooterTab, new()
    {
        var tab = new SceneObject(name, footer);
        var box = tab.Add<Box>();
        box.AnchorMin = new Vector2((float)place / Tabs, 0);
        box.AnchorMax = new Vector2((place + 1f) / Tabs, 1);
        box.SizeDelta = box.AnchoredPosition = Vector2.Zero;
        tab.Add<Touchable>();
        tab.Add<StateAnimator>().Table = FooterMotion.Button;
        var button = tab.Add<T>();
        tab.Add<ButtonPressAudio>();

        var look = tab.AddArea("Look");
        button.look = look.Add<CanvasGroup>();
        button.light = look.Add<StateAnimator>();
        button.light.Table = FooterMotion.Light;
        var plate = look.AddPicture("footer-tab-active");
        plate.Object.Name = "Plate";
        plate.Object.Add<CanvasGroup>().Alpha = 0;
        plate.Fill(-8, -30, -8, -20);
        var icon = look.AddPicture(picture).PlaceAt(0.5f, 1, 0, -72, 100, 100);
        icon.Object.Name = "Icon";
        look.AddText(TextLook.Button.At(34) with { Drop = 0 }, "UIStatic/Footer/" + name).PlaceAt(0.5f, 0, 0, 54, 200, 48).Object.Name = "Label";
        if (button is FooterButton { } opener)
            opener.notificationIcon = icon.Object.AddBadge();
        return button;
    }

    /// <summary>Covers a button until the tutorial comes to its feature.</summary>
    private static SceneObject Lock(BaseButton button, string feature, string? momentId, bool hasMark = true)
    {
        var place = button.AddLock(feature, momentId, isBelow: !hasMark).Object;
        if (button is FooterTab tab)
            tab.lockCover = place;
        if (hasMark)
            place.AddPicture("icon-lock").PlaceAt(0.5f, 1, 36, -98, 52, 52);
        return place;
    }
}
