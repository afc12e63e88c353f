/*
 * Builds two places in the footer: the ranks tab and the events tab, which has six faces for the
 * states of a live event. The faces lie on the same spot and start hidden, so EventPromptDisplay,
 * which receives them, has to show one at a time. Icon and Countdown reach into the finished tabs
 * to decorate them.
 */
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
        // The group's canvas group goes straight into the HudStateDisplayer, which can then fade
        // or hide the whole place apart from the single faces.
        AddPrompt(HudObjects.Group(bottom, "Events", out states.eventTabCanvasGroup));
    }

    private static void AddPrompt(SceneObject place)
    {
        var prompt = place.Add<EventPromptDisplay>();
        // An idle face tells something but cannot be pressed; this one explains itself through its
        // hint.
        var empty = AddTab("Events", "footer-event", isIdle: true);
        prompt.emptyDisplay = empty.Object;
        empty.Object.AddHint("Hint/noevent", isBelow: false);

        prompt.eventLockedButton = AddTab("Soon", "footer-event");
        prompt.eventLockedButtonIdentifier = prompt.eventLockedButton.Identify("EventLocked");
        Icon(prompt.eventLockedButton).Object.AddPicture("icon-lock").PlaceAt(1, 0, -8, 22, 52, 52);

        prompt.mainContentButton = AddTab("Home", "icon-door");
        prompt.mainContentButton.Identify("EventHome");

        prompt.eventClaimRewardsButton = AddTab("Claim", "footer-event");
        prompt.eventClaimRewardsButton.Identify("EventClaim");
        var mark = Icon(prompt.eventClaimRewardsButton).Object.AddPicture("badge-alert").PlaceAt(1, 1, -4, -8, 52, 52).Object;
        mark.Add<ClipPlayer>().Add(RoomMotion.Beat).PlaysAtStart = true;

        prompt.eventContentButton = AddTab("Events", "footer-event");
        prompt.eventContentButton.Identify("EventEnter");
        var future = AddTab("Events", "footer-event", isIdle: true);
        prompt.futureEventDisplay = future.Object;
        Icon(future).Object.AddPicture("icon-clock").PlaceAt(1, 0, -8, 22, 52, 52);

        // These three faces belong to a known event, so their icons are handed over together to be
        // changed.
        prompt.eventEntryIcons = [Icon(prompt.eventContentButton), Icon(prompt.eventClaimRewardsButton), Icon(future)];
        // One timer writes to both labels, so the running and the coming event need no clock of
        // their own.
        place.Add<EventTimerDisplay>().timerTexts = [Countdown(prompt.eventContentButton), Countdown(future)];

        FooterTab AddTab(string name, string picture, bool isIdle = false)
        {
            var tab = FooterObjects.AddTab<FooterTab>(place, 4, name, picture);
            tab.Object.Active = false;
            // Idle faces stay visible when shown but do not react to a press.
            tab.Interactable = !isIdle;
            return tab;
        }
    }

    /// <summary>
    /// Depends on the child names "Look" and "Icon" that FooterObjects gives its tabs; renaming
    /// them there breaks this lookup.
    /// </summary>
    private static Image Icon(BaseButton tab) => tab.Object.Child("Look")!.Child("Icon")!.Get<Image>()!;

    private static Label Countdown(BaseButton tab)
    {
        var look = tab.Object.Child("Look")!;
        // The time takes the place of the tab's name, so the name is hidden first or the two would
        // overlap.
        look.Child("Label")!.Active = false;
        return look.AddText(TextLook.Name).PlaceAt(0.5f, 0, 0, 54, 200, 48);
    }
}
