/*
 * Starts the whole game under a clock that was moved between two starts, and lets it sleep, to
 * check earnings, timers and the welcome panel. The towers have an automated room, which earns
 * without the player. StartWithClockMoved moves the backend's clock and restarts, and its moves
 * add up within a test. Lumen shows what was earned.
 */
using Headless;
using Plovent.Framework;
using Plovent.Implementation;
using Services;
using Vessick.Presentation;

namespace Tests.Headless;

/// <summary>The whole game under a clock that is wrong, and on a machine that sleeps.</summary>
public sealed class ClockTests
{
    private const string Cogs = "mg_currency_soft";

    /// <summary>
    /// In the first case the boost starts at the right time and the clock then goes back an hour.
    /// In the second it starts a year ahead and the clock returns to where it was.
    /// </summary>
    [Theory]
    [InlineData(0, -1)]
    [InlineData(24 * 365, -24 * 365)]
    public void After_the_clock_went_back_the_tower_earns_and_saves_and_no_wait_has_grown(int hoursAhead, int hoursBack)
    {
        using var player = Towers.WithAutomatedRoom();
        StartWithClockMoved(player, hoursAhead);
        player.Host.Run(() => BoostOf(player).Activate());
        StartWithClockMoved(player, hoursBack);

        Assert.False(player.Shows<WelcomeBackPanel>());
        player.Host.Run(() =>
        {
            // The boost must not have grown beyond its full duration, and no timer may have a
            // start that lies in the future.
            Assert.InRange(BoostOf(player).timeRemaining, 1, BoostOf(player).timedBoostData.duration);
            var timers = player.Get<ITimerService>();
            Assert.All(timers.timerListeners, listener => Assert.True(listener.timerSubscription!.startTimestamp <= timers.gameTimestamp, $"{listener}"));
        });
        var lumen = player.Owns(Towers.Lumen);
        player.Have(777, Cogs);
        player.Wait(10, Player.LongestFrame);
        Assert.True(player.Owns(Towers.Lumen) > lumen);

        player.Kill();
        Assert.Equal(777, player.Owns(Cogs));
        Assert.False(player.Shows<WelcomeBackPanel>());
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void What_was_played_before_the_servers_clock_went_back_is_not_paid_again()
    {
        using var player = Towers.WithAutomatedRoom();
        // The clock goes 4000 days back for one start and then returns. The way back must not be
        // paid as an absence, so the gain may be 1000 at most.
        StartWithClockMoved(player, -96_000);
        var lumen = player.Owns(Towers.Lumen);
        StartWithClockMoved(player, 96_000);
        Assert.InRange(player.Owns(Towers.Lumen), lumen, lumen + 1000);
        Assert.False(player.Shows<WelcomeBackPanel>());
    }

    [Fact]
    public void A_night_asleep_pays_and_greets_like_a_night_minimized()
    {
        Assert.Equal(Night(static (player, time) => player.Minimize(time)), Night(static (player, time) => player.Skip(time)), tolerance: 50);

        static double Night(Action<Player, TimeSpan> beAway)
        {
            using var player = Towers.WithAutomatedRoom();
            player.Host.Run(() => BoostOf(player).Activate());
            // Emptied first, so that whatever is owned after the night was earned in it.
            player.Have(0, Towers.Lumen);
            beAway(player, TimeSpan.FromHours(12));
            var earned = player.Owns(Towers.Lumen);
            Assert.True(earned > 10_000);
            player.WaitUntil(player.Shows<WelcomeBackPanel>);
            return earned;
        }
    }

    [Fact]
    public void An_absence_in_which_nothing_was_earned_is_not_greeted()
    {
        using var player = Towers.WithAutomatedRoom();
        // Makes the collection last longer than the absence, so that none is completed in the five
        // minutes.
        player.Host.Run(() => player.Get<ITimerService>().timerListeners.OfType<AutoCollectState>().Single().timerSubscription!.duration = 3_600_000);
        player.Minimize(TimeSpan.FromMinutes(5));
        player.Wait(2);
        Assert.False(player.Shows<WelcomeBackPanel>());
    }

    private static ITimedBoost BoostOf(Player player) => player.Container!.ResolveAll<ITimedBoost>().Single();

    /// <summary>
    /// The clock jumps before the restart, because it is the new start that has to compare the
    /// saved times with the moved clock.
    /// </summary>
    private static void StartWithClockMoved(Player player, int hours)
    {
        player.Host.Part<LocalBackend>().JumpClock(TimeSpan.FromHours(hours));
        player.Restart();
        player.WaitForTower();
    }
}
