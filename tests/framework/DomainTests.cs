/*
 * Runs the game through its load and then asks helper methods about the loaded content: which
 * currency is which, what kind of card an id stands for, and what theme a goal has. A second test
 * needs no running game and merges a list of currency amounts.
 */
using Marrowby.Systems;
using Plovent.Framework;
using Tests.Boot;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Framework;

/// <summary>What screens ask of cards, currencies and goals, answered for the content of the game.</summary>
public class DomainTests
{
    [Fact]
    public void The_games_cards_and_currencies_are_told_apart()
    {
        using var game = new RunningGame(RunningGame.AnswerConsents);
        game.StepThroughLoad();
        game.Host.Run(() =>
        {
            var entities = game.Container.Resolve<IEntityResolver>();
            Assert.Equal("mg_currency_soft", Only<ICurrency>(currency => currency.IsSoftCurrency()));
            Assert.Equal("shrd_currency_hard", Only<ICurrency>(currency => currency.IsHardCurrency()));
            Assert.Equal("mg_currency_game", Only<ICurrency>(currency => currency.IsGameCurrency()));

            var fighter = Card("mg_upgradeable_gen01_worker01");
            Assert.True(fighter.IsGeneratorWorker());
            Assert.Equal("mg_battle_weapon_01", fighter.GetAssociatedWeaponCurrency(entities)!.instanceId);
            Assert.Null(Card("mg_upgradeable_gen01").GetAssociatedWeaponCurrency(entities));
            Assert.True(Card("mg_battle_weapon_01").IsBattleWeapon());
            Assert.False(Card("mg_upgradeable_global01").IsGeneratorWorker());
            Assert.True(Card("shrd_prize_vehicle_balloon") is var balloon && balloon.IsVehicleCurrency() && balloon.IsPrizeAreaCurrency() && !balloon.IsGeneratorWorker());

            var modifier = fighter.upgradeableCurrencyData.modifierDatas[0];
            // Levels outside the table are held to its ends: -3 gives the first amount and 1000
            // the last. The -1 passed in is the answer for a group that the card does not have.
            Assert.Equal(modifier.amounts[0], fighter.GetModifierDataForLevel(-3, modifier.modifierGroupId, -1));
            Assert.Equal(modifier.amounts[^1], fighter.GetModifierDataForLevel(1000, modifier.modifierGroupId, -1));
            Assert.Equal(-1, fighter.GetModifierDataForLevel(0, "another group", -1));

            Assert.Equal(("mg_gen01", true), Theme("mg_goal_e1_a1"));
            Assert.Equal(("mg_currency_game", false), Theme("mg_goal_e1_c1"));
            Assert.Equal(("MakeAnyTradeGoalData", false), Theme("mg_goal_e3_c6"));

            IUpgradeableCurrency Card(string id) => entities.Resolve<IUpgradeableCurrency>(id);

            // Single fails on no match as well as on two, so each currency question must fit
            // exactly one entity.
            string Only<T>(Func<T, bool> isWanted) where T : IEntity => Assert.Single(entities.ResolveAll(isWanted)).instanceId;

            (string, bool) Theme(string goalId) => game.Container.Resolve<IGoalData>(goalId) is var goal ? (goal.GetThemeId(), goal.IsGeneratorTheme()) : default;
        });
    }

    [Fact]
    public void Amounts_of_one_currency_are_added_up_in_their_first_place()
    {
        CurrencyAmount[] amounts = [new("gold", 10), new("gems", 1, setAvailable: true), new("gold", 5), new("", 7), default];
        // Gold becomes 10 + 5 = 15 at the position of its first entry, gems keep their flag, and
        // the entries without a currency id are dropped, the default one included.
        Assert.Equal([new("gold", 15), new("gems", 1, setAvailable: true)], amounts.ConcatenateDuplicates());
    }
}
