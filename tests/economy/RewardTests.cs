/*
 * Checks what each kind of reward pays and when it refuses. Rewards are mostly asked through
 * CalculateRewards, which takes reward ids and a seed and returns payouts, or through CanClaim.
 * Timed crates and trunks are claimed for real, with Step moving the clock between claims. What a
 * reward can pay depends on the cards the player has and on which are available, so the order of
 * setting those and asking matters.
 */
using Plovent.Framework;
using Plovent.Implementation;

namespace Tests.Economy;

public class RewardTests
{
    [Fact]
    public void An_unlock_pays_its_fallback_once_the_player_has_the_card()
    {
        // "unlock" falls back to 5 once the card is owned, while "once" has a fallback of 0 and so
        // nothing left to pay.
        using var game = new EconomyGame(Make.Card("card", []), new CurrencyUnlockRewardData("unlock", "card", 1, 1, 5, 5), new CurrencyUnlockRewardData("once", "card", 1, 1, 0, 0));
        Assert.Equal((1, true), Calculate(game, "unlock"));
        // Still pays the card, which shows that calculating "unlock" just before did not give it
        // to the player.
        Assert.Equal((1, true), Calculate(game, "once"));
        game["card"] = 1;
        Assert.Equal((5, true), Calculate(game, "unlock"));
        game.Run(() =>
        {
            // With true, CanClaim asks whether the reward can pay without its fallback; here only
            // the fallback is left.
            Assert.False(game.Rewards.GetReward<IReward>("unlock")!.CanClaim(true));
            // A reward with nothing to pay, an empty id and an unknown id are all passed over
            // without an exception.
            Assert.Empty(game.Rewards.CalculateRewards(["once", "", "nothing"], 1));
        });
    }

    [Fact]
    public void A_random_card_is_drawn_among_those_that_fit_or_replaced_by_the_fallback()
    {
        // "new" draws among cards the player lacks and falls back to "two_cogs"; "more" draws
        // among those already owned and has no fallback.
        using var game = new EconomyGame(new TagData("hand"), Make.Card("a", [], ["hand"]), Make.Card("b", [], ["hand"]), Make.Card("c", [], ["hand"]),
            new RandomUnobtainedCurrencyRewardData("new", 1, 1, new TagConsumerData(true, ["hand"]), "two_cogs"),
            new RandomObtainedCurrencyRewardData("more", 3, 3, new TagConsumerData(true, ["hand"])));
        game["a"] = 1;
        game.Run(() =>
        {
            // Card a is owned but not yet available, so there is nothing to draw from.
            Assert.False(game.Rewards.GetReward<IReward>("more")!.CanClaim(false));
            game.Get<ICurrency>("a").SetAvailability(true);
            // The only available card is already owned, so "new" can pay nothing but its fallback,
            // as the cogs in the next assertion show.
            Assert.False(game.Rewards.GetReward<IReward>("new")!.CanClaim(true));
            Assert.Equal(["cogs", "a"], game.Rewards.CalculateRewards(["new", "more"], 1).Select(payout => payout.currencyId));
            game.Get<ICurrency>("b").SetAvailability(true);
            game.Get<ICurrency>("c").SetAvailability(true);
            // Fifty seeds are enough to see both b and c, and a must not appear because it is
            // owned.
            var drawn = Enumerable.Range(1, 50).Select(seed => game.Rewards.CalculateRewards(["new"], seed)[0].currencyId).ToList();
            Assert.Equal(["b", "c"], drawn.Distinct().Order());
            // The same seeds must draw the same cards again, so the draw depends on nothing but
            // the seed and the state of the cards.
            Assert.Equal(drawn, Enumerable.Range(1, 50).Select(seed => game.Rewards.CalculateRewards(["new"], seed)[0].currencyId));
        });
    }

    [Fact]
    public void A_crate_draws_fairly_and_prefers_what_needs_no_fallback()
    {
        using var game = new EconomyGame(Make.Card("card", []), new CurrencyRewardData("one", "money", 1, 1), new CurrencyUnlockRewardData("unlock", "card", 1, 1, 5, 5),
            new GachaRewardData("fair", new GachaSlot(new GachaItem("one", 1), new GachaItem("two_cogs", 1))),
            new GachaRewardData("picky", new GachaSlot(new GachaItem("unlock", 1000), new GachaItem("one", 1))));
        game["card"] = 1;
        game.Run(() =>
        {
            // With equal weights about 2000 of 4000 draws are expected. The spread is about 32, so
            // a margin of 150 is wide for a fair draw yet shows a bias; fixed seeds make the
            // outcome repeatable.
            var firsts = Enumerable.Range(1, 4000).Count(seed => game.Rewards.CalculateRewards(["fair"], seed)[0].currencyId == "money");
            Assert.InRange(firsts, 1850, 2150);
            // "unlock" weighs 1000 against 1, but the card is owned and it could pay only its
            // fallback. The item that needs none must win every time in spite of the weights.
            Assert.All(Enumerable.Range(1, 20), seed => Assert.Equal("money", game.Rewards.CalculateRewards(["picky"], seed)[0].currencyId));
        });
    }

    [Fact]
    public void A_crate_with_a_slot_that_has_nothing_to_pay_pays_nothing()
    {
        var good = new GachaSlot(new GachaItem("two_cogs", 1));
        // Two slots could pay, but the third offers only a reward that does not exist. The crate
        // must refuse as a whole and not pay the two good slots.
        using var game = new EconomyGame(new GachaRewardData("crate", good, good, new GachaSlot(new GachaItem("missing", 1))));
        var granted = 0;
        game.Hear<RewardGrantedAction>(_ => granted++);
        game.Run(() =>
        {
            Assert.False(game.Rewards.GetReward<IReward>("crate")!.CanClaim(false));
            Assert.Empty(game.Rewards.CalculateRewards(["crate"], 1));
        });
        Assert.Equal(0, granted);
    }

