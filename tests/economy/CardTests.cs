using Plovent.Framework;
using Plovent.Implementation;
using Vessick.Balancing;

namespace Tests.Economy;

public class CardTests
{
    [Fact]
    public void Balances_go_below_zero_and_every_change_is_told()
    {
        using var game = new EconomyGame();
        var changes = new List<string>();
        game.Hear<CurrencyAction>(action => changes.Add(action switch
        {
            CurrencyChangedAction changed => $"{changed.oldValue} to {changed.newValue}, {changed.difference}, in {changed.directionIn}, {changed.subsource}",
            _ => action.GetType().Name,
        }));
        game.Run(() =>
        {
            game.Currencies.AddCurrencyAmount("cogs", 3, "", "a", "", "");
            game.Currencies.RemoveCurrencyAmount("cogs", 5, "", "b", "", "");
            game.Currencies.SetCurrencyAmount(new CurrencyAmount("cogs", -2), "", "c", "", "");
            game.Currencies.AddCurrencyAmount("nothing", 5, "", "", "", "");
            Assert.True(game.Currencies.HasCurrencyAmount("money", 0));
            Assert.False(game.Currencies.HasCurrencyAmount("money", -1));
        });
        Assert.Equal(["CurrencyObtainedAction", "0 to 3, 3, in True, a", "3 to -2, -5, in False, b", "-2 to -2, 0, in False, c"], changes);
    }

    [Fact]
    public void An_upgrade_is_paid_and_changes_all_affected_payouts_at_once()
    {
        using var game = new EconomyGame(
        [
            .. Make.Room("one"), .. Make.Room("two"), .. Make.Collector("net"),
            Make.Card("card", [new ModifierData(true, "", "card", 2, 5)], null, (5, 100)),
        ]);
        IBaseCollectorEntity[] rooms = [game.LoadRoom("one"), game.LoadRoom("two"), game.LoadCollector("net")];
        game.Run(() => Array.ForEach(rooms, room => room.Buy()));
        var card = game.Get<IUpgradeableCurrency>("card");
        var changes = new List<string>();
        game.Hear<ModifierToggledAction>(action => changes.Add($"counts {action.active}"));
        game.Hear<UpgradeCurrencyStateAction>(action => changes.Add($"{action.previousIndex} to {action.newIndex}"));

        game["cogs"] = 150;
        game["card"] = 4;
        game.Run(card.Upgrade);
        Assert.Equal([20, 20, 20], rooms.Select(room => room.payoutAmount));

        game["card"] = 7;
        game.Run(card.Upgrade);
        Assert.Equal((2, 50, 1), (game["card"], game["cogs"], card.level));
        Assert.Equal([50, 50, 50], rooms.Select(room => room.payoutAmount));
        Assert.Equal(["counts True", "0 to 1"], changes);
        Assert.True(card.isMaxLevel);
        Assert.Equal(-1, game.Run(() => ((UpgradeableCurrency)card).GetUpgradeRequirement("cogs")));
    }

    [Fact]
    public void Obtaining_a_fighter_brings_all_its_weapons()
    {
        using var game = new EconomyGame(
            Make.Card("fighter", []), Make.Card("other", []),
            new WeaponUpgradeableCurrencyData("sword", "fighter", false, isContentSpecific: false),
            new WeaponUpgradeableCurrencyData("shield", "fighter", false, isContentSpecific: false),
            new WeaponUpgradeableCurrencyData("bow", "other", false, isContentSpecific: false),
            new WeaponUpgradeableCurrencyData("first", "other", true, isContentSpecific: false));
        var told = new List<string>();
        game.Hear<CurrencyObtainedAction>(action => told.Add(action.currency.instanceId));
        game.Run(() => game.Get<ICurrency>("fighter").SetAvailability(true));
        Assert.False(game.Get<ICurrency>("sword").available);
        game["fighter"] = 1;

        Assert.Equal(["fighter", "shield", "sword"], told.Order());
        foreach (var (id, isOwned) in new[] { ("sword", true), ("shield", true), ("bow", false) })
            Assert.Equal((isOwned, isOwned), (game.Get<ICurrency>(id).available, game.Get<ICurrency>(id).obtained));
        Assert.True(game.Get<IUpgradeableCurrency>("first") is { obtained: true, canBeApplied: true, currencySavedData.obtained: false });
    }

    [Fact]
    public void Modifiers_act_on_what_is_loaded_later_and_no_longer_when_they_or_their_formula_leave()
    {
        var card = Make.Card("card", [new ModifierData(true, "", "card", 2)]);
        var formula = new GeneratorPayoutModifierFormulaData("f_other", "base + 1");
        using var game = new EconomyGame(card);
        game["card"] = 1;
        game.Load(Make.Room("room"));
        var room = game.LoadRoom("room");
        game.Run(room.Buy);
        Assert.Equal(20, room.payoutAmount);
        Assert.Equal(10, game.Run(() => room.GetPayoutAmount(true, [game.Get<IUpgradeableCurrency>("card")])));

        game.Unload(card);
        Assert.Equal(10, game.Run(() => room.GetPayoutAmount(true)));
        game.Load(formula);
        Assert.Equal(11, game.Run(() => room.GetPayoutAmount(true)));
        game.Unload(formula);
        Assert.Equal(10, game.Run(() => room.GetPayoutAmount(true)));
    }
}
