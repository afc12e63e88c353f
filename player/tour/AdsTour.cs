/*
 * Walks from the welcome-back dialog over the cog sign and the income dialog to the lamp, and
 * watches adverts at each. The steps hang together: a press relies on the dialog that the step
 * before has left open, and Watch returns only when the advert is gone.
 */
using Marrowby.Framework.Experimental;
using Services;
using Vessick.Networking;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Headless;

/// <summary>All that offers an ad, and the six adverts.</summary>
internal sealed class AdsTour : Tour
{
    protected override void Walk()
    {
        BusyTower.Reach(Player);
        Player.Restart();
        Player.WaitUntil(() => Player.Look().Things.Any(static thing => thing.Place == nameof(NextEpisodePanel)), what: "the next episode");
        LeaveAll();
        Player.Minimize(TimeSpan.FromMinutes(40));
        Stop("welcome-back", 2);
        Watch("WatchAd");
        Visit("doubled");

        Stop("cog-sign", 2);
        Press("AdCogs");
        Stop("cogs");
        Watch("WatchAd");
        Visit("cogs-earned");

        Press("IncomeAd");
        Stop("income");
        for (var ad = 0; ad < 3; ad++)
            Watch("WatchAd");
        Stop("income-full");
        // The switch is static and outlives the dialogs, so it must be on again before the lamp's
        // advert.
        Run(static () => AdManager.AdsEnabled = false);
        Press("WhyNoAd");
        Visit("switched-off");
        Visit("no-ad");
        Run(static () => AdManager.AdsEnabled = true);
        SeeTheLamp();
    }

    private void SeeTheLamp()
    {
        Player.SendLamp();
        Stop("lamp", 0.4);
        Run(Panel<FloatingAdObject>().OnTapped);
        Stop("lamp-offer");
        Watch("Multiply");
        Stop("lamp-caught", 0.4);
    }

    private void Watch(string button)
    {
        var network = Player.Host.Part<LocalAdNetwork>();
        Press(button);
        Stop("advert", 4);
        // The advert must be on the screen by now, or this wait would end at once.
        Player.WaitUntil(() => !network.IsShowing, what: "the end of the advert");
    }
}
