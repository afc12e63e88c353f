using Plovent.Framework;

namespace Tests.Progression;

/// <summary>What a content brings besides its stages: one trade at a time, and crates that unlock with the stages.</summary>
public class ContentFeatureTests
{
    private const double Cooldown = 60;

    [Fact]
    public void A_trade_is_offered_after_each_pause()
    {
        using var tower = new Tower().Enter();
        tower.Wait(Cooldown / 2);
        tower.Run(() =>
        {
            Assert.Null(tower.Content.activeTrade);
            Assert.Equal(0.5, tower.Content.tradeTimerProgression, 0.02);
        });

        tower.Wait(Cooldown / 2 + 1);
        tower.Run(() => Assert.True(tower.Content.activeTrade!.MakeTrade()));
        tower.Run(() => Assert.Null(tower.Content.activeTrade));

        tower.Wait(Cooldown - 5);
        tower.Run(() => Assert.Null(tower.Content.activeTrade));
        tower.Wait(10);
        tower.Run(() => tower.Content.activeTrade!.DeclineTrade());
        tower.Run(() => Assert.Null(tower.Content.activeTrade));
    }

    [Fact]
    public void Time_away_counts_and_an_offer_stays_the_same()
    {
        using var killed = new Tower().Enter();
        killed.Wait(1);

        using var tower = killed.Relaunch();
        tower.Wait(Cooldown);
        tower.Enter();
        var offer = tower.Run(() => (tower.Content.activeTrade!.inputCurrencyAmount, tower.Content.activeTrade.outputCurrencyAmount));
        tower.Wait(1);

        using var later = tower.Relaunch().Enter();
        later.Run(() =>
        {
            var trade = later.Content.activeTrade!;
            Assert.Equal(offer, (trade.inputCurrencyAmount, trade.outputCurrencyAmount));
            Assert.False(later.Timers.IsSubscribed(later.Content.standardContentFeatures));
        });
    }

    [Fact]
    public void A_crate_unlocks_when_its_stage_is_reached()
    {
        using var tower = new Tower().Enter();
        tower.Run(() =>
        {
            Assert.Equal([true, false], tower.Content.timedRewards.Select(trunk => trunk.isUnlocked));
            tower.Content.AdvanceStage(false);
            Assert.Equal([true, true], tower.Content.timedRewards.Select(trunk => trunk.isUnlocked));
        });
    }

    [Fact]
    public void Leaving_a_content_takes_everything_along_that_it_loaded()
    {
        using var tower = new Tower().Enter();
        tower.Run(() =>
        {
            tower.Container.Resolve<IEntityLoaderService>().UnloadEntity<IContent>(tower.Content);

            Assert.Empty(tower.Container.ResolveAll<IContent>());
            Assert.Empty(tower.Container.ResolveAll<IStage>());
            Assert.Empty(tower.Container.ResolveAll<IGoal>());
            Assert.Empty(tower.Container.ResolveAll<IGeneratorEntity>());
            Assert.Empty(tower.Container.ResolveAll<ITrade>());
            Assert.Empty(tower.Container.ResolveAll<ICollectorEntity>());
            Assert.Empty(tower.Reports.Exceptions);
        });
    }
}
