/*
 * Follows rooms and collectors through their life: buying, adding units, passing targets,
 * collecting, automation and earning while closed. Each test builds an EconomyGame from Make
 * records, loads the entity, acts on it through Run and moves time with Step. Results are read
 * from the entity, from the money and cogs held, or from actions caught with Hear, which must be
 * subscribed before the act that sends them. A room goes from WaitToBuy to Produce and on to
 * WaitToCollect, or to AutoCollect once automated.
 */
using Plovent.Framework;
using Plovent.Implementation;

namespace Tests.Economy;

public class GeneratorTests
{
    /// <summary>
    /// The prices are those of the second, third and fourth unit, as buying already gives the
    /// first. In the first row three units cost 111 + 112 + 113 = 336, one more than the 335 held,
    /// so two are affordable; in the second row 15 + 18 = 33 fits into 40 but 55 does not.
    /// </summary>
    [Theory]
    [InlineData(100, 1.1, 335, new double[] { 111, 112, 113 }, 2)]
    [InlineData(10, 1.5, 40, new double[] { 15, 18, 22 }, 2)]
    public void Units_are_priced_one_by_one(double unitCost, double ramp, double held, double[] prices, int affordable)
    {
        using var game = new EconomyGame(Make.Room("room", unitCost, ramp, targets: [10, 25, 50]));
        var room = game.LoadRoom("room");
        game.Run(room.Buy);
        // Set after buying so that the whole amount is there for units.
        game["money"] = held;
        game.Run(() =>
        {
            // The cost of several units is the sum of their single prices, each already a whole
            // number.
            for (var units = 1; units <= prices.Length; units++)
                Assert.Equal(prices.Take(units).Sum(), room.GetIncrementGeneratorUnitCost(units, true));
            // A cap of -1 means no cap. The assertions below show that 1 limits the count to one,
            // while 0 and -2 allow none.
            Assert.Equal(affordable, room.GetMaxAffordableUnits(true, -1));
            // The next target stands at 10 units, out of reach for this money, so the money sets
            // the limit here too.
            Assert.Equal(affordable, room.GetAffordableUnitsToNextTarget(true));
            Assert.Equal([1, 0, 0], new[] { 1, 0, -2 }.Select(cap => room.GetMaxAffordableUnits(true, cap)));
            Assert.False(room.CanIncrementGeneratorUnit(affordable + 1));
            room.IncrementGeneratorUnit(affordable);
        });
        Assert.Equal(held - prices.Take(affordable).Sum(), game["money"]);
        // One unit from buying and two added make 3.
        Assert.Equal(1 + affordable, room.generatorEntitySavedData.generatorUnit);
    }

    [Fact]
    public void Counting_affordable_units_ends_even_without_prices_or_with_a_balance_without_end()
    {
        // A ramp of 1 keeps the price from growing, so with endless money nothing but the built-in
        // limit can stop the count.
        using var game = new EconomyGame(Make.Room("room", ramp: 1));
        var room = game.LoadRoom("room");
        game.Run(room.Buy);
        game["money"] = double.PositiveInfinity;
        Assert.Equal(GeneratorEntity.MAX_UNITS_COUNTED, game.Run(() => room.GetMaxAffordableUnits(true, -1)));
        // A debt must give zero units, not a negative count.
        game["money"] = -1;
        Assert.Equal(0, game.Run(() => room.GetMaxAffordableUnits(true, -1)));
    }

