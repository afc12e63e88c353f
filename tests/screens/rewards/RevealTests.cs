using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Headless;
using Tests.Screens.Main;
using Vessick.Presentation;

namespace Tests.Screens.Rewards;

public sealed class RevealTests
{
    private static readonly CurrencyAmount[] Payouts = [new("mg_currency_soft", 100), new("mg_currency_soft", 50), new("shrd_currency_hard", 5)];

    [Fact]
    public void A_crate_gives_up_one_prize_after_the_other_and_all_of_them_fly_to_their_counters()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        var panel = tower.Find<RewardPanel>();
        var view = panel.rewardView;
        var shown = new List<string>();
        view.CurrencyIDChanged += shown.Add;
        var hidden = 0;
        Open(tower, () => hidden++);
        Assert.NotNull(player.Look().Find("Tin Crate"));
        player.Back();

        TapScreen();
        Assert.Equal((true, "x 150", "1"), (panel.IsBeingPresented(), Amount(), CardsLeft()));
        TapScreen();
        Assert.Equal(("x 5", "0"), (Amount(), CardsLeft()));
        TapScreen();
        Assert.Equal(RewardViewState.Claimable, view.State);
        Assert.Equal(["mg_currency_soft", "shrd_currency_hard"], shown);

        // The crate does not come back from beneath a message.
        player.Host.Run(tower.Find<GenericMessagePanel>().Show);
        player.Wait(1);
        player.Host.Run(tower.Find<GenericMessagePanel>().Close);
        player.Wait(1);
        player.Tap("All mine!");
        Assert.Equal(["x150", "x5"], Flying(tower).Select(icon => icon.amountText!.Text).Order());
        player.Wait(2);
        Assert.Empty(Flying(tower));
        Assert.Equal(1, hidden);
        // The player owned all of it before the crate was opened.
        Assert.Equal((0, 20), (tower.Resolve<ICurrencyService>().GetCurrencyAmount("mg_currency_soft"), tower.Resolve<ICurrencyService>().GetCurrencyAmount("shrd_currency_hard")));
        Assert.Empty(player.Errors);

        void TapScreen()
        {
            player.Tap(new System.Numerics.Vector2(270, 500));
            player.Wait(2.5);
        }

        string Amount() => view.itemContainer.CurrencyAmountView!.currencyAmountText!.Text;
        string CardsLeft() => view.cardsRemainingContainer!.cardsRemainingLabel!.Text;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Crates_that_the_end_of_the_game_has_kept_shut_are_opened_at_the_next_start_before_the_story_and_pay_nothing_more(bool isKilled)
    {
        using var player = new Player(start: Player.StartTaught) { SeesStory = true };
        player.GoToEpisode(2);
        player.Give("mg_gacha_tin");
        player.Give("mg_gacha_brass");
        player.Wait(1);
        var owned = Owned();
        for (var start = 0; start < 2; start++)
        {
            if (isKilled)
                player.Kill();
            else
                player.Restart();
            player.WaitForTower();
            player.WaitUntil(player.Shows<RewardPanel>);
            Assert.Null(player.Cutscene());
            Assert.NotNull(player.Look().Find(start == 0 ? "Tin Crate" : "Brass Crate"));
            player.Host.Run(player.Host.Scenes.Find<RewardPanel>()!.Close);
            player.Wait(1);
        }
        player.WaitUntil(() => player.Cutscene() is not null, what: "the arrival");
        Assert.Equal(["Ep002_01_Landing"], player.LeafThrough());
        player.Restart();
        player.WaitForTower();
        player.Wait(2);
        Assert.False(player.Shows<RewardPanel>());
        Assert.Equal(owned, Owned());
        Assert.Empty(player.Errors);

        double[] Owned() => player.Host.Run(() => player.Container!.ResolveAll<ICurrency>(static currency => !currency.instanceId.EndsWith("_game", StringComparison.Ordinal)).Select(static currency => currency.Get()).ToArray());
    }

    [Fact]
    public void Only_the_players_first_card_is_called_new()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        // Two crates at once, and one after they were paid out.
        player.Host.Run(() => Array.ForEach([Earn(), Earn()], Pay));
        player.Host.Run(() => Pay(Earn()));
        Assert.Equal([true, false, false], [OpensWithNews(), OpensWithNews(), OpensWithNews()]);
        Assert.Empty(player.Errors);

        CurrencyAmount Earn()
        {
            var earned = tower.Resolve<IActionService>().Get<RewardGrantedAction>();
            (earned.reward, earned.currencyRewarded) = (tower.Resolve<IRewardService>().GetReward<IReward>("mg_gacha_tin")!, [new("mg_upgradeable_gen02", 3)]);
            tower.Resolve<IActionService>().Dispatch(earned);
            return new("mg_upgradeable_gen02", 3);
        }

        void Pay(CurrencyAmount card) => tower.Resolve<ICurrencyService>().AddCurrencyAmount(card, "", "", "", "");

