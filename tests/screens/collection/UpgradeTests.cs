using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Screens.Main;
using Vessick.Presentation;

namespace Tests.Screens.Collection;

public sealed class UpgradeTests
{
    private const string Mara = "mg_upgradeable_gen01_worker01";
    private const string Weapon = "mg_battle_weapon_01";
    private const string Cogs = "mg_currency_soft";
    private const string Prisms = "shrd_currency_hard";

    [Fact]
    public void A_card_rises_when_the_player_agrees_and_a_second_press_costs_nothing()
    {
        using var tower = new PlayedTower();
        Have(tower, (Mara, 10), (Cogs, 100));
        Ask<UpgradeCurrencyPreConfirmationAction>(tower, Mara);
        Assert.True(Panel<UpgradeConfirmationPanel>(tower).IsBeingPresented());
        Assert.False(Panel<WeaponUpgradeConfirmationPanel>(tower).IsBeingPresented());

        tower.Player.Tap("UpgradeConfirm");
        tower.Player.Host.Run(Panel<UpgradeConfirmationPanel>(tower).baseButton.Clicked);
        tower.Player.Wait(3);
        Assert.Equal((1, 8, 90), (Level(tower, Mara), Amount(tower, Mara), Amount(tower, Cogs)));
        Assert.False(Panel<UpgradeConfirmationPanel>(tower).IsBeingPresented());
        Assert.Empty(tower.Player.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_card_of_a_dark_room_celebrates_and_that_of_a_room_of_ours_makes_way_for_it(bool isOurs)
    {
        const string room = "mg_upgradeable_gen01";
        using var tower = new PlayedTower();
        if (isOurs)
            tower.Player.Host.Run(tower.Room(1).Buy);
        Have(tower, (room, 10), (Cogs, 100));
        Ask<UpgradeCurrencyPreConfirmationAction>(tower, room);
        tower.Player.Tap("UpgradeConfirm");
        tower.Player.Wait(1);
        Assert.Equal((1, !isOurs), (Level(tower, room), Panel<UpgradeConfirmationPanel>(tower).IsBeingPresented()));
        tower.Player.Wait(2);
        Assert.False(Panel<UpgradeConfirmationPanel>(tower).IsBeingPresented());
    }

    [Fact]
    public void A_weapon_has_a_dialog_of_its_own()
    {
        using var tower = new PlayedTower();
        Have(tower, (Weapon, 2), ("shrd_currency_battle", 20));
        Ask<UpgradeCurrencyPreConfirmationAction>(tower, Weapon);
        Assert.True(Panel<WeaponUpgradeConfirmationPanel>(tower).IsBeingPresented());
        tower.Player.Tap("UpgradeConfirm");
        tower.Player.Wait(3);
        Assert.Equal(1, Level(tower, Weapon));
        Assert.Empty(tower.Player.Errors);
    }

    [Fact]
    public void What_a_weapons_new_level_unlocks_stays_unlocked()
    {
        using var tower = new PlayedTower();
        Have(tower, (Weapon, 6), ("shrd_currency_battle", 60));
        tower.Player.Host.Run(() => tower.Container.Resolve<IUpgradeableCurrency>(Weapon).Upgrade());
        Ask<UpgradeCurrencyPreConfirmationAction>(tower, Weapon);
        var bravery = Assert.Single(Panel<WeaponUpgradeConfirmationPanel>(tower).Object.FindAllBelow<LevelLockedAbility>(), ability => ability.LevelUnlockedAt == 2);
        Assert.Equal("Next", bravery.animator!.StateName);
        tower.Player.Tap("UpgradeConfirm");
        tower.Player.WaitUntil(() => bravery.Tooltip!.State == ToggleState.On, 3);
        tower.Player.Wait(1.6);
        Assert.Equal("Open", bravery.animator.StateName);
        tower.Player.Wait(2);
        Assert.False(Panel<WeaponUpgradeConfirmationPanel>(tower).IsBeingPresented());
    }

    [Fact]
    public void The_last_level_promises_no_further_one()
    {
        using var tower = new PlayedTower();
        Have(tower, (Mara, 1000), (Cogs, 10_000));
        while (Level(tower, Mara) < 9)
            tower.Player.Host.Run(() => tower.Container.Resolve<IUpgradeableCurrency>(Mara).Upgrade());
        Ask<UpgradeCurrencyPreConfirmationAction>(tower, Mara);
        tower.Player.Tap("UpgradeConfirm");
        tower.Player.Wait(0.9);
        var rows = Panel<UpgradeConfirmationPanel>(tower).Object.FindAllBelow<ModifierRowItem>();
        Assert.Equal([("11", false), ("x 18.63", false)], rows.Select(row => (row.previousModifierLabel!.Text, row.ShowUpgradedValue)));
    }

    [Fact]
    public void Who_cannot_pay_for_all_that_is_missing_pays_nothing()
    {
        using var tower = new PlayedTower();
        Have(tower, (Mara, 1), (Cogs, 2));
        var helper = tower.Player.Host.Run(() => NewHelper(tower, Mara));
        var price = helper.HardCurrencyAmountNeeded;
        foreach (var (prisms, level, left) in new[] { (price - 1, 0, price - 1), (price, 1, 0) })
        {
            Have(tower, (Prisms, prisms));
            tower.Player.Host.Run(() => helper.PurchaseRequirementsAndUpgrade(tower.Resolve<IActionService>()));
            Assert.Equal((level, left), (Level(tower, Mara), Amount(tower, Prisms)));
        }
    }

    [Fact]
    public void Without_a_price_the_gap_cannot_be_filled()
    {
        using var tower = new PlayedTower();
        Have(tower, (Mara, 1), (Prisms, 100));
        var panel = Panel<UpgradeRequirementsPanel>(tower);
        panel._hardCurrencyId = "";
        Ask<PurchaseUpgradeRequirementsPreConfirmationAction>(tower, Mara);
        Assert.Equal((false, ""), (panel.purchaseUpgradeButton.Interactable, panel.purchaseUpgradeButtonLabel.Text));
    }

    [Fact]
    public void What_is_missing_is_priced_anew_whenever_the_player_owns_more()
    {
        using var tower = new PlayedTower();
        // Two copies and ten cogs are needed.
        Have(tower, (Mara, 1), (Cogs, 2), (Prisms, 100));
        Ask<PurchaseUpgradeRequirementsPreConfirmationAction>(tower, Mara);
        var panel = Panel<UpgradeRequirementsPanel>(tower);
        Assert.Equal(["x1", "x8"], Missing(panel));
        var price = Price();

        Have(tower, (Mara, 2));
        Assert.Equal(["x8"], Missing(panel));
        Assert.True(Price() < price);

        // Too little of everything: the press asks for the whole price.
        Have(tower, (Prisms, 0));
        var asked = new List<double>();
        tower.Player.Host.Run(() => tower.Resolve<IActionService>().Subscribe<NotEnoughCurrencyAction>(action => asked.Add(action.CurrencyAmountNeeded.currencyAmount)));
        tower.Player.Tap("UpgradeConfirm");
        tower.Player.Wait(0.2);
        Assert.Equal([Price()], asked);
        Assert.Equal(0, Level(tower, Mara));
        tower.Player.Back();
        tower.Player.Wait(0.5);

        // Income made up for it meanwhile: no prism is taken.
        Have(tower, (Prisms, 50), (Cogs, 10));
        tower.Player.Tap("UpgradeConfirm");
        tower.Player.Wait(2);
        Assert.Equal((1, 0, 0, 50), (Level(tower, Mara), Amount(tower, Mara), Amount(tower, Cogs), Amount(tower, Prisms)));
        Assert.False(panel.IsBeingPresented());
        Assert.Empty(tower.Player.Errors);

        double Price() => tower.Player.Host.Run(() => NewHelper(tower, Mara).HardCurrencyAmountNeeded);
    }

    [Fact]
    public void One_press_fills_the_gap_and_upgrades()
    {
        using var tower = new PlayedTower();
        Have(tower, (Mara, 1), (Cogs, 2), (Prisms, 100));
        var price = tower.Player.Host.Run(() => NewHelper(tower, Mara).HardCurrencyAmountNeeded);
        Assert.Equal(Math.Ceiling(price), price);
        Ask<PurchaseUpgradeRequirementsPreConfirmationAction>(tower, Mara);
        tower.Player.Tap("UpgradeConfirm");
        tower.Player.Wait(0.2);
        Assert.Equal((1, 0, 0, 100 - price), (Level(tower, Mara), Amount(tower, Mara), Amount(tower, Cogs), Amount(tower, Prisms)));

        // Closed in the middle of the celebration and opened again, it offers the next level and stays.
        tower.Player.Back();
        Ask<PurchaseUpgradeRequirementsPreConfirmationAction>(tower, Mara);
        tower.Player.Wait(1);
        Assert.Equal(["x4", "x25"], Missing(Panel<UpgradeRequirementsPanel>(tower)));
        Assert.True(Panel<UpgradeRequirementsPanel>(tower).IsBeingPresented());
        Assert.Empty(tower.Player.Errors);
    }

    [Fact]
    public void What_is_worth_nothing_is_not_given_away()
    {
        using var tower = new PlayedTower();
        Have(tower, (Mara, 1), (Prisms, 100));
        tower.Player.Host.Run(() =>
        {
            var helper = NewHelper(tower, Mara);
            Assert.Equal(2, helper.Exchanges.Count);
            tower.Container.Resolve<IDataLoaderService>().LoadData([new CurrencyData("dust", isContentSpecific: false, customExchangeValue: 0)]);
            Assert.Null(helper.GetExchangeCost(tower.Container.Resolve<ICurrency>("dust"), 5));
            // Calculated again, it lists nothing twice.
            helper.RecalculateHardCurrencyExchange();
            Assert.Equal(2, helper.Exchanges.Count);

            var homeless = new UpgradeRequirementsPurchaseHelper(tower.Container.Resolve<IUpgradeableCurrency>(Mara), "", tower.Resolve<IUserSavedData>(), tower.Resolve<IEntityResolver>());
            Assert.Equal((false, false), (homeless.HasPrice, homeless.CanExchange()));
        });
    }

    private static UpgradeRequirementsPurchaseHelper NewHelper(PlayedTower tower, string card) =>
        new(tower.Container.Resolve<IUpgradeableCurrency>(card), Prisms, tower.Container.Resolve<IUserSavedData>(), tower.Container.Resolve<IEntityResolver>());

    /// <summary>Of exactly that class.</summary>
    private static T Panel<T>(PlayedTower tower) where T : class, IPanel => tower.Player.Host.Run(static () => PanelManager.Instance.GetPanel<T>()!);

    private static void Have(PlayedTower tower, params (string Id, double Amount)[] amounts)
    {
        foreach (var (id, amount) in amounts)
            tower.Have(amount, id);
        tower.Player.Step();
    }

    private static void Ask<T>(PlayedTower tower, string card) where T : UpgradeableCurrencyPresentationAction
    {
        tower.Player.Host.Run(() =>
        {
            var actions = tower.Container.Resolve<IActionService>();
            var question = actions.Get<T>();
            question.Initialize(tower.Container.Resolve<IUpgradeableCurrency>(card));
            actions.Dispatch(question);
        });
        tower.Player.Wait(0.5);
    }

    private static string[] Missing(UpgradeRequirementsPanel panel) =>
        [.. panel.purchaseableCurrencies.Where(view => view.Object.Active).Select(view => view.currencyText!.Text)];

    private static int Level(PlayedTower tower, string card) => tower.Player.Host.Run(() => tower.Container.Resolve<IUpgradeableCurrency>(card).level);

    private static double Amount(PlayedTower tower, string id) => tower.Player.Host.Run(() => tower.Container.Resolve<ICurrencyService>().GetCurrencyAmount(id));
}
