/*
 * Follows one event from its locked button to its prizes, then enters the next. Sail makes the
 * crossings between towers, as each is a load followed by greetings. The three parts must run in
 * this order, since the lighthouse needs the crossing and the end needs an event that was joined.
 */
using Vessick.Presentation;

namespace Headless;

/// <summary>From the first word of other towers through one visit to its prizes, and into the next tower.</summary>
internal sealed class EventsTour : Tour
{
    protected override void Walk()
    {
        SeeTheWayThere();
        SeeTheLighthouse();
        SeeTheEnd();
    }

    private void SeeTheWayThere()
    {
        // At 3 the button is still EventLocked, at 6 it is EventEnter.
        Player.MoveUpTo(3);
        Press("EventLocked");
        Visit("event-coming-soon");
        Player.MoveUpTo(6);
        Press("EventEnter");
        Stop("event-entry");
        Sail("EventStart");
    }

    private void SeeTheLighthouse()
    {
        Player.Have(3_300_200, "lh_currency_game");
        Press("GeneratorBuyButton_lh_stage_gen01");
        Player.Wait(3, 0.1);
        Player.SkipGreetings();
        Stop("event-tower");
        Player.ClaimGoals(21);
        Stop("event-goals-done", 2);
        Press("EventMilestones");
        Visit("event-prizes");
        Press("Footer_Rooms");
        Visit("event-rooms");
        Press("Footer_Leaderboard");
        Player.WaitFor("Pinned row");
        Stop("event-ranks");
        Press("EventLeaderboardRewards");
        Player.WaitUntil(() => Panel<EventLeaderboardRewardsPanel>().currentPlayerLeaderboardRowItem.Object.Active, what: "the player's place");
        Visit("event-rank-prizes");
        LeaveAll();
        Press("EventHome");
        Visit("event-exit");
        SeeTheLoading("event-loading");
        Visit<NoConnectionForceExitEventPanel>("event-no-connection");
    }

    private void SeeTheEnd()
    {
        Player.Skip(TimeSpan.FromDays(4));
        // Looks the panel up once and asks that one again and again, unlike the lambda below,
        // which looks it up each time.
        Player.WaitUntil(Panel<CompleteEventPanel>().IsBeingPresented, what: "the end of the event");
        Stop("event-over");
        Sail("GoHome");
        Press("EventClaim");
        Player.WaitUntil(() => Panel<RewardsEventPanel>().defaultContainer.Active, what: "the player's place");
        Stop("event-rewards");
        Press("EventClaimAll");
        Player.SkipGreetings();
        Press("EventEnter");
        Sail("EventStart");
        Stop("event-frost-tower");
        SeeTheLoading("event-frost-loading");
    }

    private void SeeTheLoading(string sight)
    {
        // No load stands behind this panel, so it is filled by hand: first the event, then a bar
        // at 0.6.
        Run(() => Panel<EventLoadingPanel>().ConfigureForActiveEvent());
        Run(() => Panel<EventLoadingPanel>().UpdateProgress(null!, 0.6f));
        Visit<EventLoadingPanel>(sight);
    }

    /// <summary>
    /// Presses, then waits out the load and the greetings, so that the next press meets a free
    /// tower.
    /// </summary>
    private void Sail(string button)
    {
        Press(button);
        Player.WaitForLoad();
        Player.SkipGreetings();
    }
}
