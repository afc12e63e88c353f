using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the bar at the bottom and the buttons beside the currencies; each feature brings its own.</summary>
internal static class FooterObjects
{
    private const int Tabs = 5;

    public static void AddTo(SceneObject bottom, HudStateDisplayer states)
    {
        var ground = HudObjects.Group(bottom, "Footer's background", out states.backgroundFooterCanvasGroup);
        var bar = ground.AddPicture("footer-bar").Fill(-HudObjects.Beside, 0, -HudObjects.Beside, -200);
        bar.TakesTouches = true;
        for (var i = 1; i < Tabs; i++)
            ground.AddColor(Palette.Ink.WithAlpha(0.55f)).PlaceAt((float)i / Tabs, 0, 0, 92, 4, 144);

        var footer = HudObjects.Group(bottom, "Footer", out states.footerPanelCanvasGroup);
        var display = footer.Add<FooterDisplay>();
        var lights = footer.Add<FooterLights>();

        var store = StoreButtons.AddTab(footer);

        var garvans = AddTab<CharacterButton>(footer, 1, "Garvans", "footer-collection");
        garvans.buttonIdentifier = garvans.Identify("Footer_Garvans");
        garvans.upgradeableCurrencyTags = ["shrd_tag_associate", "shrd_tag_currency_soft"];

        var rooms = AddTab<GeneratorButton>(footer, 2, "Rooms", "footer-rooms");
        rooms.buttonIdentifier = rooms.Identify("Footer_Rooms");
        rooms.upgradeableCurrencyTags = ["shrd_tag_generator", "shrd_tag_currency_soft"];

        var battle = BattleTab.AddTo(footer, display, states);
        EventTabs.AddTo(bottom, footer, display, states);

        display.lockedFeatureTooltips = bottom.FindAllBelow<Tooltip>();
        display.tooltipContainer = bottom.AddArea("Tooltips");
        lights.tabs = [store, garvans, rooms, battle];
        lights.home = rooms;
        lights.homeIcon = rooms.look!.Object.Child("Icon")!.Get<Image>();
        lights.homeLabel = rooms.look.Object.Child("Label")!.Get<Localize>();
        (lights.roomsIcon, lights.towerIcon) = (Kit.Picture("footer-rooms"), Kit.Picture("footer-world"));
        StoreButtons.AddPlus(states.rightBarCanvasGroup!.Object, display);
        SettingsObjects.AddGear(states.rightBarCanvasGroup.Object, display);
    }

    public static T AddTab<T>(SceneObject footer, int place, string name, string picture) where T : FooterTab, new()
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
        look.AddText(TextLook.Button.At(34) with { Drop = 0 }, "UIStatic/Footer/" + name).PlaceAt(0.5f, 0, 0, 54, 184, 48).Object.Name = "Label";
        if (button is FooterButton { } opener)
            opener.notificationIcon = icon.Object.AddBadge();
        return button;
    }

    /// <summary>Covers a button until the tutorial comes to its feature.</summary>
    public static SceneObject Lock(BaseButton button, string momentId, bool hasMark = true)
    {
        var place = button.AddLock(momentId, isBelow: !hasMark).Object;
        if (button is FooterTab tab)
            tab.lockCover = place;
        if (hasMark)
            place.AddPicture("icon-lock").PlaceAt(0.5f, 1, 36, -98, 52, 52);
        return place;
    }
}