    [Fact]
    public void Passing_targets_pays_each_once_and_raises_the_payout_of_whoever_it_modifies()
    {
        // The amounts are chosen by the number of targets reached: 1 for none, then 2, 4 and 8.
        // The neighbour's modifier also aims at "room_kind", so it raises the room's payout and
        // not its own.
        using var game = new EconomyGame(
        [
            .. Make.Room("room", unitCost: 1, targets: [10, 20, 30], modifiers: [new ModifierData(false, "room_kind", "target", 1, 2, 4, 8)]),
            .. Make.Room("neighbour", unitCost: 1, targets: [2], modifiers: [new ModifierData(false, "room_kind", "target", 1, 3)]),
        ]);
        var room = game.LoadRoom("room");
        var neighbour = game.LoadRoom("neighbour");
        var heard = new List<string>();
        // Records the whole jump and the sum of its payouts, which shows whether several targets
        // passed at once come as one action.
        game.Hear<GeneratorUnitTargetHitStateAction>(action =>
            heard.Add($"hit {action.startingUnitTargetIndex}-{action.finalUnitTargetIndex}: {action.payoutResults.Sum(payout => payout.currencyAmount)}"));
        game.Hear<ModifierIndexChangedAction>(action => heard.Add($"index {action.previousIndex}-{action.newIndex}"));
        game["money"] = 1e9;
        game.Run(room.Buy);
        game.Run(neighbour.Buy);

        // One unit plus 19 makes 20, which passes the targets 10 and 20 in one go. That gives a
        // single hit from 0 to 2 paying 2 + 2 = 4 cogs, and index 2 selects the amount 4.
        game.Run(() => room.IncrementGeneratorUnit(19));
        Assert.Equal(["hit 0-2: 4", "index 0-2"], heard);
        Assert.Equal(4, game["cogs"]);
        Assert.Equal(20 * 10 * 4, room.payoutAmount);

        // The neighbour reaches its target of 2 units and its amount becomes 3, so the room pays
        // 20 * 10 * 4 * 3 = 2400 while the neighbour stays at 2 * 10.
        game.Run(() => neighbour.IncrementGeneratorUnit(1));
        Assert.Equal(20 * 10 * 4 * 3, room.payoutAmount);
        Assert.Equal(2 * 10, neighbour.payoutAmount);
    }

    [Fact]
    public void Buying_reaches_a_first_target_of_one_unit_and_hands_over_the_cards_that_are_loaded()
    {
        // The first unit comes with the purchase and already meets the target of 1. "not_loaded"
        // has no record, and buying must pass over it.
        using var game = new EconomyGame([.. Make.Room("room", costToBuy: 50, targets: [1], cards: ["card", "not_loaded"]), Make.Card("card", [])]);
        var room = game.LoadRoom("room");
        var changes = new List<string>();
        game.Hear<BuyGeneratorStateAction>(action => changes.Add($"bought {action.startingUnitTargetIndex}-{action.finalUnitTargetIndex}"));
        game.Hear<GeneratorStateChangedAction>(action => changes.Add($"{action.previousState!.generatorStateType} to {room.generatorStateType}"));

        // One short of the price of 50: the purchase is refused without an exception.
        game["money"] = 49;
        game.Run(room.Buy);
        Assert.False(room.IsBought());
        game["money"] = 50;
        game.Run(room.Buy);
        // The list also proves that the refused attempt sent neither action, and that the purchase
        // is announced before the change of state.
        Assert.Equal(["bought 0-1", "WaitToBuy to Produce"], changes);
        Assert.Equal(0, game["money"]);
        Assert.Equal(2, game["cogs"]);
        Assert.True(game.Get<ICurrency>("card") is { available: true, obtained: true });
        Assert.Equal(10, room.payoutAmount);
    }

