using Headless;
using Plovent.Framework;
using Services;
using Tests.Headless;
using Vessick.Offers;
using Vessick.Presentation;
using Vessick.Purchasing;

namespace Tests.Store;

/// <summary>What is bought with money arrives exactly once.</summary>
public sealed class PurchaseTests : IDisposable
{
    private const string SmallPack = "$0.99";
    private const string Pay = "Pay with play money";

    private readonly Player _player = Shopper.New();

    private double Prisms => _player.Owns(Towers.Prisms);

    public void Dispose() => _player.Dispose();

    [Fact]
    public void A_pack_is_paid_with_play_money_at_leisure_and_thanked_for_once()
    {
        _player.OpenStore(StoreItem.IAP);
        Assert.True(_player.Reads("play money"));
        _player.Press(SmallPack);
        _player.Back();
        _player.Wait(0.5, 0.1);
        Assert.True(_player.Reads("You cancelled"));
        _player.Press("Okay", SmallPack);
        Assert.Equal(20, Prisms);

        _player.Wait(61);
        Assert.True(_player.Reads("Play money. Nothing is charged and no card is asked for."));
        _player.Press(Pay, "Lovely!");
        _player.Wait(12, Player.LongestFrame);
        Assert.Equal(100, Prisms);
        Assert.False(_player.Shows<PurchaseSuccessPanel>());
        Assert.Empty(_player.Host.Run(() => _player.Store().OpenOrders));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void All_purchases_that_arrive_at_the_end_of_an_episode_are_thanked_for_in_the_next()
    {
        _player.ReachTenant();
        _player.EndEpisode();
        foreach (var pack in (string[])["vk_prisms_80", "vk_prisms_500"])
        {
            _player.Host.Run(() => _player.Store().Pay(pack));
            _player.Wait(1, 0.1);
        }
        Assert.False(_player.Shows<PurchaseSuccessPanel>());
        _player.Back();
        _player.WaitForLoad();
        foreach (var thanks in (string[])["x 500", "x 80"])
        {
            _player.WaitUntil(
                () =>
                {
                    if (_player.Shows<NextEpisodePanel>())
                        _player.Back();
                    return _player.Reads(thanks);
                },
                what: thanks);
            _player.Press("Lovely!");
        }
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void A_payment_that_arrives_during_the_thanks_for_another_is_thanked_for_after_it_and_once()
    {
        foreach (var pack in (string[])["vk_prisms_80", "vk_prisms_500"])
        {
            _player.Host.Run(() => _player.Store().Pay(pack));
            _player.Wait(1, 0.1);
        }
        foreach (var thanks in (string[])["x 80", "x 500"])
        {
            Assert.True(_player.Reads(thanks), thanks);
            _player.Press("Lovely!");
            _player.Wait(1, 0.1);
        }
        Assert.False(_player.Shows<PurchaseSuccessPanel>());
    }

    [Fact]
    public void Every_refusal_is_told_in_words_and_changes_nothing()
    {
        _player.OpenStore(StoreItem.IAP);
        foreach (var reason in Enum.GetValues<PurchaseFailureReason>())
        {
            _player.Store().Failure = reason;
            _player.Press(SmallPack, Pay);
            Assert.True(_player.Reads("was bought."), reason.ToString());
            _player.Press("Okay");
        }
        Assert.Equal(20, Prisms);
    }

    [Fact]
    public void A_store_that_does_not_start_sells_nothing()
    {
        _player.Restart();
        _player.Store().FailsToStart = true;
        _player.WaitForTower();
        _player.OpenStore(StoreItem.IAP);
        _player.Press("Unavailable");
        Assert.False(_player.Reads(Pay) || _player.Shows<IAPPurchaseProccessingPanel>());
        Assert.True(_player.Reads("The store is closed right now. Nothing was bought."));
        _player.Press("Okay", "OpenGachaButton_mg_gacha_lantern");
        Assert.True(_player.Reads("Missing: 130") && _player.Reads("The store is closed right now. Nothing was bought."));
        Assert.Equal("off", _player.Look().Find("Buy the pack")!.Hindrance);
    }

    [Fact]
    public void A_late_answer_is_granted_after_the_time_out_and_does_not_pass_for_the_next_purchase()
    {
        _player.Store().Delay = 40;
        _player.OpenStore(StoreItem.IAP);
        _player.Press(SmallPack, Pay);
        _player.Wait(29, Player.LongestFrame);
        Assert.True(_player.Shows<IAPPurchaseProccessingPanel>());
        _player.Wait(1, Player.LongestFrame);
        Assert.True(_player.Reads("slow to answer"));

        _player.Store().Delay = 15;
        _player.Press("Okay", "$4.99", Pay);
        _player.Wait(12, Player.LongestFrame);
        Assert.True(_player.Shows<IAPPurchaseProccessingPanel>());
        Assert.Equal(20, Prisms);
        _player.Wait(30, Player.LongestFrame);
        Assert.Equal(600, Prisms);
        Assert.Empty(_player.Host.Run(() => _player.Store().OpenOrders));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void A_kill_at_any_step_gives_the_pack_once_if_the_store_took_the_order()
    {
        for (var frames = -1; frames < 3; frames++)
        {
            var before = Prisms;
            _player.OpenStore(StoreItem.IAP);
            _player.Press(SmallPack);
            if (frames >= 0)
                _player.Host.Run(() => _player.Host.Scenes.Find<PaymentSheet>()!.Object.FindBelow<Button>()!.Click());
            _player.Step(frames);
            _player.Restart(killed: true);
            _player.WaitForTower();
            Assert.Equal(before + (frames >= 0 ? 80 : 0), Prisms);
            _player.CloseAll();
        }
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Two_orders_of_one_pack_are_both_granted_and_neither_again()
    {
        void Deliver() => File.WriteAllText(Path.Combine(_player.Folder, StandInStore.FileName), "first vk_prisms_80\nsecond vk_prisms_80\n");
        for (var start = 0; start < 2; start++)
        {
            _player.Restart(killed: start > 0, meanwhile: Deliver);
            _player.WaitForTower();
            _player.CloseAll();
            Assert.Equal(180, Prisms);
            Assert.Empty(_player.Host.Run(() => _player.Store().OpenOrders));
            Assert.False(_player.Host.Run(_player.Get<IPurchasingService>().HasRedeemablePurchases));
        }
    }

    [Fact]
    public void An_offer_is_not_sold_again_while_its_order_is_open_and_two_orders_are_both_granted()
    {
        _player.Host.Run(_player.Get<IOffer>("mg_offer_hourglass").SetTriggered);
        _player.Store().Delay = 40;
        _player.Press("Buy the offer", Pay);
        _player.Wait(31, Player.LongestFrame);
        _player.Press("Okay", "Offer", "Buy the offer");
        Assert.True(_player.Reads("Another purchase is still under way."));
        _player.Press("Okay");
        Assert.Single(_player.Host.Run(() => _player.Store().OpenOrders));
        Assert.Equal(20, Prisms);

        void OrderTwice() => File.AppendAllText(Path.Combine(_player.Folder, StandInStore.FileName), "second vk_offer_hourglass\n");
        _player.Restart(meanwhile: OrderTwice);
        _player.WaitForTower();
        _player.CloseAll();
        _player.Wait(12, Player.LongestFrame);
        Assert.Equal((220, 2), (Prisms, _player.Owns("shrd_currency_timeskip2")));
        Assert.Empty(_player.Host.Run(() => _player.Store().OpenOrders));
    }

    [Fact]
    public void What_a_live_event_sold_is_given_once_wherever_the_player_is_when_the_store_answers()
    {
        _player.GoToEpisode(6);
        _player.SkipGreetings();
        for (var frames = 0; frames < 4; frames++)
        {
            _player.Press("EventEnter", "EventStart");
            _player.WaitForLoad();
            _player.SkipGreetings();
            var (offer, before) = (_player.Get<IOffer>("lh_offer_milestone"), Prisms);
            Assert.Equal(frames > 0, offer.IsPurchased());
            _player.Host.Run(() =>
            {
                offer.OfferSavedData.Reset();
                offer.SetShown();
                offer.SetTriggered();
            });
            _player.Press("Offer", "Buy the offer");
            _player.Host.Run(() => _player.Host.Scenes.Find<PaymentSheet>()!.Object.FindBelow<Button>()!.Click());
            _player.Step(frames);
            _player.Restart(killed: frames % 2 == 0);
            _player.WaitForTower();
            _player.Wait(2, Player.LongestFrame);
            _player.CloseAll();
            Assert.Equal(before + 200, Prisms);
            Assert.Empty(_player.Host.Run(() => _player.Store().OpenOrders));
        }
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Missing_prisms_are_offered_and_the_purchase_goes_on()
    {
        _player.Have(25, Towers.Prisms);
        _player.OpenStore(StoreItem.SoftCurrency);
        // A question that was left unanswered must not be answered twice.
        _player.Press("BuyCurrencyButton_mg_currency_soft_100");
        _player.Back();
        _player.Press("BuyCurrencyButton_mg_currency_soft_300", "PurchaseConfirm", "Buy the pack", Pay, "Lovely!", "PurchaseConfirm", "Lovely!");
        Assert.Equal((78, 300), (Prisms, _player.Owns(Shopper.Cogs)));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void The_smallest_pack_that_more_than_covers_a_shortfall_is_offered()
    {
        foreach (var (lack, type, offered) in new[]
        {
            (79, PurchaseType.IAP, "$0.99"), (80, PurchaseType.IAP, "$4.99"), (5000, PurchaseType.IAP, "$9.99"), (7, PurchaseType.HardCurrency, "7"),
        })
        {
            var shortfall = new NotEnoughCurrencyAction();
            shortfall.Initialize(new CurrencyAmount(Towers.Prisms, lack), 0, type);
            _player.Host.Run(() => _player.Get<IActionService>().Dispatch(shortfall));
            var panel = _player.Host.Run(() => _player.Host.Scenes.Find<NotEnoughCurrencyPanel>()!);
            Assert.Equal((offered, type == PurchaseType.IAP), (panel.confirmButtonText.Text, panel.confirmButton.Interactable));
        }
    }

    [Fact]
    public void An_entry_without_a_record_of_its_own_is_granted_when_it_is_redeemed()
    {
        var entry = Progression.Tower.Read<IStaticData[]>(
            """[{"$type": "IapStorePurchaseData", "id": "entry", "iapName": "vk_offer_tide", "reward": {"currencyId": "mg_currency_soft", "currencyAmount": 7}}]""");
        _player.Host.Run(() =>
        {
            _player.Get<IDataLoaderService>().LoadData(entry);
            _player.Get<IPurchasingService>().GetPurchasableEntity("vk_offer_tide")!.AttemptRedeemPurchase(null);
        });
        Assert.Equal(7, _player.Owns(Shopper.Cogs));
    }
}
