/*
 * Starts with one lesson untaught and goes through it, the offers, the store, the time skips and a
 * trade. What a step shows depends on what the player owns by then, so cards and money are handed
 * out ahead of the steps that need them. PromiseTower links the parts: MoveUp holds unasked
 * dialogs back for a while, and SeeOffers lifts that so the offer can come.
 */
using Marrowby.UIFlow;
using Plovent.Framework;
using Services;
using Vessick.DependencyInjection;
using Vessick.Offers;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Headless;

/// <summary>Both stores with all their dialogs, the offers, and Madam Ledger.</summary>
public sealed class StoreTour : Tour
{
    private const string Prisms = "shrd_currency_hard";

    /// <summary>
    /// Leaves only the free crate's lesson open, for TakeLesson to play through.
    /// </summary>
    protected override Action<GameHost> Start => static host => Player.StartTaughtBut(host, "ftue_free_crate");

    protected override void Walk()
    {
        Player.WaitForLoad();
        foreach (var card in (string[])["gen01", "gen02", "gen03", "gen01_worker01", "gen02_worker01"])
            Player.Have(3, "mg_upgradeable_" + card);
        Player.Have(3, "mg_battle_weapon_01");
        Player.Have(120, "mg_currency_soft");
        GreetNewcomers();
        MoveUp();
        TakeLesson();
        SeeOffers();
        MoveUp();
        Run(() => Player.Container!.Resolve<IFTUEProgressService>().StartFTUEMoment("ftue_timeskip"));
        Shop();
        SkipTime();
        Trade();
        Visit<BattleStorePanel>("battle-store");
    }

    /// <summary>
    /// One dialog closed may let the next appear, so a single round might not do; the fixed count
    /// ends the loop whether or not more would come.
    /// </summary>
    private void GreetNewcomers()
    {
        for (var round = 0; round < 8; round++)
            LeaveAll();
    }

    /// <summary>
    /// Switches the stage directly, without reaching its goals, then closes the panel that greets
    /// the new episode. Used twice: before the lesson and after the offers.
    /// </summary>
    private void MoveUp()
    {
        Run(static () => ScreenTurns.Current.PromiseTower(600));
        Run(Panel<GameStartup>().SwitchStage);
        Player.WaitUntil(() => Panel<NextEpisodePanel>().IsBeingPresented(), what: "the next episode");
        Player.Wait(2, 0.1);
        Run(Panel<NextEpisodePanel>().Close);
    }

    private void TakeLesson()
    {
        Player.ClaimGoal();
        Press("Footer_Store#2");
        Stop("lesson");
        Press("OpenGachaButton_mg_gacha_first");
        Stop("first-crate");
        Press("GachaOpen");
        Reveal();
        Stop("lesson-free-crate");
        Press("OpenGachaButton_mg_gacha_free");
        Stop("free-crate");
        Press("GachaOpen");
        Reveal();
        LeaveAll();
    }

    private void Reveal()
    {
        Player.WaitUntil(() => Panel<RewardPanel>().IsBeingPresented(), what: "the reveal");
        Run(Panel<RewardPanel>().Hide);
    }

    private void SeeOffers()
    {
        // Ends the promise made in MoveUp, or the wait below could last as long as it holds.
        Run(static () => ScreenTurns.Current.PromiseTower(0));
        Player.WaitFor("Buy the offer");
        Visit("offer");
        Stop("offer-button");
        var offers = Player.Container!.Resolve<IOfferService>();
        // Each offer is shown twice: in its own dialog, with the panel type ignored, and on the
        // full screen. For ember the sights are offer-ember-dialog and offer-ember.
        foreach (var (panel, id) in new (OfferPanel, string)[]
        {
            (Panel<PromoPanel>(), "hourglass"), (Panel<PromoHeroHorizontalPanel>(), "ember"), (Panel<PromoHeroVerticalPanel>(), "bracket"),
        })
        {
            Run(offers.GetOffer("mg_offer_" + id)!.SetTriggered);
            Run(() => panel.Show(offers.GetOffer("mg_offer_" + id), ignorePanelType: true));
            Visit($"offer-{id}-dialog");
            Run(() => Panel<PromoFullscreenPanel>().Show(offers.GetOffer("mg_offer_" + id), ignorePanelType: false));
            Run(Panel<PromoFullscreenPanel>().ShowCharacters);
            Visit("offer-" + id);
        }
        // Only triggered, not shown by hand, so that it is met through its button.
        Run(offers.GetOffer("mg_offer_juno")!.SetTriggered);
        Stop("offer-buttons", 0.5);
        Press("Offer");
        Press("Buy the offer");
        Press("Pay");
        Visit("offer-bought");
        GreetNewcomers();
    }

    private void Shop()
    {
        // Few enough that the purchase below ends at not-enough.
        Player.Have(25, Prisms);
        Press("Footer_Store#2");
        Stop("store");
        ScrollTo(StoreItem.FreeGacha, "store-crates");
        Press("OpenGachaButton_mg_gacha_tin");
        Stop("crate");
        Press("GachaOdds");
        Visit("crate-odds");
        Player.Back();
        ScrollTo(StoreItem.SoftCurrency, "store-middle");
        Press("BuyCurrencyButton_mg_currency_soft_300");
        Stop("confirm");
        Press("PurchaseConfirm");
        Stop("not-enough");
        // Must be set before Pay, or the payment could be through before the waiting is seen.
        Player.Host.Part<StandInStore>().Delay = 2;
        Press("Buy the pack");
        Stop("payment-sheet");
        Press("Pay");
        Stop("waiting");
        Visit("purchase-done", 2);
        Player.Back();
        ScrollTo(StoreItem.IAP, "store-end");
    }

    private void SkipTime()
    {
        Player.Have(1, "shrd_currency_timeskip1");
        Press("Why not");
        Stop("time-skip-idle");
        // The idle sight had to come first: now a worker is upgraded and a room bought and
        // automated, so that the skip has something to pay.
        Player.Have(1e6, "mg_currency_game");
        Player.Have(20, "mg_upgradeable_gen02_worker01");
        Run(() =>
        {
            Player.Container!.Resolve<IUpgradeableCurrency>("mg_upgradeable_gen02_worker01").Upgrade();
            var room = Player.Container.Resolve<IGeneratorEntity>("mg_stage003_gen02");
            room.Buy();
            room.Automate();
        });
        Press("BuyCurrencyButton_shrd_currency_timeskip2_1");
        Visit("time-skip-buy");
        Press("UseCurrencyButton_shrd_currency_timeskip1");
        Stop("time-skip");
        Press("TimeSkipConfirm");
        Stop("time-skip-turning", 0.6);
        Visit("time-skip-paid", 2);
        LeaveAll();
    }

    private void Trade()
    {
        Player.MeetTrader();
        Stop("trade");
        Press("Accept");
        Visit("trade-done");
    }

    /// <summary>
    /// Jumps to a section by its kind rather than by dragging, so the sight does not hang on how
    /// long the store is.
    /// </summary>
    private void ScrollTo(StoreItem item, string sight)
    {
        Run(() => Panel<StandardStorePanel>().SnapToTarget(item));
        Stop(sight);
    }
}