    /// <summary>
    /// Cycles are gathered until at least half a second is full. At 0.3 seconds that takes 2
    /// cycles, or 0.6 seconds, so 1.2 seconds give 2 collects; at 0.7 seconds a single cycle is
    /// long enough, so 2.1 seconds give 3.
    /// </summary>
    [Theory]
    [InlineData(0.1f, 2, 2, 5)]
    [InlineData(0.3f, 1.2, 2, 2)]
    [InlineData(0.25f, 1, 2, 2)]
    [InlineData(0.7f, 2.1, 3, 1)]
    public void A_fast_automated_room_collects_whole_cycles_at_most_twice_a_second(float seconds, double time, int collects, long cycles)
    {
        using var game = new EconomyGame(Make.Room("room", payout: 1, seconds: seconds));
        var room = game.LoadRoom("room");
        var counts = new List<long>();
        game.Hear<CollectFromGeneratorStateAction>(action => counts.Add(action.count));
        game.Run(room.Buy);
        game.Run(room.Automate);
        // Small steps let each collect fall at its own moment. Rounding is needed because the
        // division may land just beside a whole number and cost or add a step.
        for (var i = 0; i < Math.Round(time / 0.05); i++)
            game.Step(0.05);
        // Cycles of 0.1 seconds are gathered in fives, so 2 seconds give four collects; this row
        // is compared with a list written out in full.
        if (seconds == 0.1f)
            Assert.Equal([5L, 5L, 5L, 5L], counts);
        else
            Assert.Equal(Enumerable.Repeat(cycles, collects), counts);
        // A cycle pays 1, so the money equals the number of cycles and none is lost or paid twice.
        Assert.Equal(counts.Sum(), game["money"]);
    }

    [Fact]
    public void An_automated_room_earns_while_it_is_closed_and_keeps_its_rhythm()
    {
        using var game = new EconomyGame(Make.Room("room", seconds: 3));
        var room = game.LoadRoom("room");
        game.Run(room.Buy);
        game.Run(room.Automate);
        var start = room.baseCollectorEntitySavedData.timeStarted;
        game.UnloadSaved(room);
        game.Step(10);

        // Subscribed before loading, because loading the room is what pays for the time it was
        // closed.
        var counts = new List<long>();
        game.Hear<CollectFromGeneratorStateAction>(action => counts.Add(action.count));
        room = game.LoadRoom("room");
        Assert.Equal([3L], counts);
        // Ten seconds hold three cycles of 3 seconds. The start moves on by exactly those 9000
        // milliseconds, not to the present, so the tenth second still counts.
        Assert.Equal(start + 9000, room.baseCollectorEntitySavedData.timeStarted);
        Assert.Equal(30, game["money"]);
        // One second was left over, so 1.9 more make 2.9 and the cycle is not yet full; the last
        // 0.1 completes it.
        game.Step(1.9);
        Assert.Single(counts);
        game.Step(0.1);
        Assert.Equal([3L, 1L], counts);
    }

    [Fact]
    public void A_collect_that_changes_the_rooms_own_speed_pays_no_period_twice()
    {
        using var game = new EconomyGame([.. Make.Room("room", payout: 1, seconds: 3), Make.Card("card", [new ModifierData(false, "room_kind", "speed", 3)])]);
        var room = game.LoadRoom("room");
        game.Run(room.Buy);
        game.Run(room.Automate);
        // Runs in the middle of a collect: the card divides the room's duration by 3 while the
        // payment is still being handled.
        game.Hear<CollectFromGeneratorStateAction>(_ => game.Get<ICurrency>("card").SetObtained(true));
        // Seven seconds hold two cycles of 3 seconds, paying 2. The card then cuts the cycle to 1
        // second, and the one second left pays 1 more. Counting the first six seconds again at the
        // new speed would pay far too much.
        game.Step(7);
        Assert.Equal(1000, room.duration);
        Assert.Equal(2 + 1, game["money"]);
        game.Step(1);
        Assert.Equal(2 + 2, game["money"]);
    }

    [Fact]
    public void Cycles_shorter_than_a_millisecond_are_paid_together_and_only_while_they_last()
    {
        // A one-second cycle at speed 4000 would last 0.25 milliseconds. The duration stops at 1
        // millisecond, and the payout is raised to the four cycles that fit into it.
        using var game = new EconomyGame(
            [.. Make.Room("room", payout: 1), new BoostData("rush", [new ModifierData(true, "", "speed", 4000)], false)]);
        var room = game.LoadRoom("room");
        var rush = game.Run(() => game.Container.Resolve<IEntityLoaderService>().LoadEntity<IBoost, IBoostData>("rush"));
        game.Run(room.Buy);
        game.Run(rush.Activate);
        Assert.Equal((1, 4.0), (room.duration, room.payoutAmount));
        // Passing the boost leaves it out of the calculation, so duration and payout must both
        // return to normal. The gathering of cycles has to be worked out anew and not taken from
        // the room's current state.
        Assert.Equal((1000, 1.0), game.Run(() => (room.GetDuration(true, [rush]), room.GetPayoutAmount(true, [rush]))));
        // Asking what the room would pay without the boost must not change what it pays now.
        Assert.Equal(4, room.payoutAmount);
        game.Run(rush.Deactivate);
        Assert.Equal((1000, 1.0), (room.duration, room.payoutAmount));
    }

