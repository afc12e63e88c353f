/*
 * Puts together the battle hub: a panel with the daily battle above two tiles, one for weapons and
 * one for the store. AddTo then ties the hub to panels that it looks up in the scene: the armoury
 * moves under the hub's area, and the content view, the stage view and the HUD each receive a
 * canvas group. Those panels and views must therefore exist before AddTo runs.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the battle hub, and has the armoury and the battle store filled with every load.</summary>
internal static class HubObjects
{
    public const string Terms = "UIStatic/BattleHub/";

    public static void AddTo(GameScene scene)
    {
        var area = scene.Screens.AddArea("Battle hub");
        var (panel, body) = area.AddScreen<BattleHubPanel>(Terms + "Title");
        panel.Unqueued();
        panel.closeButton = body.AddCloseButton().PlaceAt(1, 1, -54, -166, 88, 88);
        // The id is made from the class name, so renaming BattleHubPanel changes it to something
        // other than "Close_BattleHubPanel".
        panel.closeButton.Identify("Close_" + nameof(BattleHubPanel));
        panel.pvpOverviewDisplay = DailyTileObjects.AddTo(body.AddArea("Daily battle").Place(20, 256, 1040, 700));
        AddWeapons(panel, body);
        AddStore(panel, body);

        var armoury = scene.Find<WeaponUpgradableCurrencyPanel>()!;
        // The armoury changes its parent to the hub's area; the store is merely referred to below
        // and stays where it is.
        armoury.Object.Parent = area;
        var store = scene.Find<BattleStorePanel>();
        var content = area.Add<BattleHubUIContentCanvasGroup>();
        (content.weaponUpgradableCurrencyPanel, content.battleStorePanel) = (armoury, store);
        scene.Find<GameContentView>()!.battleHubUIContentGroup = content;
        // The stage gets a group of its own, which points to the same store panel as the content
        // group.
        var stage = area.AddArea("Episode's goods").Add<BattleHubUIStageCanvasGroup>();
        stage.battleStorePanel = store;
        scene.Find<GameStageView>()!.battleHubUIStageGroup = stage;

        var hud = scene.Find<HudPanel>()!;
        hud.battleHubCanvasGroup = area.Add<CanvasGroup>();
        // Keeps the panels that are already listed and appends two. A second call of AddTo would
        // append again.
        hud.hudNavigationPanels = [.. hud.hudNavigationPanels, armoury, panel];
    }

    private static void AddWeapons(BattleHubPanel panel, SceneObject body)
    {
        var glass = AddTile(body, 20, Palette.Blue, "Weapons", "Manage", out panel.battleCollectionButton);
        // The turned cards 03 and 02 come first and the upright 01 last, which makes the middle
        // card the last child of the glass.
        foreach (var (id, x, turn) in (ReadOnlySpan<(string, float, float)>)[("03", -118, 12), ("02", 118, -12), ("01", 0, 0)])
        {
            var (place, background, weapon) = glass.AddFighterCard(176, 186, 5);
            // The upright card sits at 16 and the turned ones at -10, so the middle one stands 26
            // higher.
            place.Get<Box>()!.AnchoredPosition = new Vector2(x, turn == 0 ? 16 : -10);
            place.LocalRotation = turn;
            var card = place.Add<BattleHubWeaponCard>();
            (card.weaponId, card.background, card.weapon) = ("mg_battle_weapon_" + id, background, weapon);
        }
    }

    private static void AddStore(BattleHubPanel panel, SceneObject body)
    {
        // The first tile starts at 20 and is 512 wide, so 548 leaves a gap of 16 between the two.
        var crate = AddTile(body, 548, Palette.Brass, "Store", "Shop", out panel.battleStoreButton).AddPicture().PlaceAt(0.5f, 0.5f, 0, 0, 280, 270);
        crate.KeepAspect = true;
        var gacha = crate.Object.Add<BattleHubGacha>();
        (gacha.gachaId, gacha.gachaImage) = ("mg_trunk_battle", crate);
        panel.storeButtonIdentifier = panel.battleStoreButton.Identify("HubStore");
        var cover = panel.battleStoreButton.AddLock<LockedBattleFeatureButton>("ftue_store", isBelow: false);
        // The cast gives null when the asset is missing or of another type.
        cover.battleDataToUnlock = Engine.Assets.System.Find("data:battle/BossBattle_Ep002") as BattleDataAsset;
        cover.Object.AddPicture("icon-lock").PlaceAt(1, 0, -14, 20, 64, 64);
    }

    /// <summary>Answers the window for its picture.</summary>
    private static SceneObject AddTile(SceneObject body, float x, Hue hue, string title, string action, out BaseButton button)
    {
        var paper = body.AddSurface(Surface.Paper).Place(x, 990, 512, 640).Object;
        var window = paper.AddShowcase(hue).Place(22, 22, 468, 370);
        paper.AddText(TextLook.StrongOnPaper.At(40), Terms + title).Place(22, 408, 468, 60);
        button = paper.AddButton(ButtonKind.Secondary, Terms + action).Place(36, 484, 440, 116);
        // Callers add their own pictures under this parent, next to the showcase's own picture.
        return window.picture.Object.Parent!;
    }
}
