/*
 * Checks that a credit left by the operators is paid once, even if the claim fails, the game is
 * killed or two machines share the account. The first three tests play whole games: the credit is
 * put in the backend, a start finds it and the CreditClaim button takes it. The other two call
 * CreditToolService directly on an OnlineHost, whose cloud saves hold both the individual credit
 * and the ids already claimed.
 */
using Headless;
using Services;
using Tests.Headless;
using Vessick.Networking;
using Vessick.Presentation;

namespace Tests.Online;

/// <summary>What the operators give is paid once, whatever fails.</summary>
public class CreditTests
{
    private const string Global = """{"Id": "sorry-1", "PanelTitle": "Sorry", "PanelText": "For the dark hour.", "RewardValue": {"shrd_currency_hard": 30}}""";

    [Fact]
    public void A_credit_that_fails_can_be_left_and_pays_once_across_a_kill()
    {
        using var player = new Player(start: Player.StartTaught);
        player.LeaveCredit(50, Towers.Prisms);
        var before = player.Owns(Towers.Prisms);
        player.Restart();
        player.WaitFor("CreditClaim");
        player.Play(1);
        // Going back does not close a credit that has not been tried: the button can still be
        // pressed below. Only after the failed claim does the same step leave the panel.
        player.Back();
        // The claim has to read the cloud, so a failing load stops it before anything is paid.
        player.Host.Part<LocalBackend>().Line.Fail("Saves.Load", BackendReason.TooManyRequests);
        player.Press("CreditClaim");
        player.WaitFor("That did not work");
        player.Back();
        player.Play(1);
        Assert.Equal((false, before), (player.Shows<CreditToolPanel>(), player.Owns(Towers.Prisms)));

        player.Restart();
        player.WaitFor("CreditClaim");
        bool? isFoundAgain = null;
        // Searches again while the claim is under way; the credit must not be offered a second
        // time. The variable stays null until the search has ended, and Assert.False rejects null
        // as well.
        player.Host.Run(async () => isFoundAgain = await player.Host.Scenes.Find<CreditToolPanel>()!.CheckForCredit(CreditType.Individual)).Forget();
        player.Press("CreditClaim");
        Assert.False(isFoundAgain);
        player.WaitUntil(() => player.Owns(Towers.Prisms) > before);
        // Killed as soon as the Prisms are there: the payment and the mark that it was made must
        // both outlast this.
        player.Restart(killed: true);
        player.WaitForTower();
        Assert.Equal((false, before + 50), (player.Shows<CreditToolPanel>(), player.Owns(Towers.Prisms)));
    }

    [Fact]
    public void A_claim_whose_answer_never_came_is_paid_once_by_a_later_start()
    {
        using var player = new Player(start: Player.StartTaught);
        player.WaitForTower();
        // Each round cuts the claim a tenth of a second later, from 0.0 to 0.9. As a backend call
        // takes 0.4 seconds, the cuts fall before, during and after calls. The expected balance
        // grows by 50 a round, so one payment missed or doubled fails at once.
        for (var (tenths, before) = (0, player.Owns(Towers.Prisms)); tenths < 10; tenths++, before += 50)
        {
            player.LeaveCredit(50, Towers.Prisms);
            player.Restart();
            player.WaitFor("CreditClaim");
            player.Play(1);
            player.Host.Part<LocalBackend>().Line.Delay = 0.4;
            player.Press("CreditClaim");
            player.Wait(tenths / 10.0);
            // Even rounds kill the game, odd ones close it in the usual way.
            player.Restart(killed: tenths % 2 == 0);
            player.WaitForTower();
            player.Play(3);
            // Depending on the moment of the cut, the start pays by itself or offers the credit
            // again. Both are fine as long as the sum is right.
            if (player.Shows<CreditToolPanel>())
                player.Press("CreditClaim");
            player.Play(3);
            Assert.Equal((false, before + 50), (player.Shows<CreditToolPanel>(), player.Owns(Towers.Prisms)));
        }
    }

    [Fact]
    public void A_global_credit_pays_once_for_both_machines_of_an_account()
    {
        using var player = new Player(start: Player.StartTaught);
        player.WaitForTower();
        player.SignIn("mara");
        // The account's tower must be in the cloud before the second machine joins.
        player.AssertMirrored();
        using var other = player.StartAnotherMachine(Player.StartTaught);
        other.WaitForTower();
        var before = player.Owns(Towers.Prisms);
        player.Host.Part<LocalBackend>().ChangeSetting(CreditToolService.GlobalRewardContentRCKey, Global);
        player.Restart();
        player.WaitFor("For the dark hour.");
        player.Press("CreditClaim");
        player.Play(1);
        // Read from the cloud after one second, so the payment is sent without waiting for the
        // next regular send.
        Assert.Equal(before + 30, player.CloudPrisms());

        other.SignIn("mara");
        other.Choose("KeepRemote");
        // The other machine takes over the account's tower with its 30 and gets no second offer:
        // before + 30, not before + 60.
        Assert.Equal((false, before + 30), (other.Shows<CreditToolPanel>(), other.Owns(Towers.Prisms)));
    }

    [Fact]
    public void Claimed_ids_that_cannot_be_read_mean_no_credit_and_stay_as_they_are()
    {
        using var game = new OnlineHost();
        var service = new CreditToolService();
        game.Backend.ChangeSetting(CreditToolService.GlobalRewardContentRCKey, Global);
        var credit = game.Await(service.GetAvailableGlobalReward)!;
        // Same texts, but no Id and 31 in place of 30: a reward that differs from the one on offer
        // is refused.
        Assert.False(game.Await(() => service.RedeemGlobalReward(new GlobalCreditToolReward { PanelTitle = "Sorry", PanelText = credit.PanelText, RewardValue = { [Towers.Prisms] = 31 } })));
        Assert.True(game.Await(() => service.RedeemGlobalReward(credit)));

        // One failure for each of the next two calls, as both read the claimed ids first.
        game.Backend.Line.Fail("Saves.Load", BackendReason.TooManyRequests, times: 2);
        Assert.Null(game.Await(service.GetAvailableGlobalReward));
        Assert.False(game.Await(() => service.RedeemGlobalReward(credit)));
        // The list still has its one id: a failed read was not taken for an empty list and written
        // back.
        Assert.Equal("""["sorry-1"]""", game.Await(game.CloudSaves.LoadAllItemsAsync)[CreditToolService.GlobalRewardRedeemedIdsCSKey]);
    }

    /// <summary>
    /// The flag counts in any case of letters, but "yes" is not true. A null RewardValue becomes an
    /// empty one with 0 currencies, while content that cannot be parsed means no reward at all,
    /// which the expected null stands for.
    /// </summary>
    [Theory]
    [InlineData("TRUE", """{"RewardValue": {"a": 1, "b": 2.5}}""", 2)]
    [InlineData("true", """{"RewardValue": null, "PanelText": null}""", 0)]
    [InlineData("yes", "{}", null)]
    [InlineData("true", "{broken", null)]
    public void What_the_operators_wrote_is_read_with_care(string flag, string content, int? currencies)
    {
        using var game = new OnlineHost();
        game.Await(() => game.CloudSaves.ForceSaveItemsAsync(new() { ["CT_Available"] = flag, ["CT_Reward"] = content }));
        Assert.Equal(currencies, game.Await(new CreditToolService().GetAvailableIndividualReward)?.RewardValue.Count);
    }
}
