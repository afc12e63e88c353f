using System.Globalization;
using Headless;
using Marrowby.UI;
using Marrowby.UIFlow;
using Plovent.Framework;
using Tests.Headless;
using Vessick.Assets;
using Vessick.DependencyInjection;
using Vessick.Offers;
using Vessick.Presentation;
using Vessick.Purchasing;

namespace Tests.Store;

public sealed class OfferTests
{
    [Theory]
    [InlineData("$4.99", 50, "$9.98")]
    [InlineData("4,99 €", 50, "9,98 €")]
    [InlineData("US$4.99", 30, "US$7.13")]
    public void The_old_price_is_written_like_the_new_one_in_any_language(string price, double discount, string expected)
    {
        CultureInfo.CurrentCulture = new CultureInfo("de");
        Assert.Equal(expected, OfferPanel.CalculateOriginalCost(price, 4.99m, discount));
    }

    [Fact]
    public void The_second_episode_teaches_the_store_through_a_restart_and_only_then_offers_something()
    {
        using var player = new Player(start: static host => Player.StartTaughtBut(host, "ftue_free_crate"));
        player.WaitForTower();
        player.Own("gen01", "gen01_worker01");
        player.Have(0, Towers.Prisms);
        player.Host.Run(() => player.Host.Scenes.Find<GameStartup>()!.SwitchStage());
        player.WaitUntil(player.Shows<NextEpisodePanel>);
        player.Wait(2, 0.1);
        player.Back();
        player.Wait(2);
        // First the tower: nobody is sent shopping before there is something to show for it.
        Assert.NotNull(player.Look().Find("GeneratorBuyButton_mg_stage002_gen01"));
        player.ClaimGoal();
        player.Press("Footer_Store#2", "OpenGachaButton_mg_gacha_first");
        player.Restart();
        player.WaitForTower();
        player.Press("Footer_Store#2", "OpenGachaButton_mg_gacha_first");
        Assert.Equal(10, player.Owns(Towers.Prisms));
        player.Host.Run(static () => ScreenTurns.Current.PromiseTower(5));
        Open();
        player.Press("OpenGachaButton_mg_gacha_free");
        Open();
        Assert.Equal((10, 60), (player.Owns(Towers.Prisms), player.Owns(Shopper.Cogs)));
        Assert.Null(player.Look().Find("OpenGachaButton_mg_gacha_first"));

        player.Wait(8, Player.LongestFrame);
        player.Press("StoreClose");
        player.Wait(4, Player.LongestFrame);
        Assert.False(player.Shows<PromoFullscreenPanel>());
        player.Wait(2, Player.LongestFrame);
        Assert.All(["Mara Quill", "x10", "x200", "$0.99", "play money"], text => Assert.True(player.Reads(text), text));

        player.Back();
        player.Restart(TimeSpan.FromHours(47.9));
        player.WaitForTower();
        player.CloseAll();
        player.Wait(2, Player.LongestFrame);
        Assert.True(!player.Shows<PromoFullscreenPanel>() && player.Look().Find("Offer") is { Hindrance: null });
        player.Skip(TimeSpan.FromMinutes(6));
        player.CloseAll();
        Assert.Null(player.Look().Find("Offer"));
        player.OpenStore(StoreItem.FreeGacha);
        Assert.False(player.Reads("First Crate"));
        Assert.Empty(player.Errors);

        void Open()
        {
            player.Press("GachaOpen");
            Assert.True(player.Shows<RewardPanel>());
            player.Host.Run(() => player.Host.Scenes.Find<RewardPanel>()!.Hide());
        }
    }

    [Fact]
    public void One_offer_an_hour_comes_unasked_and_the_others_take_turns_on_their_button()
    {
        using var player = Shopper.New();
        player.Host.Run(() => Array.ForEach(["mg_offer_starter", "mg_offer_bracket"], id => player.Get<IOffer>(id).SetTriggered()));
        player.WaitUntil(IsOffered);
        player.Back();
        var times = new HashSet<string>();
        for (var second = 0; second < 20; second++)
        {
            player.Wait(1, Player.LongestFrame);
            times.Add(player.Look().Find("Offer")!.Text);
        }
        Assert.Equal(["1d 23h", "23h 59m"], times.Order());

        player.Restart();
        player.WaitForTower();
        for (var minute = 0; minute < 59; minute++)
        {
            player.Wait(60, Player.LongestFrame);
            Assert.False(IsOffered());
        }
        player.WaitUntil(IsOffered, 120, "the second offer");

        bool IsOffered() => player.Host.Run(static () => PanelManager.Instance.activePanels.Exists(static panel => panel is OfferPanel));
    }