    [Fact]
    public void Automation_pays_the_waiting_cycle_and_needs_its_card_at_its_level()
    {
        // The card has one level, bought with one copy and no cogs; the room asks for that level
        // besides the price of 5.
        using var game = new EconomyGame(
        [
            .. Make.Room("room", costToAutomate: 5, automationRequirements: [new UpgradeableCurrencyRequirement("card", 1)]),
            Make.Card("card", [], null, (1, 0)),
        ]);
        var room = game.LoadRoom("room");
        game.Run(room.Buy);
        game.Step(1);
        Assert.Equal("WaitToCollect", room.generatorStateType);
        // Price and card are both there, but the card is still at level 0, so automation is
        // refused.
        game["money"] = 5;
        game["card"] = 1;
        game.Run(room.Automate);
        Assert.False(room.IsAutomated());

        game.Run(game.Get<IUpgradeableCurrency>("card").Upgrade);
        // Automation costs 5 and collects the finished cycle of 10, so 5 - 5 + 10 leaves 10.
        game.Run(room.Automate);
        Assert.Equal("AutoCollect", room.generatorStateType);
        Assert.Equal(10, game["money"]);
        game.Step(1);
        Assert.Equal(20, game["money"]);
    }

    [Fact]
    public void A_collector_waits_for_the_player_after_every_cycle()
    {
        // The two differ only in whether the first collect is ready on purchase.
        using var game = new EconomyGame([.. Make.Collector("net"), .. Make.Collector("full_net", canCollectOnBuy: true)]);
        var net = game.LoadCollector("net");
        var fullNet = game.LoadCollector("full_net");
        game.Run(net.Buy);
        game.Run(fullNet.Buy);
        Assert.Equal(("Produce", "WaitToCollect"), (net.generatorStateType, fullNet.generatorStateType));
        // Collecting before the cycle is over pays nothing.
        game.Run(() => net.Collect(1));
        Assert.Equal(0, game["money"]);
        // Five cycles' worth of time fills only one, as the collector then waits. Collect(3) pays
        // that one threefold, 10 * 3 = 30, and starts the next.
        game.Step(5);
        game.Run(() => net.Collect(3));
        Assert.Equal(30, game["money"]);
        Assert.Equal("Produce", net.generatorStateType);
    }

    /// <summary>
    /// Progress is measured from the last target reached to the next: 19 units lie 9 of 15 on the
    /// way from 10 to 25, which is 0.6. On a target it starts again at 0, and after the last one it
    /// stays at 1.
    /// </summary>
    [Theory]
    [InlineData(9, 0, 0.9f)]
    [InlineData(5, 0, 0.5f)]
    [InlineData(10, 1, 0)]
    [InlineData(19, 1, 0.6f)]
    [InlineData(25, 2, 0)]
    [InlineData(50, 3, 1)]
    [InlineData(60, 3, 1)]
    public void Unit_targets_know_what_is_reached_and_how_far_the_next_one_is(int units, int reached, float progress)
    {
        using var game = new EconomyGame(Make.Room("room", targets: [10, 25, 50]));
        var targets = game.LoadRoom("room").generatorUnitTargetSequence;
        game.Run(() =>
        {
            Assert.Equal(reached, targets.GetGeneratorUnitTargetIndex(units));
            Assert.Equal(progress, targets.GetProgression(units));
            // An index past the end gives the last target.
            Assert.Equal(50, targets.GetGeneratorUnitTarget(7)!.generatorUnitAmount);
        });
    }
}