        bool OpensWithNews()
        {
            player.WaitUntil(player.Shows<RewardPanel>);
            player.Wait(1);
            player.Tap(new System.Numerics.Vector2(270, 500));
            player.Wait(2);
            var isNew = tower.Find<RewardPanel>().rewardView.Object.FindBelow<UpgradableCurrencyBannerView>() is not null;
            player.Tap(new System.Numerics.Vector2(270, 500));
            player.WaitFor("All mine!");
            var page = tower.Find<RewardPanel>().rewardView.Object;
            // Where no banner stands, an arrow says at once that there are copies enough, whether or not the card was looked at.
            Assert.Equal((isNew, !isNew), (page.FindBelow<UpgradableCurrencyBannerView>() is not null, page.FindBelow<UpgradableCurrencyBreadcrumbView>() is not null));
            player.Tap("All mine!");
            player.Wait(1);
            return isNew;
        }
    }

    [Fact]
    public void Who_skips_while_the_last_prize_leaves_sees_each_one_once()
    {
        using var tower = new PlayedTower();
        var (player, view) = (tower.Player, tower.Find<RewardPanel>().rewardView);
        Open(tower);
        for (var i = 0; i < 3; i++)
        {
            player.Wait(2.5);
            player.Tap(new System.Numerics.Vector2(270, 500));
        }
        Assert.Equal(RewardViewAnimationHandler.HideCurrencyRewardState, view.rewardsAnimator!.StateName);
        player.Host.Run(view.cardsRemainingContainer!.SkipAction);
        player.Wait(1);
        Assert.Equal(2, view.itemContainer.CurrencyAmountMultipleView!.Views.Count);
    }

    [Fact]
    public void Who_skips_the_prizes_misses_none()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        Open(tower);
        player.Tap(new System.Numerics.Vector2(270, 500));
        player.Wait(0.3);
        player.Tap("Skip");
        player.Wait(1);
        Assert.Equal(2, tower.Find<RewardPanel>().rewardView.itemContainer.CurrencyAmountMultipleView!.Views.Count);
        player.Tap("All mine!");
        Assert.Equal(2, Flying(tower).Length);
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void The_towers_own_money_flies_as_a_handful_and_an_amount_as_one()
    {
        using var tower = new PlayedTower();
        var origin = tower.Find<HudPanel>().Object;
        Assert.Equal(5, Fly("mg_currency_game", 1e30));
        Assert.Equal(3, tower.Find<DooberManager>().effectsControllers[0]!.GetSpawnedObjects().Count);
        Assert.Equal(1, Fly("mg_currency_soft", 250));
        Assert.Equal(3, Fly("mg_currency_soft", 3, hasText: false));
        // No more than there are icons.
        Assert.Equal(20, Fly("mg_currency_soft", 1000, hasText: false));
        Assert.Empty(tower.Player.Errors);

        int Fly(string id, double amount, bool hasText = true)
        {
            tower.Player.Host.Run(() => tower.Find<DooberManager>().CreateDoober(id, origin, hasText, DooberManager.ToWholeNumber(amount), 0, true));
            var count = Flying(tower).Length;
            tower.Player.Wait(1.9);
            Assert.Empty(Flying(tower));
            return count;
        }
    }

    [Theory]
    [InlineData("mg_currency_game", DooberType.Game)]
    [InlineData("lh_currency_soft_2", DooberType.Soft)]
    [InlineData("mg_battle_weapon_03", DooberType.Weapon)]
    [InlineData("mg_upgradeable_gen01_worker01", DooberType.Character)]
    [InlineData("mg_upgradeable_gen01", DooberType.Generator)]
    public void Every_reward_knows_where_it_belongs(string id, DooberType type) => Assert.Equal(type, DooberTypeConverter.CurrencyIdToDooberType(id));

    [Theory]
    [InlineData(7, 0, 7)]
    [InlineData(7, 1, 1)]
    [InlineData(7, 500, 3)]
    [InlineData(7, 1_000_000, 5)]
    public void More_icons_stand_for_more(int amount, int payout, int icons) => Assert.Equal(icons, new DooberManager().GetRewardedAmount(amount, payout));

    [Fact]
    public void A_crate_from_a_goal_is_opened_before_the_game_goes_on()
    {
        using var tower = new PlayedTower();
        tower.Player.Give("mg_gacha_tin");
        tower.Player.Wait(1);
        Assert.True(tower.Find<RewardPanel>().IsBeingPresented());
    }

    private static void Open(PlayedTower tower, Action? onHidden = null)
    {
        tower.Player.Host.Run(() =>
        {
            var panel = tower.Find<RewardPanel>();
            panel.Configure(tower.Resolve<IRewardService>().GetReward<IReward>("mg_gacha_tin")!, Payouts);
            panel.Show(onHidden, PanelBackButtonAction.Close);
        });
        tower.Player.Wait(1);
    }

    private static Doober[] Flying(PlayedTower tower) => tower.Player.Host.Run(() => tower.Find<DooberManager>().currencyControllers
        .SelectMany(pool => pool!.GetSpawnedObjects()).Select(icon => icon.Get<Doober>()!).ToArray());
}