    [Fact]
    public void An_offer_closes_when_its_time_is_up_and_an_area_on_the_right_goes_on_after_the_newest()
    {
        using var player = Shopper.New();
        player.Host.Run(() => Array.ForEach(["mg_offer_starter", "mg_offer_bracket"], id => player.Get<IOffer>(id).SetTriggered()));
        player.Press("Offer");
        var shown = player.Host.Run(() => player.Host.Scenes.Find<PromoFullscreenPanel>()!);
        Assert.True(shown.IsBeingPresented());
        player.Skip(TimeSpan.FromHours(48));
        player.Wait(1, 0.1);
        Assert.False(shown.IsBeingPresented());

        player.Host.Run(() =>
        {
            var area = player.Host.Scenes.Find<OfferArea>()!;
            (area.hudPosition, area.items) = (OfferHUDPosition.Right, [area.items[0], area.items[0]]);
            foreach (var offer in player.Get<IOfferService>().GetAllOffers().Where(static offer => !offer.IsTriggered() && !offer.IsTimedOffer()).Take(1))
                offer.SetTriggered();
        });
        Assert.Null(player.Look().Find("Offer"));
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Every_offer_costs_less_than_its_parts_in_the_store_and_as_much_less_as_it_says()
    {
        using var player = Shopper.New();
        player.Host.Run(() =>
        {
            var (game, prism) = (player.Container!, ProductManager.GetItemPriceDecimal("vk_prisms_80") / 80);
            var looks = game.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase!;
            foreach (var offer in game.ResolveAll<IIAPOfferData>())
            {
                var parts = offer.RewardIds.Select(game.Resolve<ICurrencyRewardData>).Sum(part => part.min * InPrisms(game.Resolve<ICurrency>(part.currencyId)));
                var discount = looks.TryGetOfferData(offer.id, out var look) ? look!.DiscountPercentage : 0;
                var worth = (double)ProductManager.GetItemPriceDecimal(offer.InAppPurchaseId) / (1 - discount / 100);
                Assert.True(parts * (double)prism > worth, $"{offer.id} claims to be worth {worth:0.00}, but its parts cost {parts * (double)prism:0.00}.");
            }
        });

        // What the store takes for Cogs and Medals; a missing card costs half as much again as it is worth.
        static double InPrisms(ICurrency part) => part.instanceId switch
        {
            Shopper.Cogs => 0.1,
            "shrd_currency_battle" => 0.2,
            _ => part.GetExchangeValue() / 16 * (part is IUpgradeableCurrency ? 1.5 : 1),
        };
    }

    [Fact]
    public void A_bought_offer_lists_what_it_paid_and_is_never_paid_again()
    {
        using var player = Shopper.New();
        var offer = player.Get<IOffer>("mg_offer_juno");
        player.Host.Run(offer.SetTriggered);
        player.Press("Buy the offer", "Pay with play money");
        var listed = player.Host.Run(() => player.Host.Scenes.Find<PurchaseSuccessPanel>()!.Object.FindAllBelow<OfferRewardElement>());
        Assert.Equal([10, 10, 100], listed.Select(static row => row.RewardAmount));
        player.Host.Run(() => offer.AttemptRedeemPurchase(Assert.False));
        Assert.Equal((10, 120), (player.Owns("mg_upgradeable_gen07_worker01"), player.Owns(Towers.Prisms)));
        Assert.Null(player.Look().Find("Offer"));
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Offers_come_with_their_conditions_once_and_only_within_their_time()
    {
        using var player = Shopper.New();
        var offers = player.Get<IOfferService>();
        var triggered = new List<string>();
        player.Get<IActionService>().Subscribe<OfferTriggeredAction>(action => triggered.Add(action.Offer!.instanceId));
        var now = player.Host.Run(() => player.Get<ITimerService>().gameTime);
        string In(int minutes) => now.AddMinutes(minutes).ToString(OfferData.DateFormat, CultureInfo.InvariantCulture);
        var records = Progression.Tower.Read<IStaticData[]>($$"""
            [{"$type": "TimedOfferConditionData", "id": "past", "activationDateTime": "{{In(-10)}}"},
             {"$type": "IAPOfferData", "id": "running", "iapName": "vk_offer_tide", "activationConditionId": "past", "startDate": "{{In(-10)}}", "endDate": "{{In(7)}}"},
             {"$type": "IAPOfferData", "id": "ending", "iapName": "vk_offer_snow", "activationConditionId": "past", "startDate": "{{In(-10)}}", "endDate": "{{In(4)}}"},
             {"$type": "GameCurrencyOfferData", "id": "mg_offer_lumen", "activationConditionId": "mg_oc_card_sprocket", "offerDuration": 24,
              "gameCurrencyId": "shrd_currency_hard", "cost": 5, "rewardIds": ["mg_gacha_brass"]}]
            """);
        player.Host.Run(() =>
        {
            player.Get<IDataLoaderService>().LoadData(records);
            player.Have(1, "mg_upgradeable_gen08_worker02");
            player.Have(1000, "shrd_currency_battle");
            player.Have(1000, "mg_battle_weapon_01");
            var weapon = player.Get<IUpgradeableCurrency>("mg_battle_weapon_01");
            weapon.Upgrade();
            weapon.Upgrade();
            Assert.Equal(["running", "ending", "mg_offer_bracket", "mg_offer_lumen"], triggered);
            weapon.Upgrade();
            weapon.Upgrade();
            weapon.Upgrade();
            Assert.Equal(["mg_offer_smith"], triggered.Skip(4));
            Assert.Equal(["running", "mg_offer_bracket", "mg_offer_smith"], triggered.Where(id => offers.GetOffer(id)!.CanPurchase()));
            Assert.Equal(["mg_offer_bracket", "mg_offer_smith"], offers.GetPurchasableOffersForCurrentContent().Select(static offer => offer.instanceId));
        });
    }

    [Fact]
    public void Rooms_and_goals_bring_their_offers_in_their_own_episodes()
    {
        using var player = Shopper.New();
        player.GoToEpisode(2);
        player.Have(1e12, Towers.Lumen);
        player.Host.Run(() => Array.ForEach(player.Content().currentStage.generatorEntities, static room => room.Buy()));
        Assert.Equal(["mg_offer_starter"], Triggered());
        player.GoToEpisode(5);
        player.ClaimGoals(8);
        Assert.Equal(["mg_offer_starter", "mg_offer_juno"], Triggered());
        player.GoToEpisode(6);
        player.Have(1e13, Towers.Lumen);
        player.Host.Run(player.Get<IGeneratorEntity>("mg_stage006_gen11").Buy);
        Assert.Equal(["mg_offer_starter", "mg_offer_juno", "mg_offer_hourglass"], Triggered());

        string[] Triggered() => player.Host.Run(() => player.Get<IOfferService>().GetAllOffers().Where(static offer => offer.IsTriggered()).Select(static offer => offer.instanceId).ToArray());
    }

    [Fact]
    public void A_live_event_has_its_own_prices_and_offers_for_its_prizes_and_its_hours()
    {
        using var player = Shopper.New();
        player.GoToEpisode(6);
        player.SkipGreetings();
        // At Monday noon the Lighthouse has been open for less than a day.
        var records = Progression.Tower.Read<IStaticData[]>("""
            [{"$type": "TimedOfferFromEventStartOfferConditionData", "id": "at_once", "hoursToTrigger": 0, "targetStage": "lh_stage_1"},
             {"$type": "TimedOfferFromEventStartOfferConditionData", "id": "next_day", "hoursToTrigger": 24, "targetStage": "lh_stage_1"},
             {"$type": "GameCurrencyOfferData", "id": "early", "activationConditionId": "at_once"},
             {"$type": "GameCurrencyOfferData", "id": "late", "activationConditionId": "next_day"}]
            """);
        player.Host.Run(() => player.Get<IDataLoaderService>().LoadData(records));
        player.Press("EventEnter", "EventStart");
        player.WaitForLoad();
        player.SkipGreetings();
        Assert.False(player.Reads("11h 59m"));
        Assert.Equal((true, false), (player.Get<IOffer>("early").IsTriggered(), player.Get<IOffer>("late").IsTriggered()));

        player.Have(27, Towers.Prisms);
        var shells = player.Owns("lh_currency_soft");
        player.OpenStore(StoreItem.SoftCurrency);
        player.Press("BuyCurrencyButton_lh_currency_soft_150", "PurchaseConfirm");
        Assert.Equal((0, shells + 150), (player.Owns(Towers.Prisms), player.Owns("lh_currency_soft")));
        Assert.True(player.Shows<PurchaseSuccessPanel>());
        player.CloseAll();

        player.Have(1e14, "lh_currency_game");
        player.Wait(3, 0.1);
        player.SkipGreetings();
        player.WaitUntil(() => player.Reads("11h 5"), 120, "the offer");
        player.Skip(TimeSpan.FromDays(1));
        Assert.True(player.Get<IOffer>("late").IsTriggered());
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void A_cutscene_brings_its_offer_when_it_has_been_seen_to_its_end()
    {
        using var player = Shopper.New();
        var records = Progression.Tower.Read<IStaticData[]>("""
            [{"$type": "StorySequenceCompleteOfferConditionData", "id": "seen", "targetStorySequence": "Ep002_01_Landing"},
             {"$type": "GameCurrencyOfferData", "id": "afterwards", "activationConditionId": "seen"}]
            """);
        player.Host.Run(() => player.Get<IDataLoaderService>().LoadData(records));
        player.SeesStory = true;
        player.GoToEpisode(2);
        player.Step();
        Assert.False(player.Get<IOffer>("afterwards").IsTriggered());
        Assert.Contains("Ep002_01_Landing", player.LeafThrough());
        Assert.True(player.Get<IOffer>("afterwards").IsTriggered());
    }
}
