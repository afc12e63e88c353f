using System.Numerics;
using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Vessick.Presentation;

namespace Tests.Screens.Main;

/// <summary>The world around the rooms and what stands in it, in the real game.</summary>
public sealed class WorldTests : IDisposable
{
    private readonly PlayedTower _tower = new();

    public void Dispose() => _tower.Dispose();

    [Fact]
    public void Arrows_light_up_for_what_waits_beyond_the_edges_and_lead_there()
    {
        var arrows = _tower.Find<DoinkerManager>();
        var marker = _tower.Player.Host.Run(() => _tower.Player.Host.Scenes.Active.Add("Marker"));
        _tower.Resolve<IDoinkerService>().AddNotification(marker);
        foreach (var (height, up, down) in new[] { (0.249f, 0f, 1f), (0.251f, 0, 0), (0.8f, 0, 0), (0.9f, 1, 0) })
        {
            _tower.Player.Host.Run(() => marker.Position = CameraManager.Instance.MainCamera!.ViewportToWorld(new Vector2(0.5f, height)));
            _tower.Player.Step();
            Assert.Equal((height, up, down), (height, arrows.doinkerUpCanvasGroup.Alpha, arrows.doinkerDownCanvasGroup.Alpha));
        }
        _tower.Player.Tap("Arrow_Up");
        _tower.Player.Wait(1);
        Assert.InRange(_tower.Player.Host.Run(() => CameraManager.Instance.MainCamera!.WorldToViewport(marker.Position).Y), 0.2f, 0.8f);
        Assert.False(arrows.doinkerUpCanvasGroup.Interactable);
    }

    [Theory]
    [InlineData(500, 0.4f)]
    [InlineData(499, 1f)]
    public void A_dial_turns_as_long_as_the_eye_can_follow_and_pulses_beyond(long cycle, float fill)
    {
        var type = "AutoCollect";
        var state = Answering.With<IGeneratorState>(question => question == "get_progress" ? 0.4f : type);
        var room = Answering.With<IGeneratorEntity>(question => question switch
        {
            "get_generatorState" => state,
            "get_generatorStateType" => type,
            "get_duration" => cycle,
            "get_staticDataId" or "get_instanceId" => "room",
            _ => null,
        });
        var earnings = _tower.Views[1].collectionUI;
        var usual = earnings.collectProgressDial.Color;
        _tower.Player.Host.Run(() =>
        {
            earnings.Cleanup();
            earnings.Initialize(room, _tower.Container);
        });
        _tower.Player.Wait(0.4);
        Assert.Equal((fill, fill == 1), (earnings.collectProgressDial.FillAmount, earnings.collectProgressDial.Color != usual));
        _tower.Player.Host.Run(earnings.Cleanup);
        Assert.Equal(usual, earnings.collectProgressDial.Color);
        _tower.Player.Host.Run(() => earnings.Initialize(room, _tower.Container));
        _tower.Player.Wait(0.4);
        type = "Produce";
        _tower.Player.Step(2);
        Assert.Equal((0.4f, usual), (earnings.collectProgressDial.FillAmount, earnings.collectProgressDial.Color));
    }

    [Theory]
    [InlineData(1, "X2")]
    [InlineData(2, "X2.5")]
    [InlineData(3, "MAX")]
    public void A_unit_target_shows_what_it_multiplies(int targetsHit, string text)
    {
        var burst = _tower.Views[0].generatorMilestoneEffect;
        _tower.Player.Host.Run(() => burst.PlayMultiplierEffect(targetsHit, [1, 2, 5]));
        Assert.Equal(text, burst.multiplierText.Text);
    }

    /// <summary>Whoever waits for an upgrade to be shown goes on, wherever the card's character stands, or if it stands nowhere.</summary>
    [Theory]
    [InlineData("mg_upgradeable_gen01")]
    [InlineData("mg_upgradeable_gen01_worker01")]
    [InlineData("mg_upgradeable_gen12_worker01")]
    public void The_end_of_every_upgrade_is_reported_once(string card)
    {
        var ended = new List<string?>();
        _tower.Player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        _tower.Player.Wait(2.5);
        var actions = _tower.Resolve<IActionService>();
        _tower.Player.Host.Run(() =>
        {
            actions.Subscribe<UpgradeableCurrencyUpgradeEffectCompleteAction>(action => ended.Add(action.UpgradeableCurrencyId));
            var start = actions.Get<UpgradeableCurrencyUpgradeEffectStartAction>();
            start.Initialize(card);
            actions.Dispatch(start);
        });
        _tower.Player.Wait(5);
        Assert.Equal([card], ended);
    }