    /// <summary>
    /// The group with the highest threshold not above the score is used: 99.9 still falls in the
    /// group from 0, and exactly 100 reaches the second. A score below the first threshold pays
    /// nothing, although the reward can be claimed.
    /// </summary>
    [Theory]
    [InlineData(99.9, 1)]
    [InlineData(100, 2)]
    [InlineData(1000, 3)]
    [InlineData(-1, 0)]
    public void The_ascension_score_chooses_the_group(double score, double paid)
    {
        using var game = new EconomyGame(new CurrencyRewardData("1", "money", 1, 1), new CurrencyRewardData("2", "money", 2, 2), new CurrencyRewardData("3", "money", 3, 3),
            new AscensionRewardData("up", new AscensionRewardGroup(0, "1"), new AscensionRewardGroup(100, "2"), new AscensionRewardGroup(250, "3")));
        game.Run(() =>
        {
            var reward = game.Rewards.GetReward<IAscensionReward>("up")!;
            // The score must be set before the payouts are calculated, since it chooses the group.
            reward.SetAscensionScore(score);
            Assert.True(reward.CanClaim(false));
            Assert.Equal(paid, reward.CalculatePayouts().Sum(payout => payout.currencyAmount));
        });
    }

    [Fact]
    public void The_better_the_boss_battle_the_higher_the_score()
    {
        // No records for the rewards "1" to "4" are loaded; finding a score needs only the groups.
        using var game = new EconomyGame(new AscensionRewardData("up",
            new AscensionRewardGroup(0, "1"), new AscensionRewardGroup(10, "1", "2"), new AscensionRewardGroup(20, "1", "2", "3"), new AscensionRewardGroup(30, "1", "2", "3", "4")));
        game.Run(() =>
        {
            var calculator = new Vessick.Simulation.BattleAscensionRewardScoreCalculator(3);
            var reward = game.Rewards.GetReward<IAscensionReward>("up")!;
            // The result is the threshold of a group: none of the battle gives the first, 0, half
            // gives 10 and all of it gives the last, 30.
            Assert.Equal([0, 10, 30], new[] { 0, 0.5f, 1 }.Select(share => calculator.CalculateRewardScore(reward, share)));
            // Shares outside 0 to 1 are refused. NaN needs a case of its own, because plain
            // comparisons with it are false and would let it through.
            Assert.Throws<ArgumentOutOfRangeException>(() => calculator.CalculateRewardScore(reward, 1.5f));
            Assert.Throws<ArgumentOutOfRangeException>(() => calculator.CalculateRewardScore(reward, float.NaN));
        });
    }

    [Fact]
    public void A_timed_crate_waits_after_every_claim_also_while_the_game_is_closed()
    {
        // The first wait lasts 60 seconds, and every wait after a claim lasts 120.
        using var game = new EconomyGame(new TimedRewardData("crate", "two_cogs", 120, 60, false));
        var crate = game.Get<ITimedReward>("crate");
        var available = 0;
        game.Hear<TimedRewardAvailableAction>(_ => available++);
        game.Step(59);
        // One second too early: the claim pays nothing, and the wait goes on unchanged.
        game.Run(crate.Claim);
        Assert.Equal((0.0, 0), (game["cogs"], available));
        game.Step(1);
        Assert.Equal(1, available);
        game.Run(crate.Claim);
        Assert.Equal(2, game["cogs"]);
        game.Step(90);
        // Of the 120 seconds 90 have passed, so 30,000 milliseconds remain and the progress is 90
        // / 120 = 0.75.
        Assert.Equal((30_000, 0.75f), game.Run(() => (crate.durationRemaining, crate.progress)));
        // Long enough for many waits, yet the crate becomes available only once more; unclaimed
        // crates do not pile up.
        game.Step(3000);
        Assert.Equal(2, available);
        game.Run(crate.Claim);
        // The second claim in a row finds the wait restarted and pays nothing, so the total is 4
        // and not 6.
        game.Run(crate.Claim);
        Assert.Equal(4, game["cogs"]);
    }

    [Fact]
    public void A_trunk_starts_to_wait_when_it_is_unlocked()
    {
        using var game = new EconomyGame(new TimerTrunkData("trunk", "two_cogs", 120, 60, false, "stage"));
        var trunk = game.Get<ITimerTrunk>("trunk");
        // Time before the unlocking must not count, however much of it passes.
        game.Step(1000);
        Assert.False(game.Run(() => trunk.CanClaim(false)));
        Assert.True(game.Run(trunk.Unlock));
        // A second unlock is refused and, as the remaining second below shows, does not restart
        // the wait.
        Assert.False(game.Run(trunk.Unlock));
        game.Step(59);
        Assert.Equal(1000, game.Run(() => trunk.durationRemaining));
        game.Step(1);
        game.Run(trunk.Claim);
        Assert.Equal(2, game["cogs"]);
    }

    /// <summary>
    /// Demands exactly one payout, so an empty or a split result fails here before any amounts are
    /// compared. The seed is fixed at 1.
    /// </summary>
    private static (double, bool) Calculate(EconomyGame game, string id) => game.Run(() =>
    {
        var payout = Assert.Single(game.Rewards.CalculateRewards([id], 1));
        return (payout.currencyAmount, payout.setAvailable);
    });
}
