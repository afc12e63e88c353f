using Plovent.Framework;
using Tests.Economy;
using Vessick.DependencyInjection;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Screens.Collection;

public sealed class CardTests
{
    [Fact]
    public void Cards_that_can_do_something_stand_first()
    {
        using var stage = new CardStage([.. new[] { "poor", "rich", "known", "b", "a" }.Select(id => Make.Card(id, [], null, (2, 10)))]);
        stage.Game["cogs"] = 10;
        stage.Game["rich"] = 2;
        stage.Game["poor"] = 1;
        stage.Game.Run(() => stage.Game.Get<ICurrency>("known").SetAvailability(true));
        var cards = new[] { "a", "b", "known", "poor", "rich", "nobody", "nobody" }
            .Select(id => stage.Show(stage.Add(static canvas => canvas.AddGarvanCard()), id)).ToArray();
        Array.Sort(cards);
        Assert.Equal([null, null, "rich", "poor", "known", "a", "b"], cards.Select(card => card.Entity?.instanceId));
    }

    [Fact]
    public void A_new_card_says_so_until_it_is_opened_and_then_tells_when_there_are_enough_copies()
    {
        using var stage = new CardStage(Make.Card("card", [], null, (3, 10)));
        var opened = new List<string>();
        stage.Game.Hear<UpgradeableCurrencyDetailsAction>(action => opened.Add(action.UpgradeableCurrency!.instanceId));
        var card = stage.Add(static canvas => canvas.AddGarvanCard());
        stage.Show(card, "card");
        // Shown once more without a clean-up, as dialogs do.
        stage.Show(card, "card");
        Assert.Equal((true, false, false), Marks());
        Tap();
        Assert.Empty(opened);

        stage.Game["card"] = 1;
        Assert.Equal((false, true, false), Marks());
        Tap();
        Assert.Equal(["card"], opened);
        Assert.Equal((false, false, false), Marks());
        stage.Game["card"] = 2.99;
        Assert.Equal((false, false, false), Marks());
        stage.Game["card"] = 3;
        Assert.Equal((false, false, true), Marks());

        (bool IsLocked, bool IsNew, bool HasMark) Marks() =>
            (card.lockedView!.Object.Active, card.bannerView!.Object.Active, card.breadcrumbContainer!.Active);

        void Tap()
        {
            stage.Game.Run(card.cardButton!.Clicked);
            stage.Game.Step(0.1);
        }
    }

    [Theory]
    [InlineData(0, 0, "badge-level", "0")]
    [InlineData(1, 0, "badge-level", "1")]
    [InlineData(2, 9, "badge-level", "1")]
    [InlineData(2, 10, "badge-level-ready", "1")]
    public void The_level_stands_on_a_badge_that_says_whether_it_can_rise(double copies, double cogs, string badge, string level)
    {
        using var stage = new CardStage(Make.Card("card", [], null, (2, 10)));
        stage.Game["cogs"] = cogs;
        if (copies > 0)
            stage.Game["card"] = copies;
        var view = stage.Show(stage.Add(static canvas => canvas.AddGarvanCard()), "card").currencyLevelView!;
        Assert.Equal((badge, level), Shown());

        if (badge != "badge-level-ready")
            return;
        stage.Game.Run(stage.Game.Get<IUpgradeableCurrency>("card").Upgrade);
        Assert.Equal(("badge-level-max", "2"), Shown());

        (string, string) Shown()
        {
            var state = Assert.Single(view.Object.Children, child => child.Active);
            return (state.Name, state.FindBelow<Label>(includeInactive: true)!.Text);
        }
    }

    [Fact]
    public void A_prize_shows_the_level_at_which_it_joins()
    {
        using var stage = new CardStage(Make.Card("card", [], null, (2, 10)));
        var prize = stage.Add(static canvas => canvas.AddSmallPrize().characterCard!.Instantiate<CharacterUpgradeableCurrencyView>(canvas)!);
        var badge = stage.Show(prize, "card").currencyLevelView!;
        Assert.Equal("1", badge.defaultLabel!.Text);
        stage.Game["card"] = 1;
        Assert.Equal("1", badge.defaultLabel!.Text);
    }

    [Fact]
    public void Whoever_waits_for_a_cards_celebration_is_told_even_when_it_cannot_end()
    {
        using var stage = new CardStage(Make.Card("card", [], null, (2, 10)));
        var card = stage.Show(stage.Add(static canvas => canvas.AddGarvanCard()), "card");
        var ends = 0;
        stage.Game.Run(() => card.PlayUpgradeEffects(() => ends++));
        stage.Game.Step(0.1);
        Assert.Equal(0, ends);
        for (var i = 0; i < 20; i++)
            stage.Game.Step(0.1);
        Assert.Equal(1, ends);

        stage.Game.Run(() => card.PlayUpgradeEffects(() => ends++));
        stage.Game.Run(() => card.Object.Active = false);
        Assert.Equal(2, ends);
        stage.Game.Run(() => card.PlayUpgradeEffects(() => ends++));
        Assert.Equal(3, ends);
    }

    [Fact]
    public void What_was_seen_is_remembered_also_from_older_versions()
    {
        using var stage = new CardStage(Make.Card("old", []), Make.Card("card", []));
        var (old, card) = (stage.Game.Get<ICurrency>("old"), stage.Game.Get<ICurrency>("card"));
        stage.Game.Run(() =>
        {
            Preferences.SetInt(CurrencyProgressSaveData.SEEN_CURRENCY_PREFS_KEY + "old", 1);
            Preferences.SetInt(CurrencyProgressSaveData.SEEN_CURRENCY_PREFS_KEY + "card", 2);
            stage.Seen.TrySetCurrencySeen(card);
            Assert.Equal((true, false), (stage.Seen.HasSeenCurrency(old), stage.Seen.HasSeenCurrency(card)));
        });
        stage.Game["card"] = 1;
        stage.Game.Run(() =>
        {
            stage.Seen.TrySetCurrencySeen(card);
            stage.Game.Container.Resolve<ISerializer>().SerializeDirty();
            stage.Seen.Cleanup();
            Assert.False(stage.Seen.HasSeenCurrency(card));
            Preferences.Clear();
            stage.Seen.LoadCustomSavedData(stage.Game.Container);
            Assert.Equal((true, true), (stage.Seen.HasSeenCurrency(old), stage.Seen.HasSeenCurrency(card)));
        });
    }
}