    [Fact]
    public void A_friends_upgrade_can_be_read_on_the_mirrored_terrace_of_every_other_episode()
    {
        const string cat = "mg_upgradeable_global01";
        var places = _tower.Find<GlobalAnchorContainer>();
        var effect = places.upgradeableCurrencyUpgradeEffect!.Object;
        foreach (var side in (int[])[-1, 1])
        {
            places.Object.LocalScale = new Vector2(side, 1);
            _tower.Player.Host.Run(() => places.PlayUpgradedEffect(cat, 2, _tower.Resolve<IModifierService>().GetModifier<IModifier>(cat)!, null));
            Assert.True(effect.WorldScale.X > 0);
        }
    }

    [Theory]
    [InlineData(540, 1200)]
    [InlineData(768, 1024)]
    [InlineData(1280, 720)]
    public void The_first_room_stays_within_reach_when_the_window_changes(int width, int height)
    {
        _tower.Player.Resize(width, height);
        _tower.Player.Wait(1);
        _tower.Player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        Assert.True(_tower.Room(1).IsBought());
    }

    [Fact]
    public void The_trader_stays_while_the_player_can_pay()
    {
        var trader = _tower.Find<TradeProvider>();
        var waiting = _tower.Resolve<IDoinkerService>().GetNotificationTransforms();
        _tower.Player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        _tower.Have(100, "mg_currency_soft");
        var content = (StandardContent)_tower.Content;
        _tower.Player.Host.Run(() =>
        {
            var actions = _tower.Container.Resolve<IActionService>();
            var toggle = actions.Get<ToggleActiveTradeStateAction>();
            toggle.Initialize(content, _tower.Container.Resolve<ITradeService>().GetRandomValidTradeFromTrades(content.trades)!, true);
            actions.Dispatch(toggle);
        });
        _tower.Have(1e6);
        _tower.Player.Step(2);
        _tower.Player.Host.Run(() => trader.tradeButton.Interactable = false);
        Assert.Equal((true, false), (trader.IsRevealed, waiting.Contains(trader.Object)));
        _tower.Player.Host.Run(() => trader.tradeButton.Interactable = true);
        Assert.Equal((true, true), (trader.IsRevealed, waiting.Contains(trader.Object)));
        _tower.Have(0, "mg_currency_soft");
        _tower.Player.Step(2);
        Assert.Equal((false, false), (trader.IsRevealed, waiting.Contains(trader.Object)));
        Assert.Null(content.activeTrade);
    }

    [Fact]
    public void The_camera_finds_a_card_in_its_room_or_where_it_waits_for_one()
    {
        var camera = _tower.Find<CameraPanTo>();
        Assert.False(_tower.Player.Host.Run(() => camera.PanToCharacter("nobody", 0, null)));
        _tower.Player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        var arrived = 0;
        Assert.True(_tower.Player.Host.Run(() => camera.PanToCharacter("mg_upgradeable_gen01_worker01", 0.2f, () => arrived++)));
        _tower.Player.Wait(0.5);
        Assert.Equal(1, arrived);
    }

    [Fact]
    public void Introductions_follow_each_other_and_are_not_repeated() => _tower.Player.Host.Run(() =>
    {
        var intros = _tower.Find<CharacterIntroController>();
        var (first, second) = (Answering.With<IUpgradeableCurrency>(_ => null), Answering.With<IUpgradeableCurrency>(_ => null));
        intros.AddToQueue([first, second]);
        Assert.Same(first, intros.Currency);
        intros.UpdateQueuedCurrency();
        Assert.Same(second, intros.Currency);
        intros.ClearQueue();
        Assert.Same(second, intros.Currency);
        intros.UpdateQueuedCurrency();
        Assert.Null(intros.Currency);
        Assert.True(intros.ContainsCurrency(first));
    });
}
