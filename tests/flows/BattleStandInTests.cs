/*
 * Plays battles through the buttons of a running tower and checks that each is paid once, whether
 * it was asked for twice or the game was killed, and that a lost one can be tried again. Press
 * walks through a list of buttons and waits until each can be tapped. The tests set up a blocking
 * battle through the progress service or reach one through goals, then compare the balance and the
 * logged errors.
 */
using Marrowby.UIFlow;
using Plovent.Framework;
using Tests.Screens.Main;
using Vessick.BattleSystem.Simulation;
using Vessick.Presentation;

namespace Tests.Flows;

public sealed class BattleStandInTests : IDisposable
{
    private readonly PlayedTower _tower = new();

    public void Dispose() => _tower.Dispose();

    [Fact]
    public void A_battle_that_is_asked_for_twice_is_fought_and_paid_once()
    {
        _tower.Player.ClaimGoals(4);
        _tower.Player.Host.Run(() =>
        {
            _tower.Resolve<IBattleProgressService>().SetBlockingMiniBattle("MiniBattle_Ep001_01");
            _tower.Find<EpisodeView>().OnMiniButtonClicked();
            // Both clicks come within one call, before the first has led to anything on the
            // screen.
            _tower.Find<EpisodeView>().OnMiniButtonClicked();
        });
        Press("PreviewFight");
        // Nobody walks out of a fight.
        _tower.Player.Back();
        Press("ResultContinue", "Tap", "Skip", "All mine!");
        _tower.Player.Wait(1);
        Assert.Equal(0, _tower.Resolve<IUIFlowService>().QueueLength);
        // 60 is the balance after one payment; a second one would raise it.
        Assert.Equal(60, _tower.Resolve<ICurrencyService>().GetCurrency("shrd_currency_battle")!.Get());
        Assert.Empty(_tower.Player.Errors);
    }

    [Theory]
    [InlineData("ResultContinue")]
    [InlineData("Battle Crate")]
    public void A_game_that_is_killed_after_a_battle_pays_for_it_once(string lastSeen)
    {
        var player = _tower.Player;
        _tower.Player.ClaimGoals(4);
        player.Host.Run(() => _tower.Resolve<IBattleProgressService>().SetBlockingMiniBattle("MiniBattle_Ep001_01"));
        player.Restart();
        Press("BossBattleButton", "PreviewFight");
        // The crate comes only after the result was confirmed.
        if (lastSeen != "ResultContinue")
            Press("ResultContinue");
        player.WaitFor(lastSeen);
        player.Wait(1);

        player.Restart(killed: true);
        player.WaitFor("Footer_Rooms");
        // Killed at the result, the battle still stands and is fought again. Killed at the crate,
        // it is already decided, and the payment must arrive without another fight.
        if (lastSeen == "ResultContinue")
            Press("BossBattleButton", "PreviewFight", "ResultContinue");
        player.Wait(2);
        Assert.False(_tower.Resolve<IBattleProgressService>().HasBlockingMiniBattle);
        Assert.Equal(60, _tower.Resolve<ICurrencyService>().GetCurrency("shrd_currency_battle")!.Get());
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Who_loses_to_a_tenant_is_led_to_the_weapons_and_may_knock_again()
    {
        _tower.Player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        _tower.Player.ClaimGoals(12);
        // Two lost fights in a row: after the first the player goes to the weapons and closes
        // their panel, after the second he declines.
        Press("BossBattleButton", "PreviewFight", "To the weapons", "Close_CharacterUpgradableCurrencyPanel", "BossBattleButton", "PreviewFight", "Not now");
        _tower.Player.Wait(1);
        // A lost fight must not move the player on to another stage, and the button has to be free
        // for the next try.
        Assert.Equal("mg_stage001", _tower.Content.currentStageId);
        Assert.Null(_tower.Player.Look().Find("BossBattleButton")!.Hindrance);
        Assert.Empty(_tower.Player.Errors);
    }

    private void Press(params string[] buttons)
    {
        foreach (var button in buttons)
        {
            _tower.Player.Wait(0.5);
            // Being on the screen is not enough: a button that is covered or otherwise hindered is
            // waited for.
            _tower.Player.WaitUntil(() => _tower.Player.Look().Find(button) is { Hindrance: null }, what: button);
            _tower.Player.Tap(button);
        }
    }
}
