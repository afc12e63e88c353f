using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Services;
using Tests.Headless;
using Vessick.Offers;
using Vessick.Presentation;

namespace Tests.Store;

/// <summary>What the store sells for the game's own money, or gives away.</summary>
public sealed class ShelfTests : IDisposable
{
    private const string Hourglass = "shrd_currency_timeskip1";

    private readonly Player _player = Shopper.New();

    private PurchaseableUpgradeableCurrencyView[] Hand =>
        _player.Host.Run(() => _player.Host.Scenes.Find<StandardStoreEntityGroupManager>()!.PurchaseableUpgradeableCurrencyGroup.entityViews);

    public void Dispose() => _player.Dispose();

    [Fact]
    public void A_card_costs_more_with_every_copy_until_the_next_hand()
    {
        _player.Own("gen01_worker01", "gen01_worker02", "gen02_worker01", "gen02_worker02");
        _player.Have(65, Shopper.Cogs);
        _player.OpenStore();
        _player.Wait(1, 0.1);
        var cards = Array.ConvertAll(Hand, static view => view.Entity!.instanceId);
        for (var press = 0; press < 4; press++)
            _player.Host.Run(Hand[0].claimButton.InvokeOnClickedActions);
        Assert.Equal([true, false, false, false], Hand.Select(static view => view.upgradeableCurrencyView.breadcrumbContainer!.Active));
        Assert.Equal((65 - 15 - 20 - 25, 4), (_player.Owns(Shopper.Cogs), _player.Owns(cards[0])));
        Assert.False(Hand[0].claimButton.Interactable || _player.Shows<PurchaseSuccessPanel>());

        _player.Restart();
        _player.WaitForTower();
        Assert.Equal(4, cards.Length);
        Assert.Equal(cards, Hand.Select(static view => view.Entity!.instanceId));
        Assert.Equal(["30", "15", "15", "15"], Hand.Select(static view => view.costText.Text));

        _player.Skip(TimeSpan.FromDays(1));
        _player.CloseAll();
        _player.OpenStore();
        _player.Wait(1, 0.1);
        Assert.All(Hand, static view => Assert.Equal("15", view.costText.Text));
        Assert.True(_player.Reads("23h 59m"));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void A_hand_and_an_offer_from_a_clock_that_was_ahead_last_no_longer_than_any_other()
    {
        _player.Own("gen01");
        StartWithClockMoved(365);
        _player.Host.Run(_player.Get<IOffer>("mg_offer_starter").SetTriggered);
        StartWithClockMoved(-365);

        var (timers, offer) = (_player.Get<ITimerService>(), _player.Get<IOffer>("mg_offer_starter"));
        Assert.InRange((offer.OfferEndTime - timers.gameTime).TotalHours, 47.9, 48);
        Assert.All(timers.timerListeners.OfType<Countdown>(), wait => Assert.True(wait.timerSubscription!.endTimestamp <= TimerUtil.ToTimestamp(offer.OfferEndTime)));

        // The weapons' hand has had nothing to deal, and still waits for its first day.
        var weapons = new PurchaseableUpgradeableCurrencySavedData("BattleStorePurchaseableCurrencyGroup_mg_stage001");
        _player.Host.Run(() => weapons.Inject(_player.Container!));
        Assert.False(weapons.IsPeriodRunning);

        void StartWithClockMoved(int days)
        {
            _player.Host.Part<LocalBackend>().JumpClock(TimeSpan.FromDays(days));
            _player.Restart();
            _player.WaitForTower();
        }
    }

    [Fact]
    public void The_battle_store_sells_medals_and_weapons()
    {
        _player.Have(1, "mg_battle_weapon_01");
        _player.Have(20, Towers.Prisms);
        _player.Have(20, Shopper.Cogs);
        _player.CloseAll();
        _player.Host.Run(() => _player.Host.Scenes.Find<BattleStorePanel>()!.Show());
        _player.Wait(1, 0.1);
        _player.Press("Buy", "BuyCurrencyButton_shrd_currency_battle_100", "PurchaseConfirm");
        Assert.Equal((0, 0, 100, 2), (_player.Owns(Towers.Prisms), _player.Owns(Shopper.Cogs), _player.Owns("shrd_currency_battle"), _player.Owns("mg_battle_weapon_01")));
        Assert.True(_player.Shows<PurchaseSuccessPanel>());
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void No_card_is_dealt_twice_before_all_have_come() => _player.Host.Run(() =>
    {
        for (var room = 1; room <= 3; room++)
            _player.Have(1, $"mg_upgradeable_gen0{room}");
        var deck = new UpgradeableCurrencyPoolManager(_player.Container!, ["shrd_tag_generator", "mg_tag_hand"]);
        deck.ConfigureForStage("mg_stage001");
        var (first, second) = (deck.GetCurrenciesToDisplay(2), deck.GetCurrenciesToDisplay(2));
        Assert.DoesNotContain(second[0], first);
        Assert.Same(first[0], second[1]);
        Assert.Equal(3, deck.GetCurrenciesToDisplay(4).Distinct().Count());

        var dealtFirst = Enumerable.Range(0, 20).Select(_ =>
        {
            deck.Reset();
            deck.ConfigureForStage("mg_stage001");
            return deck.GetCurrenciesToDisplay(1)[0].instanceId;
        });
        Assert.Equal(3, dealtFirst.Distinct().Count());
        deck.Reset();
    });

    [Fact]
    public void The_odds_are_those_of_the_crate()
    {
        _player.Own("gen01", "gen02", "gen03");
        _player.Have(25, Towers.Prisms);
        _player.OpenStore(StoreItem.FreeGacha);
        _player.Press("OpenGachaButton_mg_gacha_tin", "GachaOdds");
        var rows = _player.Host.Run(() => _player.Host.Scenes.Find<GachaProbabilityView>()!.potentialEarningsContainers.FindAll(static row => row.Object.Active));
        Assert.Equal(
            ["Cogs Up to 20 100%", "Common Up to 3 66.67%", "Rare Up to 3 33.33%"],
            rows.Select(static row => $"{row.currencyNameText.Text} {row.upToText.Text} {row.percentageText.Text}"));

        _player.Host.Run(() =>
        {
            foreach (var crate in ((string[])["mg_gacha_tin", "mg_gacha_lantern"]).Select(_player.Get<IGachaReward>))
            {
                var openings = Enumerable.Range(0, 2000).Select(_ => crate.CalculatePayouts().ToLookup(payout => KindOf(payout.currencyId))).ToList();
                var odds = new GachaOdds(_player.Container!).Of(crate, static id => id);
                Assert.Equal(odds.Keys.Order(), openings.SelectMany(static opening => opening.Select(static kind => kind.Key)).Distinct().Order());
                foreach (var (kind, told) in odds)
                {
                    Assert.Equal(told.Chance, openings.Count(opening => opening.Contains(kind)) / 2000.0, 0.06);
                    Assert.Equal(told.Max, openings.Max(opening => opening[kind].Sum(static payout => payout.currencyAmount)));
                }
            }
        });

        string KindOf(string id) => _player.Get<ICurrency>(id) is IUpgradeableCurrency card ? card.currencyData.rarityId : id;
    }

    [Fact]
    public void A_free_crate_shows_the_cards_that_came_since_the_store_was_last_open()
    {
        _player.GoToEpisode(2);
        _player.SkipGreetings();
        var crate = _player.Host.Run(() => _player.Host.Scenes.Find<StandardStoreEntityGroupManager>()!.TimedGachaGroup.entityViews.First(static view => view.Entity!.isUnlocked));
        Assert.Equal(0, CardsAtOpening());
        _player.CloseAll();
        _player.Own("gen01", "gen01_worker01");
        Assert.Equal(2, CardsAtOpening());

        int CardsAtOpening()
        {
            _player.OpenStore();
            return crate.chanceUpgradeableCurrencyImageContainers.Count(static slot => slot.Assigned);
        }
    }

    [Fact]
    public void An_hourglass_pays_what_it_shows_and_needs_an_automated_room()
    {
        _player.Learn("ftue_timeskip");
        _player.Have(1, Hourglass);
        _player.Have(80, Towers.Prisms);
        _player.OpenStore(StoreItem.TimeSkip);
        Assert.All(["UseCurrencyButton_" + Hourglass, $"BuyCurrencyButton_{Hourglass}_1"], button => Assert.NotNull(_player.Look().Find(button)!.Hindrance));
        _player.Press("Why not");
        Assert.True(_player.Reads("Automate one first"));

        _player.Have(1e4, Towers.Lumen);
        var room = _player.Get<IGeneratorEntity>("mg_stage001_gen01");
        _player.Host.Run(room.Buy);
        _player.Host.Run(room.Automate);
        _player.Own("gen01", "gen01_worker01");
        var paid = new List<double>();
        _player.Get<IActionService>().Subscribe<CurrencyChangedAction>(change => paid.Add(change.difference), _player.Get<ICurrency>(Towers.Lumen));
        foreach (var button in (string[])["UseCurrencyButton_" + Hourglass, "BuyCurrencyButton_shrd_currency_timeskip2_1"])
        {
            _player.OpenStore(StoreItem.TimeSkip);
            _player.Press(button);
            var shown = _player.Host.Run(() => _player.Host.Scenes.Find<TimeSkipConfirmationPanel>()!.projectedEarningsQuantityText.Text);
            _player.Host.Run(() => room.IncrementGeneratorUnit(1));
            paid.Clear();
            _player.Press("TimeSkipConfirm", "Lovely!");
            Assert.Equal(shown, Plovent.Tools.Common.NumberFormatter.FormatDouble(Assert.Single(paid, static amount => amount > 1000), true) + " Lumen");
        }
        Assert.Equal((0, 0, 0), (_player.Owns(Hourglass), _player.Owns("shrd_currency_timeskip2"), _player.Owns(Towers.Prisms)));
        Assert.False(_player.Host.Run(static () => PanelManager.Instance.TryGetPanel<PurchaseSuccessPanel>()!.HasNews), "The next load brings thanks for it.");

        // The plain question has heard of the Hourglass too.
        _player.Have(20, Towers.Prisms);
        _player.Press("BuyCurrencyButton_mg_currency_soft_100", "PurchaseConfirm");
        Assert.Equal(10, _player.Owns(Towers.Prisms));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void The_third_episode_teaches_trader_and_hourglass_and_its_goals_are_met_in_the_store()
    {
        _player.Own("gen01", "gen02", "gen01_worker01", "gen02_worker01");
        _player.GoToEpisode(3);
        _player.SkipGreetings();
        _player.Have(60, Shopper.Cogs);
        var stage = _player.Content().currentStage;
        _player.Host.Run(() => Reach(stage, 0));
        _player.Wait(3, 0.1);
        Assert.True(IsTaught("ftue_trader"));

        _player.Have(1e5, Towers.Lumen);
        _player.Have(2, "mg_upgradeable_gen02_worker01");
        _player.Host.Run(() =>
        {
            _player.Get<IUpgradeableCurrency>("mg_upgradeable_gen02_worker01").Upgrade();
            stage.generatorEntities[0].Buy();
            stage.generatorEntities[0].Automate();
        });
        for (var goal = 0; goal < 2; goal++)
        {
            _player.SkipGreetings();
            _player.Host.Run(() => Reach(stage, 2));
        }
        _player.Press("Footer_Store#2", "UseCurrencyButton_" + Hourglass);
        // Who closes the game over the question is taught again.
        _player.Restart();
        _player.WaitForTower();
        stage = _player.Content().currentStage;
        Assert.False(IsTaught("ftue_timeskip"));
        _player.Press("Footer_Store#2", "UseCurrencyButton_" + Hourglass, "TimeSkipConfirm", "Lovely!");
        Assert.True(IsTaught("ftue_timeskip"));

        _player.CloseAll();
        _player.Host.Run(() => Array.ForEach([2, 2], slot => Reach(stage, slot)));
        _player.SkipGreetings();
        var trade = _player.Get<ITrade>("mg_trade_cogs_rooms");
        _player.Host.Run(() =>
        {
            trade.CalculateCurrencyAmounts(1);
            _player.Host.Scenes.Find<TradeProvider>()!.SetTrade(trade);
            _player.Host.Scenes.Find<TradeProvider>()!.tradeButton.InvokeOnClickedActions();
        });
        var card = trade.outputCurrencyAmount.currencyId;
        var (cogs, copies) = (_player.Owns(Shopper.Cogs), _player.Owns(card));
        _player.Press("Deal!", "Lovely!");
        Assert.Equal((cogs - 40, copies + 6), (_player.Owns(Shopper.Cogs), _player.Owns(card)));
        Assert.Equal(("mg_goal_e3_c6", true), (stage.activeGoals[2]!.staticDataId, stage.activeGoals[2]!.canClaim));

        _player.Host.Run(() => Reach(stage, 2));
        _player.SkipGreetings();
        _player.OpenStore(StoreItem.TimedGacha);
        Assert.True(HasBadge());
        _player.Press("Free", "GachaOpen");
        Assert.True(_player.Shows<RewardPanel>());
        _player.CloseAll();
        _player.OpenStore();
        Assert.True(_player.Reads("3h 59m") && !HasBadge());
        Assert.Equal(("mg_goal_e3_c4", true), (stage.activeGoals[2]!.staticDataId, stage.activeGoals[2]!.canClaim));
        Assert.Empty(_player.Errors);

        bool IsTaught(string lesson) => _player.Host.Run(() => _player.Get<Vessick.Simulation.IFTUEProgressService>().CheckIfFTUEMomentCompleted(lesson));

        bool HasBadge() => _player.Host.Run(() => _player.Host.Scenes.FindAll<TimedGachaNotification>().Exists(static badge => badge.isShowcaseGacha && badge.Object.Active));
    }

    [Fact]
    public void A_rare_card_is_traded_in_fours_and_meets_the_goal_of_the_fourth_episode()
    {
        _player.Own("gen01", "gen01_worker01", "gen03");
        _player.GoToEpisode(4);
        var stage = _player.Content().currentStage;

        // One of the goals on the way measures what the tower earns by itself.
        _player.Have(1e9, Towers.Lumen);
        _player.Have(1e4, Shopper.Cogs);
        _player.Have(100, "mg_upgradeable_gen01_worker01");
        _player.Host.Run(() =>
        {
            var hand = _player.Get<IUpgradeableCurrency>("mg_upgradeable_gen01_worker01");
            for (var level = 0; level < 3; level++)
                hand.Upgrade();
            stage.generatorEntities[0].Buy();
            stage.generatorEntities[0].Automate();
        });
        for (var goal = 0; goal < 5; goal++)
        {
            _player.SkipGreetings();
            _player.Host.Run(() => Reach(stage, 2));
        }
        _player.SkipGreetings();

        const string Rare = "mg_upgradeable_gen03";
        var trade = _player.Get<ITrade>("mg_trade_cogs_rooms");
        _player.Host.Run(() =>
        {
            Assert.Contains(Enumerable.Range(1, 100), seed => trade.CalculateCurrencyAmounts(seed) && trade.outputCurrencyAmount.currencyId == Rare);
            _player.Host.Scenes.Find<TradePanel>()!.ShowAndSetData(trade);
        });
        var (cogs, copies) = (_player.Owns(Shopper.Cogs), _player.Owns(Rare));
        _player.Press("Deal!");
        Assert.Equal((cogs - 40, copies + 4), (_player.Owns(Shopper.Cogs), _player.Owns(Rare)));
        Assert.Equal(("mg_goal_e4_c6", true), (stage.activeGoals[2]!.staticDataId, stage.activeGoals[2]!.canClaim));
    }

    private static void Reach(IStage stage, int slot)
    {
        var goal = stage.activeGoals[slot]!;
        goal.goalSavedData.SetProgression(Math.Max(goal.goalSavedData.targetProgression, 1));
        stage.ClaimGoal(goal);
    }
}
