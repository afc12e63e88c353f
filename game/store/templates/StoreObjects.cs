/*
 * Assembles the purchase systems, the standard store, the battle store and the dialogs that go
 * with them. AddStore makes the frame that both stores share, and AddShelf makes each heading with
 * its grid. A shelf's group component is stored in the store's manager, and StoreEntries then puts
 * one sample entry into the grid. The scene must already hold the navigation groups and the HUD,
 * because AddTo looks them up and writes the finished store into them.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Puts the two stores, their dialogs and the offers into the game scene.</summary>
public static class StoreObjects
{
    /// <summary>
    /// The common start of the text keys on the stores' shelves and titles: Terms + "Crates" gives
    /// "UIStatic/StorePanel/Crates".
    /// </summary>
    private const string Terms = "UIStatic/StorePanel/";
    private const string Prisms = "shrd_currency_hard";

    public static void AddTo(GameScene scene)
    {
        new SceneObject("Purchases", scene.Systems).Add<PurchaseManager>().iapItemCollection = Data<IapItemCollection>("Products");
        new SceneObject("Purchase events", scene.Systems).Add<PurchaseEventsController>();

        var store = AddStandardStore(scene.Screens);
        // The same panel goes to both navigation groups and, below, to the end of the HUD's list
        // of panels. A store missing from one of them would be unknown to that part.
        scene.Find<NavigationUIContentCanvasGroup>()!.storePanel = scene.Find<NavigationUIStageCanvasGroup>()!.storePanel = store;
        var hud = scene.Find<HudPanel>()!;
        hud.hudNavigationPanels = [.. hud.hudNavigationPanels, store];
        AddBattleStore(scene.Dialogs);

        PurchaseDialogs.AddTo(scene.Dialogs);
        CrateDialogs.AddTo(scene.Dialogs);
        TimeSkipDialogs.AddTo(scene.Dialogs);
        TradeDialogs.AddTo(scene.Dialogs);
        // Offers go into the first of the HUD's offer areas, so there has to be at least one.
        OfferObjects.AddTo(scene.Dialogs, hud.hudStateDisplayer.offerAreaCanvasGroups[0].Object);
    }

    /// <summary>A record of the content's folder "store".</summary>
    internal static T Data<T>(string name) where T : DataAsset => (Engine.Assets.System.Find("data:store/" + name) as T)!;

    /// <summary>
    /// The shelves are added to one list in the order of these calls: free crates, cards, crates,
    /// bundles, time skips, packs. Moving a block moves its shelf.
    /// </summary>
    private static StandardStorePanel AddStandardStore(SceneObject screens)
    {
        var (panel, manager, shelves) = AddStore<StandardStorePanel, StandardStoreEntityGroupManager>(screens, "Title", bottom: 198);
        panel.closeButtonIdentifier = panel.closeButton!.Identify("StoreClose");
        manager.TimedGachaGroup = AddFreeCrates(shelves, isNamed: true);
        manager.PurchaseableUpgradeableCurrencyGroup = AddCardShop(shelves, "Cards", "DailyCards", static entry => entry.AddGarvanCard());

        var crates = manager.PurchaseableGachaGroup = AddShelf(shelves, Terms + "Crates", new Vector2(336, 470), out var grid, out _).Add<PurchaseableGachaGroup>();
        (crates.hardCurrencyId, crates.data) = (Prisms, Data<GachaStoreData>("Crates"));
        StoreEntries.AddCrate(grid);

        AddBundles(shelves, manager, "shrd_tag_currency_soft", "Cogs");

        // The variable grid now points to the new shelf. The crate entry had to be added before
        // this line, or it would land among the time skips; the same holds for the packs below.
        var skips = manager.TimeSkipGroup = AddShelf(shelves, Terms + "TimeSkips", new Vector2(512, 420), out grid, out _).Add<PurchaseableTimeSkipGroup>();
        (skips.hardCurrencyTagId, skips.purchasableTimeSkipData, skips.canvasGroup) = ("shrd_tag_currency_hard", Data<TimeSkipStoreData>("Hourglasses"), grid.Add<CanvasGroup>());
        StoreEntries.AddTimeSkip(grid);

        var packs = manager._purchaseableIapGroup = AddShelf(shelves, Terms + "Packs", StoreEntries.Bundle, out grid, out var heading).Add<PurchaseableIapGroup>();
        (packs.iapTagId, packs.placeholderCurrencyRewardId) = ("shrd_tag_currency_iap", Prisms);
        heading.Object.AddPlayMoneyNote();
        StoreEntries.AddPack(grid);
        return panel;
    }

    /// <summary>It opens over a battle and over the hub, where no bars are: it brings its own counters.</summary>
    private static void AddBattleStore(SceneObject dialogs)
    {
        var (panel, manager, shelves) = AddStore<BattleStorePanel, BattleStoreEntityGroupManager>(dialogs, "BattleTitle", bottom: 0);
        panel.closeButtonIdentifier = panel.closeButton!.Identify("Close_" + nameof(BattleStorePanel));
        // Replaces the first of the purse's currency tags, which must therefore exist, and leaves
        // its other tags as they are.
        panel.Object.AddStorePurse().currencyTags[0] = "shrd_tag_currency_battle";
        manager.TimedGachaGroup = AddFreeCrates(shelves, isNamed: false);
        // Limits this store's free crates to the battle trunk. The standard store's group gets no
        // such list here.
        manager.TimedGachaGroup.includedTimerTrunkIds = ["mg_trunk_battle"];
        manager.PurchaseableUpgradeableCurrencyGroup = AddCardShop(shelves, "Weapons", "DailyWeapons", static entry => entry.AddWeaponCard());
        AddBundles(shelves, manager, "shrd_tag_currency_battle", "Medals");
        var counter = shelves.AddArea("Keeper").Get<Box>()!.Sized(1040, 340).Object;
        // The figure stands left of the speech bubble, which runs from 450 to 970; its tail starts
        // at 450 - 61 = 389 and so reaches towards the figure.
        counter.AddFigure("old_bracket", 230, 326, 0.78f);
        counter.AddSpeech(TextLook.StrongOnPaper, Terms + "Keeper", 450, 44, 520);
    }

    /// <summary>
    /// Makes the screen, its close button, the scrolling list and the manager, and returns the
    /// list's content as the place for shelves. The manager comes back without groups, so the
    /// caller has to fill them. The bottom value is handed to the screen: 198 for the standard
    /// store, 0 for the battle store.
    /// </summary>
    private static (TPanel, TManager, SceneObject Shelves) AddStore<TPanel, TManager>(SceneObject parent, string title, float bottom)
        where TPanel : StorePanel, new() where TManager : StoreEntityGroupManager, new()
    {
        var (panel, body) = parent.AddScreen<TPanel>(Terms + title, bottom);
        // What it sells is shown over it, not after it.
        panel.displayPriority = DisplayPriority.IgnorePriority;
        panel.storeMusic = "BGM_Store";
        panel.veil = panel.Object.Add<CanvasGroup>();
        panel.closeButton = body.AddCloseButton().PlaceAt(1, 1, -54, -166, 88, 88);
        var list = body.AddList(22, padding: 20).Fill(0, 226, 0, 0);
        panel.panelScroller = new PanelScroller(list);
        var shelves = list.Content!.Object;
        // A point without size at the upper edge of the list, given to the panel as its snap
        // target. It lies among the shelves, so the next line takes it out of the layout;
        // otherwise the list would arrange it like a shelf.
        panel.onShowSnapTarget = shelves.AddArea("Top").Get<Box>()!.PlaceAt(0.5f, 1, 0, 0, 0, 0);
        panel.onShowSnapTarget.Object.Add<LayoutElement>().IsIgnored = true;
        var manager = panel.Object.Add<TManager>();
        panel._entityGroupManager = manager;
        return (panel, manager, shelves);
    }

    /// <summary>A heading above a grid of entries; a group that has nothing to sell takes both away.</summary>
    private static SceneObject AddShelf(SceneObject shelves, string term, Vector2 cell, out SceneObject grid, out Caption heading)
    {
        var shelf = shelves.AddColumn(10).Object;
        heading = shelf.AddSection(term).Sized(1040, 60);
        // Counts how many cells fit a shelf of 1040 with gaps of 16; the 1056 includes one extra
        // gap because each cell is counted with its own. Width 248 gives 1056 / 264 = 4 columns,
        // 336 gives 3, 512 gives 2 and 1040 gives 1. A wider cell would give 0.
        var entries = shelf.AddGrid(cell.X, cell.Y, columns: (int)(1056 / (cell.X + 16)));
        entries.Alignment = new Vector2(0.5f, 1);
        grid = entries.Object;
        return shelf;
    }

    private static TimedGachaGroup AddFreeCrates(SceneObject shelves, bool isNamed)
    {
        var group = AddShelf(shelves, Terms + "FreeCrates", new Vector2(1040, 220), out var grid, out _).Add<TimedGachaGroup>();
        StoreEntries.AddFreeCrate(grid, isNamed);
        return group;
    }

    private static PurchaseableUpgradeableCurrencyGroup AddCardShop(SceneObject shelves, string term, string data, Func<SceneObject, CharacterUpgradeableCurrencyView> addCard)
    {
        var shelf = AddShelf(shelves, Terms + term, new Vector2(248, 420), out var grid, out var heading);
        grid.Get<GridLayout>()!.Padding = new SliceMargins(0, 0, 0, 16);
        // This group sits on the grid, while the other groups sit on their shelf. The canvas group
        // is on the grid too, so the heading with its clock and the explainer, which belong to the
        // shelf, stay outside what it fades.
        var group = grid.Add<PurchaseableUpgradeableCurrencyGroup>();
        (group.data, group.purchaseViewCanvasGroup, group.fadeTimeDuringRefresh) = (Data<PurchaseableUpgradeableCurrencyData>(data), grid.Add<CanvasGroup>(), 0.2f);
        var clock = heading.Object.AddCount("icon-clock", TextLook.Strong.At(30));
        group.timerDisplay = clock.Object.Add<RefreshTimerDisplay>();
        group.timerDisplay.tmp = clock.label;
        group.noPurchasesAvailableExplainer = shelf.AddText(TextLook.Quiet, Terms + "NoCards").Sized(1040, 100).Object;
        StoreEntries.AddCard(grid, addCard);
        return group;
    }

    private static void AddBundles(SceneObject shelves, StoreEntityGroupManager manager, string tagId, string data)
    {
        var group = manager.PurchaseableCurrencyGroup = AddShelf(shelves, "", StoreEntries.Bundle, out var grid, out var heading).Add<PurchaseableCurrencyGroup>();
        (group.PurchaseableCurrencyTagId, group.hardCurrencyId, group.softCurrencyStoreData) = (tagId, Prisms, Data<SoftCurrencyStoreData>(data));
        group.canvasGroup = grid.Add<CanvasGroup>();
        // The heading's label goes to the manager and not to the group, unlike the other fields
        // set here.
        manager.purchasableCurrencyTitle = heading.label;
        StoreEntries.AddBundle(grid);
    }
}
