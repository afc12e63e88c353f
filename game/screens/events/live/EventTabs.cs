namespace Vessick.DependencyInjection;

/// <summary>Builds the footer's places that belong to live events.</summary>
internal static class EventTabs
{
    public static void AddTo(SceneObject bottom, SceneObject footer, FooterDisplay display, HudStateDisplayer states)
    {
        // Ranks are for live events, which have no battles.
        var ranks = FooterObjects.AddTab<FooterTab>(footer, 3, "Ranks", "footer-leaderboard");
        ranks.Object.Active = false;
        display.leaderboardButton = ranks;
        display.leaderboardButtonIdentifier = ranks.Identify("Footer_Leaderboard");

        var events = FooterObjects.AddTab<FooterTab>(HudObjects.Group(bottom, "Events", out states.eventTabCanvasGroup), 4, "Events", "footer-event");
        events.Identify("EventEnter");
        FooterObjects.Lock(events, "Events", "ftue_events");
    }
}
