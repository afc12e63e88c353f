/*
 * Plays one arena day: beats the bot, looks at ranks and prizes, leaves a rival, then restarts
 * 15.25 hours on to claim the rewards. The order matters: the ranks are shown after the first win,
 * and the rewards are claimed only once the day is over.
 */
using Vessick.Presentation;

namespace Headless;

/// <summary>A day in the arena, from the first search to the next morning's rewards.</summary>
public sealed class DailyTour : Tour
{
    protected override void Walk()
    {
        Player.WaitForLoad();
        Player.Recruit(3);
        Player.OpenHub();
        Stop("daily-hub");
        BeatTheBot();
        Press("PvpLeaderboard");
        Stop("daily-ranks");
        Press("PvpLeaderboardRewards");
        // The panel may be open before the player's own row is, and the sight would then lack it.
        Player.WaitUntil(() => Panel<PvpLeaderboardRewardsPanel>().currentPlayerLeaderboardRowItem.Object.Active, what: "the player's place");
        Visit("daily-rank-prizes");
        Player.Back();
        Player.Wait(0.5, 0.1);
        LeaveARival();
        Press("PvpHubEnergy");
        Visit("daily-ad");
        Visit<PvpEnergyRefundPanel>("daily-refund");

        Player.Restart(TimeSpan.FromHours(15.25));
        Player.OpenHub();
        Stop("daily-over");
        Press("PvpClaimRewards");
        Stop("daily-rewards");
        Press("PvpRewardsClaim");
        Stop("daily-between", 2);
    }

    private void BeatTheBot()
    {
        Press("PvpDailyBattle");
        Stop("daily-search");
        Press("PvpSearch");
        Stop("daily-searching");
        // Nothing is pressed between these stops: the search moves on by itself while time passes.
        Stop("daily-found", 1.6);
        Stop("daily-bot", 2);
        Player.BeginDailyFight();
        Player.WatchBattle(Player.LongestFrame);
        Stop("daily-won", 2);
        Player.FinishDailyFight();
    }

    /// <summary>
    /// Leaves twice: first by a restart in front of the opponent, then by the exit.
    /// </summary>
    private void LeaveARival()
    {
        Player.FindOpponent();
        Stop("daily-rival");
        Player.Restart();
        Player.OpenHub();
        Press("PvpDailyBattle");
        Stop("daily-search-free");
        Press("Close");
        Player.FindOpponent();
        Press("PvpPreviewNotNow");
        Stop("daily-exit");
        Press("PvpExit");
        Stop("daily-placed");
    }
}
