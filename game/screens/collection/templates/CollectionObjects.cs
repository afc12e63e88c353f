using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Puts the collections of Garvans, rooms and weapons into the game scene.</summary>
public static class CollectionObjects
{
    public static void AddTo(GameScene scene)
    {
        var content = AddFilled<NavigationUIContentCanvasGroup>(scene, "Content's collections");
        content.characterUpgradableCurrencyPanel = AddPeople<CharacterUpgradableCurrencyPanel>(content.Object, "shrd_tag_associate", CardTemplates.Garvan);
        scene.Find<GameContentView>()!.navigationUIContentGroup = content;
        // After the Garvans: whoever asks for any collection of characters means those.
        AddPeople<WeaponUpgradableCurrencyPanel>(scene.Screens, "shrd_tag_battle_weapon", CardTemplates.Weapon);

        DetailObjects.AddTo(scene.Dialogs);
        UpgradeObjects.AddTo(scene.Dialogs);
        PrizeDetailObjects.AddTo(scene.Dialogs);
        IntroObjects.AddTo(scene.Dialogs);

        var hud = scene.Find<HudPanel>()!;
        hud.characterUpgradableCurrencyPanel = content.characterUpgradableCurrencyPanel;
    }

    private static T AddFilled<T>(GameScene scene, string name) where T : IdleGameCanvasGroup, new() => GameScene.Area(name, scene.Screens).Add<T>();

    private static T AddPeople<T>(SceneObject screens, string tag, string cards) where T : CharacterUpgradableCurrencyPanel, new()
    {
        var (panel, body, title) = screens.AddCollection<T>();
        panel.panelTitle = title.Localize;
        panel.includeAnyTags = [tag];
        // The collection stays in sight behind the details of a card.
        panel.panelShowType = PanelShowType.Modal;
        panel.closeButtonIdentifier = panel.closeButton!.Identify("Close_" + typeof(T).Name);
        panel.scrollRect = body.AddList(8, padding: 20).Fill(14, 14, 14, 18);
        panel.panelScroller = new PanelScroller(panel.scrollRect);
        panel.sectionParent = panel.scrollRect.Content!.Object;
        panel.sectionTitleTemplate = Template.Of(SectionTitle);
        panel.sectionGroupTemplate = Template.Of(SectionGroup);
        panel.viewTemplate = Template.Named(cards);
        return panel;
    }

    /// <summary>A screen with a title, and a well down to the bar at the bottom.</summary>
    public static Dialog<T> AddCollection<T>(this SceneObject screens) where T : Component, IPanel, new()
    {
        var screen = screens.AddScreen<T>("");
        var well = screen.Body.AddSurface(Surface.Tabs).Fill(14, 232, 14, 28).Object;
        ((IPanelHooks)screen.Panel).CloseButton = screen.Body.AddCloseButton().PlaceAt(1, 1, -54, -166, 88, 88);
        return screen with { Body = well };
    }

    private static SceneObject SectionTitle()
    {
        var title = new SceneObject("Title");
        title.Add<Box>().Size = new Vector2(980, 120);
        title.AddSection().Place(0, 0, 980, 64);
        title.AddText(TextLook.Quiet, align: TextAlign.Left).Place(0, 60, 980, 40);
        return title;
    }

    private static SceneObject SectionGroup()
    {
        var group = new SceneObject("Shelf").AddGrid(228, 296, columns: 4);
        group.Spacing = new Vector2(22, 42);
        group.Padding = new SliceMargins(0, 10, 0, 16);
        group.Object.Parent = null;
        return group.Object;
    }
}
